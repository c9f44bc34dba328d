/*
 * Suggests a Facebook login when the player arrives on the map, and pays the gift for the first
 * one. The button only starts the login; its outcome comes back as a ServerLoginEvent, which pays
 * the gift, closes the popup and updates the buttons. Two marks in the common saved data keep the
 * suggestion and the gift from coming twice.
 */
#include "game/server/UIRecommendLogin.h"

#include "game/core/EventManager.h"
#include "game/core/GameUtils.h"
#include "game/core/UIUtils.h"
#include "game/data/DataCommon.h"
#include "game/data/DataManager.h"
#include "game/data/tables/TableGlobal.h"
#include "game/data/tables/TableManager.h"
#include "game/goals/DailyQuestManager.h"
#include "game/map/AutoPopup.h"
#include "game/server/APIServerManager.h"
#include "game/server/DataLoginUtils.h"
#include "game/ui/Popups.h"
#include "game/ui/Rewards.h"

COMPONENT(UIRecommendLogin);

static constexpr const char* kSuggested = "popup_fb";
static constexpr const char* kPaid = "login_fb_reward";

static bool IsSocial() { return DataLoginUtils::SyncLoginType() == LOGIN_TYPE::FACEBOOK; }

// True means that a claim has been started and that onClaim went along with it. On false onClaim
// is dropped, and the caller has to go on by itself.
bool FirstLoginReward::Claim(const ServerLoginEvent& event, Action<> onClaim) {
  DataCommon& saved = DataManager::Get().common;
  if (!event.result || event.result->firstLoginCloud != 1 || saved.GetInt(kPaid) == 1) return false;
  DailyQuestManager::CountConnectToFacebook();
  // The paid mark is set by the callback handed to the claim, not here. The callback holds `saved`
  // by reference, so the common data must outlive it.
  Rewards::Claim(TableManager::Instance().tableGlobal->rewardLoginFb, {{"change_type", "LOGIN_FACEBOOK"}},
                 [&saved] { saved.SetInt(kPaid, 1); }, {.onClaim = std::move(onClaim)});
  return true;
}

void UIRecommendLogin::InitEvents() {
  btnLogin->AddListener({this, &UIRecommendLogin::OnClickLogin});
  btnLater->AddListener({this, &UIPopup::OnClickBtnClose});
  const auto& rewards = TableManager::Instance().tableGlobal->rewardLoginFb;
  // front() needs an entry, so the item is hidden when the table has no gift. Only the first
  // reward is shown, while Claim hands over the whole list.
  rewardItem->node().SetActive(!rewards.empty());
  if (!rewards.empty()) {
    rewardItem->SetData(rewards.front());
    rewardItem->SetText(rewards.front());
  }
  EventManager::Subscribe(this, &UIRecommendLogin::OnServerLogin);
}

// Undoes the subscription made in InitEvents, so that no login event reaches a popup that is gone.
void UIRecommendLogin::OnDestroy() {
  EventManager::Unsubscribe(this, &UIRecommendLogin::OnServerLogin);
  UIPopup::OnDestroy();
}

void UIRecommendLogin::OnClickLogin() {
  if (!GameUtils::HasInternet()) return UIUtils::NoInternetConnection();
  APIServerManager::Instance().LoginFaceBook();
}

void UIRecommendLogin::OnServerLogin(ServerLoginEvent event) {
  // Claim pays, so it is asked only after a successful login. If it pays, the popup closes through
  // onClaim; if there is nothing to pay, it closes at once. After a failed login it stays open for
  // another try.
  if (event.result && event.result->IsSucessRequest() &&
      !FirstLoginReward::Claim(event, {this, &UIPopup::OnClickBtnClose}))
    OnClickBtnClose();
  btnLogin->node().SetActive(!IsSocial());
  btnLater->node().SetActive(!IsSocial());
}

// Once in the life of a saved game, and only when it could be done at once.
static Action<> CanAutoPopupFaceBook() {
  // An empty action means there is nothing to suggest now. These checks change nothing, so a
  // player who fails one can still get the suggestion on a later arrival.
  if (!APIServerManager::Instance().IsLoggedIn() || IsSocial() ||
      DataManager::Get().common.GetInt(kSuggested) != 0 ||
      !GameUtils::IsFeatureUnlocked(TableManager::Instance().tableGlobal->loginFaceBookUnlock))
    return {};
  // The mark is set when the popup opens, not when the player logs in, so "later" also uses up the
  // one suggestion.
  return [] {
    DataManager::Get().common.SetInt(kSuggested, 1);
    Popups::Open<UIRecommendLogin>();
  };
}
MAP_ARRIVAL(AutoPopup::RecommendLogin, CanAutoPopupFaceBook);

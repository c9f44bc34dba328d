/*
 * Pays the gift for a social login and runs the popup that suggests one. A login reply says
 * whether the gift is owed, and it is paid if the saved game in use has no mark for it; the same
 * test runs again once the server's save has been chosen. The popup listens for the login event to
 * close itself or hide its buttons. Two checks on arrival at the map can open it: one for players
 * without a social login, one for those whose login has run out.
 */
#include "game/server/account/UIRecommendLogin.h"

#include "game/core/EventManager.h"
#include "game/core/OfDevice.h"
#include "game/data/DataCommon.h"
#include "game/data/DataLoginUtils.h"
#include "game/data/DataManager.h"
#include "game/data/DataUtils.h"
#include "game/data/GameUtils.h"
#include "game/data/tables/TableGlobal.h"
#include "game/goals/daily_quests/DailyQuestManager.h"
#include "game/map/AutoPopup.h"
#include "game/server/account/APIServerManager.h"
#include "game/server/account/SocialPlatformManager.h"
#include "game/ui/UIUtils.h"
#include "game/ui/popups/Foreground.h"
#include "game/ui/popups/Popups.h"
#include "game/ui/rewards/Rewards.h"

COMPONENT(UIRecommendLogin);

static constexpr const char* kSuggested = "popup_fb";
static constexpr const char* kPaid = "login_fb_reward";
static constexpr const char* kPaidHere = "login_gift_here";
OF_DEVICE(kPaidHere);

static bool IsSocial() { return DataLoginUtils::SyncLoginType() == LOGIN_TYPE::FACEBOOK; }

static bool isOwed = false;  // as far as the server knows the account's saved game

static void Show() { Rewards::Show(TableGlobal::Get().rewardLoginFb); }

// isOwed stays true after paying, and the mark in the saved game prevents a second payment. If the
// gift went into the local save and the player then picks the server's, whose mark is 0, the next
// call pays it into that one.
static void PayOwed() {
  DataCommon& saved = DataManager::Get().common;
  if (!isOwed || saved.GetInt(kPaid) == 1) return;
  // Marked before the gift is handed out, so a further call with the same saved game returns at
  // the test above.
  saved.SetInt(kPaid, 1);
  DataUtils::SetInt(kPaidHere, 1);
  GameUtils::SaveListGameRewardItem(TableGlobal::Get().rewardLoginFb, false,
                                    {{"change_type", "LOGIN_FACEBOOK"}}, GATrackingItemType::REWARD);
  DailyQuestManager::CountConnectToFacebook();
  // Only the display waits for a free foreground; the gift has been handed over by then.
  Foreground::WhenFree(&Show);
}

void FirstLoginReward::OnLogin(const ServerLoginEvent& event) {
  if (!event.result || !event.result->IsSucessRequest()) return;
  // Each successful login overwrites this, so a debt from one account does not carry over to the
  // next. A failed login leaves it as it was.
  isOwed = event.result->firstLoginCloud == 1;
  PayOwed();
}

void FirstLoginReward::OnServerSaveChosen() { PayOwed(); }

bool FirstLoginReward::WasPaidHere() { return DataUtils::GetInt(kPaidHere) == 1; }

void UIRecommendLogin::InitEvents() {
  btnLogin->AddListener({this, &UIRecommendLogin::OnClickLogin});
  btnLater->AddListener({this, &UIPopup::OnClickBtnClose});
  const auto& rewards = TableGlobal::Get().rewardLoginFb;
  // Whoever logs in again, or has had the gift on this device, sees the other text and the lock in
  // place of the gift.
  bool isAgain = FacebookManager::HasLoginRunOut() || FirstLoginReward::WasPaidHere();
  if (isAgain) txtContent->SetTerm("RecommendLogin/again");
  imgLock->SetActive(isAgain);
  rewardItem->node().SetActive(!rewards.empty() && !isAgain);
  // The guard is needed because front() on an empty list is undefined. Only the first reward is
  // shown, though the whole list is paid.
  if (!rewards.empty()) rewardItem->Show(rewards.front());
  EventManager::Subscribe(this, &UIRecommendLogin::OnServerLogin);
}

void UIRecommendLogin::OnClickLogin() {
  if (!GameUtils::HasInternet()) return UIUtils::NoInternetConnection();
  APIServerManager::Instance().LoginFaceBook();
}

void UIRecommendLogin::OnServerLogin(ServerLoginEvent event) {
  // While the network login is still missing, the popup stays open with its buttons, so the player
  // can try again.
  if (FacebookManager::HasLoginRunOut()) return;
  if (event.result && event.result->IsSucessRequest()) OnClickBtnClose();
  // Both buttons go once the account is a social one; for a device account they stay.
  btnLogin->node().SetActive(!IsSocial());
  btnLater->node().SetActive(!IsSocial());
}

// Once in the life of a saved game, and only when it could be done at once.
static Action<> CanAutoPopupFaceBook() {
  // An empty action means there is nothing to open. The popup needs a server login, an account
  // that isn't social yet, no earlier suggestion in this save and the feature unlocked.
  if (!APIServerManager::Instance().IsLoggedIn() || IsSocial() ||
      DataManager::Get().common.GetInt(kSuggested) != 0 ||
      !GameUtils::IsFeatureUnlocked(TableGlobal::Get().loginFaceBookUnlock))
    return {};
  return [] {
    // Marked when the popup opens and not during the check, so a check whose action is never run
    // does not use up the one suggestion.
    DataManager::Get().common.SetInt(kSuggested, 1);
    Popups::Open<UIRecommendLogin>();
  };
}
MAP_ARRIVAL(AutoPopup::RecommendLogin, CanAutoPopupFaceBook);

// Once in each run of the game, until it is done.
static Action<> CanAskToLogInAgain() {
  static bool wasAsked = false;
  if (wasAsked || !FacebookManager::HasLoginRunOut() || !GameUtils::HasInternet()) return {};
  return [] {
    // Set only on opening, for the same reason. It lives in memory, so a restart of the game
    // allows the question again.
    wasAsked = true;
    Popups::Open<UIRecommendLogin>();
  };
}
MAP_ARRIVAL(AutoPopup::RecommendLogin, CanAskToLogInAgain);

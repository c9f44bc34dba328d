/*
 * Runs a login from the request to the settled saved game, and the way out of an account. DoLogin
 * picks the device's or the social account by the stored login type; both begin a new session,
 * send their request, pass the answer through IsLogin and TakeLogin, and then keep or compare the
 * saved games. Failed attempts go to DoRetryLogin, which calls DoLogin again after a pause. An
 * invalid token leads to a new login or to a question, whose answer ends in DoLogin, DoLogOut or
 * LeaveAccount. BeginSession has to come before each request, since the session number tells late
 * answers from present ones.
 */
#include "game/server/account/APIServerManager.h"

#include <algorithm>

#include "engine/app/App.h"
#include "engine/device/Device.h"
#include "engine/net/Http.h"
#include "engine/object/Scenes.h"
#include "game/core/AtStart.h"
#include "game/core/EventManager.h"
#include "game/core/TimeUtils.h"
#include "game/data/DataCurrency.h"
#include "game/data/DataLoginUtils.h"
#include "game/data/DataManager.h"
#include "game/data/DataSyncUtils.h"
#include "game/data/GameUtils.h"
#include "game/data/analytics/FirebaseController.h"
#include "game/events/leaderboard/boards/BoardScores.h"
#include "game/level_screens/lessons/TutorialController.h"
#include "game/server/account/SocialPlatformManager.h"
#include "game/server/account/UIRecommendLogin.h"
#include "game/server/requests/APIConstants.h"
#include "game/server/requests/APIHandler.h"
#include "game/server/settings/APIProfile.h"
#include "game/server/settings/ProfileChange.h"
#include "game/social/UserResourceManager.h"
#include "game/start/GameManager.h"
#include "game/start/GameSceneManager.h"
#include "game/ui/UIUtils.h"
#include "game/ui/messages/Failure.h"
#include "game/ui/messages/MessageBoxData.h"
#include "game/ui/popups/PopupManager.h"
#include "game/ui/popups/Popups.h"
#include "game/ui/popups/UIConstants.h"
#include "game/ui/resources/AudioManager.h"
#include "game/ui/top_bar/TopBarManager.h"

COMPONENT(APIServerManager);

using GamePlay::TutorialController;

static constexpr const char* kSocialIndicator = "Faceboook";
static constexpr const char* kElsewhereBox = "elsewhere";

AT_START(Failure::isExplained = [] { return APIServerManager::Instance().IsAskingElsewhere(); });

void APIServerManager::OnCreate() {
  SingletonPersistent::OnCreate();
  // A second instance stops here, so that scene changes, pauses and server errors are handled
  // once.
  if (instance.Get() != this) return;
  Scenes::onLoaded.Add({this, &APIServerManager::OnSceneLoaded});
  // The player may go on at another device.
  App::onPause.Add({this, [this](bool isAway) {
                      if (isAway && isSettled_) DoSyncData();
                    }});
  EventManager::Subscribe(this, &APIServerManager::OnResponseErrorCode);
}

void APIServerManager::OnDestroy() {
  Scenes::onLoaded.Remove({this, &APIServerManager::OnSceneLoaded});
  EventManager::Unsubscribe(this, &APIServerManager::OnResponseErrorCode);
}

// From now on answers to what was sent before count for nothing.
void APIServerManager::BeginSession() {
  // IfStill and IfStillFailed remember the number they were made under and compare it when the
  // answer comes. A request sent in session 4 is dropped once this makes it 5.
  ++session_;
  isPushing_ = isSettled_ = false;
  arrivedPush_ = 0;
  CloseElsewhereBox();
  chooseData_ = {};
  // The next login asks anew.
  if (PopupManager::Instance().IsActivePopup(UIConstants::UIChooseData))
    PopupManager::Instance().ClosePopups(UIConstants::UIChooseData);
  DataSyncUtils::GiveUpPushes();
}

// --- logging in

bool APIServerManager::HasServer() const { return enable && !Http::Whole(APIConstants::API_URL).empty(); }

// Without a server or internet no other copy can be heard of, so the game here counts as settled,
// though isSettled_ stays false and nothing is sent.
bool APIServerManager::IsSettled() const { return isSettled_ || !HasServer() || !GameUtils::HasInternet(); }

bool APIServerManager::IsAboutToSettle() const { return !IsSettled() && loginRetryTimes_ == 0; }

void APIServerManager::DoLogin() {
  if (!HasServer()) return;
  // A retry may still be waiting; left alone, it would begin another session in the middle of this
  // login.
  CancelInvoke(&APIServerManager::DoLogin);
  DataLoginUtils::SyncLoginType() == LOGIN_TYPE::FACEBOOK ? DoLoginFaceBook() : DoLoginDevice();
}

void APIServerManager::DoLoginDevice() {
  BeginSession();
  APIHandler::Instance().Send(
      APILoginByDevice(),
      IfStill<APILoginResult>([this](const APILoginResult& login) { OnDeviceLogin(login); }),
      {.onFailed = IfStillFailed([this] { DoRetryLogin(); })});
}

void APIServerManager::DoLoginFaceBook(bool isAwaited) {
  StopSyncAfterSeconds();
  // Read before BeginSession, which clears it; the failure handler needs to know how things stood
  // before the attempt.
  bool wasSettled = isSettled_;
  BeginSession();
  APIHandler::Instance().Send(
      APILoginByFaceBook(),
      IfStill<APILoginResult>([=, this](const APILoginResult& login) { OnFaceBookLogin(login, isAwaited); }),
      {.onFailed = IfStillFailed([=, this] {
         // Who has only just asked for it stays who he was.
         if (DataLoginUtils::SyncLoginType() == LOGIN_TYPE::FACEBOOK || !wasSettled) return DoRetryLogin();
         // TakeLogin has not run, so the old token and user id are still in place. Putting the
         // flag back lets a guest go on sending under his device's account.
         isSettled_ = true;
         DoSyncAfterSeconds();
       }),
       .showIndicator = isAwaited});
}

// What both kinds of login bring. The token is that of the newest login, whatever else comes of it.
void APIServerManager::TakeLogin(const APILoginResult& login) {
  isLoggedIn_ = true;
  DataLoginUtils::SetSyncToken(login.token);
  TimeUtils::SyncServerTime(login.serverTime);
  DataLoginUtils::SetSyncUserId(login.userId);
  DataLoginUtils::SetSyncFullName(login.fullName);
  DataLoginUtils::SetAvatarId(login.avatar_id);
  if (!login.start_version.empty())
    FirebaseController::Instance().SetUserProperty("start_version", login.start_version);
}

// Not every answer to a login is one.
bool APIServerManager::IsLogin(const APILoginResult& login) {
  // A refusal passes as well, because the callers read its flags to decide what comes next. A
  // success without a token does not: it is treated like a failed attempt, with a retry and an
  // event that carries no login.
  if (login.isAnswer && (!login.IsSucessRequest() || !login.token.empty())) return true;
  DoRetryLogin();
  EventManager::Fire(ServerLoginEvent{nullptr, false});
  return false;
}

void APIServerManager::OnDeviceLogin(const APILoginResult& login) {
  if (!IsLogin(login)) return;
  if (!login.IsSucessRequest()) {
    if (login.needCreateNewDeviceId != 1) return GiveUpSending();
    DataLoginUtils::CreateNewDeviceID();
    return DoLogin();
  }
  // TakeLogin overwrites the stored picture with the server's, so the one chosen here is read
  // first.
  int picture = DataLoginUtils::AvatarId();
  TakeLogin(login);
  DataLoginUtils::SetSyncLoginType(LOGIN_TYPE::DEVICE);
  // An empty last_time_sync means that the server has no saved game of this player, so its picture
  // is no choice of his and the one from here goes back.
  if (login.last_time_sync.empty() && GameUtils::HasKeyRandomAvatar()) KeepPicture(picture);
  // Comes before the event: where the comparison keeps the game here, listeners already find
  // IsSettled true. Where the server's copy has to be fetched or the player asked, they don't yet.
  DoCompareData(login);
  EventManager::Fire(ServerLoginEvent{std::make_shared<APILoginResult>(login), false});
}

// Who begins anew after somebody has left got a picture here, of which the server has yet to hear.
void APIServerManager::KeepPicture(int picture) {
  DataLoginUtils::SetAvatarId(picture);
  UserResourceManager::UpdateMyProfile();
  APIHandler::Instance().Send(APIUserChangeProfile(DataLoginUtils::SyncFullName(), picture, ""));
}

void APIServerManager::OnFaceBookLogin(const APILoginResult& login, bool isAwaited) {
  if (!IsLogin(login)) return;
  if (!login.IsSucessRequest()) {
    if (login.reloginAsNew != 1) return DoRetryLogin();
    // The next request reads the user id while it is built, so the zero must be stored before
    // DoLoginFaceBook.
    DataLoginUtils::SetSyncUserId(0);
    return DoLoginFaceBook(isAwaited);
  }
  // Must be asked before the login type changes below. A repeated login with the social account
  // finds FACEBOOK here and hands nothing over.
  if (DataLoginUtils::SyncLoginType() == LOGIN_TYPE::DEVICE) BoardScores::GiveToNextPlayer();
  TakeLogin(login);
  DataLoginUtils::SetSyncLoginType(LOGIN_TYPE::FACEBOOK);
  if (login.needsPassword == 1 && !FacebookManager::HasLoginRunOut())
    SocialPlatformManager::Instance().facebookManager.OnSignOut();
  DataLoginUtils::SetFaceBookAvatarUrl(login.avatar_url);
  UserResourceManager::UpdateMyProfile();
  // When the server wants the whole game there is nothing to compare: the game here holds at once
  // and replaces the copy.
  if (login.needForcePush == 1)
    KeepLocal(login, true);
  else
    DoCompareData(login);
  EventManager::Fire(ServerLoginEvent{std::make_shared<APILoginResult>(login), true});
}

void APIServerManager::DoRetryLogin() {
  UIUtils::HideLoadIndicator(kSettlingIndicator);
  GiveUpSending();
  // A retry that already waits stands, and this failure does not lengthen the pauses.
  if (IsInvoking(&APIServerManager::DoLogin)) return;
  const std::vector<float>& pauses = APIConstants::DEFAULT_TIME_RETRY;
  // The last pause repeats for good: with three pauses, failures in a row take entries 0, 1, 2, 2
  // and so on. The list must not be empty, or size() - 1 would wrap around and the index fall
  // outside it.
  size_t times = std::min(static_cast<size_t>(loginRetryTimes_++), pauses.size() - 1);
  Invoke(&APIServerManager::DoLogin, pauses[times]);
}

// --- the social account

void APIServerManager::LoginFaceBook() {
  bool isGuest = DataLoginUtils::SyncLoginType() == LOGIN_TYPE::DEVICE;
  if (!isGuest || DataManager::Get().currency.TotalBuyIAP() == 0) return AskSocialNetwork();
  MessageBoxData box;
  box.title = "notice";
  box.message = "log_in_bought";
  box.yesText = "Setting/btn_login";
  box.uiTopLayer = true;
  box.chooseYes = {this, &APIServerManager::AskSocialNetwork};
  UIUtils::ShowMsgBox(box);
}

void APIServerManager::AskSocialNetwork() {
  StopSyncAfterSeconds();
  FacebookManager& network = SocialPlatformManager::Instance().facebookManager;
  // With the network's login and id at hand the player isn't asked again. Either way SendAll comes
  // first, so that the guest's game is at the server before the account changes.
  if (network.IsLogin() && !DataLoginUtils::FaceBookId().empty())
    return SendAll({this, [this] { DoLoginFaceBook(true); }});
  // Whatever comes of it: who is logged in already need not do it again.
  network.OnSignIn({this, [this, &network](SocialService::LoginResult) {
                      UIUtils::ShowLoadIndicator(5, {}, kSocialIndicator);
                      network.OnGetFBInfo(
                          {this, [this](std::map<std::string, std::string> profile, std::string error) {
                             UIUtils::HideLoadIndicator(kSocialIndicator);
                             // LoginFacebookCallBack reads both keys with at(), which throws if
                             // one is missing, so they are checked here. The email may be absent.
                             if (error.empty() && profile.count("id") && profile.count("name"))
                               LoginFacebookCallBack(profile);
                             else
                               OnNoFacebookProfile();
                           }});
                    }});
}

void APIServerManager::LoginFacebookCallBack(const std::map<std::string, std::string>& profile) {
  const std::string& id = profile.at("id");
  DataLoginUtils::SetFaceBookId(id);
  DataLoginUtils::SetFaceBookName(profile.at("name"));
  // An absent or empty email leaves the stored one as it is.
  if (auto email = profile.find("email"); email != profile.end() && !email->second.empty())
    DataLoginUtils::SetFaceBookEmail(email->second);
  // Goes along with the login request; the address in the server's answer then replaces it.
  DataLoginUtils::SetFaceBookAvatarUrl(FacebookManager::GetAvatarUrl(id));
  SendAll({this, [this] { DoLoginFaceBook(true); }});
}

void APIServerManager::OnNoFacebookProfile() {
  // AskSocialNetwork has stopped the regular pushes. They start again only if it is settled whose
  // game holds.
  if (isSettled_) DoSyncAfterSeconds();
  EventManager::Fire(ServerLoginEvent{nullptr, false});
}

// --- losing the login

void APIServerManager::OnResponseErrorCode(ServerResponseErrorCode event) {
  // An answer to an older login's token says nothing of the present one.
  if (event.error_code != RESPONSE_ERROR_CODE::TOKEN_INVALID || !isLoggedIn_ ||
      !APIHandler::IsOfThisLogin() || showingMultipleDeviceAlert_)
    return;
  // Cleared at once, so that one lost token is handled once: if three requests are refused
  // together, the second and third find false above and return.
  isLoggedIn_ = false;
  DataLoginUtils::SetSyncToken("");
  BeginSession();
  StopSyncAfterSeconds();
  // Nobody has logged in elsewhere: the server has lost the login, and maybe more.
  bool isForgotten = event.status == "no_login";
  // The server's copy may be gone too, and changes alone would not restore it; the next push
  // therefore carries everything.
  if (isForgotten) SetMustSendWhole(true);
  DataLoginUtils::SyncLoginType() == LOGIN_TYPE::FACEBOOK && !isForgotten ? OnLoginElsewhere() : DoLogin();
}

void APIServerManager::OnLoginElsewhere() {
  showingMultipleDeviceAlert_ = true;
  TakeWhenSent();
  MessageBoxData box;
  box.title = "notice";
  box.message = "multi_device_login_msg";
  box.yesText = "OK";
  box.noText = "Setting/btn_logout";
  // With no close button and no click outside, the box can be left only by one of its two answers,
  // and both clear showingMultipleDeviceAlert_.
  box.hideCloseBtn = box.disableClickOutSide = box.uiTopLayer = true;
  box.chooseYes = {this, [this] {
                     showingMultipleDeviceAlert_ = false;
                     // A gift that waits for a free map would go to the game that may have to give way.
                     if (GameUtils::InSceneMap()) UIUtils::ShowLoadIndicator(20, {}, kSettlingIndicator);
                     DoLogin();
                   }};
  box.chooseNo = {this, [this] {
                    showingMultipleDeviceAlert_ = false;
                    // What was won or bought since then goes to the account first.
                    bool isSent = DataSyncUtils::GetStanding() == DataLoginUtils::SyncStanding() &&
                                  !BoardScores::IsAnyWaiting();
                    // If the standing equals the one last sent and no score waits, nothing would
                    // be lost and he leaves at once. Otherwise DoLogOut sends first.
                    isSent ? LeaveAccount() : DoLogOut();
                  }};
  UIUtils::ShowMsgBox(box, kElsewhereBox);
  Failure::TakeBack();
}

bool APIServerManager::IsAskingElsewhere() const {
  // The flag alone isn't enough: it stays true when a new scene has swept the box away, and
  // OnSceneLoaded uses that difference to open it again.
  return showingMultipleDeviceAlert_ &&
         PopupManager::Instance().IsActivePopup(std::string(UIConstants::UIMsgBox) + kElsewhereBox);
}

void APIServerManager::CloseElsewhereBox() {
  // The flag falls before the popup closes, and a second call does nothing.
  if (!std::exchange(showingMultipleDeviceAlert_, false)) return;
  PopupManager::Instance().ClosePopups(std::string(UIConstants::UIMsgBox) + kElsewhereBox);
}

void APIServerManager::DoLogOut() {
  if (isSettled_) NeedAnswer();  // the server may be back with an older copy
  SendAll({this, [this] {
             // Without a password nobody finds the way back.
             if (FacebookManager::HasLoginRunOut()) return Popups::Open<UIRecommendLogin>();
             ProfileChange::SendKept();
             isLeaving_ = true;
             if (BoardScores::IsAnyWaiting()) ShowSending();
             BoardScores::SendAll({this, [this](bool isSent) {
                                     // If isLeaving_ was cleared while the scores were on their
                                     // way, a late reply must not log anybody out.
                                     if (!std::exchange(isLeaving_, false)) return;
                                     HideSending();
                                     // If the scores did not get through, the player stays in the
                                     // account and is told.
                                     isSent ? LeaveAccount() : UIUtils::UnExpectedErrorNotice();
                                   }});
           }});
}

void APIServerManager::LeaveAccount() {
  isLoggedIn_ = false;
  // Comes before anything is deleted, so that no late answer of the old account is taken into the
  // new game.
  BeginSession();
  StopSyncAfterSeconds();
  if (GameUtils::InSceneGamePlay()) {
    OnChooseServerInGamePlay();
    AudioManager::Instance().StopAll();
  }
  TopBarManager::Instance().HideTopBar();
  TopBarManager::Instance().ClearTopBarConfig();
  SocialPlatformManager::Instance().facebookManager.OnSignOut();
  DataSyncUtils::DeleteAllKeyWithIgnore();
  DataSyncUtils::ReloadGameData();
  // Sets the login type back to DEVICE, which DoLogin below reads. Without it the player would be
  // logged in to the account he has just left.
  ClearLoginDatas();
  PopupManager::Instance().CloseAllPopups();
  GameManager::Instance().needOpenNewestMap = true;
  GameSceneManager::Instance().LoadScene(SCENE_NAME::MAP);
  EventManager::Fire(ServerLogoutEvent{});
  // Listeners put their own things in order, which are nothing to send.
  DataSyncUtils::ClearSyncDatas();
  DataSyncUtils::ClearCategoryForceSet();
  DoLogin();
  // OnDeviceLogin finds this picture when the answer to the login above comes, and sends it if the
  // server has no saved game yet.
  GameUtils::RandomAvatar();
}

void APIServerManager::ClearLoginDatas() {
  DataLoginUtils::SetSyncLoginType(LOGIN_TYPE::DEVICE);
  DataLoginUtils::SetSyncUserId(0);
  DataLoginUtils::SetSyncAllDatas(0);
  SetMustSendWhole(false);
  // The loop works because these setters share one signature; one that takes something other than
  // a text needs its own call, like those above.
  for (auto* set :
       {&DataLoginUtils::SetSyncToken, &DataLoginUtils::SetSyncUserName, &DataLoginUtils::SetSyncFullName,
        &DataLoginUtils::SetSyncLastTime, &DataLoginUtils::SetSyncStanding, &DataLoginUtils::SetFaceBookId,
        &DataLoginUtils::SetFaceBookName, &DataLoginUtils::SetFaceBookEmail,
        &DataLoginUtils::SetFaceBookAvatarUrl, &DataLoginUtils::SetFaceBookToken})
    set("");
}

// What the player has to answer comes again when a new scene has swept it away.
void APIServerManager::OnSceneLoaded() {
  // Emptied before it runs, because OpenChoice puts itself back into chooseData_ to be asked again
  // in the next scene; clearing it afterwards would lose that. In the download scene the choice
  // goes on waiting.
  if (!GameUtils::InSceneDownloadData()) std::exchange(chooseData_, {})();
  if (showingMultipleDeviceAlert_ && !IsAskingElsewhere()) OnLoginElsewhere();
}

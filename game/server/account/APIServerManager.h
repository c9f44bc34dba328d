#pragma once

#include <functional>
#include <map>
#include <string>
#include <vector>

#include "engine/object/Singleton.h"
#include "engine/time/Tween.h"
#include "game/core/events/ServerEvents.h"
#include "game/data/DataLoginUtils.h"
#include "game/server/account/APILogin.h"

struct APIPushResult;

// The connection to the game server: logs the player in, sends what changes in the saved game, and settles
// whose saved game holds when the server has another one. Without a server nobody is ever logged in, and the
// game is played without.
//
// Only one device may play an account at a time: the server refuses all others. So the copy changes by this
// device's pushes alone until somebody logs in elsewhere, and a push that arrived late or twice does no harm.
class APIServerManager : public SingletonPersistent<APIServerManager> {
 public:
  bool enable = true;

  void OnCreate() override;
  void OnDestroy() override;
  bool IsLoggedIn() const { return isLoggedIn_; }
  // Whether the saved game here is the one to play on with, as far as that can be known now.
  bool IsSettled() const;
  // Not yet, but it will be known in a moment: no login has failed so far.
  bool IsAboutToSettle() const;

  // --- login
  void DoLogin();
  void DoLoginDevice();
  void DoLoginFaceBook(bool isAwaited = false);  // by the player, who is told when it fails
  // Asks the social network who the player is, and logs in with that. A guest who has bought something first
  // reads where it stays.
  void LoginFaceBook();
  void DoRetryLogin();
  // No longer asks whether the player goes on here, though the account is played on another device: a login
  // answers that.
  void CloseElsewhereBox();
  bool IsAskingElsewhere() const;  // false from the answer on
  // Leaves nothing of the player behind, and begins anew with the device's own account.
  void DoLogOut();

  // --- pushes: every few seconds, after a failure with growing pauses
  void DoSyncAfterSeconds();
  void StopSyncAfterSeconds();
  void DoSyncData();
  void DoRetryPushData();
  void CheckCopy();  // that the server has: it may be back with an older one, which gets all again
  // Before somebody else may play here: `then` comes once the server has all that was played. If that cannot
  // be, the player is told, and all stays as it is.
  void SendAll(Action<> then);

  // --- two saved games
  // Keeps the one that is further along, unless that would lose what was played on another device.
  void DoCompareData(const APILoginResult& login);
  // Goes on with the server's copy, unless it cannot be read.
  bool DoChooseDataServer(const Json& playerData, const APILoginResult& login);
  // Lets the player choose.
  void ShowChoicePopupMultipleLogin(const APILoginResult& login);

 private:
  // An answer that only counts while the player is who asked.
  template <class Result, class F>
  Action<const Result&> IfStill(F then) {
    return {this, [=, this, session = session_](const Result& result) {
              if (session == session_) then(result);
            }};
  }
  template <class F>
  Action<int64_t, const std::string&> IfStillFailed(F then) {
    return {this, [=, this, session = session_](int64_t, const std::string&) {
              if (session == session_) then();
            }};
  }

  Action<> IfStill(std::function<void()> then) {
    return {this, [=, this, session = session_] {
              if (session == session_) then();
            }};
  }

  void BeginSession();
  void OnDeviceLogin(const APILoginResult& login);
  void OnFaceBookLogin(const APILoginResult& login, bool isAwaited);
  bool IsLogin(const APILoginResult& login);
  void TakeLogin(const APILoginResult& login);
  static void KeepPicture(int picture);
  void AskSocialNetwork();
  void LoginFacebookCallBack(const std::map<std::string, std::string>& profile);
  void OnNoFacebookProfile();
  void LeaveAccount();
  void ClearLoginDatas();
  void OnResponseErrorCode(ServerResponseErrorCode event);
  void OnLoginElsewhere();
  void OnSceneLoaded();

  bool HasServer() const;
  // The next push replaces the server's copy.
  static bool MustSendWhole() { return DataLoginUtils::SyncForceLastDeviceId() == 1; }
  static void SetMustSendWhole(bool must) { DataLoginUtils::SetSyncForceLastDeviceId(must); }
  static bool HasUnsent();
  static void NeedAnswer();  // sends something, though nothing has changed
  void ShowSending();
  void HideSending();
  Action<> TakeWhenSent();
  void GiveUpSending();
  void SendAPIPushData();
  enum class Parcel { All, Categories, Changes };
  template <class Request>
  void Push(const Request& request, Parcel parcel, std::vector<std::string> categories);
  void OnPushed(const APIPushResult& reply, Parcel parcel, const std::vector<std::string>& categories);
  void OnPushFailed(const std::vector<std::string>& categories);
  void EndRetry();

  void KeepLocal(const APILoginResult& login, bool pushWhole);
  void FetchServerData(const APILoginResult& login);
  void ChooseWhenSceneIsReady(Action<> choose);
  void ChooseIfReady();
  void ChooseServerOnMap();
  void OnChooseServerInGamePlay();
  void OpenChoice(const APILoginResult& login);
  void TakeChosenServer(const APILoginResult& login);

  bool isLoggedIn_ = false;
  int session_ = 0;  // of the newest login or logout
  int loginRetryTimes_ = 0;
  bool showingMultipleDeviceAlert_ = false;

  bool isSettled_ = false;  // whose saved game holds; until then nothing is sent
  static constexpr const char *kSendingIndicator = "sending", *kSettlingIndicator = "settling";
  bool isPushing_ = false;
  int sentPush_ = 0;     // the number of the one under way
  int arrivedPush_ = 0;  // of the last one that this login has sent and the server has
  bool isRetryPushData_ = false;
  int pushDataRetryTimes_ = 0;
  std::string pushedStanding_;  // what the push under way tells of it
  Action<> whenSent_;           // see SendAll
  bool isLeaving_ = false;      // once the last scores are sent, too
  Tween offerToStay_;

  Action<> chooseData_;  // a choice that waits for the next scene, or for the player
};

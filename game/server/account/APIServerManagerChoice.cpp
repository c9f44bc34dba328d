// Settles which saved game holds: the one on this device, or the server's copy.
#include "engine/data/Log.h"
#include "game/core/EventManager.h"
#include "game/data/DataCurrency.h"
#include "game/data/DataLoginUtils.h"
#include "game/data/DataManager.h"
#include "game/data/DataSyncUtils.h"
#include "game/data/GameUtils.h"
#include "game/events/leaderboard/boards/BoardScores.h"
#include "game/level_screens/lessons/TutorialController.h"
#include "game/level_screens/results/LevelResult.h"
#include "game/minigames/hub/MiniGameController.h"
#include "game/monetisation/store/IAPManager.h"
#include "game/monetisation/store/UserSegmentManager.h"
#include "game/server/account/APIServerManager.h"
#include "game/server/account/APISync.h"
#include "game/server/account/UIChooseData.h"
#include "game/server/requests/APIHandler.h"
#include "game/start/GameManager.h"
#include "game/start/GameSceneManager.h"
#include "game/ui/UIUtils.h"
#include "game/ui/popups/Foreground.h"
#include "game/ui/popups/Popups.h"
#include "game/ui/top_bar/TopBarManager.h"

using GamePlay::TutorialController;

namespace {

enum class Verdict { Synced, Client, Server, AskGuest, AskWinner };

Verdict FromSelection(DATA_SELECTION selection) {
  return selection == DATA_SELECTION::NONE     ? Verdict::Synced
         : selection == DATA_SELECTION::SERVER ? Verdict::Server
                                               : Verdict::Client;
}

// Which saved game holds:
// 1. Only the device that logged in last sends, so the server's copy changes on one device at a time.
// 2. Each device notes in the saved game when it last won something. A game whose wins are all in the other
//    one gives way unasked.
// 3. If each has wins that the other lacks, the player chooses.
// 4. A guest's game gives way to that of the account he signs in with. But he chooses if his is further on,
//    or has wins of which his own copy at the server hasn't heard.
// 5. What was bought here is no win: this device hands it to whichever of the player's games comes to it.
Verdict Judge(const APILoginResult& login) {
  DATA_SELECTION further = DataSyncUtils::GetDataSelection(login.player_data_dict);
  // Without knowing which copy the two have in common, only progress can tell.
  if (login.last_time_sync.empty()) return FromSelection(further);
  // The saved game here is another player's, such as the guest's who has just signed in. Of what he wins
  // until the account's game is here, his own one doesn't hear.
  if (int owner = DataLoginUtils::SaveOwner(); owner != login.userId) {
    bool isKept = owner == 0 || DataSyncUtils::GetStanding() == DataLoginUtils::SyncStanding();
    return further == DATA_SELECTION::CLIENT || !isKept ? Verdict::AskGuest : Verdict::Server;
  }
  if (DataLoginUtils::SyncLastTime() == login.last_time_sync) return Verdict::Synced;
  // The server is back with an older copy, all of which is in the game here.
  if (DataLoginUtils::SyncLastTime() > login.last_time_sync) return Verdict::Client;
  int pushes = DataSyncUtils::GetPushCount(login.player_data_dict);
  // Only this device has written since, and ended before it heard that a push had arrived.
  if (!login.WasPlayedElsewhere() && pushes <= DataManager::Get().currency.PushCount())
    return Verdict::Client;
  // Another device has played on, or this one has lost what it saved last. Was anything won here that the
  // server lacks, because it was never sent, or because the server has lost it?
  if (DataSyncUtils::HasAllWins(login.player_data_dict)) return Verdict::Server;
  // And there, since this device last sent its game? The other one may only have been looked at.
  std::string there = DataSyncUtils::GetStanding(login.player_data_dict);
  return there == DataLoginUtils::SyncStanding() ? Verdict::Client : Verdict::AskWinner;
}

}  // namespace

void APIServerManager::DoCompareData(const APILoginResult& login) {
  static constexpr const char* kNames[] = {
      "NONE", "CLIENT", "SERVER", "ask the player: the game here is another one, and further along or unsent",
      "ask the player: the server lacks what was won here"};
  Verdict verdict = Judge(login);
  Log::Info(std::string("DoCompareData: ") + kNames[static_cast<int>(verdict)]);
  switch (verdict) {
    case Verdict::Synced:
      return KeepLocal(login, false);
    case Verdict::Client:
      return KeepLocal(login, true);
    case Verdict::Server:
      return FetchServerData(login);
    case Verdict::AskGuest:
    case Verdict::AskWinner:
      return ShowChoicePopupMultipleLogin(login);
  }
}

void APIServerManager::KeepLocal(const APILoginResult& login, bool pushWhole) {
  isSettled_ = true;
  UIUtils::HideLoadIndicator(kSettlingIndicator);
  if (int before = DataLoginUtils::SaveOwner(); before != login.userId) {
    DataLoginUtils::SetSaveOwner(login.userId);
    IAPManager::Instance().OnAnotherGame(UserSegmentManager::GetFirstTimeOpen(), before, true);
  }
  DataLoginUtils::SetSyncLastTime(login.last_time_sync);
  if (pushWhole) {
    DataSyncUtils::Replace(login.player_data_dict);
    DataSyncUtils::ClearSyncDatas();
    SetMustSendWhole(true);
    DataLoginUtils::SetSyncStanding("");
  }
  DoSyncAfterSeconds();
}

// Nothing is pushed until the copy is here: it would be mixed into a saved game that is not its own.
void APIServerManager::FetchServerData(const APILoginResult& login) {
  APIHandler::Instance().Send(APIGetClientData(),
                              IfStill<APIResultBase>([=, this](const APIResultBase& reply) {
                                if (!reply.IsSucessRequest()) return DoRetryLogin();
                                ChooseWhenSceneIsReady([=, this, data = reply.data] {
                                  // Something may have been won here while it was on its way.
                                  if (Judge(login) != Verdict::Server) return DoCompareData(login);
                                  if (!DoChooseDataServer(data, login)) OpenChoice(login);
                                });
                              }),
                              {.onFailed = IfStillFailed([this] { DoRetryLogin(); })});
}

// A new scene makes the choice at once. But the loading screen outlives the scene's arrival, and what comes
// just then would wait for the next one.
void APIServerManager::ChooseWhenSceneIsReady(Action<> choose) {
  chooseData_ = std::move(choose);
  Foreground::WhenFree({this, &APIServerManager::ChooseIfReady}, Foreground::Loading);
}
void APIServerManager::ChooseIfReady() {
  if (!PopupManager::Instance().IsActivePopup(UIConstants::UIChooseData)) std::exchange(chooseData_, {})();
}

bool APIServerManager::DoChooseDataServer(const Json& playerData, const APILoginResult& login) {
  auto copy = DataSyncUtils::ReadData(playerData);
  if (copy.empty()) {
    Log::Error("the server's saved game cannot be used; the one here stays");
    return false;
  }
  EventManager::Fire(ServerChooseDataPopupEvent{});
  PopupManager::Instance().CloseAllPopups();
  if (GameUtils::InSceneMap()) ChooseServerOnMap();
  if (GameUtils::InSceneGamePlay()) OnChooseServerInGamePlay();
  GameSceneManager::Instance().LoadScene(SCENE_NAME::MAP);
  if (MiniGameController::Instance().IsPlaying()) MiniGameController::Instance().QuitGameSyncData();
  TopBarManager::Instance().HideTopBar();
  TopBarManager::Instance().ClearTopBarConfig();
  // After all of the above, which still writes into the old saved game.
  int owner = DataLoginUtils::SaveOwner();
  std::string before = UserSegmentManager::GetFirstTimeOpen();
  BoardScores::KeepWhile([&] { DataSyncUtils::SaveData(std::move(copy), owner != login.userId); });
  DataLoginUtils::SetSaveOwner(login.userId);
  // Who has just begun, and has no account yet, is the same player.
  IAPManager::Instance().OnAnotherGame(before, owner, owner == 0 || owner == login.userId);
  KeepLocal(login, true);
  EventManager::Fire(ServerChooseDataEvent{false});
  return true;
}

void APIServerManager::ChooseServerOnMap() { GameManager::Instance().needOpenNewestMap = true; }

void APIServerManager::OnChooseServerInGamePlay() {
  TutorialController::OnChooseServer();
  LevelResult::EndLevel();
}

// --- the player's choice

void APIServerManager::ShowChoicePopupMultipleLogin(const APILoginResult& login) {
  ChooseWhenSceneIsReady({this, [=, this] { OpenChoice(login); }});
}

void APIServerManager::OpenChoice(const APILoginResult& login) {
  // Whoever wanted to leave does so when the chosen one is sent.
  HideSending();
  UIUtils::HideLoadIndicator(kSettlingIndicator);
  // Kept until the player has chosen: a new scene, which sweeps popups away, asks again.
  chooseData_ = {this, [=, this] { OpenChoice(login); }};
  ChooseDataModel server = DataSyncUtils::GetServerData(login.player_data_dict);
  ChooseDataModel local = DataSyncUtils::GetLocalData();
  server.onChooseData = IfStill([=, this] { TakeChosenServer(login); });
  local.onChooseData = IfStill([=, this] {
    chooseData_ = {};
    KeepLocal(login, true);
    EventManager::Fire(ServerChooseDataEvent{true});
  });
  PopupManager::Instance().ClosePopups(UIConstants::UIChooseData);
  Popups::Open<UIChooseData>(
      [&](auto& popup) { popup.Init(server, local, login.userId, login.last_time_sync); });
}

// Without the copy the player is asked again. Until it is here the screen is held: what he played meanwhile
// would go with the saved game that he didn't choose.
void APIServerManager::TakeChosenServer(const APILoginResult& login) {
  chooseData_ = {};
  auto askAgain = [=, this] {
    OpenChoice(login);
    UIUtils::UnExpectedErrorNotice();
  };
  APIHandler::Instance().Send(APIGetClientData(),
                              IfStill<APIResultBase>([=, this](const APIResultBase& reply) {
                                ChooseWhenSceneIsReady([=, this] {
                                  if (!reply.IsSucessRequest() || !DoChooseDataServer(reply.data, login))
                                    askAgain();
                                });
                              }),
                              {.onFailed = IfStillFailed(askAgain), .showIndicator = true});
}

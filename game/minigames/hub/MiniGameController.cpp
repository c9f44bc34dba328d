/*
 * Keeps track of the mini-games' packages and runs one game over the map. A saved version number
 * per package says whether it is there, 0 meaning it is not; listFileDownload says what is on its
 * way. CheckHasFileToDownload gathers what is due and Fetch downloads it. InitGame gets a game
 * from Load and sets objGame_ once it stands, which is what IsPlaying reports. The three Quit
 * methods end it through EndGame and differ in what they show next.
 */
#include "game/minigames/hub/MiniGameController.h"

#include <algorithm>

#include "engine/data/Bundle.h"
#include "engine/data/Log.h"
#include "engine/object/Scenes.h"
#include "engine/time/DateTime.h"
#include "game/core/AtStart.h"
#include "game/core/download/DownloadManager.h"
#include "game/data/DataDownLoad.h"
#include "game/data/DataManager.h"
#include "game/data/DataMiniGame.h"
#include "game/data/GameUtils.h"
#include "game/data/analytics/GameAnalytics.h"
#include "game/data/tables/TableGlobal.h"
#include "game/data/tables/TableMiniGame.h"
#include "game/minigames/common/MiniGameRun.h"
#include "game/minigames/hub/UIMiniGame.h"
#include "game/start/DownloadData.h"
#include "game/start/ExtractFileUtils.h"
#include "game/ui/popups/Foreground.h"
#include "game/ui/popups/PopupManager.h"
#include "game/ui/popups/Popups.h"
#include "game/ui/resources/AudioManager.h"
#include "game/ui/top_bar/TopBarManager.h"

COMPONENT(MiniGameController);

static bool IsAnyPlayed() {
  return MiniGameController::HasInstance() && MiniGameController::Instance().IsPlaying();
}
AT_START(Foreground::hasMiniGame = &IsAnyPlayed);
// currentModelGame stays set after a game ends, so IsAnyPlayed decides whether its name still
// counts.
AT_START(DataMiniGame::nameOfPlayed = [] {
  const auto& game = MiniGameController::currentModelGame;
  return IsAnyPlayed() && game ? game->game_name : std::string("none");
});

// --- packages

static DataDownLoad& Versions() { return DataManager::Get().download; }

bool MiniGameController::CheckFileDownloaded() const {
  return currentModelGame && CheckFileDownloaded(*currentModelGame);
}
bool MiniGameController::CheckFileDownloaded(const MiniGameModel& model) const {
  return Versions().GetInt(model.bundle_download.file_key) > 0;
}
bool MiniGameController::CheckFileIsDownloading(const ModelDownload& file) const {
  return std::ranges::count(listFileDownload, file.file_key, &ModelDownload::file_key) > 0;
}

// Who has just begun does not wait for files of games that are far away.
static bool AreGamesNear() {
  constexpr int kLevelsAhead = 5;
  UnlockData near = TableGlobal::Get().miniGameUnlock;
  // With an unlock at level 20, downloads begin for a player who meets the terms for level 15.
  near.level -= kLevelsAhead;
  return GameUtils::IsFeatureUnlocked(near);
}

void MiniGameController::CheckHasFileToDownload() {
  if (!AreGamesNear()) return;
  std::vector<ModelDownload> due;
  for (const MiniGameModel& game : TableMiniGame::Get().config) {
    const ModelDownload& file = game.bundle_download;
    if (Instance().CheckFileIsDownloading(file)) continue;
    // A package that is recorded but no longer whole is set to 0, so the check below finds it due
    // like one never fetched.
    if (Versions().GetInt(file.file_key) > 0 && !ExtractFileUtils::IsWhole(file))
      Versions().SetInt(file.file_key, 0);
    // Catches updates as well: 2 saved against 3 in the table is due, yet CheckFileDownloaded lets
    // version 2 be played meanwhile.
    if (Versions().GetInt(file.file_key) < file.version) due.push_back(file);
  }
  Fetch(due);
}

void MiniGameController::OnStart() { Scenes::onLoaded.Add({this, &MiniGameController::OnSceneLoaded}); }

// The games may come near in the middle of a sitting.
void MiniGameController::OnSceneLoaded() {
  if (!GameUtils::InSceneMap() || !GameUtils::HasInternet()) return;
  auto isMissing = [this](const MiniGameModel& game) {
    return game.is_coming_soon != 1 && !CheckFileDownloaded(game);
  };
  // A missing package sets off the check, a mere new version does not; once set off, it goes over
  // the whole table.
  if (std::ranges::any_of(TableMiniGame::Get().config, isMissing)) CheckHasFileToDownload();
}

void MiniGameController::Fetch(const std::vector<ModelDownload>& files) {
  if (files.empty()) return;
  listFileDownload.insert(listFileDownload.end(), files.begin(), files.end());
  // Holds its own copy of files, so it takes just these keys off the list and leaves those of
  // other fetches. If they stayed, CheckFileIsDownloading would go on answering true and hold up a
  // new attempt.
  Action<> forget = [files] {
    std::erase_if(listFileDownload, [&](const ModelDownload& one) {
      return std::ranges::count(files, one.file_key, &ModelDownload::file_key) > 0;
    });
  };
  DownloadData::Instance().DownloadFiles(files, forget, {}, forget);
}

// --- the game that is played

Node* MiniGameController::Load(const MiniGameModel& model) {
  const std::string& path = model.download_path;
  if (path.empty()) return Log::Error("chua config init game nay"), nullptr;
  if (!Instance().CheckFileDownloaded(model)) return Log::Error("chua download game nay"), nullptr;
  // "games/balls/Board" gives folder "games/balls" and name "Board". Without a slash rfind yields
  // npos, and npos + 1 wraps to 0, so name is the whole path.
  size_t slash = path.rfind('/');
  std::string folder = slash == path.npos ? "" : path.substr(0, slash), name = path.substr(slash + 1);
  auto place = DownloadManager::PlaceOf(folder, name);
  auto bundle = place ? Bundle::Open(*place) : nullptr;
  auto screen = bundle ? bundle->Template(name) : nullptr;
  if (!screen) return nullptr;
  Node* game = World::Instantiate(*screen, &PopupManager::Instance().uiCanvas->node());
  auto* run = game->GetComponent<MiniGameRun>();
  if (run && run->LoadData()) return game;
  game->SetActive(false);
  World::Destroy(game);
  return nullptr;
}

void MiniGameController::InitGame(int, const MiniGameModel& model) {
  // Set before Load, so the game's own code can already ask GameName while it is being created.
  currentModelGame = std::make_shared<MiniGameModel>(model);
  Node* game = nullptr;
  Guarded("mini-game", [&] { game = Load(model); });
  if (!game) {
    // What cannot be opened is of no use; a fresh copy may be.
    Versions().SetInt(model.bundle_download.file_key, 0);
    if (!CheckFileIsDownloading(model.bundle_download)) Fetch({model.bundle_download});
    return;
  }
  TopBarManager::Instance().HideTopBar();
  // Among the popups, so that the map neither comes back nor opens anything by itself meanwhile.
  PopupManager::Instance().InitPopup(game->name, game, {}, {}, "");
  objGame_ = game;
  GameAnalytics::TrackEvent("PlayMiniGame", {{"game_name", model.game_name}});
}

bool MiniGameController::EndGame() {
  if (!objGame_) return false;
  // objGame_ is emptied before the popup closes, so IsPlaying is already false by then and a
  // second call ends nothing.
  Node* game = std::exchange(objGame_, nullptr).Get();
  PopupManager::Instance().ClosePopups(game->name, game->GetComponent<UIPopup>());
  AudioManager::Instance().PlayMusicMap();
  return true;
}

void MiniGameController::QuitGame() {
  if (!IsPlaying()) return;
  // The hub is opened while the game is still among the popups, so there is no gap between the
  // two.
  Popups::Open<UIMiniGame>();
  EndGame();
}
void MiniGameController::QuitGameSyncData() {
  // InitGame hid the top bar, so it is reset here when a game was really ended, and left alone
  // otherwise.
  if (EndGame()) TopBarManager::Instance().ResetDefault();
}
void MiniGameController::QuitGameFinishBuyTicket() { EndGame(); }

// --- the red dot

void MiniGameController::SaveDayClickNoti() {
  DataManager::Get().minigame.SetString("day_noti", DateTime::Now().ToString());
}
bool MiniGameController::CheckHasNoti() {
  constexpr int kDay = 24 * 3600;
  std::string text = DataManager::Get().minigame.GetString("day_noti");
  auto last = DateTime::Parse(text);
  // Counts 24 hours and not calendar days: after a click at 20:00 the dot is back at 20:00 the
  // next day. An empty text means no click was saved yet.
  return text.empty() || (last && DateTime::Now().SecondsSince(*last) >= kDay);
}

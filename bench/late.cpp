// The game of somebody who has played for long: the map while every event runs, and a year's saved game.

#include <SDL.h>

#include <algorithm>
#include <ctime>

#include "bench/Fresh.h"
#include "bench/Level.h"
#include "engine/app/App.h"
#include "engine/app/Driver.h"
#include "engine/data/Files.h"
#include "engine/net/Http.h"
#include "engine/object/Scenes.h"
#include "engine/object/World.h"
#include "game/Game.h"
#include "game/data/DataCurrency.h"
#include "game/data/DataManager.h"
#include "game/data/DataMap.h"
#include "game/map/MapController.h"
#include "game/map/UIMap.h"
#include "game/start/GameSceneManager.h"
#include "game/ui/popups/PopupManager.h"
#include "tools/robot/hands/Lessons.h"

namespace {

constexpr int kRestaurants = 6;
constexpr const char* kEvents[] = {"btnOcean",  "btnGoldenTicket", "btnTeamQuest", "btnChefRace",
                                   "btnReplay", "btnTulipPack",    "btnEndless",   "btnWorldTour",
                                   "btnTulip",  "btnPiggyBank"};

void WinEverything() {
  for (int restaurant = 1; restaurant <= kRestaurants; ++restaurant) {
    DataMap& map = DataManager::Get().GetDataMap(restaurant);
    map.SetUnLock(1);
    map.SetInt("reward_unlock", 1);
    DataManager::Get().SetLevel(restaurant, 40);
  }
}

// Like the window's loop. The server answers in its own time.
void Show(double seconds, bool waits) {
  for (double shown = 0; shown < seconds; shown += Driver::kFrame) {
    App::Step(Driver::kFrame);
    SDL_PumpEvents();
    if (World::changed) App::Draw();
    if (waits) SDL_Delay(2);
  }
}

std::vector<double> WatchTheMap(const std::string& server) {
  constexpr double kSeconds = 20;
  Http::SetServer(server);
  WinEverything();
  // Each event is introduced before it has its button, and only a few are at one visit.
  for (int visit = 0; visit < 6; ++visit) {
    if (visit) Scenes::Load(SCENE_NAME::MAP);
    for (double waited = 0; waited < 30 && !Driver::IsShown("UIMap"); ++waited) Show(1, true);
    Lessons::Skip();
    for (int i = 0; i < 8; ++i) {
      Show(1, true);
      PopupManager::Instance().CloseAllPopups();
      PopupManager::Instance().CheckShowMapAutoPopup();
    }
  }
  MapController::Instance()->ClearAllAutoPopup();
  PopupManager::Instance().CloseAllPopups();
  UIMap::Instance()->ForceShowUIMap();
  Show(2, true);
  std::string missing;
  for (const char* button : kEvents)
    if (!Driver::IsShown(button)) missing += std::string(" ") + button;
  if (!missing.empty()) throw DriverError("not on the map:" + missing);
  double best = 100;  // whatever else the machine does can only add time
  for (int round = 0; round < 8; ++round) {
    std::clock_t start = std::clock();
    Show(kSeconds, false);
    best = std::min(best, static_cast<double>(std::clock() - start) / CLOCKS_PER_SEC / kSeconds * 100);
  }
  return {best};
}

}  // namespace

bool MeasureEvents(const std::string& server) {
  std::vector<double> map = BestOfFreshGames(
      1, [&] { return WatchTheMap(server); }, true);
  return PrintFigure("a map with ten events, of a core", 3, map.empty() ? -1 : map[0], "%");
}

// Marks of what was taken are all that grows with time.
void SaveAYear(const std::string& folder) {
  Files::Remove(folder);
  AppSettings settings;
  settings.window = false;
  settings.content = "build/content";
  settings.data = folder;
  App::Open(settings);
  WinEverything();
  for (int run = 0; run < 400; ++run)
    DataManager::Get().currency.SetInt("board" + std::to_string(100000 + run), 1);
  App::Close();
}

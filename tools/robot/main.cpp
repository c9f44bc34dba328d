// Lets the robot play levels, each in a process of its own, and prints a table:
//   robot [RESTAURANT] [FROM] [TO] [idle | people | scores | endless | careless]
// "idle" taps nothing, and must lose; "people" lets different people play, and tells how many of them won;
// "scores" prints only what such people reached, for the balance of the goals;
// "endless" plays endless games with varying luck, and must come through all their stages; "careless" taps
// anything for some minutes, before each of these levels, while the window changes its shape, and must still
// get on afterwards.
//   robot road [RESTAURANT] [LEVEL] [SERVER]
// plays the whole game from the first launch on, with what it earns.

#include <fmt/format.h>
#include <sys/wait.h>
#include <unistd.h>

#include <algorithm>
#include <cstdlib>
#include <cstring>
#include <filesystem>
#include <map>
#include <string>
#include <thread>

#include "engine/app/Driver.h"
#include "engine/canvas/Button.h"
#include "engine/canvas/Screen.h"
#include "engine/data/Random.h"
#include "engine/device/Device.h"
#include "engine/object/World.h"
#include "game/Game.h"
#include "game/data/CurrencyManager.h"
#include "game/data/DataManager.h"
#include "game/data/HeartManager.h"
#include "game/data/tables/RestDataManager.h"
#include "game/gameplay/GamePlayManager.h"
#include "game/level_screens/TutorialController.h"
#include "tests/play/LevelRun.h"
#include "tests/play/Player.h"

using GamePlay::GamePlayManager;

namespace {

constexpr double kMostIdle = 0.15;  // share of a level with nobody to serve
constexpr int kBusyFrom = 8;        // the first levels teach
constexpr int kPeople = 100;        // by whose scores a goal is set

AppSettings FreshStart(uint64_t seed) {
  AppSettings settings;
  const char* content = std::getenv("CONTENT_FOLDER");
  settings.content = content ? content : "build/content";
  settings.data = std::filesystem::temp_directory_path().string() + "/robot-" + std::to_string(getpid());
  settings.window = false;
  settings.seed = seed;
  settings.startTime = 1'790'000'000'000;
  return settings;
}

void Remove(const AppSettings& settings) {
  std::error_code error;
  std::filesystem::remove_all(settings.data, error);
}

bool PlayRoad(int restaurant, int level, const char* server) {
  AppSettings settings = FreshStart(1);
  settings.server = server;
  Game::Open(settings);
  Device::Steer("advert", "none");
  bool arrived = true;
  try {
    Player().PlayTo(restaurant, level, [](const LevelResult& result) {
      fmt::print("{:>2} {:>3}  {:<5}{:>5.0f} %{:>7} coins{:>6} gems{:>3} lives\n",
                 GamePlayManager::currentRes, GamePlayManager::currentLevel, result.won ? "won" : "lost",
                 result.spare * 100, CurrencyManager::GetCoin(GamePlayManager::currentRegion),
                 CurrencyManager::GetGem(), HeartManager::GetHeart());
      std::fflush(stdout);
    });
  } catch (const std::exception& error) {
    fmt::print("{}\n", error.what());
    arrived = false;
  }
  Remove(settings);
  return arrived;
}

void TapAnything() {
  auto buttons = World::FindComponents<Button>();
  Vec2 place{Random::Range(-960.f, 960.f), Random::Range(-540.f, 540.f)};
  if (Random::Range(0, 20) == 0) {
    Driver::Drag(place, {Random::Range(-960.f, 960.f), Random::Range(-540.f, 540.f)});
  } else if (buttons.empty() || Random::Range(0, 2) == 0) {
    Driver::Press(place);
  } else {
    try {
      Driver::Tap(
          buttons[static_cast<size_t>(Random::Range(0, static_cast<int>(buttons.size())))]->node().Path());
    } catch (const DriverError&) {  // covered or disabled
    }
  }
}

bool PlayCarelessly(int restaurant, int level) {
  static constexpr std::pair<int, int> kWindows[] = {{1280, 720}, {844, 390}, {1024, 768}};
  GamePlay::TutorialController::isOff = true;  // whoever plays on afterwards cooks without lessons
  LevelRun::Start(restaurant, level);
  CurrencyManager::AddCoin(GamePlayManager::currentRegion, Random::Range(0, 3000));
  for (int tap = 0; tap < 600; ++tap) {
    Driver::Wait(Random::Range(0, 4) == 0 ? Random::Range(0.f, 3.f) : Random::Range(0.05f, 0.4f));
    if (Random::Range(0, 20) == 0) {
      auto [width, height] = kWindows[Random::Range(0, 3)];
      Screen::SetSize(width, height);
    }
    TapAnything();
  }
  Screen::SetSize(1280, 720);
  int here = GamePlayManager::currentRes, won = DataManager::Get().GetHotelLevel(here);
  int goal = std::min(won + 2, RestDataManager::GetTotalLevel(here));
  Player().PlayTo(here, goal);
  fmt::print("{:>2} {:>3}  went on to level {}\n", restaurant, level, goal);
  return true;
}

// True if all is as it should be.
bool PlayLevel(int restaurant, int level, const std::string& way, int luck) {
  bool idle = way == "idle";
  AppSettings settings = FreshStart(static_cast<uint64_t>(level + 1000 * luck));
  Game::Open(settings);
  Device::Steer("advert", "none");
  if (way == "careless") {
    bool good = PlayCarelessly(restaurant, level);
    Remove(settings);
    return good;
  }
  if (way == "endless")
    LevelRun::StartEndless(restaurant);
  else
    LevelRun::Start(restaurant, level);
  Hands hands = way == "scores" || way == "people" ? Hands::OfAPerson() : Hands{.isIdle = idle};
  LevelResult result = LevelRun::Play(hands);
  Remove(settings);
  if (way == "people") return result.won;
  if (way == "scores") {
    // Who did what the level forbids got no further, which says nothing about its goal.
    if (!result.isForbidden)
      fmt::print("{} {} {} {:.0f}\n", level, result.score, result.score2, result.seconds);
    return true;
  }
  if (way == "endless") {
    fmt::print("{:>2} {:>3}  {} at stage {:>2}{:>7.0f} s{:>7} coins{:>5} taps  {}\n", restaurant, level,
               result.won ? "ended" : "lost ", result.stage, result.seconds, result.score, result.taps,
               result.covered);
    return result.won;
  }
  const LevelData& data = GamePlayManager::Instance()->currentLevelData;
  const char* goal = data.food_1_num > 0 ? "food"
                     : data.smile > 0    ? "smile"
                     : data.gold > 0     ? "coin"
                                         : "dish";
  std::string bans = std::string(data.no_fired ? " no-burn" : "") + (data.no_trash ? " no-trash" : "") +
                     (data.no_cus_leave ? " no-leave" : "") + (data.hide_cus ? " clock" : "");
  bool isIdle = level >= kBusyFrom && result.idle > kMostIdle;
  fmt::print(
      "{:>2} {:>3}  {:<5}{:>5}{:>8.0f} %{:>7.0f} s{:>6} s left{:>4} missed{:>5} taps{:>6.1f} guests  idle "
      "{:>2.0f} %  waits {:>2.0f} %{}{}\n",
      restaurant, level, goal, result.won ? "won" : "lost", result.spare * 100, result.seconds,
      result.timeLeft, result.missed, result.taps, result.guests, result.idle * 100, result.empty * 100, bans,
      result.covered.empty() ? "" : "  covered: " + result.covered);
  return idle ? !result.won : result.won && !isIdle;
}

}  // namespace

int main(int count, char** arguments) {
  std::string way = count > 1 ? arguments[count - 1] : "";
  constexpr std::string_view kWays[] = {"idle", "people", "scores", "endless", "careless"};
  if (std::ranges::find(kWays, way) != std::end(kWays))
    --count;
  else
    way.clear();
  auto number = [&](int i, int otherwise) { return count > i ? std::atoi(arguments[i]) : otherwise; };
  if (count > 1 && !std::strcmp(arguments[1], "road"))
    return PlayRoad(number(2, 1), number(3, 40), count > 4 ? arguments[4] : "") ? 0 : 1;
  int restaurant = number(1, 1), from = number(2, 1),
      to = number(3, count > 2          ? from
                     : way == "endless" ? 8
                                        : 40);
  bool isCrowd = way == "scores" || way == "people";
  unsigned jobs = std::max(1u, std::thread::hardware_concurrency());
  std::map<pid_t, int> running;  // who plays which level
  std::map<int, int> won;
  auto wait = [&] {
    int status = 0;
    auto ended = running.find(::wait(&status));
    won[ended->second] += WIFEXITED(status) && WEXITSTATUS(status) == 0;
    running.erase(ended);
  };
  for (int play = 0; play < (to - from + 1) * (isCrowd ? kPeople : 1); ++play) {
    int level = from + (isCrowd ? play / kPeople : play);
    // Goals are set by other luck than they are tested with.
    int luck = way == "scores" ? 1 + play % kPeople : way == "people" ? 1001 + play % kPeople : 0;
    if (running.size() == jobs) wait();
    std::fflush(nullptr);
    pid_t child = fork();
    if (child == 0) {
      bool good = false;
      try {
        good = PlayLevel(restaurant, level, way, luck);
      } catch (const std::exception& error) {
        fmt::print(way == "scores" ? stderr : stdout, "{:>2} {:>3}  {}\n", restaurant, level, error.what());
      }
      std::fflush(nullptr);
      _exit(good ? 0 : 1);
    }
    running[child] = level;
  }
  while (!running.empty()) wait();
  if (way == "scores") return 0;
  int good = 0;
  for (auto [level, times] : won) {
    if (isCrowd) fmt::print("{:>2} {:>3}  won by {:>3.0f} %\n", restaurant, level, times * 100. / kPeople);
    good += times > 0;
  }
  fmt::print("{} of {} levels are as they should be\n", good, won.size());
  return good == static_cast<int>(won.size()) ? 0 : 1;
}

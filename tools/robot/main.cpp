// Lets the robot play levels, each in a process of its own, and prints a table:
//   robot [RESTAURANT] [FROM] [TO] [idle | scores | endless | careless]
// "idle" taps nothing, and must lose; "scores" prints only what was reached, for the balance of the goals;
// "endless" plays endless games with varying luck, and must come through all their stages; "careless" taps
// anything for some minutes, before each of these levels, while the window changes its shape, and must still
// get on afterwards.
//   robot road [RESTAURANT] [LEVEL] [SERVER]
// plays the whole game from the first launch on, with what it earns.

#include <fmt/format.h>
#include <sys/wait.h>
#include <unistd.h>

#include <cstdlib>
#include <cstring>
#include <filesystem>
#include <string>
#include <thread>

#include "engine/app/Driver.h"
#include "engine/canvas/Button.h"
#include "engine/canvas/Screen.h"
#include "engine/data/Random.h"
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

constexpr double kLeastSpare = 0.05, kMostSpare = 0.40;
constexpr int kScores = 9;  // plays by which a goal is set

AppSettings FreshStart(uint64_t seed) {
  AppSettings settings;
  settings.content = "build/content";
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
  if (way == "careless") {
    bool good = PlayCarelessly(restaurant, level);
    Remove(settings);
    return good;
  }
  if (way == "endless")
    LevelRun::StartEndless(restaurant);
  else
    LevelRun::Start(restaurant, level);
  // Goals suit slower hands too.
  double secondsPerTap =
      LevelRun::kSecondsPerTap + (way == "scores" ? LevelRun::kSlower / 2 * (luck - 1) / (kScores - 1) : 0);
  LevelResult result = LevelRun::Play(idle, {}, secondsPerTap);
  Remove(settings);
  if (way == "scores") {
    fmt::print("{} {} {}\n", level, result.score, result.score2);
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
  const char* note = !result.won                  ? ""
                     : result.spare < kLeastSpare ? "too hard"
                     : result.spare > kMostSpare  ? "too easy"
                                                  : "";
  fmt::print("{:>2} {:>3}  {:<5}{:>5}{:>8.0f} %{:>7.0f} s{:>6} s left{:>4} missed{:>5} taps  {}{}{}\n",
             restaurant, level, goal, result.won ? "won" : "lost", result.spare * 100, result.seconds,
             result.timeLeft, result.missed, result.taps, note, bans,
             result.covered.empty() ? "" : "  covered: " + result.covered);
  return idle ? !result.won : result.won && !*note;
}

}  // namespace

int main(int count, char** arguments) {
  std::string way = count > 1 ? arguments[count - 1] : "";
  if (way == "idle" || way == "scores" || way == "endless" || way == "careless")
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
  unsigned jobs = std::max(1u, std::thread::hardware_concurrency()), running = 0;
  int failed = 0;
  auto wait = [&] {
    int status = 0;
    if (::wait(&status) > 0) failed += !(WIFEXITED(status) && WEXITSTATUS(status) == 0);
    --running;
  };
  // Goals are set by other luck than they are tested with.
  int rounds = way == "scores" ? kScores : 1;
  for (int play = 0; play < (to - from + 1) * rounds; ++play) {
    int level = from + play / rounds, luck = way == "scores" ? 1 + play % rounds : 0;
    if (running == jobs) wait();
    std::fflush(nullptr);
    if (fork() == 0) {
      bool good = false;
      try {
        good = PlayLevel(restaurant, level, way, luck);
      } catch (const std::exception& error) {
        fmt::print("{:>2} {:>3}  {}\n", restaurant, level, error.what());
      }
      std::fflush(nullptr);
      _exit(good ? 0 : 1);
    }
    ++running;
  }
  while (running > 0) wait();
  if (way != "scores")
    fmt::print("{} of {} levels are as they should be\n", to - from + 1 - failed, to - from + 1);
  return failed ? 1 : 0;
}

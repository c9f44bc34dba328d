// Lets the robot play levels, each in a process of its own, and prints a table:
//   robot [RESTAURANT] [FROM] [TO] [idle | people | calm | hasty | trial | endless | careless | pictures]
//   [COUNT]
// "idle" taps nothing, and must lose; "people" lets COUNT different people play, 100 if not said, and prints
// a row for each, which tools/levels/people.py sums up, and "calm" or "hasty" ones only such; in a "trial"
// their guests are of varying patience and nobody's time runs out, for the balance of the goals; "endless"
// lets people play endless games, which must be lost, but not at once; "careless" taps anything for some
// minutes, before each of these levels, while the window changes its shape, and must still get on afterwards;
// "pictures" saves what each level looks like after COUNT seconds in build/pictures.
//   robot road [RESTAURANT] [LEVEL] [SERVER]
// plays the whole game from the first launch on, with what it earns.
// JOBS in the environment says how many play at the same time.

#include <fmt/format.h>
#include <sys/wait.h>
#include <unistd.h>

#include <algorithm>
#include <cmath>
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
#include "game/gameplay/APIManager.h"
#include "game/gameplay/GamePlayDataManager.h"
#include "game/gameplay/GamePlayManager.h"
#include "game/level_screens/hud/UiTopbarGameplay.h"
#include "game/level_screens/lessons/TutorialController.h"
#include "tools/robot/hands/LevelRun.h"
#include "tools/robot/hands/Player.h"

using GamePlay::GamePlayManager;

namespace {

constexpr double kMostIdle = 0.15;  // share of a level with nobody to serve
constexpr int kBusyFrom = 8;        // the first levels teach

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
    Player().PlayTo(restaurant, level, [](const PlayedLevel& result) {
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

bool IsOfMany(const std::string& way) {
  return way == "people" || way == "calm" || way == "hasty" || way == "trial";
}

// One of many who play a level, as a row of numbers.
void PlayAsAPerson(int restaurant, int level, const std::string& way) {
  bool isTrial = way == "trial";
  const LevelData& data = GamePlayManager::Instance()->currentLevelData;
  float& patience = GamePlayDataManager::Instance().hardLevelCurrent.time_patience;
  if (isTrial && !GamePlay::APIManager::IsLevelTime(data)) {
    // One crowd tells with how much of it how many win.
    constexpr float kSpread = 0.35f;
    patience *= std::exp(Random::Range(-kSpread, kSpread));
    UiTopbarGameplay::Instance()->AddTime(600);
  }
  float waits = patience;
  Hands hands = Hands::OfAPerson();
  if (way == "calm") hands.secondsPerTap = 0.7;
  if (way == "hasty") hands.secondsPerTap = 0.4;
  PlayedLevel result = LevelRun::Play(hands);
  fmt::print("{} {} {:d} {:d} {} {} {} {:.0f} {:.3f} {:.3f} {:.3f} {:.1f} {}\n", restaurant, level,
             result.won, result.isForbidden, result.score, result.score2, result.missed, result.seconds,
             result.idle, result.empty, result.angry, waits, result.waiting);
}

bool TakePicture(int restaurant, int level, double after) {
  std::filesystem::create_directories("build/pictures");
  double waited = 0;
  LevelRun::Play({}, [&] {
    if (waited < after && (waited += Driver::kFrame) >= after)
      Driver::Picture(fmt::format("build/pictures/{}-{:02}.png", restaurant, level));
  });
  return waited >= after;
}

// True if all is as it should be.
bool PlayLevel(int restaurant, int level, const std::string& way, int luck, int count) {
  bool idle = way == "idle";
  AppSettings settings = FreshStart(static_cast<uint64_t>(level + 1000 * luck));
  Game::Open(settings);
  Device::Steer("advert", "none");
  if (way == "careless") {
    bool good = PlayCarelessly(restaurant, level);
    Remove(settings);
    return good;
  }
  if (IsOfMany(way)) {
    for (int person = 0; person < count; ++person) {
      Random::Seed(static_cast<uint64_t>(level + 1000 * (luck + person)));
      LevelRun::Start(restaurant, level);
      PlayAsAPerson(restaurant, level, way);
    }
    Remove(settings);
    return true;
  }
  if (way == "endless")
    LevelRun::StartEndless(restaurant);
  else
    LevelRun::Start(restaurant, level);
  if (way == "pictures") {
    bool good = TakePicture(restaurant, level, count);
    Remove(settings);
    return good;
  }
  PlayedLevel result = LevelRun::Play(way == "endless" ? Hands::OfAPerson() : Hands{.isIdle = idle});
  Remove(settings);
  if (way == "endless") {
    fmt::print("{:>2} {:>3}  lost at stage {:>2}{:>7.0f} s{:>7} coins{:>5} taps  {}\n", restaurant, level,
               result.stage, result.seconds, result.score, result.taps, result.covered);
    return result.isForbidden && result.stage > 2;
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
  constexpr std::string_view kWays[] = {"idle",  "people",  "calm",     "hasty",
                                        "trial", "endless", "careless", "pictures"};
  std::string way;
  int most = 0;  // people, or seconds until a picture
  for (int i = 1; i < count; ++i) {
    if (std::ranges::find(kWays, std::string_view(arguments[i])) == std::end(kWays)) continue;
    way = arguments[i];
    if (i + 1 < count) most = std::atoi(arguments[i + 1]);
    count = i;
  }
  auto number = [&](int i, int otherwise) { return count > i ? std::atoi(arguments[i]) : otherwise; };
  if (count > 1 && !std::strcmp(arguments[1], "road"))
    return PlayRoad(number(2, 1), number(3, 40), count > 4 ? arguments[4] : "") ? 0 : 1;
  int restaurant = number(1, 1), from = number(2, 1),
      to = number(3, count > 2          ? from
                     : way == "endless" ? 8
                                        : 40);
  bool isCrowd = IsOfMany(way);
  if (most == 0) most = isCrowd ? 100 : 14;
  const char* atOnce = std::getenv("JOBS");
  size_t jobs =
      std::max(1u, atOnce ? static_cast<unsigned>(std::atoi(atOnce)) : std::thread::hardware_concurrency());
  std::map<pid_t, int> running;  // who plays which level
  std::map<int, bool> good;
  auto wait = [&] {
    int status = 0;
    auto ended = running.find(::wait(&status));
    good[ended->second] = WIFEXITED(status) && WEXITSTATUS(status) == 0;
    running.erase(ended);
  };
  // Starting the game takes longer than playing a level: a few people play in each.
  constexpr int kInOneGame = 25;
  int games = isCrowd ? (most + kInOneGame - 1) / kInOneGame : 1;
  for (int play = 0; play < (to - from + 1) * games; ++play) {
    int level = from + play / games, first = play % games * kInOneGame;
    // Goals are set by other luck than they are tested with.
    int luck = !isCrowd ? 0 : first + (way == "trial" ? 1 : 1001);
    int each = isCrowd ? std::min(kInOneGame, most - first) : most;
    if (running.size() >= jobs) wait();
    std::fflush(nullptr);
    pid_t child = fork();
    if (child == 0) {
      bool isGood = false;
      try {
        isGood = PlayLevel(restaurant, level, way, luck, each);
      } catch (const std::exception& error) {
        fmt::print(isCrowd ? stderr : stdout, "{:>2} {:>3}  {}\n", restaurant, level, error.what());
      }
      std::fflush(nullptr);
      _exit(isGood ? 0 : 1);
    }
    running[child] = level;
  }
  while (!running.empty()) wait();
  if (isCrowd) return 0;
  auto many = std::ranges::count_if(good, [](const auto& level) { return level.second; });
  fmt::print("{} of {} levels are as they should be\n", many, good.size());
  return many == static_cast<long>(good.size()) ? 0 : 1;
}

// Lets one player play for a month, an hour a day by taps, on a moved clock:
//   month FOLDER SERVER [FROM] [TO] [COPIES]
// The player takes part in whatever the server's calendar brings, plays the mini-games, joins a team, has two
// phones with one account, changes the language, and is offline for a week (see PlanOf). Each day is a
// process of its own. With COPIES, the game is killed in the middle of so many writes a day: see Twins.h.
// Tells what came up when, and after each day what was played; pictures of all that came up lie
// in FOLDER. Fails when the player got stuck, or the map showed other balances than the saved ones.

#include <fmt/format.h>
#include <sys/wait.h>
#include <unistd.h>

#include <algorithm>
#include <cstdlib>
#include <filesystem>
#include <map>
#include <memory>
#include <optional>
#include <set>
#include <string>

#include "engine/app/Driver.h"
#include "engine/device/Device.h"
#include "engine/object/World.h"
#include "engine/time/Time.h"
#include "game/Game.h"
#include "game/data/CurrencyManager.h"
#include "game/data/DataManager.h"
#include "game/data/HeartManager.h"
#include "game/gameplay/GamePlayManager.h"
#include "game/level_screens/lessons/TutorialController.h"
#include "game/map/UIMap.h"
#include "game/server/settings/UILanguage.h"
#include "game/ui/UIUtils.h"
#include "game/ui/popups/PopupManager.h"
#include "game/ui/popups/UIPopup.h"
#include "game/ui/rewards/UIBoxAuto.h"
#include "tools/robot/Control.h"
#include "tools/robot/Twins.h"
#include "tools/robot/hands/Lessons.h"
#include "tools/robot/hands/LevelRun.h"
#include "tools/robot/hands/MiniGameHands.h"
#include "tools/robot/hands/Player.h"

using GamePlay::GamePlayManager;

namespace {

constexpr double kSecondsADay = 3600, kUntilAllIsPaid = 8;
constexpr int64_t kFirstDay = 1'798'329'600'000, kHour = 3'600'000;

// What is special about a day.
struct Plan {
  bool isOnSmallPhone = false, isOffline = false;
  int language = 0;  // its place in the list, from 1, when it is chosen this day
};
Plan PlanOf(int day) {
  Plan plan;
  day = (day - 1) % 28 + 1;
  plan.isOnSmallPhone = day == 6 || day == 11 || day == 12 || day == 25;
  plan.isOffline = day >= 15 && day < 22;
  plan.language = day == 9 ? 2 : day == 13 ? 1 : 0;
  return plan;
}

// What somebody does who wants to see everything once a day: a button, and how often. What lies above others
// stands before them.
struct Wish {
  const char* button;
  int times = 1;
};
constexpr int kAlways = 1000;
constexpr Wish kWishes[] = {
    {"UIGameWinTulip/btnOk", kAlways},
    {"UIGameLoseTulip/btnOk", kAlways},
    {"UIWorldTourWin/btnContinue", kAlways},
    {"UIWorldTourLose/btnPlay", 2},
    {"UIWorldTourLose/btnClose", kAlways},
    {"UIFinishEndless/btnContinue", kAlways},
    {"UIBuyHeartTulip/btnClose", kAlways},
    {"UIBuyHeartWT/btnClose", kAlways},
    {"UIConfirmTulip/btnClose", kAlways},
    {"UILevelGoalTulip/btnPlay", kAlways},
    {"UILevelGoalEndless/btnPlay", kAlways},
    {"UIEndlessIntro/btnStart", kAlways},
    {"UILeaderEndless/btnClaim", 9},
    {"UILeaderEndless/btnOke", 9},
    {"UILeaderEndless/btnPlay", 2},
    {"UIChefRaceIntro/btnStart", 9},
    {"UIChefRace/btnStartNew", 3},
    {"UIChefRace/btnPlay", 6},
    {"UIQuestHT/btnReward", 3},
    {"UIQuestHT/btnPlay", 2},
    {"UILeaderHT/btnPlay", 2},
    {"UILeaderReplay/btnPlay", 2},
    {"UIWorldTourIntro/btnStart", 9},
    {"UIWorldTour/btnPlay", 6},
    {"UIEventTulip/btnGift", 3},
    {"UIEventTulip/btnPlay", 9},
    {"UIMap/btnWorldTour", 5},
    {"UIMap/btnTulip", 5},
    {"UIMap/btnEndless", 3},
    {"UIMap/btnChefRace", 3},
    {"UIMap/btnReplay", 2},
    {"UIMap/btnTournament", 2},
    {"UIMap/btnTeamQuest"},
};

bool Tap(const std::string& button) {
  try {
    Driver::Tap(button);
  } catch (const DriverError&) {  // covered, moving, disabled or not there
    return false;
  }
  fmt::print("        taps {}\n", button);
  return true;
}

// Somebody's day.
class Day {
 public:
  Day(int number, std::string folder, std::string server, int copies)
      : copies_(copies),
        number_(number),
        plan_(PlanOf(number)),
        folder_(std::move(folder)),
        server_(std::move(server)) {
    if (copies > 0) twins_ = std::make_unique<Twins>(folder_, server_);
  }

  bool Play();

 private:
  void Open();
  void Cook();
  bool IsTimeToKill() const;
  void Look();
  void CheckBalances();
  void LoseAnswers() const;
  bool TapSomething();
  bool PlayMiniGame();
  bool FollowPlan();
  void Tell() const;

  std::unique_ptr<Twins> twins_;
  int copies_, number_;
  Plan plan_;
  std::string folder_, server_;
  Player player_;
  MiniGameHands miniGames_;
  std::map<std::string, int> taps_, played_, seen_;
  std::string last_;
  std::optional<std::set<std::string>> atArrival_;  // what came up since then; none once the map was bare
  int miniGameLevels_ = 0, idleMoves_ = 0, vain_ = 0, pictures_ = 0;
  bool wasStale_ = false;
};

void Day::Open() {
  AppSettings settings;
  const char* content = std::getenv("CONTENT_FOLDER");
  settings.content = content ? content : "build/content";
  settings.data = folder_ + (plan_.isOnSmallPhone ? "/small-phone" : "/phone");
  settings.window = false;
  settings.server = server_;
  if (plan_.isOnSmallPhone) settings.width = 844, settings.height = 390;
  settings.seed = static_cast<uint64_t>(number_);
  // At another hour each day.
  settings.startTime = kFirstDay + number_ * 24 * kHour + number_ * 7 % 10 * kHour;
  Time::Start(*settings.startTime, 0);
  KeepServerClock(server_, true);
  Device::isOnline = !plan_.isOffline;
  Game::Open(settings);
  for (auto [service, outcome] :
       {std::pair{"advert", "ok"}, {"store", "fail"}, {"review", "fail"}, {"social", "ok"}})
    Device::Steer(service, outcome);
  Device::Info().name = "Robin";
  GamePlay::TutorialController::isOff = true;
}

// Spread over the day: whoever is watched loses time with waiting.
bool Day::IsTimeToKill() const {
  return twins_ && twins_->Copies() < copies_ * Time::RealNow() / kSecondsADay;
}

void Day::Cook() {
  constexpr int kWatched = 30;  // frames: only what the last of them do is compared with the level's end
  int frame = 0;
  bool isWatched = IsTimeToKill();
  LevelResult result = LevelRun::Play(Hands::OfAPerson(), [&] {
    KeepServerClock(server_);
    if (isWatched && frame++ % kWatched == 0) twins_->Watch("the end of a level");
  });
  if (isWatched) {
    Driver::Wait(kUntilAllIsPaid);
    twins_->Compare();
  }
  static constexpr const char* kModes[] = {"levels", "endless levels", "world tour levels", "tulip levels"};
  ++played_[kModes[static_cast<int>(GamePlayManager::currentMode)]];
  ++played_[fmt::format("restaurant {}", GamePlayManager::currentRes)];
  if (result.won) ++played_["won"];
  fmt::print("{:>2} {:>5.0f}  level {}-{} {}, {} coins, {} gems, {} lives{}\n", number_, Time::RealNow(),
             GamePlayManager::currentRes, GamePlayManager::currentLevel, result.won ? "won" : "lost",
             CurrencyManager::GetCoin(GamePlayManager::currentRegion), CurrencyManager::GetGem(),
             HeartManager::GetHeart(), result.covered.empty() ? "" : ", covered " + result.covered);
  player_ = Player();
  vain_ = 0;
}

void Day::Look() {
  std::string shown = Driver::IsShown("UIMap") ? "map" : "-";
  std::set<std::string> names;
  for (const UIPopup* popup : World::FindComponents<UIPopup>())
    if (popup->node().IsActive()) names.insert(popup->node().name.substr(0, popup->node().name.find('(')));
  for (const std::string& name : names) shown += " " + name;
  if (shown == last_) return;
  last_ = shown;
  if (names.erase("UILoading")) atArrival_.emplace();
  // What stands at the edge for a moment, and what the robot opens without a look at the rest.
  for (const char* name : {"UILoadIndicator", "UIAchievementUnlock", "UIDailyQuestUnlock", "UISetting"})
    names.erase(name);
  if (atArrival_) atArrival_->merge(names);
  fmt::print("{:>2} {:>5.0f}  {}\n", number_, Time::RealNow(), shown);
  if (++seen_[shown] > 1) return;
  Driver::Wait(1);
  std::string picture = fmt::format("{}/pictures/{:02}-{:02}.png", folder_, number_, pictures_++);
  Driver::Picture(picture);
  fmt::print("          {}\n", picture);
}

// Where the bar of a map at rest differs from what is saved; empty when it does not.
std::string StaleBalances() {
  const UIMap* map = UIMap::Instance();
  if (!map || !map->IsShown() || map->preventTouch->IsActive() || UIUtils::gameReward) return "";
  std::string stale;
  for (auto [label, saved] :
       {std::pair{"UIMap/txtCoin", CurrencyManager::GetCoin(GamePlayManager::currentRegion)},
        {"UIMap/txtGem", CurrencyManager::GetGem()},
        {"UIMap/txtHeart", HeartManager::GetHeart()},
        {"UIMap/txtHeart2", HeartManager::GetHeart()}})
    if (Driver::IsShown(label) && Driver::TextOf(label) != std::to_string(saved))
      stale += fmt::format(" {} says {}, not {}", label, Driver::TextOf(label), saved);
  return stale;
}

void Day::CheckBalances() {
  constexpr double kUntilCounted = 3;
  for (double waited = 0; waited < kUntilCounted; waited += 0.1) {
    if (StaleBalances().empty()) return;
    Driver::Wait(0.1);
  }
  fmt::print("{:>2} STALE{}\n", number_, StaleBalances());
  wasStale_ = true;
}

// Some levels of one game a day, then back to the map.
bool Day::PlayMiniGame() {
  static constexpr const char* kGames[] = {"BallSort", "MemoryGrid", "CardPairs"};
  static constexpr int kLevels = 6;
  std::string game = kGames[number_ % 3];
  if (int level = MiniGameHands::Level()) {
    for (const char* button :
         {"finish/btnClaim", "finish/btnBack", "help/ground", "moreTime/btnNo", "secondChance/btnNo"})
      if (Tap(button)) return true;
    if (level > miniGameLevels_) {
      miniGameLevels_ = level;
      ++played_[game];
    }
    if (level > kLevels) return Tap("btnQuit") || Tap("btnPause");
    if (miniGames_.Move())
      Driver::Wait(0.3);
    else if (++idleMoves_ > 30)  // lost: an offer to go on is shown
      return false;
    else
      return true;
    idleMoves_ = 0;
    return true;
  }
  if (taps_["mini-game"] < 5 && Driver::IsShown("UIMiniGame") && miniGameLevels_ == 0 &&
      Tap(game + "/btnPlay")) {
    ++taps_["mini-game"];
    Driver::Wait(5);  // it may have to be downloaded
    return true;
  }
  return taps_["hub"] < 2 && Tap("UIMap/btnMiniGame") && ++taps_["hub"];
}

bool Day::FollowPlan() {
  auto upTo = [this](int times, const std::string& button) {
    return taps_[button] < times && Tap(button) && ++taps_[button];
  };
  // Both phones play for one account.
  if (upTo(3, "UIChooseData/serverData/btnChoose") || upTo(1, "UIRecommendLogin/btnLogin") ||
      upTo(1, "UISetting/btnConnect"))
    return true;
  if (upTo(1, "UIRecommendJoinTeamUnlock/btnJoin") || upTo(1, "team_item/btnJoin") ||
      upTo(1, "UITeamAbout/btnJoin") || upTo(1, "UITeamAbout/btnRequestToJoin"))
    return true;
  if (Driver::IsShown("UILanguage") && plan_.language && !taps_["language"]) {
    std::vector<LanguageItem*> languages = World::FindComponents<LanguageItem>();
    std::erase_if(languages, [](const LanguageItem* one) { return !one->node().IsActive(); });
    languages[plan_.language - 1]->node().name = "language";
    return upTo(1, "language");
  }
  if (!plan_.language && !plan_.isOnSmallPhone && number_ != 2) return false;
  return (plan_.language && upTo(1, "UISetting/btnLanguage")) || upTo(1, "UIMap/btnSetting") ||
         (taps_["UIMap/btnSetting"] == 0 && upTo(2, "UIMap/btnMenu"));
}

// On some of the days with kills, answers of the server are lost, late or cut, although it did what was
// asked.
void Day::LoseAnswers() const {
  static constexpr const char* kFaults[] = {R"("cut": 0)", R"("cut": 40)", R"("late": 0.05)",
                                            R"("delay": 0.05)"};
  static int next = 0;
  if (twins_ && number_ % 3 == 0 && ++next % 5 == 0)
    Steer(server_, "/control", fmt::format(R"({{"faults": [{{"path": "*", {}}}]}})", kFaults[next / 5 % 4]));
}

bool Day::TapSomething() {
  LoseAnswers();
  if (last_ == "map" && atArrival_) {
    constexpr size_t kMost = 3;
    if (atArrival_->size() > kMost && !twins_)
      fmt::print("        {} things came up by themselves\n", atArrival_->size());
    atArrival_.reset();
  }
  if (FollowPlan() || PlayMiniGame()) return true;
  for (auto [button, times] : kWishes) {
    if (taps_[button] >= times || !Driver::IsShown(button) || !Tap(button)) continue;
    ++taps_[button];
    return true;
  }
  player_.TapOnwards();
  return true;
}

bool Day::Play() {
  Open();
  bool isStuck = false;
  double quiet = 0;
  try {
    while (Time::RealNow() < kSecondsADay && !isStuck) {
      Driver::Wait(0.1);
      KeepServerClock(server_);
      if (GamePlayManager::Instance() && GamePlayManager::Instance()->inGame &&
          PopupManager::Instance().IsNoActivePopup()) {
        Cook();
        continue;
      }
      Look();
      if (!World::FindComponents<UIBoxAuto>().empty() || (!MiniGameHands::Level() && Lessons::Follow())) {
        quiet = 0;
      } else if ((quiet += 0.1) > (MiniGameHands::Level() ? 0.4 : 1.2)) {
        quiet = 0;
        CheckBalances();
        bool isWatched = IsTimeToKill();
        if (isWatched) twins_->Watch(last_);
        TapSomething();
        if (isWatched) {
          Driver::Wait(kUntilAllIsPaid);
          twins_->Compare();
        }
        isStuck = ++vain_ > 400;
      }
    }
  } catch (const std::exception& error) {
    fmt::print("{}\n", std::string(error.what()).substr(0, 3000));
    isStuck = true;
  }
  if (isStuck) {
    fmt::print("{:>2} STUCK at {}\n", number_, last_);
    Driver::Picture(fmt::format("{}/pictures/{:02}-stuck.png", folder_, number_));
  }
  Tell();
  App::Close();
  return !isStuck && !wasStale_;
}

void Day::Tell() const {
  fmt::print("{:>2} PLAYED", number_);
  for (const auto& [what, count] : played_) fmt::print("  {} {}", what, count);
  fmt::print("  coins {}  gems {}\n", CurrencyManager::GetCoin(GamePlayManager::currentRegion),
             CurrencyManager::GetGem());
}

}  // namespace

int main(int count, char** arguments) {
  std::string folder = arguments[1], server = arguments[2];
  auto number = [&](int i, int otherwise) { return count > i ? std::atoi(arguments[i]) : otherwise; };
  int from = number(3, 1), to = number(4, 30), copies = number(5, 0);
  std::filesystem::create_directories(folder + "/pictures");
  bool isGood = true;
  for (int day = from; day <= to; ++day) {
    std::fflush(nullptr);
    pid_t child = fork();
    if (child == 0) {
      alarm(copies ? 3600 : 180);  // real seconds, for a game that hangs
      bool wentWell = Day(day, folder, server, copies).Play();
      std::fflush(nullptr);
      _exit(wentWell ? 0 : 1);
    }
    int status = 0;
    waitpid(child, &status, 0);
    if (!WIFEXITED(status)) fmt::print("{:>2} ENDED BY SIGNAL {}\n", day, WTERMSIG(status));
    isGood = isGood && status == 0;
  }
  return isGood ? 0 : 1;
}

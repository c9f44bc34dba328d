// Lets one player play for a month, an hour a day by taps, on a moved clock:
//   month FOLDER SERVER [FROM] [TO] [COPIES]
// The player takes part in whatever the server's calendar brings, plays the mini-games, joins a team, buys
// something, changes the language, and is offline for a week (see PlanOf). He has two phones with one
// account, and plays them in turns; the other one lies there with its map open. With COPIES, each day is a
// run of its own, and the game is killed in the middle of so many writes a day: see Twins.h. Tells what came
// up when, and after each day what was played; pictures of all that came up lie in FOLDER. Fails when the
// player got stuck, was asked about his two phones without need, or the map showed other balances than the
// saved ones.

#include <fmt/format.h>
#include <sys/mman.h>
#include <sys/wait.h>
#include <unistd.h>

#include <algorithm>
#include <atomic>
#include <csignal>
#include <cstdlib>
#include <filesystem>
#include <map>
#include <memory>
#include <optional>
#include <set>
#include <string>

#include "engine/app/Driver.h"
#include "engine/data/Log.h"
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
#include "game/ui/popups/UIConstants.h"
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
constexpr double kTurn = 600,
                 kMoment = 20;  // how long a phone is played, and how long the other one has then
constexpr int64_t kFirstDay = 1'798'329'600'000, kHour = 3'600'000;

// What is special about a day.
struct Plan {
  bool isOnSmallPhone = false, isOffline = false;
  int language = 0;  // its place in the list, from 1, when it is chosen this day
};
Plan PlanOf(int day) {
  Plan plan;
  day = (day - 1) % 28 + 1;
  plan.isOffline = day >= 15 && day < 22;
  plan.isOnSmallPhone = !plan.isOffline && day % 2 == 0;
  plan.language = day == 9 ? 2 : day == 13 ? 1 : 0;
  return plan;
}

// At another hour each day.
int64_t StartOf(int day) { return kFirstDay + day * 24 * kHour + day * 7 % 10 * kHour; }

// What the two phones know of each other. Only one of them runs at a time.
struct Table {
  std::atomic<int64_t> time;
  std::atomic<int> day;     // that is played
  std::atomic<int> unsent;  // the newest day of which the server has not heard; 0: none
  std::atomic<bool> isOver, isGood;
};
Table* table = nullptr;
std::string reason;  // what the last login made of the two saved games

void LetOthersRun() {
  table->time = Time::TrustedMillis();
  raise(SIGSTOP);
  Time::SetWallClocks(table->time, table->time);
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
    {"bundleItem(Clone)/root/btnBuy"},
    {"UIMap/btnShop"},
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

  bool Play(bool isOpen);

 private:
  void Open() const;
  void Begin();
  double Now() const { return Time::RealNow() - begun_; }
  void LookForQuestions(const std::set<std::string>& names);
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
  double begun_ = 0, rested_ = 0;
  bool wasStale_ = false, wasAskedInVain_ = false;
};

void Day::Open() const {
  AppSettings settings;
  const char* content = std::getenv("CONTENT_FOLDER");
  settings.content = content ? content : "build/content";
  settings.data = folder_ + (plan_.isOnSmallPhone ? "/small-phone" : "/phone");
  settings.window = false;
  settings.server = server_;
  if (plan_.isOnSmallPhone) settings.width = 844, settings.height = 390;
  settings.seed = static_cast<uint64_t>(number_);
  settings.startTime = StartOf(number_);
  Time::Start(*settings.startTime, 0);
  KeepServerClock(server_, true);
  Device::isOnline = !plan_.isOffline;
  Game::Open(settings);
  for (auto [service, outcome] : {std::pair{"advert", "ok"}, {"review", "fail"}, {"social", "ok"}})
    Device::Steer(service, outcome);
  Device::Info().name = "Robin";
  GamePlay::TutorialController::isOff = true;
}

// What is bought on one of three days is paid for at once, on the next one by somebody else, the night after.
void Day::Begin() {
  static constexpr const char* kStore[] = {"ok", "defer", "fail"};
  Device::isOnline = !plan_.isOffline;
  Device::Steer("store", kStore[number_ % 3]);
  begun_ = Time::RealNow();
  KeepServerClock(server_, true);
}

// Spread over the day: whoever is watched loses time with waiting.
bool Day::IsTimeToKill() const { return twins_ && twins_->Copies() < copies_ * Now() / kSecondsADay; }

void Day::Cook() {
  constexpr int kWatched = 30;  // frames: only what the last of them do is compared with the level's end
  int frame = 0;
  bool isWatched = IsTimeToKill();
  PlayedLevel result = LevelRun::Play(Hands::OfAPerson(), [&] {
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
  fmt::print("{:>2} {:>5.0f}  level {}-{} {}, {} coins, {} gems, {} lives{}\n", number_, Now(),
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
  LookForQuestions(names);
  if (names.erase("UILoading")) atArrival_.emplace();
  // What stands at the edge for a moment, and what the robot opens without a look at the rest.
  for (const char* name : {"UILoadIndicator", "UIAchievementUnlock", "UIDailyQuestUnlock", "UISetting"})
    names.erase(name);
  if (atArrival_) atArrival_->merge(names);
  fmt::print("{:>2} {:>5.0f}  {}\n", number_, Now(), shown);
  if (++seen_[shown] > 1) return;
  Driver::Wait(1);
  std::string picture = fmt::format("{}/pictures/{:02}-{:02}.png", folder_, number_, pictures_++);
  Driver::Picture(picture);
  fmt::print("          {}\n", picture);
}

// Who has won something that the server has not heard of says whether that counts, if the other phone was
// played since. Whether he goes on here he is asked when he takes up a phone in the middle of something, but
// never because of the one that only lies there.
void Day::LookForQuestions(const std::set<std::string>& names) {
  bool isAsked = names.contains("UIChooseData"),
       isDisturbed = PopupManager::Instance().IsActivePopup(std::string(UIConstants::UIMsgBox) + "elsewhere");
  if (!isAsked && !isDisturbed) return;
  bool hasTwoGames = !plan_.isOnSmallPhone && table->unsent > 0 && table->unsent < number_ - 1;
  bool isNeeded = isAsked ? hasTwoGames : Now() < kMoment;
  wasAskedInVain_ = wasAskedInVain_ || !isNeeded;
  fmt::print("{:>2} ASKED {}: {}; {}\n", number_, isNeeded ? "with reason" : "WITHOUT NEED",
             isAsked ? "which game to keep" : "whether to go on here", reason);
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
  if (!plan_.language && !plan_.isOnSmallPhone && number_ != 1) return false;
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

bool Day::Play(bool isOpen) {
  if (!isOpen) Open();
  Begin();
  bool isStuck = false;
  double quiet = 0;
  try {
    while ((Now() < kSecondsADay || (last_ != "map" && Now() < kSecondsADay + kTurn)) && !isStuck) {
      Driver::Wait(0.1);
      if (Now() - rested_ > kTurn) {
        rested_ = Now();
        LetOthersRun();
      }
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
  if (!plan_.isOnSmallPhone) table->unsent = plan_.isOffline ? number_ : 0;
  return !isStuck && !wasStale_ && !wasAskedInVain_;
}

void Day::Tell() const {
  fmt::print("{:>2} PLAYED", number_);
  for (const auto& [what, count] : played_) fmt::print("  {} {}", what, count);
  fmt::print("  coins {}  gems {}\n", CurrencyManager::GetCoin(GamePlayManager::currentRegion),
             CurrencyManager::GetGem());
}

// One phone, from a day on until its game is closed.
[[noreturn]] void Live(int day, const std::string& folder, const std::string& server, int copies) {
  Log::listener = [](LogLevel, const std::string& line) {
    if (line.starts_with("DoCompareData")) reason = line;
  };
  bool isSmall = PlanOf(day).isOnSmallPhone, isOpen = false;
  while (true) {
    alarm(copies ? 3600 : 180);  // real seconds, for a game that hangs
    if (!Day(day, folder, server, copies).Play(std::exchange(isOpen, true))) table->isGood = false;
    alarm(0);
    std::fflush(nullptr);
    table->isOver = true;
    // Phones rarely close a game.
    if (copies || day % 7 == 6) break;
    auto isPlayed = [=] { return table->day != day && PlanOf(table->day).isOnSmallPhone == isSmall; };
    for (LetOthersRun(); !isPlayed(); LetOthersRun()) {
      Device::Steer("store", "agree");
      Driver::Wait(kMoment);
    }
    day = table->day;
  }
  App::onPause(true);  // as he leaves it
  Driver::Wait(1);
  App::Close();
  _exit(0);
}

// Until it has played its hour, or lain there for a moment.
void LetRun(pid_t& phone) {
  int status = 0;
  kill(phone, SIGCONT);
  waitpid(phone, &status, WUNTRACED);
  if (WIFSTOPPED(status)) return;
  phone = 0;
  if (status == 0) return;
  fmt::print("{:>2} ENDED BY SIGNAL {}\n", table->day.load(), WTERMSIG(status));
  table->isGood = false;
}

}  // namespace

int main(int count, char** arguments) {
  std::string folder = arguments[1], server = arguments[2];
  auto number = [&](int i, int otherwise) { return count > i ? std::atoi(arguments[i]) : otherwise; };
  int from = number(3, 1), to = number(4, 30), copies = number(5, 0);
  std::filesystem::create_directories(folder + "/pictures");
  table =
      new (mmap(nullptr, sizeof(Table), PROT_READ | PROT_WRITE, MAP_SHARED | MAP_ANONYMOUS, -1, 0)) Table{};
  table->isGood = true;
  pid_t phones[2] = {};
  for (int day = from; day <= to; ++day) {
    for (int64_t night = table->time; night && night < StartOf(day); night += 2 * kHour)
      for (pid_t& phone : phones)
        if (phone) {
          table->time = night;
          LetRun(phone);
        }
    table->time = StartOf(day);
    table->day = day;
    table->isOver = false;
    pid_t &played = phones[PlanOf(day).isOnSmallPhone], &other = phones[!PlanOf(day).isOnSmallPhone];
    std::fflush(nullptr);
    if (!played && (played = fork()) == 0) Live(day, folder, server, copies);
    while (played && !table->isOver) {
      LetRun(played);
      if (other) LetRun(other);
    }
  }
  for (pid_t phone : phones)
    if (phone) kill(phone, SIGKILL);
  return table->isGood ? 0 : 1;
}

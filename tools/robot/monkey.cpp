// Somebody who taps at random, leaning to what was not tapped yet, while the world around the game changes:
//   monkey FOLDER SERVER SEED RUNS
// The network and the server fail, the clocks move, the store, adverts and accounts do what they like, events
// begin and end, another device plays, and the game is killed. Always.h has what must hold all the while, and
// a line that begins with "!!" tells what did not, with the last steps below it. Each run is a process of its
// own, on one of two phones; after some runs somebody else begins anew, further on or less far.

#include <execinfo.h>
#include <fmt/format.h>
#include <sys/wait.h>
#include <unistd.h>

#include <algorithm>
#include <csignal>
#include <deque>
#include <filesystem>
#include <fstream>
#include <map>
#include <memory>
#include <optional>
#include <random>
#include <ranges>
#include <set>

#include "engine/app/Driver.h"
#include "engine/canvas/Button.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/InputField.h"
#include "engine/canvas/Layout.h"
#include "engine/canvas/Screen.h"
#include "engine/canvas/Stage.h"
#include "engine/canvas/Text.h"
#include "engine/data/Log.h"
#include "engine/device/Device.h"
#include "engine/device/DeviceLog.h"
#include "engine/device/standins/DeviceMemory.h"
#include "engine/object/Scenes.h"
#include "engine/time/Time.h"
#include "game/Game.h"
#include "game/core/EventManager.h"
#include "game/core/events/ServerEvents.h"
#include "game/core/text/I18nManager.h"
#include "game/data/CurrencyManager.h"
#include "game/data/DataLoginUtils.h"
#include "game/data/DataManager.h"
#include "game/data/DataMap.h"
#include "game/data/DataSyncUtils.h"
#include "game/data/DataTutorial.h"
#include "game/data/DataUpgrade.h"
#include "game/data/HeartManager.h"
#include "game/data/tables/RestDataManager.h"
#include "game/data/tables/TableManager.h"
#include "game/data/tables/TableTutorialMap.h"
#include "game/gameplay/GamePlayManager.h"
#include "game/level_screens/lessons/TutorialController.h"
#include "game/map/BundleGamePlayManager.h"
#include "game/progression/upgrades/UpgradeManager.h"
#include "game/server/account/APIServerManager.h"
#include "game/ui/popups/PopupManager.h"
#include "tools/robot/Always.h"
#include "tools/robot/Control.h"
#include "tools/robot/hands/Lessons.h"
#include "tools/robot/hands/LevelRun.h"
#include "tools/robot/hands/Robot.h"

using GamePlay::GamePlayManager;
using GamePlay::LevelModeType;

namespace {

// Runs 0 to 5 play one player's saved games, 6 to 11 the next one's: main deletes both phones and
// their noted balances whenever the run's number divides by this.
constexpr int kRunsOfOne = 6;
constexpr int kOtherDevice = -2;                  // and -1: the run of one that plays beside, on phone 0 or 1
constexpr int kLevels[] = {3, 25, 60, 150, 230};  // that have been won by who begins
constexpr int64_t kFirstDay = 1'798'329'600'000, kMinute = 60'000, kHour = 60 * kMinute;

// Choices come from this one generator, which main seeds anew for each run. A roll added or
// removed anywhere shifts those after it, so an old seed then plays another run.
std::mt19937 dice;
// From 0 to sides - 1, so as a condition Roll(3) holds in two cases of three, and "Roll(8) == 0"
// in one of eight. Sides must be above 0, or the remainder divides by zero.
int Roll(int sides) { return static_cast<int>(dice() % static_cast<unsigned>(sides)); }
// Entries are equally likely, so a table makes an outcome more frequent by repeating it: "*"
// stands twice among the seven in kPaths and is drawn in two of seven cases.
template <class T, size_t N>
const T& OneOf(const T (&list)[N]) {
  return list[Roll(N)];
}

// Buttons that lead to a level, and to which kind.
constexpr std::pair<const char*, LevelModeType> kPromises[] = {
    {"uiBot/btnPlay", LevelModeType::Normal},
    {"UILevelGoal/", LevelModeType::Normal},
    {"UILevelGoalEndless/", LevelModeType::Endless},
    {"UILevelGoalTulip/", LevelModeType::Tulip}};

// What went wrong with the game in another process; empty if it ended by itself.
std::string WaitForEnd(pid_t process) {
  // The status is the raw one of waitpid: an exit code of 1 is told as "crashed: 100", and signal
  // 11 as b, or 8b with a core dump. SIGALRM comes from the alarm that the process has set for
  // itself, hence "hangs".
  int status = 0;
  waitpid(process, &status, 0);
  if (status == 0) return "";
  return WIFSIGNALED(status) && WTERMSIG(status) == SIGALRM ? "hangs" : fmt::format("crashed: {:x}", status);
}

// One run of the game in a process of its own. Play opens the game and repeats Step, which may let
// something happen, collects the targets, checks for a way out, does one thing and lets Always
// look. Time passes mostly through Frame, so the level is checked there too. Do notes the steps
// and Tell prints them when something is wrong. The level's callbacks, which Open subscribes,
// change robot_, hearts_ and promised_ in the middle of a frame, so code that calls Frame must
// expect them to be different afterwards.
class Monkey {
 public:
  Monkey(std::string folder, std::string server, int run)
      : folder_(std::move(folder)), server_(std::move(server)), run_(run) {}
  void Play();

 private:
  // The place is one where a tap really reaches the node, not just its middle. Taps are counted by
  // name, so nodes that share a name share their counts.
  struct Target {
    std::string name;
    Vec2 at;
    bool isButton, isField;
  };

  bool IsBeside() const { return run_ < 0; }
  void Open();
  void Frame();
  void Wait(double seconds);
  void Do(const std::string& what);
  void Tell(const std::string& what);
  void Control(const std::string& wish);

  void Step();
  std::vector<Target> Targets() const;
  static std::string Sight();
  void TapSomething(const std::vector<Target>& targets);
  void TapAgain(const Target& target);
  void Tap(Vec2 place);
  void UseTwoFingers();
  void TypeSomething();
  void Cook();
  void Happen();
  void LetAnotherDevicePlay();

  void OnLevel();
  void CheckResult();
  void CheckWayOut(const std::vector<Target>& targets);
  void CheckInPeace();
  void CompareSaves(const Json& server);
  void CheckWhatWasKept();
  std::string Balances() const;

  std::string folder_, server_;
  int run_, phone_ = 0;
  // Game seconds for one Frame, and the measure by which Wait and Cook count. Happen may change it
  // in the middle of a run.
  double frame_ = Driver::kFrame;
  std::deque<std::string> trail_;
  // In the form that Always::Plain gives them, so one complaint is printed once in a run though
  // its details differ. The size also numbers the pictures.
  std::set<std::string> told_;
  // Holds this, as do the listeners that Open sets, so a Monkey must not be copied or moved once
  // it plays.
  Always always_{[this](const std::string& what) { Tell(what); }};
  std::map<std::string, int> taps_, vain_;  // by the target's name; the second: without any effect
  // Empty between levels. Cook makes it when first needed and keeps it over pauses in the same
  // level; a reset or a new start drops it.
  std::shared_ptr<Robot> robot_;
  bool isLazy_ = false;                    // in this level
  int hearts_ = 0;                         // when it began
  std::optional<LevelModeType> promised_;  // by the last button that leads to a level
  double stuck_ = -1;                      // since when no button can be tapped; below 0: one can
};

// --- what it tells

void Monkey::Do(const std::string& what) {
  // TapSomething notes the tap before it acts, so that a complaint raised during the tap has it as
  // the last step.
  trail_.push_back(fmt::format("{:7.1f} {}", Time::RealNow(), what));
  if (trail_.size() > 30) trail_.pop_front();
}

void Monkey::Tell(const std::string& what) {
  // Insert tells whether the text is new; a known one ends here, before a picture is taken.
  if (!told_.insert(Always::Plain(what)).second) return;
  // The size is read after the insert, so the first picture of a run ends in -1. The process id
  // keeps the runs apart, which share the folder.
  std::string picture = fmt::format("{}/{}-{}.png", folder_, getpid(), told_.size());
  Driver::Picture(picture);
  fmt::print("!! {}\n   run {}, phone {}, {}\n", what, run_, phone_, picture);
  for (const std::string& step : trail_) fmt::print("   {}\n", step);
  // The process may soon be ended by a signal or by _exit, and either would lose what is still
  // buffered.
  std::fflush(stdout);
}

// --- time

void Monkey::Frame() {
  // The clock of the server follows after each step, and the level is looked at then, so that
  // something wrong for a single frame is noticed as well.
  App::Step(frame_);
  KeepServerClock(server_);
  always_.LookAtLevel();
}

// Waits for whole frames, rounded up: 0.25 s at frames of 0.1 s are three frames, 0.3 s. For 0 no
// frame passes.
void Monkey::Wait(double seconds) {
  for (double waited = 0; waited < seconds; waited += frame_) Frame();
}

// --- taps

// All that answers a finger, where it does.
std::vector<Monkey::Target> Monkey::Targets() const {
  // Places are read from the stage below, so the layout has to be up to date first.
  Layout::Update();
  std::vector<Stage::Item> items;
  std::ranges::copy_if(Stage::Items(), std::back_inserter(items), &Stage::Item::takesTaps);
  // Finds the node that would get a tap at this point, or none, by going through the items as a
  // finger would meet them.
  auto handlerAt = [&](Vec2 point) -> Node* {
    // Points count upwards from the lower edge, clips downwards from the upper one: on a screen of
    // height 720, y = 0 is row 719.
    int x = static_cast<int>(point.x), y = Screen::height - 1 - static_cast<int>(point.y);
    // Later items lie above earlier ones, so the search starts at the end.
    for (const Stage::Item& item : std::views::reverse(items)) {
      const ScreenRect& clip = item.clip;
      if (x < clip.x0 || x >= clip.x1 || y < clip.y0 || y >= clip.y1 ||
          !item.graphic->Covers(item.toScreen.Inverse() * point))
        continue;
      // A graphic seldom handles taps itself: the nearest node upwards with an active handler gets
      // them, as when a label lies in a button.
      for (Node* node = &item.graphic->node(); node; node = node->parent())
        for (Component* part : node->components())
          if (part->IsActiveAndEnabled() && dynamic_cast<PointerHandler*>(part)) return node;
      // The topmost item that is hit swallows the tap even if nobody above it in the tree handles
      // it. To go on to the next item would report buttons that are covered by a window.
      return nullptr;
    }
    return nullptr;
  };
  std::vector<Target> targets;
  // A button may consist of several graphics; it shall be one target, or its chance to be tapped
  // would grow with their number.
  std::set<const Node*> seen;
  for (const Stage::Item& item : items) {
    Rect place = item.graphic->node().LocalRect();
    // The middle is tried first, then a tenth of the width from the left and from the right edge.
    for (Vec2 part : {Vec2{0.5f, 0.5f}, {0.1f, 0.5f}, {0.9f, 0.5f}}) {  // what covers it may be small
      Vec2 at = item.toScreen * Vec2{place.x + place.w * part.x, place.y + place.h * part.y};
      Node* node = handlerAt(at);
      if (!node || !seen.insert(node).second) continue;
      auto* button = node->GetComponent<Button>();
      // A button counts if it would accept this tap; other handlers, such as a field or a ground
      // to tap on, are taken as they are.
      if (!button || (button->enabled() && button->IsInteractable() && button->CountsAt(at)))
        targets.push_back(
            {Always::NameOf(*node), at, button != nullptr, node->GetComponent<InputField>() != nullptr});
    }
  }
  return targets;
}

// Roughly: without numbers, and what moves.
std::string Monkey::Sight() {
  std::string sight = Scenes::Active();
  for (const Stage::Item& item : Stage::Items()) {
    if (item.alpha <= 0) continue;
    sight += "\n" + Always::Plain(item.graphic->node().name);
    // Texts are taken in full, with their numbers, so a changed price or counter is an effect of a
    // tap.
    if (const auto* text = dynamic_cast<const Text*>(item.graphic)) sight += text->Shown();
    // The sprite's address stands for the picture. That will do, as sights are compared within one
    // process.
    if (const auto* image = dynamic_cast<const Image*>(item.graphic))
      sight += fmt::format("{}", static_cast<const void*>(image->GetSprite().get()));
  }
  return sight;
}

// Down and up fall into different frames, so the game sees the finger resting in between. A tap
// thus takes two frames.
void Monkey::Tap(Vec2 place) {
  Input::PointerDown(place);
  Frame();
  Input::PointerUp(place);
  Frame();
}

// What has been paid since the device's log was that long.
static std::string PaidSince(size_t logged) {
  const auto& log = DeviceLog::Entries();
  for (; logged < log.size(); ++logged) {
    const auto& [service, event, values] = log[logged];
    // A balance that falls is a payment whatever the event is called: 400 before and 380 after
    // counts, 400 and 420 does not. The first payment found is returned.
    const Json *before = values.Find("value_before"), *after = values.Find("value_after");
    if (event == "buy" || (before && after && after->AsInt() < before->AsInt()))
      return event + " " + values.Write();
  }
  return "";
}

// A quick finger, which means one tap.
void Monkey::TapAgain(const Target& target) {
  // Seconds between the two taps.
  static constexpr double kApart[] = {0, 0.12, 0.25, 0.4};
  double first = Time::RealNow();
  Wait(OneOf(kApart));
  // Read after the pause, so that what the first tap has paid by then is not blamed on the second.
  size_t logged = DeviceLog::Entries().size();
  Tap(target.at);
  // At frames of 0.1 s, a pause of 0.12 takes 0.2 s and the tap another 0.2, which is quick; a
  // pause of 0.25 takes 0.3 and makes 0.5 in all, which is not.
  bool isQuick = Time::RealNow() - first < 0.45;  // and slow frames have not made it a tap of its own
  if (std::string paid = PaidSince(logged); isQuick && !paid.empty())
    Tell(fmt::format("a second tap on {} has paid: {}", target.name, paid));
}

void Monkey::UseTwoFingers() {
  Vec2 place{static_cast<float>(Roll(1800) - 900), static_cast<float>(Roll(1000) - 500)};
  bool isWheel = Roll(2), isLarger = Roll(2);
  Do(isWheel ? "turns the wheel" : "pinches");
  isWheel ? Driver::Wheel(place, isLarger ? 3 : -3) : Driver::Pinch(place, isLarger ? 2 : 0.5f);
}

void Monkey::TapSomething(const std::vector<Target>& targets) {
  // The distribution below needs at least one weight, and time must pass, or the loop in Play
  // would not end.
  if (targets.empty()) return Wait(0.5);
  std::vector<double> weights;
  for (const Target& target : targets) {
    // Falls with the taps so far: 1, 0.5, 0.2 and 0.1 after none, one, two and three.
    double weight = 1.0 / (1 + taps_[target.name] * taps_[target.name]);
    if (!target.isButton) weight *= 0.1;
    // The lower limits come after the factor for what is no button. Without them, ways out and
    // ways into a level would become rare in a long run: after ten taps the weight is below 0.01.
    if (target.name.ends_with("btnClose")) weight = std::max(weight, 0.1);
    if (target.name.find("btnPlay") != std::string::npos) weight = std::max(weight, 0.5);
    weights.push_back(weight);
  }
  const Target target = targets[std::discrete_distribution<size_t>(weights.begin(), weights.end())(dice)];
  // Remembered until a level begins, where OnLevel compares. Other buttons leave the promise as it
  // is, since windows may lie between. In the window of the world tour the same buttons lead to
  // its own levels.
  for (auto [button, mode] : kPromises)
    if (target.name.starts_with(button))
      promised_ = Driver::IsShown("UIWorldTour") ? LevelModeType::WorldTour : mode;

  bool isTwice = Roll(8) == 0;
  ++taps_[target.name];
  Do(fmt::format("taps {}{}", target.name, isTwice ? " twice" : ""));
  // Sight and log are taken before the tap, so an effect within its two frames counts too.
  std::string before = Sight();
  size_t logged = DeviceLog::Entries().size();
  Tap(target.at);
  if (isTwice) TapAgain(target);
  if (target.isField) return TypeSomething();
  if (Roll(8) == 0) return Happen();  // in the middle of what the tap began
  // Now and then the next step follows at once, without waiting for an effect, to tap while things
  // still move.
  if (!target.isButton || Roll(8) == 0) return;
  for (int i = 0; i < 8; ++i) {
    Wait(0.2);
    // A change on the screen or a new entry in the device's log is an effect; it has eight waits
    // of 0.2 s to show.
    if (Sight() == before && DeviceLog::Entries().size() == logged) continue;
    // Whoever has worked once is out of suspicion: from -1000 the count will hardly climb to 3, so
    // later taps that do nothing are not told.
    vain_[target.name] = -1000;
    return Wait(Roll(20) * 0.1);
  }
  // A tab may be open already.
  if (Lessons::IsShown() || target.name.find("tabs/") != std::string::npos) return;
  // Equal to 3 rather than at least 3, so the complaint is raised once for a button.
  if (++vain_[target.name] == 3) Tell("taps have no effect on " + target.name);
}

void Monkey::TypeSomething() {
  // Texts that a field may stumble over: letters beyond ASCII, a lone blank, a negative number, a
  // placeholder with markup, and too great a length.
  static constexpr const char* kTexts[] = {"Robin",
                                           "Phở Hà Nội",
                                           " ",
                                           "-5",
                                           "12",
                                           "\xF0\x9F\x8D\x95",
                                           "{[NUM]} <color=red>x",
                                           "a much longer text than anybody would want to read in a name"};
  std::string text = OneOf(kTexts);
  Do("types " + text);
  Input::TypeText(text);
  Frame();
  // Half of the texts are left without being confirmed.
  if (Roll(2)) Input::PressKey(Input::Key::Enter);
  Frame();
}

// The cases are asked in turn, so a later one has its chance only if those before it were not
// taken. Tapping is what remains, and by far the most frequent outside of levels and lessons.
void Monkey::Step() {
  if (Roll(25) == 0) Happen();
  auto* level = GamePlayManager::Instance();
  // Collected after Happen, which may have changed the screen or its size.
  std::vector<Target> targets = Targets();
  CheckWayOut(targets);
  if (level && level->inGame && !level->isPaused && !GamePlayManager::hasGameResult &&
      Always::OverLevel().empty() && !Lessons::IsShown() && Roll(4)) {
    Cook();
  } else if (Lessons::IsShown() && Roll(2)) {
    Do("follows a lesson");
    // Caught here because a DriverError that reaches Play ends the whole run.
    try {
      Lessons::Follow();
    } catch (const DriverError&) {  // which is just coming or going
      Wait(0.3);
    }
  } else if (Roll(30) == 0) {
    const char* key = Roll(2) ? "back" : "escape";
    Do(key);
    Driver::PressKey(key);
    Wait(0.3);
  } else if (Roll(30) == 0) {
    UseTwoFingers();
  } else if (Roll(20) == 0) {
    // Mostly 0 to 4 s, and in one of seven cases up to 59.
    int seconds = Roll(6) ? Roll(5) : Roll(60);
    Do(fmt::format("waits {} s", seconds));
    Wait(seconds);
  } else {
    TapSomething(targets);
  }
  always_.Look();
}

// --- levels

void Monkey::OnLevel() {
  robot_.reset();
  // In one level of three nothing is cooked: Cook lets the time pass without Act, so that
  // customers are kept waiting and levels are lost.
  isLazy_ = Roll(3) == 0;
  hearts_ = HeartManager::GetHeart();
  Do(fmt::format("level {}-{} begins, mode {}", GamePlayManager::currentRes, GamePlayManager::currentLevel,
                 static_cast<int>(GamePlayManager::currentMode)));
  // Without a promise the level's own mode stands in for it, and nothing is told.
  if (promised_.value_or(GamePlayManager::currentMode) != GamePlayManager::currentMode)
    Tell("another kind of level than the button promised");
  promised_.reset();
}

void Monkey::Cook() {
  auto& level = *GamePlayManager::Instance();
  if (!robot_) robot_ = std::make_shared<Robot>();
  Do("cooks");
  // Mostly 5 to 24 s, so that other things happen in the middle of a level; in one of three cases
  // 200 s.
  double untilTap = 0, until = Time::RealNow() + (Roll(3) ? 5 + Roll(20) : 200);
  // The address is compared before the level is read, because a frame may end this level and put
  // another in its place. The callbacks of a reset or a start empty robot_, which ends the loop as
  // well.
  while (Time::RealNow() < until && robot_ && GamePlayManager::Instance() == &level && level.inGame &&
         !level.isPaused && !GamePlayManager::hasGameResult && Always::OverLevel().empty()) {
    Frame();
    if (Roll(500) == 0) Happen();
    if ((untilTap -= frame_) > 0 || !robot_) continue;
    if (!isLazy_) std::shared_ptr(robot_)->Act();  // a tap of its own may end the level, and its part in it
    untilTap = 0.3 + Roll(5) * 0.1;
  }
  // In a level there need not be a button, so the time spent here must not count towards being
  // stuck.
  stuck_ = -1;
  if (GamePlayManager::hasGameResult) CheckResult();
}

void Monkey::CheckResult() {
  if (GamePlayManager::previousState != GamePlay::GamePreviousState::Win) return;
  // Only fewer hearts are wrong, since some may have come back meanwhile. After a change of the
  // saved game hearts_ is 0, and the check cannot fail.
  if (HeartManager::GetHeart() < hearts_)
    Tell(fmt::format("a win has cost a life: {} before, {} now", hearts_, HeartManager::GetHeart()));
  // An old level may be won again, so more may be noted than the current one, but not less. Other
  // modes are not looked at.
  int noted = DataManager::Get().GetLevel(GamePlayManager::currentRes);
  if (GamePlayManager::currentMode == LevelModeType::Normal && noted < GamePlayManager::currentLevel)
    Tell(fmt::format("won in vain: level {}, and {} are noted", GamePlayManager::currentLevel, noted));
}

// --- the world around

void Monkey::Control(const std::string& wish) {
  Do("server: " + wish);
  Steer(server_, "/control", wish);
}

// One of twelve cases. Faults of the network and outcomes of services have two numbers each and
// come twice as often. The tables hold pieces of JSON that are put into the wish as they are.
void Monkey::Happen() {
  static constexpr const char* kEvents[] = {"replay", "tournament", "endless", "chef_race", "golden_pass",
                                            "ocean",  "world_tour", "tulip",   "team_quest"};
  static constexpr const char* kWhen[] = {R"({"hours": 24})", R"({"hours": 24})", R"({"hours": 0.1})",
                                          R"("end")", R"("gone")"};
  static constexpr const char* kPaths[] = {"*",        "*",       "/auth/*", "/player/*",
                                           "/event/*", "/team/*", "/files/*"};
  static constexpr const char* kFaults[] = {
      R"("cut": 0)",      R"("cut": 40)",
      R"("late": 0.2)",   R"("late": 3)",
      R"("delay": 0.2)",  R"("delay": 3)",
      R"("status": 500)", R"("body": "{\"success\":0,\"error_code\":4}")"};
  static constexpr std::pair<const char*, const char*> kServices[] = {
      {"store", "ok"},    {"store", "ok"},    {"store", "twice"},   {"store", "fail"},
      {"store", "defer"}, {"store", "agree"}, {"store", "closed"},  {"store", "ask"},
      {"advert", "ok"},   {"advert", "fail"}, {"advert", "broken"}, {"advert", "none"},
      {"advert", "ask"},  {"social", "ok"},   {"social", "fail"},   {"social", "cancel"}};
  static constexpr std::pair<int, int> kScreens[] = {{1280, 720}, {1280, 720}, {844, 390}, {1024, 768}};
  // Pause and loss of focus get a frame to take effect before time jumps. Both clocks move by the
  // same amount, which keeps the device's shift, and the server is told the new time before the
  // game comes back and asks it for something.
  auto comeBack = [this](int64_t away) {
    Do(fmt::format("was away for {} s", away / 1000));
    App::onPause(true);
    App::onFocus(false);
    Frame();
    Time::SetWallClocks(Time::TrustedMillis() + away, Time::DeviceMillis() + away);
    KeepServerClock(server_, true);
    App::onPause(false);
    App::onFocus(true);
  };
  switch (Roll(12)) {
    case 0:
      Device::isOnline = !Device::isOnline;
      return Do(Device::isOnline ? "online" : "offline");
    case 1:
    case 2:
      return Control(fmt::format(R"({{"faults": [{{"path": "{}", "times": {}, {}}}]}})", OneOf(kPaths),
                                 1 + Roll(3), OneOf(kFaults)));
    case 3:
      return comeBack(Roll(90) * 1000);
    case 4:
      return comeBack((1 + Roll(30)) * kHour);
    case 5: {
      // A clock that is off goes back to the right time; one that is right moves by -36 to 35
      // hours.
      int64_t shift = Time::DeviceShiftMillis() ? -Time::DeviceShiftMillis() : (Roll(72) - 36) * kHour;
      Time::ShiftDeviceClock(shift);
      return Do(fmt::format("the device's clock jumps by {} h", shift / kHour));
    }
    case 6:
    case 7: {
      auto [service, outcome] = OneOf(kServices);
      Device::Info().name = Roll(2) ? "Ann" : "Bob";  // whose account it is
      Do(fmt::format("{}: {}, {}", service, outcome, Device::Info().name));
      return Device::Steer(service, outcome);
    }
    case 8:
      return Control(fmt::format(R"({{"events": {{"{}": {}}}}})", OneOf(kEvents), OneOf(kWhen)));
    case 9: {
      auto [width, height] = OneOf(kScreens);
      // Kept until this case comes again, whatever is played until then.
      frame_ = Roll(2) ? 0.1 : Driver::kFrame;  // a slow phone
      Do(fmt::format("{}x{}, frames of {:.2f} s", width, height, frame_));
      return Screen::SetSize(width, height);
    }
    case 10:
      return Control(R"({"cut_sockets": true})");
    case 11:
      return LetAnotherDevicePlay();
  }
}

// Of the same player, for a minute.
void Monkey::LetAnotherDevicePlay() {
  // The player beside must not start another one: that would run on the phone of the game that
  // waits for it.
  if (IsBeside() || Roll(2)) return;
  Do("another device plays");
  // The other process reads its time from here in Open. The stream is a temporary, so the file is
  // written and closed before the fork.
  std::ofstream(folder_ + "/clock") << Time::TrustedMillis();
  std::fflush(nullptr);
  std::string seed = std::to_string(Roll(1'000'000)), phone = std::to_string(1 - phone_);
  pid_t other = fork();
  if (other == 0) {
    // In real seconds. An alarm outlives execl, so it also ends the new program, and WaitForEnd
    // then says that it hangs.
    alarm(120);
    // The program is started anew, since a mere fork would carry along the game that is open here.
    // "on" stands where the number of runs is otherwise, and leads main into its other branch.
    execl("/proc/self/exe", "monkey", folder_.c_str(), server_.c_str(), seed.c_str(), "on", phone.c_str(),
          nullptr);
    // Reached only if execl fails, and then told as "crashed: 100".
    _exit(1);
  }
  if (std::string end = WaitForEnd(other); !end.empty()) Tell("the other device " + end);
  // The other one has played a minute while this game stood still, so its clocks catch up.
  Time::SetWallClocks(Time::TrustedMillis() + kMinute, Time::DeviceMillis() + kMinute);
  KeepServerClock(server_, true);
}

// --- what must hold at the end

// Something can be tapped, and leads on.
void Monkey::CheckWayOut(const std::vector<Target>& targets) {
  bool isFree = std::ranges::any_of(targets, &Target::isButton);
  // The moment is set when buttons first are missing and kept until one is back, so the 45 s below
  // count without a break.
  if (isFree || stuck_ < 0) stuck_ = isFree ? -1 : Time::RealNow();
  if (isFree || Time::RealNow() - stuck_ < 45) return;
  const Graphic* over =
      Stage::Pick({static_cast<float>(Screen::width) / 2, static_cast<float>(Screen::height) / 2});
  Tell("no button can be tapped; in the middle lies " + (over ? Always::NameOf(over->node()) : "nothing"));
  // Ends the loop in Play, which still notes clock and balances for the next run.
  throw DriverError("there is no way out");
}

// Whoever is left in peace gets what was paid for, and has the same saved game here and on the server.
void Monkey::CheckInPeace() {
  Control(R"({"faults": []})");
  Device::isOnline = true;
  for (const char* outcome : {"ok", "agree"}) Device::Steer("store", outcome);
  auto isSent = [] {
    // Nothing waits to be sent, and the saved game belongs to the account that is signed in.
    return APIServerManager::Instance().IsLoggedIn() && !DataSyncUtils::IsNeedSync() &&
           DataLoginUtils::SaveOwner() == DataLoginUtils::SyncUserId();
  };
  double until = Time::RealNow() + 150;
  // The state must hold for 10 s on end: one frame in which something is unsent sets the count
  // back to 0. So a short lull between two changes is not mistaken for the end.
  for (double sent = 0; sent < 10 && Time::RealNow() < until; sent = isSent() ? sent + frame_ : 0) Frame();
  if (const Json& paid = DeviceMemory::Of("purchases"); paid.Size() > 0)
    Tell("paid for and not granted: " + paid.Write());
  // These windows wait for the player's decision, and until then the two saved games may well
  // differ.
  if (Driver::IsShown("UIChooseData") || Driver::IsShown("UIMsgBox")) return;
  if (!isSent()) return Tell("nothing has been sent for 150 s, with" + Always::OverLevel());
  CompareSaves(
      Json::Parse(LookUp(server_, fmt::format("/control/save?player={}", DataLoginUtils::SyncUserId()))));
}

// Value by value. What the phone keeps elsewhere than in items is not looked at.
void Monkey::CompareSaves(const Json& server) {
  Json local = DataSyncUtils::GetAllPlayerDataDict();
  auto valuesOf = [&](const Json& save) {
    std::map<std::string, std::string> values;
    for (const auto& [category, text] : DataSyncUtils::ReadData(save)) {
      // Categories that the server has and this phone does not know are left out.
      if (!local.Find(category)) continue;
      Json contents = Json::Parse(text);
      for (const auto& [key, value] : contents.Members()) values[category + "/" + key] = value.Write();
    }
    return values;
  };
  std::map<std::string, std::string> here = valuesOf(local), there = valuesOf(server);
  // Adds what only the server has, with an empty value here, so the loop below sees the names of
  // both sides. Existing values stay as they are.
  for (const auto& [name, value] : there) here.try_emplace(name);
  // Where the server has nothing, a 0, a 17 or an empty text here is passed over, while "abc" or
  // -5 is told.
  for (const auto& [name, value] : here)
    // What was only read stands here at its default, a number or no text, which the server needn't be told.
    if (there[name] != value &&
        !(there[name].empty() && value.find_first_not_of("0123456789\"") == value.npos))
      Tell(fmt::format("{} is \"{}\" here, and \"{}\" at the server", name, value, there[name]));
}

std::string Monkey::Balances() const {
  return fmt::format("{} gems, {} and {} coins", CurrencyManager::GetGem(), CurrencyManager::GetCoin(1),
                     CurrencyManager::GetCoin(2));
}

void Monkey::CheckWhatWasKept() {
  std::string file = fmt::format("{}/balances{}", folder_, phone_), before;
  // Without a file, as on a phone that is played for the first time, the text stays empty.
  std::getline(std::ifstream(file), before);
  // Remove is true only if there was a file, so a first run is not blamed. The note goes away
  // whether or not it matches, and Play writes a new one.
  if (std::filesystem::remove(file) && before != Balances())
    Tell("the end of the last run has changed " + before + " to " + Balances());
}

// --- a run

void Monkey::Open() {
  AppSettings settings;
  settings.content = "build/content";
  // Beside, -2 gives phone 0 and -1 phone 1. Otherwise phone 1 is played in one run of four.
  phone_ = IsBeside() ? run_ - kOtherDevice : Roll(4) == 0;
  settings.data = fmt::format("{}/phone{}", folder_, phone_);
  settings.window = false;
  settings.server = server_;
  settings.seed = dice();
  int64_t time = kFirstDay;
  // If there is no such file yet, the time stays at the first day.
  std::ifstream(folder_ + "/clock") >> time;
  // Between runs pass 0 to 9 minutes, or in one of three cases 0 to 19 hours. The player beside
  // begins exactly at the time noted for him.
  if (!IsBeside()) time += Roll(3) ? Roll(10) * kMinute : Roll(20) * kHour;
  settings.startTime = time;
  // Time and the server's clock are set before the game opens, so that it finds both right from
  // its first step.
  Time::Start(time, 0);
  KeepServerClock(server_, true);
  // What the game calls errors though they belong to play, or to a bad connection.
  static constexpr const char* kUsual[] = {
      " Failed -- ",     "responseCode",   "ResetData",          "Purchase deferred",
      "HandleMissOrder", "HandleBurnItem", "HandleTrash",        "CheckGameResult",
      "nsc chua",        "FetchComplete",  "OnInitializeFailed", "ReadConfigFromDownload",
      "cannot unpack",   "Extract file",   "EmitChat",           "the login is over"};
  // Set before the game opens, so errors during the opening are told too.
  Log::listener = [this](LogLevel level, const std::string& text) {
    bool isUsual =
        std::ranges::any_of(kUsual, [&](const char* usual) { return text.find(usual) != text.npos; });
    if (level == LogLevel::Error && !isUsual) Tell("the game logs: " + text.substr(0, 300));
  };
  Game::Open(settings);
  for (const char* service : {"advert", "store", "review", "social", "consent"}) Device::Steer(service, "ok");
  Device::Info().name = "Ann";
  GamePlay::TutorialController::isOff = Roll(5) != 0;
  // After the choice of a saved game or a logout, balances, hearts and promises belong to another
  // game, and comparing with the old ones would raise false complaints.
  auto forget = [this](auto) {
    always_.Forget();
    promised_.reset();
    hearts_ = 0;
  };
  EventManager::Subscribe<ServerChooseDataEvent>(nullptr, forget);
  EventManager::Subscribe<ServerLogoutEvent>(nullptr, forget);
  GamePlayManager::onResetLevel.Add([this] { robot_.reset(); });
  GamePlayManager::onStartLevel.Add([this] { OnLevel(); });
}

void Monkey::Play() {
  Open();
  CheckWhatWasKept();
  if (IsBeside() || Roll(2)) {  // the same player on both phones
    auto isThere = [] { return APIServerManager::Instance().IsLoggedIn() && Scenes::Active() == "Map"; };
    while (Time::RealNow() < 20 && !isThere()) Frame();
    Do(isThere() ? "signs in" : "cannot sign in yet");
    if (isThere()) APIServerManager::Instance().LoginFaceBook();
  }
  // In game seconds: a minute beside, otherwise 120 to 1319.
  double length = IsBeside() ? 60 : 120 + Roll(1200);
  try {
    while (Time::RealNow() < length && !App::IsQuitting()) Step();
    if (!IsBeside() && Roll(2) && Scenes::Active() == "Map") CheckInPeace();
  } catch (const DriverError& error) {
    fmt::print("run {} ends: {}\n", run_, error.what());
  }
  fmt::print("run {}, phone {}: {:.0f} s, level {}-{}, {}, {} kinds of buttons\n", run_, phone_,
             Time::RealNow(), GamePlayManager::currentRes,
             DataManager::Get().GetLevel(GamePlayManager::currentRes), Balances(), taps_.size());
  // Clock and balances are noted before the game may be killed: the next run starts from this
  // time, and CheckWhatWasKept compares the balances.
  std::ofstream(folder_ + "/clock") << Time::TrustedMillis();
  std::ofstream(fmt::format("{}/balances{}", folder_, phone_)) << Balances();
  // _exit does not flush what is buffered.
  std::fflush(nullptr);
  // In two of three runs the game gets no chance to close, so the next run finds only what was
  // saved until now.
  if (Roll(3)) _exit(0);  // killed
  // What the game logs while it closes is not told.
  Log::listener = {};
  App::Close();
}

// As a copy: what is downloaded later may lie in it.
void Install(int restaurant) {
  LevelRun::Install(restaurant);
  std::filesystem::path place = BundleGamePlayManager::GetHotelPath(restaurant);
  // Only a link has to be replaced; a real folder may be changed as it is.
  if (!std::filesystem::is_symlink(place)) return;
  // The target is read before the link goes. Remove takes away the link and leaves the folder it
  // points to.
  std::filesystem::path from = std::filesystem::read_symlink(place);
  std::filesystem::remove(place);
  std::filesystem::copy(from, place, std::filesystem::copy_options::recursive);
}

// Somebody who has won so many levels, with the kitchens and restaurants for them.
void Prepare(const std::string& folder, int level) {
  AppSettings settings;
  settings.content = "build/content";
  settings.data = folder;
  settings.window = false;
  settings.startTime = kFirstDay;
  App::Open(settings);
  TableManager::Instance().Init();
  DataManager& saved = DataManager::Get();
  if (level > 10)  // has been taught everything
    for (const auto& lesson : TableManager::Instance().tableTutorialMap->configs)
      saved.tutorial.SetInt(lesson.save_key, 1);
  // Hands out the wins in the order of the list. With 25 wins and maps of 10 and 20 levels, the
  // first gets 10 and the second 15; the third is still installed, as the next to be reached, and
  // then the loop ends.
  for (const MapData& map : RestDataManager::GetListMapData()) {
    if (map.rest_id > 1) Install(map.rest_id);
    if (level <= 0) break;
    int won = std::min(level, map.total_level);
    level -= won;
    saved.SetUnLock(map.rest_id, 1);
    saved.SetLevel(map.rest_id, won);
    if (map.rest_id > 1) saved.GetDataMap(map.rest_id).SetRewardUnlock(1);
    LevelRun::BuyUpgrades(map.rest_id, won);
  }
  // Set after the upgrades were bought, so that their prices do not change what the player begins
  // with.
  saved.SetGem(400);
  for (int region : {1, 2}) saved.SetCoin(region, 5000);
  App::Close();
}

void InChild(const std::function<void()>& act) {
  // Otherwise the child would inherit the buffered text and print it a second time with its own
  // flush.
  std::fflush(nullptr);
  pid_t child = fork();
  if (child == 0) {
    alarm(240);  // real seconds, for a game that hangs
    try {
      act();
    } catch (const std::exception& error) {
      fmt::print("!! thrown: {}\n", error.what());
    }
    std::fflush(nullptr);
    // Leaves without the destructors of static objects and exit handlers, which the child has
    // inherited from its parent.
    _exit(0);
  }
  if (std::string end = WaitForEnd(child); !end.empty()) fmt::print("!! the game {}\n", end);
}

// Into the log; addr2line -Cfe PROGRAM reads it.
void TellWhere(int signal) {
  void* frames[60];
  // Writes straight to the error output without allocating memory, which may be damaged after a
  // crash.
  backtrace_symbols_fd(frames, backtrace(frames, 60), 2);
  // With the default action back, the same signal ends the process, and WaitForEnd sees it as a
  // crash.
  std::signal(signal, SIG_DFL);
  raise(signal);
}

}  // namespace

int main(int, char** arguments) {
  // Set before any fork, so the children inherit it.
  for (int signal : {SIGSEGV, SIGABRT, SIGFPE}) std::signal(signal, TellWhere);
  std::string folder = arguments[1], server = arguments[2], runs = arguments[4];
  auto seed = static_cast<unsigned>(std::atoi(arguments[3]));
  if (runs == "on") {
    dice.seed(seed);
    Monkey(folder, server, kOtherDevice + std::atoi(arguments[5])).Play();
    return 0;
  }
  for (int run = 0; run < std::atoi(runs.c_str()); ++run) {
    // Seed 7 and run 12 give 7012, which repeats this run's choices without the ones before it.
    // From 1000 runs on, the numbers run into those of the next seed.
    dice.seed(seed * 1000 + static_cast<unsigned>(run));
    if (run % kRunsOfOne == 0) {  // somebody new
      // The clock's file stays, so time goes on for the new player.
      for (const char* kept : {"/phone0", "/phone1", "/balances0", "/balances1"})
        std::filesystem::remove_all(folder + kept);
      // Seed 7 and run 12 take entry (7 + 2) % 5 = 4, that is 230 levels. Only phone 0 is
      // prepared; phone 1 begins with nothing saved. Since this is done in a child, the dice for
      // the run itself stay as seeded.
      InChild([&] { Prepare(folder + "/phone0", kLevels[(seed + run / kRunsOfOne) % std::size(kLevels)]); });
    }
    InChild([&] { Monkey(folder, server, run).Play(); });
  }
}

#include "tools/robot/hands/LevelRun.h"

#include <unistd.h>

#include <algorithm>
#include <filesystem>

#include "engine/app/App.h"
#include "engine/app/Driver.h"
#include "engine/data/Cipher.h"
#include "engine/data/Random.h"
#include "engine/data/Zip.h"
#include "game/data/DataDownLoad.h"
#include "game/data/DataManager.h"
#include "game/data/DataMap.h"
#include "game/data/DataUpgrade.h"
#include "game/data/tables/TableManager.h"
#include "game/data/tables/TableStageEvents.h"
#include "game/gameplay/APIManager.h"
#include "game/gameplay/GamePlayDataManager.h"
#include "game/gameplay/GamePlayManager.h"
#include "game/gameplay/ResourceManager.h"
#include "game/gameplay/customers/CustomerManager.h"
#include "game/level_screens/hud/UiTopbarGameplay.h"
#include "game/level_screens/lessons/TutorialController.h"
#include "game/map/BundleGamePlayManager.h"
#include "game/progression/upgrades/UpgradeManager.h"
#include "game/ui/popups/PopupManager.h"
#include "tools/robot/hands/Robot.h"

using GamePlay::GamePlayManager;

static void Until(const char* what, double atMost, const std::function<bool()>& isSo) {
  for (double waited = 0; !isSo(); waited += Driver::kFrame) {
    if (waited > atMost) throw DriverError(std::string("waited in vain: ") + what);
    App::Step(Driver::kFrame);
  }
}

static bool IsPlaying() { return GamePlayManager::Instance() && GamePlayManager::Instance()->inGame; }

// The game recommends each upgrade from the level on by which an ordinary player can pay for it.
void LevelRun::BuyUpgrades(int restaurant, int level) {
  const UpgradeConfig* config = UpgradeManager::GetUpgradeDatas(restaurant);
  if (!config) return;
  DataUpgrade& owned = DataManager::Get().GetDataUpgrade(restaurant);
  for (const UpgradeData& row : config->data)
    if (row.recommend <= level && row.level > owned.GetModel(row.id).level)
      owned.SaveModel({.id = row.id, .level = row.level, .claim_dv = 1});
}

// A package is large: all games of this machine share what came out of it, until it changes.
static std::string Unpacked(const std::string& archive) {
  namespace fs = std::filesystem;
  std::error_code error;
  auto changed = fs::last_write_time(archive, error).time_since_epoch().count();
  fs::path folder = fs::temp_directory_path() /
                    ("unpacked-" + Cipher::Md5Hex(archive + std::to_string(static_cast<int64_t>(changed)))),
           made = folder.string() + "-" + std::to_string(getpid());
  if (fs::exists(folder)) return folder;
  if (std::string wrong = Zip::Unpack(archive, made); !wrong.empty()) throw DriverError(wrong);
  fs::rename(made, folder, error);
  if (error) fs::remove_all(made, error);  // somebody else was quicker
  return folder;
}

void LevelRun::Install(int restaurant) {
  if (GamePlay::APIManager::IsRestReadLocal(restaurant)) return;
  std::string number = std::to_string(restaurant);
  std::filesystem::path place = BundleGamePlayManager::GetHotelPath(restaurant);
  if (!std::filesystem::exists(place)) {
    std::filesystem::create_directories(place.parent_path());
    std::string from = Unpacked(App::Settings().content + "/packages/restaurant" + number + ".zip");
    std::filesystem::create_directory_symlink(from + "/" + place.filename().string(), place);
  }
  DataManager::Get().download.SetInt("bundle_res" + number, 1);
}

void LevelRun::Open(int restaurant, int level) {
  GamePlay::TutorialController::isOff = true;
  Until("the first level", 60, IsPlaying);  // where a new player lands
  auto& controller = *GamePlayManager::Instance();
  if (GamePlayManager::hasGameResult || controller.isPaused) Driver::Wait(3);  // what follows a level opens
  PopupManager::Instance().CloseAllPopups();
  controller.UnPause();
  controller.RefreshLevel();
  controller.CleanEveryThing();
  GamePlayManager::currentRes = restaurant;
  Install(restaurant);
  DataManager::Get().SetUnLock(restaurant, 1);
  DataManager::Get().SetLevel(restaurant, level - 1);
  GamePlay::ResourceManager::Instance().LoadGamePlayResource();
  GamePlay::ResourceManager::Instance().LoadAudioGameplay();
  bool isEvent = restaurant == TableManager::Instance().tableEventTulip->bundle_game_play.rest_id;
  GamePlayManager::currentMode = isEvent ? GamePlay::LevelModeType::Tulip : GamePlay::LevelModeType::Normal;
  if (isEvent)
    GamePlayDataManager::Instance().ParseLevelDataTulip(restaurant);
  else
    GamePlayDataManager::Instance().ParseLevelData();
  BuyUpgrades(restaurant, level);
}

static void Enter(int level) {
  GamePlay::APIManager::LoadToGameplay(level);
  Until("the level", 60, [] {
    return IsPlaying() && !GamePlayManager::hasGameResult && PopupManager::Instance().IsNoActivePopup();
  });
}

void LevelRun::Start(int restaurant, int level) {
  Open(restaurant, level);
  Enter(level);
}

void LevelRun::StartEndless(int restaurant) {
  Open(restaurant, kLevelOfEndless);
  GamePlayManager::currentMode = GamePlay::LevelModeType::Endless;
  GamePlayDataManager::Instance().ParseLevelDataEndless(restaurant);
  Enter(1);
}

static void Count(const LevelData& level, const GamePlay::LevelDataCount& count, PlayedLevel& result) {
  auto spare = [](int score, int goal) { return goal > 0 ? score / static_cast<double>(goal) - 1 : 1e9; };
  if (GamePlay::APIManager::IsLevelFood(level)) {
    result.score = count.food_1;
    result.score2 = count.food_2;
    result.spare = std::min(spare(count.food_1, level.food_1_num), spare(count.food_2, level.food_2_num));
  } else {
    result.score = GamePlay::APIManager::GetGameScore(level, count);
    result.spare = spare(result.score, GamePlay::APIManager::GetLevelGoal(level));
  }
}

Hands Hands::OfAPerson() { return {.secondsPerTap = Random::Range(0.5f, 0.7f), .isHuman = true}; }

double Hands::UntilNextTap() const {
  if (!isHuman) return secondsPerTap;
  constexpr int kTapsPerLapse = 40;
  constexpr double kLapse = 2;
  return secondsPerTap * Random::Range(0.7f, 1.3f) + (Random::Range(0, kTapsPerLapse) == 0 ? kLapse : 0);
}

static int CountOrders() {
  int waiting = 0;
  if (auto* customers = CustomerManager::Instance())
    for (const auto& customer : customers->listCustomer)
      waiting += customer->node().activeSelf() && customer->bubble->CanServe();
  return waiting;
}

static bool IsSomebodyAngry() {
  auto* customers = CustomerManager::Instance();
  return customers && std::ranges::any_of(customers->listCustomer, [](const auto& customer) {
           return customer->node().activeSelf() && customer->bubble->CanServe() &&
                  customer->bubble->Patience() < OrderPanel::percentStartAngry;
         });
}

PlayedLevel LevelRun::Play(const Hands& hands, const std::function<void()>& eachFrame) {
  auto& controller = *GamePlayManager::Instance();
  Robot robot;
  PlayedLevel result;
  // A level that is paused offers a way to go on after all; who is offered it has lost.
  auto isOver = [&] { return GamePlayManager::hasGameResult || controller.isPaused; };
  double untilTap = hands.UntilNextTap();
  for (; !isOver() && result.seconds < 1200; result.seconds += Driver::kFrame) {
    App::Step(Driver::kFrame);
    if (eachFrame) eachFrame();
    int orders = CountOrders();
    if (!isOver()) result.waiting = orders;
    result.guests += orders * Driver::kFrame;
    if (orders == 0) result.idle += Driver::kFrame;
    if (IsSomebodyAngry()) result.angry += Driver::kFrame;
    untilTap -= Driver::kFrame;
    if (hands.isIdle || untilTap > 0 || isOver()) continue;
    if (!robot.Act()) result.empty += hands.secondsPerTap;
    untilTap = hands.UntilNextTap();
  }
  if (result.seconds > 0) {
    result.idle /= result.seconds;
    result.angry /= result.seconds;
    result.empty /= result.seconds;
    result.guests /= result.seconds;
  }
  result.won =
      GamePlayManager::hasGameResult && GamePlayManager::previousState == GamePlay::GamePreviousState::Win;
  auto why = GamePlayManager::previousState;
  using GamePlay::GamePreviousState;
  result.isForbidden = why == GamePreviousState::Burn || why == GamePreviousState::Trash ||
                       why == GamePreviousState::MissOrder;
  result.stage = GamePlayManager::currentLevel;
  Count(controller.currentLevelData, GamePlayManager::dataCount, result);
  result.missed = controller.GetCusMiss();
  result.timeLeft = UiTopbarGameplay::Instance() ? UiTopbarGameplay::Instance()->GetTimeRemain() : 0;
  result.taps = robot.Taps();
  for (const std::string& name : robot.Covered())
    result.covered += (result.covered.empty() ? "" : " ") + name;
  return result;
}

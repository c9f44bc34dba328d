#include "tools/robot/hands/Player.h"

#include "engine/app/Driver.h"
#include "engine/canvas/ScrollRect.h"
#include "game/data/DataManager.h"
#include "game/data/DataOcean.h"
#include "game/data/tables/RestDataManager.h"
#include "game/events/stages/ocean/GameBoardController.h"
#include "game/gameplay/GamePlayManager.h"
#include "game/level_screens/lessons/TutorialController.h"
#include "game/map/AutoCheckScrollBtn.h"
#include "game/ui/popups/PopupManager.h"
#include "game/ui/popups/UIPopup.h"
#include "game/ui/rewards/UIBoxAuto.h"
#include "tools/robot/hands/Lessons.h"

using GamePlay::GamePlayManager;

namespace {

constexpr int kAlways = 1000;

// A button, how often it is worth a tap between two levels, and what must be shown for that.
struct Step {
  const char* button;
  int times = kAlways;
  const char* sign = nullptr;
  double wait = 0;  // until its effect is over
};

// The first that can be tapped is the next thing to do: what lies above stands before what it covers.
constexpr Step kSteps[] = {
    {"Advert/btnClose"},
    {"UIUpgradeClaim/btnClaim"},
    {"UIGiftBox/btnClaim"},
    {"UIMsgBox/btnYes"},
    {"LeagueStatus/btnClose"},
    {"UIUserProfile/btnOke"},
    {"UIBoosterHelp/btnClose"},
    {"UIBuyBoost/btnClose"},
    {"UILoseHeart/btnNo"},
    {"UIGamePause/btnCloseHelp"},
    {"UIGameWin/btnGreat"},
    {"UIGameWinReplay/btnGreat"},
    {"UICompletedHotel/btnLetGo"},
    {"UIAchievement/btnClaim"},
    {"UIAchievement/btnClose"},
    {"UIAchievementUnlock/btnOutSide"},
    {"UIDoubleReward/btnClose"},
    {"UIDailyBonus/btnClaim"},
    {"UIDailyBonus/btnOk"},
    {"UIDailyQuest/btnClaim", kAlways, nullptr, 3},
    {"UIDailyQuest/btnClose"},
    {"UIFillTextTask/btnDone", kAlways, nullptr, 3},
    {"UIReadAloudTask/btnDone", kAlways, nullptr, 3},
    {"UIWaitTask/btnClose"},
    {"UIDailyHappiness/btnClaim", kAlways, nullptr, 3},
    {"UIDailyHappiness/btnStart", 4, nullptr, 35},  // until a breath is taken, or a line is written
    {"UIDailyHappiness/btnClose"},
    {"UIBallSort/help/ground"},  // where a lesson leads
    {"UIBallSort/finish/btnClaim"},
    {"UIBallSort/finish/btnBack"},
    {"UIBallSort/btnQuit"},
    {"UIBallSort/btnPause"},
    {"UIMiniGame/btnClose"},
    {"UIBackPack/btnCloseConvertAnim"},
    {"UIUpgradeConvert/btnClose"},
    {"UIUpgrade/btnUpgrade", 4},
    {"UIUpgrade/btnUpgradeBig", 4},
    {"UIUpgrade/tabIngredient", 2},
    {"UIUpgrade/btnClose"},
    {"UIDecorateInfor/btnOutSide"},
    {"UITaskDecorate/btnDo", kAlways, nullptr, 5.5},
    {"UITaskDecorate/btnClose"},
    {"uiInfor/btnBlur"},
    {"uiInfo/btnBlur"},
    {"info/btnBlur"},
    {"uiShowLastTime/btnBlur"},
    {"UIConvertSeashell/btnConvert"},
    {"UIAmazingOcean/btnContinue", kAlways, nullptr, 2},
    {"UIAmazingOcean/btnCloseConvertAnim"},
    {"UIAmazingOcean/btnClaim"},
    {"UIAmazingOcean/btnExchange"},
    {"UIAmazingOcean/missions", 1, "imgMissionNoti"},
    {"UIAmazingOcean/board", 1, "imgGameBoardNoti"},
    {"UIAmazingOcean/exchange", 1, "imgExchangeNoti"},
    {"UIAmazingOcean/btnClose"},
    {"UIGoldenTicket/btnClaim", kAlways, nullptr, 1},
    {"UIGoldenTicket/btnClose"},
    {"UITimeBundle/btnClose"},
    {"UIPhotoPuzzle/btnReveal", 2, nullptr, 2},
    {"UIPhotoPuzzle/btnClose"},
    {"UIPhotoAlbum/btnClose"},
    {"UIWorldTour/btnClaimFree", kAlways, nullptr, 1},
    {"UIWorldTour/btnClose"},
    {"UIEventTulip/btnClose"},
    {"UITulipPack/btnClose"},
    {"UISpinWheelSilver/btnCollect", kAlways, nullptr, 2},
    {"UISpinWheelSilver/btnSpin", 3},
    {"UISpinWheelSilver/btnClose"},
    {"UIChooseSpinWheel/btnSilver", 1, "iconNotiSilver"},
    {"UIChooseSpinWheel/btnClose"},
    {"uiNowStored/btnTakeSome"},
    {"UICupcakeBakery/btnGet", 1},
    {"UICupcakeBakery/btnClose"},
    {"UINavi/btnClose"},
    {"UIBuyHeart/btnClose", kAlways, nullptr, 600},  // comes back when a life has grown
    {"UIGameLose/btnUpgrade", 1},
    {"UIGameLose/btnPlay"},
    {"UILevelGoal/btnClose", 1, "btnUpgrade/redDot"},
    {"UILevelGoal/btnPlay"},
    {"UILevelGoal/btnPlayHard"},
    {"UIMap/btnAchievement", 2, "btnAchievement/redDot"},
    {"UIMap/btnDailyQuest", 2, "btnDailyQuest/redDot"},
    {"UIMap/btnDailyHappiness", 1, "btnDailyHappiness/redDot"},
    {"UIMap/btnMenu", 1, "btnMenu/redDot"},
    {"UIMap/btnSpin", 1, "btnSpin/redDot"},
    {"UIMap/btnOcean", 1, "btnOcean/redDot"},
    {"UIMap/btnGoldenTicket", 1, "btnGoldenTicket/redDot"},
    {"UIMap/btnPhotoPuzzle", 1, "btnPhotoPuzzle/redDot"},
    {"UIMap/btnCupcake", 1, "btnCupcake/redDot"},
    {"UIMap/btnDeco", 1, "btnDeco/redDot"},
    {"UIMap/btnUpgrade", 3, "btnUpgrade/redDot"},
    {"UIDecorate/btnMenu", 12, "UIDecorate/iconNoti"},
    {"UIDecorate/btnBack"},
    {"UIMap/btnPlay2"},
};

// Who leaves a screen before its gift has landed takes the gift's box along, and its taps.
bool IsGiftOnItsWay() { return !World::FindComponents<UIBoxAuto>().empty(); }

bool IsCooking() {
  return GamePlayManager::Instance() && GamePlayManager::Instance()->inGame &&
         PopupManager::Instance().IsNoActivePopup();
}

}  // namespace

void Player::PlayTo(int restaurant, int level, const LevelReport& afterLevel) {
  constexpr int kPatience = 200;
  GamePlay::TutorialController::isOff = true;  // cooks without lessons
  double quiet = 0;
  int tapsInVain = 0;
  while (DataManager::Get().GetHotelLevel(restaurant) < level) {
    Driver::Wait(0.1);
    if (IsCooking()) {
      PlayedLevel result = LevelRun::Play(Hands::OfAPerson());
      if (afterLevel) afterLevel(result);
      taps_.clear();
      tapsInVain = 0;
    } else if (IsGiftOnItsWay() || Lessons::Follow()) {
      quiet = 0;
    } else if ((quiet += 0.1) > 1.2) {
      TapOnwards();
      quiet = 0;
      if (++tapsInVain > kPatience) throw DriverError("the game leads nowhere:\n" + Driver::Tree());
    }
  }
}

// The next closed tile of the reef, while there are shells for it.
static bool OpenTile() {
  using namespace EventOcean::GameTab;
  auto* board = GameBoardController::Instance();
  if (!board || !board->node().IsActive() || board->preventTouch->activeSelf() ||
      DataOcean::GetNumSeashell() < GameBoardController::GetSeashellRequired(board->GetCurrentStageIndex()))
    return false;
  for (TileItem* tile : board->node().GetInChildren<TileItem>(false)) {
    if (!tile->CanOpen()) continue;
    tile->btnTile->Press();
    Driver::Wait(2.2);
    return true;
  }
  return false;
}

void Player::TapOnwards() {
  if (MoveOn() || OpenTile()) return;
  if (Driver::IsShown("UIFillTextTask/btnDoneDis") && TapAtMost(4, "UIFillTextTask/input"))
    return Driver::Type("My guests");
  if (Driver::IsShown("UIUserProfile/btnOkeDis") && TapAtMost(4, "UIUserProfile/inputName"))
    return Driver::Type("Robin");
  for (const Step& step : kSteps) {
    if (step.sign && !Driver::IsShown(step.sign)) continue;
    if (!TapAtMost(step.times, step.button)) continue;
    Driver::Wait(step.wait);
    return;
  }
  // Nothing of this can be reached: something else lies on top.
  for (const UIPopup* popup : World::FindComponents<UIPopup>())
    for (const char* button : {"/btnClaim", "/btnClose", "/btnOk", "/btnOutSide"})
      if (TapAtMost(kAlways, popup->node().name + button)) return;
}

bool Player::TapAtMost(int times, const std::string& button) {
  Node* place = taps_[button] < times ? Driver::Find(button) : nullptr;
  if (!place) return false;
  if (auto* column = place->GetInParents<AutoCheckScrollBtn>())
    column->ScrollToButtonMap(*place);
  else if (auto* list = place->GetInParents<ScrollRect>())
    list->ScrollTo(*place);
  try {
    Driver::Tap(button);
  } catch (const DriverError&) {  // covered, moving or disabled
    return false;
  }
  ++taps_[button];
  return true;
}

// To the next restaurant, when this one is won and that one is open.
bool Player::MoveOn() {
  int restaurant = GamePlayManager::currentRes;
  const MapData* here = RestDataManager::GetMapDataById(restaurant);
  const MapData* next = here ? RestDataManager::FindNextMapData(restaurant) : nullptr;
  if (!next || DataManager::Get().GetHotelLevel(restaurant) < here->total_level ||
      !RestDataManager::IsUnLock(next->rest_id))
    return false;
  if (!Driver::IsShown("UINavi")) return TapAtMost(1, "UIMap/btnWorldMap") || TapAtMost(3, "UIMap/btnMenu");
  int order = RestDataManager::GetHotelOrder(next->rest_id);
  // The first of a region stands below its title.
  std::string cell = (order % 3 == 0 ? "navi_item_title(" : "navi_item(") + std::to_string(order) + ")";
  if (TapAtMost(1, cell + "/btnDownload")) {
    Driver::Wait(8);
    return true;
  }
  if (TapAtMost(1, cell + "/btnChoose")) return true;
  if (taps_[cell]++ > 3) return false;
  Driver::Drag({600, -200}, {600, 250});
  return true;
}

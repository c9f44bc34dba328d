#pragma once

#include <string>
#include <vector>

#include "game/gameplay/customers/OrderPanel.h"
#include "game/gameplay/items/InteractItemBase.h"
#include "game/gameplay/items/ShowFoodTimer.h"
#include "game/ui/lessons/FocusModel.h"
#include "game/ui/lessons/TutorialManager.h"

// Lessons are written in the restaurant's template, a tag for each of these records:
//   <TutGamePlayConfig level="1">
//     <TutModel trigger="FoodBubbleShow" keyContent="fry">
//       <FocusData objectFocus="tray_patty" touchArea="tray_patty" action="ActionByItem" handAnim="CLICK"/>

namespace GamePlay {

// What begins a step.
enum class ActiveByTrigger {
  StartGame,
  FoodBubbleShow,
  OnClickFocus,
  OnClickBgOutSide,
  OnSetUpLevel,
  DelayTut,
  OnClickDouble,
  None,
  GameWin
};
inline constexpr const char* kTriggerNames[] = {"StartGame",        "FoodBubbleShow", "OnClickFocus",
                                                "OnClickBgOutSide", "OnSetUpLevel",   "DelayTut",
                                                "OnClickDouble",    "None",           "GameWin"};
constexpr auto& EnumNames(ActiveByTrigger) { return kTriggerNames; }

// Whether a step holds something up, lets it go, or leaves it as it is.
enum class StatusCare { Ignore, True, False };
inline constexpr const char* kStatusCareNames[] = {"ignore", "true", "false"};
constexpr auto& EnumNames(StatusCare) { return kStatusCareNames; }

// What a tap on a step's target does.
enum class ActionFocus { None, ActionByItem, UsingPudding, UsingCupcake, BtnFood1, UsingGroceries };
inline constexpr const char* kActionFocusNames[] = {"None",         "ActionByItem", "UsingPudding",
                                                    "UsingCupcake", "BtnFood1",     "UsingGroceries"};
constexpr auto& EnumNames(ActionFocus) { return kActionFocusNames; }

// A target that a step points at.
class FocusData : public Component {
 public:
  OptionalRef<Node> objectFocus;
  std::string focusByName;  // instead: the thing that carries this GetWorldPos name
  ActionFocus action = ActionFocus::None;
  OptionalRef<TouchArea> touchArea;  // what ActionByItem presses
  UIFocusType handType = UIFocusType::Circle1;
  UIFocusHandAnim handAnim = UIFocusHandAnim::NONE;
  UIFocusHandDirection handDirection = UIFocusHandDirection::BOTTOM_RIGHT;
  bool isShowImage = true;

  Node* Target() const;  // none while it is not shown
  FIELDS(FocusData, objectFocus, focusByName, action, touchArea, handType, handAnim, handDirection,
         isShowImage)
};

// A customer of the lesson, with its order; or the mood that its customers are in.
class CusStartInfor : public Component {
 public:
  Ref<Node> startPos;
  int indexMoveTo = 0;
  std::vector<std::string> foodDatas;
  BubbleStatus bubbleStatus = BubbleStatus::Happy;
  FIELDS(CusStartInfor, startPos, indexMoveTo, foodDatas, bubbleStatus)
};

// Another cooking time, so that nobody waits long for a lesson.
class OverrideTimerData : public Component {
 public:
  std::string configName;
  float timeSet = 0;
  FIELDS(OverrideTimerData, configName, timeSet)
};

// An item that stands ready when the step begins.
class OverrideItemStart : public Component {
 public:
  Ref<Node> collection;
  std::string animSet;
  void SetUp() const;
  FIELDS(OverrideItemStart, collection, animSet)
};

// An item that burns before the player's eyes.
class ItemGoBurnData : public Component {
 public:
  Ref<ShowTimerWhenCreat> showTimer;
  float fillFrom = 0, timeGoBurn = 1;
  std::string animStart;
  void SetUpBurn() const;
  FIELDS(ItemGoBurnData, showTimer, fillFrom, timeGoBurn, animStart)
};

// One step of a lesson. Its targets, customers and items are tags below it.
class TutModel : public Component {
 public:
  ActiveByTrigger trigger = ActiveByTrigger::None;
  StatusCare pauseGame{}, pauseCreateCus{}, pauseTopBarTime{}, pauseCombo{}, pauseCusTimer{};
  StatusCare callCusOut{};      // customers begin to come when the lesson ends here
  bool hideBubbleFood = false;  // the top bar's list of dishes closes when the lesson ends here
  bool showBgBlur = true, autoFinishTutWhenShow = false, allowTapOutside = false;
  float delayTimeNextStep = 0;
  int createNumCus = 0;

  std::string keyContent;            // what the speaker says; nobody speaks without it
  Vec3 bubbleLocalPos{240, 213, 0};  // the speaker stands behind the counter
  float bubbleScale = 0.9f;
  bool isShowTap = false, isSad = false;

  bool IsShowBubble() const { return !keyContent.empty(); }
  BubbleTutData BubbleData() const;
  template <class Record>
  std::vector<Record*> All() const {
    return node().GetInChildren<Record>();
  }

  FIELDS(TutModel, trigger, pauseGame, pauseCreateCus, pauseTopBarTime, pauseCombo, pauseCusTimer, callCusOut,
         hideBubbleFood, showBgBlur, autoFinishTutWhenShow, allowTapOutside, delayTimeNextStep, createNumCus,
         keyContent, bubbleLocalPos, bubbleScale, isShowTap, isSad)
};

// The lesson of one level.
class TutGamePlayConfig : public Component {
 public:
  int level = 0;
  std::vector<TutModel*> TutModels() const { return node().GetInChildren<TutModel>(); }
  FIELDS(TutGamePlayConfig, level)
};

}  // namespace GamePlay

#pragma once

#include <string>
#include <vector>

// A running level: kitchen items that ask each other for something by name, and the popups around a level.

struct GamePauseContinueEvent {};
struct GamePauseQuitEvent {};
struct LevelGoalQuit {};

namespace GamePlay {

struct ChangeStateItemData;

struct BubbleCusShowEvent {};
struct ChangeStageEndlessEvent {};
struct CreatDrinkDoneEvent {};
struct FoodCookDoneEvent {};
struct CreatFoodDoneEvent {
  std::string foodName;
};

// A second chance was taken; the two others follow when the level had stopped for that reason.
struct BuyNSC {};
struct BuyNSCBurntCase {};
struct BuyNSCTrashCase {};

struct ClickFoodBubbleTopBarEvent {};
struct UnclickFoodBubbleTopBarEvent {
  int foodBubbleId = 0;  // 1 or 2
};

// The tapped item `itemFire` asks the item named `itemListener` to change the state of one of its dishes.
struct InteractToChangeOtherItemEvent {
  std::vector<ChangeStateItemData> listData;
  std::string itemListener;
  bool showTimerWhenChangeState = false;
  std::string itemFire;
};
struct ChangeStateDoneEvent {
  std::string itemCreatFrom;  // the item that asked
};

// The tapped item `itemFire` asks the item named `itemListener` to show another dish.
struct InteractToCreatOtherItemEvent {
  std::string itemListener;
  std::string itemFire;
};
struct CreatItemDoneEvent {
  std::string itemCreatFrom;  // the item that asked
};

}  // namespace GamePlay

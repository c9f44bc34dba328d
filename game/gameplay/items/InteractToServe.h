#pragma once

#include "game/core/events/LevelEvents.h"
#include "game/gameplay/items/InteractItemBase.h"
#include "game/gameplay/items/ItemProducers.h"
#include "game/gameplay/items/ItemState.h"

// Which dish a state of an item is: "full=burger_cheese".
struct ServeData {
  std::string currentState, foodName;
  FIELDS(ServeData, currentState, foodName)
  static ServeData FromText(std::string_view text);
};

// How a served dish reaches its customer.
struct Serving {
  // Serves the customer who waits for it with the least patience; none: false, and `food` may stay where it
  // is.
  static bool Serve(const std::string& foodName, const Node& from);
};

// Gives the dish that it shows to a customer.
class InteractToServe : public InteractItemBase {
 public:
  bool hideWhenServe = true, playAnimWhenServe = false;
  std::vector<ServeData> serveDatas;
  std::string upgradeByConfig;
  std::vector<AnimByUpgradeInfor> animData;  // how it looks when it has been emptied
  OptionalRef<Node> itemHideWhenServe;

  void OnEnable() override;
  void OnDisable() override;
  void OnTouchButton() override;
  void OnTouchButtonDelay();  // serves by itself
  void OnPauseGame() override;
  void OnUnPause() override;
  void OnResetLevel() override;
  std::string FoodNow() const;  // empty when its state is no dish

  FIELDS(InteractToServe, hideWhenServe, playAnimWhenServe, serveDatas, upgradeByConfig, animData,
         itemHideWhenServe)

 private:
  bool Serve();
  void ServeByItself() { Serve(); }
  void ServeLater();
  void OnBubble(GamePlay::BubbleCusShowEvent) { ServeLater(); }
  void OnCooked(GamePlay::FoodCookDoneEvent) { ServeLater(); }
  Tween tDelayServe_, tDelayServeBubble_;
};

// A row of glasses that one machine fills.
class InteractToServeDrink : public InteractItemBase {
 public:
  bool hideWhenServe = true;
  std::string currentFood;
  Ref<CreateOtherItemWhenChangeState> drinkMachine;
  std::vector<Ref<Node>> listDrinkObject;

  void OnStart() override;
  void OnTouchButton() override;
  void ClickButtonByChild();  // offers every full glass
  void OnPauseGame() override { tDelayServe_.Pause(); }
  void OnUnPause() override;
  void OnResetLevel() override { tDelayServe_.Kill(); }

  FIELDS(InteractToServeDrink, hideWhenServe, currentFood, drinkMachine, listDrinkObject)

 private:
  void OnBubble(GamePlay::BubbleCusShowEvent);
  void OnFilled(GamePlay::CreatFoodDoneEvent event);
  Tween tDelayServe_;
};

// Where it all ends.
class TrashBin : public Component {
 public:
  // Pictures of what was thrown away fly there from its place.
  void Take(const Node& thing, const std::vector<Ref<Node>>& pictures);
};

// Throws an item away.
class InteractToTrash : public InteractItemBase {
 public:
  bool hideWhenTrash = true, playAnimWhenTrash = false;
  std::vector<std::string> animRequireToTrash;  // empty: in any state
  std::string upgradeByConfig;
  std::vector<AnimByUpgradeInfor> animData;
  OptionalRef<TrashBin> trashAnim;  // into which it flies
  OptionalRef<Node> itemHideWhenTrash;

  InteractToTrash() { clickType = ClickType::DoubleClick; }
  void OnDoubleClickButton() override;

  FIELDS(InteractToTrash, hideWhenTrash, playAnimWhenTrash, animRequireToTrash, upgradeByConfig, animData,
         trashAnim, itemHideWhenTrash)
};

#pragma once

#include "game/core/events/LevelEvents.h"
#include "game/gameplay/items/InteractItemBase.h"
#include "game/gameplay/items/InteractToServe.h"
#include "game/gameplay/items/ItemState.h"

// A glass that fills while its machine works.
class DrinkSingle : public LevelComponent {
 public:
  std::string upgradeByConfig;
  std::vector<AnimByUpgradeInfor> data;  // the filling, by upgrade level
  Ref<Image> fill;                       // or a picture that is uncovered from below

  void OnEnable() override;
  void Doing(float seconds);
  void OnPauseGame() override;
  void OnUnPause() override;

  FIELDS(DrinkSingle, upgradeByConfig, data, fill)

 private:
  const AnimByUpgradeInfor* Look() const;
  Tween tween_;
};

// The drawing orders of the pouring figure at one glass: "2=18>22" is 18 on its way to glass 2, and 22 there.
struct DrinkPourLayerData {
  int drinkIndex = 0, layerMove = 0, layerPour = 0;
  FIELDS(DrinkPourLayerData, drinkIndex, layerMove, layerPour)
  static DrinkPourLayerData FromText(std::string_view text);
};

// A figure that goes to the glass that is to be filled, and pours.
class DrinkPourAnim : public LevelComponent {
 public:
  std::string upgradeByConfig;
  Ref<SkeletonController> skeleton;
  Ref<Node> objOnOffWhenDoing;  // how it looks at rest
  Ref<Node> defautPosition;
  std::vector<Ref<Node>> timers, postionMoveDoing;  // by glass
  std::vector<AnimByUpgradeInfor> animDatas, timeDoingByLevel;
  std::vector<int> levelOnOffObj;  // upgrade levels at which it vanishes at rest
  int orderLayerWhenMove = 20, orderLayerWhenPourAnim = 20;
  bool usingListDrinkLayer = false;
  std::vector<DrinkPourLayerData> drinkLayers;  // in place of these two, for glasses that stand in rows
  float timeMove = 0.3f;

  void OnEnable() override;
  void Working(int drinkIndex);
  void OnPauseGame() override;
  void OnUnPause() override;
  void OnResetLevel() override { HideAnim(); }

  FIELDS(DrinkPourAnim, upgradeByConfig, skeleton, objOnOffWhenDoing, defautPosition, timers,
         postionMoveDoing, animDatas, timeDoingByLevel, levelOnOffObj, orderLayerWhenMove,
         orderLayerWhenPourAnim, usingListDrinkLayer, drinkLayers, timeMove)

 private:
  DrinkPourLayerData LayersAt(int drinkIndex) const;
  void SetLayerBack(int drinkIndex) { SetLayer(LayersAt(drinkIndex).layerMove); }
  void SetLayerFront(int drinkIndex) { SetLayer(LayersAt(drinkIndex).layerPour); }
  void SetLayer(int order);
  void ShowResting(bool resting);
  void HideAnim();
  void FinishPour(int drinkIndex);

  std::vector<int> listIndexDrinkMove_;  // poured into in this round
  Tween tDoing_, tFinish_, tMoveBack_;
  float timeDoing_ = 1;
  bool isDoing_ = false;
};

// Holds one ready drink and makes the next when it is taken. When it is busy, its neighbours help out.
class DrinkMachineSingle : public InteractItemBase {
 public:
  bool activeWhenStart = false;
  Ref<DrinkSingle> drink;
  std::vector<Ref<DrinkMachineSingle>> otherDrinkMachine;
  std::string currentFood, upgradeByConfigName;
  Ref<DrinkPourAnim> drinkPourAnim;
  int currentIndex = 0;

  void OnEnable() override;
  void OnDisable() override;
  void OnTouchButton() override;
  void DoWorking();
  bool CheckAutoServeDrink();
  bool IsWorking() const { return isWorking_; }
  void OnPauseGame() override;
  void OnUnPause() override;

  FIELDS(DrinkMachineSingle, activeWhenStart, drink, otherDrinkMachine, currentFood, upgradeByConfigName,
         drinkPourAnim, currentIndex)

 private:
  void SetUpWhenStart();
  void HandleFinish();
  const Node& Glass() const { return drink ? drink->node() : node(); }
  bool isWorking_ = false;
};

// Serves from a station's machines while the booster for it works.
class DrinkAutoServeController : public LevelComponent {
 public:
  std::vector<Ref<DrinkMachineSingle>> listDrinkMachine;
  float timeDelayServeBubble = 0.6f;  // after an order has appeared
  bool isGetTime = false;             // this station keeps its own delay; else it takes the table's

  void OnEnable() override;
  void OnDisable() override;
  void ClickButtonByChild();
  void OnPauseGame() override { tDelayServe_.Pause(); }
  void OnUnPause() override;
  void OnResetLevel() override { tDelayServe_.Kill(); }
  FIELDS(DrinkAutoServeController, listDrinkMachine, timeDelayServeBubble, isGetTime)

 private:
  void OnBubble(GamePlay::BubbleCusShowEvent);
  void OnDrink(GamePlay::CreatDrinkDoneEvent);
  Tween tDelayServe_;
};

// The same for a row of side dishes.
class SideDishAutoServeController : public LevelComponent {
 public:
  std::vector<Ref<InteractToServe>> listFood;
  std::string foodName;
  void OnStart() override;
  void ClickButtonByChild();
  void OnUnPause() override;
  FIELDS(SideDishAutoServeController, listFood, foodName)

 private:
  void OnFood(GamePlay::CreatFoodDoneEvent event);
};

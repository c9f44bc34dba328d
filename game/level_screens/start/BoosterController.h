#pragma once

#include "game/level_screens/start/BoosterButton.h"
#include "game/level_screens/start/HintBubble.h"

struct BoostData;
struct LevelData;

// The row of the five boosters: says which one helps, and when a locked one opens.
class BoosterController : public Component {
 public:
  Ref<BoosterButton> noBurnt, instantCook, doubleCoin, freezeCombo, instantServe;
  Ref<Node> recommendNoBurnt, recommendInstantCook, recommendDoubleCoin, recommendFreezeCombo,
      recommendInstantServe;
  HintBubble hint;
  Ref<BoosterButton> currentClickButton;  // whose hint was shown again last

  void OnEnable() override;
  void OnStart() override;

  static bool IsAnyOpen();
  void RecommendBoost(const LevelData& level);
  void ShowRecommendOnTutorial(const std::string& key);
  // A lesson points at the booster that would have saved the last lost level.
  void RecommendBoostAfterLosing();
  void CreateHintText(BoosterButton& button, const BoostData& row);
  void HideHintText() { hint.Destroy(); }
  void HideGoalHint();  // those of the popup around the row

  FIELDS(BoosterController, noBurnt, instantCook, doubleCoin, freezeCombo, instantServe, recommendNoBurnt,
         recommendInstantCook, recommendDoubleCoin, recommendFreezeCombo, recommendInstantServe)

 private:
  struct Place {
    BoostType type;
    const char* tutorial;
    Ref<BoosterButton> BoosterController::*button;
    Ref<Node> BoosterController::*arrow;
  };
  static const Place kPlaces[5];
  void HideArrows();
  void ShowArrow(BoostType type);
  BoosterButton& ButtonOf(BoostType type, BoostType otherwise);
};

#pragma once

#include "engine/canvas/Text.h"
#include "game/core/events/GoalEvents.h"

// Below the map's gems: that free ones wait in the shop, or when they will.
class FreeGemCooldown : public Component {
 public:
  Ref<Text> txtTime;
  Ref<Node> timerRoot, freeRoot;

  void OnEnable() override;
  void RefreshUI();

  FIELDS(FreeGemCooldown, txtTime, timerRoot, freeRoot)

 private:
  void OnClaim(ClaimFreeGemInShop) { RefreshUI(); }
};

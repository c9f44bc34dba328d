#pragma once

#include <vector>

#include "engine/canvas/Text.h"
#include "engine/time/Tween.h"

class UIGameWin;

// The needle that swings over five fields, each with a factor for the reward. Where it stands when the player
// asks for the advert, there it stays.
class CoinSpinController : public Component {
 public:
  static constexpr int kFields = 5;

  Ref<Node> arrow;
  std::vector<Ref<Node>> lineFlare;
  std::vector<Ref<Text>> textRewards;
  float maxAngle = 23, timeMove = 0.8f;
  int currentIndexReward = -1;

  void OnEnable() override;
  void OnDestroy() override { sequence_.Kill(); }
  void Stop() { sequence_.Pause(); }
  static int FieldAt(float angle);

  FIELDS(CoinSpinController, arrow, lineFlare, textRewards, maxAngle, timeMove)

 private:
  void Turn(float angle);
  Tween sequence_;
};

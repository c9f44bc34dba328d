#pragma once

#include "engine/canvas/Image.h"
#include "engine/canvas/Text.h"
#include "game/data/GameRewardItem.h"

// An icon with an amount, for offers, packs and mail.
class RewardItem : public Component {
 public:
  Ref<Image> icon;
  Ref<Text> txtNum;
  RewardType rewardType = RewardType::Coin;
  GameRewardItem gameRewardItem;

  // As the template of a row: adds a copy to it for each of these.
  void Fill(Node& row, const std::vector<GameRewardItem>& rewards);
  void Show(const GameRewardItem& rewardItem);
  void SetData(const GameRewardItem& rewardItem);
  void SetText(const GameRewardItem& rewardItem);
  void SetText2(const GameRewardItem& rewardItem);  // coins and gems get the "x" too

  FIELDS(RewardItem, icon, txtNum, rewardType)
};

#pragma once

#include <memory>

#include "engine/object/Action.h"
#include "game/data/OfPlayer.h"
#include "game/data/RewardType.h"

struct BackPackConvertData;
struct TableBackPack;

// The backpack, where booster cards turn into boosters.
class BackPackManager {
 public:
  static inline RewardType rewardTut = RewardType::CardDoubleCoin;  // the card that the lesson turns
  OF_PLAYER(rewardTut);

  static void SetConvertDataConfigs(std::shared_ptr<const TableBackPack> table);
  static const BackPackConvertData* FindRule(RewardType card);  // or none
  static int CountOf(RewardType kind);
  static bool HasEnoughCardsToConvert();
  static Action<> CanAutoPopupBackpack();
  // As many boosters as the cards make. Answers how many.
  static int Convert(RewardType card);
};

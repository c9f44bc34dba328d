#pragma once

#include "game/data/DataItemBase.h"
#include "game/data/DataUpgrade.h"

namespace GamePlay {
enum class GamePreviousState;
}

// One restaurant: its gifts, what was shown in it, and why its levels were lost. Its level and its lock are
// kept with the balances, where the sync compares them.
class DataMap : public DataItemBase {
 public:
  explicit DataMap(int mapId);

  const int mapId;
  DataUpgrade upgrade;

  int Level();
  void SetLevel(int level);
  int UnLock();  // 1 or 0
  void SetUnLock(int unlock);

  SAVED_INT(RewardUnlock, "reward_unlock", 0)  // 1: its welcome was opened
  SAVED_TEXT(TimeReward, "tw", "")
  SAVED_INT(LoseTimeTotal, "ltt", 0)
  SAVED_INT(StarGift, "star_c", 0)
  SAVED_INT(StarStage, "star_stage", 0)
  SAVED_INT(StarClaimIndex, "star_claimIdx", 0)
  SAVED_INT(RandomRewardIndex, "star_reward", 0)
  SAVED_INT(NumClaimEndlessStarGift, "star_num_claim", 1)

  // Levels lost since the last win, by reason and in all.
  int GetLoseTimeByType(GamePlay::GamePreviousState loseBy) {
    return GetLoseTimeByIdType(static_cast<int>(loseBy));
  }
  int GetLoseTimeByIdType(int idType);
  void AddLoseTimeByType(GamePlay::GamePreviousState loseBy);
  void ResetLoseTimeByIdType(int idType);
  void ResetAllLoseTime();

 protected:
  bool IsWon(std::string_view key) const override { return key.starts_with("star_"); }
};

#pragma once

#include <memory>
#include <optional>
#include <vector>

#include "engine/object/Action.h"
#include "game/data/OfPlayer.h"

struct GameRewardItem;
struct StarGiftData;
struct StarGiftPerRest;
struct TableStarGift;

// What a restaurant's stars lead to next: the stars at which its gift began to count, and those that earn it.
struct StarGiftGoal {
  const StarGiftData* gift;
  int from, to;
  bool isEndless;  // one of the gifts that go on coming after all others
};

// The gifts that the stars of won levels add up to, for each restaurant by itself.
class StarGiftManager {
 public:
  static inline std::shared_ptr<const TableStarGift> starGiftDict;
  static inline bool needPlayAnim = false;  // stars were won that the map has not shown yet
  OF_PLAYER(needPlayAnim);

  static void SetStarGiftDict(std::shared_ptr<const TableStarGift> table) { starGiftDict = std::move(table); }
  static const StarGiftPerRest* GetConfig(int restId);
  static bool IsUnLock();

  // For a won level.
  static void AddStar(int restId);
  // None when the last gift has been given.
  static std::optional<StarGiftGoal> GetGoal(int restId);
  static std::vector<GameRewardItem> GetReward(int restId, const StarGiftGoal& goal);
  static bool IsCompleteAllStage(int restId);
  static bool CheckHasRewardGiftBox();
  static int GetNextStarToEarnReward(int restId);  // -1: no gift is left

  // On the map: a star that was won flies into the box, unless it has.
  static void ShowNewStar(Action<> onFinish = {});
  // For the map's arrival: the gift that the stars have earned, once they are in the box.
  static Action<> CanPlayAutoGiftBoxAnim();
  // Gives one gift at most; the next one waits for the next arrival.
  static void CheckAutoPopupGiftBox();
};

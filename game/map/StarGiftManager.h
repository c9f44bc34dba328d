#pragma once

#include <memory>

struct TableStarGift;

// The gifts that the stars of won levels add up to. Only the table of their steps is kept yet.
class StarGiftManager {
 public:
  static inline std::shared_ptr<const TableStarGift> starGiftDict;
  static void AddStar(int) {}
  static bool IsCompleteAllStage(int) { return true; }  // no gift is left to win
  static void SetStarGiftDict(std::shared_ptr<const TableStarGift> table) { starGiftDict = std::move(table); }
};

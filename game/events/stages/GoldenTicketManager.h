#pragma once

#include <memory>

#include "engine/object/Action.h"

struct TableGoldenTicket;

namespace GoldenTicket {

// The golden ticket, a pass of rewards for won levels. None runs yet.
class GoldenTicketManager {
 public:
  static inline std::shared_ptr<const TableGoldenTicket> TableConfigs;
  static inline int cachedScore = 0;  // not yet shown on the map

  static bool CanShowGoldenTicketOnGameWin() { return false; }
  static bool CanShowDropDownOnLevelGoal() { return false; }
  static int GetScorePerLoss(bool) { return 0; }
  static void OnGameWin(bool, int& points) { points = 0; }
  static void CheckCountLoss() {}
  static Action<> CanAutoShowFirstTime() { return {}; }
};

}  // namespace GoldenTicket

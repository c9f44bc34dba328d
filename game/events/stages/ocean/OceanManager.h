#pragma once

#include <memory>

#include "engine/object/Action.h"
#include "game/core/device/AnalyticData.h"

struct TableOcean;

namespace EventOcean {

// The ocean event: missions bring seashells and fish cards; shells open the tiles of a board, cards are
// exchanged. What is left at the end becomes gems.
class OceanManager {
 public:
  static inline std::shared_ptr<const TableOcean> TableConfigs;

  static void SetData(std::shared_ptr<const TableOcean> table);
  static bool IsUnlocked();
  static bool HasShownFirstTime();  // the introduction is still due
  static void SetKeyShowFirstTime();
  static void SetKeyShowLastTime();  // for noting that the last chance was shown
  static bool HasResetEventData();   // no run's progress is saved
  static int GemsForSeashells();     // that are left; at least one for any
  static int GemsForFishCards();

  // On arrival on the map, in this order.
  static Action<> CanAutoShowConvertPopup();
  static Action<> CanAutoShowEventOnLastTime();
  static Action<> CanAutoShowEventOnFirstTime();

  // Ends the run for good: what is left of it is gone.
  static void FinishRun();
  // For who comes back during a later run: the gems come in a gift box.
  static void HandOverLeftovers();
  // What the analytics are told of a reward.
  static AnalyticData Told(const char* changeType);
};

}  // namespace EventOcean

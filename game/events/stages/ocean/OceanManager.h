#pragma once

#include <memory>

#include "engine/object/Action.h"
#include "game/core/device/AnalyticData.h"
#include "game/data/OfPlayer.h"

struct TableOcean;

namespace EventOcean {

// The ocean event: missions bring seashells and fish cards; shells open the tiles of a board, cards are
// exchanged. What is left at the end becomes gems, once the board or the exchange is complete.
class OceanManager {
 public:
  static inline std::shared_ptr<const TableOcean> TableConfigs;
  // What the popup at the end turns into gems.
  static inline bool canShowSeashellConvert = false, canShowFishCardConvert = false;
  OF_PLAYER(canShowSeashellConvert, canShowFishCardConvert);

  static void SetData(std::shared_ptr<const TableOcean> table);
  static bool IsUnlocked();
  static bool HasShownFirstTime();  // the introduction is still due
  static void SetKeyShowFirstTime();
  static void SetKeyShowLastTime();  // for noting that the last chance was shown
  static bool HasResetEventData();   // no run's progress is saved
  static bool HasMinimumSeashellToConvert();
  static bool HasMinimumFishCardToConvert();

  // On arrival on the map, in this order.
  static Action<> CanAutoShowConvertPopup();
  static Action<> CanAutoShowEventOnLastTime();
  static Action<> CanAutoShowEventOnFirstTime();

  // Ends the run for good: what is left of it is gone.
  static void FinishRun();
  // What the analytics are told of a reward.
  static AnalyticData Told(const char* changeType);
};

}  // namespace EventOcean

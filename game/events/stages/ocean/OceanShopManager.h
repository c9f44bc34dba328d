#pragma once

#include <vector>

#include "game/data/OfPlayer.h"
#include "game/data/tables/TableOcean.h"

namespace EventOcean::ShopTab {

// The packs that are sold during the ocean event.
class ShopManager {
 public:
  static constexpr int PURCHASEABLE = 1, OUT_OF_CHANCE = 2;
  static constexpr int kNoLimit = -1;  // as a pack's chance

  static inline std::vector<IapItemConfig> iapItems;
  static inline bool canShowFakeNoti = true;  // the tab was not looked at in this run of the game
  OF_PLAYER(canShowFakeNoti);

  static bool HasBuyChancesLeft();                 // of what is still sold
  static bool IsOfUse(const IapItemConfig& item);  // not all that it brings would be left over
  static bool CanShowFakeNotification() { return canShowFakeNoti && HasBuyChancesLeft(); }
  static void ResetCanShowFakeNotification() { canShowFakeNoti = false; }
  static void SortIapItemsByChancesUsed();
  static void Buy(const IapItemConfig& item);
};

}  // namespace EventOcean::ShopTab

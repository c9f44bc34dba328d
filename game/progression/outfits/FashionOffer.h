#pragma once

#include <vector>

#include "engine/object/Action.h"
#include "game/data/tables/TableFashion.h"

namespace Fashion {

struct BuyFashionData {
  int is_waiter = 0;
  FashionData outfit;
};

// Outfits that the store sells for money: those with a product in the table. The offer is ready for a day
// when there are some; the map has no button for it, does not ask AutoShow, and no level calls CountWin.
class FashionOffer {
 public:
  // What may be bought and is not owned, in the order in which it was unlocked.
  static std::vector<BuyFashionData> GetList();
  // The first that the player has not been shown, or -1.
  static int FindRecommended(const std::vector<BuyFashionData>& list);

  static void CountWin();
  // Opens the offer if there is something new and enough levels were won since the last time. Calls `next`
  // when it has closed, or at once.
  static void AutoShow(Action<> next);

  static void Buy(const BuyFashionData& entry, Action<> onClaim);
};

}  // namespace Fashion

#include <algorithm>

#include "game/data/tables/TableFashion.h"
#include "game/map/MapButton.h"

namespace Fashion {

// The map's button to the wardrobe. Its dot says that the cards are enough for something new.
class FashionBtnMap : public MapButton {
 protected:
  bool HasNews() override {
    const TableFashion& table = TableFashion::Get();
    return std::ranges::any_of(table.list_waiter, &FashionData::CheckCanBuyWithCards) ||
           std::ranges::any_of(table.list_receptionist, &FashionData::CheckCanBuyWithCards);
  }
};

COMPONENT(FashionBtnMap);

}  // namespace Fashion

#include <algorithm>

#include "game/data/CurrencyManager.h"
#include "game/data/tables/TableFashion.h"
#include "game/data/tables/TableManager.h"
#include "game/map/MapButton.h"

namespace Fashion {

// The map's button to the wardrobe. Its dot says that the cards are enough for something new.
class FashionBtnMap : public MapButton {
 protected:
  bool HasNews() override {
    const TableFashion& table = *TableManager::Instance().tableFashion;
    int cards = CurrencyManager::GetFashionCard();
    auto canHave = [&](const FashionData& outfit) {
      return outfit.number_card > 0 && outfit.number_card <= cards && !outfit.CheckIsOwnThisFashion() &&
             outfit.CheckIsUnlockThisFashion();
    };
    return std::ranges::any_of(table.list_waiter, canHave) ||
           std::ranges::any_of(table.list_receptionist, canHave);
  }
};

COMPONENT(FashionBtnMap);

}  // namespace Fashion

/*
 * Offers outfits that have a store product. GetList collects those that are unlocked and not
 * owned, AutoShow opens UIBuyFashion with them when an offer is due, and Buy hands one entry to
 * Purchase with the outfit among its rewards. OnBuy, registered under the same kCode, finds the
 * outfit in those rewards and gives it to the player through FashionPurchase. The saved kWins
 * counts the wins between two offers.
 */
#include "game/progression/outfits/FashionOffer.h"

#include <algorithm>

#include "game/data/DataFashion.h"
#include "game/data/DataManager.h"
#include "game/data/GameUtils.h"
#include "game/data/tables/TableGlobal.h"
#include "game/monetisation/store/Purchase.h"
#include "game/progression/outfits/FashionPurchase.h"
#include "game/progression/outfits/UIBuyFashion.h"
#include "game/ui/popups/Popups.h"

namespace Fashion {

static constexpr const char* kCode = "BUY_FASHION";
static constexpr const char* kWins = "win_c";

static DataFashion& Saved() { return DataManager::Get().fashion; }

std::vector<BuyFashionData> FashionOffer::GetList() {
  const TableFashion& table = TableFashion::Get();
  std::vector<BuyFashionData> list;
  for (int isWaiter : {0, 1})
    for (const FashionData& outfit : isWaiter ? table.list_waiter : table.list_receptionist)
      if (!outfit.product_id.empty() && outfit.CheckIsUnlockThisFashion() && !outfit.CheckIsOwnThisFashion())
        list.push_back({isWaiter, outfit});
  // Hotel comes first, then level: hotel 2 level 9 stands before hotel 3 level 1. Being stable,
  // the sort leaves outfits with equal places as they were collected, those of the receptionist
  // before those of the waiter.
  std::ranges::stable_sort(list, {}, [](const BuyFashionData& entry) {
    return std::pair(entry.outfit.unlock_hotel_id, entry.outfit.unlock_hotel_level);
  });
  return list;
}

int FashionOffer::FindRecommended(const std::vector<BuyFashionData>& list) {
  auto found = std::ranges::find_if(list, [](const BuyFashionData& entry) {
    return std::ranges::count(Saved().GetListFashionShowed(), entry.outfit.id) == 0;
  });
  return found == list.end() ? -1 : static_cast<int>(found - list.begin());
}

void FashionOffer::CountWin() { Saved().AddInt(kWins, 1); }

void FashionOffer::AutoShow(Action<> next) {
  const TableGlobal& settings = TableGlobal::Get();
  // The offer is also due when no count was ever saved. Once there is one it must reach the
  // setting: with 3, counts of 0 to 2 are too few.
  bool isDue =
      !Saved().GetIntValuesDict().contains(kWins) || Saved().GetInt(kWins) >= settings.buyFashionWinLevelShow;
  std::vector<BuyFashionData> list = GetList();
  if (!GameUtils::IsFeatureUnlocked(settings.fashionUnlock) || !isDue || FindRecommended(list) < 0)
    return next();
  // The count starts again only when the offer really opens. If there is nothing new to show, it
  // is kept and the offer stays due.
  Saved().SetInt(kWins, 0);
  Popups::Open<UIBuyFashion>([&](auto& popup) { popup.InitUI(list); }, std::move(next));
}

void FashionOffer::Buy(const BuyFashionData& entry, Action<> onClaim) {
  const FashionData& outfit = entry.outfit;
  std::vector<GameRewardItem> rewards = outfit.reward;
  // The outfit joins a copy of its extra rewards. The reference holds only until the vector grows
  // again, so both fields are set right away.
  GameRewardItem& itself = rewards.emplace_back(RewardType::FASHION, 1);
  itself.fashion_id = outfit.id;
  itself.is_waiter_fashion = entry.is_waiter;
  Purchase({.productId = outfit.product_id,
            .price = outfit.product_price,
            .code = kCode,
            .name = kCode,
            .rewards = rewards,
            .analytic = Json::Map{{"change_type", kCode}, {"location", "Map"}, {"des", outfit.id}}},
           {.look = {.onClaim = std::move(onClaim), .restId = -1}});
}

// The purchase itself says whose outfit it is: the table may be another one by the time that it is paid.
static void OnBuy(const PurchaseData& product) {
  for (const GameRewardItem& reward : product.rewards) {
    // The extra rewards of the product pass through here too and are skipped.
    if (reward.type != RewardType::FASHION) continue;
    FashionData outfit;
    outfit.id = reward.fashion_id;
    // Buy stored 1 for a waiter, while char_type has 0 for him, so the value is turned round. Id
    // and char_type are all that Receive reads, and the other fields can stay at their defaults.
    outfit.char_type = reward.is_waiter_fashion ? 0 : 1;
    FashionPurchase(outfit).Receive();
  }
}
PURCHASED(kCode, OnBuy);

}  // namespace Fashion

/*
 * Picks a pack after a lost level, runs its time and settles its purchase. GetPackData matches the
 * last loss, the loss counts and the gems against the table, then saves an end time and the
 * restaurant. GetTimeRemainPack reads that end time back, and OnBuy uses the restaurant to know
 * whose losses to clear. Purchases for gems call OnBuy once the rewards are claimed, those for
 * money through the FAILURE_PACK handler.
 */
#include "game/monetisation/offers/FailurePackManager.h"

#include <algorithm>

#include "engine/time/DateTime.h"
#include "game/core/EventManager.h"
#include "game/core/TimeUtils.h"
#include "game/core/events/GoalEvents.h"
#include "game/data/BoostManager.h"
#include "game/data/CurrencyManager.h"
#include "game/data/DataFailurePack.h"
#include "game/data/DataManager.h"
#include "game/data/DataMap.h"
#include "game/data/RewardBooster.h"
#include "game/data/analytics/GameAnalytics.h"
#include "game/data/tables/TableOffers.h"
#include "game/gameplay/GamePlayManager.h"
#include "game/map/AutoPopup.h"
#include "game/monetisation/offers/UIFailurePack.h"
#include "game/ui/UIUtils.h"
#include "game/ui/popups/Popups.h"

using GamePlay::GamePlayManager;
using GamePlay::GamePreviousState;

MAP_ARRIVAL(AutoPopup::FailurePack, FailurePackManager::CanAutoPopupFailurePack);
PURCHASED("FAILURE_PACK", [](const PurchaseData& product) { FailurePackManager::OnBuy(product.id); });

static DataFailurePack& Saved() { return DataManager::Get().failurePack; }

static const FailurePackData* FindPack(int packId) {
  if (!FailurePackManager::tableConfigs) return nullptr;
  const auto& packs = FailurePackManager::tableConfigs->datas;
  auto found = std::ranges::find(packs, packId, &FailurePackData::pack_id);
  return found == packs.end() ? nullptr : &*found;
}

int FailurePackManager::GetTimeRemainPack(int packId) {
  const FailurePackModel* model = Saved().GetModel(packId);
  // A pack never begun, an unreadable time and an end already past all give 0, so callers need
  // only test for more than 0.
  auto end = model ? DateTime::Parse(model->time) : std::nullopt;
  return end ? std::max(0, end->SecondsSince(TimeUtils::GetTimeAntiCheat())) : 0;
}

// The pointers lead into tableConfigs and must not outlive that table.
std::vector<const FailurePackData*> FailurePackManager::GetListPackAvailable() {
  std::vector<const FailurePackData*> running;
  if (tableConfigs)
    for (const FailurePackData& pack : tableConfigs->datas)
      if (GetTimeRemainPack(pack.pack_id) > 0) running.push_back(&pack);
  return running;
}

// One booster the player hasn't unlocked rules out the whole pack; rewards that are no boosters
// don't matter.
static bool IsUsable(const FailurePackData& pack) {
  return std::ranges::none_of(pack.reward, [](const GameRewardItem& reward) {
    BoostType boost = BoosterOf(reward.type);
    return boost != BoostType::None && !BoostManager::IsUnLock(boost);
  });
}

// The last row that fits: the table goes from the smaller to the larger pack.
static const FailurePackData* GetLastPackAvailable(int gems, int losses, GamePreviousState reason) {
  const FailurePackData* chosen = nullptr;
  // The gem range leaves out its upper end: with rows from 0 to 50 and from 50 to 200, a player
  // with 50 gems fits only the second.
  for (const FailurePackData& pack : FailurePackManager::tableConfigs->datas)
    if (pack.failReason == static_cast<int>(reason) && pack.gem_from <= gems && gems < pack.gem_to &&
        pack.lose_time <= losses && IsUsable(pack))
      chosen = &pack;
  return chosen;
}

const FailurePackData* FailurePackManager::GetPackData() {
  GamePreviousState reason = GamePlayManager::previousState;
  int restId = GamePlayManager::currentRes;
  if (reason == GamePreviousState::Win || reason == GamePreviousState::None || !tableConfigs ||
      std::ranges::count(tableConfigs->excludedRes, restId) > 0)
    return nullptr;

  DataMap& losses = DataManager::Get().GetDataMap(restId);
  int gems = CurrencyManager::GetGem();
  // Rows for this very reason come first, measured by the losses of that kind. Only if none fits
  // do the rows for None get a turn, measured by all losses together.
  const FailurePackData* pack = GetLastPackAvailable(gems, losses.GetLoseTimeByType(reason), reason);
  if (!pack) pack = GetLastPackAvailable(gems, losses.LoseTimeTotal(), GamePreviousState::None);
  // A pack already running isn't begun again, which would prolong it, and no other is tried in its
  // place.
  if (!pack || GetTimeRemainPack(pack->pack_id) > 0 ||
      std::ranges::any_of(pack->ignore_pack, [](int id) { return GetTimeRemainPack(id) > 0; }))
    return nullptr;

  DateTime end = TimeUtils::GetTimeAntiCheat().AddSeconds(pack->time_count_down);
  Saved().SaveModel({pack->pack_id, end.ToString(), restId});
  return pack;
}

Action<> FailurePackManager::CanAutoPopupFailurePack() {
  // Asking already starts the pack's time, whether or not the returned action ever runs. The
  // action holds a copy, so it doesn't depend on the table staying loaded.
  const FailurePackData* pack = GetPackData();
  if (!pack) return {};
  return OneOfAVisit([chosen = *pack] { Open(chosen); },
                     pack->price_gem > 0 ? NeedsStore::No : NeedsStore::Yes);
}

void FailurePackManager::Open(const FailurePackData& pack) {
  Popups::Open<UiFailurePack>([&](auto& popup) { popup.Init(pack); });
}

void FailurePackManager::OnBuy(int packId) {
  // Without a saved model there are no losses to clear and no time to end, but the event still
  // fires for its listeners.
  FailurePackModel* model = Saved().GetModel(packId);
  if (const FailurePackData* pack = model ? FindPack(packId) : nullptr) {
    DataMap& losses = DataManager::Get().GetDataMap(model->mapId);
    losses.ResetLoseTimeByIdType(pack->failReason);
    // A pack for None was chosen by the total, so the total has to go as well, or the same losses
    // would bring it back.
    if (pack->failReason == static_cast<int>(GamePreviousState::None)) losses.SetLoseTimeTotal(0);
  }
  if (model) {
    // An end time of now makes GetTimeRemainPack give 0, so the pack leaves the running ones.
    model->time = TimeUtils::GetTimeAntiCheat().ToString();
    Saved().SaveModel(FailurePackModel(*model));
  }
  EventManager::Fire(BuyFailurePackEvent{packId});
}

static void BuyForGems(const FailurePackData& pack, Action<> onClaim) {
  // Checked before anything is taken: a player short of gems is offered some, and the pack stays
  // unsold.
  if (CurrencyManager::GetGem() < pack.price_gem) return UIUtils::OfferGems(pack.price_gem);
  auto* level = GamePlayManager::Instance();
  CurrencyManager::CostGem(pack.price_gem, {{"location", level && level->inGame ? "GamePlay" : "Map"},
                                            {"change_type", "BUY_FAILURE_PACK"},
                                            {"pack_id", pack.pack_id}});
  Rewards::Claim(
      pack.reward, {{"change_type", "BUY_FAILURE_PACK_GEM"}, {"location", "Map"}, {"pack_id", pack.pack_id}},
      [id = pack.pack_id] { FailurePackManager::OnBuy(id); }, {.onClaim = std::move(onClaim), .restId = -1});
  GameAnalytics::TrackEvent("BUY_FAILURE_PACK_GEM");
}

void FailurePackManager::Buy(const FailurePackData& pack, Action<> onClaim) {
  // A gem price above 0 decides for gems, even if the pack also names a store product. On the
  // other path the pack's id travels as the purchase's id, which the handler passes to OnBuy.
  if (pack.price_gem > 0) return BuyForGems(pack, std::move(onClaim));
  Purchase(
      {.productId = pack.iap_product_id,
       .price = pack.price_iap,
       .code = "FAILURE_PACK",
       .name = "FAILURE_PACK_" + std::to_string(pack.pack_id),
       .rewards = pack.reward,
       .analytic =
           Json::Map{{"change_type", "BUY_FAILURE_PACK"}, {"location", "Map"}, {"pack_id", pack.pack_id}},
       .id = pack.pack_id},
      {.look = {.onClaim = std::move(onClaim), .restId = -1}});
}

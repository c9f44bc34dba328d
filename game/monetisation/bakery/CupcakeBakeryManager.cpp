/*
 * Runs an oven with one batch at a time and a store whose size grows in bought steps. The saved
 * baking time is the moment the batch is done, and an empty one means that no batch is in. Collect
 * moves what fits into the store, for gems if the batch is not done, and starts the next batch.
 * UpgradeCapacity moves the saved step on by one, and both fire the same event.
 */
#include "game/monetisation/bakery/CupcakeBakeryManager.h"

#include <algorithm>

#include "game/core/DateTimeUtils.h"
#include "game/core/EventManager.h"
#include "game/core/TimeUtils.h"
#include "game/core/device/LocalNotificationManager.h"
#include "game/core/events/GoalEvents.h"
#include "game/core/text/I18nExtension.h"
#include "game/data/BoostType.h"
#include "game/data/CurrencyManager.h"
#include "game/data/DataCommon.h"
#include "game/data/DataManager.h"
#include "game/data/GameUtils.h"
#include "game/data/Whereabouts.h"
#include "game/data/analytics/GameAnalytics.h"
#include "game/data/tables/TableCupcakeBakery.h"
#include "game/data/tables/TableGlobal.h"
#include "game/data/tables/TableManager.h"
#include "game/goals/daily_quests/DailyQuestManager.h"

static DataCommon& Saved() { return DataManager::Get().common; }
static const CupcakeBakeryData& Rules() { return TableCupcakeBakery::Get().configs; }

// --- the oven

int CupcakeBakeryManager::GetTimeRemaining() {
  return TimeUtils::SecondsLeft(Saved().BakingTime(), Rules().cooldownTime);
}

void CupcakeBakeryManager::SetBakingTime() {
  // A batch in the oven keeps its time, so repeated calls do not delay it.
  if (Saved().BakingTime().empty())
    Saved().SetBakingTime(TimeUtils::GetTimeAntiCheat().AddSeconds(Rules().cooldownTime).ToString());
}
void CupcakeBakeryManager::ResetTimer() { Saved().SetBakingTime(""); }

// A finished batch costs 0, as does an empty price list. A row fits when the time left lies
// strictly between its two ends: with timeTo 600 and timeFrom 1200, 900 seconds match. If no row
// fits, the first one sets the price.
int CupcakeBakeryManager::GetGemToSkip() {
  const std::vector<SkipCooldown>& prices = Rules().skipCd;
  int left = GetTimeRemaining();
  if (left < 1 || prices.empty()) return 0;
  auto found = std::ranges::find_if(
      prices, [=](const SkipCooldown& row) { return row.timeTo < left && left < row.timeFrom; });
  return (found == prices.end() ? prices.front() : *found).gemSpdUp;
}

// --- the store

int CupcakeBakeryManager::GetStock() { return CurrencyManager::GetBoosterQuantity(BoostType::Cupcake); }

static int LastStep() { return static_cast<int>(Rules().capacityLevel.size()) - 1; }

// Keeps the index within the table: with four steps, index 3 and ahead 1 give step 3 again. An
// empty table gives a static default, so the returned reference stays valid.
const CapacityLevel& CupcakeBakeryManager::GetStep(int ahead) {
  static const CapacityLevel none;
  if (LastStep() < 0) return none;
  int index = std::clamp(Saved().CurrentCapacityIndex() + ahead, 0, LastStep());
  return Rules().capacityLevel[static_cast<size_t>(index)];
}
// An empty table makes LastStep -1, so a saved index of 0 counts as the last step and no upgrade
// is sold.
bool CupcakeBakeryManager::IsLastStep() { return Saved().CurrentCapacityIndex() >= LastStep(); }
bool CupcakeBakeryManager::IsNextStepTooSmall() { return GetStep(1).maxCapacity <= GetStock(); }
// The stock may be above the capacity, as 12 cakes in a store for 10; the room is then 0 instead
// of -2.
int CupcakeBakeryManager::GetRoom() { return std::max(0, GetStep().maxCapacity - GetStock()); }
// With 5 cakes to a batch, a store for 10 and 8 in stock, 2 are added and the other 3 are lost
// when the next batch starts.
int CupcakeBakeryManager::GetCakesToAdd() { return std::min(Rules().cakeToGet, GetRoom()); }

// Takes the gems at once when there are enough, so callers put it last in their conditions. A
// price of 0 succeeds without a booking.
static bool Pay(int gems, const char* what) {
  if (CurrencyManager::GetGem() < gems) return false;
  if (gems > 0)
    CurrencyManager::CostGem(gems, {{"change_type", what},
                                    {"location", GameAnalytics::GetTrackingLocation()},
                                    {"reward_type", "Cupcake"},
                                    {"restaurant", GamePlay::Whereabouts::currentRes},
                                    {"level_format", GameAnalytics::GetLevelFormat()}});
  return true;
}

bool CupcakeBakeryManager::Collect() {
  int cakes = GetCakesToAdd();
  // The room is tested first, so that a full store costs no gems.
  if (cakes < 1 || !Pay(GetGemToSkip(), "SKIP_COOLDOWN_CUPCAKES")) return false;
  CurrencyManager::AddBooster(BoostType::Cupcake, cakes, true, {{"change_type", "CUPCAKE_BAKERY"}});
  DailyQuestManager::CountCollectCupcake(1);
  // The old time must be cleared first, because SetBakingTime does nothing while one is saved.
  ResetTimer();
  SetBakingTime();
  EventManager::Fire(CollectCupcakeEvent{});
  return true;
}

bool CupcakeBakeryManager::UpgradeCapacity() {
  // The price is that of the step ahead and is read before the index moves.
  if (IsLastStep() || IsNextStepTooSmall() || !Pay(GetStep(1).gemToUpgrade, "UPGRADE_CAPACITY_CUPCAKES"))
    return false;
  Saved().SetCurrentCapacityIndex(Saved().CurrentCapacityIndex() + 1);
  // Nothing was collected, but the room has changed, and listeners hear of it through the same
  // event.
  EventManager::Fire(CollectCupcakeEvent{});
  return true;
}

void CupcakeBakeryManager::CheckPushNotification() {
  // The tables must be loaded before the unlock rule can be read from them.
  if (!TableManager::Instance().IS_INIT ||
      !GameUtils::IsFeatureUnlocked(TableGlobal::Get().cupcakeBakeryUnlock))
    return;
  DateTime done;
  // No batch, or one that is done already, leaves nothing to announce.
  if (!DateTimeUtils::TryParseExact(Saved().BakingTime(), done) || done <= DateTime::Now()) return;
  LocalNotificationManager::SendNotification(
      static_cast<double>(done - DateTime::Now()) / 1000,
      I18nExtension::GetTextI18n("Notification/cupcake_push_noti_content"),
      LocalNotificationManager::CUPCAKE_ID,
      I18nExtension::GetTextI18n("Notification/cupcake_push_noti_title"), "layout_noti_cupcake");
}

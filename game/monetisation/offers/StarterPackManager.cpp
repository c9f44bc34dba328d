/*
 * Leads each region through a chain of three timed packs, whose end, purchase and showing are kept
 * in DataStarterPack. GetAvailablePack moves the chain on and starts the clock of the pack whose
 * turn it is; CanAutoPopupStarterPack opens only a pack that has just begun, while the button's
 * question merely reads. DeleteKeyPackTime clears the ends that have passed, and with them the
 * mark that a pack has had its turn.
 */
#include "game/monetisation/offers/StarterPackManager.h"

#include <algorithm>

#include "engine/time/DateTime.h"
#include "game/data/DataManager.h"
#include "game/data/GameUtils.h"
#include "game/data/Whereabouts.h"
#include "game/data/tables/TableManager.h"
#include "game/data/tables/TableOffers.h"
#include "game/map/AutoPopup.h"
#include "game/monetisation/offers/UIStarterPack.h"
#include "game/ui/popups/Popups.h"

MAP_ARRIVAL(AutoPopup::StarterPack, StarterPackManager::CanAutoPopupStarterPack);
PURCHASED("STARTER_PACK", [](const PurchaseData& product) {
  constexpr int kPacks = 10;  // the id is the region and the pack; see UIStarterPack
  // An id of 21 is the pack with value 1 in region 2, so pack values must stay below 10.
  StarterPackManager::OnBuy(static_cast<STARTER_PACK>(product.id % kPacks), product.id / kPacks);
});

// RunningAfter compares the enum values, so they must rise in this same order.
static constexpr STARTER_PACK kChain[] = {STARTER_PACK::WELCOME, STARTER_PACK::SUPER, STARTER_PACK::MEGA};

static DataStarterPack& Saved() { return DataManager::Get().starterPack; }

static const TableStarterPack& TableOf(STARTER_PACK type) {
  const TableManager& tables = TableManager::Instance();
  if (type == STARTER_PACK::WELCOME) return *tables.tableStarterPackWelcome;
  if (type == STARTER_PACK::SUPER) return *tables.tableStarterPackSuper;
  return *tables.tableStarterPackMega;
}

static bool IsOpen(int region) {
  // Until the configuration is set, and for a region without a row in it, no pack is offered.
  if (!StarterPackManager::tableConfigs) return false;
  const auto& rows = StarterPackManager::tableConfigs->unlockConfig;
  auto row = std::ranges::find(rows, region, &UnlockData::region);
  return row != rows.end() && GameUtils::IsFeatureUnlocked(*row);
}

static bool IsBought(STARTER_PACK type, int region) { return Saved().GetBuyPack(type, region) == 1; }

// A later pack that runs, of those not bought; the chain never goes back before it.
static STARTER_PACK RunningAfter(STARTER_PACK type, int region) {
  for (STARTER_PACK later : kChain)
    if (later > type && !IsBought(later, region) && StarterPackManager::GetTimeLeft(later, region) >= 0)
      return later;
  return STARTER_PACK::NONE;
}

int StarterPackManager::GetTimeLeft(STARTER_PACK type, int region) {
  auto end = DateTime::Parse(Saved().GetTimePack(type, region));
  // The last second still counts as running and gives 0, which is why callers that ask whether a
  // pack runs test for 0 or more.
  return end && *end >= DateTime::Now() ? end->SecondsSince(DateTime::Now()) : -1;
}

STARTER_PACK StarterPackManager::GetAvailablePack(int region, bool& hasBegun) {
  hasBegun = false;
  if (!IsOpen(region)) return STARTER_PACK::NONE;
  for (STARTER_PACK type : kChain) {
    if (IsBought(type, region)) continue;
    // Comes before the start below. An earlier pack whose time was cleared would otherwise begin
    // beside a later one that still runs.
    if (STARTER_PACK later = RunningAfter(type, region); later != STARTER_PACK::NONE) return later;
    // No saved time means that it hasn't had its turn. One that ran out keeps its time and is
    // passed over: if WELCOME ran out and SUPER was bought, MEGA begins.
    if (Saved().GetTimePack(type, region).empty()) {
      Saved().SetTimePack(type, region, TableOf(type).countdown);
      Saved().SetShowPack(type, region);
      hasBegun = true;
      return type;
    }
    if (GetTimeLeft(type, region) >= 0) return type;
  }
  return STARTER_PACK::NONE;
}

Action<> StarterPackManager::CanAutoPopupStarterPack() {
  int region = GamePlay::Whereabouts::currentRegion;
  bool hasBegun = false;
  STARTER_PACK type = GetAvailablePack(region, hasBegun);
  // A pack that was already running doesn't open again by itself. Its clock started with the
  // question above, whether or not OneOfAVisit lets the popup through.
  if (!hasBegun || !FindPack(type, region)) return {};
  return OneOfAVisit([=] { Open(type, region); });
}

bool StarterPackManager::CanShowStarterPackButton(int region, int& timeLeft, STARTER_PACK& type) {
  timeLeft = 0;
  type = STARTER_PACK::NONE;
  if (!IsOpen(region)) return false;
  for (STARTER_PACK pack : kChain) {
    // Only a pack that has been begun, and so marked as shown, can lead to a button.
    if (IsBought(pack, region) || Saved().GetShowPack(pack, region) != 1) continue;
    type = RunningAfter(pack, region);
    // Shown, but with its time cleared and nothing later running: the chain waits here for
    // GetAvailablePack to start a pack, and until then there is no button.
    if (type == STARTER_PACK::NONE && Saved().GetTimePack(pack, region).empty()) return false;
    if (type == STARTER_PACK::NONE && GetTimeLeft(pack, region) > 0) type = pack;
    if (type == STARTER_PACK::NONE) continue;
    timeLeft = GetTimeLeft(type, region);
    return true;
  }
  return false;
}

void StarterPackManager::OnBuy(STARTER_PACK type, int region) {
  Saved().SetBuyPack(type, region);
  // The purchase mark alone keeps the pack out of the chain from now on; its time is no longer
  // needed.
  Saved().ResetTimePack(type, region);
}

void StarterPackManager::DeleteKeyPackTime(int restId) {
  int region = GameUtils::FindRegionByRestId(restId);
  for (STARTER_PACK type : kChain) {
    auto end = DateTime::Parse(Saved().GetTimePack(type, region));
    // Clearing lets GetAvailablePack begin an unbought pack again. Packs that still run are kept,
    // and so are times that can't be read.
    if (end && *end <= DateTime::Now()) Saved().ResetTimePack(type, region);
  }
}

// The result points into the table's own rows, so it must not outlive them.
const StarterPackData* StarterPackManager::FindPack(STARTER_PACK type, int region) {
  const auto& rows = TableOf(type).configs;
  auto row = std::ranges::find(rows, region, &StarterPackData::region);
  return row == rows.end() ? nullptr : &*row;
}

void StarterPackManager::Open(STARTER_PACK type, int region) {
  if (const StarterPackData* pack = FindPack(type, region))
    Popups::Open<UIStarterPack>([&](auto& popup) { popup.Init(*pack, type); });
}

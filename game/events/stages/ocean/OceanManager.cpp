/*
 * Decides on arrival at the map which popup of the ocean event is due, and turns what is left of a
 * run into gems. Each check gives back an empty action if there is nothing to show, or one that
 * opens the popup when its turn comes. The state is saved data: balances, tiles, and two run
 * numbers whose comparison tells whether this run was converted already. FinishRun moves the
 * converted number up and resets the data, so amounts have to be read before it. SetData must have
 * run before gems are worked out, as the ratios come from its table.
 */
#include "game/events/stages/ocean/OceanManager.h"

#include <algorithm>
#include <cmath>

#include "game/data/DataCommon.h"
#include "game/data/DataManager.h"
#include "game/data/DataOcean.h"
#include "game/data/GameUtils.h"
#include "game/data/tables/TableGlobal.h"
#include "game/data/tables/TableOcean.h"
#include "game/events/EndedGifts.h"
#include "game/events/stages/ocean/ExchangeManager.h"
#include "game/events/stages/ocean/GameBoardManager.h"
#include "game/events/stages/ocean/MissionManager.h"
#include "game/events/stages/ocean/OceanAPIManager.h"
#include "game/events/stages/ocean/OceanController.h"
#include "game/events/stages/ocean/OceanShopManager.h"
#include "game/events/stages/ocean/UIConvertSeashell.h"
#include "game/map/AutoCheckScrollBtn.h"
#include "game/map/AutoPopup.h"
#include "game/map/MapButton.h"
#include "game/map/MapController.h"
#include "game/map/UIMap.h"
#include "game/ui/popups/Popups.h"

namespace EventOcean {

using API::APIManager;
using ExchangeTab::ExchangeManager;
using GameTab::GameBoardManager;

MAP_ARRIVAL(AutoPopup::OceanConvert, OceanManager::CanAutoShowConvertPopup);
MAP_ARRIVAL(AutoPopup::OceanLastTime, OceanManager::CanAutoShowEventOnLastTime);
MAP_ARRIVAL(AutoPopup::OceanFirstTime, OceanManager::CanAutoShowEventOnFirstTime);

static DataOcean& Saved() { return DataManager::Get().ocean; }
static DataCommon& Runs() { return DataManager::Get().common; }
// Without event data the run does not count as over, so a player who is offline is not converted
// by mistake.
static bool IsOver() { return APIManager::HasGetEventData() && APIManager::GetEventTimeLeft() < 1; }
// FinishRun copies the playing number into the other one. With 5 playing and 4 converted the run
// is still open; after FinishRun it is 5 against 5.
static bool IsConverted() { return Runs().OceanEventShowConvertGem() >= Runs().OceanEventPlaying(); }

// The table is moved into TableConfigs first, so the lines below must read from there: the
// parameter is empty by then. The shop gets its own copy of the packs, which it may sort without
// touching the const table.
void OceanManager::SetData(std::shared_ptr<const TableOcean> table) {
  TableConfigs = std::move(table);
  MissionTab::MissionManager::missions = TableConfigs->mission;
  GameBoardManager::gameStages = TableConfigs->gameStage;
  ExchangeManager::exchangeItems = TableConfigs->exchange;
  ShopTab::ShopManager::iapItems = TableConfigs->shop;
}

bool OceanManager::IsUnlocked() {
  return GameUtils::IsFeatureUnlocked(TableGlobal::Get().unlockAmazingOcean);
}
bool OceanManager::HasShownFirstTime() {
  return APIManager::GetEventTimeLeft() > 0 && Saved().FirstTimeShow() != 1;
}
void OceanManager::SetKeyShowFirstTime() { Saved().SetFirstTimeShow(1); }
void OceanManager::SetKeyShowLastTime() { Saved().SetLastTimeShow(1); }
// The first tile list stands for the whole progress: while it is empty, neither the conversion nor
// the last chance is shown.
bool OceanManager::HasResetEventData() { return Saved().GetRandomTileListByIndex(0).empty(); }

// Rounds to the nearest gem, halves upwards, but gives at least one for any positive balance. With
// a ratio of 10, a balance of 4 makes 0.4, which is raised to 1; 25 makes 2.5, so 3; 0 stays 0.
static int GemsFor(int balance, int ratio) {
  return balance < 1 ? 0 : std::max(1, static_cast<int>(std::lround(static_cast<double>(balance) / ratio)));
}
int OceanManager::GemsForSeashells() {
  return GemsFor(Saved().Seashell(), TableConfigs->convertSeashellRatio);
}
int OceanManager::GemsForFishCards() {
  return GemsFor(Saved().FishCard(), TableConfigs->convertFishCardRatio);
}

// What finished missions still owe is among it.
static int GemsForAllThatIsLeft() {
  // Claiming has to come before the balances are read, or its shells and cards would be missing
  // from the sum. It also means that asking for this amount changes the save.
  MissionTab::MissionManager::ClaimAll();
  return Sum(OceanManager::GemsForSeashells(), OceanManager::GemsForFishCards());
}

void OceanManager::HandOverLeftovers() {
  EndedGifts::Keep("AmazingOcean/title", {{RewardType::Gem, GemsForAllThatIsLeft()}});
}

void OceanManager::FinishRun() {
  // From here on IsConverted holds, which keeps back both popups that belong to the end of a run.
  Runs().SetOceanEventShowConvertGem(Runs().OceanEventPlaying());
  APIManager::ResetData();
}

// The next run may begin while a popup waits for its turn: then it has nothing to show.
static void GoOnWithout(AutoPopup popup) {
  MapController::Instance()->RemovePopupDataWithId(popup);
  MapController::Instance()->CheckInvokeAutoPopup();
}

Action<> OceanManager::CanAutoShowConvertPopup() {
  if (!IsOver() || HasResetEventData() || IsConverted()) return {};
  // With nothing to convert the run is closed silently, without a popup.
  if (GemsForAllThatIsLeft() < 1) {
    FinishRun();
    return {};
  }
  return [] {
    if (!IsOver()) return GoOnWithout(AutoPopup::OceanConvert);
    // The last chance, which comes before, may have used up what there was.
    if (GemsForAllThatIsLeft() > 0) return Popups::Open<UIConvertSeashell>();
    FinishRun();
    GoOnWithout(AutoPopup::OceanConvert);
  };
}

Action<> OceanManager::CanAutoShowEventOnLastTime() {
  if (!IsUnlocked() || !IsOver() || HasResetEventData() || IsConverted()) return {};
  // Both must be done before the last chance is dropped: a full board with items left to exchange
  // still gets it.
  if (GameBoardManager::HasFlipAllTiles() && ExchangeManager::HasExchangedAllItems()) return {};
  return [] {
    if (!IsOver()) return GoOnWithout(AutoPopup::OceanLastTime);
    Popups::Open<OceanController>([](auto& popup) { popup.ShowLastTimePopup(); });
  };
}

Action<> OceanManager::CanAutoShowEventOnFirstTime() {
  if (!HasShownFirstTime() || !IsUnlocked()) return {};
  return [] {
    Popups::Open<OceanController>([](auto& popup) { popup.OnClickBtnInfo(); });
    // Noted when the popup opens and not in the check, so an introduction that did not get its
    // turn stays due.
    SetKeyShowFirstTime();
    MapButton::RefreshAll();
    if (UIMap* map = UIMap::Instance())
      for (auto* column : map->uiRight->GetInChildren<AutoCheckScrollBtn>()) column->ResetScrollToTop();
  };
}

// The common part of the event's reward analytics; callers add their own entries to it, as the
// shop does with the pack. Without a current event the id is told as -1.
AnalyticData OceanManager::Told(const char* changeType) {
  const API::EventModel* run = APIManager::GetCurrentEvent();
  return {{"change_type", changeType},
          {"location", "Map"},
          {"event_id", run ? std::to_string(run->id) : "-1"},
          {"event_type", "ocean"}};
}

}  // namespace EventOcean

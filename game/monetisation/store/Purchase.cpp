/*
 * Passes a purchase on to the store manager, and once something has been bought runs the offer's
 * note and brings the rewards before the player. Rewards that can't be shown at once gather in
 * `arrived`, which belongs to the current player and is emptied by the box that shows them. A pass
 * that came too late is told of by a message instead, driven by a saved flag.
 */
#include "game/monetisation/store/Purchase.h"

#include <map>
#include <utility>

#include "engine/time/Tween.h"
#include "game/core/EventManager.h"
#include "game/core/events/BalanceEvents.h"
#include "game/core/text/I18nExtension.h"
#include "game/data/DataCommon.h"
#include "game/data/DataManager.h"
#include "game/data/GameUtils.h"
#include "game/data/OfPlayer.h"
#include "game/map/MapController.h"
#include "game/monetisation/store/IAPManager.h"
#include "game/monetisation/store/IAPSale.h"
#include "game/ui/UIUtils.h"
#include "game/ui/messages/MessageBoxData.h"
#include "game/ui/popups/Foreground.h"

bool Purchase(PurchaseData product, PurchaseThen then) {
  if (!then.needInternet || GameUtils::HasInternet())
    return IAPManager::Instance().BuyProduct(std::move(product), std::move(then));
  UIUtils::NoInternetConnection();
  return false;
}

using Notes = std::map<std::string, void (*)(const PurchaseData&)>;
// Built at first use, because PURCHASED registers from other source files during static
// initialisation, whose order between files is not fixed.
static Notes& AllNotes() {
  static Notes notes;
  return notes;
}

// The first note for a code stays; a second one is dropped and answers false.
bool NotePurchase(const char* code, void (*note)(const PurchaseData&)) {
  return AllNotes().emplace(code, note).second;
}

void PurchaseArrival::Note(const PurchaseData& product) {
  auto found = AllNotes().find(product.code);
  if (found != AllNotes().end()) Guarded("purchase note", [&] { found->second(product); });
}

static std::vector<GameRewardItem> arrived;  // and not shown yet
OF_PLAYER(arrived);

// The action takes the rewards when it runs, not when it is queued, so whatever arrives in between
// is in the same box.
static Action<> ShowArrived() {
  if (arrived.empty()) return {};
  return [] {
    Rewards::Show(std::exchange(arrived, {}), {.headerText1 = I18nExtension::GetTextI18n("purchase_arrived"),
                                               .restId = -1,
                                               .showLoyaltyReward = true});
  };
}
MAP_ARRIVAL(AutoPopup::Purchase, ShowArrived);

void PurchaseArrival::Keep(const std::vector<GameRewardItem>& rewards) {
  for (const auto& goods : {rewards, IAPSale::TakeFreePacks()})
    arrived.insert(arrived.end(), goods.begin(), goods.end());
  EventManager::Fire(BoostChangeEvent{});  // they can be used in the running level already
}

void PurchaseArrival::Show(const std::vector<GameRewardItem>& rewards, RewardLook look, bool isAwaited) {
  // A lesson, and all that opens after a loading screen, would lie above the box.
  bool isBelow = Foreground::Has(Foreground::Loading | Foreground::Lesson);
  bool hasScreen = Foreground::IsFree(Foreground::Elsewhere) || Foreground::Has(Foreground::Popup);
  if (isAwaited && hasScreen && !isBelow) return Rewards::Show(rewards, std::move(look));
  Keep(rewards);
  MapController* map = MapController::Instance();
  // Until the map has set up its popups the rewards just stay in `arrived`.
  if (!map || !map->isInitAutoPopup) return;
  map->AddAutoPopup(ShowArrived(), AutoPopup::Purchase);
  map->CheckInvokeAutoPopup();
}

// The pass is captured by value, as the callbacks can run long after the caller's own is gone.
void PurchaseArrival::TellIfLate(const LatePass& pass) {
  auto isUntold = [pass] { return DataManager::Get().common.GetInt(pass.untold) == 1; };
  if (!isUntold()) return;
  Foreground::WhenFree([=] {
    // The store may answer before the server does.
    if (!pass.isKnown()) return void(Tween::Delay(nullptr, 1, [pass] { TellIfLate(pass); }).UseRealTime());
    // Asked again, since another call may have told it during the wait.
    if (!isUntold()) return;
    // Cleared before the next check, so a pass that was taken meanwhile is never announced later.
    DataManager::Get().common.SetInt(pass.untold, 0);
    if (!pass.isWaiting()) return;
    MessageBoxData box;
    box.title = pass.title;
    box.message = pass.text;
    box.yesText = "OK";
    UIUtils::ShowMsgBox(box);
  });
}

/*
 * Shows packs priced either in gems or in store money, as a single popup, as a list of rows, and
 * behind one map button. The button picks the form by the number of packs available. Popup and
 * rows both buy through FailurePackManager, and the list learns of a purchase by event, hides the
 * row and closes itself when none is left.
 */
#include "game/monetisation/offers/UIFailurePack.h"

#include <algorithm>
#include <cstdlib>

#include "engine/object/World.h"
#include "game/core/EventManager.h"
#include "game/core/text/I18nExtension.h"
#include "game/data/DataFailurePack.h"
#include "game/data/DataManager.h"
#include "game/map/RestaurantUtils.h"
#include "game/monetisation/offers/FailurePackManager.h"
#include "game/monetisation/store/IAPManager.h"
#include "game/ui/popups/Popups.h"

COMPONENT(UiFailurePack);
COMPONENT(FailurePackItem);
COMPONENT(UIBundleFailurePack);
COMPONENT(ButtonFailurePack);

// The pack's id is copied into the callback, since the pack itself is a reference that may be gone
// by a later tick. When the time is up, the label changes to the finished text.
static void CountDown(Countdown& timeLeft, const FailurePackData& pack) {
  timeLeft.Begin([id = pack.pack_id] { return FailurePackManager::GetTimeRemainPack(id); },
                 {&timeLeft, [&timeLeft] { timeLeft.txtTime->SetTerm("txt_finish"); }});
}

void UiFailurePack::InitEvents() {
  OfferPopup::InitEvents();
  btnBuyGem->AddListener({this, &UiFailurePack::OnClickBtnBuy});
}

void UiFailurePack::Init(const FailurePackData& pack) {
  packData_ = pack;
  // The model may be missing for a pack; the title then falls back to the name of restaurant 1.
  const FailurePackModel* model = DataManager::Get().failurePack.GetModel(pack.pack_id);
  I18nExtension::SetTextI18n(
      txtTitle.Get(), "failure_pack_name",
      {{"RES_NAME", RestaurantUtils::GetRestaurantNameI18n(model ? model->mapId : 1)}});
  // A gem price above 0 makes it a gem pack: the gem button replaces the store button and the
  // loyalty tag is hidden. With 0 the store button and tag are shown.
  bool isForGems = pack.price_gem > 0;
  btnBuy->node().SetActive(!isForGems);
  btnBuyGem->node().SetActive(isForGems);
  txtPriceGem->SetText(std::to_string(pack.price_gem));
  // The sale is stored as text. atoi takes the leading digits, so "30%" gives 30, and text without
  // a leading number gives 0.
  ShowProduct(pack.iap_product_id, std::atoi(pack.sale.c_str()));
  loyaltyTag->node().SetActive(!isForGems);
  ShowRewards(pack.reward);
  CountDown(*timeLeft, pack);
}

void UiFailurePack::OnClickBtnBuy() {
  FailurePackManager::Buy(packData_, {this, &UiFailurePack::OnHideAnimation});
}

// --- the list

void FailurePackItem::OnCreate() {
  // One action serves both buy buttons, as the manager gets the whole pack. It reads packData when
  // pressed, so it can be attached before InitData has filled the row. The empty second argument
  // means the row asks for no follow-up; the list hides it on the purchase event.
  Action<> buy(this, [this] { FailurePackManager::Buy(packData, {}); });
  btnGem->AddListener(buy);
  btnBuyIap->AddListener(buy);
  btnPackOpen->AddListener({this, [this] { FailurePackManager::Open(packData); }});
  IAPManager::onIAPEvent.Add({this, &FailurePackItem::ShowPrice});
}

void FailurePackItem::InitData(const FailurePackData& pack) {
  packData = pack;
  btnBuyIap->node().SetActive(pack.price_gem < 1);
  btnGem->node().SetActive(pack.price_gem > 0);
  ShowPrice();
  txtPriceGem->SetText(std::to_string(pack.price_gem));
  // The text is used as it stands, so "30%" is shown as "-30%", with the percent sign coming from
  // the data.
  txtSale->SetText("-" + pack.sale);
  rewardItem->Fill(*rewardRoot, pack.reward);
  CountDown(*timeLeft, pack);
}

// Runs from InitData and again on store events, so a price that arrives late still replaces the
// earlier text.
void FailurePackItem::ShowPrice() {
  txtPrice->SetText(IAPManager::Instance().GetIAPData(packData.iap_product_id).price);
}

void UIBundleFailurePack::InitEvents() {
  // Rows are built once here from the packs available at that moment; later purchases are handled
  // by hiding rows, not by building the list again.
  EventManager::Subscribe(this, &UIBundleFailurePack::OnBuyFailurePackDone);
  for (const FailurePackData* pack : FailurePackManager::GetListPackAvailable()) {
    // The copy is switched on explicitly, so the template itself can stay hidden in the scene.
    FailurePackItem* row = World::Instantiate(objInit.Get(), parent.Get());
    row->node().SetActive(true);
    row->InitData(*pack);
  }
}

// After the last one there is nothing left to look at.
void UIBundleFailurePack::OnBuyFailurePackDone(BuyFailurePackEvent event) {
  auto rows = parent->GetInChildren<FailurePackItem>();
  for (FailurePackItem* row : rows)
    if (row->packData.pack_id == event.packId) row->node().SetActive(false);
  // Must follow the hiding above, or the bought row would still count. With two rows, the first
  // purchase leaves one active and the list stays; the second leaves none.
  if (std::ranges::any_of(rows, [](FailurePackItem* row) { return row->node().activeSelf(); })) return;
  // The short wait runs on real time, so a paused or slowed game does not hold the popup open.
  Tween::Delay(this, 0.2f, {this, &UIBundleFailurePack::OnClickBtnClose}).UseRealTime();
}

bool ButtonFailurePack::CanShow() { return FailurePackManager::CanShowBtnMap(); }

void ButtonFailurePack::Open() {
  auto packs = FailurePackManager::GetListPackAvailable();
  // Two or more packs open the list, exactly one opens its own popup, and with none the press does
  // nothing.
  if (packs.size() > 1) return Popups::Open<UIBundleFailurePack>();
  if (packs.size() == 1) FailurePackManager::Open(*packs[0]);
}

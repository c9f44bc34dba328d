/*
 * Sells outfits through the store, card by card, with one price and one buy button for the card in
 * the middle. `list_` is the popup's own copy of the offers, and `current_` is the index by which
 * price, arrows and purchase find their entry. MoveTo sets `current_` ahead of the scrolling and
 * locks the button; OnMoveEnded corrects it to where the cards really stopped and unlocks the
 * button. After a purchase OnClaimed takes the outfit out of `list_` and either fills the cards
 * again or hides the popup.
 */
#include "game/progression/outfits/UIBuyFashion.h"

#include <algorithm>

#include "game/core/text/I18nExtension.h"
#include "game/data/DataFashion.h"
#include "game/data/DataManager.h"
#include "game/monetisation/store/IAPManager.h"
#include "game/progression/outfits/FashionView.h"
#include "game/ui/UIUtils.h"
#include "game/ui/popups/Popups.h"

namespace Fashion {

COMPONENT(BuyFashionItem);
COMPONENT(UIBuyFashion);
COMPONENT(BuyFashionButton);

void BuyFashionItem::Init(const BuyFashionData& entry) {
  const FashionData& outfit = entry.outfit;
  preview->SetPuppet(outfit.prefab_name);
  txtOutfit->SetTerm(outfit.NameTerm());
  ShowBonus(*txtMoveSpeed, outfit.MoveSpeedText());
  ShowBonus(*txtLevelCoin, outfit.LevelCoinText());
  ShowBonus(*txtWorkTime, outfit.WorkTimeText());
  ShowBonus(*txtPatience, entry.is_waiter ? "" : outfit.CusCheckinPatienceText());
  txtSaleText->node().SetActive(outfit.product_sale > 0);
  I18nExtension::SetTextI18n(txtSaleText.Get(), "Fashion/sale_text",
                             {{"PERCENT", std::to_string(outfit.product_sale)}});
  UIUtils::Destroy(rewardRoot.Get());  // cards are used again
  rewardItem->Fill(*rewardRoot, outfit.reward);
}

void UIBuyFashion::InitEvents() {
  btnBuy->AddListener({this, &UIBuyFashion::OnClickBtnBuy});
  btnPrevious->AddListener({this, [this] { MoveTo(current_ - 1); }});
  btnNext->AddListener({this, [this] { MoveTo(current_ + 1); }});
  // A drag leaves open which card will be bought, so the button stays locked until the snap ends
  // in OnMoveEnded.
  scrollView->onBeginDrag.Add({this, [this] { btnBuy->SetInteractable(false); }});
  scrollView->onSnap.Add({this, &UIBuyFashion::OnMoveEnded});
  IAPManager::onIAPEvent.Add({this, &UIBuyFashion::ShowPrice});
}

void UIBuyFashion::InitUI(std::vector<BuyFashionData> list) {
  list_ = std::move(list);
  scrollView->Fill("fashion_item", list_, &BuyFashionItem::Init);
  // A negative index means no recommendation: the first card is shown then, but not noted as a
  // recommendation that was seen. MoveTo has to run before the note, since Current() goes by the
  // index it sets.
  int recommended = FashionOffer::FindRecommended(list_);
  MoveTo(std::max(recommended, 0));
  if (recommended >= 0) DataManager::Get().fashion.AddListFashionShowed(Current()->outfit.id);
}

// Null for an empty list or an index outside it. The pointer leads into `list_`, so it must not be
// kept across a change of the list.
const BuyFashionData* UIBuyFashion::Current() const {
  return current_ >= 0 && current_ < std::ssize(list_) ? &list_[static_cast<size_t>(current_)] : nullptr;
}

// Nothing is bought while it is not plain which card is meant.
void UIBuyFashion::MoveTo(int index) {
  // Set before the cards arrive, so two quick presses on next lead from 0 to 1 to 2, each counting
  // from the last target.
  current_ = index;
  ShowPrice();
  btnBuy->SetInteractable(false);
  scrollView->SnapTo(index);
  // A timer left from an earlier move would end this one too soon.
  CancelInvoke(&UIBuyFashion::OnMoveEnded);
  Invoke(&UIBuyFashion::OnMoveEnded, 4);  // a finger may stop the cards on their way
}

void UIBuyFashion::OnMoveEnded() {
  // Both the snap and the timer lead here; whichever comes first cancels the waiting timer.
  CancelInvoke(&UIBuyFashion::OnMoveEnded);
  current_ = scrollView->SnapIndex();
  ShowPrice();
  btnBuy->SetInteractable(true);
}

void UIBuyFashion::ShowPrice() {
  if (!Current()) return;
  const FashionData& outfit = Current()->outfit;
  txtPrice->SetText(IAPManager::Instance().GetIAPData(outfit.product_id).price);
  saleMark->SetActive(outfit.product_sale > 0);
  txtSale->SetText("-" + std::to_string(outfit.product_sale) + "%");
  loyaltyTag->SetData(outfit.product_id);
  // With three cards, previous is hidden at index 0 and next at index 2, where 2 + 1 is no longer
  // below 3.
  btnPrevious->node().SetActive(current_ > 0);
  btnNext->node().SetActive(current_ + 1 < std::ssize(list_));
}

void UIBuyFashion::OnClickBtnBuy() {
  // The outfit is copied into the callback, because the claim may come when `entry` no longer
  // points to a valid place in `list_`.
  if (const BuyFashionData* entry = Current())
    FashionOffer::Buy(*entry, {this, [this, outfit = entry->outfit] { OnClaimed(outfit); }});
}

void UIBuyFashion::OnClaimed(const FashionData& outfit) {
  GameAnalytics::TrackEvent("FashionBuyIAP", {{"item_id", outfit.id},
                                              {"char_type", outfit.char_type},
                                              {"product_id", outfit.product_id},
                                              {"product_price", outfit.product_price}});
  std::erase_if(list_, [&](const BuyFashionData& entry) { return entry.outfit.id == outfit.id; });
  if (list_.empty()) return OnHideAnimation();
  scrollView->Fill("fashion_item", list_, &BuyFashionItem::Init);
  // If the last of three was bought, `current_` is 2 and two are left, so min(2, 1) moves to index
  // 1. Otherwise the index stays and now means the outfit that followed.
  MoveTo(std::min(current_, static_cast<int>(list_.size()) - 1));
}

void BuyFashionButton::Open() {
  // InitUI takes the list by value, so purchases shorten the popup's copy and not the button's
  // list.
  Popups::Open<UIBuyFashion>([this](auto& popup) { popup.InitUI(list); });
}

}  // namespace Fashion

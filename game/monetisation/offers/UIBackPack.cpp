/*
 * Fills the backpack popup, turns cards into boosters and draws the eye to the map's backpack
 * button. OnShow makes an item for each unlocked kind and chooses the first; Choose marks one and
 * has ShowDetail redraw the right-hand data from BackPackManager. BoostChangeEvent ties the parts
 * together: closing the result of a conversion fires it, the items then renew their counts, and
 * the button waits for the map to be seen before it bounces.
 */
#include "game/monetisation/offers/UIBackPack.h"

#include "engine/object/World.h"
#include "game/core/EventManager.h"
#include "game/core/text/I18nExtension.h"
#include "game/data/GameUtils.h"
#include "game/data/tables/TableBackPack.h"
#include "game/map/MenuMapController.h"
#include "game/map/UIMap.h"
#include "game/monetisation/offers/BackPackManager.h"
#include "game/ui/lessons/TutorialGetPosition.h"
#include "game/ui/resources/AudioManager.h"
#include "game/ui/resources/CommonResources.h"
#include "game/ui/widgets/Bounce.h"

COMPONENT(UIBackPackItem);
COMPONENT(UIBackPack);
COMPONENT(BackPackButton);

// Coins are those of the newest region, as their count is.
static SpritePtr IconOf(RewardType kind) {
  return CommonResources::GetSpriteCommonAtlas(GameRewardItem::GetIconName2(kind, -1));
}

void UIBackPackItem::Init(RewardType kind) {
  rewardType = kind;
  imgIcon->SetSprite(IconOf(kind));
  ShowCount();
  ShowChosen(false);
}
void UIBackPackItem::ShowCount() {
  txtQuantity->SetText("x" + std::to_string(BackPackManager::CountOf(rewardType)));
}

void UIBackPack::InitEvents() {
  btnConvert->AddListener({this, &UIBackPack::Convert});
  btnCloseConvertAnim->AddListener({this, &UIBackPack::OnCloseConvertAnim});
  EventManager::Subscribe(this, &UIBackPack::OnBoosterChange);
}

void UIBackPack::OnShow() {
  UIPopup::OnShow();
  for (int number : TableBackPack::Get().backpackItems) {
    auto kind = static_cast<RewardType>(number);
    // A locked kind gets no item at all, so listItem_ can be shorter than the table, or empty.
    if (!GameUtils::IsUnLockRewardItem(kind)) continue;
    UIBackPackItem* item = World::Instantiate(itemPrefab.Get(), scrollRect->content.Get());
    item->node().SetActive(true);
    item->Init(kind);
    item->button->AddListener({item, [this, item] { Choose(*item); }});
    listItem_.push_back(item);
  }
  if (!listItem_.empty()) Choose(*listItem_[0]);
}

void UIBackPack::Choose(UIBackPackItem& item) {
  chosen_ = &item;
  // Goes over the whole list, so the former choice loses its mark in the same pass.
  for (const auto& other : listItem_) other->ShowChosen(other == &item);
  ShowDetail();
}

void UIBackPack::ShowDetail() {
  RewardType kind = chosen_->rewardType;
  std::string number = std::to_string(static_cast<int>(kind));
  int count = BackPackManager::CountOf(kind);
  imgItemDetail->SetSprite(IconOf(kind));
  txtItemName->SetTerm("BackPack/back_pack_item" + number);
  txtDest->SetTerm("BackPack/back_pack_des" + number);
  I18nExtension::SetTextI18n(txtQuantity.Get(), "txt_backpack_num", {{"VALUE", std::to_string(count)}});

  // A kind without a rule can't be converted, and its whole conversion part is hidden.
  const BackPackConvertData* rule = BackPackManager::FindRule(kind);
  convertRoot->SetActive(rule != nullptr);
  if (!rule) return;
  imgItemConvert->SetSprite(IconOf(kind));
  imgItemConvertTo->SetSprite(IconOf(rule->rewardConvertTo));
  txtNumConvert->SetText(std::to_string(count) + "/" + std::to_string(rule->cost));
  // Whole boosters only, so the cost must not be 0. With 25 cards at a cost of 10 the texts read
  // 25/10 and x2; with 9 they read 9/10 and x0, and btnConvertDis takes the button's place.
  txtNumBoostConverted->SetText("x" + std::to_string(count / rule->cost));
  btnConvert->node().SetActive(count >= rule->cost);
  btnConvertDis->SetActive(count < rule->cost);
}

void UIBackPack::Convert() {
  int number = BackPackManager::Convert(chosen_->rewardType);
  // Nothing was converted, so neither the details nor the result change.
  if (number < 1) return;
  // Renews the count and the button, since the cards that were spent may leave too few for another
  // go.
  ShowDetail();
  imgConvertDone->SetSprite(imgItemConvertTo->GetSprite());
  txtNumConvertDone->SetText("x" + std::to_string(number));
  convertDoneAnim->SetActive(true);
  rootConvertDone->SetScale(0.5f);
  Bounce(rootConvertDone.Get(), {{1.1f, 0.16f}, {0.95f, 0.16f}, {1, 0.16f}});
  AudioManager::Instance().PlayAudio(AudioConstant::Open_Small_Gift);
}

void UIBackPack::OnCloseConvertAnim() {
  convertDoneAnim->SetActive(false);
  // Tells the items of this popup, through OnBoosterChange, and the map button, through OnFilled,
  // that counts have changed.
  EventManager::Fire(BoostChangeEvent{});
  AudioManager::Instance().PlayAudio(AudioConstant::Clean_Done);
}

void UIBackPack::OnBoosterChange(BoostChangeEvent) {
  for (const auto& item : listItem_) item->ShowCount();
}

void UIBackPack::AutoSelectItem(RewardType type) {
  for (const auto& item : listItem_) {
    if (item->rewardType != type) continue;
    item->node().GetOrAddComponent<TutorialGetPosition>()->objectName = "card_boost_convert";
    Choose(*item);
    // The layout has to be settled before the scroll, which goes by the item's place in it.
    Layout::Rebuild(scrollRect->node());
    scrollRect->ScrollTo(item->node());
  }
}

bool BackPackButton::HasNews() { return BackPackManager::HasEnoughCardsToConvert(); }

void BackPackButton::OnStart() { EventManager::Subscribe(this, &BackPackButton::OnFilled); }

void BackPackButton::OnFilled(BoostChangeEvent) {
  // A new event restarts the wait, so several in quick succession end in one bounce.
  waiting_.Stop();
  waiting_ = StartRoutine(ZoomOnceSeen());
}

// What is won lands on the top bar while the map's buttons are still away.
Routine BackPackButton::ZoomOnceSeen() {
  // Waits before it looks, then looks again every 0.4 seconds: a map that shows after 1 second
  // gets its bounce at about 1.2.
  do co_await RealSeconds(0.4);
  while (!UIMap::Instance()->IsShown());
  ZoomBackPackButton();
}

void BackPackButton::ZoomBackPackButton() {
  // Ends a bounce that still runs, so that two don't pull at the same node.
  zoom_.Kill();
  MenuMapController& menu = *MenuMapController::Instance();
  zoom_ = Bounce(menu.IsOpen() ? disc.Get() : &menu.btnMenu->node());  // the folded menu stands in for it
}

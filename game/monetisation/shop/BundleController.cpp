/*
 * Fills a horizontal list with cards from two tables and decides which of them are seen at first.
 * The first Init makes the bundles, then the pairs, and Add starts the entrance of those shown.
 * Later ones reuse cards_ and replay it. ShowMore plays all cards in and turns the button for more
 * back into a pack. countBundleItem_ spaces out the entrances and also sets how long HideAll
 * waits.
 */
#include "game/monetisation/shop/BundleController.h"

#include <algorithm>

#include "engine/object/World.h"
#include "game/data/GameUtils.h"
#include "game/data/tables/TableGlobal.h"
#include "game/data/tables/TableIAP.h"
#include "game/monetisation/event_popups/EventPopupManager.h"
#include "game/monetisation/offers/EventBuy2Get1Manager.h"
#include "game/monetisation/shop/ShopController.h"

COMPONENT(BundleController);

template <class T>
static T& MakeFrom(const Ref<T>& cardTemplate, Node& into) {
  T* card = World::Instantiate(cardTemplate.Get(), &into);
  // The copy is switched on whatever the state of its template.
  card->node().SetActive(true);
  return *card;
}

void BundleController::OnStart() {
  EventDispatcher::onBuy2Get1Update.Add({this, &BundleController::UpdateBuy2Get1Ui});
}

void BundleController::Init(bool hideViewMoreBtn) {
  if (IsMade()) {
    if (hideViewMoreBtn) return ShowMore();
    for (const auto& card : cards_)
      if (card->node().activeSelf()) card->PlayShowAnim();
    return ScrollToStart();
  }
  // Asked for once here, as the event brings only later changes.
  UpdateBuy2Get1Ui(EventPopupManager::Instance().GetTimeEventBuy2Get1Remaining());
  MakeBundles(hideViewMoreBtn);
  MakePairs();
  hideViewMoreBtn ? ShowMore() : ScrollToStart();
}

void BundleController::MakeBundles(bool isWhole) {
  for (const BundleItemData& row : TableBundleItem::Get().configs) {
    // Rows with a bundle_object of 1 wait until some booster is unlocked.
    if (row.bundle_object == 1 && !GameUtils::IsUnlockAnyBoost()) continue;
    // This row has a card of its own kind, which at first is shown only when the whole list is.
    if (row.id == kFreeGems) {
      Add(MakeFrom(freeGemItem, *list->content), isWhole);
      continue;
    }
    BundleItem& card = MakeFrom(bundleItem, *list->content);
    card.Init(row);
    Add(card, row.isShowStart);
  }
}

void BundleController::MakePairs() {
  const auto& rows = TableIAPItem::Get().configs;
  bool hasMiniGames = GameUtils::IsFeatureUnlocked(TableGlobal::Get().miniGameUnlock);
  // Two rows make one card: five rows give pairs 0-1 and 2-3, and row 4 stands alone with a null
  // partner. The first row decides the kind of the pair, so the order of the table matters.
  for (size_t i = 0; i < rows.size(); i += 2) {
    bool isMiniGame = rows[i].item_type == 1;
    if (isMiniGame && !hasMiniGames) continue;
    BundleSmallItem& pair = MakeFrom(isMiniGame ? bundleMiniGame : bundleItem2, *list->content);
    // The pair that starts at row 2 is the second and last of those shown at first, so it carries
    // the button for more.
    pair.Init(rows[i], i + 1 < rows.size() ? &rows[i + 1] : nullptr, i == 2,
              {this, &BundleController::ShowMore});
    pairs_.push_back(&pair);
    // Whoever comes for rubies finds them without asking for more.
    Add(pair, i <= 2 || (isMiniGame && ShopController::Instance()->showMiniGamePack));
  }
}

void BundleController::Add(ShopCard& card, bool isShown) {
  cards_.push_back(&card);
  card.node().SetActive(isShown);
  if (!isShown) return;
  // Hidden cards take no number, so the shown ones follow each other without gaps.
  card.timeDelayShow = ShopCard::kBetween * static_cast<float>(countBundleItem_++);
  card.PlayShowAnim();
}

void BundleController::ShowMore() {
  // Counted afresh, since every card now takes part from the first on.
  countBundleItem_ = 0;
  for (const auto& card : cards_) {
    card->timeDelayShow = ShopCard::kBetween * static_cast<float>(countBundleItem_++);
    card->PlayShowAnim();
  }
  for (const auto& pair : pairs_) pair->HideViewMoreBtn();
  ScrollToStart();
}

void BundleController::ScrollToStart() {
  // The layout comes first, because the scroll position is a share of the content's width, which
  // new cards have changed.
  Layout::Rebuild(list->node());
  list->SetHorizontalPosition(0);
}

// A frame later: only then have the cards grown to the height of a tall screen.
void BundleController::ScrollToIapItem() {
  Tween::Delay(this, 0.01f, [this] {
    Layout::Rebuild(list->node());
    list->SetHorizontalPosition(1);
  }).UseRealTime();
}

// Together: whoever leaves does not want to wait for each.
void BundleController::HideAll(Action<> onHide) {
  for (const auto& card : cards_) {
    card->timeDelayShow = 0;
    if (card->node().activeSelf()) card->PlayHideAnim();
  }
  // A few cards wait for their number of steps, many for no more than 0.4 seconds.
  Tween::Delay(this, std::min(ShopCard::kBetween * static_cast<float>(countBundleItem_), 0.4f),
               std::move(onHide))
      .UseRealTime();
}

void BundleController::UpdateBuy2Get1Ui(int timeRemaining) {
  buy2Get1Root->SetActive(timeRemaining > 0);
  if (timeRemaining > 0) txtBuy2Get1Timer->SetText(GameUtils::GetTimeStringFormat(timeRemaining));
}

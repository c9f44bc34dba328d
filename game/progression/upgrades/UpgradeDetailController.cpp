/*
 * Turns the state of the selected item into visible roots, buttons, prices and a running timer.
 * Init stores the screen and the item that the other methods read, so it must come before any tap.
 * A tap on buy goes through UpgradePurchase to FinishPurchase, by way of the convert popup when
 * coins are short; speed-ups and adverts go through UpgradeDelivery. While a delivery runs,
 * CheckCountDown redraws timer, price and advert offers once a second, and on arrival it hands the
 * item back to the controller.
 */
#include "game/progression/upgrades/UpgradeDetailController.h"

#include "game/core/EventManager.h"
#include "game/core/TimerExtensions.h"
#include "game/core/events/UpgradeEvents.h"
#include "game/core/text/I18nExtension.h"
#include "game/data/CurrencyManager.h"
#include "game/data/DataManager.h"
#include "game/data/DataTutorial.h"
#include "game/data/tables/TableGlobal.h"
#include "game/goals/achievements/AchievementManager.h"
#include "game/goals/chapters/ChapterManager.h"
#include "game/map/TutorialMapManager.h"
#include "game/monetisation/adverts/AllAdsManager.h"
#include "game/monetisation/adverts/RewardedAdvert.h"
#include "game/progression/upgrades/UpgradeController.h"
#include "game/progression/upgrades/UpgradeConvertController.h"
#include "game/progression/upgrades/UpgradeDelivery.h"
#include "game/progression/upgrades/UpgradePurchase.h"
#include "game/progression/upgrades/UpgradeUtils.h"
#include "game/ui/UIUtils.h"
#include "game/ui/messages/TipText.h"
#include "game/ui/popups/Popups.h"
#include "game/ui/resources/CommonResources.h"

COMPONENT(UpgradeDetailController);

// Shows the one of three buttons that fits the prices.
static void ShowOne(const Ref<Button>& one, const Ref<Button>& both, const Ref<Button>& free, int coins,
                    int gems) {
  // Free and both exclude each other, and what remains is a price in a single currency, so exactly
  // one button is active afterwards.
  bool isFree = coins < 1 && gems < 1;
  bool isBoth = coins > 0 && gems > 0;
  free->node().SetActive(isFree);
  both->node().SetActive(isBoth);
  one->node().SetActive(!isFree && !isBoth);
}

void UpgradeDetailController::OnStart() {
  for (const auto& button : {btnUpgrade, btnUpgradeBig, btnUpgradeFree})
    button->AddListener({this, &UpgradeDetailController::OnClickBtnUpgrade});
  for (const auto& button : {btnSpeedUp, btnSpeedUp2, btnSpeedUpFree})
    button->AddListener({this, &UpgradeDetailController::OnClickBtnSpeedUp});
  for (const auto& button : {btnSpeedUpAds, btnSpeedUpAdsDouble})
    button->AddListener({this, &UpgradeDetailController::OnClickBtnSpeedUpAds});
  btnGetForFree->AddListener({this, &UpgradeDetailController::OnClickBtnSpeedUpFree});
}

// Called for a newly selected item. Both references are set first because the Show methods work
// from them.
void UpgradeDetailController::Init(UpgradeController* screen, UpgradeItem* item) {
  controller_ = screen;
  item_ = item;
  // The timer of the item shown before must not go on; ShowState starts a new one if this item is
  // on its way.
  countDown_.Stop();
  txtName->SetText(UpgradeUtils::GetItemNameI18N(screen->upgradeArgs.mapId, item->currentData->id));
  for (const auto& coin : imgCoinAll)
    coin->SetSprite(CommonResources::LoadIconCoin(screen->upgradeArgs.regionId));
  ShowValues();
  ShowState();
  ShowPicture();
}

void UpgradeDetailController::ShowValues() {
  const UpgradeItem& item = *item_;
  // A level on its way is already the item's current row. With level 3 under way the panel
  // therefore compares 2 with 3, while an item at level 3 that can be upgraded compares 3 with 4.
  bool isOnItsWay = item.state == Upgrade_State::Count_Down;
  const UpgradeData& now = isOnItsWay ? *item.prevData : *item.currentData;
  const UpgradeData& next = isOnItsWay ? *item.currentData : *item.nextData;
  for (const auto& value : upgradePropertyItems) {
    if (item.state == Upgrade_State::Lock)
      value->node().SetActive(false);
    else if (item.state == Upgrade_State::Full)
      value->ShowTop(next);
    else
      value->ShowChange(now, next);
  }
}

void UpgradeDetailController::ShowState() {
  Upgrade_State state = item_->state;
  lockRoot->SetActive(state == Upgrade_State::Lock);
  imgLock->node().SetActive(state == Upgrade_State::Lock);
  fullRoot->SetActive(state == Upgrade_State::Full);
  // Price and delivery time appear together, and only when a next level can be bought; the timer
  // has a root of its own.
  availableRoot->SetActive(state == Upgrade_State::Available);
  deliveryRoot->SetActive(state == Upgrade_State::Available);
  countDownRoot->SetActive(state == Upgrade_State::Count_Down);
  if (state == Upgrade_State::Lock)
    I18nExtension::SetTextI18n(txtUnlock.Get(), "Upgrade/txt_unlock",
                               {{"LEVEL", std::to_string(item_->currentData->unlockAt)}});
  if (state == Upgrade_State::Available) ShowPrice();
  if (state == Upgrade_State::Count_Down) OnCountDown();
}

void UpgradeDetailController::ShowPicture() {
  const UpgradeData& row = *item_->currentData;
  // Only an item that can be upgraded shows a preview of its next level. During a delivery the
  // current row is already the level that was bought.
  bool isNext = item_->state == Upgrade_State::Available;
  imgItem->SetSprite(controller_->GetSprite(isNext ? item_->nextData->img : row.img));
  imgItem->node().SetSize({row.iconDetailWidth, row.iconDetailHeight});
  imgItem->node().SetRotation({0, 0, row.rotation});
  // A fade still running from the last selection would otherwise go on changing the alpha that is
  // reset here.
  tFade_.Kill();
  imgItem->SetAlpha(0);
  tFade_ = Tween::Fade(imgItem.Get(), 1, 0.5f).UseRealTime();
}

void UpgradeDetailController::ShowPrice() {
  const UpgradeData& next = *item_->nextData;
  if (next.timeDelivery < 1)
    I18nExtension::SetTextI18n(txtDeliverTime.Get(), "Upgrade/delivered_instantly");
  else
    txtDeliverTime->SetText(UpgradeUtils::GetDeliveryTimeFormat(next.timeDelivery));
  ShowOne(btnUpgrade, btnUpgradeBig, btnUpgradeFree, next.costCoin, next.costGem);
  txtCoinBig->SetText(std::to_string(next.costCoin));
  txtGemBig->SetText(std::to_string(next.costGem));
  // The single-price button has room for one amount, so gems are shown if there are any, else
  // coins. The button with two prices has its own texts, filled above.
  bool isGem = next.costGem > 0;
  txtCost->SetText(std::to_string(isGem ? next.costGem : next.costCoin));
  imgCostIcon->SetSprite(isGem ? CommonResources::GetSpriteCommonAtlas(spriteGem)
                               : CommonResources::LoadIconCoin(controller_->upgradeArgs.regionId));
}

// --- buying

void UpgradeDetailController::OnClickBtnUpgrade() {
  controller_->BeginPurchase();
  // Nothing is bought for a locked or full item, nor for one whose last level is still on its way.
  if (item_->state != Upgrade_State::Available) return;
  const auto& args = controller_->upgradeArgs;
  const UpgradeData& next = *item_->nextData;
  int coins = CurrencyManager::GetCoin(args.regionId);
  UpgradePurchase purchase(args.mapId, args.regionId, args.exchangeRate);
  // Missing coins are dealt with first. With 300 coins and a cost of 500, the popup names 200 as
  // missing and offers the gem price together with the 300 coins. A negative gem price means no
  // exchange, and a tip on the visible button says so.
  if (coins < next.costCoin) {
    int gems = purchase.GemPrice(next);
    if (gems < 0)
      TipText::Create(&Shown({btnUpgrade, btnUpgradeBig, btnUpgradeFree}).node(), TipDirection::Up,
                      "Upgrade/not_enough");
    else
      ConvertCoins(next.costCoin - coins, gems, coins);
  } else if (purchase.Buy(next)) {
    FinishPurchase(*item_);
  } else {
    // The coins were sufficient at this point, so a refused purchase leads to the offer of gems.
    UIUtils::OfferGems(next.costGem);
  }
}

// The purchase is not made here but in the callback, when the player accepts. Item and level are
// captured now, so that the one bought is the one the offer was made for.
void UpgradeDetailController::ConvertCoins(int missing, int gems, int coins) {
  // A claim may select another item meanwhile.
  Action<> buy{this, [this, item = item_, level = item_->nextData, gems] {
                 const auto& args = controller_->upgradeArgs;
                 if (UpgradePurchase(args.mapId, args.regionId, args.exchangeRate).Buy(*level))
                   FinishPurchase(*item);
                 else
                   UIUtils::OfferGems(gems);
               }};
  Popups::Open<UpgradeConvertController>([&](auto& offer) { offer.Init(missing, gems, coins, buy); });
}

void UpgradeDetailController::FinishPurchase(UpgradeItem& item) {
  controller_->OnUpgradeSuccess(&item);
  DataManager::Get().tutorial.SetInt("first_upgrade", 1);  // who has bought one knows how
  // A level without delivery time is there at once, and the steps below concern deliveries only.
  if (item.currentData->timeDelivery < 1) return;
  if (!TutorialMapManager::Instance().CheckCustomTut(UpgradeController::KEY_TUT_DELIVERY1))
    return EventManager::Fire(UpdateUpgradeProgress{});
  // Marked as done here, so the lesson is not begun again at the next purchase.
  DataManager::Get().tutorial.SetInt(UpgradeController::KEY_TUT_DELIVERY1, 1);
  CheckCountDown();  // the lesson makes it free
}

// Finds the button that ShowOne or ShowAdvertOffers left active. If none is, the first stands in,
// so the result is a valid reference as long as the list is not empty.
Button& UpgradeDetailController::Shown(std::initializer_list<Ref<Button>> buttons) const {
  for (const auto& button : buttons)
    if (button->node().activeSelf()) return *button;
  return **buttons.begin();
}

// --- delivery

UpgradeDelivery UpgradeDetailController::Delivery() const {
  return {controller_->upgradeArgs.mapId, *item_->currentData};
}

void UpgradeDetailController::OnCountDown() {
  // The handle is stored before the first check, because that check may find the delivery finished
  // and stop it. Checking at once also spares the player a second of old texts.
  countDown_ =
      TimerExtensions::InvokeRepeatingSafe(this, {this, &UpgradeDetailController::CheckCountDown}, 1, 1);
  CheckCountDown();
}

void UpgradeDetailController::CheckCountDown() {
  UpgradeDelivery delivery = Delivery();
  if (!delivery.IsOnItsWay()) {
    countDown_.Stop();
    return controller_->UpdateUiState(item_.Get());
  }
  // The wait begins again at each tick while this lesson is shown, before the time is read, so the
  // timer stays full.
  if (TutorialMapManager::Instance().IsShowingTut(UpgradeController::KEY_TUT_DELIVERY1)) delivery.StartOver();
  int left = delivery.SecondsLeft(), whole = item_->currentData->timeDelivery;
  UpdateSpeedUpCost();
  txtTimer->SetText(UpgradeUtils::GetDeliveryTimeFormat(left));
  // With 150 of 600 seconds left the bar is at 0.75. The casts come before the division, as whole
  // numbers would give 0 until the very end.
  imgTimerProgress->SetFill(static_cast<float>(whole - left) / static_cast<float>(whole));
  ShowAdvertOffers(left);
}

// Repeated at each tick, because the price can fall with the time left or after an advert.
void UpgradeDetailController::UpdateSpeedUpCost() {
  auto [gems, coins] = Delivery().FinishPrice();
  ShowOne(btnSpeedUp, btnSpeedUp2, btnSpeedUpFree, coins, gems);
  txtSpeedUpCoin2->SetText(std::to_string(coins));
  txtSpeedUpGem2->SetText(std::to_string(gems));
  txtSpeedUp->SetText(std::to_string(gems > 0 ? gems : coins));
  imgSpeedUp->SetSprite(gems > 0 ? CommonResources::GetSpriteCommonAtlas(spriteGem)
                                 : CommonResources::LoadIconCoin(controller_->upgradeArgs.regionId));
}

void UpgradeDetailController::ShowAdvertOffers(int secondsLeft) {
  bool isHalving = TableGlobal::Get().enableWatchAdsDouble == 1;
  bool isThere = AllAdsManager::Instance().IsCanShowRewardedVideo();
  // At most one of the three buttons is shown. With halving on and a limit of 60 seconds, 61
  // seconds left bring up the halving button and 60 the one that gets it for free. No advert ready
  // means no button.
  bool isEnding = secondsLeft <= (isHalving ? TableGlobal::Get().upgradeTimeEndWatchAdsDouble
                                            : TableGlobal::Get().upgradeTimeDecrease);
  btnGetForFree->node().SetActive(isThere && isEnding);
  btnSpeedUpAdsDouble->node().SetActive(isThere && !isEnding && isHalving);
  btnSpeedUpAds->node().SetActive(isThere && !isEnding && !isHalving);
}

void UpgradeDetailController::OnClickBtnSpeedUp() {
  auto setInteractable = [this](bool isOn) {
    for (const auto& button : {btnSpeedUp, btnSpeedUp2, btnSpeedUpFree}) button->SetInteractable(isOn);
  };
  // The buttons rest for 1.2 seconds, whether or not the payment succeeds, so quick taps do not
  // count twice.
  setInteractable(false);
  TimerExtensions::InvokeSafe(this, {this, [=] { setInteractable(true); }}, 1.2);
  int gems = Delivery().FinishPrice().gems;
  if (Delivery().Finish(controller_->upgradeArgs.regionId)) {
    // The finished delivery is shown as such first, then the claim is started.
    CheckCountDown();
    controller_->CheckClaim();
  } else if (CurrencyManager::GetGem() < gems) {
    UIUtils::OfferGems(gems);
  }
}

void UpgradeDetailController::OnClickBtnSpeedUpAds() {
  WatchAdvert(Shown({btnSpeedUpAds, btnSpeedUpAdsDouble}));
}
void UpgradeDetailController::OnClickBtnSpeedUpFree() { WatchAdvert(*btnGetForFree); }

void UpgradeDetailController::WatchAdvert(Button& button) {
  // Another item may be selected by the time the advert ends, or the screen be closed.
  RewardedAdvert::Watch(button, "UPGRADE_SPEEDUP", [this, self = Ref(this), delivery = Delivery()] {
    delivery.WatchAdSuccess();
    AchievementManager::CountWatchAds();
    ChapterManager::CountWatchAds("normal");
    if (self && item_->state == Upgrade_State::Count_Down) CheckCountDown();
  });
}

/*
 * Sells turns of the coin wheel: SpinManager keeps the day's count of turns and the last price in
 * the saved data, and SpinController is the screen that draws the slice. A tap checks the coins
 * but does not take them; the price travels with the turn through PrizeWheel, and
 * SpinManager::Charge takes it on settling. After the prize is collected, OnCollected reads the
 * price anew and brings the buttons back. A price of 0 means a free turn.
 */
#include "game/monetisation/wheels/SpinController.h"

#include "engine/data/Log.h"
#include "engine/data/Random.h"
#include "game/data/CurrencyManager.h"
#include "game/data/DailyStamp.h"
#include "game/data/DataCommon.h"
#include "game/data/DataManager.h"
#include "game/data/GameUtils.h"
#include "game/data/Whereabouts.h"
#include "game/data/tables/TableWheels.h"
#include "game/map/TutorialMapManager.h"
#include "game/ui/UIUtils.h"
#include "game/ui/messages/MessageBoxData.h"
#include "game/ui/resources/CommonResources.h"
#include "game/ui/top_bar/ShowsTopBar.h"

COMPONENT(SpinController);

static constexpr const char* kCount = "csp";
static constexpr const char* kLastPrice = "psb";
static constexpr const char* kLastTime = "tsp";

static DataCommon& Saved() { return DataManager::Get().common; }

// The table prices the first turns of a day; after those, the price builds on the last one paid.
// With prices 0 and 100 and a priceUp of 50, the third turn costs 100 + 50 * 1 = 150 and the
// fourth 150 + 50 * 2 = 250.
int SpinManager::GetPriceToSpin() {
  // Has to come before the count is read, or an earlier day's turns would still raise the price.
  CheckResetNewDay();
  const std::vector<int>& prices = TableSpinWheel::Get().price;
  int count = Saved().GetInt(kCount, 0);
  if (count < static_cast<int>(prices.size())) return prices[static_cast<size_t>(count)];
  return Saved().GetInt(kLastPrice, 0) + TableSpinWheel::Get().priceUp * (count - 1);
}

void SpinManager::SaveDataSpin(int price) {
  DailyStamp::Set(kLastTime);
  Saved().SetInt(kLastPrice, price);
  Saved().SetInt(kCount, Saved().GetInt(kCount, 0) + 1);
}

// A free turn takes no coins but still goes on to the count.
void SpinManager::Charge(int price, int restId) {
  if (price > 0)
    CurrencyManager::CostCoin(restId, price,
                              {{"change_type", "SpinWheel"}, {"level", 1}, {"location", "Map"}});
  // One that was cut off and is settled later is none of the new day's.
  if (!DailyStamp::IsNewDay(kLastTime)) SaveDataSpin(price);
}

void SpinManager::CheckResetNewDay() {
  if (!DailyStamp::IsNewDay(kLastTime)) return;
  DailyStamp::Set(kLastTime);
  Saved().SetInt(kLastPrice, 0);
  Saved().SetInt(kCount, 0);
}

// --- the screen

static int Region() { return GamePlay::Whereabouts::currentRegion; }

void SpinController::InitEvents() {
  btnSpin->AddListener({this, &SpinController::OnClickBtnSpin});
  btnSpinFree->AddListener({this, &SpinController::OnClickBtnSpin});
}

void SpinController::OnShow() {
  UIPopup::OnShow();
  std::vector<std::vector<GameRewardItem>> prizes;
  for (const ModelSpinWheel& slot : TableSpinWheel::Get().spinData) {
    prizes.push_back(slot.rewards);
    for (GameRewardItem& prize : prizes.back()) prize.region_id = Region();  // what is paid comes back there
  }
  prizeWheel->SetPrizes(std::move(prizes));
  imgCoin->SetSprite(CommonResources::LoadIconCoin(Region()));
  ShowPrice();
  ShowsTopBar::On(node(), &TopBarManager::ShowTopBarCustom,
                  TopBarConfig{.regionId = Region(), .showGem = true, .showCoin = true, .showHeart = true},
                  true);
  auto& lessons = TutorialMapManager::Instance();
  if (lessons.IsRunning()) return;
  // The first turn is made for the player, but never paid.
  if (SpinManager::GetPriceToSpin() > 0 || !lessons.CheckCustomTut("mtut_spin")) ExplainCoins();
}

// In the first restaurant there are no other coins yet.
void SpinController::ExplainCoins() {
  if (GamePlay::Whereabouts::currentRes != 1) TutorialMapManager::Instance().CheckCustomTut("mtut_spin_cb");
}

void SpinController::OnCollected() {
  ShowPrice();
  TutorialMapManager::Instance().CheckCustomTut("mtut_spin_end", {this, &SpinController::ExplainCoins});
}

void SpinController::ShowPrice() {
  int price = SpinManager::GetPriceToSpin();
  txtPrice->SetText(std::to_string(price));
  btnSpin->node().SetActive(price > 0);
  btnSpinFree->node().SetActive(price < 1);
  btnClose->node().SetActive(true);
}

void SpinController::OnClickBtnSpin() {
  if (prizeWheel->isSpining()) return;
  int price = SpinManager::GetPriceToSpin();
  if (CurrencyManager::GetCoin(Region()) < price) return TellShortOfCoins(price);
  std::vector<int> bounds;
  for (const ModelSpinWheel& slot : TableSpinWheel::Get().spinData) bounds.push_back(slot.percentTo);
  // percentTo is the highest number of a slice: with 9, 39 and 99, a draw of 9 falls on slice 0
  // and 10 on slice 1.
  int slot = PrizeWheel::IndexOf(bounds, Random::Range(0, 100));
  // Stops before anything is hidden or saved, so the player keeps coins and buttons.
  if (slot < 0) return Log::Error("the coin wheel's table does not end at 99");

  for (const auto& button : {btnSpin, btnSpinFree, Ref<Button>(btnClose.Get())})
    button->node().SetActive(false);
  // The region is saved with the turn, as the player may be elsewhere when it is settled.
  prizeWheel->Turn(slot, Random::Range(2, 4), {PaidWheel::Coins, price, Region()}, {},
                   {this, &SpinController::OnCollected});
}

// Coins of other restaurants count there only.
void SpinController::TellShortOfCoins(int price) {
  MessageBoxData box;
  box.title = "Spin/short_title";
  box.message =
      CurrencyManager::GetEnoughCoinHotelId(price) == -1 ? "Spin/short_everywhere" : "Spin/short_here";
  box.yesText = "OK";
  UIUtils::ShowMsgBox(box);
}

// Taps outside come here too, so neither way closes the screen during a turn.
void SpinController::OnClickBtnClose() {
  if (!prizeWheel->isSpining()) UIPopup::OnClickBtnClose();
}

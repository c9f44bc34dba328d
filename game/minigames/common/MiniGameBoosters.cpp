/*
 * Lets the player use boosters during a mini-game and sells more when none are left.
 * MiniGameBooster takes one away only after the run reports that it had an effect; with none owned
 * it stops the clock and opens BoosterSale, whose Close starts the clock again. The sale works on
 * row_, so Init must come before Show, and a completed purchase or video ends in Close.
 */
#include "game/minigames/common/MiniGameBoosters.h"

#include "engine/canvas/DoubleTap.h"
#include "game/core/EventManager.h"
#include "game/core/events/BalanceEvents.h"
#include "game/data/CurrencyManager.h"
#include "game/data/DataMiniGame.h"
#include "game/data/Whereabouts.h"
#include "game/goals/achievements/AchievementManager.h"
#include "game/goals/chapters/ChapterManager.h"
#include "game/minigames/common/MiniGameRun.h"
#include "game/monetisation/adverts/AllAdsManager.h"
#include "game/monetisation/adverts/RewardedAdvert.h"
#include "game/ui/UIUtils.h"
#include "game/ui/resources/CommonResources.h"
#include "game/ui/top_bar/ShowsTopBar.h"

COMPONENT(MiniGameBooster);
COMPONENT(BoosterSale);

static int Owned(BoostType type) { return DataMiniGame::GetMiniGameBoosterQuantity(type); }

// --- the button

void MiniGameBooster::OnStart() {
  node().name = ToString(booster);
  Present(GetComponent<Button>()).AddListener({this, &MiniGameBooster::OnClick});
  EventManager::Subscribe(this, &MiniGameBooster::OnBoostChange);
  Refresh();
}
void MiniGameBooster::OnBoostChange(const BoostChangeEvent&) { Refresh(); }

void MiniGameBooster::Refresh() {
  int owned = Owned(booster);
  badgeCount->SetActive(owned > 0);
  badgeAdd->SetActive(owned < 1);
  txtCount->SetText(std::to_string(owned));
}

void MiniGameBooster::OnClick() {
  MiniGameRun& run = Present(MiniGameRun::Instance());
  if (run.HasPanel() || !run.AcceptsBoosters()) return;
  if (Owned(booster) < 1) {
    run.PauseTimer();
    run.boosterSale->Init(booster);
    return run.boosterSale->Show();
  }
  // False means the booster had no effect, such as no hint to give in the card game; then nothing
  // is counted or taken.
  if (!run.UseBooster(booster, Present(GetComponent<Button>()))) return;
  DoubleTap::TakeOne();
  ChapterManager::CountBoostUseMinigame();
  AchievementManager::CountUseBoostMinigame();
  run.TakeBooster(booster);
  Refresh();
}

// --- the sale

void BoosterSale::OnStart() {
  btnBuy->AddListener({this, &BoosterSale::OnClickBtnBuy});
  btnWatchAds->AddListener({this, &BoosterSale::OnClickBtnWatchAds});
  btnClose->AddListener({this, &BoosterSale::Close});
}

void BoosterSale::Init(BoostType type) {
  const MiniGameBoostData* row = TableMiniGameBooster::Get().GetMiniGameBoostData(type);
  // A type without a table row still gets a row_ with its type set; the other fields keep their
  // defaults.
  row_ = row ? *row : MiniGameBoostData{.type = type};
  txtTitle->SetTerm(row_.name);
  txtDes->SetTerm(row_.des);
  imgIcon->SetSprite(CommonResources::GetSpriteCommonAtlas(row_.img));
  txtQuantity->SetText("x" + std::to_string(row_.quantity));
  if (txtQuantityAds) txtQuantityAds->SetText("x" + std::to_string(row_.quantity_ads));
  txtPrice->SetText(std::to_string(row_.cost));
  ShowsTopBar::On(node(), &TopBarManager::ShowTopBarGem, false);
}

void BoosterSale::OnEnable() {
  MiniGamePanel::OnEnable();
  DoubleTap::ShowPrice();
  // Checked again on each opening, since whether a video can be shown may change between two
  // sales.
  btnWatchAds->node().SetActive(AllAdsManager::Instance().IsCanShowRewardedVideo());
}

static AnalyticData Parameters(const char* changeType) {
  return {{"change_type", changeType},
          {"location", GameAnalytics::GetTrackingLocation()},
          {"hotel", GamePlay::Whereabouts::currentRes},
          {"level_format", GameAnalytics::GetLevelFormat()}};
}

void BoosterSale::Grant(int quantity, const char* changeType) {
  DataMiniGame::AddMiniGameBooster(row_.type, quantity, true, Parameters(changeType),
                                   CURRENCY_CHANGE_TYPE::PURCHASE);
}

void BoosterSale::OnClickBtnBuy() {
  // An empty pack is refused before any gems are asked for.
  if (row_.quantity < 1) return;
  // With too few gems, say 7 for a cost of 10, the player is offered gems and nothing is granted
  // or charged.
  if (CurrencyManager::GetGem() < row_.cost) return UIUtils::OfferGems(row_.cost);
  Grant(row_.quantity, "BUY_MINIGAME_BOOST");
  ChapterManager::CountMinigameBuyItemShop(row_.quantity);
  AnalyticData data = Parameters("BUY_MINIGAME_BOOST");
  data["detail"] = ToString(row_.type);
  CurrencyManager::CostGem(row_.cost, data);
  Close();
}

void BoosterSale::OnClickBtnWatchAds() {
  const BoosterAdvertNames names = Run().BoosterAdvert(row_);
  GameAnalytics::TrackEvent(names.clickEvent);
  Action<> grant(this, [this, isEarned = names.countsAsEarned] {
    // The advert can end well after the tap: if the sale is no longer shown by then, nothing is
    // granted and the clock is left alone.
    if (!IsShown()) return;
    AchievementManager::CountWatchAds();
    // Both ways add quantity_ads; only Grant sends the change type and location along and books it
    // as a purchase.
    if (isEarned)
      DataMiniGame::AddMiniGameBooster(row_.type, row_.quantity_ads);
    else
      Grant(row_.quantity_ads, "BUY_MINIGAME_BOOST_ADS");
    ChapterManager::CountMinigameBuyItemShop(row_.quantity_ads);
    Close();
  });
  RewardedAdvert::Watch(*btnWatchAds, names.place, grant);
}

void BoosterSale::Close() {
  Hide();
  Run().UnPauseTimer();
}

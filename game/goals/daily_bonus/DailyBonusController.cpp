/*
 * Runs the calendar of gifts: it shows which day is due and pays that gift, single or doubled.
 * Init reads the due day afresh and sets today_ and the buttons; it runs on showing, on pause
 * changes and around each claim. The claim button, the video button and the doubling offer all end
 * in Claim, which hands the payment and the saving of the new state to Rewards.
 */
#include "game/goals/daily_bonus/DailyBonusController.h"

#include <algorithm>

#include "engine/app/App.h"
#include "game/data/analytics/GameAnalytics.h"
#include "game/goals/achievements/AchievementManager.h"
#include "game/goals/chapters/ChapterManager.h"
#include "game/goals/daily_bonus/DailyBonusManager.h"
#include "game/monetisation/adverts/RewardedAdvert.h"
#include "game/monetisation/adverts/UIDoubleReward.h"
#include "game/ui/popups/Popups.h"
#include "game/ui/rewards/Rewards.h"

COMPONENT(DailyBonusController);

static constexpr const char* kAdvert = "DailyBonusX2";

void DailyBonusController::OnShow() {
  UIPopup::OnShow();
  node().Stretch();
  Init();
}

void DailyBonusController::InitEvents() {
  btnClaim->AddListener({this, &DailyBonusController::OnClickBtnClaim});
  btnClaimAds->AddListener({this, &DailyBonusController::OnClickBtnClaimAds});
  btnOk->AddListener({this, &UIPopup::OnClickBtnClose});
  App::onPause.Add({this, [this](bool) { Init(); }});  // the player may come back on another day
}

void DailyBonusController::Init() {
  int day = DailyBonusManager::GetDayRewards();
  const auto& rows = TableDailyBonus::Get().configDay;
  // Cleared first, so that with nothing due, or no row for the day, the id stays 0 and Claim pays
  // nothing.
  today_ = {};
  // The table and the popup may differ in length; the shorter one sets the limit.
  for (size_t i = 0; i < std::min(rows.size(), listDailyBonusItem.size()); ++i) {
    listDailyBonusItem[i]->Init(rows[i], day);
    if (rows[i].id == day) today_ = rows[i];
  }
  // A day of -1 means that nothing is due, which leaves only the button that closes.
  btnOk->node().SetActive(day == -1);
  btnClaim->node().SetActive(day != -1);
  btnClaimAds->node().SetActive(day != -1 && today_.enable_double == 1);
}

void DailyBonusController::Claim(bool isDoubled) {
  Init();  // midnight may have passed during the video
  // A copy, so that doubling leaves today_ with the plain amounts: a reward of 50 is paid as 100
  // while today_ still says 50.
  DailyBonusData gift = today_;
  if (gift.id == 0) return;
  if (isDoubled)
    for (GameRewardItem& reward : gift.rewards) reward.number *= 2;
  Rewards::Claim(gift.rewards,
                 {{"change_type", isDoubled ? "DAILY_BONUS_X2" : "DAILY_BONUS"},
                  {"detail", "day" + std::to_string(gift.id)},
                  {"location", "Map"}},
                 [day = gift.id] {
                   ChapterManager::CountDailyBonusClaimRewardMultiDays();
                   AchievementManager::CountDailyBonus();
                   ChapterManager::CountDailyBonusClaimReward(day);
                   DailyBonusManager::SaveDailyBonusState();
                 },
                 {.onClaim = {this, &UIPopup::OnClickBtnClose}});
  Init();
}

void DailyBonusController::OnClickBtnClaim() {
  Init();  // midnight may have passed since the calendar was opened
  // Days that can't be doubled are paid straight away; the others first get the offer, and its
  // answer decides which Claim runs.
  if (today_.enable_double != 1) return Claim(false);
  Popups::Open<UIDoubleReward>([this](auto& offer) {
    offer.InitData({this, [this] { Claim(true); }}, {this, [this] { Claim(false); }}, kAdvert,
                   today_.rewards);
  });
}

void DailyBonusController::OnClickBtnClaimAds() {
  RewardedAdvert::Watch(*btnClaimAds, kAdvert, {this, [this] {
                                                  AchievementManager::CountWatchAds();
                                                  Claim(true);
                                                }});
  // Stands outside the callback, so the click is tracked whether or not the video leads to a gift.
  GameAnalytics::TrackEventGamePlayOld("DailyBonusX2Click");
}

/*
 * Gives a random gift for a watched video and plays its opening. The first video is requested half
 * a second after the popup shows, later ones by clicking the box or its button. OnWatched grants
 * the gift at once; ShowGift and OnClickBtnCollect then only stage it, with the blocker active
 * while their timers run. The automatic video leaves isBoxEmpty_ false, so one more can be
 * watched; a clicked one sets it, and ShowBox then draws an open box without its button.
 */
#include "game/monetisation/adverts/UIBubbleAds.h"

#include "engine/data/Random.h"
#include "game/data/GameUtils.h"
#include "game/data/analytics/GameAnalytics.h"
#include "game/data/tables/TableAdRewards.h"
#include "game/goals/achievements/AchievementManager.h"
#include "game/monetisation/adverts/RewardedAdvert.h"
#include "game/monetisation/adverts/WatchAdsBubbleController.h"
#include "game/ui/resources/AudioManager.h"
#include "game/ui/rewards/Rewards.h"
#include "game/ui/top_bar/ShowsTopBar.h"
#include "game/ui/widgets/Bounce.h"

COMPONENT(UIBubbleAds);

void UIBubbleAds::InitEvents() {
  btnWatch->AddListener({this, &UIBubbleAds::OnClickBox});
  btnBox->AddListener({this, &UIBubbleAds::OnClickBox});
  btnCollect->AddListener({this, &UIBubbleAds::OnClickBtnCollect});
}

void UIBubbleAds::OnShow() {
  UIPopup::OnShow();
  ShowBox();
  ShowsTopBar::On(node(), &TopBarManager::ShowTopBarFull, false, -2, true, false);
  blocker->SetActive(true);
  Tween::Delay(this, 0.5f, [this] {
    blocker->SetActive(false);
    Watch({this, &UIBubbleAds::OnWatched});
  }).UseRealTime();
}

void UIBubbleAds::ShowBox() {
  imgBox->SetSprite(isBoxEmpty_ ? "gift_open" : "gift_close");
  btnWatch->node().SetActive(!isBoxEmpty_);
  btnWatchDis->SetActive(isBoxEmpty_);
  groupBox->SetActive(true);
  groupReward->SetActive(false);
  blocker->SetActive(false);
}

void UIBubbleAds::Watch(Action<> onWatched) {
  RewardedAdvert::Watch(*btnWatch, "BubbleAdsMap", std::move(onWatched));
}

void UIBubbleAds::OnClickBox() {
  if (isBoxEmpty_) return;
  GameAnalytics::TrackEvent("ClickWatchAdsBubbleMap");
  Watch({this, [this] {
           isBoxEmpty_ = true;
           OnWatched();
         }});
}

void UIBubbleAds::OnWatched() {
  const auto& gifts = TableBubbleAds::Get().rewards;
  if (gifts.empty()) return;
  // This needs Range to leave out its upper end: with 4 gifts the index runs from 0 to 3.
  const auto& gift = gifts[static_cast<size_t>(Random::Range(0, static_cast<int>(gifts.size())))];
  // Given before the animation starts, so the gift does not depend on Collect being pressed.
  GameUtils::SaveListGameRewardItem(gift, false, {{"change_type", "ClaimBubbleAds"}, {"location", "Map"}},
                                    GATrackingItemType::ADS);
  WatchAdsBubbleController::WatchAdsCountBubble();
  if (auto* bubble = WatchAdsBubbleController::Instance()) bubble->isWatchAds = true;
  AchievementManager::CountWatchAds();
  ShowGift(gift);
}

void UIBubbleAds::ShowGift(const std::vector<GameRewardItem>& gift) {
  blocker->SetActive(true);
  btnWatch->node().SetActive(false);
  AudioManager::Instance().PlayAudio(AudioConstant::Open_Small_Gift);
  Bounce(&imgBox->node(), {{1.25f, 0.5f}, {0.9f, 0.15f}, {1.1f, 0.15f}, {1, 0.1f}}).UseRealTime();
  Tween::Delay(this, 0.7f, [this] { imgBox->SetSprite("gift_open"); }).UseRealTime();
  // The gift is captured as a copy, so the timer does not rely on the caller's reference 1.3
  // seconds later.
  Tween::Delay(this, 1.3f, [=, this] {
    AudioManager::Instance().PlayButtonAudio();
    groupBox->SetActive(false);
    groupReward->SetActive(true);
    btnCollect->node().SetActive(true);
    rewards->SetUIData(gift, true);
    blocker->SetActive(false);
  }).UseRealTime();
}

void UIBubbleAds::OnClickBtnCollect() {
  rewards->FlyToTopbar();
  btnCollect->node().SetActive(false);
  blocker->SetActive(true);
  Tween::Delay(this, 0.6f, &Rewards::TellBalances).UseRealTime();
  // The box returns after the balances were told at 0.6 seconds, and isBoxEmpty_ decides whether
  // it can be opened again.
  Tween::Delay(this, 1.5f, [this] {
    rewards->ResetRewardUI();
    ShowBox();
  }).UseRealTime();
}

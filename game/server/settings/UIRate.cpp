/*
 * Two popups around the store rating: a gift that the player claims first, and the question
 * itself. Claiming puts the question in the map's queue of popups. A tap on the rate button marks
 * the player in UISupport, then goes to the store's review form, or to the store's page if that
 * form fails; the other button leads to a mail to the support.
 */
#include "game/server/settings/UIRate.h"

#include "engine/data/Log.h"
#include "engine/device/Device.h"
#include "engine/device/SocialService.h"
#include "game/core/EventManager.h"
#include "game/core/events/BalanceEvents.h"
#include "game/data/GameUtils.h"
#include "game/data/tables/TableGlobal.h"
#include "game/map/MapController.h"
#include "game/server/settings/SupportMail.h"
#include "game/server/settings/UISupport.h"
#include "game/ui/UIUtils.h"
#include "game/ui/popups/Popups.h"
#include "game/ui/rewards/EffectUtil.h"
#include "game/ui/top_bar/ShowsTopBar.h"

COMPONENT(UIRate);
COMPONENT(UIRewardRate);

// The store's page, where its own form cannot be shown.
static void OnReviewEnd(const std::string& error) {
  if (error.empty()) return;
  Log::Error("review : " + error);
  Device::OpenUrl(TableGlobal::Get().linkRateAndroid + "?id=" + Device::Info().appId);
}

static void LaunchReview() { Device::Review().Launch(OnReviewEnd); }

void UIRate::InitEvents() {
  btnRate->AddListener({this, &UIRate::OnClickRate});
  btnLater->AddListener({this, &UIRate::OnClickBtnLater});
  // Asked for while the popup is set up, so that a tap can launch the form at once. Until a good
  // answer comes hasTicket_ stays false, and OnClickRate asks again.
  Device::Review().RequestTicket({this, [this](const std::string& error) { hasTicket_ = error.empty(); }});
}

void UIRate::OnClickRate() {
  UISupport::SetKeyRate();
  GameAnalytics::TrackEvent("ClickRate");
  if (!GameUtils::HasInternet()) return UIUtils::NoInternetConnection();
  // The second request captures nothing of the popup, which closes without waiting for the answer.
  if (hasTicket_)
    LaunchReview();
  else
    Device::Review().RequestTicket(
        [](const std::string& error) { error.empty() ? LaunchReview() : OnReviewEnd(error); });
  OnClickBtnClose();
}

// Leaves the rated key alone, so CanShowRate may bring the question back after enough wins.
void UIRate::OnClickBtnLater() {
  SupportMail::WriteInsteadOfRating();
  OnClickBtnClose();
  GameAnalytics::TrackEvent("ClickRateLater");
}

void UIRewardRate::InitEvents() {
  btnClaim->AddListener({this, &UIRewardRate::OnClickBtnClaim});
  txtNumGem->SetText("x" + std::to_string(TableGlobal::Get().rewardRate.number));
}

void UIRewardRate::OnShow() {
  UIPopup::OnShow();
  ShowsTopBar::On(node(), &TopBarManager::ShowTopBarGem, false);
}

void UIRewardRate::OnClickBtnClaim() {
  btnClaim->node().SetActive(false);
  const GameRewardItem& reward = TableGlobal::Get().rewardRate;
  GameUtils::SaveGameRewardItem(reward, false, {{"change_type", "RATE"}, {"location", "Map"}},
                                GATrackingItemType::REWARD);
  UISupport::SetKeyClaimRate();
  GameAnalytics::TrackEvent("ClaimRate");
  // Without a map controller the question is not queued; the gift is saved either way.
  if (MapController* map = MapController::Instance()) {
    map->AddAutoPopup([] { Popups::Open<UIRate>(); }, AutoPopup::RateReward);
    map->SortPopupData();
  }
  // The number on the top bar follows when the gems have reached it.
  EffectUtil::CreatOneItemReward(reward, root.Get(), &txtNumGem->node(),
                                 [] { EventManager::Fire(GemChangeEvent{}); });
  Tween::Delay(this, 1.5f, {this, &UIPopup::OnClickBtnClose}).UseRealTime();
}

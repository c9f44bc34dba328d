/*
 * Pays a gift to a player who has moved up to the version that the table rewards. The check for
 * the map compares the saved version, the app's own and the table's. The popup slides a figure in
 * before it shows the claim button, and a tap on that saves the version, then the gift.
 */
#include "game/server/settings/UIRewardUpdate.h"

#include "engine/device/Device.h"
#include "game/data/DataCommon.h"
#include "game/data/DataManager.h"
#include "game/data/GameUtils.h"
#include "game/data/tables/TableUpdateVersion.h"
#include "game/map/AutoPopup.h"
#include "game/ui/popups/Popups.h"
#include "game/ui/rewards/Rewards.h"
#include "game/ui/top_bar/ShowsTopBar.h"

COMPONENT(UIRewardUpdate);

static constexpr const char* kLastVersion = "last_ver";  // that was thanked for, or needed no thanks

static const RewardUpdateVersionData& Data() { return TableUpdateVersion::Get().reward_update; }

void UIRewardUpdate::InitEvents() {
  btnClaim->AddListener({this, &UIRewardUpdate::OnClickBtnClaim});
  btnClaim->node().SetActive(false);
  rewardUi->SetUIData(Data().rewards, true);
  Vec3 place = mainChar->AnchoredPosition();
  // Starts 600 to the left of its place and slides back: from -560 to 40 if it stands at 40.
  mainChar->SetAnchoredPosition({place.x - 600, place.y, 0});
  Tween::AnchoredMoveX(mainChar.Get(), place.x, 0.5f)
      .SetEase(Ease::OutBack)
      .UseRealTime()
      .OnComplete({this, [this] { btnClaim->node().SetActive(true); }});
}

void UIRewardUpdate::OnShow() {
  UIPopup::OnShow();
  ShowsTopBar::On(node(), &TopBarManager::ShowTopBarFull, false, -2, true, false);
}

void UIRewardUpdate::OnClickBtnClaim() {
  btnClaim->SetEnabled(false);
  // Saved before the gift, so that the check finds this version thanked for.
  DataManager::Get().common.SetString(kLastVersion, Data().version);
  AnalyticData details{{"version", Data().version}, {"detail", "claim thank update version"}};
  GameAnalytics::TrackEvent("ClaimUpdateVersion", details);
  GameUtils::SaveListGameRewardItem(Data().rewards, false, details, GATrackingItemType::REWARD);
  rewardUi->FlyToTopbar();
  Tween::Delay(this, 0.5f, &Rewards::TellBalances).UseRealTime();
  Tween::Delay(this, 1.5f, {this, &UIPopup::OnClickBtnClose}).UseRealTime();
}

static Action<> CanAutoPopThankUpdateVersion() {
  DataCommon& saved = DataManager::Get().common;
  const std::string &own = Device::Info().appVersion, last = saved.GetString(kLastVersion);
  // An empty last version gets no gift. With 1.2 saved and 1.3 both installed and in the table the
  // popup opens, and 1.2 stays saved until the claim, so an unclaimed gift can be offered again.
  // With 1.4 installed and 1.3 in the table, 1.4 is saved without a gift.
  if (!last.empty() && last != Data().version && own == Data().version)
    return [] { Popups::Open<UIRewardUpdate>(); };
  if (last != own) saved.SetString(kLastVersion, own);
  return {};
}
MAP_ARRIVAL(AutoPopup::ThankUpdateVersion, CanAutoPopThankUpdateVersion);

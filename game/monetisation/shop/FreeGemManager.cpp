/*
 * Gives out the free gems and keeps their cooldown as a single saved time, the moment when the
 * next ones are ready. Claim moves that time forward, GetTimeLeft measures the way to it, and
 * CheckPushNotification schedules a local notification for it.
 */
#include "game/monetisation/shop/FreeGemManager.h"

#include "game/core/DateTimeUtils.h"
#include "game/core/EventManager.h"
#include "game/core/TimeUtils.h"
#include "game/core/device/LocalNotificationManager.h"
#include "game/core/events/GoalEvents.h"
#include "game/core/text/I18nExtension.h"
#include "game/data/DataCommon.h"
#include "game/data/DataManager.h"
#include "game/data/analytics/GameAnalytics.h"
#include "game/data/tables/TableAdRewards.h"
#include "game/map/MapButton.h"
#include "game/ui/rewards/Rewards.h"

static DataCommon& Saved() { return DataManager::Get().common; }

int FreeGemManager::GetTimeLeft() {
  return TimeUtils::SecondsLeft(Saved().TimeFreeGemShop(), TableFreeGem::Get().cooldown);
}

void FreeGemManager::Claim() {
  // Asked again at the claim itself, so a second tap or a stale button gives nothing while the
  // time runs.
  if (!CanShowShopNotiIcon()) return;
  const TableFreeGem& table = TableFreeGem::Get();
  AnalyticData data{{"detail", "Claim Free Gem in Shop"}, {"change_type", "FREE_GEM_IN_SHOP"}};
  // The callback captures by reference, so it may only run while Claim is still on the stack.
  Rewards::Claim(table.reward, data, [&] {
    // What is saved is the end of the wait, not its start: a claim at 10:00 with a cooldown of
    // 7200 saves 12:00.
    Saved().SetTimeFreeGemShop(
        DateTimeUtils::GetStringFormatExact(TimeUtils::GetTimeAntiCheat().AddSeconds(table.cooldown)));
  });
  GameAnalytics::TrackEvent("ClaimFreeGemInShop", data);
  // Comes after the claim, because listeners such as FreeGemCooldown ask for the time left as soon
  // as they hear of it.
  EventManager::Fire(ClaimFreeGemInShop{});
  MapButton::RefreshAll();
}

void FreeGemManager::CheckPushNotification() {
  DateTime ready;
  // Without a readable time none were claimed, and with a past one they are ready already; neither
  // leaves anything to announce.
  if (!DateTimeUtils::TryParseExact(Saved().TimeFreeGemShop(), ready) || ready <= DateTime::Now()) return;
  // The difference is in milliseconds: 90,000 becomes 90 seconds.
  double seconds = static_cast<double>(ready - DateTime::Now()) / 1000;
  LocalNotificationManager::SendNotification(
      seconds, I18nExtension::GetTextI18n("Notification/free_gem_push_noti_content"), 6000,
      I18nExtension::GetTextI18n("Notification/free_gem_push_noti_title"), "layout_noti_free_gem");
}

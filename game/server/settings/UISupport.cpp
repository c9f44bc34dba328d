/*
 * Keeps the saved counters and marks that decide when the map brings up the rating question, or
 * the gift before it. CountPlayRate adds wins once the feature is unlocked, and CanShowRate
 * compares them with a threshold that depends on how often the player was asked. Opening the
 * question from the map raises that number and sets the wins back to zero.
 */
#include "game/server/settings/UISupport.h"

#include <algorithm>

#include "game/data/DataCommon.h"
#include "game/data/DataManager.h"
#include "game/data/GameUtils.h"
#include "game/data/tables/TableGlobal.h"
#include "game/map/AutoPopup.h"
#include "game/server/settings/UIRate.h"
#include "game/ui/popups/Popups.h"

static constexpr const char* kRated = "rate";
static constexpr const char* kTimesAsked = "show_rate";
static constexpr const char* kWins = "play_rate";  // since it was asked last
static constexpr const char* kGiftClaimed = "claim_rate";
static constexpr const char* kFanpageGift = "claim_like_fanpage";

static DataCommon& Saved() { return DataManager::Get().common; }
static bool IsUnlocked() { return GameUtils::IsFeatureUnlocked(TableGlobal::Get().unlockRate); }

bool UISupport::CanShowRate() {
  const std::vector<int>& wins = TableGlobal::Get().countShowRate;
  if (Saved().GetInt(kRated) == 1 || wins.empty()) return false;
  size_t asked = static_cast<size_t>(std::max(0, Saved().GetInt(kTimesAsked)));
  // The last entry serves for later times too: with {3, 5, 10} the first question needs 3 wins,
  // the second 5, the third and any after it 10. An empty list has returned above; here size() - 1
  // would wrap round.
  return Saved().GetInt(kWins) >= wins[std::min(asked, wins.size() - 1)];
}

bool UISupport::CanAutoShowRateReward() { return IsUnlocked() && Saved().GetInt(kGiftClaimed) != 1; }

void UISupport::CountPlayRate() {
  if (IsUnlocked() && Saved().GetInt(kRated) != 1) Saved().SetInt(kWins, Saved().GetInt(kWins) + 1);
}

void UISupport::CountShowRate() { Saved().SetInt(kTimesAsked, Saved().GetInt(kTimesAsked) + 1); }
void UISupport::ResetCountPlayRate() { Saved().SetInt(kWins, 0); }
void UISupport::SetKeyRate() { Saved().SetInt(kRated, 1); }
void UISupport::SetKeyClaimRate() { Saved().SetInt(kGiftClaimed, 1); }
void UISupport::SetKeyClaimedFanpage() { Saved().SetInt(kFanpageGift, 1); }

// --- on the map

static Action<> CanAutoPopRate() {
  // An empty action means that there is nothing to show. The counters change when the other action
  // runs, not when this check is made.
  if (!UISupport::CanShowRate()) return {};
  return [] {
    UISupport::CountShowRate();
    Popups::Open<UIRate>();
    UISupport::ResetCountPlayRate();
  };
}
MAP_ARRIVAL(AutoPopup::Rate, CanAutoPopRate);

static Action<> CanAutoPopRewardRate() {
  if (!UISupport::CanAutoShowRateReward()) return {};
  return [] { Popups::Open<UIRewardRate>(); };
}
MAP_ARRIVAL(AutoPopup::RewardRate, CanAutoPopRewardRate);

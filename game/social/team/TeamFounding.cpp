#include "game/social/team/TeamFounding.h"

#include "game/core/EventManager.h"
#include "game/core/events/BalanceEvents.h"
#include "game/data/CurrencyManager.h"
#include "game/data/DataCommon.h"
#include "game/data/DataLoginUtils.h"
#include "game/data/DataManager.h"
#include "game/data/OfPlayer.h"
#include "game/data/analytics/GameAnalytics.h"
#include "game/data/tables/TableSocial.h"
#include "game/social/APITeamManager.h"
#include "game/social/SocialManager.h"

namespace Social {

static constexpr const char* kHeld = "team_held";
static bool isAsking = false;  // a request is on its way: its answer says whether the price is paid
OF_PLAYER(isAsking);

static DataCommon& Saved() { return DataManager::Get().common; }

int TeamFounding::Held() { return Saved().GetInt(kHeld); }

void TeamFounding::Begin() {
  isAsking = true;
  if (Held() > 0) return;  // for an earlier request, whose answer is still to come
  int price = SocialManager::TableConfigs->coinToCreateTeam;
  Saved().SetInt(kHeld, price);
  DataManager::Get().CostGem(price);
}

static int GiveBack() {
  int price = TeamFounding::Held();
  Saved().SetInt(kHeld, 0);
  DataManager::Get().AddGem(price);
  return price;
}

// Only now is it spent, for all that counts and shows it.
static void Pay() {
  int price = GiveBack();
  if (price <= 0) return;
  CurrencyManager::CostGem(price, {{GameAnalytics::track_change_type, "CREATE_TEAM"},
                                   {GameAnalytics::track_location, GameAnalytics::GetTrackingLocation()},
                                   {GameAnalytics::track_detail, "CREATE_TEAM_COST_GEM"}});
}

void TeamFounding::End(bool isFounded) {
  isAsking = false;
  if (isFounded) Pay();
}

bool TeamFounding::IsMyTeam() {
  const auto& team = APITeamManager::myTeamData;
  return team && team->team_info.leader_id == DataLoginUtils::SyncUserId();
}

void TeamFounding::Settle() {
  if (isAsking || Held() == 0) return;
  if (IsMyTeam()) return Pay();
  GiveBack();
  EventManager::Fire(GemChangeEvent{});
}

}  // namespace Social

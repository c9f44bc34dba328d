#include "game/social/team/TeamFounding.h"

#include "game/core/device/GameAnalytics.h"
#include "game/data/CurrencyManager.h"
#include "game/data/DataCommon.h"
#include "game/data/DataManager.h"
#include "game/data/OfPlayer.h"
#include "game/data/tables/TableSocial.h"
#include "game/server/account/DataLoginUtils.h"
#include "game/social/APITeamManager.h"
#include "game/social/SocialManager.h"

namespace Social {

static constexpr const char* kOwed = "team_owed";
static bool isAsking = false;  // then the answer to the request itself decides
OF_PLAYER(isAsking);

static DataCommon& Saved() { return DataManager::Get().common; }

void TeamFounding::Begin() {
  Saved().SetInt(kOwed, SocialManager::TableConfigs->coinToCreateTeam);
  isAsking = true;
}

static void Pay() {
  int price = Saved().GetInt(kOwed);
  if (price <= 0) return;
  Saved().SetInt(kOwed, 0);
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
  if (isAsking || Saved().GetInt(kOwed) == 0) return;
  IsMyTeam() ? Pay() : Saved().SetInt(kOwed, 0);
}

}  // namespace Social

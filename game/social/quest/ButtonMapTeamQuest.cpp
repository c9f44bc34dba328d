#include "game/social/quest/ButtonMapTeamQuest.h"

#include "game/core/EventManager.h"
#include "game/data/analytics/GameAnalytics.h"
#include "game/server/account/APIServerManager.h"
#include "game/social/APITeamQuestManager.h"
#include "game/social/SocialManager.h"
#include "game/social/TeamQuestManager.h"
#include "game/social/quest/UITeamQuest.h"
#include "game/social/quest/UITeamQuestIntro.h"
#include "game/ui/popups/Popups.h"

namespace Social {

COMPONENT(ButtonMapTeamQuest);

// Not when it starts: without an event it is not shown, and never would.
void ButtonMapTeamQuest::OnCreate() {
  SingletonOnce::OnCreate();
  EventManager::Subscribe(this, &ButtonMapTeamQuest::OnScore);
  if (!APIServerManager::Instance().IsLoggedIn()) return;  // the login asks for both
  // Whoever leaves the game open for days meets the next event too.
  if (APITeamQuestManager::GetTimeShowEvent() < 1) APITeamQuestManager::GetEventData();
  APITeamQuestManager::GetListWaitingClaim();
}

bool ButtonMapTeamQuest::CanShow() { return TeamQuestManager::CanShowEventIcon(); }
int ButtonMapTeamQuest::SecondsLeft() { return APITeamQuestManager::GetEventTimeLeft(); }
bool ButtonMapTeamQuest::HasNews() { return TeamQuestManager::CanShownNotiPendingClaim(); }

void ButtonMapTeamQuest::Open() {
  bool isInTeam = SocialManager::IsJoinTeam();
  isInTeam ? Popups::Open<UITeamQuest>() : Popups::Open<UITeamQuestIntro>();
  GameAnalytics::TrackEvent(isInTeam ? "OnClickBtnTeamQuest_InTeam" : "OnClickBtnTeamQuest_NoTeam");
}

}  // namespace Social

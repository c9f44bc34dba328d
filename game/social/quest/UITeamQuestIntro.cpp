/*
 * Leads the player to the team quests from two places, an intro popup and a module that shows the
 * team. Both depend on whether there is a team: the popup looks once, when its events are set up,
 * the module each time it is enabled. The popup asks SocialManager, the module reads the team that
 * APITeamManager holds.
 */
#include "game/social/quest/UITeamQuestIntro.h"

#include "game/data/tables/TableSocial.h"
#include "game/social/APITeamManager.h"
#include "game/social/OthersText.h"
#include "game/social/SocialButton.h"
#include "game/social/SocialManager.h"
#include "game/social/TeamQuestManager.h"
#include "game/social/UISocial.h"
#include "game/social/quest/UITeamQuest.h"
#include "game/ui/popups/Popups.h"

namespace Social {

COMPONENT(UITeamQuestIntro);
COMPONENT(TeamQuestModule);

void UITeamQuestIntro::InitEvents() {
  btnPlay->AddListener({this, &UITeamQuestIntro::OnClickBtnPlay});
  btnJoin->AddListener({this, &UITeamQuestIntro::OnClickBtnJoin});
  bool isInTeam = SocialManager::IsJoinTeam();
  txtIntroContent->SetTerm(isInTeam ? "Social/txt_intro_in_team_content"
                                    : "Social/txt_intro_no_team_content");
  btnPlay->node().SetActive(isInTeam);
  btnJoin->node().SetActive(!isInTeam);
}

void UITeamQuestIntro::OnClickBtnPlay() {
  // The event may end while the popup is open, so the time is looked at on the tap. The popup
  // stays open then.
  if (!TeamQuestManager::HasTimeEvent()) return SocialManager::ShowErrorNotice("Social/txt_event_end");
  Popups::Open<UITeamQuest>();
  OnClickBtnClose();
}

void UITeamQuestIntro::OnClickBtnJoin() {
  if (!SocialButton::Instance()) return;
  SocialButton::Instance()->OnClickBtnSocial();
  OnClickBtnClose();
}

void TeamQuestModule::OnCreate() { btnPlay->AddListener({this, &TeamQuestModule::OnClickBtnPlay}); }

void TeamQuestModule::OnEnable() {
  const auto& team = APITeamManager::myTeamData;
  noTeamPanel->SetActive(!team);
  teamMemberLeaderboard->SetActive(team != nullptr);
  // All that follows reads the team, which is null for a player without one.
  if (!team) return;
  teamBadgeItem->SetTeamBadge(team->team_info);
  txtTeamName->SetText(OthersText(team->team_info.name));
  // With 12 members and a maxMember of 30 this reads "12/30".
  txtMember->SetText(std::to_string(team->team_info.member) + "/" +
                     std::to_string(SocialManager::TableConfigs->maxMember));
}

void TeamQuestModule::OnClickBtnPlay() {
  if (UISocial::Instance()) UISocial::Instance()->ClosePopup();
  Popups::Open<UITeamQuest>();
}

}  // namespace Social

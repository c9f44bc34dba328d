/*
 * Opens the popups about a team. The player's own normally comes straight from
 * APITeamManager::myTeamData, while another is asked for first and its popup opens only on
 * success. OpenMyTeam and EditMyTeam do nothing while there is no own team.
 */
#include "game/social/team/TeamScreens.h"

#include "game/social/APITeamManager.h"
#include "game/social/SocialManager.h"
#include "game/social/team/UITeamAbout.h"
#include "game/social/team/UITeamEdit.h"
#include "game/social/team/UITeamMeAbout.h"
#include "game/ui/popups/Foreground.h"
#include "game/ui/popups/Popups.h"

namespace Social {

void TeamScreens::OpenTeam(int teamId, bool tellFailure, bool canJoin) {
  const auto& mine = APITeamManager::myTeamData;
  // Without canJoin even the player's own team takes the request below, and opens with all buttons
  // hidden.
  if (canJoin && mine && mine->team_info.team_id == teamId) return OpenMyTeam();
  APITeamManager::GetTeamInfo(
      teamId,
      [=] {
        // It may have taken so long that the player has gone on.
        if (Foreground::Has(Foreground::Loading | Foreground::Elsewhere)) return;
        Popups::Open<UITeamAbout>([=](UITeamAbout& popup) {
          if (!canJoin) popup.HideAllButtons();
        });
      },
      [=] {
        if (tellFailure) SocialManager::ShowErrorNotice("Social/get_team_info_failed");
      });
}

void TeamScreens::OpenMyTeam() {
  if (!APITeamManager::myTeamData) return;
  Popups::Open<UITeamMeAbout>([](UITeamMeAbout& popup) { popup.InitUI(APITeamManager::myTeamData); });
}

void TeamScreens::EditMyTeam() {
  if (!APITeamManager::myTeamData) return;
  Popups::Open<UITeamEdit>([](UITeamEdit& popup) { popup.InitUI(APITeamManager::myTeamData); });
}

}  // namespace Social

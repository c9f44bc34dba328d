/*
 * Fills a team's row for lists with or without join buttons. The listeners are set once in
 * OnCreate and read teamId_ on the tap, so Init can give the row to another team without setting
 * them anew.
 */
#include "game/social/team/TeamItem.h"

#include "game/data/tables/TableSocial.h"
#include "game/social/SocialManager.h"
#include "game/social/team/TeamScreens.h"

namespace Social {

COMPONENT(TeamItem);
COMPONENT(TeamItemRating);

void TeamItem::OnCreate() {
  PersonRow::OnCreate();
  // Either way the player first sees what team it is.
  btnInfo->AddListener({this, [this] { TeamScreens::OpenTeam(teamId_); }});
  if (btnJoin) btnJoin->AddListener({this, [this] { TeamScreens::OpenTeam(teamId_); }});
  if (btnJoinDis)
    btnJoinDis->AddListener([] { SocialManager::ShowErrorNotice("Social/join_team_error_same_team"); });
}

void TeamItem::Init(const TeamData& data) {
  teamId_ = data.team_id;
  ShowTeam(data);
  txtNumMember->SetText(std::to_string(data.member) + "/" +
                        std::to_string(SocialManager::TableConfigs->maxMember));
  // The two take turns: the player's own team gets btnJoinDis, whose tap only shows a notice.
  if (btnJoin) btnJoin->node().SetActive(!isMe());
  if (btnJoinDis) btnJoinDis->node().SetActive(isMe());
}

void TeamItemRating::InitUI(const TeamData& data, int rank) {
  Init(data);
  ShowPlace(rank);
  ShowScore(data.score);
}

}  // namespace Social

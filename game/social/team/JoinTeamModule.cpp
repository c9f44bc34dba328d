/*
 * Asks for suggested teams and shows the list, a note that there are none, or a panel that repeats
 * the request after a failure. Asking and showing are apart: GetListSuggestTeam only sends, and
 * OnGetSuggestTeam reads the shared list in APITeamManager when the event arrives.
 */
#include "game/social/team/JoinTeamModule.h"

#include "game/core/EventManager.h"
#include "game/data/DataCommon.h"
#include "game/data/DataLoginUtils.h"
#include "game/data/DataManager.h"
#include "game/data/GameUtils.h"
#include "game/social/APITeamManager.h"
#include "game/social/team/TeamItem.h"
#include "game/social/team/UITeamSearch.h"
#include "game/ui/UIUtils.h"
#include "game/ui/popups/Popups.h"

namespace Social {

COMPONENT(JoinTeamModule);

void JoinTeamModule::OnStart() {
  btnSearch->AddListener([] { Popups::Open<TeamSearch::UITeamSearch>(); });
  btnRefresh->AddListener({this, &JoinTeamModule::OnClickBtnRefresh});
  // Subscribed before the first request, so that the event is heard even if it comes within that
  // call.
  EventManager::Subscribe(this, &JoinTeamModule::OnGetSuggestTeam);
  Show(nullptr);
  GetListSuggestTeam();
}

// Null matches neither node and so hides both. The error panel is hidden in any case, so a failure
// has to call this first and show the panel afterwards.
void JoinTeamModule::Show(const Ref<Node>& panel) {
  for (const Ref<Node>& each : {Ref<Node>(&scrollView->node()), noSuggestTeam})
    each->SetActive(each == panel);
  fetchingDataErrorPanel->Hide();
}

void JoinTeamModule::GetListSuggestTeam() {
  APITeamManager::GetSuggestTeam(DataManager::Get().common.TotalLevelsPlayed(),
                                 DataLoginUtils::PlayerCountryCode());
}

void JoinTeamModule::OnGetSuggestTeam(OnGetSuggestTeamEvent event) {
  if (!event.isSuccess) {
    Show(nullptr);
    return fetchingDataErrorPanel->Show({this, &JoinTeamModule::GetListSuggestTeam});
  }
  const auto& teams = APITeamManager::listSuggestTeam;
  Show(teams.empty() ? noSuggestTeam : Ref<Node>(&scrollView->node()));
  scrollView->Fill("team_item", teams, &TeamItem::Init);
}

void JoinTeamModule::OnClickBtnRefresh() {
  // Without this the list that is already there would be shown again, and no new one fetched.
  if (GameUtils::HasInternet())
    APITeamManager::listSuggestTeam.clear();
  else
    UIUtils::NoInternetConnection();
  // Without a connection the list was kept, and the request is made all the same.
  GetListSuggestTeam();
}

}  // namespace Social

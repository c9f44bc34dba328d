#pragma once

#include "engine/canvas/Button.h"
#include "engine/canvas/ListView.h"
#include "game/core/events/TeamEvents.h"
#include "game/ui/widgets/FetchPanel.h"

namespace Social {

// The tab on which a player without a team finds one.
class JoinTeamModule : public Component {
 public:
  Ref<ListView> scrollView;
  Ref<Button> btnSearch, btnRefresh;
  Ref<FetchPanel> fetchingDataErrorPanel;
  Ref<Node> noSuggestTeam;

  void OnStart() override;
  void GetListSuggestTeam();

  FIELDS(JoinTeamModule, scrollView, btnSearch, btnRefresh, fetchingDataErrorPanel, noSuggestTeam)

 private:
  void OnGetSuggestTeam(OnGetSuggestTeamEvent event);
  void OnClickBtnRefresh();
  void Show(const Ref<Node>& panel);
};

}  // namespace Social

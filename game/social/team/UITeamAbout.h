#pragma once

#include <memory>

#include "engine/canvas/ListView.h"
#include "game/core/events/TeamEvents.h"
#include "game/social/team/TeamDetailsPanel.h"
#include "game/ui/popups/UIConstants.h"
#include "game/ui/popups/UIPopup.h"

namespace Social {

// The team that the team service has looked up last, and the ways into it.
class UITeamAbout : public UIPopup {
 public:
  static constexpr const char* Path = UIConstants::UITeamAbout;

  Ref<ListView> scrollView;
  Ref<Button> btnJoin, btnRequestToJoin, btnCancel;
  Ref<TeamDetailsPanel> teamDetailsPanel;

  void OnStart() override;
  void HideAllButtons() { showAllButtons_ = false; }

  FIELDS(UITeamAbout, scrollView, btnJoin, btnRequestToJoin, btnCancel, teamDetailsPanel)

 private:
  Node* OnGetItemByIndex(int index);
  void ShowButton(const Ref<Button>& button);
  void CheckShowCancelRequestButton();
  bool CanEnter() const;  // and says so if not
  void OnClickBtnJoin();
  void OnClickBtnRequestToJoin();
  void OnClickBtnCancelRequest();
  void OnJoined(OnJoinTeamEvent event);
  void OnLeft(OnLeaveTeamEvent event);

  std::shared_ptr<TeamInfoData> teamInfoData_;
  bool showAllButtons_ = true;
};

}  // namespace Social

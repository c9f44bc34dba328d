#pragma once

#include <memory>

#include "game/core/events/TeamEvents.h"
#include "game/social/team/TeamForm.h"
#include "game/ui/popups/UIConstants.h"
#include "game/ui/popups/UIPopup.h"

namespace Social {

// The leader changes the team.
class UITeamEdit : public UIPopup {
 public:
  static constexpr const char* Path = UIConstants::UITeamEdit;

  Ref<TeamForm> form;
  Ref<Button> btnSave, btnSaveDis;

  // The player's own team, as the team service holds it.
  void InitUI(const std::shared_ptr<TeamInfoData>& team);
  void InitEvents() override;
  void OnDestroy() override;

  FIELDS(UITeamEdit, form, btnSave, btnSaveDis)

 private:
  void OnChecked();
  void OnClickBtnSave();
  void OnClickBtnSaveDis();
  void OnEdited(OnEditTeamEvent event);

  std::shared_ptr<TeamInfoData> team_;
  TeamAvatarData avatar_;  // the team's record has the old one until the server has this
};

}  // namespace Social

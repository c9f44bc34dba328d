/*
 * Lets the player change the team's name, description and emblem in a TeamForm. InitUI fills the
 * form from the team's record, each check of the name switches the save buttons, and saving sends
 * what the form reads to the team service. The edit event then closes the popup or tells of the
 * refusal.
 */
#include "game/social/team/UITeamEdit.h"

#include "game/core/EventManager.h"
#include "game/social/APITeamManager.h"
#include "game/social/SocialManager.h"
#include "game/social/emblem/TeamAvatarManager.h"

namespace Social {

COMPONENT(UITeamEdit);

void UITeamEdit::InitUI(const std::shared_ptr<TeamInfoData>& team) {
  team_ = team;
  // Without a team the form stays unfilled, and OnClickBtnSave refuses.
  if (!team) return;
  const TeamData& data = team->team_info;
  TeamAvatarManager::SetTeamEmblemData(data);
  form->inputTeamName->SetText(data.name);
  form->inputTeamDesc->SetText(data.description);
  // The form gets the address of this copy, so the copy must be filled first and must outlive the
  // form's use of it.
  avatar_ = data.avatar;
  form->Begin(&avatar_, data.league);
  // Sets the save buttons for the name just filled in, before anything is typed.
  OnChecked();
}

void UITeamEdit::InitEvents() {
  btnSave->AddListener({this, &UITeamEdit::OnClickBtnSave});
  btnSaveDis->AddListener({this, &UITeamEdit::OnClickBtnSaveDis});
  form->inputTeamName->onChecked.Add({this, &UITeamEdit::OnChecked});
  EventManager::Subscribe(this, &UITeamEdit::OnEdited);
}

void UITeamEdit::OnDestroy() {
  // Goes first, while avatar_, whose address the form was given, still exists.
  if (form) form->End();
  UIPopup::OnDestroy();
}

void UITeamEdit::OnChecked() {
  bool isValid = form->inputTeamName->IsValidName();
  // Two buttons share the place, so that the greyed one can still be tapped and tell what is
  // missing.
  btnSave->node().SetActive(isValid);
  btnSaveDis->node().SetActive(!isValid);
}

void UITeamEdit::OnClickBtnSave() {
  // Removed from the team meanwhile, or even in another one.
  const auto& mine = APITeamManager::myTeamData;
  // If the popup was opened for team 7 and the player is in team 9 by now, saving would otherwise
  // reach the wrong team.
  if (!team_ || !mine || mine->team_info.team_id != team_->team_info.team_id)
    return SocialManager::ShowErrorNotice("Social/edit_team_failed");
  if (form->CheckLetters(team_->team_info)) APITeamManager::EditTeam(form->Read());
}

void UITeamEdit::OnClickBtnSaveDis() {
  form->inputTeamName->TellWhatIsMissing("Social/create_team_no_input_team_name",
                                         "Social/create_team_min_length_team_name");
}

void UITeamEdit::OnEdited(OnEditTeamEvent event) {
  // After a refusal the popup stays open with what was typed.
  event.isSuccess ? OnClickBtnClose() : SocialManager::ShowRefusal("Social/edit_team_failed");
}

}  // namespace Social

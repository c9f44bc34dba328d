/*
 * Lets the player fill in a new team and shows one of two create buttons, by whether the name is
 * valid. A tap on the one for a valid name goes through letters, connection and gems in turn, and
 * the first that fails ends it; only then is the form sent.
 */
#include "game/social/team/CreateTeamModule.h"

#include "game/data/CurrencyManager.h"
#include "game/data/GameUtils.h"
#include "game/data/tables/TableSocial.h"
#include "game/social/APITeamManager.h"
#include "game/social/SocialManager.h"
#include "game/social/emblem/TeamAvatarManager.h"
#include "game/social/team/TeamFounding.h"
#include "game/ui/UIUtils.h"

namespace Social {

COMPONENT(CreateTeamModule);

static int Price() { return SocialManager::TableConfigs->coinToCreateTeam; }

void CreateTeamModule::OnStart() {
  btnCreate->AddListener({this, &CreateTeamModule::OnClickBtnCreate});
  btnCreateDis->AddListener({this, &CreateTeamModule::OnClickBtnCreateDis});
  for (const Ref<Text>& label : {coinsToCreate, coinsToCreateDis}) label->SetText(std::to_string(Price()));
  // Reset before the copy, so that the form doesn't begin with an emblem left from an earlier
  // edit. The form gets the address of avatarData_, not a copy of its own.
  TeamAvatarManager::ResetTeamEmblemData();
  TeamAvatarManager::CopyTo(avatarData_);
  form->Begin(&avatarData_, 0);
  form->inputTeamName->onChecked.Add({this, &CreateTeamModule::OnChecked});
  // Called by hand once, so that the buttons are right before anything is typed.
  OnChecked();
}

void CreateTeamModule::OnDestroy() {
  if (form) form->End();
}

void CreateTeamModule::OnChecked() {
  bool isValid = form->inputTeamName->IsValidName();
  btnCreate->node().SetActive(isValid);
  btnCreateDis->node().SetActive(!isValid);
}

void CreateTeamModule::OnClickBtnCreateDis() {
  form->inputTeamName->TellWhatIsMissing("Social/create_team_no_input_team_name",
                                         "Social/create_team_min_length_team_name");
}

void CreateTeamModule::OnClickBtnCreate() {
  if (!form->CheckLetters()) return;
  if (!GameUtils::HasInternet()) return UIUtils::NoInternetConnection();
  // What TeamFounding holds counts towards the price: at 100, with 60 gems and 10 held, 30 are
  // missing and the purchase is opened for 30.
  int missing = Price() - CurrencyManager::GetGem() - TeamFounding::Held();
  if (missing > 0) return UIUtils::OpenSmallIAP(missing);
  APITeamManager::CreateTeam(form->Read());
}

}  // namespace Social

#pragma once

#include "game/social/team/TeamForm.h"

namespace Social {

// The tab on which a player founds a team. The gems are taken once the server has made it.
class CreateTeamModule : public Component {
 public:
  Ref<TeamForm> form;
  Ref<Button> btnCreate, btnCreateDis;
  Ref<Text> coinsToCreate, coinsToCreateDis;

  void OnStart() override;
  void OnDestroy() override;

  FIELDS(CreateTeamModule, form, btnCreate, btnCreateDis, coinsToCreate, coinsToCreateDis)

 private:
  void OnChecked();
  void OnClickBtnCreate();
  void OnClickBtnCreateDis();

  TeamAvatarData avatarData_;
};

}  // namespace Social

#pragma once

#include "engine/canvas/Button.h"
#include "engine/canvas/Text.h"
#include "game/core/events/TeamScoreEvents.h"
#include "game/social/emblem/TeamBadgeItem.h"
#include "game/social/team/TeamTextField.h"

namespace Social {

// Who may join: everybody, or who is let in.
class TeamTypeSelection : public Component {
 public:
  Ref<Text> txtPublic, txtPrivate;
  Ref<Button> btnNext, btnBack;
  TeamType teamType{};

  void OnCreate() override;
  void InitUI();  // as the emblem's state has it
  void OnClickBtnSelect();

  FIELDS(TeamTypeSelection, txtPublic, txtPrivate, btnNext, btnBack)

 private:
  void Show();
};

// How many levels a player must have won to join: never more than the player who decides it.
class RequiredLevelSelection : public Component {
 public:
  Ref<Text> txtRequiredLevel;
  Ref<Button> btnNext, btnBack;
  int requiredLevelStep = 5, levelRequired = 0, levelUnlock = 0, maxLevelRequired = 0;

  void OnCreate() override;
  void InitUI();
  void OnClickBtnNext();
  void OnClickBtnBack();

  FIELDS(RequiredLevelSelection, txtRequiredLevel, btnNext, btnBack)

 private:
  void Show(int level);
};

// What can be said of a team: for a new one, and to change one's own.
class TeamForm : public Component {
 public:
  Ref<TeamTypeSelection> teamTypeSelection;
  Ref<RequiredLevelSelection> requiredLevelSelection;
  Ref<TeamTextField> inputTeamName, inputTeamDesc;
  Ref<Button> btnChangeEmblem;
  Ref<TeamBadgeItem> teamBadgeItem;

  void OnCreate() override;
  // Shows the emblem's state; what the editor changes goes into the emblem given.
  void Begin(TeamAvatarData* avatar, int league);
  void End() { avatar_ = nullptr; }
  // False if a text has letters that the game can't draw, which is said. Those of the team as it was may
  // stay.
  bool CheckLetters(const TeamData& before = {}) const;
  CreateTeamData Read() const;

  FIELDS(TeamForm, teamTypeSelection, requiredLevelSelection, inputTeamName, inputTeamDesc, btnChangeEmblem,
         teamBadgeItem)

 private:
  void OnEmblem(OnTeamEmblemDataFilled);

  TeamAvatarData* avatar_ = nullptr;  // its owner ends the form before it goes
  int league_ = 0;
};

}  // namespace Social

/*
 * Gathers the settings of a team from two selectors, two text fields and an emblem. Begin loads
 * the selectors from TeamAvatarManager and keeps a pointer to the caller's emblem; until End, each
 * emblem event is written into it and redraws the badge. Read makes no checks of its own, so
 * CheckLetters has to be called before its result is used.
 */
#include "game/social/team/TeamForm.h"

#include <algorithm>

#include "game/core/EventManager.h"
#include "game/data/DataCommon.h"
#include "game/data/DataManager.h"
#include "game/data/tables/TableGlobal.h"
#include "game/data/tables/TableSocial.h"
#include "game/social/OthersText.h"
#include "game/social/SocialManager.h"
#include "game/social/emblem/TeamAvatarManager.h"
#include "game/social/emblem/UITeamEmblem.h"
#include "game/ui/messages/TipText.h"
#include "game/ui/popups/Popups.h"

namespace Social {

COMPONENT(TeamTypeSelection);
COMPONENT(RequiredLevelSelection);
COMPONENT(TeamForm);

// --- who may join

void TeamTypeSelection::OnCreate() {
  btnNext->AddListener({this, &TeamTypeSelection::OnClickBtnSelect});
  btnBack->AddListener({this, &TeamTypeSelection::OnClickBtnSelect});
}

void TeamTypeSelection::InitUI() {
  teamType = TeamAvatarManager::teamType;
  Show();
}

// There are just two types to switch between, so both arrows share this.
void TeamTypeSelection::OnClickBtnSelect() {
  teamType = teamType == TeamType::Public ? TeamType::Private : TeamType::Public;
  Show();
}

void TeamTypeSelection::Show() {
  txtPublic->node().SetActive(teamType == TeamType::Public);
  txtPrivate->node().SetActive(teamType != TeamType::Public);
}

void RequiredLevelSelection::OnCreate() {
  btnNext->AddListener({this, &RequiredLevelSelection::OnClickBtnNext});
  btnBack->AddListener({this, &RequiredLevelSelection::OnClickBtnBack});
}

void RequiredLevelSelection::InitUI() {
  // At least 1, as the remainder below would otherwise divide by zero.
  requiredLevelStep = std::max(SocialManager::TableConfigs->requiredLevelStep, 1);
  levelUnlock = TableGlobal::Get().minimumPlayedLevels;
  int played = DataManager::Get().common.TotalLevelsPlayed();
  // The highest whole step that the player has reached: 23 levels played with a step of 5 give 20.
  maxLevelRequired = played - played % requiredLevelStep;
  Show(TeamAvatarManager::requiredLevel);
}

void RequiredLevelSelection::Show(int level) {
  levelRequired = level;
  txtRequiredLevel->SetText(std::to_string(level));
}

void RequiredLevelSelection::OnClickBtnNext() {
  if (levelRequired >= maxLevelRequired)
    return SocialManager::ShowErrorNotice("Social/create_team_press_next_error");
  // The lowest level need not be a whole step. With 12 as the lowest and a step of 5, the next is
  // 17 - 2 = 15, and then 20.
  int next = levelRequired + requiredLevelStep;
  // From the lowest on, all are whole steps.
  Show(levelRequired == levelUnlock ? next - next % requiredLevelStep : next);
}

void RequiredLevelSelection::OnClickBtnBack() {
  // Stops at the lowest level: from 15 it goes to max(10, 12) = 12.
  Show(std::max(levelRequired - requiredLevelStep, levelUnlock));
}

// --- the whole

void TeamForm::OnCreate() {
  btnChangeEmblem->AddListener([] { Popups::Open<UITeamEmblem>(); });
  EventManager::Subscribe(this, &TeamForm::OnEmblem);
}

void TeamForm::Begin(TeamAvatarData* avatar, int league) {
  avatar_ = avatar;
  league_ = league;
  teamTypeSelection->InitUI();
  requiredLevelSelection->InitUI();
  teamBadgeItem->SetTeamBadge(*avatar, league);
}

void TeamForm::OnEmblem(OnTeamEmblemDataFilled) {
  // The event may come while no form is under way, and then there is no emblem to write to.
  if (!avatar_) return;
  TeamAvatarManager::CopyTo(*avatar_);
  teamBadgeItem->SetTeamBadge(*avatar_, league_);
}

bool TeamForm::CheckLetters(const TeamData& before) const {
  for (const auto& [input, old] :
       {std::pair(inputTeamName, before.name), {inputTeamDesc, before.description}}) {
    if (input->text() == old || CanBeShown(input->text())) continue;
    // The first text that fails ends the check, so one tip is shown at a time.
    TipText::Create(&input->field().text->node(), TipDirection::Up, "Social/chat_not_shown");
    return false;
  }
  return true;
}

// Without an emblem from Begin, the result carries a default one.
CreateTeamData TeamForm::Read() const {
  return {inputTeamName->text(), avatar_ ? *avatar_ : TeamAvatarData(), teamTypeSelection->teamType,
          inputTeamDesc->text(), requiredLevelSelection->levelRequired};
}

}  // namespace Social

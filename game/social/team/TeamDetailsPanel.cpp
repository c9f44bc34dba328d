/*
 * Writes a team's data into labels and shows the facts as lines whose dots fill the space between
 * name and value. Init passes each fact to SetRightText, which sets the value at once and leaves
 * the dots to a routine that goes on one frame later.
 */
#include "game/social/team/TeamDetailsPanel.h"

#include <algorithm>

#include "game/core/text/I18nExtension.h"
#include "game/data/tables/TableSocial.h"
#include "game/social/OthersText.h"
#include "game/social/SocialManager.h"

namespace Social {

COMPONENT(TeamInfoItem);
COMPONENT(TeamDetailsPanel);

void TeamInfoItem::SetRightText(const std::string& text) {
  rightText->SetText(text);
  StartRoutine(FitDots());
}

// The texts have their widths once they were laid out.
Routine TeamInfoItem::FitDots() {
  co_await NextFrame();
  float left = leftText->PreferredSize().x, right = rightText->PreferredSize().x, gap = 12;
  // What is left between the texts, with a gap on each side: a line of 400 with texts of 100 and
  // 40 leaves 400 - 140 - 24 = 236. At zero or less the dots are hidden.
  float width = node().Size().x - left - right - 2 * gap;
  dotsText->node().SetActive(width > 0);
  // As many as there is room for.
  constexpr size_t kSample = 10;
  // Ten dots are measured to get the width of one. At 4 each, 236 / 4 gives 59; the cast rounds
  // down, so the dots don't run into the value.
  dotsText->SetText(std::string(kSample, '.'));
  float dot = dotsText->PreferredSize().x / kSample;
  if (width > 0 && dot > 0) dotsText->SetText(std::string(static_cast<size_t>(width / dot), '.'));
  dotsText->node().SetSize({std::max(width, 0.f), dotsText->node().Size().y});
  dotsText->node().SetAnchoredPosition({left + gap, dotsText->node().AnchoredPosition().y, 0});
}

void TeamDetailsPanel::Init(const TeamData& teamData) {
  txtTeamName->SetText(OthersText(teamData.name));
  txtTeamDesc->SetText(OthersText(teamData.description));
  txtTotalMember->SetText(std::to_string(teamData.member) + "/" +
                          std::to_string(SocialManager::TableConfigs->maxMember));
  teamBadgeItem->SetTeamBadge(teamData);
  teamType->SetRightText(I18nExtension::GetTextI18n(teamData.type == TeamType::Private
                                                        ? "Social/create_team_tab_team_mode_close"
                                                        : "Social/create_team_tab_team_mode_opened"));
  teamScore->SetRightText(std::to_string(teamData.score));
  teamId->SetRightText(std::to_string(teamData.team_id));
  requiredLevel->SetRightText(std::to_string(teamData.require_level));
  weeklyHelps->SetRightText(std::to_string(teamData.help_heart + teamData.help_boost));
}

}  // namespace Social

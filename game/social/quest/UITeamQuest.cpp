/*
 * Shows one of the event's three views at a time and keeps the tab buttons in step with it. The
 * tab buttons, the popup's start and the way to a reward all go through ClickTab, which also hides
 * the reward bubble. The league's view is built only when its tab is opened and still empty.
 */
#include "game/social/quest/UITeamQuest.h"

#include "engine/canvas/ScreenFile.h"
#include "game/social/APITeamQuestManager.h"

namespace Social {

COMPONENT(UITeamQuest);

void UITeamQuest::InitEvents() {
  btnInfo->AddListener({this, &UITeamQuest::OnClickBtnInfo});
  // The button is shown only if the screen that it opens can be found.
  btnInfo->node().SetActive(ScreenFile::Find(LeagueInfo));
  for (MenuTabItem* item : node().GetInChildren<MenuTabItem>())
    item->button->AddListener({this, [this, tab = item->tab] { ClickTab(tab); }});
}

void UITeamQuest::OnStart() {
  UIPopup::OnStart();
  timeLeft->Begin(&APITeamQuestManager::GetEventTimeLeft,
                  {this, [this] { timeLeft->txtTime->SetTerm("txt_finish"); }});
  ClickTab(menuTab);
}

void UITeamQuest::ClickTab(MenuTab tab) {
  if (tab == MenuTab::WORLD_LEADERBOARD && league->children().empty())
    ScreenFile::Create(LeagueModule, league.Get());
  quests->SetActive(tab == MenuTab::TEAM_QUEST);
  members->node().SetActive(tab == MenuTab::TEAM_LEADERBOARD);
  league->SetActive(tab == MenuTab::WORLD_LEADERBOARD);
  for (MenuTabItem* item : node().GetInChildren<MenuTabItem>()) item->Show(item->tab == tab);
  HideRewardBubble();
}

void UITeamQuest::ShowRewardMe(int eventId) {
  // The leaderboard learns that a reward is coming before ClickTab makes it active.
  members->SetShowingReward();
  ClickTab(MenuTab::TEAM_LEADERBOARD);
  members->ShowRewardMe(eventId);
}

void UITeamQuest::ShowRewardBubble(const Node& gift, const std::vector<GameRewardItem>& rewards) {
  rewardBubble->Toggle(rewards, gift);
}

void UITeamQuest::OnClickBtnInfo() {
  // Kept after the first tap; if nothing could be created, the next tap tries again.
  if (!leagueInfo_) leagueInfo_ = ScreenFile::Create(LeagueInfo, root.Get());
  if (leagueInfo_) leagueInfo_->SetActive(true);
}

}  // namespace Social

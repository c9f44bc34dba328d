/*
 * Lists the quests of the team event and lets the player go to a quest's place or claim its
 * points. Each row takes its progress from the saved game and its completions from
 * TeamQuestManager, and shows either Go or Claim. A score event makes the controller refresh the
 * red dot, the map's buttons and the rows in view, so a row need not redraw itself after its
 * claim.
 */
#include "game/social/quest/QuestController.h"

#include <algorithm>

#include "engine/time/Tween.h"
#include "game/core/EventManager.h"
#include "game/core/device/AudioConstant.h"
#include "game/core/text/I18nExtension.h"
#include "game/data/DataManager.h"
#include "game/data/DataTeamQuest.h"
#include "game/data/GameUtils.h"
#include "game/data/analytics/GameAnalytics.h"
#include "game/map/MapButton.h"
#include "game/social/SocialManager.h"
#include "game/social/TeamQuestManager.h"
#include "game/social/quest/ButtonGoTeamQuest.h"
#include "game/social/quest/UITeamQuest.h"
#include "game/tester/CheatManager.h"
#include "game/ui/UIUtils.h"
#include "game/ui/resources/AudioManager.h"

namespace Social {

COMPONENT(TeamQuestItem);
COMPONENT(QuestController);

void TeamQuestItem::OnCreate() {
  btnGo->AddListener({this, &TeamQuestItem::OnClickBtnGo});
  btnClaim->AddListener({this, &TeamQuestItem::OnClickBtnClaim});
  btnInfo->AddListener([] { SocialManager::ShowErrorNotice("Social/txt_quest_text_tip"); });
}

void TeamQuestItem::Init(const QuestConfig& quest) {
  questConfig_ = quest;
  I18nExtension::SetTextI18n(
      txtContent.Get(), "Social/team_quest_" + std::to_string(quest.id),
      {{"GOAL", std::to_string(quest.goal)}, {"SCORE", std::to_string(quest.scoreEarned)}});
  // This label is optional in the layout, and visible only with cheats enabled.
  if (txtQuestId) {
    txtQuestId->node().SetActive(CheatManager::Instance().IsEnableCheat());
    txtQuestId->SetText("ID: " + std::to_string(quest.id));
  }
  RefreshUI();
}

void TeamQuestItem::RefreshUI() {
  int done = DataManager::Get().teamQuest.GetModelById(questConfig_.id).sc;
  txtCurrentScore->SetText(std::to_string(done) + "/" + std::to_string(questConfig_.goal));
  txtScoreGet->SetText("+" + std::to_string(questConfig_.scoreEarned));
  // With 3 of 5 done the bar is filled to 0.6. The lower bound of 1 keeps a goal of 0 from
  // dividing by zero.
  imgProgressFill->SetFill(static_cast<float>(done) / static_cast<float>(std::max(questConfig_.goal, 1)));
  bool canClaim = TeamQuestManager::GetCompletions(questConfig_) > 0;
  btnGo->node().SetActive(!canClaim);
  btnClaim->node().SetActive(canClaim);
}

// Tells the player as well as the caller: when the event has ended, the notice is shown here and
// the click handlers just return.
static bool IsOver() {
  if (TeamQuestManager::HasTimeEvent()) return false;
  SocialManager::ShowErrorNotice("Social/txt_event_end");
  return true;
}

void TeamQuestItem::OnClickBtnClaim() {
  if (IsOver()) return;
  if (!GameUtils::HasInternet()) return UIUtils::NoInternetConnection();
  // Claim returns the points won; with 0 there is nothing to let fly.
  if (int points = TeamQuestManager::Claim(questConfig_)) ShowClaimEffect(points);
}

void TeamQuestItem::OnClickBtnGo() {
  if (IsOver()) return;
  // The action is fetched before the popup closes, so a quest that leads nowhere leaves the popup
  // open. It is held in a local variable and run last, once the popup has been told to close.
  Action<> go = ButtonGoTeamQuest::GetActionByType(questConfig_.goActionType);
  if (!go) return;
  GameAnalytics::TrackEvent("ClickBtnGoTeamQuest", {{"questId", questConfig_.id}});
  if (UITeamQuest::Instance()) UITeamQuest::Instance()->ClosePopup();
  go();
}

void TeamQuestItem::ShowClaimEffect(int points) {
  constexpr float kRise = 100, kSeconds = 0.7f;
  // The copy hangs below the popup's root if there is one, apart from the row, which may be
  // refreshed while it flies.
  Node* flying = World::Instantiate(
      *rewardRoot, UITeamQuest::Instance() ? UITeamQuest::Instance()->root.Get() : rewardRoot->parent());
  // The new parent may lie elsewhere, so the place is set in world coordinates before the rise is
  // measured from the local one.
  flying->SetWorldPosition(rewardRoot->WorldPosition());
  if (auto* label = flying->Find("txtScoreGet")->GetComponent<Text>())
    label->SetText("+" + std::to_string(points));
  Tween::LocalMoveY(flying, flying->LocalPosition().y + kRise, kSeconds).OnComplete([node = Ref(flying)] {
    World::Destroy(node);
  });
  AudioManager::Instance().PlayAudio(AudioConstant::Clean_Done);
}

void QuestController::OnCreate() {
  EventManager::Subscribe(this, &QuestController::OnScore);
  // Sorting comes before the list is filled, and is not repeated in OnScore, so the rows keep
  // their order after a claim.
  TeamQuestManager::SortQuestsByCompletionPercent();
  scrollView->Fill("quest_item", TeamQuestManager::quests, &TeamQuestItem::Init);
  CheckShowNotiPendingClaim();
}

void QuestController::CheckShowNotiPendingClaim() {
  redNoti->SetActive(TeamQuestManager::CanShownNotiPendingClaim());
  // The map's quest button shows the same news as this dot, so both are brought up to date
  // together.
  MapButton::RefreshAll();
}

void QuestController::OnScore(OnAddMemberScoreEvent) {
  CheckShowNotiPendingClaim();
  scrollView->RefreshAllShown();
}

}  // namespace Social

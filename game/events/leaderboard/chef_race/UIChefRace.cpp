/*
 * Fills the race popup from ChefRaceManager and redraws it as events arrive. SetData runs when the
 * popup starts and again after player data has come with a good status; it draws the lanes and
 * leaves the choice of button to ShowButtons. ShowButtons also runs alone when the event time or
 * the round ends. Tapping start only calls the manager: the popup itself changes later, in
 * OnGetPlayerData.
 */
#include "game/events/leaderboard/chef_race/UIChefRace.h"

#include "game/core/EventManager.h"
#include "game/core/text/I18nExtension.h"
#include "game/data/analytics/GameAnalytics.h"
#include "game/events/leaderboard/chef_race/ChefRaceManager.h"
#include "game/events/leaderboard/chef_race/EventChefRaceAPIManager.h"
#include "game/events/leaderboard/chef_race/PlayerInfo.h"
#include "game/goals/GoalRoads.h"
#include "game/social/UserResourceManager.h"
#include "game/ui/messages/TipText.h"

namespace EventChefRace {

COMPONENT(UIChefRace);

void UIChefRace::InitEvents() {
  btnPlay->AddListener({this, &UIChefRace::OnClickBtnPlay});
  btnStartNew->AddListener({this, &UIChefRace::OnClickBtnStartNew});
  // The greyed buttons can still be tapped, to say why they are grey. The lambda copies the
  // pointer, as the loop variable is gone by the time of a tap.
  for (Button* over : {btnPlayDis.Get(), btnStartNewDis.Get()})
    over->AddListener(
        {this, [over] { TipText::Create(&over->node(), TipDirection::Up, "ChefRace/event_ended"); }});
  btnInfo->AddListener({uiInfo.Get(), &UIPiggyBankInfor::Open});
  EventManager::Subscribe(this, &UIChefRace::OnEventTimeEvent);
  EventManager::Subscribe(this, &UIChefRace::OnRoundEnd);
  EventManager::Subscribe(this, &UIChefRace::OnGetPlayerData);
}

void UIChefRace::OnStart() {
  UIPopup::OnStart();
  SetData();
}

void UIChefRace::SetData() {
  // Comes before the racers are read, so that the lanes show whatever it changes in them.
  ChefRaceManager::CheckAddScoreBotOnWin();
  std::vector<PlayerModel> racers = ChefRaceManager::GetRacers();
  std::vector<int> ids;
  for (const PlayerModel& racer : racers) ids.push_back(ChefRaceManager::ServerIdOf(racer));
  UserResourceManager::FetchListMemberIds(ids);
  I18nExtension::SetTextI18n(txtShortDesc.Get(), ChefRaceManager::GetKeyI2CurrentGoalLong(false),
                             {{"GOAL", std::to_string(ChefRaceManager::GetCurrentGoal())}});
  confetti->SetActive(false);
  scrollView->Fill("player_item", racers, &PlayerInfo::Init);
  ShowButtons();
  // Only a player with nothing left to win and no gift waiting goes on to the lost text and the
  // end of the round. ShowButtons has already run here; OnRoundEnd runs it again when a
  // RoundEndEvent comes.
  if (!ChefRaceManager::OutOfReward() || ChefRaceManager::IsRewardDue()) return;
  // The lanes go on showing how it ended.
  txtShortDesc->SetTerm("ChefRace/lost");
  ChefRaceManager::EndRound();
}

void UIChefRace::ShowButtons() {
  // Less than 1 left counts as over. If a round is there but has ended, isRound is true and
  // isRunning false, so all four buttons are hidden.
  bool isOver = APIManager::GetEventTimeLeft() < 1, isRound = ChefRaceManager::IsRoundAvailable(),
       isRunning = isRound && !ChefRaceManager::IsRoundEnded();
  btnPlay->node().SetActive(isRunning && !isOver);
  btnPlayDis->node().SetActive(isRunning && isOver);
  // Not while the player is still on the way to the finish.
  btnStartNew->node().SetActive(!isRound && !isOver);
  btnStartNewDis->node().SetActive(!isRound && isOver);
}

void UIChefRace::Celebrate(const Node& winner) {
  confetti->SetWorldPosition(winner.WorldPosition());
  confetti->SetActive(true);
}

// The first tap of a winner in a hurry brings the gift, or the race would open again at every visit.
void UIChefRace::OnClickBtnClose() {
  if (ChefRaceManager::IsRewardDue())
    for (PlayerInfo* lane : scrollView->node().GetInChildren<PlayerInfo>(false))
      if (lane->IsMe()) return lane->Arrive();
  UIPopup::OnClickBtnClose();
}

void UIChefRace::OnClickBtnPlay() {
  SetOnHideCallBack({});  // nothing may come between the two
  OnClickBtnClose();
  GoalRoads::Play();
}

void UIChefRace::OnClickBtnStartNew() {
  ChefRaceManager::CheckGetPlayerData();
  GameAnalytics::TrackEvent("CHEF_RACE_CLICK_START_MAIN_POPUP");
}

void UIChefRace::OnGetPlayerData(GetPlayerDataEvent event) {
  // A failed answer leaves the popup as it was, so the start button can be tapped again.
  if (!event.status) return;
  SetData();
  GameAnalytics::TrackEvent("CHEF_RACE_START_ROUND_SUCCESS_MAIN_POPUP");
}

}  // namespace EventChefRace

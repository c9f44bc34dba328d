/*
 * Fills the chef race panel that sits beside a level's goal. OnStart wires the buttons, subscribes
 * to the end of the event and to the result of looking for opponents, then slides the panel in.
 * Show decides what is visible from two facts, whether a round exists and whether any time is
 * left, and it runs again after either event, so it must cope with every combination of the two.
 * With a round under way it also brings the scores up to date and rebuilds the list of racers.
 */
#include "game/events/leaderboard/chef_race/ChefRaceDropdownController.h"

#include <algorithm>

#include "game/core/EventManager.h"
#include "game/data/analytics/GameAnalytics.h"
#include "game/events/leaderboard/chef_race/ChefRaceManager.h"
#include "game/events/leaderboard/chef_race/EventChefRaceAPIManager.h"
#include "game/events/leaderboard/chef_race/UIChefRace.h"
#include "game/events/leaderboard/chef_race/UIChefRaceIntro.h"
#include "game/gameplay/GamePlayManager.h"
#include "game/level_screens/start/LevelGoalController.h"
#include "game/social/UserResourceManager.h"
#include "game/ui/messages/TipText.h"
#include "game/ui/popups/Popups.h"

namespace EventChefRace {

COMPONENT(PlayerItemLevelGoal);
COMPONENT(ChefRaceDropdownController);

void PlayerItemLevelGoal::Init(const PlayerModel& racer) {
  ShowPlayer(ChefRaceManager::ServerIdOf(racer));
  ShowPlace(racer.rank);
  ShowScore(racer.sc);
}

static bool IsInLevel() {
  const auto* level = GamePlay::GamePlayManager::Instance();
  return level && level->IsInGame();
}

static void TellOver(Button& button) {
  TipText::Create(&button.node(), TipDirection::Up, "ChefRace/event_ended");
}

// Leads away from the level's goal, unless a level is being played.
template <class P>
static void OpenInstead() {
  if (IsInLevel()) return;
  LevelGoalController::Instance()->CloseLevelGoal();
  Popups::Open<P>();
}

void ChefRaceDropdownController::OnStart() {
  // Leaves before any listener or subscription is made, so a hidden panel doesn't react to race
  // events.
  if (!ChefRaceManager::CanShowDropDown()) return node().SetActive(false);
  btnStart->AddListener({this, &ChefRaceDropdownController::OnClickBtnStart});
  btnStartDis->AddListener({this, [this] { TellOver(*btnStartDis); }});
  btnOpenDis->AddListener({this, [this] {
                             if (!IsInLevel()) TellOver(*btnOpenDis);
                           }});
  btnOpen->AddListener({this, &OpenInstead<UIChefRaceIntro>});
  btnOpenRace->AddListener({this, &OpenInstead<UIChefRace>});
  EventManager::Subscribe(this, &ChefRaceDropdownController::OnEventTimeEvent);
  EventManager::Subscribe(this, &ChefRaceDropdownController::OnGetPlayerData);
  Show();
  // Kept tiny at the start height until timeDelay has passed. With the defaults it then moves from
  // 115 to 0 in half a second. Real time keeps a paused or slowed game clock from holding it up.
  itemRoot->SetScale(0.001f);
  itemRoot->SetLocalPosition({itemRoot->LocalPosition().x, yStartPosition, 0});
  Tween::Delay(this, timeDelay, [this] {
    itemRoot->SetScale(1.f);
    Tween::LocalMoveY(itemRoot.Get(), yEndPosition, animDuration).SetEase(Ease::OutBack).UseRealTime();
  }).UseRealTime();
}

void ChefRaceDropdownController::Show() {
  bool isRace = ChefRaceManager::IsRoundAvailable(), isOver = APIManager::GetEventTimeLeft() < 1;
  rootRace->SetActive(isRace);
  rootStart->SetActive(!isRace);
  btnStart->node().SetActive(!isOver);
  btnStartDis->node().SetActive(isOver);
  btnOpen->SetInteractable(!isOver);
  btnOpenRace->node().SetActive(!isOver);
  btnOpenDis->node().SetActive(isOver);
  if (isRace) ShowRacers();
}

void ChefRaceDropdownController::ShowRacers() {
  // Scores and ranks are refreshed first, since the list below is a copy. GetRacers returns lane
  // order, hence the sort by rank.
  ChefRaceManager::CheckAddScoreBotOnWin();
  std::vector<PlayerModel> racers = ChefRaceManager::GetRacers();
  std::ranges::stable_sort(racers, {}, &PlayerModel::rank);
  std::vector<int> ids;
  for (const PlayerModel& racer : racers) ids.push_back(ChefRaceManager::ServerIdOf(racer));
  UserResourceManager::FetchListMemberIds(ids);
  scrollView->Fill("player_item", racers, &PlayerItemLevelGoal::Init);
}

void ChefRaceDropdownController::OnClickBtnStart() {
  ChefRaceManager::CheckGetPlayerData();
  GameAnalytics::TrackEvent("CHEF_RACE_CLICK_START_DROPDOWN");
}

void ChefRaceDropdownController::OnGetPlayerData(GetPlayerDataEvent event) {
  // Runs on failure too: without a round the start side simply stays.
  Show();
  if (event.status) GameAnalytics::TrackEvent("CHEF_RACE_START_ROUND_SUCCESS_DROPDOWN");
}

}  // namespace EventChefRace

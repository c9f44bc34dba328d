/*
 * Draws one lane of the race and moves its runner. Init copies the racer and the goal, then places
 * others directly, while the player's runner goes on from the score last shown. That run passes
 * from Run to OnRan and, at the goal, on to Finish, which pays a due reward and hands EndRound to
 * the claim. Touches are blocked from the start of the run until it ends, and somewhat longer when
 * a gift is paid.
 */
#include "game/events/leaderboard/chef_race/PlayerInfo.h"

#include <algorithm>

#include "game/data/DataManager.h"
#include "game/data/tables/TableChefRace.h"
#include "game/events/leaderboard/chef_race/UIChefRace.h"
#include "game/tester/CheatManager.h"
#include "game/ui/resources/AudioManager.h"
#include "game/ui/rewards/Rewards.h"

namespace EventChefRace {

COMPONENT(PlayerInfo);

static constexpr float kSpeed = 150;  // on the lane, in a second

void PlayerInfo::OnCreate() {
  PersonRow::OnCreate();
  for (size_t place = 0; place < gifts.size(); ++place)
    gifts[place]->AddListener({this, [this, place] {
                                 const auto& rewards = ChefRaceManager::TableConfigs->rewards;
                                 if (place < rewards.size())
                                   UIChefRace::Instance()->rewardBubble->Toggle(rewards[place],
                                                                                gifts[place]->node());
                               }});
}

void PlayerInfo::Init(const PlayerModel& racer) {
  // Stored first, because IsMe, ShowGift and StepsToMove below read the racer and the goal from
  // these fields.
  playerModel_ = racer;
  goal_ = ChefRaceManager::GetCurrentGoal();
  ShowPlayer(ChefRaceManager::ServerIdOf(racer));
  ShowPlace(racer.rank);
  ShowScore(racer.sc);
  ShowGift();
  for (Text* forTesters : {txtBotId.Get(), playerId.Get()})
    forTesters->node().SetActive(CheatManager::Instance().IsCheatActive());
  playerId->SetText("ID " + std::to_string(ChefRaceManager::ServerIdOf(racer)));
  txtBotId->SetText("BOT " + std::to_string(racer.bot));
  // The first lane uses the plain name; lane 3, for example, uses "runner_3".
  runner->SetPuppet(racer.order <= 1 ? "runner" : "runner_" + std::to_string(racer.order));
  IsMe() ? Run() : PlaceOther();
}

void PlayerInfo::ShowIsMe(bool isMe) {
  PersonRow::ShowIsMe(isMe);
  flagMe->SetActive(isMe);
}

// Others who have arrived have taken theirs.
void PlayerInfo::ShowGift() {
  bool hasGift = IsMe() || playerModel_.sc < goal_;
  for (size_t place = 0; place < gifts.size(); ++place)
    gifts[place]->node().SetActive(hasGift && playerModel_.rank == static_cast<int>(place) + 1);
}

float PlayerInfo::StepsToMove(int score) const {
  float start = startPos->LocalPosition().x, end = endPos->LocalPosition().x;
  // With the start at 0, the end at 300 and a goal of 60, a score of 15 gives 75. A score of 90
  // would give 450 and is held at 300, as the step to completePoint is made separately.
  return std::min(end, start + (end - start) / static_cast<float>(goal_) * static_cast<float>(score));
}

static void PutAt(Node& runner, float x) { runner.SetLocalPosition({x, runner.LocalPosition().y, 0}); }

void PlayerInfo::PlaceOther() {
  bool hasArrived = playerModel_.sc >= goal_;
  flag->SetActive(!hasArrived);
  PutAt(*runnerRoot, hasArrived ? completePoint->LocalPosition().x : StepsToMove(playerModel_.sc));
  runner->Play(hasArrived ? "action3" : "action");
}

void PlayerInfo::Run() {
  float from = StepsToMove(DataManager::Get().chefRace.AnimScore()), to = StepsToMove(playerModel_.sc);
  // Init may come again while the runner is still moving, and the old tween would then pull
  // against the new one.
  Tween::KillAllOf(runnerRoot.Get());
  PutAt(*runnerRoot, from);
  flag->SetActive(true);
  if (DataManager::Get().chefRace.AnimScore() == playerModel_.sc) return runner->Play("idle");
  UIChefRace::Instance()->ShowPreventTouch();
  runner->Play("action");
  // The duration follows from the distance, so the pace is the same for small and large gains: 75
  // units take half a second.
  Tween::LocalMoveX(runnerRoot.Get(), to, (to - from) / kSpeed)
      .SetEase(Ease::Linear)
      .OnComplete({this, &PlayerInfo::OnRan});
}

void PlayerInfo::OnRan() {
  // At the goal the shown score is not saved, so a run cut short before the round has ended is
  // shown again next time.
  if (playerModel_.sc >= goal_) {
    Tween::LocalMoveX(runnerRoot.Get(), completePoint->LocalPosition().x, 0.8f)
        .OnComplete({this, &PlayerInfo::Finish});
    return;
  }
  DataManager::Get().chefRace.SetAnimScore(playerModel_.sc);
  runner->Play("idle");
  UIChefRace::Instance()->HidePreventTouch();
}

void PlayerInfo::Arrive() {
  // Stops the run first, or its tween would carry the runner away from the finish again.
  Tween::KillAllOf(runnerRoot.Get());
  PutAt(*runnerRoot, completePoint->LocalPosition().x);
  Finish();
}

// The round is over and paid in one step: whoever ends the game before it runs again, and nobody is paid
// twice.
void PlayerInfo::Finish() {
  runner->Play("action3");
  flag->SetActive(false);
  if (!ChefRaceManager::IsRewardDue()) return UIChefRace::Instance()->HidePreventTouch();
  // Until the gift has flown to the middle.
  Tween::Delay(this, 1.5f, [] { UIChefRace::Instance()->HidePreventTouch(); }).UseRealTime();
  UIChefRace::Instance()->Celebrate(*runnerRoot);
  AudioManager::Instance().PlayAudio(AudioConstant::Fire_Work);
  // Ranks count from 1 and the lists from 0, so rank 2 takes gifts[1].
  auto place = static_cast<size_t>(playerModel_.rank) - 1;
  gifts[place]->node().SetActive(false);
  const auto& rewards = ChefRaceManager::TableConfigs->rewards;
  // If the table has no reward for this place, an empty list is claimed, so that EndRound is still
  // passed along.
  Rewards::Claim(place < rewards.size() ? rewards[place] : std::vector<GameRewardItem>(),
                 {{"change_type", "CLAIM_REWARD_CHEF_RACE"}}, &ChefRaceManager::EndRound,
                 {.from = gifts[place]->node().WorldPosition()});
}

}  // namespace EventChefRace

/*
 * Turns what the player does into quest progress, and completed quests into points for the team.
 * AddQuestScore saves the progress and calls SendPoints, which counts new completions into a saved
 * sum and sends it, one request at a time. Claim works on the same progress but sends nothing of
 * its own beyond that: it takes the finished rounds away and returns their points for display.
 * Everything that must survive a restart lies in the saved progress; only the flag of a running
 * request is in memory.
 */
#include "game/social/TeamQuestManager.h"

#include <algorithm>
#include <limits>

#include "engine/data/Log.h"
#include "engine/data/Random.h"
#include "game/core/EventManager.h"
#include "game/core/events/BalanceEvents.h"
#include "game/core/events/TeamScoreEvents.h"
#include "game/data/DataCommon.h"
#include "game/data/DataLoginUtils.h"
#include "game/data/DataManager.h"
#include "game/data/DataTeamQuest.h"
#include "game/data/OfPlayer.h"
#include "game/data/analytics/GameAnalytics.h"
#include "game/map/AutoPopup.h"
#include "game/social/APITeamQuestManager.h"
#include "game/social/SocialManager.h"
#include "game/ui/popups/PopupManager.h"
#include "game/ui/popups/UIConstants.h"
#include "game/ui/popups/UIPopup.h"

namespace Social {

static DataTeamQuest& Progress() { return DataManager::Get().teamQuest; }

// Set by SendPoints and cleared by both of its callbacks. While it is set, a further SendPoints
// still counts completions but sends nothing.
static bool isSending = false;  // the server has not answered yet
OF_PLAYER(isSending);

bool TeamQuestManager::HasTimeEvent() { return APITeamQuestManager::GetEventTimeLeft() > 0; }
bool TeamQuestManager::HasPoints() {
  if (!HasTimeEvent()) return false;
  const auto* scores = APITeamQuestManager::GetDictMemberScores(GetCurrentEventId());
  if (!scores) return true;
  auto me = std::ranges::find(*scores, DataLoginUtils::SyncUserId(), &MemberScoreData::user_id);
  return me != scores->end() && me->score > 0;
}
int TeamQuestManager::GetCurrentEventId() { return DataManager::Get().common.TeamQuestEventId(); }
bool TeamQuestManager::CanShowEventIcon() {
  return SocialManager::IsUnlock() && SocialManager::IsEnoughTotalLevels() && HasTimeEvent();
}
bool TeamQuestManager::CanAddScore() { return CanShowEventIcon() && SocialManager::IsJoinTeam(); }

void TeamQuestManager::AddQuestScore(CountType countType, int score) {
  if (!CanAddScore()) return;
  auto quest = std::ranges::find(quests, countType, &QuestConfig::countType);
  if (quest == quests.end()) return;
  // Saved before SendPoints, which reads the progress to find new completions; the event comes
  // last, so that listeners see the new state.
  Progress().AddScore(quest->id, score);
  SendPoints();
  EventManager::Fire(OnAddMemberScoreEvent{});
}

void TeamQuestManager::OnGameWin(int coinEarned) {
  AddQuestScore(CountType::WIN_LEVEL, 1);
  AddQuestScore(CountType::EARN_COIN, coinEarned);
  APITeamQuestManager::RefreshTeamQuestEventData();
}

void TeamQuestManager::CountSpinWheel(SpinWheelType type) {
  AddQuestScore(type == SpinWheelType::Silver ? CountType::SPIN_WHEEL_SILVER : CountType::SPIN_WHEEL_GOLD, 1);
}

void TeamQuestManager::AddDummyScore() {
  // Goes straight to the server with 0 points and no number of a sending, and leaves the saved
  // points alone.
  if (HasTimeEvent()) APITeamQuestManager::AddScore(GetCurrentEventId(), 0);
}

void TeamQuestManager::SortQuestsByCompletionPercent() {
  for (QuestConfig& quest : quests) {
    auto done = static_cast<float>(Progress().GetModelById(quest.id).sc);
    // A share and not a percentage: 15 of 10 gives 1.5, so quests done more than once come first.
    // A quest without a goal gets 0 instead of a division by zero.
    quest.percentDone = quest.goal > 0 ? done / static_cast<float>(quest.goal) : 0;
  }
  // Reorders the shared list itself, so a reference to one of its elements may show another quest
  // afterwards. Equal shares keep their order.
  std::ranges::stable_sort(quests, std::greater(), &QuestConfig::percentDone);
}

int TeamQuestManager::GetCompletions(const QuestConfig& quest) {
  // Whole rounds only: a score of 25 with a goal of 10 gives 2. A negative score counts as 0.
  if (quest.goal > 0) return std::max(Progress().GetModelById(quest.id).sc, 0) / quest.goal;
  Log::Error("Team quest " + std::to_string(quest.id) + " has no goal");
  return 0;
}

bool TeamQuestManager::HasPendingClaimQuest() {
  return std::ranges::any_of(quests, [](const QuestConfig& quest) { return GetCompletions(quest) > 0; });
}

// Completions whose points are among those to be sent, or have been.
static std::string CountedKey(const QuestConfig& quest) { return "counted_" + std::to_string(quest.id); }

static void CountCompletions(const QuestConfig& quest) {
  // Only the difference to the noted count earns points. With 2 completions, 1 of them counted and
  // 5 points for each, fresh is 1 and 5 points are added; a second call adds none.
  int completions = TeamQuestManager::GetCompletions(quest),
      fresh = completions - Progress().GetInt(CountedKey(quest));
  if (fresh < 1) return;
  Progress().SetInt(CountedKey(quest), completions);
  Progress().AddInt("points", fresh * quest.scoreEarned);
}

// The saved progress notes the number of a sending and its points until the server has said yes. When the
// answer was lost the same is sent again: the server counts each number once.
void TeamQuestManager::SendPoints() {
  // Done before the checks below, so that completions enter the sum even when nothing can be sent
  // now.
  std::ranges::for_each(quests, CountCompletions);
  if (isSending || Progress().GetInt("points") < 1 || !HasTimeEvent()) return;
  // Zero means that no sending is open, which is why the random number starts at 1. For an open
  // one the number and its points stay as they were, and points earned since then wait for the
  // next.
  if (Progress().GetInt("sending") == 0) {
    Progress().SetInt("sending", Random::Range(1, std::numeric_limits<int>::max()));
    Progress().SetInt("sent", Progress().GetInt("points"));
  }
  isSending = true;
  int points = Progress().GetInt("sent"), eventId = GetCurrentEventId();
  auto onSuccess = [=] {
    isSending = false;
    if (eventId != GetCurrentEventId()) return;  // what is saved now belongs to the next event
    Progress().SetInt("sending", 0);
    // Takes off just what was sent. If 5 were sent and 3 more came meanwhile, 8 - 5 leaves 3, and
    // the call below sends them under a new number.
    Progress().AddInt("points", -points);
    APITeamQuestManager::RefreshTeamQuestEventData(true);
    SendPoints();
  };
  // A failure clears only the flag. The number and the points stay saved, so the next SendPoints
  // repeats the same sending.
  APITeamQuestManager::AddScore(
      eventId, points, onSuccess, [] { isSending = false; }, Progress().GetInt("sending"));
}

int TeamQuestManager::Claim(const QuestConfig& quest) {
  // Must come first: the lines below take the completions away, and those not yet counted would
  // never earn the team their points.
  SendPoints();
  int completions = GetCompletions(quest), points = completions * quest.scoreEarned;
  if (completions < 1) return 0;
  // Keeps what goes beyond the last full round: a score of 25 with a goal of 10 drops by 20 to 5.
  // The noted count returns to 0 with it, or the next completions would pass for counted ones.
  Progress().AddScore(quest.id, -completions * quest.goal);
  Progress().SetInt(CountedKey(quest), 0);
  GameAnalytics::TrackEvent("ClaimTeamQuestItem",
                            {{"team_quest_event_id", std::to_string(GetCurrentEventId())},
                             {"quest_id", std::to_string(quest.id)},
                             {"score_add", std::to_string(points)}});
  EventManager::Fire(OnAddMemberScoreEvent{});
  return points;
}

std::vector<GameRewardItem> TeamQuestManager::GetRewardsByMemberRank(int rank) {
  const auto& rows = SocialManager::TableConfigs->rewardMember;
  auto row = std::ranges::find(rows, rank, &MemberReward::rank);
  return row == rows.end() ? std::vector<GameRewardItem>() : row->rewards;
}

Action<> TeamQuestManager::CanAutoPopupTeamQuestIntro() {
  if (Progress().TeamQuestIntro() == 1 || !CanShowEventIcon()) return {};
  return [] {
    PopupManager::Instance().OpenPopup(UIConstants::UITeamQuestIntro, [](UIPopup* popup) {
      // Noted when the popup shows and not when it is asked for, so an introduction that never
      // appeared is offered again.
      popup->showCallBack = [] { Progress().SetTeamQuestIntro(1); };
    });
  };
}

}  // namespace Social

MAP_ARRIVAL(AutoPopup::TeamQuestIntro, Social::TeamQuestManager::CanAutoPopupTeamQuestIntro);

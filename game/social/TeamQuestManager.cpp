#include "game/social/TeamQuestManager.h"

#include <algorithm>
#include <limits>
#include <set>

#include "engine/data/Log.h"
#include "engine/data/Random.h"
#include "game/core/EventManager.h"
#include "game/core/UIUtils.h"
#include "game/core/device/GameAnalytics.h"
#include "game/core/events/TeamScoreEvents.h"
#include "game/data/DataCommon.h"
#include "game/data/DataManager.h"
#include "game/data/DataTeamQuest.h"
#include "game/data/OfPlayer.h"
#include "game/map/AutoPopup.h"
#include "game/monetisation/wheels/SpinWheelType.h"
#include "game/social/APITeamQuestManager.h"
#include "game/social/SocialManager.h"
#include "game/ui/popups/PopupManager.h"
#include "game/ui/popups/UIConstants.h"
#include "game/ui/popups/UIPopup.h"

namespace Social {

static DataTeamQuest& Progress() { return DataManager::Get().teamQuest; }

static std::set<int> underWay;  // quests whose claim the server has not answered
OF_PLAYER(underWay);

bool TeamQuestManager::HasTimeEvent() { return APITeamQuestManager::GetEventTimeLeft() > 0; }
int TeamQuestManager::GetCurrentEventId() { return DataManager::Get().common.TeamQuestEventId(); }
bool TeamQuestManager::CanShowEventIcon() {
  return SocialManager::IsUnlock() && SocialManager::IsEnoughTotalLevels() && HasTimeEvent();
}
bool TeamQuestManager::CanAddScore() { return CanShowEventIcon() && SocialManager::IsJoinTeam(); }

void TeamQuestManager::AddQuestScore(CountType countType, int score) {
  if (!CanAddScore()) return;
  auto quest = std::ranges::find(quests, countType, &QuestConfig::countType);
  if (quest == quests.end()) return;
  Progress().AddScore(quest->id, score);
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
  if (HasTimeEvent()) APITeamQuestManager::AddScore(GetCurrentEventId(), 0);
}

void TeamQuestManager::SortQuestsByCompletionPercent() {
  for (QuestConfig& quest : quests) {
    auto done = static_cast<float>(Progress().GetModelById(quest.id).sc);
    quest.percentDone = quest.goal > 0 ? done / static_cast<float>(quest.goal) : 0;
  }
  std::ranges::stable_sort(quests, std::greater(), &QuestConfig::percentDone);
}

int TeamQuestManager::GetCompletions(const QuestConfig& quest) {
  if (quest.goal > 0) return std::max(Progress().GetModelById(quest.id).sc, 0) / quest.goal;
  Log::Error("Team quest " + std::to_string(quest.id) + " has no goal");
  return 0;
}

bool TeamQuestManager::HasPendingClaimQuest() {
  return std::ranges::any_of(quests, [](const QuestConfig& quest) { return GetCompletions(quest) > 0; });
}

// The saved progress notes the number of a claim and its completions until the server has said yes. Whoever
// asks again, because the answer was lost, asks for the same: the server counts each number once.
void TeamQuestManager::Claim(const QuestConfig& quest, Action<int> onClaimed) {
  std::string id = std::to_string(quest.id), numberKey = "claim_" + id, sentKey = "sent_" + id;
  if (GetCompletions(quest) < 1 || quest.scoreEarned < 1 || !underWay.insert(quest.id).second) return;
  if (Progress().GetInt(numberKey) == 0) {
    Progress().SetInt(numberKey, Random::Range(1, std::numeric_limits<int>::max()));
    Progress().SetInt(sentKey, GetCompletions(quest));
  }
  int completions = Progress().GetInt(sentKey), points = completions * quest.scoreEarned,
      eventId = GetCurrentEventId();
  auto onSuccess = [=] {
    underWay.erase(quest.id);
    // What was done since the claim was sent stays. Progress of a new event is another one.
    if (eventId == GetCurrentEventId()) {
      Progress().AddScore(quest.id, -completions * quest.goal);
      Progress().SetInt(numberKey, 0);
    }
    GameAnalytics::TrackEvent("ClaimTeamQuestItem", {{"team_quest_event_id", std::to_string(eventId)},
                                                     {"quest_id", std::to_string(quest.id)},
                                                     {"score_add", std::to_string(points)}});
    onClaimed(points);
    EventManager::Fire(OnAddMemberScoreEvent{});
    APITeamQuestManager::RefreshTeamQuestEventData(true);
  };
  auto onFailed = [=] {
    underWay.erase(quest.id);
    UIUtils::UnExpectedErrorNotice();
  };
  APITeamQuestManager::AddScore(eventId, points, onSuccess, onFailed, Progress().GetInt(numberKey));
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
      popup->showCallBack = [] { Progress().SetTeamQuestIntro(1); };
    });
  };
}

}  // namespace Social

MAP_ARRIVAL(AutoPopup::TeamQuestIntro, Social::TeamQuestManager::CanAutoPopupTeamQuestIntro);

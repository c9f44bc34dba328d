/*
 * Follows the team quest from start to claim: it learns which event is on, sends points, fetches
 * member and league scores and claims the rewards of events that are over. StarGame starts both
 * chains once the player is logged in. The current event goes to the keeper, which empties the
 * saved progress when a run begins; waiting claims go into listEventReward, whose first entry has
 * its scores loaded. Scores are kept by event id in two maps, which the GetDict functions read
 * without asking the server.
 */
#include "game/social/APITeamQuestManager.h"

#include <algorithm>

#include "game/core/EventManager.h"
#include "game/core/TimeUtils.h"
#include "game/core/events/TeamScoreEvents.h"
#include "game/data/DataCommon.h"
#include "game/data/DataManager.h"
#include "game/data/DataTeamQuest.h"
#include "game/data/OfPlayer.h"
#include "game/events/EventKeeper.h"
#include "game/events/LiveEvents.h"
#include "game/map/MapButton.h"
#include "game/server/account/APIServerManager.h"
#include "game/server/requests/ServerGift.h"
#include "game/social/APITeamManager.h"
#include "game/social/TeamAsk.h"
#include "game/social/TeamQuestManager.h"
#include "game/social/TeamQuestRequests.h"

namespace Social {

// Fits a plain failure callback to one that takes the outcome. True does nothing here, because the
// reply handlers call onSuccess themselves.
static Action<bool> Otherwise(const Action<>& onFailed) {
  return [=](bool isSuccess) {
    if (!isSuccess) onFailed();
  };
}

// Progress belongs to one event.
class QuestKeeper : public EventKeeper {
  std::string Type() const override { return TableSocial::Get().EVENT_TYPE; }
  int SavedRun() const override { return DataManager::Get().common.TeamQuestEventId(); }
  // Points of an earlier event must not count for this one, so progress is emptied first. The id
  // is in the common data, which ResetData leaves alone.
  void BeginRun(int id) override {
    APITeamQuestManager::ResetData();
    DataManager::Get().common.SetTeamQuestEventId(id);
  }
  void ContinueRun() override { TeamQuestManager::SendPoints(); }
  void OnAccepted() override { MapButton::RefreshAll(); }
};
static QuestKeeper keeper;

int APITeamQuestManager::GetEventTimeLeft() { return keeper.SecondsToPlay(); }
int APITeamQuestManager::GetTimeShowEvent() { return keeper.SecondsToShow(); }
void APITeamQuestManager::ClearAllData() { keeper.Forget(); }
OF_PLAYER(APITeamQuestManager::ClearAllData);
LIVE_EVENT(APITeamQuestManager::StarGame);

void APITeamQuestManager::ResetData() {
  DataTeamQuest& progress = DataManager::Get().teamQuest;
  progress.ClearIntValues();
  progress.ClearStringValues();
  progress.ClearObjectValues();
}

void APITeamQuestManager::StarGame() {
  if (!APIServerManager::Instance().IsLoggedIn()) return;  // the login will ask
  GetEventData();
  GetListWaitingClaim();
}

void APITeamQuestManager::GetEventData() {
  // Without the server's clock nothing is asked and nobody is told, so the call must be repeated
  // once the clock is there.
  if (!TimeUtils::useServerTime) return;
  Ask(APIGetCurrentEvent(), "GetCurrentEvent", {}, [](const auto& reply) {
    keeper.Accept(reply.payload ? std::make_shared<EventWindow>(reply.payload->ToWindow()) : nullptr);
    return true;
  });
}

void APITeamQuestManager::AddScore(int eventId, int score, Action<> onSuccess, Action<> onFailed, int claim) {
  Ask(APIAddScore(eventId, score, claim), "APIAddScore", Otherwise(onFailed), [=](const auto&) {
    onSuccess();
    return true;
  });
}

// Null if nothing is kept. The pointer leads into the map: a new answer for the event changes what
// it shows, and ResetDictOurTeamData ends it, so look it up again rather than hold it.
const OurTeamData* APITeamQuestManager::GetDictOurTeamScoreData(int eventId) {
  auto found = dictOurTeamData.find(eventId);
  return found == dictOurTeamData.end() ? nullptr : &found->second;
}
const std::vector<MemberScoreData>* APITeamQuestManager::GetDictMemberScores(int eventId) {
  const OurTeamData* found = GetDictOurTeamScoreData(eventId);
  return found ? &found->team_member_score : nullptr;
}
const LeagueData* APITeamQuestManager::GetDictLeagueData(int eventId) {
  auto found = dictLeagueData.find(eventId);
  return found == dictLeagueData.end() ? nullptr : &found->second;
}

void APITeamQuestManager::GetOurTeamScoreData(int eventId, Action<> onSuccess, Action<> onFailed,
                                              bool forceCallApi, bool isClaimReward) {
  if (!forceCallApi && GetDictMemberScores(eventId)) return onSuccess();
  Action<> fail = [=] {
    EventManager::Fire(OnRefreshMemberScoresEvent{false});
    onFailed();
  };
  Ask(APIGetOur(eventId), "GetMemberLeaderboardData", Otherwise(fail), [=](const auto& reply) {
    if (!reply.payload) return false;
    const auto& scores = reply.payload->team_member_score;
    // ProcessMemberInfo soon replaces this entry with a sorted list that has roles; for a claim it
    // stays as the server sent it.
    dictOurTeamData[eventId] = *reply.payload;
    if (!isClaimReward)
      ProcessMemberInfo(scores, eventId, onSuccess);
    else if (scores.empty())
      SetClaimEventReward(eventId);  // nobody played: there is nothing to show
    return true;
  });
}

void APITeamQuestManager::ProcessMemberInfo(std::vector<MemberScoreData> scores, int eventId,
                                            Action<> onSuccess) {
  if (!APITeamManager::myTeamData) return;
  // Sorted before the members without points are added, so those land at the end and no second
  // sort is needed. Equal scores keep the server's order. Scores of 5 and 20 in a team of three
  // become 20, 5, 0.
  std::ranges::stable_sort(scores, std::greater(), &MemberScoreData::score);
  for (const TeamMemberData& member : APITeamManager::myTeamData->member_info) {
    auto found = std::ranges::find(scores, member.player_id, &MemberScoreData::user_id);
    if (found != scores.end())
      found->role = member.role;
    else
      scores.push_back({member.player_id, 0, member.role});
  }
  // Kept before onSuccess and the event, so that both find the finished list in
  // GetDictMemberScores.
  dictOurTeamData[eventId] = {std::move(scores), {}};
  onSuccess();
  EventManager::Fire(OnRefreshMemberScoresEvent{true});
}

void APITeamQuestManager::GetTeamLeagueData(int eventId, Action<> onSuccess, Action<> onFailed,
                                            bool forceCallApi) {
  if (!forceCallApi && GetDictLeagueData(eventId)) return onSuccess();
  Ask(APIGetRank(eventId), "GetTeamLeagueScore", Otherwise(onFailed), [=](const auto& reply) {
    if (!reply.payload) {
      SetClaimEventReward(eventId);
      return true;
    }
    dictLeagueData[eventId] = *reply.payload;
    EventManager::Fire(OnLeagueLeaderboardChangeEvent{});
    onSuccess();
    return true;
  });
}

void APITeamQuestManager::RefreshTeamQuestEventData(bool force) {
  if (!force && !TeamQuestManager::HasTimeEvent()) return;
  int eventId = TeamQuestManager::GetCurrentEventId();
  GetOurTeamScoreData(eventId, {}, {}, true);
  GetTeamLeagueData(eventId, {}, {}, true);
}

void APITeamQuestManager::GetListWaitingClaim(Action<> onSuccess, Action<> onFailed) {
  Ask(APIGetListWaitingClaim(), "GetListWaitingClaim", Otherwise(onFailed), [=](const auto& reply) {
    if (!reply.payload) return false;
    listEventReward = RemoveDuplicates(reply.payload->list_reward_events);
    // Events whose gift is noted as taken are dropped even if the server still lists them. With 7
    // noted, {7, 7, 9} becomes {7, 9}, then {9}, and 9 is loaded.
    std::erase_if(listEventReward, [](int id) { return ServerGift::Has(ServerGift::OfTeamQuest(id)); });
    if (int first = HasRewardEventId(); first != -1) {
      GetOurTeamScoreData(first, {}, {}, true, true);
      GetTeamLeagueData(first, {}, {}, true);
    }
    onSuccess();
    return true;
  });
}

void APITeamQuestManager::SetClaimEventReward(int eventId, Action<> onSuccess, Action<> onFailed) {
  Ask(APIClaimEventReward(eventId), "ClaimEventReward", Otherwise(onFailed), [=](const auto&) {
    RemoveEventReward(eventId);
    std::string gift = ServerGift::OfTeamQuest(eventId);
    // Looked up when the answer comes, not before asking: of two claims under way for one event,
    // the second finds the note of the first and never reaches onSuccess. Noting before onSuccess
    // also covers a claim made from within it.
    if (ServerGift::Has(gift)) return false;
    ServerGift::Note(gift);
    onSuccess();
    return true;
  });
}

void APITeamQuestManager::RemoveEventReward(int eventId) {
  auto found = std::ranges::find(listEventReward, eventId);
  if (found != listEventReward.end()) listEventReward.erase(found);
}

// Keeps the order, because the front of the list is the event handled next: {3, 5, 3} gives {3,
// 5}. RemoveEventReward relies on there being no repeats, as it erases one entry.
std::vector<int> APITeamQuestManager::RemoveDuplicates(const std::vector<int>& numbers) {
  std::vector<int> distinct;
  for (int number : numbers)
    if (std::ranges::count(distinct, number) == 0) distinct.push_back(number);
  return distinct;
}

}  // namespace Social

/*
 * Describes each call about quest events as a small type: its constructor fills in the action and
 * the fields, and its template argument names the reply to be read. Calls with the plain reply
 * bring no record of their own.
 */
#pragma once

#include "game/server/requests/APIBase.h"
#include "game/server/requests/RecordReply.h"
#include "game/social/TeamQuestRecords.h"

// Every request about the teams' quest events.
namespace Social {

template <class Reply = APIResultBase>
struct TeamQuestRequest : APIRequest<Reply> {
  // Puts the common prefix before the action, so "add_score" goes out as "team-quest/add_score".
  explicit TeamQuestRequest(const char* action, Json::Map fields = {})
      : APIRequest<Reply>(std::string("team-quest/") + action, std::move(fields), APIBase::Asker::Unnamed) {}
};

struct APIGetCurrentEvent : TeamQuestRequest<RecordReply<EventModel>> {
  APIGetCurrentEvent() : TeamQuestRequest("get_current_event") {}
};
struct APIAddScore : TeamQuestRequest<> {
  APIAddScore(int eventId, int score, int claim = 0)
      : TeamQuestRequest("add_score", {{"event_id", eventId}, {"score", score}}) {
    // The number of a sending, by which a repeated one is recognised. At 0 the field is left out
    // altogether, so callers without a number send none.
    if (claim != 0) dictParams["claim"] = claim;
  }
};
struct APIGetOur : TeamQuestRequest<RecordReply<OurTeamData>> {
  explicit APIGetOur(int eventId) : TeamQuestRequest("get_our", {{"event_id", eventId}}) {}
};
struct APIGetRank : TeamQuestRequest<RecordReply<LeagueData>> {
  explicit APIGetRank(int eventId) : TeamQuestRequest("get_rank", {{"event_id", eventId}}) {}
};
struct APIGetListWaitingClaim : TeamQuestRequest<RecordReply<PendingEventClaim>> {
  APIGetListWaitingClaim() : TeamQuestRequest("get_list_waiting_claim") {}
};
struct APIClaimEventReward : TeamQuestRequest<> {
  explicit APIClaimEventReward(int eventId) : TeamQuestRequest("claim", {{"event_id", eventId}}) {}
};

}  // namespace Social

#pragma once

#include <optional>
#include <string>
#include <vector>

#include "game/events/EventRequests.h"
#include "game/social/TeamRecords.h"

// The teams' quest events as the game server knows them.
namespace Social {

struct EventModel {
  int id = 0;  // 0: there is none
  int status = 0;
  std::string time_from, time_to;  // while it is played
  std::string show_from, show_to;  // while it is shown
  std::string time_will_reward;
  EventWindow ToWindow() const { return {id, time_from, time_to, show_from, show_to}; }
  FIELDS(EventModel, id, status, time_from, time_to, show_from, show_to, time_will_reward)
};

struct PendingEventClaim {
  std::vector<int> list_reward_events;
  FIELDS(PendingEventClaim, list_reward_events)
};

struct MemberScoreData {
  int user_id = 0, score = 0;
  TeamMemberRole role = TeamMemberRole::MEMBER;
  FIELDS(MemberScoreData, user_id, score, role)
};

struct MyTeamScore {
  int event_id = 0, team_id = 0;
  int league = 0;  // in which the team plays the event
  int group_id = 0, score = 0;
  std::string result;  // of an event that is over: UP, KEEP or DOWN
  FIELDS(MyTeamScore, event_id, team_id, league, group_id, score, result)
};

struct OurTeamData {
  std::vector<MemberScoreData> team_member_score;
  std::optional<MyTeamScore> team_score;
  FIELDS(OurTeamData, team_member_score, team_score)
};

// A team on the board of its league, or the head above a part of that board.
struct TeamLeagueScore {
  int team_id = 0, score = 0, rank = 0;
  TeamAvatarData avatar{1, 1, ColorName::RED_4, ColorName::BLACK_4};
  std::string name = "Loading...";
  int group_id = 0, item_first = 0;  // which part, and 1 for its head; the server knows neither
  FIELDS(TeamLeagueScore, team_id, score, rank, avatar, name, group_id, item_first)
};

struct LeagueData {
  std::optional<std::vector<TeamLeagueScore>> leaderboard;
  std::optional<MyTeamScore> team_score;
  FIELDS(LeagueData, leaderboard, team_score)
};

}  // namespace Social

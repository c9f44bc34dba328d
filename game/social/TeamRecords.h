#pragma once

#include <map>
#include <optional>
#include <string>
#include <vector>

#include "engine/data/Fields.h"
#include "game/social/ColorName.h"
#include "game/social/TeamType.h"

// Teams as the game server knows them. The fields bear its names.
namespace Social {

enum class TeamMemberRole { MEMBER = 1, EDITOR = 888, OWNER = 999 };  // editors are the leader's deputies
enum class TopType { global, country };
inline constexpr const char* kTopTypeNames[] = {"global", "country"};

struct TeamAvatarData {
  int frame = 0, icon = 0;
  ColorName frame_color{}, icon_color{};
  FIELDS(TeamAvatarData, frame, icon, frame_color, icon_color)
};

struct TeamData {
  int team_id = 0;
  std::string name;
  TeamAvatarData avatar;
  TeamType type{};
  std::string description;
  int leader_id = 0;
  int member = 0;  // how many there are
  int request = 0;
  std::string time_created;
  int score = 0;
  int help_heart = 0, help_boost = 0, help_heart_week = 0, help_boost_week = 0;
  int require_level = 0;  // levels that a player must have won to join
  int team_score = 0;
  int league = 0;  // a TeamLeagueType
  FIELDS(TeamData, team_id, name, avatar, type, description, leader_id, member, request, time_created, score,
         help_heart, help_boost, help_heart_week, help_boost_week, require_level, team_score, league)
};

// A member, or a player who asks to become one.
struct TeamMemberData {
  int player_id = 0, team_id = 0;
  std::string time_join;
  int status = 0, star = 0;
  int heart_point = 0, heart_week = 0;  // lives given to others
  int boost_point = 0, boost_week = 0;
  TeamMemberRole role{};
  int level = 0, rank = 0;
  std::string last_online;
  int is_online = 0;
  FIELDS(TeamMemberData, player_id, team_id, time_join, status, star, heart_point, heart_week, boost_point,
         boost_week, role, level, rank, last_online, is_online)
};

struct TeamInfoData {
  TeamData team_info;
  std::vector<TeamMemberData> member_info;  // by level, then by lives given; the highest first
  FIELDS(TeamInfoData, team_info, member_info)
};

// What a player decides about a team of their own.
struct CreateTeamData {
  std::string name;
  TeamAvatarData avatar;
  TeamType type{};
  std::string description;
  int require_level = 0, league = 0;
};

struct TopMemberData {
  int user_id = 0, level = 0, heart_point = 0;
  TeamMemberRole role{};
  int team_id = 0;  // 0: in none
  std::string country;
  FIELDS(TopMemberData, user_id, level, heart_point, role, team_id, country)
};

// --- payloads. A list that the answer lacks is absent, and not an empty one.

struct TeamListData {
  std::optional<std::vector<TeamData>> list_team;
  FIELDS(TeamListData, list_team)
};
struct TopPlayerData {
  std::optional<std::vector<TopMemberData>> list_player;
  FIELDS(TopPlayerData, list_player)
};
struct MemberRequestInfo {
  std::optional<std::vector<TeamMemberData>> request_info;
  FIELDS(MemberRequestInfo, request_info)
};
struct ListRequestMeData {
  std::optional<std::vector<TeamData>> list_request;
  FIELDS(ListRequestMeData, list_request)
};
struct TeamInfoListData {
  std::map<int, TeamData> team_list;
  FIELDS(TeamInfoListData, team_list)
};

}  // namespace Social

#pragma once

#include <memory>
#include <string>
#include <vector>

struct TableSocial;
class Text;

namespace Social {

struct TeamInfoData;
struct TeamMemberData;

// The rules that all screens of teams share.
class SocialManager {
 public:
  static inline std::shared_ptr<const TableSocial> TableConfigs;

  static bool IsUnlock();             // the feature is open
  static bool IsEnoughTotalLevels();  // the player may join a team
  static bool IsJoinTeam();           // and is in one
  static void SetTotalLevelsPlayed();

  // Asked when the game has logged in, when the map opens, and after each finished level.
  static void CheckGetMyTeamDataAtStart();
  static void CheckGetMyTeamDataOnMap();
  static void CheckRefreshMyTeam();
  static void CheckResetListTeamData();

  // What teams may be called.
  static bool IsValidSpecialCharacter(char32_t character);
  static bool IsInvalidCharacter(char32_t character);
  static bool HasSpecialChars(const std::string& text);

  static void SetLastOnlineStatus(const std::string& time, Text* txtOnlineStatus);
  static int ParseLastOnlineTime(const std::string& time);  // in seconds before now
  static void ShowErrorNotice(const std::string& i2KeyMessage, float flyDuration = 1.5f);
  // What the server has refused. Without its answer nobody knows what it did, and the game says only that.
  static void ShowRefusal(const std::string& i2KeyMessage);

  // The player's own record among a team's members.
  static const TeamMemberData* GetMeData(const std::vector<TeamMemberData>& members);
  // Whether the player answers those who ask to join the team.
  static bool CanLetIn(const TeamInfoData& team);

  // The chat told of a change: asks for the team anew, and then tells the screens.
  static void FireEventOnTeamMemberChanged(bool isChangeMember);
  static void OnTeamMemberSendHeart(bool isChangeMember);
  static void OnTeamMemberChangeRole(bool isChangeMember);
};

}  // namespace Social

#pragma once

#include <string>
#include <utility>
#include <vector>

#include "engine/data/Random.h"
#include "engine/object/Vec.h"
#include "game/social/TeamRecords.h"

namespace Social {

struct FrameConfig;
struct IconConfig;

// The colours of emblems, and the emblem that the player is making: the forms of a team and the emblem's
// editor all work on this one.
class TeamAvatarManager {
 public:
  static inline int frameId = 0, iconId = 0;
  static inline ColorName frameColor = ColorName::RED_4, iconColor = ColorName::BLACK_4;
  static inline TeamType teamType{};
  static inline int requiredLevel = 0;

  // In the order in which the editor shows them: the light ones first.
  static const std::vector<std::pair<ColorName, std::string>>& ColorByName();
  static Color ColorOf(ColorName name);

  static void SetTeamEmblemData(const TeamData& team);
  static void SetTeamEmblemData(int frame, ColorName colorOfFrame, int icon, ColorName colorOfIcon);
  static void CopyTo(TeamAvatarData& avatar);
  static void ResetTeamEmblemData();  // any emblem, for a new team
  static void SetFirstTeamFrameIdUnlock();
  static void SetFirstTeamIconIdUnlock();

  static const FrameConfig* GetFrameConfigById(int id);
  static const IconConfig* GetIconConfigById(int id);
  static bool CanApplyTeamEmblem(int frame, int icon);

  template <class T>
  static T GetRandomEnumValue(int count) {
    return static_cast<T>(Random::Range(0, count));
  }
};

}  // namespace Social

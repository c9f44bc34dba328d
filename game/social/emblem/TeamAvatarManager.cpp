/*
 * Holds the emblem being edited as static state and turns colour names into colours. The state is
 * loaded from a team or drawn at random, and CopyTo writes it into a team's record. Both colour
 * functions rely on one numbering, in which a ColorName is hue * kShades + shade.
 */
#include "game/social/emblem/TeamAvatarManager.h"

#include <algorithm>

#include "game/data/GameUtils.h"
#include "game/data/tables/TableGlobal.h"
#include "game/data/tables/TableSocial.h"
#include "game/social/SocialManager.h"
#include "game/ui/UIUtils.h"

namespace Social {

static constexpr int kHues = 8, kShades = 4;
// From the darkest shade to the lightest; the hues in the order of their names.
static constexpr const char* kColors[kShades][kHues] = {
    {"980000", "933c16", "95900f", "18662e", "00668b", "003364", "2b0e36", "050000"},
    {"e40003", "d95a21", "e2d715", "2aa148", "0098d3", "004a94", "3c0e59", "7e7b7c"},
    {"f2444f", "e69068", "f2e94f", "6cc082", "3cbde8", "4681b7", "755588", "bfb8be"},
    {"ffbcc2", "ffc1ad", "fbf99c", "aedeb9", "96dff5", "96bbda", "ba9fc4", "fffcff"}};

// Built at the first call and kept. It goes through the lightest shade of the hues first, so it
// starts with number 3, "ffbcc2", and number 7, "ffc1ad".
const std::vector<std::pair<ColorName, std::string>>& TeamAvatarManager::ColorByName() {
  static const auto colors = [] {
    std::vector<std::pair<ColorName, std::string>> all;
    for (int shade = kShades - 1; shade >= 0; --shade)
      for (int hue = 0; hue < kHues; ++hue)
        all.emplace_back(static_cast<ColorName>(hue * kShades + shade), kColors[shade][hue]);
    return all;
  }();
  return colors;
}

Color TeamAvatarManager::ColorOf(ColorName name) {
  // The number came from another player's game.
  int number = std::clamp(static_cast<int>(name), 0, kHues * kShades - 1);
  // Undoes the numbering: 13 is shade 13 % 4 = 1 of hue 13 / 4 = 3, which is "2aa148". A number
  // such as 40 has been clamped to 31 and gives "fffcff".
  return UIUtils::HexToColor(kColors[number % kShades][number / kShades]);
}

void TeamAvatarManager::SetTeamEmblemData(const TeamData& team) {
  SetTeamEmblemData(team.avatar.frame, ColorName::RED_4, team.avatar.icon, team.avatar.icon_color);
  teamType = team.type;
  requiredLevel = team.require_level;
}

void TeamAvatarManager::SetTeamEmblemData(int frame, ColorName colorOfFrame, int icon,
                                          ColorName colorOfIcon) {
  frameId = frame;
  frameColor = colorOfFrame;
  iconId = icon;
  iconColor = colorOfIcon;
}

// The braces follow the record's order, both ids and then both colours, unlike the parameters of
// SetTeamEmblemData.
void TeamAvatarManager::CopyTo(TeamAvatarData& avatar) { avatar = {frameId, iconId, frameColor, iconColor}; }

void TeamAvatarManager::ResetTeamEmblemData() {
  SetFirstTeamFrameIdUnlock();
  SetFirstTeamIconIdUnlock();
  iconColor = GetRandomEnumValue<ColorName>(kHues * kShades);
  frameColor = GetRandomEnumValue<ColorName>(kHues * kShades);
  teamType = TeamType::Public;
  requiredLevel = TableGlobal::Get().minimumPlayedLevels;
}

template <class Row>
static int AnyId(const std::vector<Row>& rows) {
  // Draws between the first and the last id, so it relies on rows sorted by id and without gaps.
  // The + 1 lets the last id be drawn too: ids 1 to 20 give Range(1, 21). An empty table gives 1.
  return rows.empty() ? 1 : Random::Range(rows.front().id, std::max(rows.back().id, rows.front().id) + 1);
}
template <class Row>
static const Row* FindById(const std::vector<Row>& rows, int id) {
  auto row = std::ranges::find(rows, id, &Row::id);
  return row == rows.end() ? nullptr : &*row;
}

// The id is drawn from the whole table; the unlock level plays no part here.
void TeamAvatarManager::SetFirstTeamFrameIdUnlock() { frameId = AnyId(SocialManager::TableConfigs->frames); }
void TeamAvatarManager::SetFirstTeamIconIdUnlock() { iconId = AnyId(SocialManager::TableConfigs->icons); }

const FrameConfig* TeamAvatarManager::GetFrameConfigById(int id) {
  return FindById(SocialManager::TableConfigs->frames, id);
}
const IconConfig* TeamAvatarManager::GetIconConfigById(int id) {
  return FindById(SocialManager::TableConfigs->icons, id);
}

bool TeamAvatarManager::CanApplyTeamEmblem(int frame, int icon) {
  const FrameConfig* frameRow = GetFrameConfigById(frame);
  const IconConfig* iconRow = GetIconConfigById(icon);
  // An id without a row holds nothing back. The editor relies on this, as it passes 0 for a part
  // in which nothing was picked.
  return (!frameRow || GameUtils::IsFeatureUnlocked(frameRow->unlockLv)) &&
         (!iconRow || GameUtils::IsFeatureUnlocked(iconRow->unlockLv));
}

}  // namespace Social

/*
 * Gives the tabs of the social screens one set of values, their names, and a button component that
 * carries one value. The owner of a tab bar listens to the items' buttons and calls Show on each
 * item, as an item doesn't change its look by itself when tapped.
 */
#pragma once

#include "engine/canvas/Button.h"

namespace Social {

enum class MenuTab {
  NONE,
  CREATE_TEAM,
  JOIN_TEAM,
  CHAT,
  MY_TEAM,
  RATINGS,
  FRIENDS,
  INTRODUCTION,
  TOP_TEAM,
  TOP_PLAYER,
  TEAM_QUEST,
  TEAM_LEADERBOARD,
  WORLD_LEADERBOARD
};
// In the order of the values: CHAT is 3, and "chat" stands at index 3. A new tab needs its name at
// the same place.
inline constexpr const char* kMenuTabNames[] = {
    "none",         "create",   "join",       "chat",       "my_team",          "ratings",          "friends",
    "introduction", "top_team", "top_player", "team_quest", "team_leaderboard", "world_leaderboard"};
// The value isn't read; its type alone picks the overload.
constexpr auto& EnumNames(MenuTab) { return kMenuTabNames; }

// A tab's button, with a look for each state. The selected one still answers.
class MenuTabItem : public Component {
 public:
  Ref<Button> button;
  Ref<Node> activeRoot, disRoot;
  MenuTab tab{};

  void Select() { Show(true); }
  void Unselect() { Show(false); }
  void Show(bool isSelected);

  FIELDS(MenuTabItem, button, activeRoot, disRoot, tab)
};

}  // namespace Social

/*
 * Message types for rankings, member scores and the emblem editor. The ranking messages say
 * whether the request succeeded but carry no ranking, so a listener has to get the entries
 * elsewhere.
 */
#pragma once

// Rankings, the team's scores and the editor of its emblem.
namespace Social {

// Declared without their values: a scoped enum is an int by default, which is enough to use it as
// a field here.
enum class ColorName;
enum class FrameType;
enum class IconType;

struct OnGetTopPlayerGlobalEvent {
  bool isSuccess = false;
};
struct OnGetTopPlayerLocalEvent {
  bool isSuccess = false;
};
struct OnGetTopTeamGlobalEvent {
  bool isSuccess = false;
};
struct OnGetTopTeamLocalEvent {
  bool isSuccess = false;
};

struct OnAddMemberScoreEvent {};
struct OnLeagueLeaderboardChangeEvent {};
struct OnRefreshMemberScoresEvent {
  bool isSuccess = false;
};
struct OnSendHeartEvent {};

struct OnChooseTab {
  bool isFrameTab = false;
};
struct OnFrameColorPicked {
  // Has no default, so the sender must fill it in.
  ColorName color;
};
struct OnFrameSelected {
  int id = 0;
  FrameType type;
};
struct OnIconColorPicked {
  ColorName color;
};
struct OnIconSelected {
  int id = 0;
  IconType type;
};
struct OnTeamEmblemDataFilled {};

}  // namespace Social

#pragma once

#include "game/data/tables/TableLeaderboardEvents.h"
#include "game/events/leaderboard/boards/BoardEvent.h"
#include "game/events/leaderboard/boards/BoardRow.h"

namespace EventReplay {

struct EventData {
  int id = 0;
  std::string time_from, time_to;  // while points count
  std::string show_from, show_to;  // while the board can be seen
  const std::string& ShownTo() const { return show_to; }
  FIELDS(EventData, id, time_from, time_to, show_from, show_to)
};

// The player's own place in the event.
struct MeData {
  int rest_id = 0, total_rank = 0, total_score = 0, level_me = 0;
  FIELDS(MeData, rest_id, total_rank, total_score, level_me)
};

using ItemLeaderData = BoardRow;

// For a replay event with personal goals, or one that counts something else than wins.
using RewardMeData = EventEndless::RewardMeData;
enum class EventCountBy { Coin = 1, Dish, Smile };

// The event of levels that are played again: each win is a point, and one more for an advert.
class APIManager : public BoardEvent<APIManager, EventData, MeData, ItemLeaderData> {
 public:
  static constexpr const char *Family = "event-replay", *KeyCacheScore = "score_event_replay",
                              *KeyShown = "_show_replay";

  // After the event's end only what belongs to an earlier win still counts.
  static void OnGameWin(bool ignoreEndTime);

  static void GetLeaderBoardEvent(int eventId, int page, Action<const Rows&> onFinish = {},
                                  Action<> onFail = {}, Action<> onMaxPage = {});
  static const Rows* GetLeaderCache(int eventId, int page);
  static void CheckToGetNewLeader();

  static bool UnlockFeature();

  // What the map shows on arrival.
  static Action<> CanAutoPopupReward();
  static Action<> CanAutoPopupIntro();

  static void FetchBoards(int eventId);
  static void OnScoreAdded(int score);
};

}  // namespace EventReplay

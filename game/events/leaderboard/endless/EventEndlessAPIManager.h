#pragma once

#include "game/events/leaderboard/boards/BoardEvent.h"
#include "game/events/leaderboard/boards/BoardRow.h"

namespace EventEndless {

enum class EventCountBy { Coin = 1, Dish, Smile };

struct EventData {
  int id = 0;
  std::string time_from, time_to;  // while points count
  EventCountBy count_by = EventCountBy::Coin;
  std::string show_from, show_to;  // while the boards can be seen
  const std::string& ShownTo() const { return show_to; }
  FIELDS(EventData, id, time_from, time_to, count_by, show_from, show_to)
};

// The player in the event: on the board of single runs, and on that of all runs together.
struct MeData {
  int rest_id = 0;  // where the runs are played; -1: another one each time, 0: not chosen yet
  int best_rank = 0, total_rank = 0, best_score = 0, total_score = 0;
  int level_me = 0;  // personal goals that were claimed
  FIELDS(MeData, rest_id, best_rank, total_rank, best_score, total_score, level_me)
};

using ItemLeaderData = BoardRow;

// The endless challenge: runs without an end in one restaurant, and two boards for them.
class APIManager : public BoardEvent<APIManager, EventData, MeData, ItemLeaderData> {
 public:
  static constexpr const char *Family = "event-endless", *KeyCacheScore = "score_event_endless",
                              *KeyShown = "_show_endless";
  static constexpr int bestRank = 0, totalRank = 1;  // the boards

  // A run belongs to the event in which it began, whatever a new login or the calendar does meanwhile.
  static void BeginRun();
  static const std::shared_ptr<EventData>& GetRunEvent();
  static void OnGameWin(int score);
  // With each point: a run that the phone ends counts with what it had reached.
  static void NoteRun(int score);

  static void ClearAll();
  static void RefreshUserData();

  static void GetLeaderBoardEvent(int eventId, int rankType, int page, Action<const Rows&> onFinish = {},
                                  Action<> onFail = {}, Action<> onMaxPage = {});
  static const Rows* GetLeaderCache(int eventId, int rankType, int page);
  static void CheckToGetNewLeader();

  // The sprite of what the event counts, and the line that says so.
  static std::string GetIconEvent(const EventData* event = eventData.get());
  static std::string GetContentTerm(const EventData* event = eventData.get());

  static bool UnlockFeature();

  // What the map shows on arrival.
  static Action<> CanAutoPopupReward();
  static Action<> CanAutoPopupIntro();

  static void FetchBoards(int eventId);
  static void OnScoreAdded(int score);
  static void OnMeData(int eventId) { SetHotelPlay(eventId); }

 private:
  static void SetHotelPlay(int eventId);
  static void TakeUpRun();

  static inline std::shared_ptr<EventData> runEvent;  // none between the runs
};

}  // namespace EventEndless

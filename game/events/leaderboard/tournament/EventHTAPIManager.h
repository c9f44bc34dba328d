#pragma once

#include "game/events/leaderboard/boards/BoardEvent.h"
#include "game/server/requests/ServerRewards.h"

namespace GamePlay {
struct LevelDataCount;
}

namespace EventHT {

// What a won level earns points for.
enum class EventCountType { EarnCoin = 1, Smile, WinLevel, Drink, CoinCombo, Dish };

// A tournament.
struct EventModel {
  int id = 0, is_join_event = 0;
  std::string time_from, time_to;  // while points count, and while it is shown
  std::string time_show_from, time_show_to;
  EventCountType count_by{};
  int join_require = 0;  // the points with which the player may join
  ServerRewards join_reward;
  const std::string& ShownTo() const { return time_show_to; }
  FIELDS(EventModel, id, is_join_event, time_from, time_to, time_show_from, time_show_to, count_by,
         join_require, join_reward)
};

// The player in a tournament.
struct MeData {
  int score = 0, group_id = 0;
  int is_unlocked = 0;  // has joined, and sees the board
  FIELDS(MeData, score, group_id, is_unlocked)
};

// A player on its board.
struct ItemLeaderData {
  int user_id = 0, score = 0;
  int group_id = 0;  // which chest is won there
  ServerRewards reward_gift;
  FIELDS(ItemLeaderData, user_id, score, group_id, reward_gift)
};

// What a band of places wins.
struct RewardEventInfor {
  int id = 0, rank_type = 0;
  int rank_from = 0, rank_to = 0;  // both of them among it
  int group_rank = 0;
  ServerRewards reward_gift;
  bool Holds(int rank) const { return rank_from <= rank && rank <= rank_to; }
  FIELDS(RewardEventInfor, id, rank_type, rank_from, rank_to, group_rank, reward_gift)
};

// What has been counted of the level.
struct ScoreDetail {
  int numCoin = 0, numSmile = 0, numLevelWin = 1, numDrink = 0, numDish = 0, numCoinCombo = 0;
};

// The hotel tournament: levels earn points for coins, smiles or whatever it is about. With enough of them the
// player joins, and is among the others on its board from then on.
class APIManager : public BoardEvent<APIManager, EventModel, MeData, ItemLeaderData> {
 public:
  static constexpr const char *Family = "event-ht", *KeyCacheScore = "score_event_ht",
                              *KeyIntro = "intro_event_ht", *KeyScoreAnim = "ht_score_fx";

  static inline int scoreCacheAdd = 0;  // counted by the server, and not yet shown on the map

  static int GetScoreCache() { return scoreCacheAdd; }
  static void ResetCacheScoreAdd() { scoreCacheAdd = 0; }

  static bool IsUnlockEventCountBy() { return eventData && eventData->count_by != EventCountType::Smile; }
  static bool IsRunning() { return GetTimeRemainEvent() >= 1; }
  static bool UnlockFeature();
  // Points count once the player has been told of this very tournament.
  static bool HasKeyShowIntro(int eventId);
  static void SetKeyShowIntro(int eventId);
  static std::string GetIconEvent(const EventModel* event);  // the sprite of what it counts

  static void OnGameWin(const GamePlay::LevelDataCount& dataCount, int totalCoin, bool checkTypeCoin);
  static int GetCurrentScore();  // what the level would earn as it stands
  static void TrackDrinkServe(const std::map<std::string, int>& dicFoodServe);
  static int TrackDrinkServeCurrent(const std::map<std::string, int>& dicFoodServe);
  static void ClearScore() { scoreDetail = {}; }

  // Always from the server: the board is one page, and a new one replaces it.
  // With `onFinish` the player waits for it.
  static void GetLeaderBoardEvent(int eventId, Action<const Rows&> onFinish = {});
  static const Rows* GetLeaderCache(int eventId) { return FindPage({{"event_id", eventId}}); }
  static void CheckToGetLeaderBoard();                            // for whoever has joined
  static void CheckToGetNewLeader() { CheckToGetLeaderBoard(); }  // now and then, by the map's button
  static void GetEventRewardConfig(int eventId, Action<> onFinish = {});
  static const std::vector<RewardEventInfor>* GetRewardValue(int eventId);

  // The gift for joining waits.
  static bool CanJoin();
  // As SetClaimRewardEvent: grant it within the call.
  static void SetClaimUnlock(Action<> onFinish, Action<> onError, bool showIndicator);

  static void ClearAll();

  // What the map shows on arrival.
  static Action<> CanAutoPopupUnlock();
  static Action<> CanAutoPopupIntro();
  static Action<> CanAutoPopupReward();

  static void FetchBoards(int eventId);
  static void OnMeData(int eventId);
  static void OnScoreAdded(int score);
  static Json::Map WhoAsks();

 private:
  static int PointsOf(const ScoreDetail& detail);

  static inline ScoreDetail scoreDetail;
  static inline std::map<int, std::vector<RewardEventInfor>> dicRewardValue;
};

}  // namespace EventHT

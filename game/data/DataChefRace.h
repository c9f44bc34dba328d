#pragma once

#include <vector>

#include "game/data/RecordItem.h"

namespace EventChefRace {

// A racer: the player or a bot.
struct PlayerModel {
  int id = 0;
  int order = 0;  // in the shown list
  int sc = 0;     // score in this round
  int rank = 0;
  int bot = 0;  // the bot's configuration
  int cp = 0;   // 1 once through the race
  int aso = 0;  // when the score last changed; of equal scores the earlier one leads
  int gm = 0;   // the goal mode in which the score was made
  FIELDS(PlayerModel, id, order, sc, rank, bot, cp, aso, gm)

  PlayerModel() = default;
  explicit PlayerModel(int id) : id(id) {}
  bool operator==(const PlayerModel&) const = default;
};

}  // namespace EventChefRace

// The chef race: its racers and its round.
class DataChefRace : public RecordItem<EventChefRace::PlayerModel> {
 public:
  using PlayerModel = EventChefRace::PlayerModel;
  static constexpr const char* GOAL_MODE = "gm";
  static constexpr const char* ROUND_START_TIME = "rst";
  static constexpr const char* ANIM_SCORE = "anim_sc";
  static constexpr const char* PLAYERS_COMPLETE_RACE = "pcr";
  static constexpr const char* ADD_SCORE_ORDER = "aso";
  static constexpr const char* IS_GOAL_MODE_SET = "sgm";

  using RecordItem::RecordItem;

  SAVED_INT(AddScoreOrder, ADD_SCORE_ORDER, 1)
  SAVED_INT(CurrentGoalMode, GOAL_MODE, 0)
  SAVED_INT(IsGoalModeSet, IS_GOAL_MODE_SET, 0)
  SAVED_INT(AnimScore, ANIM_SCORE, 0)
  SAVED_INT(PlayersCompleteRace, PLAYERS_COMPLETE_RACE, 0)
  SAVED_TEXT(RoundStartTime, ROUND_START_TIME, "")

  void AddScore(int playerId, int score);
  void SetScore(int playerId, int score);
  void SetRank(int playerId, int rank) { SetField(playerId, &PlayerModel::rank, rank); }
  void SetOrder(int playerId, int order) { SetField(playerId, &PlayerModel::order, order); }
  void SetBotId(int playerId, int botId) { SetField(playerId, &PlayerModel::bot, botId); }
  void SetCompleteRace(int playerId) { SetField(playerId, &PlayerModel::cp, 1); }
  // Begins a race: these racers and no others.
  void ForceSetListPlayer(const PlayerModel& mainPlayer, const std::vector<PlayerModel>& listFourBots);

  PlayerModel GetModel(int id) { return GetRecord(id); }
  void SaveModel(const PlayerModel& data);  // stays out of the sync journal
  const Records& GetPlayerDataDict() { return GetRecords(); }
  // Empties the list without saving it.
  void ClearDictPlayerData();

 protected:
  // The bots run by the clock, and the player by winning levels, which are counted.
  bool IsWon(std::string_view) const override { return false; }

 private:
  void TakeScoreOrder(PlayerModel& player);
};

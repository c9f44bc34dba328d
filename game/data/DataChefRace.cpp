/*
 * Keeps the racers' scores and the order in which they were reached. AddScore goes through
 * SetScore, which draws a number from one saved counter when a score changes.
 */
#include "game/data/DataChefRace.h"

#include "game/data/DataSyncUtils.h"

// With the counter at 5, the racer gets 5 and the counter goes to 6.
void DataChefRace::TakeScoreOrder(PlayerModel& player) {
  player.aso = AddScoreOrder();
  SetAddScoreOrder(Sum(player.aso, 1));
}

void DataChefRace::AddScore(int playerId, int score) {
  SetScore(playerId, Sum(GetRecord(playerId).sc, score));
}
void DataChefRace::SetScore(int playerId, int score) {
  // Asked before EditRecord, which creates a missing record. A new racer takes a number even with
  // score 0.
  bool isNew = !GetRecords().Has(playerId);
  PlayerModel& player = EditRecord(playerId);
  if (isNew || player.sc != score) TakeScoreOrder(player);
  player.sc = score;
  CommitRecord(playerId);
}

void DataChefRace::ForceSetListPlayer(const PlayerModel& mainPlayer,
                                      const std::vector<PlayerModel>& listFourBots) {
  GetRecords().Clear();
  EditRecord(mainPlayer.id) = mainPlayer;
  for (const PlayerModel& bot : listFourBots) EditRecord(bot.id) = bot;
  if (!IsLoose()) DataSyncUtils::AddCategoryForceSet(GetObjectKey());
  SaveRecords();
}
void DataChefRace::SaveModel(const PlayerModel& data) {
  EditRecord(data.id) = data;
  SaveRecords();
}
void DataChefRace::ClearDictPlayerData() {
  SettleRecords();
  GetRecords().Clear();
}

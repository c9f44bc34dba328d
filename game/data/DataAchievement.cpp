/*
 * Changes scores in the inherited records. SetScore tells the onScore listeners even when the
 * score stays the same; SaveModel doesn't tell them.
 */
#include "game/data/DataAchievement.h"

void DataAchievement::AddScore(int achievementId, int score) {
  SetScore(achievementId, Sum(GetRecord(achievementId).score, score));
}
void DataAchievement::SetScore(int achievementId, int score) {
  SetField(achievementId, &AchievementModel::score, score);
  onScore();
}
void DataAchievement::SaveModel(const AchievementModel& model) {
  EditRecord(model.id) = model;
  SaveRecords();
}

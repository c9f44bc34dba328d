#pragma once

#include "engine/object/Listeners.h"
#include "game/data/RecordItem.h"

struct AchievementModel {
  int id = 0;
  int score = 0;
  int cls = 0;  // steps claimed
  int rcm = 0;  // recommended stage
  OrderedMap<std::string, Json> extraData;
  FIELDS(AchievementModel, id, score, cls, rcm, extraData)
};

// How far the player is with each achievement.
class DataAchievement : public RecordItem<AchievementModel> {
 public:
  static inline Listeners<> onScore;

  using RecordItem::RecordItem;

  void AddScore(int achievementId, int score);
  void SetScore(int achievementId, int score);
  void SetRecommendStage(int achievementId, int stage) {
    SetField(achievementId, &AchievementModel::rcm, stage);
  }
  void SetClaimStep(int achievementId, int step) { SetField(achievementId, &AchievementModel::cls, step); }

  AchievementModel GetModel(int id) { return GetRecord(id); }
  void SaveModel(const AchievementModel& model);  // stays out of the sync journal
  const Records& GetAchievementDataDict() { return GetRecords(); }

 protected:
  // Some count days and looks. What they pay is in the balances.
  bool IsWon(std::string_view) const override { return false; }
};

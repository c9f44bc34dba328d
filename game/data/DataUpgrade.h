#pragma once

#include "game/data/RecordItem.h"

// How far one kitchen item or ingredient is upgraded.
struct UpgradeModel {
  int id = 0, level = 1;
  std::string time_dv;  // when its delivery ends or ended
  int claim_dv = 0;     // 1 once the delivered upgrade was claimed
  int w_ad = 0;         // adverts watched for this delivery
  FIELDS(UpgradeModel, id, level, time_dv, claim_dv, w_ad)

  // Whether the delivery is still on its way.
  bool IsCountDown() const;
};

// The upgrades of one restaurant.
class DataUpgrade : public RecordItem<UpgradeModel> {
 public:
  using RecordItem::RecordItem;

  // An item that was never upgraded is at level 1.
  UpgradeModel GetModel(int id) { return GetRecord(id); }
  void SaveModel(const UpgradeModel& model) { PutRecord(model); }
  // Reads the saved upgrades again.
  void ForceLoadDictModel();
  // The sum of all levels, of what has been read so far.
  int CountAllUpgrade() const;
  // It is paid for, and delivered by itself.
  bool IsWon(std::string_view) const override { return false; }

 protected:
  Json SyncForm(const UpgradeModel& model) const override;
  std::string_view LoadComplaint() const override { return "LoadDailyTaskModelData : "; }
};

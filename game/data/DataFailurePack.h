#pragma once

#include "game/data/RecordItem.h"

// An offer made after lost levels.
struct FailurePackModel {
  int id = 0;
  std::string time;  // when it ends, by the trusted clock
  int mapId = 0;     // the restaurant in which it was made
  FIELDS(FailurePackModel, id, time, mapId)
};

class DataFailurePack : public RecordItem<FailurePackModel> {
 public:
  using RecordItem::RecordItem;

  // None if the pack was never offered. The record may be changed and then saved.
  FailurePackModel* GetModel(int id) { return GetRecords().Find(id); }
  void SaveModel(const FailurePackModel& data) { PutRecord(data); }

 protected:
  bool IsWon(std::string_view) const override { return false; }
};

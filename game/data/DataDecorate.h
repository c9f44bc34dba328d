/*
 * Keeps the decoration progress of a restaurant as a few named numbers, plus records that are
 * fetched by id and put back after a change.
 */
#pragma once

#include "game/data/RecordItem.h"

struct DecorateModel {
  int id = 0, unlock = 0;
  FIELDS(DecorateModel, id, unlock)
};

// The decoration of one restaurant.
class DataDecorate : public RecordItem<DecorateModel> {
 public:
  // Map 3 gets the key deco3, so restaurants do not share saved values.
  explicit DataDecorate(int mapId) : RecordItem("deco" + std::to_string(mapId)) {}

  SAVED_INT(StageDeco, "stg_deco", 1)
  SAVED_INT(StageReward, "stg_rw", 1)  // whose reward is next
  SAVED_INT(ClaimIndex, "clm_idx", 0)
  SAVED_INT(Score, "score", 0)
  void AddScore(int numScore) { AddInt("score", numScore); }

  DecorateModel GetModel(int id) { return GetRecord(id); }
  void SaveModel(const DecorateModel& data) { PutRecord(data); }
};

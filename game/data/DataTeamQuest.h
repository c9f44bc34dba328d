#pragma once

#include "game/data/RecordItem.h"

struct TeamQuestModel {
  int id = 0;
  int sc = 0;  // progress not yet claimed
  FIELDS(TeamQuestModel, id, sc)
};

// The player's own part in the team's quests.
class DataTeamQuest : public RecordItem<TeamQuestModel> {
 public:
  using RecordItem::RecordItem;

  SAVED_INT(TeamQuestIntro, "intro", 0)
  SAVED_INT(EventId, "event_id", 0)

  void AddScore(int questId, int score, bool forceSet = false) {
    SetField(questId, &TeamQuestModel::sc, forceSet ? score : Sum(GetRecord(questId).sc, score));
  }
  TeamQuestModel GetModelById(int id) { return GetRecord(id); }
  void SaveModel(const TeamQuestModel& model) { PutRecord(model); }
  const Records& GetDataDict() { return GetRecords(); }

 protected:
  // Points come with what is won elsewhere, and are sent and settled by themselves.
  bool IsWon(std::string_view) const override { return false; }
};

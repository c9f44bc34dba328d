#pragma once

#include "game/data/RecordItem.h"

struct QuestData {
  int cs = 0;   // points
  int icl = 0;  // 1 once its reward was claimed
  FIELDS(QuestData, cs, icl)
};

// The quests of the chapters.
class DataChapter : public RecordItem<QuestData> {
 public:
  using RecordItem::RecordItem;

  QuestData GetQuestDataById(int questId) { return GetRecord(questId); }
  // A quest without points has no record, and gets none.
  void SetClaimQuest(int questId, int icl) {
    if (GetRecords().Has(questId)) SetField(questId, &QuestData::icl, icl);
  }
  const Records& GetChapterDataDict() { return GetRecords(); }
};

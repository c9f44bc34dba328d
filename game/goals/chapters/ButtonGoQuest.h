#pragma once

struct QuestItem;

// Leads from a chapter's quest to where it is done, or says why that is not possible yet.
class ButtonGoQuest {
 public:
  static void Go(const QuestItem& quest);
};

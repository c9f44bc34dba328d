#pragma once

#include <vector>

#include "engine/canvas/ListView.h"
#include "engine/object/Singleton.h"
#include "game/ui/popups/UIConstants.h"
#include "game/ui/popups/UIPopup.h"

class DailyQuestItem;

// The popup of the daily quests. A quest that takes another's place stands in the same row.
class DailyQuestController : public SingletonOnce<DailyQuestController, UIPopup> {
 public:
  static constexpr const char* Path = UIConstants::UIDailyQuest;

  Ref<ListView> scrollView;
  Ref<Node> preventTouch;

  void OnShow() override;
  void OnClickBtnOutSide() override { OnClickBtnClose(); }
  void ClosePopup() { OnClickBtnClose(); }
  // Nothing can be tapped while a reward flies.
  void ShowPreventTouch() { preventTouch->SetActive(true); }
  void HidePreventTouch() { preventTouch->SetActive(false); }

  void OnClickBtnGo();                         // of the lesson's quest
  void SetQuest(const Node& row, int taskId);  // what the row shows from now on

  FIELDS(DailyQuestController, scrollView, preventTouch)

 private:
  Node* MakeRow(int index);
  DailyQuestItem* QuestOfLesson() const;

  std::vector<int> quests_;  // by row; -1 where none is left
};

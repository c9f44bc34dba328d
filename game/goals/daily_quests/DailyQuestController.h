#pragma once

#include "engine/canvas/ListView.h"
#include "engine/object/Singleton.h"
#include "game/ui/popups/UIConstants.h"
#include "game/ui/popups/UIPopup.h"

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

  void OnClickBtnGo();  // of the first row, for the lesson

  FIELDS(DailyQuestController, scrollView, preventTouch)
};

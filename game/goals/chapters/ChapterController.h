#pragma once

#include "engine/canvas/ListView.h"
#include "engine/object/Singleton.h"
#include "game/goals/chapters/ChapterProgress.h"
#include "game/ui/popups/UIConstants.h"
#include "game/ui/popups/UIPopup.h"

// The popup of the chapters, one at a time: its quests, and what the whole of it brings.
class ChapterController : public SingletonOnce<ChapterController, UIPopup> {
 public:
  static constexpr const char* Path = UIConstants::UIChapter;

  Ref<ListView> scrollView;
  Ref<Button> btnBack, btnNext;
  Ref<Text> chapterTitle;
  Ref<ChapterProgress> chapterProgress;
  int currentChapterId = 0;  // the place of the chapter shown

  void OnShow() override;
  void InitEvents() override;
  void OnClickBtnClose() override;
  void OnClickBtnOutSide() override { OnClickBtnClose(); }
  void ClosePopup() { OnClickBtnClose(); }

  FIELDS(ChapterController, scrollView, btnBack, btnNext, chapterTitle, chapterProgress)

 private:
  void ShowChapter();
  void Turn(int by);
  Node* OnGetItemByIndex(int index);
};

#pragma once

#include "engine/canvas/Button.h"
#include "engine/canvas/CanvasGroup.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/Text.h"
#include "engine/object/Singleton.h"
#include "engine/time/Tween.h"

// The last warning before a level is given up: shows once what the loss would cost, each with an explanation
// on tap.
class UIEventMissOut : public SingletonOnce<UIEventMissOut> {
 public:
  Ref<Node> uiEventMissOut, mainChar, rootBubble, insidePanel, bubbleInfor;
  Ref<CanvasGroup> canvasGroup;
  Ref<Text> txtInfor, txtScoreEventHT, txtGoldenTicket;
  Ref<Image> iconEventHT;
  Ref<Button> btnEventHt, btnHeart, btnStar, btnReplayEvent, btnGoldenTicket, btnChefRace, btnDailyQuest;

  bool isShowBefore = false;
  int count = 0;  // of the things that would be lost
  Tween tAutoHide;
  Vec3 lastPos;  // of the explanation; zero while it is hidden

  void OnEnable() override;
  // True: the warning has come up now, and the caller waits for the player's next answer.
  bool CheckShowBubble();

  FIELDS(UIEventMissOut, uiEventMissOut, mainChar, rootBubble, insidePanel, bubbleInfor, canvasGroup,
         txtInfor, txtScoreEventHT, txtGoldenTicket, iconEventHT, btnEventHt, btnHeart, btnStar,
         btnReplayEvent, btnGoldenTicket, btnChefRace, btnDailyQuest)

 private:
  void ShowEntries();
  void ShowEntry(const Ref<Button>& entry, bool isLost);
  void ShowAnimation();
  void Explain(Button& entry, const char* term);
};

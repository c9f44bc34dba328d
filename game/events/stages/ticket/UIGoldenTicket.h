#pragma once

#include "engine/canvas/ListView.h"
#include "engine/object/Singleton.h"
#include "game/events/stages/ticket/GoldenTicketManager.h"
#include "game/events/stages/ticket/TicketLadder.h"
#include "game/ui/messages/HintText.h"
#include "game/ui/messages/UIPiggyBankInfor.h"
#include "game/ui/popups/UIConstants.h"
#include "game/ui/popups/UIPopup.h"
#include "game/ui/widgets/Countdown.h"

namespace GoldenTicket {

// Counts up what was won since the popup was open last, level by level, and remembers what it has shown.
class ProgressBar : public Component {
 public:
  Ref<Text> txtLevel, txtProgress;
  Ref<Image> imgFill;

  void InitUI();
  FIELDS(ProgressBar, txtLevel, txtProgress, imgFill)

 private:
  Routine Climb(ProgressBarData now);
  void ShowPlace(int score, int target);
  void ShowLevel();
  // The text and the bar grow together.
  void Grow(int from, int to, int target, float seconds);

  RoutineHandle climbing_;
  Tween counting_, filling_;
};

// The golden ticket's pass: its ladder of gifts, and the way to the ticket itself.
class UIGoldenTicket : public SingletonOnce<UIGoldenTicket, UIPopup> {
 public:
  static constexpr const char* Path = UIConstants::UIGoldenTicket;

  Ref<Button> btnInfo, btnInfoPoints, btnPlay, btnPlayDis, btnBuy;
  Ref<Node> txtActive, preventTouch;
  Ref<Text> txtHow;
  Ref<UIPiggyBankInfor> info, infoPoints;
  Ref<Countdown> timeLeft;
  Ref<ProgressBar> progressBar;
  Ref<ListView> ladder;

  void InitEvents() override;
  void OnShow() override;

  void CreateHintText(Vec3 place, TicketType ticketType);
  void HideHintText();
  void ShowPreventTouch() { preventTouch->SetActive(true); }
  void HidePreventTouch() { preventTouch->SetActive(false); }
  // The bar has come to its end: the marker moves on to the last level that was reached.
  void MoveMarker();
  void MoveToLastUnlockedItem();
  int GetActiveItemIndex() const;  // the last level that was reached; -1 without a ladder
  bool IsShowAnim() const { return isShowAnim_; }

  FIELDS(UIGoldenTicket, btnInfo, btnInfoPoints, btnPlay, btnPlayDis, btnBuy, txtActive, preventTouch, txtHow,
         info, infoPoints, timeLeft, progressBar, ladder)

 private:
  void ShowCounter();
  void ShowPlay(bool canPlay);
  void OnClickBtnPlay();
  void OnClickBtnPlayDis();
  void OnClickBtnBuy();
  void OnBought(BuyGoldenTicket) { ShowCounter(); }
  void OnEventEnded(EventEnded) { ShowPlay(false); }
  Routine MoveOn();

  bool isShowAnim_ = false, canScroll_ = false;
  Ref<HintText> hint_;
};

}  // namespace GoldenTicket

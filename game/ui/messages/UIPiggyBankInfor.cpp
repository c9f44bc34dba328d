/*
 * Lets the rows appear one by one, then makes a tap close the panel and report it through onClick.
 */
#include "game/ui/messages/UIPiggyBankInfor.h"

COMPONENT(UIPiggyBankInfor);

void UIPiggyBankInfor::Open() {
  node().SetActive(true);
  Show();
}

void UIPiggyBankInfor::Show() {
  float delay = 0;
  for (const auto& row : listEventInfor) {
    row->Hide();
    row->ShowAnim(delay);
    // With 0.15 s and four rows they start at 0, 0.15, 0.3 and 0.45 s, and taps count from 0.6 s.
    delay += timeDelayShowItemInfor;
  }
  // A tap counts once everything can be read.
  ready_.Kill();
  ready_ = Tween::Delay(this, delay, [this] {
             if (btnBlur) btnBlur->AddListener({this, &UIPiggyBankInfor::HideBubble});
           }).UseRealTime();
}

void UIPiggyBankInfor::HideBubble() {
  node().SetActive(false);
  if (btnBlur) btnBlur->RemoveAllListeners();
  onClick();
}

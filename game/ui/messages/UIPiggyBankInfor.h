#pragma once

#include <vector>

#include "engine/canvas/Button.h"
#include "engine/time/Tween.h"
#include "game/ui/messages/ItemInfor.h"

// The panel with a feature's rules: its rows pop in one after another, and a tap beside them closes it.
class UIPiggyBankInfor : public Component {
 public:
  std::vector<Ref<EventHT::ItemInfor>> listEventInfor;  // the rows
  float timeDelayShowItemInfor = 0.15f;
  OptionalRef<Button> btnBlur;  // without one it stays
  Action<> onClick;             // once it is closed

  void Open();
  virtual void Show();  // the rows' entrance
  void HideBubble();
  void SetActionOnClick(Action<> action) { onClick = std::move(action); }

  void OnDisable() override { ready_.Kill(); }

  FIELDS(UIPiggyBankInfor, listEventInfor, timeDelayShowItemInfor, btnBlur)

 private:
  Tween ready_;
};

#pragma once

#include "engine/canvas/Text.h"

// For a restaurant's cell in the list: a gift that is either counted down to, or there to be taken.
class NaviRewardItem : public Component {
 public:
  Ref<Node> countDown, available;
  Ref<Text> txtTime;

  void ShowCountDown() { Show(false); }
  void ShowAvailable() { Show(true); }
  void SetTime(const std::string& time) { txtTime->SetText(time); }

  FIELDS(NaviRewardItem, countDown, available, txtTime)

 private:
  void Show(bool isAvailable) {
    countDown->SetActive(!isAvailable);
    available->SetActive(isAvailable);
  }
};

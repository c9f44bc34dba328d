#pragma once

#include <string>
#include <vector>

#include "engine/canvas/Button.h"
#include "game/ui/popups/UIConstants.h"
#include "game/ui/popups/UIPopup.h"
#include "game/ui/rewards/GameRewardArrow.h"

// Offers the double of a reward for a video. It only asks: who opened it gives the one or the other.
class UIDoubleReward : public UIPopup {
 public:
  static constexpr const char* Path = UIConstants::UIDoubleReward;

  Ref<GameRewardArrow> uiCurrentReward, uiRewardX2;
  Ref<Button> btnX2;

  // One of the two actions comes once the popup has closed. The name is the video's place.
  void InitData(Action<> onX2, Action<> onNoX2, const std::string& trackingFunction,
                const std::vector<GameRewardItem>& rewards);

  void InitEvents() override { btnX2->AddListener({this, &UIDoubleReward::OnClickBtnX2}); }
  void OnClickBtnX2();
  void OnClickBtnClose() override;
  void OnClickBtnOutSide() override { OnClickBtnClose(); }

  FIELDS(UIDoubleReward, uiCurrentReward, uiRewardX2, btnX2)

 private:
  void OnWatched();

  Action<> onX2_, onNoX2_;
  std::string trackingFunction_;
  bool isClaim_ = false;
};

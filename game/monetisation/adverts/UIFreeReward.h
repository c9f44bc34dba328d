#pragma once

#include "engine/canvas/Button.h"
#include "engine/canvas/Text.h"
#include "game/core/device/AnalyticData.h"
#include "game/data/GameRewardItem.h"
#include "game/ui/popups/UIConstants.h"
#include "game/ui/popups/UIPopup.h"

// Trades one video for an amount of coins or gems.
class UIFreeReward : public UIPopup {
 public:
  Ref<Button> btnWatch;
  Ref<Text> txtNumber;

  void InitEvents() override { btnWatch->AddListener({this, &UIFreeReward::OnClickBtnWatch}); }
  void OnShow() override;
  FIELDS(UIFreeReward, btnWatch, txtNumber)

 protected:
  // What is given, at which place the video is asked for, and how the three steps are counted.
  struct Trade {
    GameRewardItem reward;
    const char* place;
    const char *opened, *clicked, *given;
    AnalyticData analytic;
  };
  virtual Trade GetTrade() const = 0;
  virtual void OnGiven() {}

 private:
  void OnClickBtnWatch();
  void OnWatched();
};

// Behind the plus beside the coins.
class UIFreeCoin : public UIFreeReward {
 public:
  static constexpr const char* Path = UIConstants::UIFreeCoin;

 protected:
  Trade GetTrade() const override;
};

// For whoever leaves the shop without a purchase.
class UIFreeGem : public UIFreeReward {
 public:
  static constexpr const char* Path = UIConstants::UIFreeGem;

 protected:
  Trade GetTrade() const override;
  void OnGiven() override;
};

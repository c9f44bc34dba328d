#pragma once

#include "engine/object/Singleton.h"
#include "game/progression/outfits/FashionView.h"
#include "game/progression/upgrades/UpgradeTabButton.h"
#include "game/ui/popups/UIConstants.h"
#include "game/ui/popups/UIPopup.h"

namespace Fashion {

// The wardrobe of the waiter and the receptionist.
class UIFashion : public SingletonOnce<UIFashion, UIPopup> {
 public:
  static constexpr const char* Path = UIConstants::UIFashion;

  Ref<FashionView> waiter, receptionist;
  Ref<UpgradeTabButton> tabWaiter, tabReceptionist;

  void InitEvents() override;
  void OnShow() override;
  void OnClickBtnOutSide() override { OnClickBtnClose(); }

  // The outfit that the lesson points at.
  void OnClickItemOfLesson();
  void OnClickBtnUseThisWaiter() { waiter->Wear(); }

  FIELDS(UIFashion, waiter, receptionist, tabWaiter, tabReceptionist)

 private:
  void ShowTab(bool isWaiter);
  void ShowDots();
};

}  // namespace Fashion

#pragma once

#include "engine/object/Singleton.h"
#include "game/core/events/BalanceEvents.h"
#include "game/map/MapButton.h"
#include "game/ui/popups/UIConstants.h"
#include "game/ui/popups/UIPopup.h"

// Asks which wheel to turn: for silver cards, for gold ones or for coins.
class UIChooseSpinWheel : public SingletonOnce<UIChooseSpinWheel, UIPopup> {
 public:
  static constexpr const char* Path = UIConstants::UIChooseSpinWheel;

  Ref<Button> btnSilver, btnGold, btnCoin;
  Ref<Node> mainChar, iconNotiSilver, iconNotiGold, iconNotiCoin;

  void InitEvents() override;
  void OnShow() override;
  void OnShowAnimation() override;
  void OnClickBtnSilver() { Choose(SpinWheelType::Silver); }
  void OnClickBtnGold() { Choose(SpinWheelType::Gold); }

  FIELDS(UIChooseSpinWheel, btnSilver, btnGold, btnCoin, mainChar, iconNotiSilver, iconNotiGold, iconNotiCoin)

 private:
  void Choose(SpinWheelType type);
  void OnClickBtnCoin();
};

// The map's way to the wheels; a red dot while one can be turned.
class BtnSpinMap : public MapButton {
 protected:
  bool HasNews() override;
};

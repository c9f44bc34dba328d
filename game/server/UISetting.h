#pragma once

#include "engine/canvas/Text.h"
#include "engine/canvas/Toggle.h"
#include "game/ui/UIConstants.h"
#include "game/ui/UIPopup.h"

// The settings: sounds, music and the language. What belongs to the player's account joins them with the
// account.
class UISetting : public UIPopup {
 public:
  static constexpr const char* Path = UIConstants::UISetting;

  Ref<Toggle> btnSound, btnMusic;
  Ref<Button> btnLanguage;
  Ref<Text> txtLanguage, txtVersion;

  void InitEvents() override;
  void OnShow() override;

  FIELDS(UISetting, btnSound, btnMusic, btnLanguage, txtLanguage, txtVersion)

 private:
  void OnSound(bool isOn);
  void OnMusic(bool isOn);
  void OnClickBtnLanguage();
  void ShowLanguage();
};

#pragma once

#include "engine/canvas/Text.h"
#include "game/ui/popups/UIConstants.h"
#include "game/ui/popups/UIPopup.h"

// Asks the player to get the newer game from the store. A forced update cannot be put off.
class UpdateVersionController : public UIPopup {
 public:
  static constexpr const char* Path = UIConstants::UIUpdateVersion;

  // The game's page in the store.
  static inline std::string urlAndroid = "market://details";

  Ref<Text> txtTitle, txtContent;
  Ref<Button> btnLater, btnUpdate;

  void OnEnable() override;
  void OnClickBtnOutSide() override;

  FIELDS(UpdateVersionController, txtTitle, txtContent, btnLater, btnUpdate)

 private:
  void OnClickUpdate();
  void OnClickLater();
};

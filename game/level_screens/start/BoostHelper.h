/*
 * Declares the popup that explains the boosters; its one field is the list that OnEnable fills.
 */
#pragma once

#include "engine/canvas/ListView.h"
#include "game/ui/popups/UIConstants.h"
#include "game/ui/popups/UIPopup.h"

// What every booster does.
class BoostHelper : public UIPopup {
 public:
  static constexpr const char* Path = UIConstants::UIBoosterHelp;

  Ref<ListView> scrollView;

  void OnEnable() override;

  FIELDS(BoostHelper, scrollView)
};

#pragma once

#include <string>

#include "game/core/text/I18nExtension.h"

// The banner that a feature asks for.
struct TipPopupData {
  bool usingExactlyText = false;  // the message is no term
  std::string message;
  float positionY = -200;  // where the banner starts
  I18nParams msgI18n_params;
};

#pragma once

#include <string>

#include "engine/draw/Sprite.h"
#include "engine/object/Action.h"
#include "game/core/text/I18nExtension.h"

// The message box that a feature asks for. Texts are terms, or ready texts; a button without a text is not
// shown.
struct MessageBoxData {
  bool disableClickOutSide = false;  // a tap beside the box does nothing
  Action<> chooseYes, chooseNo, chooseOutside, chooseClose;
  std::string message, title, yesText, noText;
  SpritePtr spriteIcon;    // for boxes with a picture
  bool revertBtn = false;  // the Yes button comes last
  bool hideCloseBtn = false;
  bool hideOutSideBtn = false;  // the area beside the box does not react at all
  bool uiTopLayer = false;      // above all popups and lessons
  bool closeAfterChooseYes = true, closeAfterChooseNo = true;
  I18nParams msgI18n_params;  // for the message only
};

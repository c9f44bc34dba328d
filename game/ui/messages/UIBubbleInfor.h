/*
 * Declares a bubble that takes its text as it is or by a translation key, and leaves its placing
 * to the base class.
 */
#pragma once

#include "engine/canvas/Text.h"
#include "game/core/text/I18nExtension.h"
#include "game/ui/messages/Bubble.h"

// A text bubble of a screen.
class UIBubbleInfor : public Bubble {
 public:
  Ref<Text> txtContent;

  void SetText(const std::string& text);
  void SetTextI18N(const std::string& key, const I18nParams& msg_params = {});
  void SetPos(Vec3 pos) { PlaceAt(pos); }

  FIELDS(UIBubbleInfor, txtContent)

 private:
  void Show();
};

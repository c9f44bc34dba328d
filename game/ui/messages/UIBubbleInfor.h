#pragma once

#include "engine/canvas/Text.h"
#include "engine/time/Tween.h"
#include "game/core/text/I18nExtension.h"

// A text bubble of a screen, which may hide by itself.
class UIBubbleInfor : public Component {
 public:
  Ref<Text> txtContent;
  Action<> onAutoHideCallBack;  // whenever the bubble is hidden

  void OnDestroy() override { tween.Kill(); }
  void SetText(const std::string& text);
  void SetTextI18N(const std::string& key, const I18nParams& msg_params = {});
  void Hide();
  void SetAutoHide(float time, Action<> onHideCallBack);
  void SetPos(Vec3 pos);

  FIELDS(UIBubbleInfor, txtContent)

 private:
  void Show();
  Tween tween;
};

#pragma once

#include <string>

#include "engine/canvas/Button.h"
#include "engine/canvas/Text.h"
#include "game/core/text/I18nExtension.h"
#include "game/ui/messages/Bubble.h"

// A hint bubble beside a control; a tap on it ends it.
class HintText : public Bubble {
 public:
  Ref<Button> btnClick;
  Ref<Text> txtMsg;

  // The three differ in their look.
  static HintText* Create(Node* parent, Vec3 worldPos, const std::string& msg, Action<> onClick = {},
                          Action<> onHide = {});
  static HintText* Create2(Node* parent, Vec3 worldPos, const std::string& msg,
                           const I18nParams& msgParams = {}, Action<> onClick = {}, Action<> onHide = {});
  static HintText* Create3(Node* parent, Vec3 worldPos, const std::string& msg,
                           const I18nParams& msgParams = {}, Action<> onClick = {}, Action<> onHide = {});

  void OnStart() override;
  void SetText(const std::string& msg, const I18nParams& msgParams = {});
  void SetPos(Vec3 worldPos);
  // Switches the hint off after some seconds; it can be used again.
  void AutoHide(Action<> onHideCallBack, int timeHideUI) {
    SetAutoHide(timeHideUI, std::move(onHideCallBack));
  }
  void Release();

  FIELDS(HintText, btnClick, txtMsg)

 private:
  static HintText* Make(const char* path, Node* parent, Vec3 worldPos, const std::string& msg,
                        const I18nParams& msgParams);
};

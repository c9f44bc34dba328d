#pragma once

#include "engine/canvas/Image.h"
#include "engine/canvas/Text.h"
#include "game/ui/messages/MessageBoxData.h"
#include "game/ui/popups/UIConstants.h"
#include "game/ui/popups/UIPopup.h"

// The one generic dialog: a title, a message and up to two answers. Opened through UIUtils::ShowMsgBox.
class MsgBoxBase : public UIPopup {
 public:
  static constexpr const char* Path = UIConstants::UIMsgBox;

  Ref<Button> btnYes, btnNo;
  Ref<Text> txtMessage, txtTitle, txtYes, txtNo;
  MessageBoxData msgBoxData;

  void OnClickBtnOutSide() override;
  virtual void SetData(const MessageBoxData& messageBoxData);
  void SetupButtonsEvent() override;

  FIELDS(MsgBoxBase, btnYes, btnNo, txtMessage, txtTitle, txtYes, txtNo)

 private:
  void OnClickYes();
  void OnClickNo();
  void OnPressClose();
};

class MsgBoxController : public MsgBoxBase {};

// The same with a picture.
class MsgBoxTexture : public MsgBoxBase {
 public:
  Ref<Image> imgIcon;
  void SetData(const MessageBoxData& messageBoxData) override;
  FIELDS(MsgBoxTexture, imgIcon)
};

#pragma once

#include "engine/canvas/Image.h"
#include "engine/canvas/Text.h"
#include "game/ui/MessageBoxData.h"
#include "game/ui/UIPopup.h"

// The one generic dialog: a title, a message and up to two answers. Opened with a MessageBoxData as its
// argument.
class MsgBoxBase : public UIPopup {
 public:
  Ref<Button> btnYes, btnNo;
  Ref<Text> txtMessage, txtTitle, txtYes, txtNo;
  MessageBoxData msgBoxData;

  void OnShow() override;
  void OnClickBtnOutSide() override;
  virtual void OnShowMsgBox();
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

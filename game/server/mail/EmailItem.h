#pragma once

#include "engine/canvas/Button.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/Text.h"
#include "game/server/mail/EmailData.h"

// A mail in the inbox's list. The one that is read stands out.
class EmailItem : public Component {
 public:
  float selectPosX = 13, unSelectPosX = 0;  // of its moving part
  Ref<Node> root, imgSelect, imgUnSelect;
  Ref<Button> btnSelect;
  Ref<Image> imgIcon;
  Ref<Text> txtSender, txtTime, txtTitle;
  Ref<Node> iconTick, iconNew;

  void OnCreate() override;
  void Init(const EmailData& mail);

  FIELDS(EmailItem, selectPosX, unSelectPosX, root, imgSelect, imgUnSelect, btnSelect, imgIcon, txtSender,
         txtTime, txtTitle, iconTick, iconNew)

 private:
  int id_ = 0;
};

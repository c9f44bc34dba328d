#pragma once

#include "engine/canvas/Button.h"
#include "engine/canvas/Image.h"
#include "game/progression/decoration/DecorateConfig.h"

namespace Decorate {

class UITaskDecorate;

// A gift on the bar of things done.
class BtnGiftBox : public Component {
 public:
  Ref<Button> btnGift;
  Ref<Image> iconDone;
  StageRewardItem currentData;
  int currentIndex = 0;  // in its stage
  Ref<UITaskDecorate> controller;

  void OnStart() override { btnGift->AddListener({this, &BtnGiftBox::OnClickBtnGift}); }
  // Gives the player the gift if it is due; true when it was.
  bool SetData(const StageRewardItem& gift, int index, UITaskDecorate* popup, bool isItemFinal,
               bool isClaimAll);
  void OnClickBtnGift();

  FIELDS(BtnGiftBox, btnGift, iconDone)
};

}  // namespace Decorate

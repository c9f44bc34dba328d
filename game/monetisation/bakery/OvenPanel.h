#pragma once

#include "engine/canvas/Button.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/Text.h"
#include "engine/object/Singleton.h"

// The bakery's oven: a finished batch is free, one that still bakes costs gems.
class OvenPanel : public SingletonOnce<OvenPanel> {
 public:
  Ref<Button> btnGet, btnGetNow;
  Ref<Text> txtGet, txtGemSpdUp, txtTimer, txtCupcakesOwned, txtInstructions;
  Ref<Node> timer, ovenOpen, ovenClosed, rewardOriginPos;
  // Asks before cakes are left over.
  Ref<Node> uiNowStored;
  Ref<Button> btnTakeSome, btnLeave, btnLeaveOutside;
  Ref<Text> txtMsg, txtAmount, txtTakeSome;
  Ref<Image> imgFill;

  void OnStart() override;
  void Init();
  void ShowOwned();
  void OnClickBtnGet();

  FIELDS(OvenPanel, btnGet, btnGetNow, txtGet, txtGemSpdUp, txtTimer, txtCupcakesOwned, txtInstructions,
         timer, ovenOpen, ovenClosed, rewardOriginPos, uiNowStored, btnTakeSome, btnLeave, btnLeaveOutside,
         txtMsg, txtAmount, txtTakeSome, imgFill)

 private:
  void UpdateUi();
  void OnClickBtnGetNow();
  void CheckToCollectCupcakes();
  void AskToTakeSome();
  void OnClickBtnTakeSome();
  void CloseQuestion();
  bool Collect();

  int owned_ = 0;  // as shown
};

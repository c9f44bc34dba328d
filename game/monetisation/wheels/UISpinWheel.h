#pragma once

#include "engine/object/Singleton.h"
#include "game/core/events/BalanceEvents.h"
#include "game/data/OfPlayer.h"
#include "game/monetisation/wheels/PrizeWheel.h"
#include "game/monetisation/wheels/WheelPopup.h"
#include "game/ui/messages/UIPiggyBankInfor.h"
#include "game/ui/popups/UIConstants.h"

struct LoyaltySpinData;

// A loyalty wheel: silver or gold cards turn it. Each player has one free turn of the silver one.
class UISpinWheel : public SingletonOnce<UISpinWheel, WheelPopup> {
 public:
  static inline bool cacheTutInfor = false;  // explain the wheel after the free turn
  OF_PLAYER(cacheTutInfor);

  SpinWheelType spinType = SpinWheelType::Silver;
  Ref<PrizeWheel> prizeWheel;
  Ref<Button> btnSpin, btnSpinFree;
  Ref<Text> txtPrice, txtGemRequire;
  Ref<UIPiggyBankInfor> uiInfor;

  static void Open(SpinWheelType type);
  // Whether the player has the cards for a turn.
  static bool CanSpin(SpinWheelType type);
  static const LoyaltySpinData& Rules(SpinWheelType type);
  static int Cards(SpinWheelType type);
  static const char* NameOf(SpinWheelType type);
  static void Charge(SpinWheelType type, int price);  // 0: the free turn is used up

  void InitEvents() override;
  void OnShow() override;
  void OnClickBtnSpin();
  void OnClickBtnFree();
  void OnClickBtnInfo();
  void OnClickBtnClose() override;
  void OnClickBtnOutSide() override { OnClickBtnClose(); }

  FIELDS(UISpinWheel, spinType, prizeWheel, btnSpin, btnSpinFree, txtPrice, txtGemRequire, uiInfor)

 private:
  void ShowCards();  // on the top bar, but for when a prize flies there
  int Draw() const;
  bool Refuse(const char* term);
  void Turn(int slot, int price);
  void ShowButtons(bool isResting);
};

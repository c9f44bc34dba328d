#pragma once

#include "engine/canvas/Button.h"
#include "engine/canvas/Text.h"
#include "engine/object/Singleton.h"
#include "game/core/events/BalanceEvents.h"
#include "game/core/events/ServerEvents.h"
#include "game/ui/Decorations.h"

namespace Decorate {

// The map's button to the decoration of the next restaurant, with the cards that the player has for it.
// Pulses while they suffice for something.
class DecorateBtnMap : public SingletonOnce<DecorateBtnMap> {
 public:
  Ref<Button> btnDeco;
  Ref<Node> iconNoti;
  Ref<Text> txtCardDeco;
  Ref<SimpleScaleEndlessBasic> scaleAnim;

  void OnCreate() override;
  void CheckShowBtnDeco();
  void OnClickBtnDeco();
  bool IsShown() const { return btnDeco->node().IsActive(); }

  FIELDS(DecorateBtnMap, btnDeco, iconNoti, txtCardDeco, scaleAnim)

 private:
  void OnMapChange(OnMapChangeEvent) { CheckShowBtnDeco(); }
  void OnCardDecoChange(CardDecoChangeEvent);
};

}  // namespace Decorate

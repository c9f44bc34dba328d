#pragma once

#include "engine/canvas/Button.h"
#include "engine/canvas/Text.h"
#include "engine/object/Singleton.h"
#include "game/core/events/BalanceEvents.h"
#include "game/map/MapButton.h"
#include "game/ui/widgets/Decorations.h"

namespace Decorate {

// The map's button to the decoration of the next restaurant, with the cards that the player has for it.
// Pulses while they suffice for something.
class DecorateBtnMap : public SingletonOnce<DecorateBtnMap, MapButton> {
 public:
  Ref<Text> txtCardDeco;
  Ref<SimpleScaleEndlessDelay> scaleAnim;

  void OnCreate() override;
  void OnClickBtnDeco();

  FIELDS(DecorateBtnMap, txtCardDeco, scaleAnim)

 protected:
  bool CanShow() override;
  void CatchUp() override;  // reads the next restaurant's tasks, once they are on the device
  bool HasNews() override;
  void ShowDetails() override;
  void Open() override { OnClickBtnDeco(); }

 private:
  void OnCardDecoChange(CardDecoChangeEvent);
  int read_ = 0;  // the restaurant whose tasks were read
};

}  // namespace Decorate

#include "game/monetisation/wheels/WheelPopup.h"

#include "engine/canvas/DoubleTap.h"
#include "game/monetisation/shop/ShopController.h"
#include "game/ui/popups/Foreground.h"

COMPONENT(WheelPopup);

Tween WheelPopup::SlideIn(Node& node, Vec2 away) {
  constexpr float kPast = 25;
  Vec3 place = node.AnchoredPosition();
  Vec2 past = Vec2(place) - away * (kPast / away.Length());
  node.SetAnchoredPosition(place + Vec3(away));
  return Sequence(&node)
      .Append(Tween::AnchoredMove(&node, past, 0.4f))
      .Append(Tween::AnchoredMove(&node, place, 0.2f))
      .AsTween()
      .UseRealTime();
}

// Its gold cards lead here; their prices would be read between the wheel's own words.
void WheelPopup::CoverShop(bool isCovered) {
  if (ShopController* shop = ShopController::Instance()) Foreground::Cover(*shop->root, isCovered);
}

void WheelPopup::OnDestroy() {
  CoverShop(false);
  UIPopup::OnDestroy();
}

void WheelPopup::OnShowAnimation() {
  DoubleTap::ShowPrice();  // of a turn, or of cards
  CoverShop(true);
  ShowWaysOut(false);
  SlideIn(*bg, {0, -800});
  SlideIn(*mainChar, {-700, 0}).OnComplete({this, [this] {
                                              ShowWaysOut(true);
                                              SetShowCallBack();
                                            }});
}

// By their size: whether they are there at all is up to the turning wheel.
void WheelPopup::ShowWaysOut(bool isShown) {
  for (Button* button : {btnClose.Get(), btnInfo.Get()})
    if (button) button->node().SetScale(isShown ? 1 : 0);
}

/*
 * Scrolls the line by half of its range for each tap on an arrow, and shows an arrow only while
 * there is enough left on its side.
 */
#include "game/progression/outfits/FashionScrollButton.h"

#include <algorithm>

namespace Fashion {

COMPONENT(FashionScrollButton);

void FashionScrollButton::OnStart() {
  btnLeft->AddListener({this, [this] { Move(-0.5f); }});
  btnRight->AddListener({this, [this] { Move(0.5f); }});
}

void FashionScrollButton::Move(float by) {
  // Positions run from 0 to 1: a tap to the right at 0.7 would lead to 1.2 and is held at 1.
  scroll->MoveTo({std::clamp(scroll->HorizontalPosition() + by, 0.f, 1.f), 0}, 0.15f);
}

void FashionScrollButton::Arrange() {
  bool isLong = scroll->ContentSize().x > scroll->ViewSize().x + 1;
  float place = scroll->HorizontalPosition();
  // At 0.1 only the right arrow is shown, at 0.5 both, and at 0.9 only the left.
  btnLeft->node().SetActive(isLong && place >= 0.15f);
  btnRight->node().SetActive(isLong && place <= 0.85f);
}

}  // namespace Fashion

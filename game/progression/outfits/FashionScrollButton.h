#pragma once

#include "engine/canvas/Button.h"
#include "engine/canvas/ScrollRect.h"

namespace Fashion {

// The arrows at the ends of a line that is longer than its view.
class FashionScrollButton : public Component, public Arranger {
 public:
  Ref<ScrollRect> scroll;
  Ref<Button> btnLeft, btnRight;

  void OnStart() override;
  void Arrange() override;

  FIELDS(FashionScrollButton, scroll, btnLeft, btnRight)

 private:
  void Move(float by);
};

}  // namespace Fashion

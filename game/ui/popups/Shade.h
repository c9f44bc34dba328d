#pragma once

#include "engine/canvas/Image.h"
#include "engine/time/Tween.h"

// The dark behind a popup. However many are open, only the topmost one's is seen; and it neither flashes nor
// brightens when one popup follows another.
class Shade : public Component {
 public:
  static constexpr float kDark = 0.6f;

  // Lets what lies behind be seen, for instance while coins fly there.
  static void Lift();
  // What the last popup left need not fade: something covers the whole screen.
  static void Drop();

  void OnEnable() override;
  void OnDisable() override;

 private:
  static float TakeOver();
  static void Fade(Image& image, float from, float to);
  Image& Picture() const { return *GetComponent<Image>(); }
};

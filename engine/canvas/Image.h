#pragma once

#include <string>

#include "engine/canvas/Graphic.h"

enum class FillMethod { None, Horizontal, Vertical, Radial };
inline constexpr const char* kFillMethodNames[] = {"none", "horizontal", "vertical", "radial"};
constexpr auto& EnumNames(FillMethod) { return kFillMethodNames; }

// A sprite stretched over its node, or a plain rectangle without one. Borders of the sprite keep their size.
class Image : public Graphic {
 public:
  std::string sprite;  // by name; see Sprites
  float fill = 1;      // the part shown, 0..1
  FillMethod fillMethod = FillMethod::None;
  bool preserveAspect = false;
  bool additive = false;
  bool flip = false;  // mirrored left to right

  void SetSprite(SpritePtr sprite);
  void SetSprite(const std::string& name);
  SpritePtr GetSprite() const;
  void SetFill(float amount);

  void Draw(Painter& painter) override;
  Vec2 PreferredSize() const override;

  FIELDS(Image, sprite, fill, fillMethod, preserveAspect, additive, flip)

 private:
  mutable SpritePtr found_;
  mutable std::string foundName_;
};

#pragma once

#include <memory>
#include <string>
#include <string_view>

#include "engine/draw/Texture.h"
#include "engine/object/Vec.h"

// How a text looks. Lengths are in canvas units.
struct TextLook {
  float size = 36;
  bool bold = true;
  Color outline{0, 0, 0, 0};
  float outlineWidth = 0;
  Color shadow{0, 0, 0, 0};
  Vec2 shadowOffset{0, -3};
  float lineSpacing = 1;
  int align = 1;  // 0 start, 1 centre, 2 end; start is the right side of a right-to-left text
  bool operator==(const TextLook&) const = default;
};

// Texts as pictures. Understands right-to-left scripts, falls back to other fonts for letters that the game's
// own lacks, and colours marked as <color=#ff0000>...</color> or <color='red'>...</color>.
class Fonts {
 public:
  static void SetFolder(const std::string& folder);

  // The size of a text broken at the given width; 0 breaks only at line ends.
  static Vec2 Measure(const TextLook& look, std::string_view text, float width);

  struct Picture {
    TexturePtr texture;
    Vec2 size;         // of the text itself, in canvas units
    float margin = 0;  // by which outline and shadow stand over on each side
  };
  // This frame has had enough new texts; see newPerFrame.
  static bool AreBusy();
  // Drawn for screens that show one canvas unit as `zoom` pixels. Kept for as long as it is in use. A new one
  // is refused while we are busy.
  static std::shared_ptr<const Picture> Draw(const TextLook& look, std::string_view text, float width,
                                             Color color, float zoom);

  static void Clear();
};

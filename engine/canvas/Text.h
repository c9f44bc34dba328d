#pragma once

#include <functional>
#include <string>

#include "engine/canvas/Graphic.h"
#include "engine/canvas/Layout.h"
#include "engine/draw/Fonts.h"

// A label. What a screen file gives it is a term, shown in the player's language; what code sets is shown as
// it is.
class Text : public Graphic {
 public:
  std::string text;  // the term, or the text itself
  float fontSize = 36;
  float minSize = 0;  // above 0: shrinks down to this until it fits its node
  bool bold = true, wrap = true;
  Align align = Align::Center, vertical = Align::Center;
  Color outline{0, 0, 0, 0}, shadow{0, 0, 0, 0};
  float outlineWidth = 0, lineSpacing = 1;
  Vec2 shadowOffset{0, -3};

  Text() { raycast = false; }

  void SetText(const std::string& literal);
  void SetTerm(const std::string& term);
  bool IsTerm() const { return !literal; }
  // What the player reads.
  const std::string& Shown() const;

  // For text that is being typed: where the letter at this byte begins, counted from the node's left edge,
  // and by how much the whole is moved.
  float PlaceOf(size_t byte) const;
  void SetShift(float x);

  void Draw(Painter& painter) override;
  Vec2 PreferredSize() const override;

  // Turns a term into the player's language; unknown terms come back as they are. Set by the game.
  static inline std::function<std::string(const std::string& term)> translate;
  // Called when the language has changed: labels with terms look them up again.
  static void LanguageChanged();

  FIELDS(Text, text, fontSize, minSize, bold, wrap, align, vertical, outline, shadow, outlineWidth,
         lineSpacing, shadowOffset, literal)

 private:
  TextLook Look(float size) const;
  float FittingSize() const;
  float ZoomToDraw(float zoom);

  bool literal = false;  // named as in screen files
  float shift_ = 0;
  mutable std::string shown_, shownOf_;
  mutable int shownIn_ = -1;
  // The size found last, and what it was found for.
  struct Fit {
    std::string shown;
    TextLook look;
    float minSize = 0;
    bool wrap = false;
    Vec2 room;
    bool operator==(const Fit&) const = default;
  };
  mutable Fit fit_;
  mutable float fittingSize_ = 0;
  std::shared_ptr<const Fonts::Picture> picture_;
  float seenZoom_ = 0, drawnZoom_ = 0;
};

#include "engine/canvas/Text.h"

#include <algorithm>

#include "engine/canvas/Screen.h"
#include "engine/object/World.h"

COMPONENT(Text);

static int language = 0;
static constexpr float kLargest = 1000;  // of letters
static constexpr float kReadable = 14;   // pixels; on small screens letters grow up to it where there is room

void Text::LanguageChanged() {
  ++language;
  World::changed = true;
}

void Text::SetText(const std::string& newText) {
  if (literal && text == newText) return;
  text = newText;
  literal = true;
  World::changed = true;
}

void Text::SetTerm(const std::string& term) {
  text = term;
  literal = false;
  World::changed = true;
}

const std::string& Text::Shown() const {
  if (literal || !translate) return text;
  if (shownIn_ != language || shownOf_ != text) {
    shown_ = translate(text);
    shownOf_ = text;
    shownIn_ = language;
  }
  return shown_;
}

TextLook Text::Look(float size) const {
  // What a screen from outside asks for must not take all the memory.
  auto within = [](float value, float most) { return std::clamp(value, -most, most); };
  return {std::clamp(size, 1.f, kLargest),
          bold,
          outline,
          within(outlineWidth, 20),
          shadow,
          {within(shadowOffset.x, 100), within(shadowOffset.y, 100)},
          within(lineSpacing, 10),
          static_cast<int>(align)};
}

float Text::FittingSize() const {
  Vec2 room = node().Size();
  float least = minSize > 0 ? minSize : fontSize,
        most = std::min(std::max(fontSize, kReadable / Screen::CanvasScale()), kLargest);
  if (least >= most || room.x <= 0 || room.y <= 0) return fontSize;  // a mere point sets no limit
  Fit fit{Shown(), Look(most), least, wrap, room};
  if (fit == fit_) return fittingSize_;
  fit_ = std::move(fit);
  for (float tried = most; tried > least; tried -= std::max(1.f, tried * 0.06f)) {
    Vec2 needed = Fonts::Measure(Look(tried), Shown(), wrap ? room.x : 0);
    if (needed.x <= room.x && needed.y <= room.y) return fittingSize_ = tried;
  }
  return fittingSize_ = least;
}

Vec2 Text::PreferredSize() const {
  float width = wrap ? node().Size().x : 0;
  return Fonts::Measure(Look(fontSize), Shown(), width);
}

float Text::PlaceOf(size_t byte) const {
  TextLook look = Look(FittingSize());
  float whole = Fonts::Measure(look, Shown(), 0).x,
        part = Fonts::Measure(look, std::string_view(Shown()).substr(0, byte), 0).x;
  return shift_ + (node().Size().x - whole) * static_cast<float>(align) / 2 + part;
}

void Text::SetShift(float x) {
  if (x == shift_) return;
  shift_ = x;
  World::changed = true;
}

// While a label grows or shrinks, its picture is stretched; it is drawn anew where it comes to rest. The
// first is drawn as for a screen at its full size, which is where popups that bounce in end up.
float Text::ZoomToDraw(float zoom) {
  float full = Screen::CanvasScale();
  auto same = [](float a, float b) { return std::abs(a - b) < 0.002f * b; };
  bool isAtRest = std::abs(std::exchange(seenZoom_, zoom) - zoom) < 1e-5f;
  if (same(drawnZoom_, zoom)) return drawnZoom_;
  if (drawnZoom_ == 0 && zoom < full * 1.2f)
    drawnZoom_ = full;
  else if (isAtRest || zoom > drawnZoom_ * 1.2f)
    drawnZoom_ = zoom;
  if (!same(drawnZoom_, zoom)) World::changed = true;  // so that it is seen at rest
  return drawnZoom_;
}

void Text::Draw(Painter& painter) {
  if (Shown().empty()) return;
  if (!picture_ && Fonts::AreBusy()) {
    World::changed = true;
    return;
  }
  Rect rect = node().LocalRect();
  auto made = Fonts::Draw(Look(FittingSize()), Shown(), wrap ? rect.w : 0, color.WithAlpha(1),
                          std::min(ZoomToDraw(painter.Zoom()), 16.f));
  if (made)
    picture_ = std::move(made);
  else
    World::changed = true;
  if (!picture_) return;
  Vec2 drawn = picture_->size;
  Vec2 free{rect.w - drawn.x, rect.h - drawn.y};
  float x = rect.x + shift_ + free.x * static_cast<float>(align) / 2;
  float y = rect.y + free.y * (1 - static_cast<float>(vertical) / 2);
  float m = picture_->margin;
  const Texture& texture = *picture_->texture;
  painter.DrawTexture(picture_->texture,
                      {0, 0, static_cast<float>(texture.width()), static_cast<float>(texture.height())},
                      {x - m, y - m, drawn.x + 2 * m, drawn.y + 2 * m}, Color{1, 1, 1, color.a});
}

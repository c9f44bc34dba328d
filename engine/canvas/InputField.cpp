/*
 * Edits one line of UTF-8 text with a caret, filters what comes in and shows the result in a
 * label. A click asks for the focus, after which Input sends text and keys here until it is lost.
 * Typed and set text passes through Accepted; then the value changes, Show redraws it and onChange
 * is raised, in that order. The caret counts bytes and has to stand at the start of a letter or at
 * the end, so steps go through Before and After.
 */
#include "engine/canvas/InputField.h"

#include <utf8proc.h>

#include <algorithm>

#include "engine/canvas/Image.h"
#include "engine/object/World.h"

COMPONENT(InputField);

namespace {

// Calls visit(code, bytes) for each letter; broken bytes are passed over.
template <class F>
void ForLetters(std::string_view text, const F& visit) {
  for (size_t at = 0; at < text.size();) {
    utf8proc_int32_t code;
    auto length = utf8proc_iterate(reinterpret_cast<const utf8proc_uint8_t*>(text.data()) + at,
                                   static_cast<utf8proc_ssize_t>(text.size() - at), &code);
    // A broken byte is skipped alone, and reading starts again at the next one.
    if (length <= 0) {
      ++at;
      continue;
    }
    if (!visit(code, text.substr(at, static_cast<size_t>(length)))) return;
    at += static_cast<size_t>(length);
  }
}

// In UTF-8 the bytes after a letter's first look like 10xxxxxx: "é" is c3 a9, and a9 is an inner
// byte.
bool IsInnerByte(char c) { return (static_cast<unsigned char>(c) & 0xc0) == 0x80; }
// Steps back over inner bytes to the start of the letter: in "aé" from 3 to 1. At 0 it stays.
size_t Before(const std::string& text, size_t at) {
  while (at > 0 && IsInnerByte(text[--at])) {
  }
  return at;
}
size_t After(const std::string& text, size_t at) {
  if (at < text.size()) ++at;
  while (at < text.size() && IsInnerByte(text[at])) ++at;
  return at;
}

}  // namespace

int InputField::LengthOf(const std::string& text) {
  int units = 0;
  ForLetters(text, [&](int32_t code, std::string_view) {
    // Codes above 0xffff take two units in UTF-16.
    units += code > 0xffff ? 2 : 1;
    return true;
  });
  return units;
}

// What of a text the field takes, as far as there is room.
std::string InputField::Accepted(const std::string& wanted) const {
  std::string taken;
  int units = 0;
  ForLetters(wanted, [&](int32_t code, std::string_view letter) {
    // A letter that does not fit is passed over and the rest still read, so "-1-2" becomes "-12".
    // Reaching past the limit ends it instead.
    bool fits = numeric ? (code >= '0' && code <= '9') || (code == '-' && taken.empty())
                        : code >= ' ' && code != 0x7f;
    if (!fits) return true;
    units += code > 0xffff ? 2 : 1;
    if (limit > 0 && units > limit) return false;
    taken += letter;
    return true;
  });
  return taken;
}

void InputField::SetText(const std::string& newText) {
  std::string accepted = Accepted(newText);
  if (accepted == value) return;
  // A caret at the end stays at the end of the new text. Another keeps its offset, moved on if
  // that falls inside a letter.
  bool atEnd = caret_ >= value.size();
  value = accepted;
  caret_ = atEnd ? value.size() : std::min(caret_, value.size());
  while (caret_ < value.size() && IsInnerByte(value[caret_])) ++caret_;
  Show();
  onChange(value);
}

void InputField::OnText(const std::string& typed) {
  if (!interactable) return;
  // Only what is typed is cut off at the limit, never what stands behind it.
  std::string taken = typed;
  // Drops whole letters from the end: with a limit of 5 and "abcd" there, "xyz" shrinks to "x".
  while (!taken.empty() && limit > 0 && LengthOf(value) + LengthOf(taken) > limit)
    taken.resize(Before(taken, taken.size()));
  std::string wanted = value.substr(0, caret_) + taken + value.substr(caret_);
  // The caret goes behind what is accepted up to the end of the typed part. In a numeric "12" with
  // the caret at 1, "a3" gives "132" and a caret at 2.
  size_t after = Accepted(wanted.substr(0, caret_ + taken.size())).size();
  std::string before = value;
  caret_ = std::min(caret_, value.size());
  size_t old = caret_;
  caret_ = after;
  std::string accepted = Accepted(wanted);
  // A second minus typed in front of "-5" changes nothing, but would have moved the caret from 0
  // to 1.
  if (accepted == before) {
    caret_ = old;
    return;
  }
  value = accepted;
  Show();
  onChange(value);
}

void InputField::OnKey(Input::Key key) {
  if (!interactable) return;
  // The bytes to erase lie between these two. They stay equal when the caret only moves, and for
  // Backspace at the start or Delete at the end.
  size_t from = caret_, to = caret_;
  switch (key) {
    case Input::Key::Left:
      caret_ = Before(value, caret_);
      break;
    case Input::Key::Right:
      caret_ = After(value, caret_);
      break;
    case Input::Key::Home:
      caret_ = 0;
      break;
    case Input::Key::End:
      caret_ = value.size();
      break;
    case Input::Key::Backspace:
      from = Before(value, caret_);
      break;
    case Input::Key::Delete:
      to = After(value, caret_);
      break;
    case Input::Key::Enter:
      // Submitted while the field still has the focus, so onSubmit comes before onEndEdit.
      onSubmit(value);
      return Deactivate();
    case Input::Key::Tab: {  // to the next field of the same form
      auto fields = node().parent()->GetInChildren<InputField>();
      auto next = std::ranges::find(fields, this);
      if (next != fields.end() && ++next != fields.end()) (*next)->Activate();
      return;
    }
    case Input::Key::Escape:
      return Deactivate();
  }
  if (from != to) {
    value.erase(from, to - from);
    caret_ = from;
  }
  Show();
  if (from != to) onChange(value);
}

void InputField::Deactivate() {
  // Without the test a field being disabled would take the focus from another one.
  if (IsFocused()) TextTarget::Focus(nullptr);
}

void InputField::OnEnable() {
  caret_ = value.size();
  Show();
}
void InputField::OnDisable() { Deactivate(); }

void InputField::OnPointerClick(const PointerEvent&) {
  if (interactable) Activate();
}

void InputField::OnFocus(bool focused) {
  if (focused) caret_ = value.size();
  Show();
  onFocus(focused);
  if (!focused) onEndEdit(value);
}

std::string InputField::Shown(const std::string& typed) const {
  if (!secret) return typed;
  std::string dots;
  // Counts first bytes only, so a letter of several bytes gets one dot.
  for (char byte : typed)
    if (!IsInnerByte(byte)) dots += "•";
  return dots;
}

void InputField::Show() {
  if (placeholder) placeholder->node().SetActive(value.empty());
  if (!text) return;
  text->SetText(Shown(value));
  if (!IsFocused()) {
    blinking_.Stop();
    if (mark_) mark_->SetActive(false);
    text->SetShift(0);
    return;
  }
  if (!mark_) {
    mark_ = Node::Create("caret", &text->node());
    mark_->SetSize({4, text->fontSize * 1.1f});
    mark_->AddComponent<Image>()->SetColor(text->color);
  }
  // A text longer than the field moves so that the caret stays in sight.
  size_t caret = Shown(value.substr(0, caret_)).size();
  // PlaceOf gets an offset in the shown text, where a dot takes three bytes: caret 2 in a secret
  // "abc" becomes 6. A place of 250 in a room of 200 shifts the text by -56, which leaves 6 for
  // the mark of width 4.
  float place = text->PlaceOf(caret), room = text->node().Size().x;
  text->SetShift(std::min(0.f, room - 6 - place));
  place = text->PlaceOf(caret);
  mark_->SetAnchors({0, 0.5f}, {0, 0.5f});
  mark_->SetAnchoredPosition({place, 0});
  // Blinking starts afresh at each Show, so the mark stays visible for the first half second after
  // a key.
  blinking_.Stop();
  mark_->SetActive(true);
  if (node().IsActive()) blinking_ = StartRoutine(Blink());
}

// Never ends by itself; Show stops it through blinking_.
Routine InputField::Blink() {
  while (true) {
    co_await RealSeconds(0.5);
    if (mark_) mark_->SetActive(!mark_->activeSelf());
  }
}

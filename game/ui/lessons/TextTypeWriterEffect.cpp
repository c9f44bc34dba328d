/*
 * Reveals a text in growing prefixes from a routine, with leadingChar behind each, then calls
 * onWritten. An empty text still waits out the first delay and calls it.
 */
#include "game/ui/lessons/TextTypeWriterEffect.h"

COMPONENT(TextTypeWriterEffect);

void TextTypeWriterEffect::OnStart() {
  if (auto* label = GetComponent<Text>()) ResetNewText(label->Shown());
}

void TextTypeWriterEffect::ResetNewText(const std::string& text) {
  auto* label = GetComponent<Text>();
  if (!label) return;
  // Otherwise two routines would write to the same label.
  StopRoutine(typing_);
  writer = text;
  label->SetText("");
  typing_ = StartRoutine(Type());
}

// The bytes of the letter that begins at a place.
static size_t LetterLength(const std::string& text, size_t at) {
  // UTF-8 continuation bytes look like 10xxxxxx, so "é" (C3 A9) gives 2 and is not cut in half.
  size_t length = 1;
  while (at + length < text.size() && (text[at + length] & 0xc0) == 0x80) ++length;
  return length;
}

Routine TextTypeWriterEffect::Type() {
  Ref<Text> label = GetComponent<Text>();
  label->SetText(leadingCharBeforeDelay ? leadingChar : "");
  co_await Seconds(delayBeforeStart);
  for (size_t end = 0; end < writer.size();) {
    end += LetterLength(writer, end);
    label->SetText(writer.substr(0, end) + leadingChar);
    co_await Seconds(timeBtwChars);
  }
  label->SetText(writer);
  onWritten();
}

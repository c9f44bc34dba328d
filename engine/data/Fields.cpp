#include "engine/data/Fields.h"

#include <fmt/format.h>

#include <algorithm>
#include <charconv>
#include <cmath>

#include "engine/data/Palette.h"
#include "engine/data/Reals.h"

const Field* FieldTable::Find(std::string_view name) const {
  for (const Field& field : *this)
    if (field.name == name) return &field;
  return base ? base->Find(name) : nullptr;
}

void ReadFields(const FieldTable& table, void* record, const Json& from) {
  if (from.IsNull()) return;
  for (const auto& [key, value] : from.Members()) {
    const Field* field = table.Find(key);
    if (!field) {
      if (onUnknownKey) onUnknownKey(table, key);
      continue;
    }
    try {
      field->type->Read(field->In(record), value);
    } catch (const JsonError& error) {
      throw JsonError(fmt::format("{}.{}: {}", table.record, key, error.what()));
    }
  }
}

static void WriteInto(const FieldTable& table, const void* record, Json::Map& members) {
  if (table.base) WriteInto(*table.base, record, members);
  for (const Field& field : table) members.emplace_back(field.name, field.type->Write(field.In(record)));
}

Json WriteFields(const FieldTable& table, const void* record) {
  Json::Map members;
  WriteInto(table, record, members);
  return Json(std::move(members));
}

void CopyFields(const FieldTable& table, void* to, const void* from) {
  if (table.base) CopyFields(*table.base, to, from);
  for (const Field& field : table) field.type->Copy(field.In(to), field.In(from));
}

std::vector<std::string> SplitWords(std::string_view text) {
  std::vector<std::string> words;
  size_t at = 0;
  while ((at = text.find_first_not_of(" ,\n\t", at)) != text.npos) {
    size_t end = std::min(text.find_first_of(" ,\n\t", at), text.size());
    words.emplace_back(text.substr(at, end - at));
    at = end;
  }
  return words;
}

std::vector<float> ParseFloats(std::string_view text, size_t least, size_t most) {
  std::vector<float> numbers;
  for (const std::string& word : SplitWords(text)) {
    float value = 0;
    if (!ReadReal(word, value) || !std::isfinite(value)) throw JsonError("not a number: " + word);
    numbers.push_back(value);
  }
  if (numbers.size() < least || numbers.size() > most)
    throw JsonError(fmt::format("takes {} to {} numbers: \"{}\"", least, most, text));
  return numbers;
}

Color ParseColor(std::string_view text) {
  if (text.empty()) return {};
  if (text[0] != '#') {
    if (const Color* named = Palette::Find(text)) return *named;
    throw JsonError("no such colour: " + std::string(text));
  }
  uint32_t value = 0;
  auto [end, error] = std::from_chars(text.data() + 1, text.data() + text.size(), value, 16);
  if (error != std::errc() || end != text.data() + text.size() || (text.size() != 7 && text.size() != 9))
    throw JsonError("not a colour: " + std::string(text));
  if (text.size() == 7) value = value << 8 | 0xff;
  auto part = [&](int shift) { return static_cast<float>(value >> shift & 0xff) / 255; };
  return {part(24), part(16), part(8), part(0)};
}

std::string WriteColor(Color color) {
  auto part = [](float value) { return static_cast<int>(std::lround(std::clamp(value, 0.f, 1.f) * 255)); };
  return fmt::format("#{:02x}{:02x}{:02x}{:02x}", part(color.r), part(color.g), part(color.b), part(color.a));
}

#include "engine/data/Palette.h"

#include <map>

#include "engine/data/Fields.h"
#include "engine/data/Files.h"
#include "engine/data/Log.h"

static std::map<std::string, Color, std::less<>>& Colors() {
  static std::map<std::string, Color, std::less<>> colors{
      {"white", {1, 1, 1, 1}}, {"black", {0, 0, 0, 1}}, {"clear", {1, 1, 1, 0}}};
  return colors;
}

const Color* Palette::Find(std::string_view name) {
  auto found = Colors().find(name);
  return found == Colors().end() ? nullptr : &found->second;
}

void Palette::Set(const std::string& name, Color color) { Colors()[name] = color; }

void Palette::Read(const std::string& file) {
  try {
    Json colors = Json::Parse(Files::Read(file).value_or("{}"));
    for (const auto& [name, color] : colors.Members()) Set(name, ParseColor(color.AsText()));
  } catch (const std::exception& error) {
    Log::Error(file + ": " + error.what());
  }
}

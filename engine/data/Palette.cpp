#include "engine/data/Palette.h"

#include <map>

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

#pragma once

#include <pugixml.hpp>
#include <string>

// One light for all drawings. It falls from the upper left and is warm; where it does not reach, a colour
// turns darker and redder. Each shape with tone="name" is shaped by it, and so is each shape that is filled
// and outlined in ink; tone="flat" on a shape or on a group around it keeps them as they are.
class Light {
 public:
  static constexpr int kVersion = 2;  // raise it when the light changes: all drawings are then made anew

  static bool IsTone(const std::string& name);

  // Lights the shapes of a whole drawing. Ink is the colour of outlines; they take on the colour that they
  // enclose.
  static void Fall(pugi::xml_node drawing, const std::string& ink);
};

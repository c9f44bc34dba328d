#pragma once

#include <stdexcept>
#include <string>
#include <string_view>

#include "engine/object/Node.h"

// Thrown when what was asked cannot be done, or does not hold; says why in words.
struct DriverError : std::runtime_error {
  using std::runtime_error::runtime_error;
};

// Plays the running game as a person would, for tests, robots and scripts. Nodes are named by the end of
// their path ("UIGameLose/btnPlay"; the suffix "(Clone)" may be left out).
class Driver {
 public:
  static constexpr double kFrame = 1.0 / 60;

  static void Wait(double seconds);
  static void Until(const std::string& path, double atMost);  // until the node is shown

  // Fails, and says so, when the node is hidden or lies under something else, or when nothing there answers.
  static void Tap(const std::string& path);
  static void Press(Vec2 point);  // canvas units, counted from the middle of the screen
  static void Drag(Vec2 from, Vec2 to, double seconds = 0.3);
  static void Type(const std::string& text);

  static Node* Find(const std::string& path);  // shown, or none
  static bool IsShown(const std::string& path) { return Find(path) != nullptr; }
  static std::string TextOf(const std::string& path);  // all that is written there
  static std::string Tree(const std::string& path = "");
  static std::string Saved(const std::string& key);
  static std::string Saved(const std::string& key, const std::string& field);
  static void Set(const std::string& key, const std::string& field, const std::string& value);
  static void Picture(const std::string& file);

 private:
  static Vec2 PlaceOf(Node& node);
};

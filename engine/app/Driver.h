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
  // Places are in canvas units, counted from the middle of the screen.
  static void Press(Vec2 point);
  // Twice, so many seconds apart, whatever lies there by then.
  static void TapTwice(const std::string& path, double apart = 0.12);
  static void PressTwice(Vec2 point, double apart = 0.12);
  static void Drag(Vec2 from, Vec2 to, double seconds = 0.3);
  static void Pinch(Vec2 middle, float factor);  // two fingers; above 1 they move apart
  static void Wheel(Vec2 point, float steps);    // up is positive
  static void Type(const std::string& text);
  static void PressKey(const std::string& key);  // "back", "escape", "enter", "tab", "backspace"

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
  static Vec2 PlaceToTap(const std::string& path);
  static void WaitUntilItCounts(const std::string& path);
};

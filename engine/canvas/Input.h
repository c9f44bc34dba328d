#pragma once

#include <string>

#include "engine/object/Listeners.h"
#include "engine/object/Node.h"
#include "engine/object/Vec.h"

class Graphic;

struct PointerEvent {
  Vec2 position;  // on the screen, in pixels, y up
  Vec2 pressed;   // where it went down
  Node* target;   // what lay topmost there
};

// A component that answers a finger. What is pressed is the topmost graphic there; the nearest node above it
// that has handlers gets the press, and everything that follows from it.
class PointerHandler {
 public:
  virtual ~PointerHandler() = default;
  virtual void OnPointerDown(const PointerEvent&) {}
  virtual void OnPointerUp(const PointerEvent&) {}
  virtual void OnPointerClick(const PointerEvent&) {}  // released over what was pressed
  // Whether it takes a press from the buttons inside it, as a gliding list does: the finger is to stop it.
  virtual bool Catches() const { return false; }
  // Handlers of dragging take a moving finger away from a button that they contain.
  virtual bool WantsDrag() const { return false; }
  virtual void OnBeginDrag(const PointerEvent&) {}
  virtual void OnDrag(const PointerEvent&) {}
  virtual void OnEndDrag(const PointerEvent&) {}
  // A press on anything at or below its node, whoever takes it.
  virtual void OnPressInside(const PointerEvent&) {}
  // Up is positive. The first that returns true keeps the others above it from being asked.
  virtual bool OnWheel(float) { return false; }
  // Two fingers, or a wheel that nothing else takes; above 1 they move apart.
  virtual bool OnPinch(float) { return false; }
};

// The finger, the wheel and the keyboard, whoever moves them: a person, a test or a robot.
class Input {
 public:
  static void PointerDown(Vec2 position);
  static void PointerMove(Vec2 position);
  static void PointerUp(Vec2 position);
  static void Wheel(float steps, Vec2 position);
  static void Pinch(float factor, Vec2 position);
  static void TypeText(const std::string& text);
  enum class Key { Backspace, Delete, Enter, Tab, Escape, Left, Right, Home, End };
  static void PressKey(Key key);

  static Vec2 PointerPosition() { return position; }
  static Node* PressedTarget();  // what lay topmost under the last press
  // A press begins anywhere at all; for hints that end with the next tap.
  static inline Listeners<> onAnyPress;
  static void Reset();

 private:
  static inline Vec2 position;
};

// A component that the keyboard writes to while it has the focus.
class TextTarget {
 public:
  virtual ~TextTarget() = default;
  virtual void OnText(const std::string& text) = 0;
  virtual void OnKey(Input::Key key) = 0;
  virtual void OnFocus(bool focused) = 0;

  static void Focus(Component* target);  // also a TextTarget; none takes the focus away
  static Component* Focused();
};

#include "engine/canvas/Input.h"

#include <cmath>

#include "engine/canvas/Graphic.h"
#include "engine/canvas/Screen.h"
#include "engine/canvas/Stage.h"
#include "engine/object/World.h"

namespace {

constexpr float kDragStart = 12;  // pixels at a height of 720 that a finger may tremble

Ref<Node> pressedNode, pressedTarget, dragNode;
bool dragging = false;
Vec2 pressedAt;
Ref<Component> focused;

template <class F>
void ForHandlers(Node* node, const F& call) {
  if (!node) return;
  Ref<Node> alive = node;
  for (size_t i = 0; alive && i < node->components().size(); ++i) {
    Component* component = node->components()[i];
    if (!component->IsActiveAndEnabled()) continue;
    if (auto* handler = dynamic_cast<PointerHandler*>(component))
      Guarded(component->type().name, [&] { call(*handler); });
  }
}

template <class Match>
Node* HandlerAbove(Node* from, const Match& match) {
  for (Node* node = from; node; node = node->parent())
    for (Component* component : node->components())
      if (component->IsActiveAndEnabled())
        if (auto* handler = dynamic_cast<PointerHandler*>(component); handler && match(*handler)) return node;
  return nullptr;
}

PointerEvent EventAt(Vec2 position) { return {position, pressedAt, pressedTarget.Get()}; }

}  // namespace

void Input::PointerDown(Vec2 at) {
  position = at;
  down = true;
  dragging = false;
  pressedAt = at;
  Graphic* hit = Stage::Pick(at);
  pressedTarget = hit ? &hit->node() : nullptr;
  pressedNode = HandlerAbove(pressedTarget.Get(), [](PointerHandler&) { return true; });
  dragNode = HandlerAbove(pressedTarget.Get(), [](PointerHandler& handler) { return handler.WantsDrag(); });
  if (focused && &focused->node() != pressedNode.Get()) TextTarget::Focus(nullptr);
  onAnyPress();
  PointerEvent event = EventAt(at);
  for (Ref<Node> node = pressedTarget; node; node = node ? node->parent() : nullptr)
    ForHandlers(node.Get(), [&](PointerHandler& handler) { handler.OnPressInside(event); });
  ForHandlers(pressedNode.Get(), [&](PointerHandler& handler) { handler.OnPointerDown(event); });
}

void Input::PointerMove(Vec2 at) {
  position = at;
  if (!down || !dragNode) return;
  PointerEvent event = EventAt(at);
  if (!dragging) {
    float tremble = kDragStart * static_cast<float>(Screen::height) / 720;
    if ((at - pressedAt).Length() < tremble) return;
    dragging = true;
    if (pressedNode != dragNode) {
      ForHandlers(pressedNode.Get(), [&](PointerHandler& handler) { handler.OnPointerUp(event); });
      pressedNode = nullptr;
    }
    ForHandlers(dragNode.Get(), [&](PointerHandler& handler) { handler.OnBeginDrag(event); });
  }
  ForHandlers(dragNode.Get(), [&](PointerHandler& handler) { handler.OnDrag(event); });
}

void Input::PointerUp(Vec2 at) {
  if (!down) return;
  PointerMove(at);
  down = false;
  PointerEvent event = EventAt(at);
  if (dragging) ForHandlers(dragNode.Get(), [&](PointerHandler& handler) { handler.OnEndDrag(event); });
  Ref<Node> pressed = pressedNode;
  pressedNode = nullptr;
  ForHandlers(pressed.Get(), [&](PointerHandler& handler) { handler.OnPointerUp(event); });
  if (dragging || !pressed) return;
  Graphic* hit = Stage::Pick(at);
  Node* over = hit ? HandlerAbove(&hit->node(), [](PointerHandler&) { return true; }) : nullptr;
  if (over == pressed.Get())
    ForHandlers(over, [&](PointerHandler& handler) { handler.OnPointerClick(event); });
}

void Input::PointerCancel() {
  if (!down) return;
  down = false;
  PointerEvent event = EventAt(position);
  if (dragging) ForHandlers(dragNode.Get(), [&](PointerHandler& handler) { handler.OnEndDrag(event); });
  ForHandlers(std::exchange(pressedNode, nullptr).Get(),
              [&](PointerHandler& handler) { handler.OnPointerUp(event); });
}

// Asks the handlers from the topmost graphic upwards until one answers.
template <class Ask>
static bool AskAbove(Vec2 at, const Ask& ask) {
  Graphic* hit = Stage::Pick(at);
  bool taken = false;
  for (Ref<Node> node = hit ? &hit->node() : nullptr; node && !taken; node = node ? node->parent() : nullptr)
    ForHandlers(node.Get(), [&](PointerHandler& handler) { taken = taken || ask(handler); });
  return taken;
}

void Input::Wheel(float steps, Vec2 at) {
  if (down) return;
  if (!AskAbove(at, [&](PointerHandler& handler) { return handler.OnWheel(steps); }))
    Pinch(std::pow(1.15f, steps), at);
}
void Input::Pinch(float factor, Vec2 at) {
  AskAbove(at, [&](PointerHandler& handler) { return handler.OnPinch(factor); });
}

void Input::TypeText(const std::string& text) {
  if (auto* target = dynamic_cast<TextTarget*>(focused.Get()))
    Guarded("typing", [&] { target->OnText(text); });
}
void Input::PressKey(Key key) {
  if (auto* target = dynamic_cast<TextTarget*>(focused.Get())) Guarded("key", [&] { target->OnKey(key); });
}
Node* Input::PressedTarget() { return pressedTarget.Get(); }
void Input::Reset() {
  onAnyPress.Clear();
  down = dragging = false;
  pressedNode = pressedTarget = dragNode = nullptr;
  focused = nullptr;
}

void TextTarget::Focus(Component* next) {
  if (focused == next) return;
  auto* before = dynamic_cast<TextTarget*>(focused.Get());
  focused = next;
  if (before) Guarded("focus", [&] { before->OnFocus(false); });
  if (auto* now = dynamic_cast<TextTarget*>(next)) Guarded("focus", [&] { now->OnFocus(true); });
}
Component* TextTarget::Focused() { return focused.Get(); }

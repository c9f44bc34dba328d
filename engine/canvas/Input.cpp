/*
 * Turns fingers, the mouse, the wheel and keys into calls on the handlers of nodes. Down makes a
 * Press and settles who answers it and who may be dragged, Move turns it into a drag or a step of
 * a pinch, and Up ends it, with a click if it was still a tap. The mouse takes the same path as
 * finger -1. The list of presses, the last target and the focused component are shared by these
 * functions. Handlers may change the scene or the presses while they run, so nodes are held by Ref
 * and presses by shared pointers.
 */
#include "engine/canvas/Input.h"

#include <algorithm>
#include <cmath>
#include <map>
#include <memory>
#include <optional>
#include <utility>
#include <vector>

#include "engine/canvas/Button.h"
#include "engine/canvas/DoubleTap.h"
#include "engine/canvas/Fingers.h"
#include "engine/canvas/Graphic.h"
#include "engine/canvas/Screen.h"
#include "engine/canvas/Stage.h"
#include "engine/object/World.h"

namespace {

constexpr int64_t kMouse = -1;  // for a finger
// How far one may tremble before it drags: pixels at a height of 720, and a part of its tip where that is
// more.
constexpr float kTremble = 12, kTrembleOfTip = 0.2f;

// What one finger does, from where it goes down until it leaves.
struct Press {
  int64_t finger;
  Vec2 from, at;
  Ref<Node> target, node, dragged;  // what lay topmost, who answers it, and who would follow the finger
  bool isDragging = false, isPinching = false;

  PointerEvent Event() const { return {at, from, target.Get()}; }
};
// Shared, so that a caller's press outlives its removal from the list by a handler.
std::vector<std::shared_ptr<Press>> presses;  // in the order in which they began
Ref<Node> lastTarget;
Ref<Component> focused;

template <class F>
void ForHandlers(Node* node, const F& call) {
  if (!node) return;
  // A handler may destroy the node or change its components, so both the node and the count are
  // tested anew in each round.
  Ref<Node> alive = node;
  for (size_t i = 0; alive && i < node->components().size(); ++i) {
    Component* component = node->components()[i];
    if (!component->IsActiveAndEnabled()) continue;
    if (auto* handler = dynamic_cast<PointerHandler*>(component))
      Guarded(component->type().name, [&] { call(*handler); });
  }
}

// Begins with the node itself and returns the node, not the handler that matched. ForHandlers then
// calls the other active handlers of that node too.
template <class Match>
Node* HandlerAbove(Node* from, const Match& match) {
  for (Node* node = from; node; node = node->parent())
    for (Component* component : node->components())
      if (component->IsActiveAndEnabled())
        if (auto* handler = dynamic_cast<PointerHandler*>(component); handler && match(*handler)) return node;
  return nullptr;
}

// Who answers a press on it.
Node* AnswerOf(Graphic* hit) {
  return hit ? HandlerAbove(&hit->node(), [](PointerHandler&) { return true; }) : nullptr;
}
bool IsButton(Graphic* hit) {
  Node* node = AnswerOf(hit);
  return node && node->GetComponent<Button>();
}

// How far a place lies from a rectangle on the screen, if a fingertip in its middle would cover it.
std::optional<float> WithinReach(Vec2 at, Vec2 low, Vec2 high) {
  Vec2 off{at.x - std::clamp(at.x, low.x, high.x), at.y - std::clamp(at.y, low.y, high.y)};
  // With a tip of 40, a button 30 wide is reached from up to 5 pixels beside it, and one of 40 or
  // more only from within. Each axis is judged alone.
  auto isNear = [](float off, float size) { return std::abs(off) <= std::max(0.f, Fingers::tip - size) / 2; };
  if (!isNear(off.x, high.x - low.x) || !isNear(off.y, high.y - low.y)) return {};
  return off.Length();
}

// What a finger means.
Graphic* Meant(Vec2 at) {
  Graphic* hit = Stage::Pick(at);
  Node* answer = AnswerOf(hit);
  // True if the node that answers is itself the nearest one that wants drags, such as the bare
  // ground of a list. A tap there may still mean a small button close by.
  bool isOnlyDragged =
      answer && answer == HandlerAbove(answer, [](PointerHandler& one) { return one.WantsDrag(); });
  if (Fingers::tip <= 0 || (answer && !isOnlyDragged)) return hit;
  std::map<float, Vec2> buttons;  // by their distance
  for (const Stage::Item& item : Stage::Items()) {
    if (!item.takesTaps || !IsButton(item.graphic)) continue;
    Rect rect = item.graphic->node().LocalRect();
    Vec2 low = item.toScreen * Vec2{rect.x, rect.y},
         high = item.toScreen * Vec2{rect.x + rect.w, rect.y + rect.h};
    // The map sorts by distance, so the nearest button is tried first. Of two at the same distance
    // the later item stays.
    if (auto distance = WithinReach(at, low, high)) buttons[*distance] = (low + high) * 0.5f;
  }
  for (const auto& [distance, middle] : buttons)
    if (Graphic* button = Stage::Pick(middle); IsButton(button)) return button;  // and nothing lies over it
  return hit;
}

std::shared_ptr<Press> PressOf(int64_t finger) {
  auto found = std::ranges::find(presses, finger, &Press::finger);
  return found == presses.end() ? nullptr : *found;
}

// Asks the handlers from the topmost graphic upwards until one answers.
template <class Ask>
bool AskAbove(Vec2 at, const Ask& ask) {
  Graphic* hit = Stage::Pick(at);
  bool taken = false;
  // A handler may destroy its node, so the parent is read only while the node lives. Once one has
  // taken it, the rest of that node's handlers are skipped as well.
  for (Ref<Node> node = hit ? &hit->node() : nullptr; node && !taken; node = node ? node->parent() : nullptr)
    ForHandlers(node.Get(), [&](PointerHandler& handler) { taken = taken || ask(handler); });
  return taken;
}

bool Pinches(float factor, Vec2 at) {
  return AskAbove(at, [&](PointerHandler& handler) { return handler.OnPinch(factor); });
}

// Without a tap.
void LetGo(Press& press) {
  // isDragging and node are emptied before their handlers run, so letting go again tells nobody
  // twice. Afterwards Move finds nothing to drag, and Up finds nobody to click.
  PointerEvent event = press.Event();
  if (std::exchange(press.isDragging, false))
    ForHandlers(press.dragged.Get(), [&](PointerHandler& handler) { handler.OnEndDrag(event); });
  press.dragged = nullptr;
  ForHandlers(std::exchange(press.node, nullptr).Get(),
              [&](PointerHandler& handler) { handler.OnPointerUp(event); });
}

// Both fingers must have gone down where something can be pinched: a thumb that rests there leaves the
// buttons to the other one.
bool JoinsPinch(Press& press) {
  auto canPinch = [](const Press& one) {
    // Asking is a real call of OnPinch; a factor of 1 says that the fingers have not moved apart.
    constexpr float kUnchanged = 1;
    return one.isPinching || Pinches(kUnchanged, one.from);
  };
  if (presses.size() < 2 || !canPinch(press)) return false;
  // Goes through a copy, because LetGo calls handlers that may change the list.
  for (const auto& other : std::vector(presses))
    if (other.get() != &press && canPinch(*other)) {
      other->isPinching = press.isPinching = true;
      LetGo(*other);
    }
  return press.isPinching;
}

void MovePinch(Press& press, Vec2 at) {
  std::vector<const Press*> pair;
  for (const auto& one : presses)
    if (one->isPinching) pair.push_back(one.get());
  // At least 1 pixel, so that the division below never meets zero.
  auto apart = [&] { return std::max(1.f, (pair[0]->at - pair[1]->at).Length()); };
  bool areTwo = pair.size() == 2;
  // Must be measured before the press moves. Each factor counts from the last step, not from the
  // start: from 100 pixels apart to 150 gives 1.5. With one or three fingers pinching, only the
  // position is kept.
  float before = areTwo ? apart() : 0;
  press.at = at;
  if (areTwo) Pinches(apart() / before, (pair[0]->at + pair[1]->at) * 0.5f);
}

}  // namespace

void Input::PointerDown(Vec2 at) { Fingers::Down(kMouse, at); }
void Input::PointerMove(Vec2 at) {
  position = at;
  Fingers::Move(kMouse, at);
}
void Input::PointerUp(Vec2 at) { Fingers::Up(kMouse, at); }

void Fingers::Down(int64_t finger, Vec2 at) {
  // For a finger without a press PressOf gives null, which matches nothing in the list.
  std::erase(presses, PressOf(finger));
  auto press = presses.emplace_back(std::make_shared<Press>(finger, at, at));
  // The new press must already be in the list, since JoinsPinch counts it there. One that joins
  // gets no target and presses nothing.
  if (JoinsPinch(*press)) return;
  DoubleTap::Continue(at);
  Graphic* hit = Meant(at);
  lastTarget = press->target = hit ? &hit->node() : nullptr;
  Node* catcher =
      HandlerAbove(press->target.Get(), [](PointerHandler& handler) { return handler.Catches(); });
  press->node = catcher ? catcher : AnswerOf(hit);
  press->dragged =
      HandlerAbove(press->target.Get(), [](PointerHandler& handler) { return handler.WantsDrag(); });
  // Comes before the handlers of the press, so a field ends its editing before a button elsewhere
  // reacts. A press on the field's own node keeps the focus.
  if (focused && &focused->node() != press->node.Get()) TextTarget::Focus(nullptr);
  Input::onAnyPress();
  // Made only now, because the listeners above may have destroyed the target, and the Ref then
  // gives null.
  PointerEvent event = press->Event();
  for (Ref<Node> node = press->target; node; node = node ? node->parent() : nullptr)
    ForHandlers(node.Get(), [&](PointerHandler& handler) { handler.OnPressInside(event); });
  ForHandlers(press->node.Get(), [&](PointerHandler& handler) { handler.OnPointerDown(event); });
}

void Fingers::Move(int64_t finger, Vec2 at) {
  auto press = PressOf(finger);
  if (!press) return;
  if (press->isPinching) return MovePinch(*press, at);
  press->at = at;
  if (!press->dragged) return;
  PointerEvent event = press->Event();
  if (!press->isDragging) {
    // At a height of 1440 the first part is 24 pixels; a tip of 150 makes the second 30, and the
    // larger counts.
    float tremble = std::max(kTremble * static_cast<float>(Screen::height) / 720, kTrembleOfTip * tip);
    if ((at - press->from).Length() < tremble) return;
    // A thing follows one finger at a time.
    bool isTaken = std::ranges::any_of(
        presses, [&](const auto& other) { return other->isDragging && other->dragged == press->dragged; });
    if (isTaken) return LetGo(*press);
    press->isDragging = true;
    // A button inside the dragged node is released here and gets no click. If the dragged node
    // itself took the press, it hears OnPointerUp at the end, after OnEndDrag.
    if (press->node != press->dragged)
      ForHandlers(std::exchange(press->node, nullptr).Get(),
                  [&](PointerHandler& handler) { handler.OnPointerUp(event); });
    ForHandlers(press->dragged.Get(), [&](PointerHandler& handler) { handler.OnBeginDrag(event); });
  }
  ForHandlers(press->dragged.Get(), [&](PointerHandler& handler) { handler.OnDrag(event); });
}

void Fingers::Up(int64_t finger, Vec2 at) {
  auto press = PressOf(finger);
  if (!press) return;
  // A finger that jumped far without a move in between becomes a drag here and not a tap.
  Move(finger, at);
  std::erase(presses, press);
  // Both are read before LetGo, which empties them. The click therefore follows OnPointerUp.
  Ref<Node> pressed = press->node;
  bool isTap = !press->isDragging && pressed;
  LetGo(*press);
  if (!isTap) return;
  // Looked up after the release, whose handlers may have changed the scene. A press that a catcher
  // took from a button ends without a click over that button, since the button's node answers
  // here.
  Node* over = AnswerOf(Meant(at));
  PointerEvent event = press->Event();
  if (over == pressed.Get())
    ForHandlers(over, [&](PointerHandler& handler) { handler.OnPointerClick(event); });
}

void Fingers::AllLeft() {
  // The list is emptied first, so the handlers called here already find no finger down.
  for (const auto& press : std::exchange(presses, {})) LetGo(*press);
}

void Input::Wheel(float steps, Vec2 at) {
  if (!presses.empty()) return;
  // If nobody takes the wheel, each step pinches by 1.15: two steps give 1.3225, and two steps
  // back undo it.
  if (!AskAbove(at, [&](PointerHandler& handler) { return handler.OnWheel(steps); }))
    Pinch(std::pow(1.15f, steps), at);
}
void Input::Pinch(float factor, Vec2 at) { Pinches(factor, at); }

void Input::TypeText(const std::string& text) {
  if (auto* target = dynamic_cast<TextTarget*>(focused.Get()))
    Guarded("typing", [&] { target->OnText(text); });
}
void Input::PressKey(Key key) {
  if (auto* target = dynamic_cast<TextTarget*>(focused.Get())) Guarded("key", [&] { target->OnKey(key); });
}
Node* Input::PressedTarget() { return lastTarget.Get(); }
// Forgets the presses and the focus without telling their handlers, unlike AllLeft and Focus.
void Input::Reset() {
  onAnyPress.Clear();
  presses.clear();
  lastTarget = nullptr;
  focused = nullptr;
}

void TextTarget::Focus(Component* next) {
  if (focused == next) return;
  auto* before = dynamic_cast<TextTarget*>(focused.Get());
  // Set before either side is told, so that inside OnFocus a field already sees whether it has the
  // focus; InputField::Show depends on that.
  focused = next;
  if (before) Guarded("focus", [&] { before->OnFocus(false); });
  if (auto* now = dynamic_cast<TextTarget*>(next)) Guarded("focus", [&] { now->OnFocus(true); });
}
Component* TextTarget::Focused() { return focused.Get(); }

/*
 * Plays the running game one fixed frame at a time. An action turns a path or a canvas place into
 * screen pixels, hands it to Input or Fingers and then steps App, so the game has dealt with it
 * when the call returns. Taps by path go through PlaceToTap first, which throws DriverError when a
 * person could not have made that tap. What reads the game back works on the live node tree or on
 * SettingsStore.
 */
#include "engine/app/Driver.h"

#include <fmt/format.h>

#include <cmath>
#include <map>

#include "engine/app/App.h"
#include "engine/canvas/Button.h"
#include "engine/canvas/Fingers.h"
#include "engine/canvas/Screen.h"
#include "engine/canvas/Stage.h"
#include "engine/canvas/Text.h"
#include "engine/data/SettingsStore.h"

void Driver::Wait(double seconds) {
  // At least one frame, so that even "wait 0" lets starts run.
  do {
    App::Step(kFrame);
    // Wait(0.05) takes three frames of 1/60 s. Rounding may leave a tiny positive rest after them,
    // which the limit of 1e-6 keeps from costing a fourth.
    seconds -= kFrame;
  } while (seconds > 1e-6);
}

Node* Driver::Find(const std::string& path) { return World::FindActive(path); }

static Node& Shown(const std::string& path) {
  Node* node = Driver::Find(path);
  if (!node) throw DriverError(path + " is not shown");
  return *node;
}

void Driver::Until(const std::string& path, double atMost) {
  // Looks before it steps: a node already shown costs no frame, and an atMost of 0 means one look.
  // The time is counted in frames stepped, not by a clock.
  for (double waited = 0; !Find(path); waited += kFrame) {
    if (waited >= atMost) throw DriverError(fmt::format("{} was not shown within {} s", path, atMost));
    App::Step(kFrame);
  }
}

Vec2 Driver::PlaceOf(Node& node) {
  Layout::Update();
  return Stage::ToScreen(node) * node.LocalRect().Center();
}

static bool IsAtOrBelow(const Node* node, const Node* top) {
  for (; node; node = node->parent())
    if (node == top) return true;
  return false;
}

// A person looks before tapping.
void Driver::WaitUntilItCounts(const std::string& path) {
  // Looks anew each frame, since the node may move or vanish meanwhile; if it vanishes, Shown
  // throws. The 1.2 s outlast both the 0.45 s after a tap and the 0.9 s of a new price in
  // Button.cpp. When they run out nothing is thrown and the tap goes ahead.
  for (double waited = 0; waited < 1.2; waited += kFrame) {
    Vec2 point = PlaceOf(Shown(path));
    Graphic* hit = Stage::Pick(point);
    auto* button = hit ? hit->node().GetInParents<Button>() : nullptr;
    if (!button || button->CountsAt(point)) return;
    App::Step(kFrame);
  }
}

// Where a tap on it goes; fails if it cannot be tapped.
Vec2 Driver::PlaceToTap(const std::string& path) {
  WaitUntilItCounts(path);
  // Looked up again because the frames stepped while waiting may have removed or replaced the
  // node.
  Node& node = Shown(path);
  Vec2 point = PlaceOf(node);
  if (point.x < 0 || point.y < 0 || point.x >= static_cast<float>(Screen::width) ||
      point.y >= static_cast<float>(Screen::height))
    throw DriverError(fmt::format("{} lies outside the screen", path));
  Graphic* hit = Stage::Pick(point);
  // The topmost graphic may be a child of the node, such as a label on a button, but not something
  // else that covers it.
  if (!hit || !IsAtOrBelow(&hit->node(), &node))
    throw DriverError(
        fmt::format("{} does not take taps there: {} does", path, hit ? hit->node().Path() : "nothing"));
  // The handler may also sit above the named node: a tap on a label is answered by the button that
  // holds it.
  bool answers = false;
  for (Node* above = &hit->node(); above && !answers; above = above->parent())
    for (Component* component : above->components())
      if (component->IsActiveAndEnabled() && dynamic_cast<PointerHandler*>(component)) answers = true;
  auto* button = hit->node().GetInParents<Button>();
  if (!answers ||
      (button && IsAtOrBelow(&button->node(), &node) && (!button->enabled() || !button->interactable)))
    throw DriverError(path + " is disabled");
  return point;
}

static Vec2 FromCanvas(Vec2 point) {
  // On a screen of 1280 x 720 with a canvas scale of 0.5, (100, -40) becomes (690, 340).
  return point * Screen::CanvasScale() +
         Vec2{static_cast<float>(Screen::width), static_cast<float>(Screen::height)} * 0.5f;
}

static void PressAt(Vec2 place) {
  Input::PointerDown(place);
  // Down and up need a frame between them, so that the game sees the pointer held before it is let
  // go.
  App::Step(Driver::kFrame);
  Input::PointerUp(place);
  App::Step(Driver::kFrame);
}

static void PressTwiceAt(Vec2 place, double apart) {
  PressAt(place);
  // `apart` runs from press to press, and the first press has already used two frames. The default
  // 0.12 leaves about 0.087 s, which Wait rounds up to six frames, so the presses start eight
  // frames apart. Shorter gaps skip Wait, which would add at least one frame.
  if (apart > 2 * Driver::kFrame) Driver::Wait(apart - 2 * Driver::kFrame);
  PressAt(place);
}

void Driver::Tap(const std::string& path) { PressAt(PlaceToTap(path)); }
void Driver::Press(Vec2 point) { PressAt(FromCanvas(point)); }
void Driver::PressTwice(Vec2 point, double apart) { PressTwiceAt(FromCanvas(point), apart); }
void Driver::TapTwice(const std::string& path, double apart) { PressTwiceAt(PlaceToTap(path), apart); }

void Driver::Pinch(Vec2 middle, float factor) {
  constexpr float kSteps = 10, kApart = 100;
  auto at = [&](int side, float step) {
    // Grows by the same ratio at each step: with a factor of 2 each finger is 100 units from the
    // middle at first, about 141 after five steps and 200 at the end. The factor must be above 0,
    // as pow gives no number for a negative base and a broken exponent.
    float apart = kApart * std::pow(factor, step / kSteps);
    return FromCanvas(middle + Vec2{static_cast<float>(side) * apart, 0});
  };
  // The sides -1 and 1 become the finger numbers 0 and 2.
  for (int side : {-1, 1}) Fingers::Down(side + 1, at(side, 0));
  for (float step = 1; step <= kSteps; ++step) {
    for (int side : {-1, 1}) Fingers::Move(side + 1, at(side, step));
    App::Step(kFrame);
  }
  for (int side : {-1, 1}) Fingers::Up(side + 1, at(side, kSteps));
  App::Step(kFrame);
}

void Driver::Wheel(Vec2 point, float steps) {
  Input::Wheel(steps, FromCanvas(point));
  App::Step(kFrame);
}

void Driver::Drag(Vec2 from, Vec2 to, double seconds) {
  Vec2 start = FromCanvas(from), end = FromCanvas(to);
  int steps = std::max(2, static_cast<int>(seconds / kFrame));
  Input::PointerDown(start);
  for (int i = 1; i <= steps; ++i) {
    // Stepping before the move lets the game see the press at its start for a frame. The last move
    // lands on `end`, and the release follows within the same frame. The default 0.3 s makes 18
    // moves.
    App::Step(kFrame);
    Input::PointerMove(start + (end - start) * (static_cast<float>(i) / static_cast<float>(steps)));
  }
  Input::PointerUp(end);
  App::Step(kFrame);
}

void Driver::Type(const std::string& text) {
  if (!TextTarget::Focused()) throw DriverError("nothing takes the keyboard; tap an input field first");
  Input::TypeText(text);
  App::Step(kFrame);
}

void Driver::PressKey(const std::string& key) {
  static const std::map<std::string, void (*)()> kKeys = {
      {"back", [] { App::onBackButton(); }},
      {"escape", &App::PressEscape},
      {"enter", [] { Input::PressKey(Input::Key::Enter); }},
      {"tab", [] { Input::PressKey(Input::Key::Tab); }},
      {"backspace", [] { Input::PressKey(Input::Key::Backspace); }}};
  auto found = kKeys.find(key);
  if (found == kKeys.end()) throw DriverError("no such key: " + key);
  found->second();
  App::Step(kFrame);
}

std::string Driver::TextOf(const std::string& path) {
  std::string all;
  for (Text* text : Shown(path).GetInChildren<Text>(false)) {
    if (text->Shown().empty()) continue;
    if (!all.empty()) all += " ";
    all += text->Shown();
  }
  return all;
}

static void AddTree(const Node& node, int depth, std::string& out) {
  // A hidden node drops out with all that lies below it.
  if (!node.IsActive()) return;
  out += std::string(static_cast<size_t>(depth) * 2, ' ') + node.name;
  if (auto* text = node.GetComponent<Text>()) out += " \"" + text->Shown() + "\"";
  if (auto* button = node.GetComponent<Button>())
    out += button->enabled() && button->interactable ? " [button]" : " [disabled]";
  out += "\n";
  for (const Node* child : node.children()) AddTree(*child, depth + 1, out);
}

std::string Driver::Tree(const std::string& path) {
  std::string out;
  if (!path.empty()) {
    AddTree(Shown(path), 0, out);
  } else {
    for (Node* root : {&World::SceneRoot(), &World::PersistentRoot()}) AddTree(*root, 0, out);
  }
  return out;
}

std::string Driver::Saved(const std::string& key) {
  auto found = SettingsStore::All().find(key);
  if (found == SettingsStore::All().end()) throw DriverError("nothing is saved under " + key);
  return std::visit([](const auto& value) { return fmt::format("{}", value); }, found->second);
}

std::string Driver::Saved(const std::string& key, const std::string& field) {
  // A stored value that is no JSON throws JsonError here, not DriverError; CheckSaved in
  // Script.cpp relies on the difference.
  Json values = Json::Parse(Saved(key));
  const Json* value = values.Find(field);
  if (!value) throw DriverError(fmt::format("{} has no field {}", key, field));
  return value->AsText();
}

void Driver::Set(const std::string& key, const std::string& field, const std::string& value) {
  std::string text = SettingsStore::GetString(key);
  // Starts from the stored object, so its other fields are kept.
  Json values = text.empty() ? Json::MakeMap() : Json::Parse(text);
  // What reads as JSON is taken as such; everything else is a text.
  try {
    // The value 12 becomes a number, while hello does not parse and is kept as a text.
    values[field] = Json::Parse(value);
  } catch (const JsonError&) {
    values[field] = Json(value);
  }
  SettingsStore::SetString(key, values.Write());
}

void Driver::Picture(const std::string& file) {
  if (!App::SavePicture(file)) throw DriverError("the picture could not be written: " + file);
}

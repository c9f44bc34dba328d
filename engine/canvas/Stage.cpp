/*
 * Walks the node trees and gathers each active graphic with its matrix, alpha, clip and order in
 * one shared list. Draw runs through that list from the bottom and Pick from the top, so what is
 * seen in front is also tapped first. Both update the layout beforehand. Screen and Canvas settle
 * the sizes on which the matrices rest.
 */
#include "engine/canvas/Stage.h"

#include <algorithm>
#include <cmath>

#include "engine/canvas/Button.h"
#include "engine/canvas/CanvasGroup.h"
#include "engine/canvas/Layout.h"
#include "engine/canvas/Screen.h"
#include "engine/object/World.h"

COMPONENT(Canvas);
COMPONENT(CanvasGroup);
COMPONENT(RectMask);
COMPONENT(Camera);

void Screen::SetSize(int newWidth, int newHeight) {
  if (newWidth == width && newHeight == height) return;
  width = newWidth;
  height = newHeight;
  safeArea = {0, 0, static_cast<float>(width), static_cast<float>(height)};
  for (Canvas* canvas : World::FindComponents<Canvas>()) canvas->FitScreen();
  World::changed = true;
  if (onResize.IsEmpty()) return;
  // Listeners may measure nodes, so the layout for the new size is finished before they are
  // called.
  Layout::Update();
  onResize();
}

// Halfway between fitting the reference's width and fitting its height.
float Screen::CanvasScale() {
  constexpr float kLeastHeight = 978;  // the tallest frames fit in with their titles
  auto wide = static_cast<float>(width), high = static_cast<float>(height);
  // The second term keeps a canvas at least 978 units high. 1920 by 1080 gives 1; 2400 by 1080
  // would give 1.118 but is held at 1.104.
  return std::min(std::sqrt(wide / 1920 * high / 1080), high / kLeastHeight);
}

void CanvasGroup::SetAlpha(float value) {
  if (value == alpha) return;
  alpha = value;
  World::changed = true;
}

void Canvas::SetSorting(SortingLayer newLayer, int newOrder) {
  overrideSorting = true;
  layer = newLayer;
  order = newOrder;
  World::changed = true;
}

void Canvas::OnCreate() { FitScreen(); }

void Canvas::FitScreen() {
  if (!screen) return;
  float scale = Screen::CanvasScale();
  node().SetAnchors({0.5f, 0.5f}, {0.5f, 0.5f});
  node().SetSizeDelta(
      {static_cast<float>(Screen::width) / scale, static_cast<float>(Screen::height) / scale});
  // Whatever the resolution, the canvas comes out kUnitsHigh world units high, just what
  // ScreenView shows.
  float units = Screen::kUnitsHigh / static_cast<float>(Screen::height) * scale;
  node().SetScale({units, units, 1});
}

namespace {

// What a node hands down to those below it.
struct Context {
  Matrix toScreen;
  float alpha = 1;
  ScreenRect clip;
  int64_t order = 0;
  bool onScreenCanvas = false;
  bool takesTaps = true;
};

std::vector<Stage::Item> items;
bool forPicture = false;  // a pressed button shrinks to the eye, never to the finger

// World units to pixels, y up.
Matrix View(Vec2 center, float halfHeight) {
  // Pixels for one world unit; the camera's size is half of the height in view.
  float k = static_cast<float>(Screen::height) / (2 * halfHeight);
  return {k,
          0,
          0,
          k,
          static_cast<float>(Screen::width) / 2 - center.x * k,
          static_cast<float>(Screen::height) / 2 - center.y * k};
}
Matrix ScreenView() { return View({}, Screen::kUnitsHigh / 2); }
Matrix WorldView() {
  Camera* camera = Camera::Current();
  return camera ? View(camera->node().WorldPosition(), camera->orthographicSize) : ScreenView();
}

ScreenRect ClipOf(const Node& node, const Matrix& toScreen) {
  Rect rect = node.LocalRect();
  Vec2 a = toScreen * Vec2{rect.x, rect.y}, b = toScreen * Vec2{rect.x + rect.w, rect.y + rect.h};
  auto height = static_cast<float>(Screen::height);
  // Clip rows count from the top while toScreen points up, hence the height less y. Rounding goes
  // outwards, so that pixels covered in part stay in.
  return {static_cast<int>(std::floor(std::min(a.x, b.x))),
          static_cast<int>(std::floor(height - std::max(a.y, b.y))),
          static_cast<int>(std::ceil(std::max(a.x, b.x))),
          static_cast<int>(std::ceil(height - std::min(a.y, b.y)))};
}

// Takes up what a canvas, group, mask or button does to all below it.
void Shape(Context& context, const Node& node, Component* part) {
  if (auto* button = dynamic_cast<Button*>(part)) {  // most are
    context.alpha *= button->Paleness();
    if (forPicture) context.toScreen = context.toScreen * button->Give();
  } else if (auto* canvas = dynamic_cast<Canvas*>(part)) {
    // Only the outermost screen canvas changes from the camera's view to the fixed one; canvases
    // inside it go on from its matrix.
    if (canvas->screen && !context.onScreenCanvas) {
      context.onScreenCanvas = true;
      context.toScreen = ScreenView() * node.WorldMatrix();
    }
    if (canvas->overrideSorting) context.order = Stage::OrderOf(canvas->layer, canvas->order);
  } else if (auto* group = dynamic_cast<CanvasGroup*>(part)) {
    context.alpha *= group->alpha;
    context.takesTaps = context.takesTaps && group->blocksTaps;
  } else {
    context.clip = context.clip.Cut(ClipOf(node, context.toScreen));
  }
}

// The context is a copy, so what a node changes reaches its children but not its siblings.
void Collect(const Node& node, Context context) {
  if (!node.IsActive()) return;
  context.toScreen = context.toScreen * node.LocalMatrix();
  // Pick also needs the inverse of this matrix.
  if (context.toScreen.Determinant() == 0) return;  // squeezed to nothing: neither seen nor tapped
  // Whatever shapes the view does so for its own node's picture too, wherever it stands among the components.
  if (node.roles().shapesView)
    for (Component* component : node.components())
      if (component->type().shapesView && component->IsActiveAndEnabled()) Shape(context, node, component);
  if (node.roles().draws)
    for (Component* component : node.components()) {
      if (!component->type().isGraphic || !component->IsActiveAndEnabled()) continue;
      auto* graphic = static_cast<Graphic*>(component);
      // A node is listed before its children, so at equal order they lie on top of it.
      items.push_back({graphic->SortingOrder(context.order), graphic, context.toScreen, context.alpha,
                       context.clip, context.takesTaps && graphic->raycast});
    }
  for (const Node* child : node.children()) Collect(*child, context);
}

}  // namespace

const std::vector<Stage::Item>& Stage::Items() {
  // The list is shared: a later call overwrites what an earlier one returned.
  items.clear();
  Context context;
  context.toScreen = WorldView();
  context.clip = {0, 0, Screen::width, Screen::height};
  Collect(World::SceneRoot(), context);
  Collect(World::PersistentRoot(), context);
  auto isBelow = [](const Item& a, const Item& b) { return a.order < b.order; };
  if (!std::is_sorted(items.begin(), items.end(), isBelow))
    std::stable_sort(items.begin(), items.end(), isBelow);
  return items;
}

void Stage::Draw(Painter& painter) {
  Layout::Update();
  World::changed = false;  // what is drawn may ask for another picture
  painter.Begin(Screen::width, Screen::height);
  // The painter's y points down, so y becomes the height less y.
  Matrix flip{1, 0, 0, -1, 0, static_cast<float>(Screen::height)};
  forPicture = true;
  const std::vector<Item>& seen = Items();
  forPicture = false;
  for (const Item& item : seen) {
    // Unseen graphics are skipped here only; Pick does not look at alpha, so they can still be
    // tapped.
    if (item.alpha <= 0) continue;
    painter.SetPlace(flip * item.toScreen, item.alpha, item.clip);
    Guarded("draw", [&] { item.graphic->Draw(painter); });
  }
}

Graphic* Stage::Pick(Vec2 point) {
  Layout::Update();
  const auto& all = Items();
  // To a row from the top, as in the clip: at a height of 1080, y 0 is row 1079.
  int x = static_cast<int>(point.x), y = Screen::height - 1 - static_cast<int>(point.y);
  for (auto item = all.rbegin(); item != all.rend(); ++item) {
    const ScreenRect& clip = item->clip;
    if (!item->takesTaps || x < clip.x0 || x >= clip.x1 || y < clip.y0 || y >= clip.y1) continue;
    if (item->graphic->Covers(item->toScreen.Inverse() * point)) return item->graphic;
  }
  return nullptr;
}

static bool IsOnScreenCanvas(const Node* node) {
  for (; node; node = node->parent())
    if (Canvas* canvas = node->GetComponent<Canvas>(); canvas && canvas->screen) return true;
  return false;
}

Matrix Stage::ToScreen(const Node& node) {
  // Chooses the view as Collect does, but without the shrinking of pressed buttons.
  return (IsOnScreenCanvas(&node) ? ScreenView() : WorldView()) * node.WorldMatrix();
}

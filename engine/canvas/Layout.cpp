/*
 * Sets the places, and where asked the sizes, of nodes in rows, columns and grids. Update walks
 * both roots once something has changed, and reaches children before their parent, so an outer
 * layout measures inner ones that are already done. The rows, columns and grids collect their
 * Items, add up the sizes, resize their own node if fit is set, and only then read its rectangle
 * and place the children. Heights count upwards, so columns and grids begin at the top and
 * subtract.
 */
#include "engine/canvas/Layout.h"

#include <algorithm>

#include "engine/canvas/Graphic.h"
#include "engine/object/World.h"

COMPONENT(LayoutIgnore);
COMPONENT(HorizontalLayout);
COMPONENT(VerticalLayout);
COMPONENT(GridLayout);
COMPONENT(FitContent);

static void ArrangeBelow(Node& node) {
  // What lies below an inactive node is skipped with it.
  if (!node.activeSelf()) return;
  for (size_t i = 0; i < node.children().size(); ++i) ArrangeBelow(*node.children()[i]);
  for (size_t i = 0; node.roles().arranges && i < node.components().size(); ++i) {
    Component& component = *node.components()[i];
    if (auto find = component.type().arranger; find && component.enabled()) find(component)->Arrange();
  }
}

void Layout::Rebuild(Node& node) { ArrangeBelow(node); }

void Layout::Update() {
  if (!World::changed) return;
  ArrangeBelow(World::SceneRoot());
  ArrangeBelow(World::PersistentRoot());
}

static bool IsLeftOut(const Node& node) {
  return std::ranges::any_of(node.components(), [](const Component* component) {
    // Only the type is compared, so a disabled LayoutIgnore leaves its node out too.
    return &component->type() == &ComponentTypeOf<LayoutIgnore>();
  });
}

std::vector<Node*> Layout::Items() const {
  std::vector<Node*> items;
  for (Node* child : node().children())
    if (child->activeSelf() && !child->IsDestroying() && !IsLeftOut(*child)) items.push_back(child);
  return items;
}

static float Shift(Align align, float free) {
  // The free space is negative when the items are too wide: at -20, Center lets 10 stick out on
  // either side and End all 20 at the start.
  return align == Align::Start ? 0 : align == Align::End ? free : free / 2;
}

// Puts a child's rectangle at a place counted from the parent's lower left corner.
static void Place(Node& child, const Rect& parent, float left, float bottom) {
  // The rectangle is relative to the child's own origin and not yet scaled. If it begins at -50
  // with a scale of 2, a left of 10 puts the origin at 110, and the edge lies at 10.
  Rect rect = child.LocalRect();
  Vec3 scale = child.Scale();
  Vec3 place{parent.x + left - rect.x * scale.x, parent.y + bottom - rect.y * scale.y,
             child.LocalPosition().z};
  if (!(Vec2(place) == Vec2(child.LocalPosition()))) child.SetLocalPosition(place);
}

static Vec2 ScaledSize(const Node& node) { return node.Size() * Vec2(node.Scale()); }

void HorizontalLayout::Arrange() {
  std::vector<Node*> items = Items();
  // Three items have two gaps; the max keeps an empty row from counting -1.
  float width = spacing * static_cast<float>(std::max<int>(0, static_cast<int>(items.size()) - 1)),
        height = 0;
  for (Node* item : items) {
    width += ScaledSize(*item).x;
    height = std::max(height, ScaledSize(*item).y);
  }
  // The width follows the items both ways, while the height only grows.
  if (fit)
    node().SetSize({width + padLeft + padRight, std::max(node().Size().y, height + padTop + padBottom)});
  Rect rect = node().LocalRect();
  float x = padLeft + Shift(align, rect.w - padLeft - padRight - width);
  for (Node* item : items) {
    Vec2 size = ScaledSize(*item);
    Place(*item, rect, x, padBottom + (rect.h - padTop - padBottom - size.y) / 2);
    x += size.x + spacing;
  }
}

namespace {

// The same, but drawn smaller when it is wider than its node, so that it stays within. Only screen files name
// it.
class ShrinkingRow : public HorizontalLayout {
 public:
  void Arrange() override {
    HorizontalLayout::Arrange();
    // Starts one gap below zero to make up for the one added after the last item. Items 400 wide
    // in a node of 300 give a scale of 0.75. The floor of 1 avoids dividing by zero in an empty
    // row.
    float width = -spacing;
    for (Node* item : Items()) width += ScaledSize(*item).x + spacing;
    node().SetScale(std::min(1.f, node().Size().x / std::max(width, 1.f)));
  }
};
COMPONENT(ShrinkingRow);

}  // namespace

void VerticalLayout::Arrange() {
  std::vector<Node*> items = Items();
  float height = spacing * static_cast<float>(std::max<int>(0, static_cast<int>(items.size()) - 1));
  for (Node* item : items) height += ScaledSize(*item).y;
  if (fit) node().SetSize({node().Size().x, height + padTop + padBottom});
  Rect rect = node().LocalRect();
  // A fitted node has no free space left to share out, so align counts only without fit.
  float y = rect.h - padTop - (fit ? 0 : Shift(align, rect.h - padTop - padBottom - height));
  for (Node* item : items) {
    Vec2 size = ScaledSize(*item);
    y -= size.y;
    Place(*item, rect, padLeft + (rect.w - padLeft - padRight - size.x) / 2, y);
    y -= spacing;
  }
}

void GridLayout::Arrange() {
  std::vector<Node*> items = Items();
  int count = static_cast<int>(items.size());
  Rect rect = node().LocalRect();
  int across = columns;
  // Rounded up: 7 items in 3 rows need 3 columns.
  if (rows > 0) across = (count + rows - 1) / rows;
  // Takes as many columns as fit. The last needs no gap, so one is added to the room: 320 wide
  // with cells of 100 and gaps of 10 gives 330 / 110 = 3. The upper bound keeps the cast within
  // int.
  if (across <= 0)
    across = std::max(
        1, static_cast<int>(std::min(
               (rect.w - padLeft - padRight + spacing.x) / std::max(1.f, cell.x + spacing.x), 1e6f)));
  int down = rows > 0 ? rows : (count + across - 1) / across;
  float width = static_cast<float>(std::min(across, std::max(count, 1))) * (cell.x + spacing.x) - spacing.x;
  float height = static_cast<float>(down) * (cell.y + spacing.y) - spacing.y;
  if (fit) {
    node().SetSize({width + padLeft + padRight, height + padTop + padBottom});
    rect = node().LocalRect();
  }
  float left = padLeft + Shift(align, rect.w - padLeft - padRight - width);
  // A last row that is not full stands as the whole does.
  int full = rows > 0 || count <= across ? count : count - count % across;
  // 7 items in 3 columns leave one over: two free places of 110 make 220, and Center moves it by
  // 110 into the middle column. When no row is left over, this goes unused.
  float rest = left + Shift(align, static_cast<float>(across - count % across) * (cell.x + spacing.x));
  for (int i = 0; i < count; ++i) {
    // With rows set the grid fills downwards first: in 2 rows, item 3 lands in column 1, row 1.
    int column = rows > 0 ? i / rows : i % across, row = rows > 0 ? i % rows : i / across;
    if (items[i]->Size() != cell) items[i]->SetSize(cell);
    Place(*items[i], rect, (i < full ? left : rest) + static_cast<float>(column) * (cell.x + spacing.x),
          rect.h - padTop - cell.y - static_cast<float>(row) * (cell.y + spacing.y));
  }
}

void FitContent::Arrange() {
  // The graphic is looked for on the same node, and its padded size is taken only along the axes
  // switched on.
  auto* graphic = node().GetComponent<Graphic>();
  if (!graphic) return;
  Vec2 wanted = graphic->PreferredSize() + Vec2{padLeft + padRight, padTop + padBottom}, size = node().Size();
  if (horizontal) size.x = wanted.x;
  if (vertical) size.y = wanted.y;
  if (size != node().Size()) node().SetSize(size);
}

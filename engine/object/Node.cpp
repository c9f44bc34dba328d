/*
 * Keeps a tree of named nodes and works out where each one stands. Offsets, scales, angles,
 * anchors and size deltas are stored; sizes, positions and matrices are worked out on each call by
 * climbing the parents, so a change above shows below at once. The setters of stored values return
 * early when nothing differs and otherwise raise World::changed. Relinking or switching a node
 * updates the tree first and then tells World whether it wakes, moves or sleeps.
 */
#include "engine/object/Node.h"

#include <algorithm>
#include <cmath>

#include "engine/object/World.h"

Node::Node(std::string name) : name(std::move(name)) {}

// Children and components go with the node, but it does not leave its parent's list here: a node
// that still has a parent must be detached first.
Node::~Node() {
  for (Node* child : children_) {
    child->parent_ = nullptr;
    delete child;
  }
  for (Component* component : components_) delete component;
}

Node* Node::Create(std::string name, Node* parent) {
  Node* node = new Node(std::move(name));
  node->SetParent(parent);
  return node;
}

void Node::Detach() {
  if (parent_) std::erase(parent_->children_, this);
  parent_ = nullptr;
}

void Node::SetParent(Node* parent, bool keepWorldPlace) {
  if (parent == parent_) return;
  // The walk begins at the new parent itself, so hanging a node on itself is refused too, and
  // before anything has changed.
  for (Node* above = parent; above; above = above->parent_)
    if (above == this) throw std::logic_error("a node cannot hang below itself: " + Path());
  Vec3 place;
  Vec2 size;
  Matrix before;
  // These depend on the old parent, so they must be read before Detach.
  if (keepWorldPlace) {
    place = WorldPosition();
    size = Size();
    if (parent_) before = parent_->WorldMatrix();
  }
  Detach();
  parent_ = parent;
  if (parent) parent->children_.push_back(this);
  if (keepWorldPlace) {
    TakeOver(before);
    SetSize(size);
    SetWorldPosition(place);
  }
  World::changed = true;
  // A node lives only under a live parent and with its own switch on. One that slept before and
  // still may not live needs no call.
  bool shouldLive = parent && parent->live_ && active_;
  if (shouldLive && !live_)
    World::Wake(*this);
  else if (shouldLive)
    World::Moved(*this);
  else if (live_)
    World::Sleep(*this);
}

// Keeps its size and angle on the screen under a parent that is scaled and turned in another way.
void Node::TakeOver(const Matrix& before) {
  // The lengths of a matrix's two axes are its scales. Going from a parent scaled by 2 to one
  // scaled by 0.5 turns a scale of 1 into 4; from one turned by 30 degrees to one turned by 10
  // adds 20. A new parent flattened to nothing leaves the scale as it was.
  Matrix after = parent_ ? parent_->WorldMatrix() : Matrix();
  Vec2 from{Vec2{before.a, before.b}.Length(), Vec2{before.c, before.d}.Length()};
  Vec2 to{Vec2{after.a, after.b}.Length(), Vec2{after.c, after.d}.Length()};
  if (to.x > 0 && to.y > 0) SetScale({scale_.x * from.x / to.x, scale_.y * from.y / to.y, scale_.z});
  constexpr float kDegrees = 180 / 3.14159265f;
  float turn = (std::atan2(before.b, before.a) - std::atan2(after.b, after.a)) * kDegrees;
  if (std::abs(turn) > 1e-3f) SetRotation({rotation_.x, rotation_.y, rotation_.z + turn});
}

int Node::SiblingIndex() const {
  if (!parent_) return 0;
  auto& siblings = parent_->children_;
  return static_cast<int>(std::find(siblings.begin(), siblings.end(), this) - siblings.begin());
}

void Node::SetSiblingIndex(int index) {
  if (!parent_) return;
  auto& siblings = parent_->children_;
  if (index >= 0 && index < static_cast<int>(siblings.size()) && siblings[static_cast<size_t>(index)] == this)
    return;
  // The index counts places after the removal: moving A to 1 in A, B, C gives B, A, C. Clamping
  // lets MoveToLast pass a huge number.
  std::erase(siblings, this);
  siblings.insert(siblings.begin() + std::clamp(index, 0, static_cast<int>(siblings.size())), this);
  World::changed = true;
}

void Node::DestroyChildren() {
  for (Node* child : std::vector(children_)) World::Destroy(child);
}

// "row(Clone)" and "row(3)" also answer to "row".
static bool IsNamed(std::string_view name, std::string_view asked) {
  // With "row" asked, "row2" and "row(3)x" fail. The character after the prefix exists, since the
  // lengths differ by then.
  if (!name.starts_with(asked)) return false;
  return name.size() == asked.size() || (name[asked.size()] == '(' && name.back() == ')');
}

bool Node::PathEndsWith(std::string_view path) const {
  size_t slash = path.rfind('/');
  if (!IsNamed(name, slash == path.npos ? path : path.substr(slash + 1))) return false;
  // Each earlier part of the path takes the nearest ancestor of that name. For "UIShop/btnBuy", a
  // "panel" between the two is climbed over.
  for (const Node* node = parent_; slash != path.npos; node = node->parent()) {
    if (!node) return false;
    path = path.substr(0, slash);
    slash = path.rfind('/');
    std::string_view wanted = slash == path.npos ? path : path.substr(slash + 1);
    while (node && !IsNamed(node->name, wanted)) node = node->parent();
    if (!node) return false;
  }
  return true;
}

Node* Node::Find(std::string_view path) const {
  for (Node* child : children_) {
    if (child->destroying_) continue;
    // The match may climb past the node that the search began at, so the path may also name that
    // node or one above it.
    if (child->PathEndsWith(path)) return child;
    if (Node* found = child->Find(path)) return found;
  }
  return nullptr;
}

std::string Node::Path() const { return parent_ ? parent_->Path() + "/" + name : name; }

void Node::SetActive(bool active) {
  if (active == active_) return;
  active_ = active;
  World::changed = true;
  // Under a sleeping parent only the switch is recorded.
  if (active && parent_ && parent_->live_) World::Wake(*this);
  if (!active && live_) World::Sleep(*this);
}

Component* Node::AddComponent(const ComponentType& type) {
  Component* component = type.make();
  if (!component) throw std::logic_error(std::string(type.name) + " cannot be made by name");
  // The links are set before OnCreate, which may already ask for its node or type. On a node that
  // is not live no hook is called here.
  component->node_ = this;
  component->type_ = &type;
  components_.push_back(component);
  roles_.draws |= type.isGraphic;
  roles_.arranges |= type.arranger != nullptr;
  roles_.shapesView |= type.shapesView;
  World::changed = true;
  if (live_) {
    component->created_ = true;
    Guarded(type.name, [&] { component->OnCreate(); });
    World::Run(*component);
  }
  return component;
}

// --- place

Vec2 Node::AnchorPoint() const {
  if (!parent_) return {};
  // With the anchors apart, the point lies between them in proportion to the node's own pivot.
  // Both anchors at 1 under a parent 200 wide with its pivot at 0.5 give (1 - 0.5) * 200 = 100.
  Vec2 middle = anchorMin_ == anchorMax_ ? anchorMin_ : anchorMin_ + (anchorMax_ - anchorMin_) * pivot_;
  if (middle == parent_->pivot_) return {};
  return (middle - parent_->pivot_) * parent_->Size();
}

void Node::SetAnchoredPosition(Vec3 position) {
  if (anchored_ == position) return;
  anchored_ = position;
  World::changed = true;
}
Vec3 Node::LocalPosition() const { return anchored_ + Vec3(AnchorPoint()); }
void Node::SetLocalPosition(Vec3 position) { SetAnchoredPosition(position - Vec3(AnchorPoint())); }

Vec3 Node::WorldPosition() const {
  Vec3 local = LocalPosition();
  if (!parent_) return local;
  Vec2 flat = parent_->WorldMatrix() * local;
  float z = local.z;
  // Depth ignores rotation: a local 5 under a root with z scale 2 and z 10 gives 5 * 2 + 10 = 20.
  for (Node* above = parent_; above; above = above->parent_) z = z * above->scale_.z + above->anchored_.z;
  return {flat.x, flat.y, z};
}

void Node::SetWorldPosition(Vec3 position) {
  if (!parent_) return SetLocalPosition(position);
  Vec2 flat = parent_->WorldMatrix().Inverse() * position;
  float depth = 1;
  for (Node* above = parent_; above; above = above->parent_) depth *= above->scale_.z;
  float z = position.z - parent_->WorldPosition().z;
  // Undoes the sum in WorldPosition: (20 - 10) / 2 = 5. A depth scale of zero cannot be undone, so
  // z is then left undivided.
  SetLocalPosition({flat.x, flat.y, depth != 0 ? z / depth : z});
}

void Node::SetScale(Vec3 scale) {
  if (scale_ == scale) return;
  scale_ = scale;
  World::changed = true;
}
void Node::SetRotation(Vec3 degrees) {
  if (rotation_ == degrees) return;
  rotation_ = degrees;
  World::changed = true;
}
void Node::SetAnchors(Vec2 min, Vec2 max) {
  if (anchorMin_ == min && anchorMax_ == max) return;
  anchorMin_ = min;
  anchorMax_ = max;
  World::changed = true;
}
void Node::SetPivot(Vec2 pivot) {
  if (pivot_ == pivot) return;
  pivot_ = pivot;
  World::changed = true;
}
void Node::SetSizeDelta(Vec2 size) {
  if (sizeDelta_ == size) return;
  sizeDelta_ = size;
  World::changed = true;
}

Vec2 Node::Size() const {
  if (!parent_ || anchorMin_ == anchorMax_) return sizeDelta_;
  // Between spread anchors the delta is added to the span: 300 spanned and a delta of -20 give
  // 280. SetSize takes the span off again.
  return sizeDelta_ + parent_->Size() * (anchorMax_ - anchorMin_);
}
void Node::SetSize(Vec2 size) {
  Vec2 spanned =
      parent_ && !(anchorMin_ == anchorMax_) ? parent_->Size() * (anchorMax_ - anchorMin_) : Vec2();
  SetSizeDelta(size - spanned);
}
Rect Node::LocalRect() const {
  Vec2 size = Size();
  return {-pivot_.x * size.x, -pivot_.y * size.y, size.x, size.y};
}
void Node::Stretch() {
  SetAnchors({0, 0}, {1, 1});
  SetSizeDelta({});
  SetAnchoredPosition({});
}

Matrix Node::LocalMatrix() const {
  constexpr float kRadians = 3.14159265f / 180;
  Vec3 place = LocalPosition();
  float sx = scale_.x, sy = scale_.y;
  // Seen from its very edge a picture is nothing, which rounding must not spoil.
  auto narrowed = [](float degrees) {
    // At 90 degrees a float cosine comes out as a tiny number other than zero.
    float cos = std::cos(degrees * kRadians);
    return std::abs(cos) < 1e-6f ? 0 : cos;
  };
  if (rotation_.y != 0) sx *= narrowed(rotation_.y);
  if (rotation_.x != 0) sy *= narrowed(rotation_.x);
  if (rotation_.z == 0) return {sx, 0, 0, sy, place.x, place.y};
  float cos = std::cos(rotation_.z * kRadians), sin = std::sin(rotation_.z * kRadians);
  // The first pair is where the x axis goes, the second the y axis, the last the place.
  return {cos * sx, sin * sx, -sin * sy, cos * sy, place.x, place.y};
}
Matrix Node::WorldMatrix() const { return parent_ ? parent_->WorldMatrix() * LocalMatrix() : LocalMatrix(); }

#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/object/ComponentType.h"
#include "engine/object/Vec.h"

// A named thing in a scene: a place, a size, components and children in drawing order. A node hangs on its
// parent's rectangle by anchors; one without a size behaves as a plain point. On a canvas 100 units of length
// are one unit of the world.
class Node final : public Object {
 public:
  explicit Node(std::string name = "");
  ~Node() override;

  // Makes a node under the given parent, at once alive if the parent is.
  static Node* Create(std::string name, Node* parent);

  std::string name;

  // --- family
  Node* parent() const { return parent_; }
  int ChildCount() const { return static_cast<int>(children_.size()); }
  Node* Child(int index) const { return children_[index]; }
  const std::vector<Node*>& children() const { return children_; }
  void SetParent(Node* parent, bool keepWorldPlace = false);  // place, size and angle
  int SiblingIndex() const;
  void SetSiblingIndex(int index);
  void MoveToLast() { SetSiblingIndex(1 << 30); }
  void MoveToFirst() { SetSiblingIndex(0); }
  void DestroyChildren();

  // The first descendant whose path ends so ("btnPlay", "panel/btnPlay"), switched off or not; none if there
  // is none.
  Node* Find(std::string_view path) const;
  std::string Path() const;
  // Levels in between may be left out, and so may a suffix such as "(Clone)": "UIShop/btnBuy".
  bool PathEndsWith(std::string_view path) const;

  // --- life
  bool activeSelf() const { return active_; }
  bool IsActive() const { return live_; }  // in a scene, and so are all above it
  void SetActive(bool active);
  bool IsDestroying() const { return destroying_; }

  // --- components
  template <class T>
  T* AddComponent() {
    return static_cast<T*>(AddComponent(ComponentTypeOf<T>()));
  }
  Component* AddComponent(const ComponentType& type);
  template <class T>
  T* GetComponent() const {
    for (Component* component : components_)
      if (auto* found = dynamic_cast<T*>(component)) return found;
    return nullptr;
  }
  template <class T>
  T* GetOrAddComponent() {
    T* found = GetComponent<T>();
    return found ? found : AddComponent<T>();
  }
  template <class T>
  T* GetInParents() const {
    for (const Node* node = this; node; node = node->parent_)
      if (T* found = node->GetComponent<T>()) return found;
    return nullptr;
  }
  // Depth first, this node included; also those switched off when asked.
  template <class T>
  std::vector<T*> GetInChildren(bool inactiveToo = true) const {
    std::vector<T*> found;
    Visit([&](Node& node) {
      if (!inactiveToo && !node.IsActive()) return;
      for (Component* component : node.components_)
        if (auto* match = dynamic_cast<T*>(component)) found.push_back(match);
    });
    return found;
  }
  const std::vector<Component*>& components() const { return components_; }
  // What its components may do, so that walks over the whole tree need not ask each.
  struct Roles {
    bool draws = false, arranges = false, shapesView = false;
  };
  Roles roles() const { return roles_; }
  template <class F>
  void Visit(const F& visit) const {
    visit(const_cast<Node&>(*this));
    for (size_t i = 0; i < children_.size(); ++i) children_[i]->Visit(visit);
  }

  // --- place. The anchored position is the offset of the pivot from the anchors' place in the parent's
  // rectangle.
  Vec3 AnchoredPosition() const { return anchored_; }
  void SetAnchoredPosition(Vec3 position);
  Vec3 LocalPosition() const;
  void SetLocalPosition(Vec3 position);
  Vec3 WorldPosition() const;
  void SetWorldPosition(Vec3 position);
  Vec3 Scale() const { return scale_; }
  void SetScale(Vec3 scale);
  void SetScale(float scale) { SetScale({scale, scale, 1}); }
  Vec3 Rotation() const { return rotation_; }  // degrees; a turn about x or y narrows the picture
  void SetRotation(Vec3 degrees);

  Vec2 anchorMin() const { return anchorMin_; }
  Vec2 anchorMax() const { return anchorMax_; }
  void SetAnchors(Vec2 min, Vec2 max);
  Vec2 pivot() const { return pivot_; }
  void SetPivot(Vec2 pivot);
  Vec2 SizeDelta() const { return sizeDelta_; }
  void SetSizeDelta(Vec2 size);
  Vec2 Size() const;
  void SetSize(Vec2 size);  // whatever the anchors are
  Rect LocalRect() const;
  // Fills the parent, whatever its size.
  void Stretch();

  Matrix LocalMatrix() const;
  Matrix WorldMatrix() const;

 private:
  friend class World;
  friend class Cloner;
  friend class Tween;
  friend class Routines;

  Vec2 AnchorPoint() const;
  void Detach();
  void TakeOver(const Matrix& before);

  Vec3 anchored_, scale_{1, 1, 1}, rotation_;
  Vec2 anchorMin_{0.5f, 0.5f}, anchorMax_{0.5f, 0.5f}, pivot_{0.5f, 0.5f}, sizeDelta_;
  Node* parent_ = nullptr;
  std::vector<Node*> children_;  // its own, as are the components
  std::vector<Component*> components_;
  Roles roles_;
  bool active_ = true;
  bool live_ = false;
  bool destroying_ = false;
};

template <class T>
T* Component::GetComponent() const {
  return node_->GetComponent<T>();
}

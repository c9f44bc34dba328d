#include "engine/object/World.h"

#include <typeinfo>

#include "engine/data/Log.h"
#include "engine/time/Time.h"
#include "engine/time/Tween.h"

namespace {

std::vector<Component*> updating;  // holes are left where one stopped, so that the walk stays in place
bool hasHoles = false;
std::vector<Ref<Component>> toStart;
std::vector<Ref<Node>> dyingNodes;
std::vector<Ref<Component>> dyingComponents;

Node& MakeRoot(const char* name) {
  Node* root = new Node(name);
  return *root;
}

}  // namespace

void LogException(const char* place) {
  try {
    throw;
  } catch (const std::exception& error) {
    Log::Error(std::string(place) + ": " + error.what());
  } catch (...) {
    Log::Error(std::string(place) + ": unknown exception");
  }
}

Node& World::SceneRoot() {
  static Node& root = MakeRoot("Scene");
  root.live_ = true;
  return root;
}
Node& World::PersistentRoot() {
  static Node& root = MakeRoot("Persistent");
  root.live_ = true;
  return root;
}

void World::KeepThroughScenes(Node& node) {
  Node* top = &node;
  while (top->parent() && top->parent() != &SceneRoot()) top = top->parent();
  if (top->parent() == &SceneRoot()) top->SetParent(&PersistentRoot());
}

// All components below a node are created before any is enabled.
void World::Wake(Node& node) {
  CreateBelow(node);
  EnableBelow(node);
}

void World::CreateBelow(Node& node) {
  node.live_ = true;
  for (size_t i = 0; i < node.components_.size(); ++i) {
    Component& component = *node.components_[i];
    if (component.created_) continue;
    component.created_ = true;
    Guarded(component.type_->name, [&] { component.OnCreate(); });
  }
  for (size_t i = 0; i < node.children_.size(); ++i)
    if (node.children_[i]->active_ && !node.children_[i]->live_) CreateBelow(*node.children_[i]);
}

void World::EnableBelow(Node& node) {
  for (size_t i = 0; i < node.components_.size() && node.live_; ++i) Run(*node.components_[i]);
  for (size_t i = 0; i < node.children_.size() && node.live_; ++i)
    if (node.children_[i]->live_) EnableBelow(*node.children_[i]);
}

void World::Run(Component& component) {
  if (component.running_ || !component.enabled_ || !component.created_ || !component.node_->live_) return;
  component.running_ = true;
  if (component.type_->updates) {
    component.updateIndex_ = static_cast<int>(updating.size());
    updating.push_back(&component);
  }
  if (!component.started_) toStart.push_back(&component);
  Guarded(component.type_->name, [&] { component.OnEnable(); });
}

void World::Halt(Component& component) {
  if (!component.running_) return;
  component.running_ = false;
  if (component.updateIndex_ >= 0) {
    updating[component.updateIndex_] = nullptr;
    component.updateIndex_ = -1;
    hasHoles = true;
  }
  Guarded(component.type_->name, [&] { component.OnDisable(); });
}

void World::Sleep(Node& node) {
  node.live_ = false;
  for (size_t i = 0; i < node.components_.size(); ++i) {
    Component& component = *node.components_[i];
    Halt(component);
    if (component.hasRoutines_) Routines::StopAllOf(&component);
  }
  for (size_t i = 0; i < node.children_.size(); ++i)
    if (node.children_[i]->live_) Sleep(*node.children_[i]);
}

void World::Destroy(Node* node) {
  if (!node || node->destroying_) return;
  node->destroying_ = true;
  dyingNodes.push_back(node);
}

void World::Destroy(Component* component) {
  if (component) dyingComponents.push_back(component);
}

void World::Bury(Node& node) {
  for (size_t i = 0; i < node.components_.size(); ++i) {
    Component& component = *node.components_[i];
    if (component.created_) Guarded(component.type_->name, [&] { component.OnDestroy(); });
  }
  for (size_t i = 0; i < node.children_.size(); ++i) Bury(*node.children_[i]);
}

void World::DestroyNow() {
  // Destroy hooks may ask for more.
  for (size_t i = 0; i < dyingComponents.size(); ++i) {
    Component* component = dyingComponents[i].Get();
    if (!component) continue;
    Halt(*component);
    if (component->hasRoutines_) Routines::StopAllOf(component);
    if (component->created_) Guarded(component->type_->name, [&] { component->OnDestroy(); });
    std::erase_if(component->node_->components_, [&](const auto& owned) { return owned.get() == component; });
    changed = true;
  }
  dyingComponents.clear();
  for (size_t i = 0; i < dyingNodes.size(); ++i) {
    Node* node = dyingNodes[i].Get();
    if (!node) continue;
    if (node->live_) Sleep(*node);
    Bury(*node);
    node->Detach();
    delete node;
    changed = true;
  }
  dyingNodes.clear();
}

void World::RunStarts() {
  // A start may make more components; they start in the same go.
  for (size_t i = 0; i < toStart.size(); ++i) {
    Component* component = toStart[i].Get();
    if (!component || component->started_ || !component->running_) continue;
    component->started_ = true;
    Guarded(component->type_->name, [&] { component->OnStart(); });
  }
  toStart.clear();
}

void World::Frame(double seconds) {
  Time::Advance(seconds);
  RunStarts();
  for (size_t i = 0, count = updating.size(); i < count; ++i)
    if (Component* component = updating[i]) Guarded(component->type_->name, [&] { component->OnUpdate(); });
  if (std::exchange(hasHoles, false)) {
    std::erase(updating, nullptr);
    for (size_t i = 0; i < updating.size(); ++i) updating[i]->updateIndex_ = static_cast<int>(i);
  }
  Routines::Step();
  Tween::Step(Time::Delta(), Time::RealDelta());
  RunStarts();
  Routines::EndFrame();
  DestroyNow();
}

Node* World::FindActive(std::string_view path) {
  for (Node* root : {&PersistentRoot(), &SceneRoot()}) {
    Node* found = nullptr;
    root->Visit([&](Node& node) {
      if (found || !node.IsActive() || !node.parent()) return;
      // Each node is asked only for itself, so that one switched off cannot hide a later one of the same name.
      if (node.PathEndsWith(path)) found = &node;
    });
    if (found) return found;
  }
  return nullptr;
}

void World::Clear() {
  for (Node* root : {&SceneRoot(), &PersistentRoot()}) {
    root->DestroyChildren();
    DestroyNow();
  }
  Routines::Clear();
  Tween::Clear();
  toStart.clear();
}

// --- copies

class Cloner {
 public:
  static Node* Copy(const Node& source, Node* parent) {
    Node* copy = Grow(source);
    Fill(source);
    Forget(source);
    copy->name += "(Clone)";
    copy->SetParent(parent);
    return copy;
  }

 private:
  // First the whole tree, so that every reference inside it has a counterpart.
  static Node* Grow(const Node& source) {
    Node* copy = new Node(source.name);
    copy->anchored_ = source.anchored_;
    copy->scale_ = source.scale_;
    copy->rotation_ = source.rotation_;
    copy->anchorMin_ = source.anchorMin_;
    copy->anchorMax_ = source.anchorMax_;
    copy->pivot_ = source.pivot_;
    copy->sizeDelta_ = source.sizeDelta_;
    copy->active_ = source.active_;
    const_cast<Node&>(source).copy_ = copy;
    copy->components_.reserve(source.components_.size());
    for (const auto& component : source.components_) {
      auto made = component->type_->make();
      made->node_ = copy;
      made->type_ = component->type_;
      made->enabled_ = component->enabled_;
      component->copy_ = made.get();
      copy->components_.push_back(std::move(made));
    }
    copy->children_.reserve(source.children_.size());
    for (const Node* child : source.children_) {
      if (child->destroying_) continue;
      Node* below = Grow(*child);
      below->parent_ = copy;
      copy->children_.push_back(below);
    }
    return copy;
  }
  static void Fill(const Node& source) {
    for (const auto& component : source.components_)
      if (const FieldTable* fields = component->type_->fields())
        CopyFields(*fields, Whole(*component->copy_), Whole(*component));
    for (const Node* child : source.children_)
      if (!child->destroying_) Fill(*child);
  }
  static void Forget(const Node& source) {
    const_cast<Node&>(source).copy_ = nullptr;
    for (const auto& component : source.components_) component->copy_ = nullptr;
    for (const Node* child : source.children_) Forget(*child);
  }
  // Offsets count from the start of the whole object.
  static void* Whole(Object& object) { return dynamic_cast<void*>(&object); }

  friend Object* CounterpartOf(Object* target);
  static Object* Counterpart(Object* target) { return target && target->copy_ ? target->copy_ : target; }
};

Object* CounterpartOf(Object* target) { return Cloner::Counterpart(target); }

Node* World::Instantiate(const Node& source, Node* parent) { return Cloner::Copy(source, parent); }

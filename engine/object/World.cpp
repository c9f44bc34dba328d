/*
 * Takes nodes and components through their lives: created, enabled, started, updated, disabled and
 * destroyed, with each hook called through Guarded. Wake creates a tree and then enables it; Run
 * enters components in the update list and the start queue, which Frame works off. Destroy only
 * queues its target, and DestroyNow at the frame's end calls the last hooks and deletes. Hooks may
 * change the tree or queue more work, so the walks go by index and the queues hold Refs, which
 * read as absent once a target is gone. Cloner copies trees for Instantiate and AddScene.
 */
#include "engine/object/World.h"

#include <typeinfo>

#include "engine/data/Log.h"
#include "engine/time/Calm.h"
#include "engine/time/Time.h"
#include "engine/time/Tween.h"

namespace {

std::vector<Component*> updating;  // holes are left where one stopped, so that the walk stays in place
bool hasHoles = false;
std::vector<Ref<Component>> toStart;
std::vector<Ref<Node>> dyingNodes;
std::vector<Ref<Component>> dyingComponents;
std::vector<Ref<Node>> movedWhileWaking;
int waking = 0;

Node& MakeRoot(const char* name) {
  Node* root = new Node(name);
  return *root;
}

}  // namespace

void LogException(const char* place) {
  try {
    // Raises the exception being handled once more to sort it by type, so this may only be called
    // from within a catch block.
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

// Moves the whole branch below the scene root: for a manager at Scene/A/B, A goes over with
// everything under it. A node that does not hang below the scene root stays where it is.
void World::KeepThroughScenes(Node& node) {
  Node* top = &node;
  while (top->parent() && top->parent() != &SceneRoot()) top = top->parent();
  if (top->parent() == &SceneRoot()) top->SetParent(&PersistentRoot());
}

// Visits each child, though a hook may move children about meanwhile. Who is met twice must do nothing the
// second time.
template <class F>
static void ForChildren(const std::vector<Node*>& children, const F& visit) {
  for (size_t i = 0; i < children.size();) {
    Node* child = children[i];
    visit(*child);
    // When the child has left its place the list has shifted, so the walk starts over: if A leaves
    // A, B, C during its visit, i goes back to 0 and meets B.
    i = i < children.size() && children[i] == child ? i + 1 : 0;
  }
}

// All components below the nodes are created before any is enabled.
void World::Wake(const std::vector<Node*>& nodes) {
  ++waking;
  for (Node* node : nodes)
    if (node->active_ && !node->live_) CreateBelow(*node);
  for (Node* node : nodes)
    if (node->live_) EnableBelow(*node);
  if (--waking > 0) return;
  // The list is taken out first, so that a hook which wakes more nodes fills a fresh one instead
  // of changing the one being walked.
  for (const Ref<Node>& node : std::exchange(movedWhileWaking, {}))
    if (node && node->live_) EnableBelow(*node);
}

void World::Wake(Node& node) {
  ++waking;
  CreateBelow(node);
  EnableBelow(node);
  if (--waking > 0 || movedWhileWaking.empty()) return;
  for (const Ref<Node>& moved : std::exchange(movedWhileWaking, {}))
    if (moved && moved->live_) EnableBelow(*moved);
}

void World::CreateBelow(Node& node) {
  // Set before the hooks, so that one which puts the node to sleep clears it again and the walk
  // stops short of the children.
  node.live_ = true;
  for (size_t i = 0; i < node.components_.size(); ++i) {
    Component& component = *node.components_[i];
    if (component.created_) continue;
    component.created_ = true;
    Guarded(component.type_->name, [&] { component.OnCreate(); });
  }
  ForChildren(node.children_, [&](Node& child) {
    if (node.live_ && child.active_ && !child.live_) CreateBelow(child);
  });
}

void World::EnableBelow(Node& node) {
  if (node.destroying_) return;  // such as the second copy of a manager, which has just found the first
  for (size_t i = 0; i < node.components_.size() && node.live_; ++i) Run(*node.components_[i]);
  ForChildren(node.children_, [&](Node& child) {
    if (node.live_ && child.live_) EnableBelow(child);
  });
}

// A hook has hung a node elsewhere before it was enabled; it is seen to once all are created.
void World::Moved(Node& node) {
  if (waking > 0) movedWhileWaking.push_back(&node);
}

void World::Run(Component& component) {
  if (component.running_ || !component.enabled_ || !component.created_ || !component.node_->live_) return;
  component.running_ = true;
  if (component.type_->updates) {
    component.updateIndex_ = static_cast<int>(updating.size());
    updating.push_back(&component);
  }
  // One enabled, disabled and enabled again before its start is queued twice; RunStarts passes
  // over the second entry because started_ is set by then.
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
  // Cleared first, so that Run refuses a component that an OnDisable hook tries to enable again.
  node.live_ = false;
  for (size_t i = 0; i < node.components_.size(); ++i) {
    Component& component = *node.components_[i];
    Halt(component);
    if (component.hasRoutines_) Routines::StopAllOf(&component);
  }
  ForChildren(node.children_, [](Node& child) {
    if (child.live_) Sleep(child);
  });
}

void World::Destroy(Node* node) {
  if (!node || node->destroying_) return;
  // Marked at once though the end comes later: a second request is dropped, and EnableBelow and
  // StartFromTop turn back here.
  node->destroying_ = true;
  dyingNodes.push_back(node);
}

void World::Destroy(Component* component) {
  if (component) dyingComponents.push_back(component);
}

void World::Bury(Node& node) {
  for (size_t i = 0; i < node.components_.size(); ++i) {
    Component& component = *node.components_[i];
    // OnDestroy answers OnCreate: a component that was never created gets neither, and the cleared
    // flag keeps a repeated visit from calling it again.
    if (std::exchange(component.created_, false))
      Guarded(component.type_->name, [&] { component.OnDestroy(); });
  }
  ForChildren(node.children_, [](Node& child) { Bury(child); });
}

void World::DestroyNow() {
  // Destroy hooks may ask for more.
  for (size_t i = 0; i < dyingComponents.size(); ++i) {
    Component* component = dyingComponents[i].Get();
    if (!component) continue;
    Halt(*component);
    if (component->hasRoutines_) Routines::StopAllOf(component);
    if (std::exchange(component->created_, false))
      Guarded(component->type_->name, [&] { component->OnDestroy(); });
    std::erase(component->node_->components_, component);
    delete component;
    changed = true;
  }
  // A component queued from here on, by a hook in the node loop, waits for the next call unless
  // its node goes first.
  dyingComponents.clear();
  for (size_t i = 0; i < dyingNodes.size(); ++i) {
    Node* node = dyingNodes[i].Get();
    if (!node) continue;
    // Puts the whole branch to sleep before Bury, so that its OnDisable hooks come ahead of its
    // OnDestroy hooks.
    if (node->live_) Sleep(*node);
    Bury(*node);
    node->Detach();
    delete node;
    changed = true;
  }
  dyingNodes.clear();
}

// Whatever stands above a component starts before it, though it may have been made later. False below a node
// that is being destroyed, where nothing begins any more.
bool World::StartFromTop(Node& node) {
  if (node.destroying_ || (node.parent_ && !StartFromTop(*node.parent_))) return false;
  for (size_t i = 0; i < node.components_.size(); ++i) {
    Component& component = *node.components_[i];
    if (component.started_ || !component.running_) continue;
    component.started_ = true;
    Guarded(component.type_->name, [&] { component.OnStart(); });
  }
  return true;
}

void World::RunStarts() {
  // A start may make more components; they start in the same go.
  for (size_t i = 0; i < toStart.size(); ++i)
    if (Component* component = toStart[i].Get(); component && !component->started_ && component->running_)
      StartFromTop(*component->node_);
  // Also drops those that were halted before their start; Run queues them again when they are next
  // enabled.
  toStart.clear();
}

bool World::IsStarting() { return !toStart.empty(); }

void World::Frame(double seconds) {
  Time::Advance(seconds);
  RunStarts();
  // The count is fixed before the walk, so a component that an update enables has its first
  // OnUpdate in a later frame.
  for (size_t i = 0, count = updating.size(); i < count; ++i)
    if (Component* component = updating[i]) Guarded(component->type_->name, [&] { component->OnUpdate(); });
  if (std::exchange(hasHoles, false)) {
    std::erase(updating, nullptr);
    // In A, hole, C the last moves from 2 to 1; its index must follow, or Halt would blank the
    // wrong entry.
    for (size_t i = 0; i < updating.size(); ++i) updating[i]->updateIndex_ = static_cast<int>(i);
  }
  Timers::Step();
  Routines::Step();
  Tween::Step(Time::Delta(), Time::RealDelta());
  // What this frame made starts now if there is time; otherwise it stays in toStart for the next
  // frame, and IsStarting tells so.
  if (!IsFrameLong()) RunStarts();
  Routines::EndFrame();
  DestroyNow();
}

Node* World::FindActive(std::string_view path) {
  for (Node* root : {&PersistentRoot(), &SceneRoot()}) {
    Node* found = nullptr;
    root->Visit([&](Node& node) {
      if (found || !node.IsActive() || !node.parent()) return;
      // Each node is asked only for itself, so that one switched off cannot hide a later one of the same
      // name.
      if (node.PathEndsWith(path)) found = &node;
    });
    if (found) return found;
  }
  return nullptr;
}

void World::Clear() {
  // Managers that are asked for while everything ends come up again; they end too.
  for (int round = 0; round < 8; ++round)
    for (Node* root : {&SceneRoot(), &PersistentRoot()}) {
      root->DestroyChildren();
      DestroyNow();
    }
  Timers::Clear();
  Routines::Clear();
  Tween::Clear();
  toStart.clear();
}

// --- copies

class Cloner {
 public:
  // Grow leaves in each template object a pointer to its copy, Fill needs those pointers to
  // redirect references, and Forget clears them. The parent is set last, so that whatever
  // SetParent sets off finds a filled copy.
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
    copy->roles_ = source.roles_;
    const_cast<Node&>(source).copy_ = copy;
    copy->components_.reserve(source.components_.size());
    for (Component* component : source.components_) {
      Component* made = component->type_->make();
      if (!made) throw std::logic_error(std::string(component->type_->name) + " cannot be copied");
      made->node_ = copy;
      made->type_ = component->type_;
      made->enabled_ = component->enabled_;
      component->copy_ = made;
      copy->components_.push_back(made);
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
    for (Component* component : source.components_)
      if (const FieldTable* fields = component->type_->fields())
        CopyFields(*fields, Whole(*component->copy_), Whole(*component));
    // Must skip the same children as Grow: the components below them have no copy_, and the call
    // above would dereference null.
    for (const Node* child : source.children_)
      if (!child->destroying_) Fill(*child);
  }
  static void Forget(const Node& source) {
    const_cast<Node&>(source).copy_ = nullptr;
    for (Component* component : source.components_) component->copy_ = nullptr;
    for (const Node* child : source.children_) Forget(*child);
  }
  // Offsets count from the start of the whole object.
  static void* Whole(Object& object) { return dynamic_cast<void*>(&object); }

  friend Object* CounterpartOf(Object* target);
  static Object* Counterpart(Object* target) { return target && target->copy_ ? target->copy_ : target; }
};

Object* CounterpartOf(Object* target) { return Cloner::Counterpart(target); }

Node* World::Instantiate(const Node& source, Node* parent) { return Cloner::Copy(source, parent); }

void World::AddScene(const Node& scene) {
  Node* copy = Instantiate(scene, nullptr);
  // The copied file root is a mere wrapper, so it gives up its children before it is deleted.
  std::vector<Node*> nodes = std::exchange(copy->children_, {});
  delete copy;
  for (Node* node : nodes) {
    node->parent_ = &SceneRoot();
    SceneRoot().children_.push_back(node);
  }
  Wake(nodes);
  changed = true;
}

#pragma once

#include <string>
#include <string_view>

#include "engine/object/Guarded.h"
#include "engine/object/Node.h"

// Everything that lives: the scene's nodes, those that survive scene changes, and the steps of a frame.
class World {
 public:
  static Node& SceneRoot();       // emptied at each scene change
  static Node& PersistentRoot();  // lives for the whole run
  static void KeepThroughScenes(Node& node);

  // Takes effect at the end of the frame; until then the object still works and hears events.
  static void Destroy(Node* node);
  static void Destroy(Component* component);
  template <class T>
  static void Destroy(const Ref<T>& target) {
    if (target) Destroy(target.Get());
  }

  // A copy with all below it, named after the template with "(Clone)". Components are filled from their
  // FIELDS, and references inside the template point into the copy.
  static Node* Instantiate(const Node& source, Node* parent);
  template <class T>
  static T* Instantiate(const T* source, Node* parent) {
    return Instantiate(Present(source).node(), parent)->template GetComponent<T>();
  }

  // The children of a scene's file stand side by side below the root, as if they had never been in one file.
  static void AddScene(const Node& scene);

  // The first active component of a class, or none.
  template <class T>
  static T* FindComponent() {
    for (Node* root : {&SceneRoot(), &PersistentRoot()})
      if (T* found = FindIn<T>(*root)) return found;
    return nullptr;
  }
  template <class T>
  static std::vector<T*> FindComponents() {
    std::vector<T*> all = SceneRoot().GetInChildren<T>(false);
    for (T* found : PersistentRoot().GetInChildren<T>(false)) all.push_back(found);
    return all;
  }
  // The first node whose path ends so and that is active.
  static Node* FindActive(std::string_view path);

  // One step of the whole game: input has been handled, drawing follows.
  static void Frame(double seconds);
  static void RunStarts();
  static bool IsStarting();  // the last frame had no time for all that it made
  static void DestroyNow();

  // Ends everything, scene first. For leaving the program, and between tests.
  static void Clear();

  // Anything seen has changed since this was last taken; an unchanged screen is not drawn again.
  static inline bool changed = true;

 private:
  friend class Node;
  friend class Component;

  template <class T>
  static T* FindIn(const Node& node) {
    if (!node.IsActive()) return nullptr;
    if (T* found = node.GetComponent<T>()) return found;
    for (Node* child : node.children())
      if (T* found = FindIn<T>(*child)) return found;
    return nullptr;
  }
  static void Wake(Node& node);
  static void Wake(const std::vector<Node*>& nodes);
  static void Moved(Node& node);
  static bool StartFromTop(Node& node);
  static void Sleep(Node& node);
  static void CreateBelow(Node& node);
  static void EnableBelow(Node& node);
  static void Run(Component& component);
  static void Halt(Component& component);
  static void Bury(Node& node);
};

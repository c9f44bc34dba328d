/*
 * Finds named places among the live components and tells where their middle is, in the world or
 * against the screen.
 */
#include "game/ui/lessons/TutorialGetPosition.h"

#include "engine/canvas/Layout.h"
#include "engine/canvas/Screen.h"
#include "engine/canvas/Stage.h"
#include "engine/object/World.h"

COMPONENT(TutorialGetPosition);

Vec3 TutorialGetPosition::GetWorldPos() const { return node().WorldMatrix() * node().LocalRect().Center(); }

bool TutorialGetPosition::IsOnScreen() const {
  // Only the middle is tested, so a place that is partly visible may count as off screen.
  Vec2 pixel = Stage::ToScreen(node()) * node().LocalRect().Center();
  Rect screen{0, 0, static_cast<float>(Screen::width), static_cast<float>(Screen::height)};
  return screen.Contains(pixel);
}

const TutorialGetPosition* TutorialGetPosition::Find(const std::string& objectName) {
  if (objectName.empty()) return nullptr;
  Layout::Update();  // what was shown just now has no place yet
  const TutorialGetPosition* hidden = nullptr;
  for (const TutorialGetPosition* place : World::FindComponents<TutorialGetPosition>()) {
    if (place->objectName != objectName) continue;
    if (place->IsOnScreen()) return place;
    // Kept as a fallback: if no match is on screen, the first one found is returned.
    if (!hidden) hidden = place;
  }
  return hidden;
}

void TutorialGetPosition::Mark(Node& node, const std::string& objectName) {
  // A node carries one name; marking it again replaces the old one.
  node.GetOrAddComponent<TutorialGetPosition>()->objectName = objectName;
}

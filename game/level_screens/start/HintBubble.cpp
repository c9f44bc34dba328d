/*
 * Keeps one bubble and uses it again: Show makes or moves it, Toggle chooses between showing and
 * hiding, and after Destroy the next Show makes a new one.
 */
#include "game/level_screens/start/HintBubble.h"

#include "engine/object/World.h"
#include "game/ui/popups/UIPopup.h"
#include "game/ui/widgets/Bounce.h"

void HintBubble::Show(Node& parent, Vec3 place, const std::string& text) {
  if (hintText) {
    hintText->node().SetWorldPosition(place);
    hintText->SetText(text);
  } else {
    hintText = HintText::Create(&parent, place, text);
  }
  if (!hintText) return;
  Node& node = hintText->node();
  node.SetActive(true);
  hintText->AutoHide({}, 3);
  Bounce(&node, {{1.1f, 0.15f}, {1, 0.15f}}).UseRealTime();
}

void HintBubble::Toggle(const Node& thing, Vec3 offset, const std::string& text) {
  // The id outlives the hiding, so the bubble must also be active; once it is hidden, a tap on the
  // same thing explains it again.
  bool isExplained = hintText && hintText->node().activeSelf() && lastPosId_ == thing.Id();
  if (isExplained) return hintText->node().SetActive(false);
  lastPosId_ = thing.Id();
  Show(Present(thing.GetInParents<UIPopup>()).node(), thing.WorldPosition() + offset, text);
}

void HintBubble::Destroy() {
  if (hintText) World::Destroy(&hintText->node());
  hintText = nullptr;
}

#include "game/ui/popups/BackButton.h"

#include "engine/canvas/Button.h"
#include "engine/canvas/Layout.h"
#include "engine/canvas/Stage.h"
#include "engine/object/World.h"

COMPONENT(WayOut);

// What lies under a popup, a lesson or the loading screen cannot be left yet.
static bool IsOnTop(const Button& button) {
  Graphic* hit = Stage::Pick(Stage::ToScreen(button.node()) * button.node().LocalRect().Center());
  return hit && hit->node().GetInParents<Button>() == &button;
}

void BackButton::Press() {
  if (TextTarget::Focused()) return TextTarget::Focus(nullptr);
  Layout::Update();  // what was shown just now has no place yet
  for (const WayOut* way : World::FindComponents<WayOut>())
    if (auto* button = way->GetComponent<Button>(); button && IsOnTop(*button))
      return button->OnPointerClick({});
}

#include "game/ui/popups/BackButton.h"

#include <string_view>

#include "engine/canvas/Button.h"
#include "engine/canvas/Stage.h"
#include "engine/object/World.h"
#include "game/ui/messages/MsgBoxBase.h"

// Of what has no cross of its own.
static constexpr std::string_view kWaysOut[] = {"btnClose", "btnCloseHelp", "btnNo",
                                                "btnBack",  "btnPause",     "btnCancel",
                                                "btnClaim", "btnCollect",   "btnBlur"};

// What lies under a popup, a lesson or the loading screen cannot be left yet.
static bool IsOnTop(const Button& button) {
  Graphic* hit = Stage::Pick(Stage::ToScreen(button.node()) * button.node().LocalRect().Center());
  return hit && hit->node().GetInParents<Button>() == &button;
}

// A question without a cross wants an answer: "no" may be what loses most.
static bool IsAnswer(const Button& button) { return button.node().GetInParents<MsgBoxBase>() != nullptr; }

void BackButton::Press() {
  if (TextTarget::Focused()) return TextTarget::Focus(nullptr);
  for (UIBase* screen : World::FindComponents<UIBase>())
    if (screen->btnClose && IsOnTop(*screen->btnClose)) return screen->btnClose->OnPointerClick({});
  for (std::string_view name : kWaysOut)
    for (Button* button : World::FindComponents<Button>())
      if (button->node().name == name && !IsAnswer(*button) && IsOnTop(*button))
        return button->OnPointerClick({});
}

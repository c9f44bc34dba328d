/*
 * Lets the popups share one visible dark ground: enabled shades stand in a list, and the last one
 * is seen. When another becomes the last, it starts from the present darkness, so the screen
 * doesn't flicker. Once none is left, a separate image on the popups' canvas fades out in place of
 * the disabled shade. One tween serves all of this.
 */
#include "game/ui/popups/Shade.h"

#include <vector>

#include "game/ui/popups/PopupManager.h"

COMPONENT(Shade);

static constexpr float kSeconds = 0.2f;
static std::vector<Ref<Shade>> shades;  // the last one is seen
static Ref<Image> leaving;              // what the last popup has left, until it has faded
static Tween fading;

void Shade::Fade(Image& image, float from, float to) {
  fading.Kill();
  image.SetAlpha(from);
  fading = Tween::Fade(&image, to, kSeconds).UseRealTime();
}

// How dark it is now; who asks goes on from there.
float Shade::TakeOver() {
  std::erase_if(shades, [](const Ref<Shade>& shade) { return !shade; });
  Image* seen = !shades.empty() ? &shades.back()->Picture() : leaving.Get();
  if (!seen) return 0;
  float dark = seen->color.a;
  // The old picture is cleared as the new one starts: if it had faded to 0.3, the next begins at
  // 0.3 and the two never add up.
  seen->SetAlpha(0);
  return dark;
}

void Shade::OnEnable() {
  float dark = TakeOver();
  shades.emplace_back(this);
  Fade(Picture(), dark, kDark);
}

void Shade::OnDisable() {
  // Asked before the list changes. A shade below the last one was not visible, so it can go
  // without a fade.
  bool isSeen = !shades.empty() && shades.back().Get() == this;
  std::erase_if(shades, [this](const Ref<Shade>& shade) { return !shade || shade.Get() == this; });
  if (!isSeen || !PopupManager::HasInstance()) return;
  float dark = Picture().color.a;
  if (!shades.empty()) return Fade(shades.back()->Picture(), dark, kDark);
  if (!leaving) {
    Node* node = Node::Create("shade", &PopupManager::Instance().uiCanvas->node());
    node->Stretch();
    leaving = node->AddComponent<Image>();
    // It still covers the screen while it fades, and must not catch taps meant for what lies
    // behind.
    leaving->raycast = false;
  }
  leaving->color = Picture().color;
  Fade(*leaving, dark, 0);
}

void Shade::Drop() {
  if (!leaving || leaving->color.a == 0) return;
  fading.Kill();
  leaving->SetAlpha(0);
}

// The shade stays in the list while it fades, so whatever opens or closes next goes on from the
// darkness left.
void Shade::Lift() {
  if (!shades.empty() && shades.back()) Fade(shades.back()->Picture(), shades.back()->Picture().color.a, 0);
}

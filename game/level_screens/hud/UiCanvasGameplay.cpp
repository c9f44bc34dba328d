/*
 * Finds or builds the one canvas that holds a level's bars, and switches those bars on and off.
 */
#include "game/level_screens/hud/UiCanvasGameplay.h"

#include "engine/canvas/CanvasGroup.h"
#include "engine/canvas/ScreenFile.h"
#include "game/ui/widgets/LevelScreenScaler.h"

COMPONENT(UiCanvasGameplay);
COMPONENT(LevelScreenScaler);

// Its parts come from a screen file, so it cannot be made as a bare component.
UiCanvasGameplay& UiCanvasGameplay::Instance() {
  if (!instance) instance = World::FindComponent<UiCanvasGameplay>();
  // The result of Create is not used: the return below relies on the new component having set
  // instance while it was created.
  if (!instance) ScreenFile::Create("Prefabs/UI/GamePlay/UiCanvasGameplay", &World::PersistentRoot());
  return *instance;
}

void UiCanvasGameplay::OnCreate() {
  SingletonPersistent::OnCreate();
  HideCanvas();
}

void UiCanvasGameplay::OnClickBtnCanvas() {
  // Changes only the alpha, so the bars' nodes stay active, unlike with HideCanvas.
  auto& group = Present(node().GetOrAddComponent<CanvasGroup>());
  group.SetAlpha(group.alpha > 0 ? 0.f : 1.f);
}

void UiCanvasGameplay::Show(bool shown) {
  topBar->SetActive(shown);
  boostGamePlay->SetActive(shown);
}

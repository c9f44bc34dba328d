/*
 * Divides the screen's aspect by the default one: 2400 x 1080 gives 2.22 / 1.78 = 1.25.
 */
#include "game/level_screens/CanvasScaler.h"

#include "engine/canvas/Screen.h"

namespace GamePlay {

COMPONENT(CanvasScaler);

void CanvasScaler::OnStart() { scaleSize = Screen::Aspect() / (widthDefault / heightDefault); }

}  // namespace GamePlay

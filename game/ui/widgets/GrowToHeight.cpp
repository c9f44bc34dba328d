#include "game/ui/widgets/GrowToHeight.h"

#include <algorithm>

#include "engine/canvas/Screen.h"
#include "engine/object/Node.h"

COMPONENT(GrowToHeight);

void GrowToHeight::OnStart() {
  Screen::onResize.Add({this, &GrowToHeight::Fit});
  Fit();
}

void GrowToHeight::Fit() {
  if (madeFor > 0) node().SetScale(std::clamp(node().parent()->Size().y / madeFor, 1.f, atMost));
}

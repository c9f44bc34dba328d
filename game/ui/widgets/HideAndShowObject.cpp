#include "game/ui/widgets/HideAndShowObject.h"

COMPONENT(HideAndShowObject);

void HideAndShowObject::OnStart() {
  Toggle();
  tween = Tween::Delay(this, delay).UseRealTime().SetLoops(-1).OnLoop({this, &HideAndShowObject::Toggle});
}

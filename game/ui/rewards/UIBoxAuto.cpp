/*
 * Moves a gift box to its goal while it scales to 1 in the same time, then removes it and calls
 * back.
 */
#include "game/ui/rewards/UIBoxAuto.h"

#include "engine/object/World.h"
#include "engine/time/Tween.h"
#include "game/data/OfPlayer.h"

COMPONENT(UIBoxAuto);
// A gift that is on its way opens for nobody else.
OF_PLAYER([] {
  for (UIBoxAuto* gift : World::FindComponents<UIBoxAuto>()) World::Destroy(&gift->node());
});

void UIBoxAuto::Fly(Vec3 startScale, Vec3 startPos, Vec3 endPos, float timeMove, Action<> onFinish) {
  root->SetWorldPosition(startPos);
  root->SetScale(startScale);
  Tween::Scale(root.Get(), 1, timeMove);
  // The gift is given up before onFinish runs, so what the callback opens takes its place.
  Tween::Move(root.Get(), endPos, timeMove).OnComplete({this, [this, onFinish] {
                                                          World::Destroy(&node());
                                                          onFinish();
                                                        }});
}

#include "game/ui/rewards/UIBoxAuto.h"

#include "engine/object/World.h"
#include "engine/time/Tween.h"

COMPONENT(UIBoxAuto);

void UIBoxAuto::Fly(Vec3 startScale, Vec3 startPos, Vec3 endPos, float timeMove, Action<> onFinish) {
  root->SetWorldPosition(startPos);
  root->SetScale(startScale);
  Tween::Scale(root.Get(), 1, timeMove);
  Tween::Move(root.Get(), endPos, timeMove).OnComplete({this, [this, onFinish] {
                                                          World::Destroy(&node());
                                                          onFinish();
                                                        }});
}

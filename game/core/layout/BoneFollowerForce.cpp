#include "game/core/layout/BoneFollowerForce.h"

COMPONENT(BoneFollowerForce);

void BoneFollowerForce::OnStart() {
  bone->offset = offet;
  bone->OnUpdate();  // so that the first frame shows it there
}

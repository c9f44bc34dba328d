#pragma once

#include "engine/object/Action.h"
#include "engine/object/Node.h"

// A small gift box that flies from one place to another by itself.
class UIBoxAuto : public Component {
 public:
  Ref<Node> root;
  void Fly(Vec3 startScale, Vec3 startPos, Vec3 endPos, float timeMove, Action<> onFinish);
  FIELDS(UIBoxAuto, root)
};

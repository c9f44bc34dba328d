// Places and sizes that differ on screens shaped like a tablet's. Only screen files name them.

#include "engine/object/ComponentType.h"
#include "engine/object/Node.h"
#include "game/core/GameUtils.h"

class OverridePosOnIpad : public Component {
 public:
  Vec3 posOverride;
  void OnStart() override {
    if (GameUtils::IsScreenIpad()) node().SetLocalPosition(posOverride);
  }
  FIELDS(OverridePosOnIpad, posOverride)
};
COMPONENT(OverridePosOnIpad);

class OverrideScaleOnIpad : public Component {
 public:
  Vec3 scaleOnIpad{1, 1, 1}, scaleNormal{1, 1, 1};
  void OnStart() override { node().SetScale(GameUtils::IsScreenIpad() ? scaleOnIpad : scaleNormal); }
  FIELDS(OverrideScaleOnIpad, scaleOnIpad, scaleNormal)
};
COMPONENT(OverrideScaleOnIpad);

// Places and sizes that differ on screens shaped like a tablet's. Only screen files name them.

#include "engine/canvas/Screen.h"
#include "engine/object/ComponentType.h"
#include "engine/object/Node.h"
#include "game/data/GameUtils.h"

class OverridePosOnIpad : public Component {
 public:
  Vec3 posOverride;
  void OnStart() override {
    posNormal_ = node().LocalPosition();
    Screen::onResize.Add({this, &OverridePosOnIpad::Fit});
    Fit();
  }
  FIELDS(OverridePosOnIpad, posOverride)

 private:
  void Fit() { node().SetLocalPosition(GameUtils::IsScreenIpad() ? posOverride : posNormal_); }

  Vec3 posNormal_;
};
COMPONENT(OverridePosOnIpad);

class OverrideScaleOnIpad : public Component {
 public:
  Vec3 scaleOnIpad{1, 1, 1}, scaleNormal{1, 1, 1};
  void OnStart() override {
    Screen::onResize.Add({this, &OverrideScaleOnIpad::Fit});
    Fit();
  }
  FIELDS(OverrideScaleOnIpad, scaleOnIpad, scaleNormal)

 private:
  void Fit() { node().SetScale(GameUtils::IsScreenIpad() ? scaleOnIpad : scaleNormal); }
};
COMPONENT(OverrideScaleOnIpad);

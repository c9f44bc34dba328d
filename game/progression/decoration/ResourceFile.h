#pragma once

#include "engine/canvas/Image.h"
#include "engine/object/Component.h"
#include "engine/time/Tween.h"
#include "game/core/events/UpgradeEvents.h"
#include "game/progression/decoration/DecorateConfig.h"

namespace Decorate {

// A thing in the picture that the player can do up. It looks as far as that has come, and celebrates when it
// is done.
class ResourceFile : public Component {
 public:
  int id = 0;
  int hideWhenItemIdUnlock = -1;  // makes room for another thing
  bool unlock = false;
  OptionalRef<Image> imgItem;  // where an old one is replaced
  Ref<Node> objFocus;          // where the camera looks
  Ref<Node> animUnlock;        // shared by all things of a picture
  Vec3 defaultScale;
  ItemInfor itemInfor;

  void OnCreate() override;
  void OnEnable() override;

  FIELDS(ResourceFile, id, hideWhenItemIdUnlock, imgItem, objFocus, animUnlock)

 private:
  void OnSaveItemFirstTime(DecorateSaveItemFirstTime event);
  void ApplyLook();
  void Celebrate();
  Routine ShowUnlocked();
};

}  // namespace Decorate

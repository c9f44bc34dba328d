#include "engine/device/Device.h"
#include "engine/object/ComponentType.h"

// Keeps the screen awake, and the game at 60 frames a second.
class FramerateSet : public Component {
 public:
  void OnCreate() override { Device::KeepScreenOn(true); }
  void OnStart() override { Device::SetFrameRate(60); }
};

COMPONENT(FramerateSet);

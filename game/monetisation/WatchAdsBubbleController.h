#pragma once

#include "engine/object/Singleton.h"

// The advert bubble that floats over the map. Not built yet, so it is never open.
class WatchAdsBubbleController : public SingletonOnce<WatchAdsBubbleController> {
 public:
  void ShowBubble() {}
  void HideBubble() {}
};

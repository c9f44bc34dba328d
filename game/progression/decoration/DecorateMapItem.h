#pragma once

#include "game/map/WorldMapItem.h"

namespace Decorate {

// The picture of a restaurant that is being decorated; its markers say how far the camera may look.
class DecorateMapItem : public WorldMapItem {
 public:
  DecorateMapItem() { default_scale = 10; }
};

}  // namespace Decorate

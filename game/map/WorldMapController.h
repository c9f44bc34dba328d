#pragma once

#include "engine/object/Node.h"

// Shows the street of the current restaurant.
class WorldMapController : public Component {
 public:
  Ref<Node> mapRoot, currentMap;

  // A restaurant without a picture leaves the old one where it is.
  void InitMap(int mapId);

  FIELDS(WorldMapController, mapRoot)
};

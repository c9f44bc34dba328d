#pragma once

#include <string>

#include "engine/object/ComponentType.h"

// Marks a place on the screen by the name under which the map's tutorials point at it.
class TutorialGetPosition : public Component {
 public:
  std::string objectName;
  FIELDS(TutorialGetPosition, objectName)
};

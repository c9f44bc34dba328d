#pragma once

#include <string>

#include "engine/object/ComponentType.h"

// The name by which a level's tutorial finds what it points at.
class GetWorldPos : public Component {
 public:
  std::string nameCode;
  FIELDS(GetWorldPos, nameCode)
};

#pragma once

#include <string>

#include "engine/data/Fields.h"

namespace GamePlay {

// One change of state that a tapped kitchen item can ask of another.
struct ChangeStateItemData {
  std::string stateFrom, stateTo;
  std::string itemClickAnim;  // the asking item's own animation for which this applies
  FIELDS(ChangeStateItemData, stateFrom, stateTo, itemClickAnim)
};

}  // namespace GamePlay

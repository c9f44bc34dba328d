#pragma once

#include <string>

#include "engine/data/Fields.h"

namespace GamePlay {

// One change of state that a tapped kitchen item can ask of another. In kitchen files "raw>cooked", or
// "sliced:empty>full" if it applies only while the asking item itself is "sliced".
struct ChangeStateItemData {
  std::string stateFrom, stateTo;
  std::string itemClickAnim;  // the asking item's own state for which this applies
  FIELDS(ChangeStateItemData, stateFrom, stateTo, itemClickAnim)

  static ChangeStateItemData FromText(std::string_view text);
};

}  // namespace GamePlay

#pragma once

#include "engine/object/Vec.h"

namespace DoubleTap {

// What takes a tap and is no Button says where: the second half of a double one is for no button either.
void Spend(Vec2 place);

}  // namespace DoubleTap

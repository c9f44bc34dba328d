#include "engine/object/Vec.h"

#include <cmath>

// Here, so that not every file has to read the library's mathematics.
float Vec2::Length() const { return std::sqrt(x * x + y * y); }

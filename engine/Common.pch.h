// Compiled once and put before every source file, for speed alone: each file still includes what it uses.
#include <fmt/format.h>

#include <algorithm>
#include <cmath>
#include <functional>
#include <map>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <variant>
#include <vector>

#include "engine/object/World.h"
#include "engine/time/Tween.h"

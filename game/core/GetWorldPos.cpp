#include "game/core/GetWorldPos.h"

COMPONENT(GetWorldPos);

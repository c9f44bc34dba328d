/*
 * Holds nothing but a name, so there is no behaviour here.
 */
#include "game/core/layout/GetWorldPos.h"

COMPONENT(GetWorldPos);

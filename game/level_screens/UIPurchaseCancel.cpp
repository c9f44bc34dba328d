#include "game/level_screens/UIPurchaseCancel.h"

COMPONENT(UIPurchaseCancel);

/*
 * Applies COMPONENT to TapArea, whose methods are all inline in its header.
 */
#include "engine/canvas/TapArea.h"

COMPONENT(TapArea);

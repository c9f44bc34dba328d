/*
 * Registers the component that marks places for the map's tutorials.
 */
#include "game/map/TutorialGetPosition.h"

COMPONENT(TutorialGetPosition);

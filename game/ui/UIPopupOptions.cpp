/*
 * Registers the component; it holds only settings, so nothing else is needed.
 */
#include "game/ui/UIPopupOptions.h"

COMPONENT(UIPopupOptions);

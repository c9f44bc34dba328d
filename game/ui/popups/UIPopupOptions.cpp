/*
 * Holds only the COMPONENT line of UIPopupOptions, a class of plain fields.
 */
#include "game/ui/popups/UIPopupOptions.h"

COMPONENT(UIPopupOptions);

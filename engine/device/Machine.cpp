#include "engine/device/Machine.h"

#include <SDL.h>

void Machine::Copy(const std::string& text) { SDL_SetClipboardText(text.c_str()); }
bool Machine::OpenPage(const std::string&) { return false; }  // a card tells what a phone would do

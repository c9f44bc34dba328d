#pragma once

#include <SDL_ttf.h>

#include <string>

// Whether one of the game's fonts has the letter. Others are drawn as empty boxes.
bool FontsHave(char32_t letter);

// One of the game's font files. None when it is missing or damaged, of which the log tells.
TTF_Font* OpenFontFile(const std::string& file, int pixels);

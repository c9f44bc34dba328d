#pragma once

#include <SDL.h>

#include <cstdint>
#include <vector>

// The library's picture as our pixels, colours multiplied by alpha. Frees the picture; none gives no pixels.
std::vector<uint32_t> TakePixels(SDL_Surface* surface, int& width, int& height);

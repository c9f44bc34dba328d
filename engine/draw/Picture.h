#pragma once

#include <cstdint>
#include <string_view>
#include <vector>

// The pixels of a PNG or JPEG file that may come from anywhere, colours multiplied by alpha. None for one
// that is cut, damaged, or larger than a screen needs.
std::vector<uint32_t> ReadPicture(std::string_view bytes, int& width, int& height);

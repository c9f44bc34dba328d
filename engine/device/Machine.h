#pragma once

#include <string>

// What the machine does beyond the game's own picture.
namespace Machine {
void Copy(const std::string& text);
bool OpenPage(const std::string& url);  // false where nothing opens
}  // namespace Machine

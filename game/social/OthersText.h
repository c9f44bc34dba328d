#pragma once

#include <string>

// What another player wrote, fit to be shown: bad words are covered, and nothing in it turns or breaks lines.
std::string OthersText(const std::string& text);
// Whether the game can draw every letter of a text.
bool CanBeShown(const std::string& text);
// A name in a row of a list has room for twelve letters. Whoever has none yet gets one.
std::string ShortName(const std::string& name, size_t room = 12);
inline std::string WholeName(const std::string& name) { return ShortName(name, std::string::npos); }

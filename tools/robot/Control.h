#pragma once

#include <string>

// Steers the stand-in game server, apart from the requests of the game that is played. The answer's body;
// throws when there is none.
std::string Steer(const std::string& server, const std::string& path, const std::string& json);

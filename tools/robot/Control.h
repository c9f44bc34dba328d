#pragma once

#include <string>

// Steers the stand-in game server, apart from the requests of the game that is played. The answer's body;
// throws when there is none.
std::string Steer(const std::string& server, const std::string& path, const std::string& json);
// The same for what only tells something.
std::string LookUp(const std::string& server, const std::string& path);

// The server's clock follows that of the game. For each frame: it tells the server a few times a second, or
// at once.
void KeepServerClock(const std::string& server, bool atOnce = false);

#pragma once

#include <string>

// Steers the stand-in game server, apart from the engine's own requests, which may be what is being tested.
// The answer's body; throws when there is no good one.
std::string Steer(const std::string& server, const std::string& path, const std::string& json,
                  const std::string& token = "");
// The same for what only tells something.
std::string LookUp(const std::string& server, const std::string& path);

// The server's clock follows that of the game. For each frame: it tells the server a few times a second, or
// at once.
void KeepServerClock(const std::string& server, bool atOnce = false);

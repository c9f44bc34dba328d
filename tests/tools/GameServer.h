#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/data/Json.h"

// The stand-in game server as a process of its own, on a free port, for as long as this object lives.
//
//   GameServer server;
//   play.settings.server = server.url();
//   server.Steer(R"({"faults": [{"path": "/files/a.zip", "status": 404, "body": "no such file"}]})");
class GameServer {
 public:
  GameServer();
  // Keeps its accounts in a folder, for a server that is started again.
  explicit GameServer(const std::string& folder, const std::string& port = "0");
  ~GameServer();
  GameServer(const GameServer&) = delete;
  GameServer& operator=(const GameServer&) = delete;

  const std::string& url() const { return url_; }
  // See tools/gameserver/families/control.py for what it takes.
  void Steer(const std::string& json) const;
  void SetFile(const std::string& path, std::string_view bytes) const;  // given out under /files/
  // "GET /path" of each request since the last call.
  std::vector<std::string> TakeRequests() const;
  // What was posted to a path since the last call, which forgets what was posted to others.
  std::vector<Json> TakeBodies(const std::string& path) const;
  Json SavedGame(int player) const;
  void FillDisk(bool isFull) const;  // from now on nothing it writes fits any more
  // Asks as another device would, and gives the answer's data.
  Json Post(const std::string& path, const std::string& json, const std::string& token = "") const;

 private:
  std::string url_;
  int process_ = 0;
};

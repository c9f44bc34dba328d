#pragma once

#include "engine/object/Singleton.h"

// The connection to the game server: who is logged in, and whose saved game holds. Logging in is still to be
// built, so nobody ever is, and the game is played without a server.
class APIServerManager : public SingletonPersistent<APIServerManager> {
 public:
  bool IsLoggedIn() const { return false; }
  void DoLogin() {}
  void DoLogOut() {}
};

#pragma once

// Keeps the profiles of other players, the player's own among them. There is none yet.
class UserResourceManager {
 public:
  static void UpdateMyProfile() {}
};

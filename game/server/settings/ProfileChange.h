#pragma once

#include <string>

// A new name and picture of the player. One that the server could not be told of holds on this device, and is
// sent again when the player is next connected, or leaves the account.
class ProfileChange {
 public:
  static void Apply(const std::string& name, int avatarIndex);
  static void SetNameChosen();  // nobody asks the player for a name any more

  static void KeepForLater(const std::string& name, int avatarIndex);
  static void SendKept();
  static void ForgetKept();
};

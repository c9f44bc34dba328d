#pragma once

struct AppSettings;

// Opens, runs and closes what the game does beside its frames: network, sound and the phone's services.
class Services {
 public:
  static void Open(const AppSettings& settings);
  // Once a frame, before the world moves. Without a window time passes as fast as the machine can, so a frame
  // then waits for the network while something is under way.
  static void Step(double seconds);
  static void Close();
};

#pragma once

#include <cstdint>
#include <optional>
#include <string>

#include "engine/object/Listeners.h"
#include "engine/object/World.h"

// How one run of the game is set up.
struct AppSettings {
  std::string title = "Restaurant";
  std::string content;  // the folder that the pack tool wrote
  std::string data;     // where the player's values and downloads are kept
  std::string server;   // address of the game server; the built-in one if empty
  bool window = true;
  int width = 1280, height = 720;
  std::optional<uint64_t> seed;      // of the random numbers; by the clock if not given
  std::optional<int64_t> startTime;  // milliseconds since 1970; the machine's clock if not given
};

// The program around the game: opens everything, runs frames, closes everything.
class App {
 public:
  static void Open(const AppSettings& settings);
  // Runs in real time until the window is closed or Quit is called.
  static void Run();
  static void RunFrame();  // one of these, for where somebody else keeps the time
  // One frame of the given length, without waiting or drawing; for tests and robots.
  static void Step(double seconds);
  static void Draw();
  static bool SavePicture(const std::string& path);
  static void Close();

  static void Quit() { quitting = true; }
  static bool IsQuitting() { return quitting; }
  static const AppSettings& Settings();

  // The device's notices.
  static inline Listeners<bool> onPause;  // true: the game goes to the background
  static inline Listeners<bool> onFocus;  // true: the game has the focus
  static inline Listeners<> onQuit, onBackButton;
  static void PressEscape();  // the key
  static inline int targetFrameRate = 60;

 private:
  static void OpenWindow();

  static inline bool quitting = false;
};

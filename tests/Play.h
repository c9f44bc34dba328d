#pragma once

#include <cstdint>
#include <functional>
#include <string>

#include "engine/app/App.h"
#include "engine/app/Driver.h"

// The packed content that is played: build/content, or what the environment's CONTENT_FOLDER names.
std::string ContentFolder();

// When games and their servers begin, in milliseconds since 1970: on a day in September 2026, or at the
// second that the environment's START_TIME names. So a test meets the same day whenever it runs.
int64_t StartTime();

// One player's device: a folder of data that outlives the runs of the game on it. Each run is a process of
// its own, so a second one finds only what was saved.
//
//   Play play;
//   play.Run([] { Driver::Tap("UIMap/btnPlay"); ... EXPECT_EQ(Driver::Saved("cr_i", "pg"), "25"); });
//   play.Run([] { ... });  // the game started again
class Play {
 public:
  Play();
  ~Play();

  // Starts the game, plays, and ends it properly. Its failed expectations are this test's.
  void Run(const std::function<void()>& play);
  // The same for code that needs the engine but not the game.
  void RunEngine(const std::function<void()>& play);
  // Within a run: ends the process on the spot, as a flat battery would.
  [[noreturn]] static void Kill();

  AppSettings settings;

 private:
  void RunIn(const std::function<void()>& play, bool game);
};

// A bare engine in this test's own process, without a window and with an empty store.
class EngineTest {
 public:
  EngineTest();
  ~EngineTest();
};

#include "tests/Play.h"

#include <gtest/gtest.h>
#include <sys/wait.h>
#include <unistd.h>

#include <cstdlib>
#include <cstring>
#include <filesystem>

#include "SourceFolder.h"
#include "engine/device/Device.h"
#include "engine/net/Http.h"
#include "game/Game.h"

std::string ContentFolder() {
  const char* chosen = std::getenv("CONTENT_FOLDER");
  return chosen ? chosen : SOURCE_FOLDER "/build/content";
}

int64_t StartTime() {
  const char* chosen = std::getenv("START_TIME");
  return chosen ? std::atoll(chosen) * 1000 : 1'790'000'000'000;
}

static AppSettings TestSettings() {
  static int number = 0;
  AppSettings settings;
  settings.content = ContentFolder();
  settings.data = std::filesystem::temp_directory_path().string() + "/play-" + std::to_string(getpid()) +
                  "-" + std::to_string(number++);
  settings.window = false;
  settings.seed = 1;
  settings.startTime = StartTime();
  return settings;
}

static bool hadFailedBefore = false;  // the test, when this run began: its process takes that over

// Nothing is closed or written any more, as after a signal; but unlike a signal it tells how the run went.
[[noreturn]] static void EndRun() {
  std::fflush(nullptr);
  _exit(testing::Test::HasFailure() && !hadFailedBefore ? 1 : 0);
}

Play::Play() : settings(TestSettings()) {}
Play::~Play() {
  std::error_code error;
  std::filesystem::remove_all(settings.data, error);
}

void Play::Run(const std::function<void()>& play) { RunIn(play, true); }
void Play::RunEngine(const std::function<void()>& play) { RunIn(play, false); }

void Play::RunIn(const std::function<void()>& play, bool game) {
  std::fflush(nullptr);
  hadFailedBefore = testing::Test::HasFailure();
  pid_t child = fork();
  if (child == 0) {
    try {
      Http::answersAfter = 0.2;  // as on a phone
      if (game)
        Game::Open(settings);
      else
        App::Open(settings);
      // They would come between any two taps; a test that is about them asks for them.
      if (game) Device::Steer("advert", "none");
      play();
      App::Close();
    } catch (const std::exception& error) {
      ADD_FAILURE() << error.what();
    }
    EndRun();
  }
  int status = 0;
  waitpid(child, &status, 0);
  if (WIFSIGNALED(status))
    ADD_FAILURE() << "a run of the game failed by a signal: " << strsignal(WTERMSIG(status));
  else if (WEXITSTATUS(status) != 0)
    ADD_FAILURE() << "a run of the game failed; see above";
}

void Play::Kill() { EndRun(); }

EngineTest::EngineTest() { App::Open(TestSettings()); }
EngineTest::~EngineTest() {
  std::string data = App::Settings().data;
  App::Close();
  std::error_code error;
  std::filesystem::remove_all(data, error);
}

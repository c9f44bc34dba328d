// A whole level as the robot plays it: without a window it must run a thousand times faster than the clock,
// and drawn in memory its busiest moments must keep up with a screen of 60 pictures a second.

#include "bench/Level.h"

#include <fmt/format.h>
#include <sys/wait.h>
#include <unistd.h>

#include <algorithm>
#include <chrono>
#include <ctime>
#include <filesystem>
#include <functional>

#include "engine/canvas/Stage.h"
#include "engine/draw/Renderer.h"
#include "game/Game.h"
#include "game/gameplay/customers/CustomerManager.h"
#include "tests/play/LevelRun.h"

namespace {

constexpr int kRounds = 5;
constexpr int kBusiestLevel = 40;

double ProcessorMillis() {
  timespec now{};
  clock_gettime(CLOCK_PROCESS_CPUTIME_ID, &now);
  return static_cast<double>(now.tv_sec) * 1e3 + static_cast<double>(now.tv_nsec) / 1e6;
}

// The best of all rounds, each with a fresh game; below 0 when one failed.
double Best(const std::function<double()>& measure) {
  double best = -1;
  for (int round = 0; round < kRounds; ++round) {
    int ends[2];
    if (pipe(ends) != 0) return -1;
    std::fflush(nullptr);
    if (fork() == 0) {
      double figure = -1;
      AppSettings settings;
      settings.window = false;
      settings.content = "build/content";
      settings.data = std::filesystem::temp_directory_path().string() + "/bench-" + std::to_string(getpid());
      settings.seed = 1;
      if (!std::freopen("/dev/null", "w", stderr)) _exit(1);  // the game tells what it does
      try {
        Game::Open(settings);
        LevelRun::Start(1, kBusiestLevel);
        figure = measure();
      } catch (const std::exception& error) {
        fmt::print("{}\n", error.what());
        std::fflush(nullptr);
      }
      std::error_code error;
      std::filesystem::remove_all(settings.data, error);
      _exit(write(ends[1], &figure, sizeof figure) == sizeof figure ? 0 : 1);
    }
    close(ends[1]);
    double figure = -1;
    bool isWhole = read(ends[0], &figure, sizeof figure) == sizeof figure;
    close(ends[0]);
    wait(nullptr);
    if (!isWhole || figure < 0) return -1;
    best = best < 0 ? figure : std::min(best, figure);
  }
  return best;
}

double PlayWhole() {
  double start = ProcessorMillis();
  LevelResult result = LevelRun::Play();
  return (ProcessorMillis() - start) * 90 / result.seconds;
}

double DrawBusiest() {
  using Clock = std::chrono::steady_clock;
  Painter painter;
  SoftRenderer renderer;
  std::vector<double> times;
  int frame = 0;
  LevelRun::Play(false, [&] {
    if (CustomerManager::Instance()->GetListCusOrder().size() < 3 || ++frame % 4 != 0) return;
    auto start = Clock::now();
    Stage::Draw(painter);
    renderer.Render(painter, {0, 0, 0, 1});
    times.push_back(std::chrono::duration<double, std::milli>(Clock::now() - start).count());
  });
  if (times.empty()) return -1;
  // What else the machine does disturbs single frames.
  std::nth_element(times.begin(), times.begin() + static_cast<long>(times.size() / 2), times.end());
  return times[times.size() / 2];
}

bool Print(const char* work, double allowed, double ours) {
  bool good = ours >= 0 && ours < allowed;
  fmt::print("{:<32}{:>9.1f} ms{:>9.1f} ms{:>10.1f}{}\n", work, allowed, ours, allowed / ours,
             ours < 0 ? "  failed"
             : good   ? ""
                      : "  too slow");
  return good;
}

}  // namespace

bool MeasureLevels() {
  fmt::print("{:<32}{:>12}{:>12}{:>10}\n", "", "allowed", "ours", "factor");
  bool plays = Print("90 s of a level, not drawn", 90, Best(PlayWhole));
  bool draws = Print("a busy picture of 1280 x 720", 16, Best(DrawBusiest));
  return plays && draws;
}

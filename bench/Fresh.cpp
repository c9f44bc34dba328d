#include "bench/Fresh.h"

#include <fmt/format.h>
#include <sys/wait.h>
#include <unistd.h>

#include <algorithm>
#include <cstdio>
#include <filesystem>

#include "game/Game.h"

double BestOfFreshGames(int rounds, const std::function<double()>& measure) {
  double best = -1;
  for (int round = 0; round < rounds; ++round) {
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

bool PrintFigure(const char* work, double allowed, double ours) {
  bool good = ours >= 0 && ours < allowed;
  fmt::print("{:<32}{:>9.1f} ms{:>9.1f} ms{:>10.1f}{}\n", work, allowed, ours, allowed / ours,
             ours < 0 ? "  failed"
             : good   ? ""
                      : "  too slow");
  std::fflush(nullptr);
  return good;
}

#include "bench/Fresh.h"

#include <fmt/format.h>
#include <sys/wait.h>
#include <unistd.h>

#include <algorithm>
#include <cstdio>
#include <filesystem>

#include "engine/device/Device.h"
#include "game/Game.h"

// What the game in the other process measured; none when it failed.
static std::vector<double> Receive(int from) {
  size_t count = 0;
  if (read(from, &count, sizeof count) != sizeof count) return {};
  std::vector<double> figures(count);
  for (double& figure : figures)
    if (read(from, &figure, sizeof figure) != sizeof figure) return {};
  return figures;
}

[[noreturn]] static void MeasureAndSend(const std::function<std::vector<double>()>& measure, bool inWindow,
                                        int to) {
  std::vector<double> figures;
  AppSettings settings;
  settings.window = inWindow;
  settings.content = "build/content";
  settings.data = std::filesystem::temp_directory_path().string() + "/bench-" + std::to_string(getpid());
  settings.seed = 1;
  if (!std::freopen("/dev/null", "w", stderr)) _exit(1);  // the game tells what it does
  try {
    Game::Open(settings);
    // Neither an advert nor the question about them may cover what is measured.
    Device::Steer("advert", "none");
    Device::Steer("consent", "ok");
    figures = measure();
  } catch (const std::exception& error) {
    fmt::print("{}\n", error.what());
    std::fflush(nullptr);
  }
  std::error_code error;
  std::filesystem::remove_all(settings.data, error);
  size_t count = figures.size(), bytes = count * sizeof(double);
  bool isSent = write(to, &count, sizeof count) == sizeof count &&
                write(to, figures.data(), bytes) == static_cast<ssize_t>(bytes);
  _exit(isSent ? 0 : 1);
}

std::vector<double> BestOfFreshGames(int rounds, const std::function<std::vector<double>()>& measure,
                                     bool inWindow) {
  std::vector<double> best;
  for (int round = 0; round < rounds; ++round) {
    int ends[2];
    if (pipe(ends) != 0) return {};
    std::fflush(nullptr);
    if (fork() == 0) MeasureAndSend(measure, inWindow, ends[1]);
    close(ends[1]);
    std::vector<double> figures = Receive(ends[0]);
    close(ends[0]);
    wait(nullptr);
    if (figures.empty() || (round && figures.size() != best.size())) return {};
    if (!round) best = figures;
    for (size_t i = 0; i < best.size(); ++i) best[i] = std::min(best[i], figures[i]);
  }
  return best;
}

bool PrintFigure(const char* work, double allowed, double ours, const char* unit) {
  bool good = ours >= 0 && ours < allowed;
  fmt::print("{:<32}{:>9.1f} {:<2}{:>9.1f} {:<2}{:>10.1f}{}\n", work, allowed, unit, ours, unit,
             allowed / ours,
             ours < 0 ? "  failed"
             : good   ? ""
                      : "  too much");
  std::fflush(stdout);
  return good;
}

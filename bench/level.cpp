// A whole level as the robot plays it: without a window it must run a thousand times faster than the clock,
// and drawn in memory its busiest moments must keep up with a screen of 60 pictures a second.

#include "bench/Level.h"

#include <fmt/format.h>

#include <algorithm>
#include <chrono>
#include <ctime>

#include "bench/Fresh.h"
#include "engine/canvas/Stage.h"
#include "engine/draw/Renderer.h"
#include "game/gameplay/customers/CustomerManager.h"
#include "tools/robot/hands/LevelRun.h"

namespace {

constexpr int kRounds = 5;
constexpr int kBusiestLevel = 40;

double ProcessorMillis() {
  timespec now{};
  clock_gettime(CLOCK_PROCESS_CPUTIME_ID, &now);
  return static_cast<double>(now.tv_sec) * 1e3 + static_cast<double>(now.tv_nsec) / 1e6;
}

std::vector<double> PlayWhole() {
  LevelRun::Start(1, kBusiestLevel);
  double start = ProcessorMillis();
  PlayedLevel result = LevelRun::Play();
  return {(ProcessorMillis() - start) * 90 / result.seconds};
}

std::vector<double> DrawBusiest() {
  LevelRun::Start(1, kBusiestLevel);
  using Clock = std::chrono::steady_clock;
  Painter painter;
  SoftRenderer renderer;
  std::vector<double> times;
  int frame = 0;
  LevelRun::Play({}, [&] {
    if (CustomerManager::Instance()->GetListCusOrder().size() < 3 || ++frame % 4 != 0) return;
    auto start = Clock::now();
    Stage::Draw(painter);
    renderer.Render(painter, {0, 0, 0, 1});
    times.push_back(std::chrono::duration<double, std::milli>(Clock::now() - start).count());
  });
  if (times.empty()) return {};
  std::sort(times.begin(), times.end());
  return {times[times.size() / 2], times.back()};
}

}  // namespace

bool MeasureLevels() {
  fmt::print("{:<32}{:>12}{:>12}{:>10}\n", "", "allowed", "ours", "factor");
  // Single frames are disturbed by whatever else the machine does; the best round counts.
  std::vector<double> play = BestOfFreshGames(kRounds, PlayWhole),
                      draw = BestOfFreshGames(kRounds, DrawBusiest);
  play.resize(1, -1);
  draw.resize(2, -1);
  bool plays = PrintFigure("90 s of a level, not drawn", 90, play[0]);
  bool draws = PrintFigure("a busy picture of 1280 x 720", 16, draw[0]);
  return PrintFigure("the longest of them", 16, draw[1]) && plays && draws;
}

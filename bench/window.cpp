// What the game asks of a machine without a GPU while a window shows it: how much of a core, and of its
// memory.

#include <SDL.h>
#include <fmt/format.h>

#include <ctime>
#include <fstream>
#include <string>

#include "bench/Fresh.h"
#include "bench/Level.h"
#include "engine/app/App.h"
#include "engine/app/Driver.h"
#include "engine/canvas/Stage.h"
#include "engine/object/World.h"
#include "game/Game.h"
#include "tools/robot/hands/LevelRun.h"
#include "tools/robot/hands/Visit.h"

namespace {

constexpr int kRounds = 5;
constexpr int kBusiestLevel = 40;

double ProcessorSeconds() {
  timespec now{};
  clock_gettime(CLOCK_PROCESS_CPUTIME_ID, &now);
  return static_cast<double>(now.tv_sec) + static_cast<double>(now.tv_nsec) / 1e9;
}

double Megabytes() {
  std::ifstream status("/proc/self/status");
  for (std::string word; status >> word;)
    if (word == "VmRSS:" && status >> word) return std::stod(word) / 1024;
  return -1;
}

// A frame of the window's loop, but for the waiting.
void Show() {
  SDL_PumpEvents();
  if (World::changed) App::Draw();
}
void ShowFor(double seconds) {
  for (double shown = 0; shown < seconds; shown += Driver::kFrame) {
    App::Step(Driver::kFrame);
    Show();
  }
}

std::vector<double> WatchTheMap() {
  constexpr double kSeconds = 20;
  Visit::Map();
  ShowFor(5);
  double start = ProcessorSeconds();
  ShowFor(kSeconds);
  return {(ProcessorSeconds() - start) / kSeconds * 100};
}

std::vector<double> PlayALevel() {
  LevelRun::Start(1, kBusiestLevel);
  double start = ProcessorSeconds();
  PlayedLevel result = LevelRun::Play({}, Show);
  return {(ProcessorSeconds() - start) / result.seconds * 100, Megabytes()};
}

}  // namespace

bool MeasureWindow() {
  fmt::print("{:<32}{:>12}{:>12}{:>10}\n", "in a window", "allowed", "ours", "factor");
  std::vector<double> map = BestOfFreshGames(kRounds, WatchTheMap, true),
                      level = BestOfFreshGames(kRounds, PlayALevel, true);
  map.resize(1, -1);
  level.resize(2, -1);
  bool rests = PrintFigure("a quiet map, of a core", 3, map[0], "%");
  bool plays = PrintFigure("a busy level, of a core", 20, level[0], "%");
  return PrintFigure("memory in a level", 150, level[1], "MB") && rests && plays;
}

void ShowFirstPicture() {
  AppSettings settings;
  settings.content = "build/content";
  settings.data = "build/bench-save";
  Game::Open(settings);
  do ShowFor(Driver::kFrame);
  while (Stage::Items().empty());
}

// The engine's own work, beside a well-known open engine's figures for the same work on the same machine.
// Ours must be ten times less.

#include <benchmark/benchmark.h>
#include <fmt/format.h>

#include <map>

#include "bench/Level.h"
#include "engine/app/App.h"
#include "engine/canvas/Button.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/Layout.h"
#include "engine/canvas/Stage.h"
#include "engine/canvas/Text.h"
#include "engine/time/Tween.h"
#include "game/core/EventManager.h"

namespace {

struct Ping {
  int value = 0;
};
class Listener : public Component {
 public:
  void OnPing(Ping ping) { sum += ping.value; }
  int sum = 0;
};

void FireToOneListener(benchmark::State& state) {
  auto* listener = Node::Create("listener", &World::SceneRoot())->AddComponent<Listener>();
  EventManager::Subscribe(listener, &Listener::OnPing);
  for (auto _ : state) EventManager::Fire(Ping{1});
  benchmark::DoNotOptimize(listener->sum);
  EventManager::Unsubscribe(listener, &Listener::OnPing);  // this function runs several times
  EventManager::Fire(Ping{1});
  World::Destroy(&listener->node());
  World::DestroyNow();
}
BENCHMARK(FireToOneListener)->Unit(benchmark::kNanosecond);

// A list of 100 buttons, each with a label that takes the size of its text.
void OpenPopupOf201Nodes(benchmark::State& state) {
  Node popup("popup");
  popup.SetSizeDelta({1000, 800});
  popup.AddComponent<VerticalLayout>();
  for (int i = 0; i < 100; ++i) {
    Node* row = Node::Create("row", &popup);
    row->SetSizeDelta({300, 60});
    row->AddComponent<Image>();
    row->AddComponent<Button>();
    Node* label = Node::Create("label", row);
    label->AddComponent<Text>()->SetText("Item " + std::to_string(i));
    label->AddComponent<FitContent>();
  }
  for (auto _ : state) {
    Node* made = World::Instantiate(popup, &World::SceneRoot());
    World::RunStarts();
    Layout::Update();
    benchmark::DoNotOptimize(Stage::Items().size());
    state.PauseTiming();
    World::Destroy(made);
    World::DestroyNow();
    state.ResumeTiming();
  }
}
BENCHMARK(OpenPopupOf201Nodes)->Unit(benchmark::kMicrosecond);

void StepThousandTweens(benchmark::State& state) {
  Tween::Clear();
  Node* movers = Node::Create("movers", &World::SceneRoot());
  for (int i = 0; i < 1000; ++i) Tween::LocalMove(Node::Create("mover", movers), {100, 100}, 1e6f);
  for (auto _ : state) Tween::Step(0.016f, 0.016f);
  Tween::Clear();
  World::Destroy(movers);
  World::DestroyNow();
}
BENCHMARK(StepThousandTweens)->Unit(benchmark::kMicrosecond);

struct Rival {
  const char* name;
  const char* work;
  double nanoseconds;
};
constexpr Rival kToBeat[] = {{"FireToOneListener", "an event to one listener", 157},
                             {"OpenPopupOf201Nodes", "a popup of 100 labelled buttons", 800'000},
                             {"StepThousandTweens", "one step of 1,000 tweens", 140'000}};
constexpr double kFactor = 10;

// Keeps the best of all rounds: whatever else the machine does can only add time.
class Keeper : public benchmark::BenchmarkReporter {
 public:
  std::map<std::string, double> best;  // in nanoseconds

  bool ReportContext(const Context&) override { return true; }
  void ReportRuns(const std::vector<Run>& runs) override {
    for (const Run& run : runs) {
      if (run.run_type != Run::RT_Iteration || run.iterations == 0) continue;
      double time = run.cpu_accumulated_time / static_cast<double>(run.iterations) * 1e9;
      auto [place, isNew] = best.try_emplace(run.run_name.function_name, time);
      if (!isNew) place->second = std::min(place->second, time);
    }
  }
};

std::string Shown(double nanoseconds) {
  if (nanoseconds < 1000) return fmt::format("{:.1f} ns", nanoseconds);
  return fmt::format("{:.1f} us", nanoseconds / 1000);
}

// False when a figure is not good enough.
bool Compare(std::map<std::string, double> best) {
  bool good = true;
  fmt::print("{:<32}{:>12}{:>12}{:>10}\n", "", "theirs", "ours", "factor");
  for (const Rival& rival : kToBeat) {
    auto ours = best.find(rival.name);
    if (ours == best.end()) continue;
    double factor = rival.nanoseconds / ours->second;
    good = good && factor >= kFactor;
    fmt::print("{:<32}{:>12}{:>12}{:>10.1f}{}\n", rival.work, Shown(rival.nanoseconds), Shown(ours->second),
               factor, factor < kFactor ? "  too slow" : "");
    best.erase(ours);
  }
  for (const auto& [name, ours] : best) fmt::print("{:<32}{:>12}{:>12}\n", name, "", Shown(ours));
  return good;
}

}  // namespace

// With "popups" and part of a name, measures only those; with "window", "events" and "first", what needs one.
int main(int count, char** arguments) {
  if (count > 1 && std::string_view(arguments[1]) == "popups")
    return MeasurePopups(count > 2 ? arguments[2] : "") ? 0 : 1;
  if (count > 1 && std::string_view(arguments[1]) == "window") return MeasureWindow() ? 0 : 1;
  if (count > 2 && std::string_view(arguments[1]) == "events") return MeasureEvents(arguments[2]) ? 0 : 1;
  if (count > 2 && std::string_view(arguments[1]) == "year") {
    SaveAYear(arguments[2]);
    return 0;
  }
  if (count > 1 && std::string_view(arguments[1]) == "first") {
    ShowFirstPicture();
    std::_Exit(0);
  }
  std::vector<char*> all(arguments, arguments + count);
  char rounds[] = "--benchmark_repetitions=5", shortly[] = "--benchmark_min_time=0.2";
  all.insert(all.begin() + 1, {rounds, shortly});
  count = static_cast<int>(all.size());
  benchmark::Initialize(&count, all.data());
  AppSettings settings;
  settings.window = false;
  settings.content = "build/content";
  settings.data = "build/bench-save";
  // In processes of their own, so before anything is open here.
  bool levelsAreFast = MeasureLevels(), popupsAreFast = MeasurePopups();
  App::Open(settings);
  Keeper keeper;
  benchmark::RunSpecifiedBenchmarks(&keeper);
  App::Close();
  return Compare(keeper.best) && levelsAreFast && popupsAreFast ? 0 : 1;
}

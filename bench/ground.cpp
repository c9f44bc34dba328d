// The engine's own work, beside a well-known open engine's figures for the same work on the same machine.

#include <benchmark/benchmark.h>

#include "engine/app/App.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/Layout.h"
#include "engine/canvas/Stage.h"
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
}
BENCHMARK(FireToOneListener)->Unit(benchmark::kNanosecond);

void OpenPopupOf201Nodes(benchmark::State& state) {
  Node popup("popup");
  popup.SetSizeDelta({1000, 800});
  for (int i = 0; i < 100; ++i) {
    Node* row = Node::Create("row", &popup);
    row->AddComponent<Image>();
    Node::Create("icon", row)->AddComponent<Image>();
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
  for (int i = 0; i < 1000; ++i) Tween::LocalMove(Node::Create("mover", &World::SceneRoot()), {100, 100}, 1e6f);
  for (auto _ : state) Tween::Step(0.016f, 0.016f);
  Tween::Clear();
}
BENCHMARK(StepThousandTweens)->Unit(benchmark::kMicrosecond);

}  // namespace

int main(int count, char** arguments) {
  benchmark::Initialize(&count, arguments);
  AppSettings settings;
  settings.window = false;
  settings.content = "build/content";
  settings.data = "build/bench-save";
  App::Open(settings);
  benchmark::RunSpecifiedBenchmarks();
  App::Close();
}

// The config tables as the start-up reads them. All together must take less than 50 ms.
#include <benchmark/benchmark.h>

#include "engine/app/App.h"
#include "game/data/tables/TableManager.h"

static void LoadAllTables(benchmark::State& state) {
  for (auto _ : state) {
    if (!TableManager::Instance().Init()) return state.SkipWithError("a table cannot be read");
  }
}
BENCHMARK(LoadAllTables)->Unit(benchmark::kMillisecond);

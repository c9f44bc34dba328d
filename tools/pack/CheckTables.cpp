#include <fmt/format.h>

#include "engine/data/Files.h"
#include "game/data/tables/TableChefRace.h"
#include "game/data/tables/TableGoldenTicket.h"
#include "game/data/tables/TableLeaderboardEvents.h"
#include "game/data/tables/TableOcean.h"
#include "game/data/tables/TableOffers.h"
#include "game/data/tables/TablePhotoPuzzle.h"
#include "tools/pack/Steps.h"

template <class Table>
static void Check(Packing& packing) {
  std::string file = packing.content + "/tables/" + Table::FILE_NAME;
  auto text = Files::Read(file);
  if (!text) return;
  try {
    Table table;
    if constexpr (requires { table.Content(); })
      ReadInto(table.Content(), Json::Parse(*text));
    else
      ReadInto(table, Json::Parse(*text));
    for (const std::string& mistake : table.Mistakes())
      packing.Report(fmt::format("{}:1: {}", file, mistake));
  } catch (const std::exception&) {
    // Reported when it was packed.
  }
}

void CheckTables(Packing& packing) {
  Check<TableChefRace>(packing);
  Check<TableReplayEvent>(packing);
  Check<TableEndless>(packing);
  Check<TableOcean>(packing);
  Check<TableTulipPack>(packing);
  Check<TableGoldenTicket>(packing);
  Check<TablePhotoPuzzle>(packing);
}

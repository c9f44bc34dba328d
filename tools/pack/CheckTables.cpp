#include <fmt/format.h>

#include "engine/data/Files.h"
#include "game/data/tables/TableChefRace.h"
#include "tools/pack/Steps.h"

template <class Table>
static void Check(Packing& packing) {
  std::string file = packing.content + "/tables/" + Table::FILE_NAME;
  auto text = Files::Read(file);
  if (!text) return;
  try {
    for (const std::string& mistake : FromJson<Table>(Json::Parse(*text)).Mistakes())
      packing.Report(fmt::format("{}:1: {}", file, mistake));
  } catch (const std::exception&) {
    // Reported when it was packed.
  }
}

void CheckTables(Packing& packing) { Check<TableChefRace>(packing); }

/*
 * Goes through the rows of table_map and reports, with the line of the row, which files, table
 * rows and texts a restaurant still lacks. The tables and the English terms are read once at the
 * start, then each row is checked against them and against the content folder. Tables that are
 * missing or broken count as empty, so the check goes on and reports what it can't find in them.
 */
#include <fmt/format.h>

#include <set>

#include "engine/data/Files.h"
#include "engine/data/Json.h"
#include "game/gameplay/APIManager.h"
#include "tools/pack/Steps.h"

namespace {

Json ReadTable(const Packing& packing, const std::string& name) {
  try {
    return Json::Parse(Files::Read(packing.content + "/tables/" + name + ".json").value_or("[]"));
  } catch (const std::exception&) {
    return Json::MakeList();  // reported when it was packed
  }
}

// A missing key gives 0, the same as a written 0.
int Number(const Json& row, const char* key) {
  const Json* value = row.Find(key);
  return value ? static_cast<int>(value->AsInt()) : 0;
}

// A row without the key would match the number 0, so callers must not ask for 0; CheckRestaurants
// skips such restaurants first.
bool HasRow(const Json& rows, const char* key, int number) {
  for (const Json& row : rows.Items())
    if (Number(row, key) == number) return true;
  return false;
}

std::set<std::string> EnglishTerms(const Packing& packing) {
  std::set<std::string> terms;
  packing.Each("texts/en", ".json", [&](const std::filesystem::directory_entry& file, const std::string&) {
    try {
      Json texts = Json::Parse(Files::Read(file.path()).value_or("{}"));
      // A broken file adds no terms, but those of the other files still count.
      for (const auto& [term, text] : texts.Members()) terms.insert(term);
    } catch (const std::exception&) {
    }
  });
  return terms;
}

}  // namespace

// What a restaurant of the list needs; docs/a-restaurant.md names it in the same order.
void CheckRestaurants(Packing& packing) {
  std::string table = packing.content + "/tables/table_map.json", text = Files::Read(table).value_or("");
  Json restaurants = ReadTable(packing, "table_map"), packages = ReadTable(packing, "table_bundle_gameplay"),
       pays = ReadTable(packing, "table_gameplay_data"), bundles = ReadTable(packing, "table_bundle_ui");
  const Json* streets = bundles.Find("mapBg");
  std::set<std::string> terms = EnglishTerms(packing);
  for (const Json& row : restaurants.Items()) {
    int number = Number(row, "rest_id"), region = Number(row, "region_id");
    // Rows without a number, and restaurants that are only announced, need nothing yet.
    if (number == 0 || Number(row, "coming_soon") == 1) continue;
    // The comma belongs to the search, so that restaurant 1 isn't found at 12. It expects the
    // table to be written with one blank after the colon and another field after rest_id.
    int line = LineAt(text, text.find(fmt::format("\"rest_id\": {},", number)));
    auto need = [&](bool isThere, const std::string& what) {
      if (!isThere) packing.Report(fmt::format("{}:{}: restaurant {} has no {}", table, line, number, what));
    };
    auto needFile = [&](const std::string& file) {
      need(Files::Exists(packing.content + "/" + file), "file " + file);
    };
    std::string id = std::to_string(number), levels = "levels/Restaurant" + id + "/";
    for (const char* file : {"UpgradeConfig", "DataFile", "HardLevelConfig", "DataEndless"})
      needFile(levels + file + ".json");
    needFile("screens/Kitchens/Restaurant" + id + "/gameplay" + id + ".xml");
    needFile("screens/Maps/MapBg" + id + ".xml");
    needFile("art/navi/rest" + id + ".svg");
    needFile("art/navi/dis_rest" + id + ".svg");
    // Compares addresses, so row must stay a reference; a copy would never be the first.
    if (&row != &restaurants.Items().front()) {  // the first is open from the start
      needFile(levels + "DecorateConfig.json");
      needFile("screens/Decorations/decorate" + id + ".xml");
    }
    need(terms.contains("rest" + id), "name: the text rest" + id);
    need(HasRow(pays, "rest_id", number), "row in table_gameplay_data");
    need(streets && HasRow(*streets, "restId", number), "row in table_bundle_ui, mapBg");
    // One of the two is enough: a restaurant that is read locally needs no package.
    need(GamePlay::APIManager::IsRestReadLocal(number) || HasRow(packages, "rest_id", number),
         "row in table_bundle_gameplay");
    std::string area = std::to_string(region);
    need(terms.contains("region" + area), "name of its region: the text region" + area);
    needFile("art/common/coin" + area + ".svg");
  }
}

// All tables, and what makes and reads them: compiled here, once for all.
#include "AllTables.h"  // written by the build

template <class Table>
static auto& ContentOf(Table& table) {
  if constexpr (requires { table.Content(); })
    return table.Content();
  else
    return table;
}

template <class Table>
std::shared_ptr<Table>& ConfigTable<Table>::InForce() {
  static auto table = std::make_shared<Table>();
  return table;
}

template <class Table>
std::shared_ptr<Table> ConfigTable<Table>::Fill(const Json& json) {
  auto table = std::make_shared<Table>();
  auto& content = ContentOf(*table);
  FillPlace(Table::FILE_NAME, FieldTypeOf<std::decay_t<decltype(content)>>(), &content, json);
  return table;
}
template <class Table>
std::shared_ptr<Table> ConfigTable<Table>::LoadConfig() {
  return Fill(ReadRemote(Table::FILE_NAME));
}
template <class Table>
std::shared_ptr<Table> ConfigTable<Table>::LoadLocalConfig() {
  return Fill(ReadLocal(Table::FILE_NAME));
}

template <class Table>
bool ConfigTable<Table>::List(bool isInEachDownload) {
  all.push_back({.file = Table::FILE_NAME,
                 .isInEachDownload = isInEachDownload,
                 .reset = [] { InForce() = std::make_shared<Table>(); },
                 .load = [](const Json& json) { InForce() = Fill(json); },
                 .type = FieldTypeOf<std::decay_t<decltype(ContentOf(*InForce()))>>(),
                 .content = []() -> void* { return &ContentOf(*InForce()); },
                 .mistakes = []() -> std::vector<std::string> {
                   if constexpr (requires { Get().Mistakes(); }) return Get().Mistakes();
                   return {};
                 }});
  return true;
}

#define LIST_TABLE(Type, isInEachDownload) \
  template class ConfigTable<Type>;        \
  [[maybe_unused]] static const bool isListed##Type = Type::List(isInEachDownload);

#define TABLE(Type, field) LIST_TABLE(Type, true)
#define EXTRA_TABLE(Type, field) LIST_TABLE(Type, false)
#include "game/data/tables/TableFields.inc"
#undef TABLE

// A new table gets its line here, and is read by its own name.
#define TABLE(Type) LIST_TABLE(Type, false)
TABLE(TableSpinWheel)

// Nothing reads these.
template class ConfigTable<TableSecondChance>;
template class ConfigTable<TableSmallItem>;
template class ConfigTable<TableStarReward>;

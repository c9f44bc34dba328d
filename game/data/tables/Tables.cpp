// Lists all tables. What makes and reads them is in ConfigTable.inc.
#include "game/data/tables/TableBase.h"

#define LIST_TABLE(Type, isInEachDownload) \
  struct Type;                             \
  [[maybe_unused]] static const bool isListed##Type = ConfigTable<Type>::List(isInEachDownload);

#define TABLE(Type, field) LIST_TABLE(Type, true)
#define EXTRA_TABLE(Type, field) LIST_TABLE(Type, false)
#include "game/data/tables/TableFields.inc"
#undef TABLE

// A new table gets its line here, and is read by its own name.
#define TABLE(Type) LIST_TABLE(Type, false)
TABLE(TableSpinWheel)

/*
 * Reports each recommended pack that has no row in TableIAPItem, so that table has to be loaded
 * before this check.
 */
#include "game/data/tables/TableIAP.h"

#include <algorithm>

std::vector<std::string> TableIAPSmall::Mistakes() const {
  std::vector<std::string> mistakes;
  for (const IAPSmallData& row : configs)
    for (int pack : row.pack_recommend)
      if (std::ranges::count(TableIAPItem::Get().configs, pack, &IAPItemData::id) == 0)
        mistakes.push_back("no such pack: " + std::to_string(pack));
  return mistakes;
}

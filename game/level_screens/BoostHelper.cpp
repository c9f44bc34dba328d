/*
 * Lists the boosters of the booster table: the scroll view is given their number and asks back for
 * each row by its index.
 */
#include "game/level_screens/BoostHelper.h"

#include "game/data/tables/TableManager.h"
#include "game/level_screens/BoostHelperItem.h"

COMPONENT(BoostHelper);

void BoostHelper::OnEnable() {
  listBoost = TableManager::Instance().tableBooster->datas;
  scrollView->Init(static_cast<int>(listBoost.size()), this, &BoostHelper::OnGetItemByIndex);
}

Node* BoostHelper::OnGetItemByIndex(int index) {
  // An index outside the list gets no row.
  if (index < 0 || index >= static_cast<int>(listBoost.size())) return nullptr;
  auto* item = scrollView->NewRow<BoostHelperItem>("boost_helper_item");
  item->Init(listBoost[static_cast<size_t>(index)]);
  return &item->node();
}

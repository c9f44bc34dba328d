/*
 * Fills the help list with one item per booster row each time the popup is enabled.
 */
#include "game/level_screens/start/BoostHelper.h"

#include "game/level_screens/start/BoostHelperItem.h"

COMPONENT(BoostHelper);

void BoostHelper::OnEnable() {
  scrollView->Fill("boost_helper_item", TableBooster::Get().datas, &BoostHelperItem::Init);
}

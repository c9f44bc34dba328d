/*
 * Fills a pair of packs from one or two rows; only the second place can show the button for more.
 */
#include "game/monetisation/shop/BundleSmallItem.h"

COMPONENT(BundleSmallItem);

void BundleSmallItem::Init(const IAPItemData& data1, const IAPItemData* data2, bool isViewMore,
                           Action<> onViewMore) {
  iapItem->Init(data1);
  iapItem2->node().SetActive(data2 != nullptr);
  if (data2) iapItem2->Init(*data2);
  iapItem2->ShowFace(isViewMore);
  iapItem2->SetViewMoreAction(std::move(onViewMore));
}

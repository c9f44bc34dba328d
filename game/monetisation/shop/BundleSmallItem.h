#pragma once

#include "game/monetisation/shop/IAPItem.h"
#include "game/monetisation/shop/ShopCard.h"

// Two packs, one above the other.
class BundleSmallItem : public ShopCard {
 public:
  Ref<IAPItem> iapItem, iapItem2;

  // Without a second one its place stays empty.
  void Init(const IAPItemData& data1, const IAPItemData* data2, bool isViewMore, Action<> onViewMore);
  void HideViewMoreBtn() { iapItem2->ShowFace(false); }

  FIELDS(BundleSmallItem, iapItem, iapItem2)
};

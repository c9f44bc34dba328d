#pragma once

#include "engine/object/Singleton.h"

// Purchases for money. The store is not asked yet: no product has a price, and none can be bought.
class IAPManager : public SingletonPersistent<IAPManager> {
 public:
  void InitProductPrice() {}
};

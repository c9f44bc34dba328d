#pragma once

#include "engine/object/Singleton.h"

namespace Decorate {

// What can be decorated in a restaurant. Nothing yet.
class DecorateDataManager : public SingletonPersistent<DecorateDataManager> {
 public:
  void AddMissingDecoCards() {}
};

}  // namespace Decorate

#pragma once

#include "engine/object/Singleton.h"

namespace Fashion {

// The wardrobe. Not built yet, so it is never open.
class UIFashion : public SingletonOnce<UIFashion> {
 public:
  void OnClickBtnUseThisWaiter() {}
};

}  // namespace Fashion

#pragma once

#include "engine/object/Singleton.h"

namespace Decorate {

// The map's button to the decoration. Not built yet, so it is never open.
class DecorateBtnMap : public SingletonOnce<DecorateBtnMap> {
 public:
  void OnClickBtnDeco() {}
};

}  // namespace Decorate

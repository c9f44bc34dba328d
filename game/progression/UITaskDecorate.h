#pragma once

#include "engine/object/Singleton.h"

namespace Decorate {

// The popup of decoration tasks. Not built yet, so it is never open.
class UITaskDecorate : public SingletonOnce<UITaskDecorate> {
 public:
  void TutClickDoit() {}
};

}  // namespace Decorate

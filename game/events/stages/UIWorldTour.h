#pragma once

#include "engine/object/Singleton.h"
#include "engine/object/Vec.h"

namespace EventWT {

// The screen of the world tour. Not built yet, so it is never open.
class UIWorldTour : public SingletonOnce<UIWorldTour> {
 public:
  Vec3 GetHeartPos() const { return {}; }
};

}  // namespace EventWT

#pragma once

#include "engine/object/Singleton.h"

// The list of restaurants, from which the player travels and downloads.
class NaviController : public SingletonOnce<NaviController> {
 public:
  // Shows a restaurant's row and starts its download. There are no rows yet.
  void ScrollAndDownload2(int restId);
};

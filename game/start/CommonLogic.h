#pragma once

#include "engine/object/Action.h"

class CommonLogic {
 public:
  // After the server's data has replaced the device's: opens the restaurant list on the newest restaurant, if
  // that must still be downloaded. An empty action means that there is nothing to do.
  static Action<> NeedOpenNavigationAndDownload();
};

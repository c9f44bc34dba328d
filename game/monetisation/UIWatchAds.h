#pragma once

#include "engine/object/Singleton.h"

// The popup of rewards for watched adverts. Not built yet, so it is never open.
class UIWatchAds : public SingletonOnce<UIWatchAds> {
 public:
  void CheckWatchAdsWhenOpen() {}
};

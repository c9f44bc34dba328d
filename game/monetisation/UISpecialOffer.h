#pragma once

#include "engine/object/Singleton.h"
#include "game/core/GameAnalytics.h"

class UIPopup;

// The special offer's popup. Not built yet, so it is never open.
class UISpecialOffer : public SingletonOnce<UISpecialOffer> {
 public:
  void Init(UIPopup*, POPUP_SHOW_TYPE) {}
};

#pragma once

#include "engine/object/Action.h"

namespace Decorate {

// The decoration of restaurants. It cannot be done yet: no cards are won, and nothing opens it.
class DecorateManager {
 public:
  static inline int currentId = 2;              // being decorated: the restaurant after the current one
  static inline bool canShowLevelGoal = false;  // the next arrival on the map asks for the next level
  static inline bool cacheOpenNavi = false;     // the next arrival opens the list of restaurants

  static void AddCardWin(bool& hasCard) { hasCard = false; }
  static void ShowPopupCompleteRestaurant() {}
  static Action<> CanAutoPopupNavigation() { return {}; }
  static Action<> CanAutoShowRecommendDecorate() { return {}; }
  static Action<> CanAutoShowTutFinishItemDeco() { return {}; }
};

}  // namespace Decorate

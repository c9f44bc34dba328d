#pragma once

#include "engine/object/Action.h"

namespace Decorate {

// The decoration of restaurants, which leads from one to the next. It cannot be done yet: no cards are won,
// and a restaurant opens as soon as all levels of the one before it are won.
class DecorateManager {
 public:
  static inline int currentId = 2;              // being decorated: the restaurant after the current one
  static inline bool canShowLevelGoal = false;  // the next arrival on the map asks for the next level
  static inline bool cacheOpenNavi = false;     // the next arrival opens the list of restaurants

  static void AddCardWin(bool& hasCard) { hasCard = false; }
  // Opens the next restaurant and tells the player; after the last one there is more to come.
  static void ShowPopupCompleteRestaurant();
  static Action<> CanAutoPopupNavigation();
  static Action<> CanAutoShowRecommendDecorate() { return {}; }
  static Action<> CanAutoShowTutFinishItemDeco();
};

}  // namespace Decorate

#pragma once

#include "engine/object/Action.h"
#include "game/data/OfPlayer.h"

struct MapData;

namespace Decorate {

// The decoration of restaurants, which leads from one to the next: won levels bring cards, cards do up the
// restaurant that comes next, and when that is finished it opens.
class DecorateManager {
 public:
  static inline int currentId = 2;              // being decorated: the restaurant after the current one
  static inline bool canShowLevelGoal = false;  // the next arrival on the map asks for the next level
  static inline bool cacheOpenNavi = false;     // the next arrival opens the list of restaurants
  OF_PLAYER(canShowLevelGoal, cacheOpenNavi);
  static void SetShowLevelGoal(bool isShown) { canShowLevelGoal = isShown; }
  static bool CanShowLevelGoal() { return canShowLevelGoal; }

  // A card for a won level. Levels beyond the restaurant's last one bring none.
  static void AddCardWin(bool& isAdd);
  static bool CheckCanDecoAnyItem();  // or take a gift there
  // For a quest: something to do in the restaurant after the newest one; -1 when there is nothing.
  static int FindItemToDecorate();

  // Whether the files of a restaurant are on the device.
  static bool IsOnDevice(int restId);
  // Leaves for the decoration's scene, if there is anything to do there.
  static void LoadSceneDecorate();

  // Tells a player who has won all levels that the next restaurant is open; after the last there is more to
  // come.
  static void ShowPopupCompleteRestaurant();

  // What the map shows by itself.
  static Action<> CanAutoPopupNavigation();
  static Action<> CanAutoShowTutFinishItemDeco();
  static Action<> CanAutoShowRecommendDecorate();

 private:
  static const MapData* FindRestaurantToOpen();
};

}  // namespace Decorate

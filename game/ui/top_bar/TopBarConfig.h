#pragma once

#include "engine/object/Ref.h"

class ShowsTopBar;

// What the top bar shows while one screen is open.
struct TopBarConfig {
  int regionId = 0;  // whose coins: 0 or -1 the current region's, -2 the newest one's, else that region's
  bool blockClick = false;
  bool showGem = false, showCoin = false, showHeart = false;
  bool showAddGem = false, showAddHeart = false;
  bool showAddCoin = false;  // while a video can pay for them
  bool showAllBoost = false;
  bool showCard = false, showCardDeco = false;
  bool showRuby = false, showStone = false;
  bool showFishCard = false, showSeashell = false;
  bool showSilverLoyalty = false, showGoldLoyalty = false;
  bool showFreeGemRoot = false;
  bool updateText = true;    // every number is written anew
  Ref<ShowsTopBar> shownBy;  // none: whoever showed it takes it away
};

#pragma once

#include "engine/canvas/Image.h"

// Shows the coin of the region that is being played.
class CoinIconLoader : public Component {
 public:
  Ref<Image> imgCoin;
  void OnStart() override;
  FIELDS(CoinIconLoader, imgCoin)
};

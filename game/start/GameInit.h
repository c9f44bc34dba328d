#pragma once

#include "engine/canvas/Button.h"

// A start page, for a game that waits for a tap before it shows the map. Ours goes there by itself.
class GameInit : public Component {
 public:
  Ref<Button> btnPlay;

  void OnStart() override;

  FIELDS(GameInit, btnPlay)
};

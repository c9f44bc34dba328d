#pragma once

#include "engine/object/Singleton.h"

// The canvas of a level's bars; it survives scene changes and is hidden outside of levels.
class UiCanvasGameplay : public SingletonPersistent<UiCanvasGameplay> {
 public:
  void ShowCanvas() {}
  void HideCanvas() {}
};

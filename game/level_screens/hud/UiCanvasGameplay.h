#pragma once

#include "engine/object/Singleton.h"

// The canvas of a level's bars. It survives scene changes and is hidden outside of levels.
class UiCanvasGameplay : public SingletonPersistent<UiCanvasGameplay> {
 public:
  Ref<Node> topBar, boostGamePlay;

  static UiCanvasGameplay& Instance();
  void OnCreate() override;
  void ShowCanvas() { Show(true); }
  void HideCanvas() { Show(false); }
  // For testers' pictures: the bars cannot be seen, and go on counting.
  void OnClickBtnCanvas();

  FIELDS(UiCanvasGameplay, topBar, boostGamePlay)

 private:
  void Show(bool shown);
};

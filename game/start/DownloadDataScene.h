#pragma once

#include "engine/canvas/Image.h"
#include "engine/canvas/Text.h"
#include "engine/object/Singleton.h"
#include "game/start/UIForceDownload.h"

// The first scene's display: how far the start has come, and the dialog about files that must be there.
class DownloadDataScene : public SingletonOnce<DownloadDataScene> {
 public:
  Ref<Text> txtPercent;
  Ref<Image> imgProcess;
  Ref<Node> groupProcess;  // hidden until there is something to show
  Ref<Node> waiting;       // seen until then
  Ref<Node> uiDamaged;
  Ref<UIForceDownload> uiForceDownLoad;

  void ShowProcess();
  void ShowUiForceDownload(Action<> retry);
  void HideUiForceDownload();
  // Without its tables there is no game; the player must learn that waiting is of no use.
  void ShowDamaged() { uiDamaged->SetActive(true); }

  // Shows a fraction under a term, "downloading" or "loading". Does nothing when the scene is gone.
  static Action<float> Progress(const char* term);

  FIELDS(DownloadDataScene, txtPercent, imgProcess, groupProcess, waiting, uiDamaged, uiForceDownLoad)
};

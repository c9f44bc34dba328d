#pragma once

#include <vector>

#include "engine/object/Singleton.h"
#include "game/core/download/ModelDownload.h"

class DownloadTrigger;

// Brings content and tables up to date when the game starts, starts the game's services and hands over to the
// next scene. Its downloads go on there.
class DownloadData : public SingletonPersistent<DownloadData> {
 public:
  void OnEnable() override;

  // Downloads files one after another. A failure ends the batch and calls `onError` instead of `onFinish`.
  // The batch is there until it is over.
  Ref<DownloadTrigger> DownloadFiles(std::vector<ModelDownload> files, Action<> onFinish = {},
                                     Action<float> onProgress = {}, Action<> onError = {});

  // The same for files that the start would like to have: it goes on once they are there, or after a few
  // seconds without those that it can do without. These come while the game is played, and count from the
  // next start. `onEnd` is called when the download is over.
  void DownloadAtStart(std::vector<ModelDownload> files, Action<> goOn, Action<float> onProgress = {},
                       Action<> onEnd = {});

  // The content step. The first play does without: it must begin at once.
  void OnCheckDownloadResource();
  void CheckHasBundleForceDownload() { StartRoutine(InitGameConfig()); }
  void LoadNextScene();

 private:
  static Routine GoOnAfter(Ref<DownloadTrigger> download, double atMost, Action<> goOn);
  Routine InitGameConfig();
  Routine InitData();
  Routine InitDataFirstTimePlay();
  bool InitTables();
  void StartServices();
};

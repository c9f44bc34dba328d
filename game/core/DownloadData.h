#pragma once

#include <vector>

#include "engine/object/Singleton.h"
#include "game/core/ModelDownload.h"

// Brings content and tables up to date when the game starts, starts the game's services and hands over to the
// next scene. Its downloads go on there.
class DownloadData : public SingletonPersistent<DownloadData> {
 public:
  // Downloads files one after another. A failure ends the batch and calls `onError` instead of `onFinish`.
  void DownloadFiles(std::vector<ModelDownload> files, Action<> onFinish = {}, Action<float> onProgress = {},
                     Action<> onError = {});

  // The content step. The first play does without: it must begin at once.
  void OnCheckDownloadResource();
  void CheckHasBundleForceDownload() { StartRoutine(InitGameConfig()); }
  void LoadNextScene();

 private:
  Routine InitGameConfig();
  Routine InitData();
  Routine InitDataFirstTimePlay();
  bool InitTables();
  void StartServices(bool isFirstPlay);
};

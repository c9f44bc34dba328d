#pragma once

#include <vector>

#include "engine/net/Http.h"
#include "engine/object/Component.h"
#include "game/core/download/ModelDownload.h"

// Downloads one batch of files, one after another, and removes itself with its node when that is over.
class DownloadTrigger : public Component {
 public:
  Action<> onDownloadFinish, onDownloadError;
  Action<float> onProgress;  // of the whole batch, 0..1

  void DownloadFiles(std::vector<ModelDownload> files);
  void OnDestroy() override { myRequest_.Cancel(); }

 private:
  void DownloadNext();
  void OnReceived(int64_t received, int64_t all);
  void OnReply(const HttpReply& reply);
  void OnFileReady();
  void OnFileFailed();

  std::vector<ModelDownload> listFileDown_;  // the first one is under way
  size_t totalFileDown_ = 0;
  HttpHandle myRequest_;
};

#pragma once

#include <string>

#include "engine/object/Action.h"

// Downloads single files, such as pictures and event bundles.
class DownloadManager {
 public:
  // Into a folder within the data folder. Progress goes from 0 to 100; exactly one of the other two is
  // called.
  static void Download(const std::string& url, const std::string& folder, const std::string& fileName,
                       Action<float> onProgress, Action<> onDone, Action<> onError);
};

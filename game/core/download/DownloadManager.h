#pragma once

#include <optional>
#include <string>

#include "engine/object/Action.h"

// Downloads single files, such as pictures and event bundles, and knows where downloads may lie.
class DownloadManager {
 public:
  // Into a folder within the data folder. Progress goes from 0 to 100; exactly one of the other two is
  // called.
  static void Download(const std::string& url, const std::string& folder, const std::string& fileName,
                       Action<float> onProgress, Action<> onDone, Action<> onError);

  // The full path of a downloaded file. Names come from afar: none for one that leads out of its folder, or
  // that would lie beside the player's saved values.
  static std::optional<std::string> PlaceOf(const std::string& folder, const std::string& fileName);
};

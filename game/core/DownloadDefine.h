#pragma once

#include <string>
#include <vector>

#include "engine/object/Action.h"
#include "game/core/ModelDownload.h"

// Decides which content files are newer than those on the device.
class DownloadDefine {
 public:
  static constexpr int DefaultVersion = 10303000;  // of the content that is part of the package
  static constexpr const char* RemoteKey = "remote_config133";

  // Calls its completion exactly once, whatever happens to the files.
  static void GetRemoteData(Action<> onDone);
  static bool CheckFileIsForce(const ModelDownload& file);
  static void SetKeyDownload(const ModelDownload& file);
};

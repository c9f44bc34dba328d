#pragma once

#include <optional>
#include <string>
#include <vector>

#include "engine/object/Action.h"
#include "game/core/download/ModelDownload.h"

// Brings the content files up to date: looks whether the list of them has changed, and downloads those that
// are newer than the device's, or damaged there. One that fails is tried again at the next start.
class DownloadDefine {
 public:
  static constexpr int DefaultVersion = 10303000;  // of the content that is part of the package
  static constexpr const char* RemoteKey = "remote_config133";

  // Calls its completion exactly once, whatever happens to the files.
  static void GetRemoteData(Action<> onDone);

  // An older copy is there that the game must not go on with.
  static bool CheckFileIsForce(const ModelDownload& file);
  static void SetKeyDownload(const ModelDownload& file);

 private:
  static void ReadConfigFromLocalPath(const Action<>& onDone);
  static bool ReadConfigFromDownloadPath(const ModelDownload& list, const Action<>& onDone);
  static void UseList(const std::vector<ModelDownload>& listFileRemote, const Action<>& onDone);
  static void CheckHasFileToDownload(const std::vector<ModelDownload>& listFileRemote,
                                     const Action<>& onDone);
};

/*
 * Finds, deciphers and parses the data files of mini-games, and turns a failure into a log line
 * and an empty result.
 */
#include "game/minigames/common/MiniGameFiles.h"

#include "engine/data/Files.h"
#include "engine/data/Log.h"
#include "game/core/download/DownloadManager.h"
#include "game/data/EncryptUtils.h"
#include "game/minigames/hub/MiniGameController.h"

void MiniGameFiles::Report(const std::string& path, const std::string& what) {
  Log::Error("mini-game file " + path + ": " + what);
}

std::optional<Json> MiniGameFiles::ReadJson(const std::string& path) {
  if (!MiniGameController::Instance().CheckFileDownloaded()) {
    Log::Error("chua download mini game nay");
    return std::nullopt;
  }
  auto place = DownloadManager::PlaceOf("MiniGameResource", path);
  auto text = place ? Files::Read(*place) : std::nullopt;
  try {
    // An exception from deciphering or parsing ends in the catch below, while an unknown place and
    // an unreadable file both leave text empty and are reported as missing.
    if (text) return Json::Parse(EncryptUtils::DecryptStringDefault(*text));
    Report(path, "is missing");
  } catch (const std::exception& error) {
    Report(path, error.what());
  }
  return std::nullopt;
}

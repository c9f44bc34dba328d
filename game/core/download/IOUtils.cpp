/*
 * Writes, reads, decodes and ages out files on the device. SaveCache and LoadCache throw when they
 * fail, while ClearCacheFiles logs what goes wrong during its pass. LoadSpriteFromCache builds on
 * LoadCache, so its callers must expect an exception as well as an empty result.
 */
#include "game/core/download/IOUtils.h"

#include <chrono>
#include <filesystem>
#include <stdexcept>

#include "engine/data/Files.h"
#include "engine/data/Log.h"
#include "engine/draw/Atlas.h"

namespace fs = std::filesystem;

// Makes missing parents too; a directory that exists already is no error.
void IOUtils::CheckAndCreateDirectory(const std::string& dir) { fs::create_directories(dir); }

void IOUtils::SaveCache(const std::string& folderPath, const std::string& fileName, std::string_view bytes) {
  std::string path = folderPath + "/" + fileName;
  if (!Files::Write(path, bytes)) throw std::runtime_error("cannot write " + path);
}

std::string IOUtils::LoadCache(const std::string& savePath) {
  auto bytes = Files::Read(savePath);
  if (!bytes) throw std::runtime_error("cannot read " + savePath);
  return std::move(*bytes);
}

SpritePtr IOUtils::LoadSpriteFromCache(const std::string& assetPath) {
  // An unreadable file throws here and is left in place; only bytes that were read but gave no
  // picture lead to the removal below.
  SpritePtr sprite = CreateSpriteFromBytes(LoadCache(assetPath));
  if (!sprite) Files::Remove(assetPath);
  return sprite;
}

SpritePtr IOUtils::CreateSpriteFromBytes(std::string_view pngOrJpeg) { return Sprites::FromBytes(pngOrJpeg); }

void IOUtils::ClearCacheFiles(const std::string& assetPath) {
  if (!fs::exists(assetPath)) return;
  try {
    // Files are written whole and never changed, so the last change is when they were made.
    auto oldest = fs::file_time_type::clock::now() - std::chrono::hours(4 * 24);
    // Looks at the files directly in the folder and leaves subfolders alone.
    for (const auto& entry : fs::directory_iterator(assetPath))
      if (entry.is_regular_file() && entry.last_write_time() <= oldest) fs::remove(entry.path());
  } catch (const std::exception& error) {
    // One failure ends the pass, and files not yet reached stay until a later call.
    Log::Error(std::string("ClearCacheFiles : ") + error.what());
  }
}

#pragma once

#include <string>
#include <string_view>

#include "engine/draw/Sprite.h"

// Files and pictures that the game keeps on the device.
class IOUtils {
 public:
  static void CheckAndCreateDirectory(const std::string& dir);
  static void SaveCache(const std::string& folderPath, const std::string& fileName, std::string_view bytes);
  static std::string LoadCache(const std::string& savePath);  // throws when the file cannot be read
  // None for a file that is no sound picture; it is deleted, and so will be fetched again.
  static SpritePtr LoadSpriteFromCache(const std::string& assetPath);
  static SpritePtr CreateSpriteFromBytes(std::string_view pngOrJpeg);
  // Deletes the files of a folder that are four days old or more.
  static void ClearCacheFiles(const std::string& assetPath);
};

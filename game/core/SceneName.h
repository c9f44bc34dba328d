/*
 * Holds scene names as constants, so that callers share one spelling.
 */
#pragma once

struct SCENE_NAME {
  static constexpr const char* DOWNLOAD_DATA = "DownloadData";
  static constexpr const char* MAP = "Map";
  static constexpr const char* GAMEPLAY = "GamePlay";
  static constexpr const char* DECORATE = "Decorate";
};

#pragma once

#include <string>
#include <vector>

#include "engine/data/Fields.h"

// One file that the game can download, and the key under which its version is remembered.
struct ModelDownload {
  std::string file_key, file_name, path_download;
  std::string path_save;  // a folder within the data folder
  int version = 0;
  int require_version = 0;  // an older copy must be replaced before play
  int is_zip = 0;           // unpacked into path_save, then deleted
  int rest_id = 0;
  std::string property = "normal";
  std::vector<std::string> list_key;  // further keys that take the version
  FIELDS(ModelDownload, file_key, file_name, path_download, path_save, version, require_version, is_zip,
         rest_id, property, list_key)
};

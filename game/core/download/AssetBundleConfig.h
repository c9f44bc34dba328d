#pragma once

#include <string>

#include "engine/data/Fields.h"

// One row of the bundle table: where the copy of the package and a downloaded one lie.
struct AssetBundleConfig {
  std::string bundleName, fileName, localPath, downloadPath;
  int isCommon = 0;  // 1: loaded at the start
  int restId = 0;    // the restaurant whose map background this is
  std::string key_bundle;
  FIELDS(AssetBundleConfig, bundleName, fileName, localPath, downloadPath, isCommon, restId, key_bundle)
};

#pragma once

#include <vector>

#include "game/core/download/AssetBundleConfig.h"
#include "game/core/download/ModelDownload.h"
#include "game/data/tables/TableBase.h"

// Where the bundles of screens, sprites, sounds and map backgrounds lie.
struct TableBundleUI : ConfigTable<TableBundleUI> {
  static constexpr const char* FILE_NAME = "table_bundle_ui.json";
  std::vector<AssetBundleConfig> ui;
  std::vector<AssetBundleConfig> atlas;
  std::vector<AssetBundleConfig> audio;
  std::vector<AssetBundleConfig> mapBg;
  FIELDS(TableBundleUI, ui, atlas, audio, mapBg)
};

// The data packages of the restaurants.
struct TableBundleGamePlay : ConfigTable<TableBundleGamePlay> {
  static constexpr const char* FILE_NAME = "table_bundle_gameplay.json";
  std::vector<ModelDownload> configs;
  auto& Content() { return configs; }
};

// The packages of the decoration scenes.
struct TableBundleDecorate : ConfigTable<TableBundleDecorate> {
  static constexpr const char* FILE_NAME = "table_bundle_decorate.json";
  std::vector<ModelDownload> configs;
  auto& Content() { return configs; }
};

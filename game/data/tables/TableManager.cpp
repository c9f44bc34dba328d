/*
 * Fills all registered config tables, from the download when its version is above the built-in one
 * and from the built-in files otherwise. Either way OnLoaded then passes the result on to the
 * managers that depend on it.
 */
#include "game/data/tables/TableManager.h"

#include "engine/data/Log.h"
#include "game/data/DataDownLoad.h"
#include "game/data/DataManager.h"
#include "game/data/tables/AdsConfig.h"
#include "game/data/tables/RestDataManager.h"
#include "game/data/tables/TableMap.h"

TableManager::TableManager() : tableAds(std::make_shared<TableAds>()) {
  for (const TableKind& table : TableBase::All()) table.reset();
}

bool TableManager::Init() {
  bool isNewer = DataManager::Get().download.GetInt("game_config") > DataDownLoad::BuiltInVersion;
  if (isNewer) {
    try {
      LoadConfig();
      return IS_INIT = true;
    } catch (const std::exception& error) {
      Log::Error(std::string("msg : ") + error.what());
    }
  }
  // Also reached when a download failed halfway: every table is loaded again, so no downloaded one
  // stays among built-in ones.
  try {
    LoadLocalConfig();
  } catch (const std::exception& error) {
    Log::Error(std::string("built-in table: ") + error.what());
    return false;
  }
  // After a failed download IS_INIT stays false, although the call returns true.
  if (!isNewer) IS_INIT = true;
  return true;
}

void TableManager::LoadConfig() {
  for (const TableKind& table : TableBase::All()) {
    // A table that a download may leave out is read from the built-in files when no remote file
    // exists.
    bool isDownloaded = table.isInEachDownload || TableBase::HasRemoteFile(table.file);
    table.load(isDownloaded ? TableBase::ReadRemote(table.file) : TableBase::ReadLocal(table.file));
  }
  OnLoaded();
}

void TableManager::LoadLocalConfig() {
  for (const TableKind& table : TableBase::All()) table.load(TableBase::ReadLocal(table.file));
  OnLoaded();
}

void TableManager::OnLoaded() {
  RestDataManager::Init(TableMap::Get().datas);
  RestDataManager::SetUnlockHotel1();
  handOver(*this);
}

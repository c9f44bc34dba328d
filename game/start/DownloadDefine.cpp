/*
 * Decides in two steps which content files to fetch. A remote record tells where the newest list
 * is and which version it has; the list, read from the download folder or else from the game's own
 * content, is then compared file by file with the versions stored on the device. What is newer or
 * damaged goes to DownloadData as one batch, and the completion is passed along through each step
 * so that the start can go on. SetKeyDownload writes the stored versions that later comparisons
 * read.
 */
#include "game/start/DownloadDefine.h"

#include "engine/app/App.h"
#include "engine/data/Files.h"
#include "engine/data/Log.h"
#include "game/core/JsonUtils.h"
#include "game/core/download/DownloadManager.h"
#include "game/data/DataDownLoad.h"
#include "game/data/DataManager.h"
#include "game/data/GameUtils.h"
#include "game/data/analytics/FirebaseController.h"
#include "game/data/analytics/GameAnalytics.h"
#include "game/start/DownloadData.h"
#include "game/start/DownloadDataScene.h"
#include "game/start/ExtractFileUtils.h"

static int StoredVersion(const std::string& key) { return DataManager::Get().download.GetInt(key); }

// Where the newest list of content files is to be had; none when that cannot be told.
static std::optional<ModelDownload> ReadRemoteRecord() {
  constexpr const char* kRecordKey = "remote_db_android_live";
  if (!GameUtils::HasInternet()) return std::nullopt;
  std::string text = FirebaseController::Instance().GetRemoteConfigValue(kRecordKey);
  Log::Info(std::string("remote_name ") + kRecordKey + " json remote " + text);
  if (text.empty()) return std::nullopt;
  // A record that cannot be parsed counts as none, so the start goes on with the local list.
  try {
    return JsonUtils::DeserializeObject<ModelDownload>(text);
  } catch (const std::exception&) {
    Log::Error("get remote fail");
    return std::nullopt;
  }
}

void DownloadDefine::GetRemoteData(Action<> onDone) {
  std::optional<ModelDownload> list = ReadRemoteRecord();
  if (!list) return ReadConfigFromLocalPath(onDone);
  // An equal version is not enough: if the list file is gone or unreadable, it is downloaded
  // again.
  if (list->version == StoredVersion(RemoteKey) && ReadConfigFromDownloadPath(*list, onDone)) return;
  // Without the new list that of an earlier run counts, or the game's own.
  DownloadData::Instance().DownloadAtStart({*list}, [=] {
    if (!ReadConfigFromDownloadPath(*list, onDone)) ReadConfigFromLocalPath(onDone);
  });
}

void DownloadDefine::ReadConfigFromLocalPath(const Action<>& onDone) {
  std::vector<ModelDownload> files;
  std::string path = App::Settings().content + "/remote_config/remote_config.json";
  Guarded(path.c_str(), [&] {
    // A missing file reads as an empty list, with which CheckHasFileToDownload calls the
    // completion at once.
    files = JsonUtils::DeserializeObject<std::vector<ModelDownload>>(Files::Read(path).value_or("[]"));
  });
  UseList(files, onDone);
}

// False, and nothing happens, when there is no such list.
bool DownloadDefine::ReadConfigFromDownloadPath(const ModelDownload& list, const Action<>& onDone) {
  std::vector<ModelDownload> files;
  try {
    auto path = DownloadManager::PlaceOf(list.path_save, list.file_name);
    auto text = path ? Files::Read(*path) : std::nullopt;
    if (!text) throw std::runtime_error("no such file");
    files = JsonUtils::DeserializeObject<std::vector<ModelDownload>>(*text);
  } catch (const std::exception& error) {
    Log::Error(std::string("ReadConfigFromDownloadPath exception ") + error.what());
    return false;
  }
  // Kept outside the try block: an exception from the completion would otherwise pass for a bad
  // list, and the caller would run the completion again with the local one.
  UseList(files, onDone);
  return true;
}

void DownloadDefine::UseList(const std::vector<ModelDownload>& listFileRemote, const Action<>& onDone) {
  CheckHasFileToDownload(listFileRemote, onDone);
  if (!listFileRemote.empty()) GameAnalytics::SetFireBaseProperty("RM_CONFIG_ID", listFileRemote[0].property);
}

void DownloadDefine::CheckHasFileToDownload(const std::vector<ModelDownload>& listFileRemote,
                                            const Action<>& onDone) {
  std::vector<ModelDownload> listFileDownload;
  // A file of version 10303000 comes with the package and is skipped. One of 10303001 is fetched
  // when 10303000 is stored; when 10303001 is stored, only if it is no longer whole.
  for (const ModelDownload& file : listFileRemote)
    if (file.version > DefaultVersion &&
        (StoredVersion(file.file_key) < file.version || !ExtractFileUtils::IsWhole(file)))
      listFileDownload.push_back(file);
  if (listFileDownload.empty()) return onDone();
  if (DownloadDataScene::Instance()) DownloadDataScene::Instance()->ShowProcess();
  DownloadData::Instance().DownloadAtStart(listFileDownload, onDone,
                                           DownloadDataScene::Progress("downloading"));
}

bool DownloadDefine::CheckFileIsForce(const ModelDownload& file) {
  int stored = StoredVersion(file.file_key);
  // With 5 stored and 7 required the file is forced. A stored 0 does not force it, as there is no
  // older copy to go wrong with.
  return stored > 0 && stored < file.require_version;
}

void DownloadDefine::SetKeyDownload(const ModelDownload& file) {
  DataDownLoad& versions = DataManager::Get().download;
  Log::Info("set key " + file.file_key + " " + std::to_string(file.version));
  versions.SetInt(file.file_key, file.version);
  if (!file.list_key.empty()) Log::Info("set list key " + JsonUtils::SerializeObject(file.list_key));
  for (const std::string& key : file.list_key) versions.SetInt(key, file.version);
}

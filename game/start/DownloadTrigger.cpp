/*
 * Works through a queue whose front is the file under way. Each file is requested, unpacked if it
 * is a zip, recorded through SetKeyDownload and only then taken off, after which the next one
 * begins. A failed file stays at the front, so that a retry from the dialog can simply call
 * DownloadNext again. Without the dialog, a failure destroys the node and ends the batch.
 */
#include "game/start/DownloadTrigger.h"

#include "engine/object/World.h"
#include "game/core/EventManager.h"
#include "game/core/download/DownloadManager.h"
#include "game/core/events/ServerEvents.h"
#include "game/data/GameUtils.h"
#include "game/start/DownloadDataScene.h"
#include "game/start/DownloadDefine.h"
#include "game/start/ExtractFileUtils.h"

void DownloadTrigger::DownloadFiles(std::vector<ModelDownload> files) {
  listFileDown_ = std::move(files);
  totalFileDown_ = listFileDown_.size();
  DownloadNext();
}

void DownloadTrigger::DownloadNext() {
  if (listFileDown_.empty()) {
    World::Destroy(&node());
    return onDownloadFinish();
  }
  const ModelDownload& file = listFileDown_.front();
  auto place = DownloadManager::PlaceOf(file.path_save, file.file_name);
  if (!place || !GameUtils::HasInternet()) return OnFileFailed();
  myRequest_ = Http::Send({.url = file.path_download, .saveTo = *place}, {this, &DownloadTrigger::OnReply},
                          {this, &DownloadTrigger::OnReceived});
}

void DownloadTrigger::OnReceived(int64_t received, int64_t all) {
  // Without a known total there is no fraction to show, and dividing by zero is avoided.
  if (all <= 0) return;
  float part = static_cast<float>(received) / static_cast<float>(all);
  auto done = static_cast<float>(totalFileDown_ - listFileDown_.size());
  // With 4 files, 3 of them still queued and half of the front one received, this gives (1 + 0.5)
  // / 4 = 0.375.
  onProgress((done + part) / static_cast<float>(totalFileDown_));
  EventManager::Fire(FileDownloadingEvent{listFileDown_.front().file_key, part});
}

void DownloadTrigger::OnReply(const HttpReply& reply) {
  if (!reply.IsOk()) return OnFileFailed();
  if (!listFileDown_.front().is_zip) return OnFileReady();
  ExtractFileUtils::ExtractFile(listFileDown_.front(), {this, &DownloadTrigger::OnFileReady},
                                {this, &DownloadTrigger::OnFileFailed});
}

void DownloadTrigger::OnFileReady() {
  ModelDownload file = listFileDown_.front();
  EventManager::Fire(FileDownloadFinishEvent{file.file_key});
  // Recorded file by file, so that a later failure in the batch does not undo this one.
  DownloadDefine::SetKeyDownload(file);
  listFileDown_.erase(listFileDown_.begin());
  DownloadNext();
}

void DownloadTrigger::OnFileFailed() {
  const ModelDownload& file = listFileDown_.front();
  EventManager::Fire(FileDownloadErrorEvent{file.file_key});
  auto* scene = DownloadDataScene::Instance();
  // The node stays alive here because the retry calls back into it; the batch is not over yet.
  if (scene && DownloadDefine::CheckFileIsForce(file))
    return scene->ShowUiForceDownload({this, &DownloadTrigger::DownloadNext});
  World::Destroy(&node());
  onDownloadError();
}

#pragma once

#include <string>

#include "engine/canvas/Button.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/Text.h"
#include "game/data/tables/TableMiniGame.h"

struct FileDownloadErrorEvent;
struct FileDownloadFinishEvent;
struct FileDownloadingEvent;

// One game in the hub: a tap plays it, or fetches it first.
class MiniGameItem : public Component {
 public:
  Ref<Image> imgIcon, imgProgress;
  Ref<Text> txtTitle;
  Ref<Button> btnPlay;
  Ref<Node> groupDownload, comingSoon;
  MiniGameModel model;
  bool isDownloading = false;

  void OnStart() override;
  void SetData(const MiniGameModel& game);
  void OnClickBtnPlay();

  FIELDS(MiniGameItem, imgIcon, imgProgress, txtTitle, btnPlay, groupDownload, comingSoon)

 private:
  void Play();
  void Download();
  void ShowDownload(bool isShown, float progress);
  bool IsMine(const std::string& fileKey) const { return fileKey == model.bundle_download.file_key; }
  void OnProgress(const FileDownloadingEvent& event);
  void OnFinish(const FileDownloadFinishEvent& event);
  void OnError(const FileDownloadErrorEvent& event);

  bool isAwaited_ = false;  // the player has asked for the download, and is told if it fails
};

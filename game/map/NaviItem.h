#pragma once

#include "engine/canvas/Button.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/Text.h"
#include "game/core/events/ServerEvents.h"

class NaviController;
enum class NetStatus;
struct MapData;

// A restaurant in the list: its picture, name and state, and the way there. One that is not on the device is
// downloaded first; whoever began a download, the cell shows it.
class NaviItem : public Component {
 public:
  Ref<Node> objRoot, bgComingSoon, focusTut, imgHightLight, iconLock, lockRoot, downloadRoot, imgDownloadBg;
  Ref<Image> imgBgRest, imgDownloadProgress;
  Ref<Button> btnChoose, btnUnlock, btnDownload;
  Ref<Text> txtName, txtLevel, txtDownloadProgress;
  OptionalRef<Text> txtRegionName;  // only on the cells that begin a region
  const MapData* mapData = nullptr;
  bool isDownloading = false;

  void OnStart() override;
  void OnEnable() override;
  void OnDisable() override;

  void SetData(const MapData& row, NaviController* list);
  void UpdateUi();

  void OnClickBtnChoose();
  // The first callback comes when the download begins, and then one of the others.
  void OnClickBtnDownload(Action<> onDownloading = {}, Action<> onDownloadError = {},
                          Action<> onDownloadComplete = {});

  FIELDS(NaviItem, objRoot, bgComingSoon, focusTut, imgHightLight, iconLock, lockRoot, downloadRoot,
         imgDownloadBg, imgBgRest, imgDownloadProgress, btnChoose, btnUnlock, btnDownload, txtName, txtLevel,
         txtDownloadProgress, txtRegionName)

 private:
  void OnClickDownload() { OnClickBtnDownload(); }
  void OnClickBtnUnlock();
  void ShowProgress(float percent);
  void OnFailed();
  void OnDownloading(BundleDownloadingEvent event);
  void OnCompleted(BundleDownloadCompleted event);
  void OnError(BundleDownloadError event);
  void OnNetWorkState(NetStatus status);

  Ref<NaviController> controller_;
};

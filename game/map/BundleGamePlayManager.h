#pragma once

#include <string>
#include <vector>

struct ModelDownload;

// The data packages of restaurants: what is on the device, and what must be fetched. Nothing is fetched yet.
class BundleGamePlayManager {
 public:
  static inline std::vector<int> listBundleHotelDownloading;
  static inline std::vector<int> listHotelNeedDownLoad;  // asked for by a mail of the server

  static std::vector<ModelDownload> CheckHasBundleForceUpdate();
  static void CheckHasBundleAutoUpdate() {}
  static bool NeedDownload(int) { return false; }
  static bool IsDownloaded(int) { return false; }
  static bool IsDownloadingBundle(int restId);
  // The folder of a restaurant's downloaded files.
  static std::string GetHotelPath(int restId);
  static void CheckAutoDownLoad() {}
  static void SetListHotelNeedDownLoad(std::vector<int> restIds) {
    listHotelNeedDownLoad = std::move(restIds);
  }
  static void StartDownloadListHotel() {}
};

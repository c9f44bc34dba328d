#include "game/map/BundleGamePlayManager.h"

#include <algorithm>

#include "engine/app/App.h"
#include "game/core/ModelDownload.h"

std::vector<ModelDownload> BundleGamePlayManager::CheckHasBundleForceUpdate() { return {}; }

bool BundleGamePlayManager::IsDownloadingBundle(int restId) {
  return std::count(listBundleHotelDownloading.begin(), listBundleHotelDownloading.end(), restId) > 0;
}

std::string BundleGamePlayManager::GetHotelPath(int restId) {
  return App::Settings().data + "/GamePlayData/Rest/Restaurant" + std::to_string(restId);
}

/*
 * Decides which restaurant packages have to be fetched, fetches and unpacks them, and tells the
 * rest of the game by events. Two things are kept: the version saved under each package's
 * file_key, where 0 means not installed, and the list of restaurants whose download is under way.
 * StartDownloadHotel marks a restaurant, runs Download, and takes the mark away before it reports
 * the end. The checks at the start compare saved, required and newest versions, while DownloadList
 * works through its queue one restaurant at a time.
 */
#include "game/map/BundleGamePlayManager.h"

#include <algorithm>
#include <filesystem>
#include <memory>
#include <optional>

#include "engine/app/App.h"
#include "engine/data/Files.h"
#include "engine/data/Log.h"
#include "game/core/EventManager.h"
#include "game/core/download/DownloadManager.h"
#include "game/core/download/WebPicture.h"
#include "game/core/events/ServerEvents.h"
#include "game/data/DataDownLoad.h"
#include "game/data/DataManager.h"
#include "game/data/DataMap.h"
#include "game/data/tables/RestDataManager.h"
#include "game/data/tables/TableBundles.h"
#include "game/data/tables/TableGlobal.h"
#include "game/data/tables/TableManager.h"
#include "game/gameplay/APIManager.h"
#include "game/gameplay/GamePlayManager.h"
#include "game/start/DownloadData.h"
#include "game/start/DownloadDefine.h"
#include "game/start/ExtractFileUtils.h"

static const std::vector<ModelDownload>& Packages() { return TableBundleGamePlay::Get().configs; }

static int InstalledVersion(const ModelDownload& package) {
  return DataManager::Get().download.GetInt(package.file_key);
}

const ModelDownload* BundleGamePlayManager::GetModelDownload(int hotelId) {
  return RestDataManager::GetPackage(hotelId);
}

bool BundleGamePlayManager::NeedDownload(int restId) { return RestDataManager::NeedsDownload(restId); }

bool BundleGamePlayManager::IsDownloaded(int hotelId) { return RestDataManager::IsDownloaded(hotelId); }

bool BundleGamePlayManager::IsDownloadingBundle(int restId) {
  return std::ranges::count(listBundleHotelDownloading, restId) > 0;
}

void BundleGamePlayManager::AddToListBundleDownloading(int restId) {
  // A second mark adds nothing, so the first removal ends it, however many callers had set it.
  if (!IsDownloadingBundle(restId)) listBundleHotelDownloading.push_back(restId);
}

void BundleGamePlayManager::RemoveFromListBundleDownloading(int restId) {
  std::erase(listBundleHotelDownloading, restId);
}

// Marks the packages at once and returns the action that ends this. The action keeps its own copy
// of the list, because it runs after the caller's list may be gone.
Action<> BundleGamePlayManager::NoteDownloading(const std::vector<ModelDownload>& packages) {
  for (const ModelDownload& package : packages) AddToListBundleDownloading(package.rest_id);
  return [packages] {
    for (const ModelDownload& package : packages) {
      RemoveFromListBundleDownloading(package.rest_id);
      // The outcome is looked up for each package, not passed in. After a failed update an older
      // version still counts as downloaded, so that completion is fired; a restaurant built into
      // the game that has no download gets neither event.
      if (IsDownloaded(package.rest_id))
        EventManager::Fire(BundleDownloadCompleted{package.rest_id});
      else if (!GamePlay::APIManager::IsRestReadLocal(package.rest_id))
        EventManager::Fire(BundleDownloadError{package.rest_id});
    }
  };
}

std::string BundleGamePlayManager::GetHotelPath(int restId) {
  constexpr const char* kFolder = "GamePlayData/Rest";
  std::string name = "Restaurant" + std::to_string(restId);
  const ModelDownload* package = GetModelDownload(restId);
  auto place = package ? DownloadManager::PlaceOf(package->path_save, name) : std::nullopt;
  // Used when there is no package, or when no place can be made from its path_save.
  return place ? *place : App::Settings().data + "/" + kFolder + "/" + name;
}

std::string BundleGamePlayManager::ReadFile(int restId, const std::string& file) {
  // The same restaurant can have files in both places; the downloaded ones win.
  std::string folder = GamePlay::APIManager::CheckHotelIsDownloaded(restId)
                           ? GetHotelPath(restId)
                           : App::Settings().content + "/levels/Restaurant" + std::to_string(restId);
  return Files::Read(folder + "/" + file).value_or("");
}

void BundleGamePlayManager::Download(const ModelDownload* config, Action<float> onProgress, Action<> onDone,
                                     Action<> onError) {
  if (!config) return Log::Error("Download config is NULL");
  ModelDownload package = *config;  // the table may be read anew meanwhile
  // Comes last, for a zip after unpacking, so that a package that failed on the way is not
  // remembered as installed.
  auto install = [=] {
    DownloadDefine::SetKeyDownload(package);
    onDone();
  };
  auto fail = [=] {
    Log::Error("Extract file error : " + package.path_save + "/" + package.file_name);
    onError();
  };
  auto unpack = [=] { ExtractFileUtils::ExtractFile(package, install, fail); };
  // A failed download goes straight to onError; fail is for unpacking alone. A package that is no
  // zip is installed as soon as it has arrived.
  DownloadManager::Download(package.path_download, package.path_save, package.file_name, onProgress,
                            package.is_zip ? Action<>(unpack) : Action<>(install), onError);
}

void BundleGamePlayManager::StartDownloadHotel(int hotelId, Action<> onDone, Action<> onError) {
  const ModelDownload* package = GetModelDownload(hotelId);
  // Neither callback runs in these cases, so a caller that waits for one must rule them out first.
  if (!package || IsDownloadingBundle(hotelId)) return;
  // Marked before the download starts: a callback that came at once would otherwise find no mark
  // to remove, and the mark would stay.
  AddToListBundleDownloading(hotelId);
  Download(
      package,
      [=](float percent) {
        EventManager::Fire(BundleDownloadingEvent{hotelId, percent});
      },
      [=] {
        // Removed before the event and the callback, so that whoever reacts to them sees the
        // restaurant as free and can start it again.
        RemoveFromListBundleDownloading(hotelId);
        EventManager::Fire(BundleDownloadCompleted{hotelId});
        onDone();
      },
      [=] {
        RemoveFromListBundleDownloading(hotelId);
        EventManager::Fire(BundleDownloadError{hotelId});
        onError();
      });
}

void BundleGamePlayManager::CheckAutoDownLoad() {
  int current = GamePlay::GamePlayManager::currentRes;
  if (DataManager::Get().GetLevel(current) < TableGlobal::Get().start_download_next_hotel_level) return;
  const MapData* target = RestDataManager::FindNextMapData(current);
  // The second step leads past the next restaurant: with the order 3, 4, 5 and the player in 3,
  // the target is 5.
  if (target) target = RestDataManager::FindNextMapData(target->rest_id);
  if (!target || target->rest_id == current || target->coming_soon == 1) return;
  if (NeedDownload(target->rest_id) && !IsDownloaded(target->rest_id)) StartDownloadHotel(target->rest_id);
}

// False when a file is missing, cut, or empty, as after a flat battery.
static bool IsWhole(const ModelDownload& package) {
  if (!ExtractFileUtils::IsWhole(package)) return false;
  std::error_code error;
  // Looks at the files directly in the folder, not in folders below it. A folder that cannot be
  // opened counts as damaged.
  std::filesystem::directory_iterator files(BundleGamePlayManager::GetHotelPath(package.rest_id), error);
  return !error && std::none_of(begin(files), end(files), [&](const auto& file) {
    return file.is_regular_file(error) && file.file_size(error) == 0;
  });
}

// Saved values may have come to this device without the files that they tell of.
static bool ForgetIfLost(const ModelDownload& package) {
  // With version 0 nothing is claimed to be there, so nothing can be lost.
  if (InstalledVersion(package) == 0 || IsWhole(package)) return false;
  Log::Warning("the files of restaurant " + std::to_string(package.rest_id) + " are gone or damaged");
  DataManager::Get().download.SetInt(package.file_key, 0);
  return true;
}

std::vector<ModelDownload> BundleGamePlayManager::CheckHasBundleForceUpdate() {
  std::vector<ModelDownload> forced;
  for (const ModelDownload& package : Packages()) {
    // Has to come before the version is read, since it may set it to 0. With version 3 saved, 3
    // the newest and the files gone, the package would otherwise pass for up to date; now 0 is
    // less than 3 and it is forced.
    bool isLost = ForgetIfLost(package);
    int installed = InstalledVersion(package);
    // What came with the game has to give way only if the required version is above both the
    // default and the installed one.
    bool replacesBuiltIn = GamePlay::APIManager::IsRestReadLocal(package.rest_id) &&
                           package.require_version > DownloadDefine::DefaultVersion &&
                           installed < package.require_version;
    // What is the newest already need not come again, whatever is required.
    if (installed < package.version &&
        (isLost || replacesBuiltIn || DownloadDefine::CheckFileIsForce(package)))
      forced.push_back(package);
  }
  return forced;
}

void BundleGamePlayManager::CheckHasBundleAutoUpdate() {
  std::vector<ModelDownload> older;
  for (const ModelDownload& package : Packages()) {
    int installed = InstalledVersion(package);
    // Only restaurants that can be played already are renewed here; one that was never fetched is
    // left alone.
    bool isThere = GamePlay::APIManager::IsRestReadLocal(package.rest_id) || installed >= 1;
    if (isThere && installed < package.version && !IsDownloadingBundle(package.rest_id))
      older.push_back(package);
  }
  if (older.empty()) return;
  Action<> end = NoteDownloading(older);
  // The same action is given twice because it finds out by itself how each package ended.
  DownloadData::Instance().DownloadFiles(older, end, {}, end);
}

void BundleGamePlayManager::StartDownloadListHotel() {
  static RoutineHandle running;
  // One routine at a time. A list set while it runs is still worked through, as the loop reads the
  // list anew each round.
  if (!running.IsRunning()) running = DownloadData::Instance().StartRoutine(DownloadList());
}

// One restaurant after another. One that fails is tried again after ever longer pauses, and then left to the
// player, who finds it in the list of restaurants.
Routine BundleGamePlayManager::DownloadList() {
  constexpr int kTries = 4;
  constexpr double kFirstPause = 5;
  // Counts the failures of the restaurant at the front, and starts again at 0 when that one leaves
  // the queue.
  int tries = 0;
  while (!listHotelNeedDownLoad.empty()) {
    int restId = listHotelNeedDownLoad.front();
    if (!GetModelDownload(restId)) co_return;
    auto isFree = [restId] { return !IsDownloadingBundle(restId); };
    // StartDownloadHotel would return without a callback for a restaurant on its way, and the wait
    // below would never end.
    if (!isFree()) co_await Until(isFree);
    // Empty until one of the callbacks has run; shared, so that they and this routine see the same
    // value.
    auto success = std::make_shared<std::optional<bool>>();
    StartDownloadHotel(
        restId, [success] { *success = true; }, [success] { *success = false; });
    auto hasEnded = [success] { return success->has_value(); };
    co_await Until(hasEnded);
    if (!**success && ++tries < kTries) {
      // Pauses of 5, 10 and 20 seconds follow the first three failures; the fourth drops the
      // restaurant from the queue.
      co_await RealSeconds(kFirstPause * (1 << (tries - 1)));
      continue;
    }
    tries = 0;
    // Removed by value and not as the first, because the list may have been replaced during the
    // waits.
    std::erase(listHotelNeedDownLoad, restId);
  }
}

void BundleGamePlayManager::LoadHotelIcon(const std::string& url, Action<SpritePtr> callBack) {
  WebPicture::Load(url, "hotel_icon", std::move(callBack));
}

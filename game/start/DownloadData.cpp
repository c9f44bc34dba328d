/*
 * Leads from the start screen to the map, or to the first lesson. A first play goes by
 * InitDataFirstTimePlay; otherwise remote data is asked for first, and InitGameConfig loads the
 * tables and fetches the bundles that must be updated before InitData goes on. Both ways end in
 * StartServices, which sets the rest going and changes the scene. The waits are routines, so the
 * screen keeps running, and tables that fail to load stop the way there.
 */
#include "game/start/DownloadData.h"

#include <algorithm>
#include <limits>

#include "engine/data/Log.h"
#include "engine/device/AdvertService.h"
#include "engine/device/Device.h"
#include "engine/time/Time.h"
#include "game/core/AtStart.h"
#include "game/core/text/WordFilterManager.h"
#include "game/data/DataDownLoad.h"
#include "game/data/DataManager.h"
#include "game/data/analytics/FirebaseController.h"
#include "game/data/tables/TableManager.h"
#include "game/events/LiveEvents.h"
#include "game/events/stages/photos/PhotoPuzzleManager.h"
#include "game/gameplay/APIManager.h"
#include "game/gameplay/GameSupport.h"
#include "game/map/BundleGamePlayManager.h"
#include "game/minigames/hub/MiniGameController.h"
#include "game/monetisation/event_popups/EventPopupManager.h"
#include "game/monetisation/store/IAPManager.h"
#include "game/monetisation/store/UserSegmentManager.h"
#include "game/server/account/APIServerManager.h"
#include "game/start/DownloadDataScene.h"
#include "game/start/DownloadDefine.h"
#include "game/start/DownloadTrigger.h"
#include "game/start/GameManager.h"
#include "game/start/GameSceneManager.h"
#include "game/ui/resources/AssetbundleLoader.h"

COMPONENT(DownloadData);
// The instance is looked up when the event comes, not when this line is registered.
AT_START(FirebaseController::onContentDue.Add([] { DownloadData::Instance().OnCheckDownloadResource(); }));

// Whoever reads a player's log sees which version of each file the device has.
void DownloadData::OnEnable() { Log::Info("key download " + DataManager::Get().download.IntValuesToJson()); }

Ref<DownloadTrigger> DownloadData::DownloadFiles(std::vector<ModelDownload> files, Action<> onFinish,
                                                 Action<float> onProgress, Action<> onError) {
  Ref<DownloadTrigger> batch = Node::Create("DownloadTrigger", &node())->AddComponent<DownloadTrigger>();
  // The callbacks are set before the download starts, so that a batch which ends at once still
  // reaches them.
  batch->onDownloadFinish = std::move(onFinish);
  batch->onProgress = std::move(onProgress);
  batch->onDownloadError = std::move(onError);
  batch->DownloadFiles(std::move(files));
  return batch;
}

// Starts the files and calls goOn when the batch is over or the time is up, whichever is first.
// Running out of time doesn't stop the download: it continues behind the game and still calls
// onEnd, which serves success and failure alike.
void DownloadData::DownloadAtStart(std::vector<ModelDownload> files, Action<> goOn, Action<float> onProgress,
                                   Action<> onEnd) {
  constexpr double kPatience = 5, kForever = std::numeric_limits<double>::infinity();
  // Asked before the files are moved away below. A single forced file among ten makes the whole
  // batch one to wait for.
  bool mustWait = std::ranges::any_of(files, DownloadDefine::CheckFileIsForce);
  onProgress(0);  // the bar says what it is for, also while nothing comes
  auto download = DownloadFiles(std::move(files), onEnd, std::move(onProgress), onEnd);
  // With no forced file, the player waits 5 seconds at most.
  StartRoutine(GoOnAfter(download, mustWait ? kForever : kPatience, std::move(goOn)));
}

Routine DownloadData::GoOnAfter(Ref<DownloadTrigger> download, double atMost, Action<> goOn) {
  // Adding infinity gives infinity, which the clock doesn't reach, so then just the end of the
  // batch lets the player on.
  double latest = Time::RealNow() + atMost;
  // The reference turns empty once the batch is gone, whether it succeeded or failed.
  Function<bool()> mayGoOn = [=] { return !download || Time::RealNow() >= latest; };
  co_await Until(mayGoOn);
  if (download) download->onProgress = {};  // the bar shows something else by now
  goOn();
}

void DownloadData::OnCheckDownloadResource() {
  if (GameSupport::IsFirstTimePlay())
    StartRoutine(InitDataFirstTimePlay());
  else
    DownloadDefine::GetRemoteData({this, &DownloadData::CheckHasBundleForceDownload});
}

Routine DownloadData::InitGameConfig() {
  co_await Seconds(1);
  if (!InitTables()) co_return;
  std::vector<ModelDownload> files = BundleGamePlayManager::CheckHasBundleForceUpdate();
  // Kept as an action, since it is needed in two places: at once if there is nothing to fetch, or
  // after the download.
  Action<> next(this, [this] { StartRoutine(InitData()); });
  if (files.empty()) {
    next();
    co_return;
  }
  // The scene may be gone by now, so it is checked before each use.
  if (DownloadDataScene::Instance()) DownloadDataScene::Instance()->ShowProcess();
  // The files are copied and not moved: NoteDownloading reads them in the same call, and the order
  // in which arguments are worked out isn't fixed.
  DownloadAtStart(files, next, DownloadDataScene::Progress("downloading"),
                  BundleGamePlayManager::NoteDownloading(files));
}

Routine DownloadData::InitData() {
  co_await Seconds(0.5);
  StartServices();
}

Routine DownloadData::InitDataFirstTimePlay() {
  co_await Seconds(1);
  // Comes before the wait, so damaged tables are shown without waiting for the form.
  if (!InitTables()) co_return;
  // The question about adverts would lie over the first lesson.
  while (Device::Consent().IsFormOpen()) co_await NextFrame();
  StartServices();
}

bool DownloadData::InitTables() {
  // On false the caller has to stop, as nothing after it may run without the tables. The player is
  // told here, so callers needn't.
  if (TableManager::Instance().Init()) return true;
  if (DownloadDataScene::Instance()) DownloadDataScene::Instance()->ShowDamaged();
  return false;
}

// None of these is waited for: replies reach the map, or the level, when they come. One that fails must not
// keep the player here.
void DownloadData::StartServices() {
  Guarded("game manager", [] { GameManager::Instance().Init(); });
  Guarded("store", [] { IAPManager::Instance().InitProductPrice(); });
  Guarded("bundles", [] { AssetbundleLoader::Instance().PreloadAssetBundle(); });
  Guarded("login", [] { APIServerManager::Instance().DoLogin(); });
  Guarded("restaurant bundles", [] { BundleGamePlayManager::CheckHasBundleAutoUpdate(); });
  Guarded("event popups", [] { EventPopupManager::Instance().FetchEventPopupData(); });
  LiveEvents::AskAll();
  Guarded("word filter", [] { WordFilterManager::Init(); });
  // Stands before the last two, so that the change of scene is under way before they ask for their
  // files.
  LoadNextScene();
  Guarded("mini-games", [] { MiniGameController::Instance().CheckHasFileToDownload(); });
  Guarded("photos", [] { EventPhotoPuzzle::PhotoPuzzleManager::DownloadPhotoAlbum(); });
}

void DownloadData::LoadNextScene() {
  // These come before the way parts, so that a first play is counted in the segments too.
  UserSegmentManager& segments = UserSegmentManager::Instance();
  segments.CheckResetNewDay();
  segments.CheckChangeSegment();
  segments.SetFirstTimeOpen();
  segments.SetLastTimeOpen();
  // A first play skips the map and goes right into a level.
  if (GameSupport::IsFirstTimePlay()) return GamePlay::APIManager::LoadToGameplayFirstTime();
  if (DownloadDataScene::Instance()) DownloadDataScene::Instance()->ShowProcess();
  GameSceneManager::Instance().LoadSceneCustom(SCENE_NAME::MAP, true, DownloadDataScene::Progress("loading"));
}

/*
 * Shows one restaurant's row as coming soon, missing from the device, locked or open, and turns
 * taps into a download, an explanation of the lock, or travel. SetData binds the row to a table
 * entry, and UpdateUi redraws it from saved data and the bundle manager. Download events are
 * matched by rest_id, which lets a row show a download that was begun elsewhere. Completion and
 * failure both end in UpdateUi and give the list its scrolling back.
 */
#include "game/map/NaviItem.h"

#include "engine/data/Log.h"
#include "engine/draw/Atlas.h"
#include "game/core/EventManager.h"
#include "game/core/device/InternetManager.h"
#include "game/core/text/I18nExtension.h"
#include "game/data/DataManager.h"
#include "game/data/GameUtils.h"
#include "game/data/tables/RestDataManager.h"
#include "game/gameplay/APIManager.h"
#include "game/gameplay/GamePlayManager.h"
#include "game/map/BundleGamePlayManager.h"
#include "game/map/MapController.h"
#include "game/map/NaviController.h"
#include "game/map/NaviRewardItem.h"
#include "game/map/RestaurantUtils.h"
#include "game/map/Travel.h"
#include "game/progression/decoration/DecorateBtnMap.h"
#include "game/progression/decoration/DecorateManager.h"
#include "game/ui/UIUtils.h"
#include "game/ui/messages/MessageBoxData.h"
#include "game/ui/messages/UINoInternet.h"
#include "game/ui/popups/PopupManager.h"
#include "game/ui/popups/Popups.h"

COMPONENT(NaviItem);
COMPONENT(NaviRewardItem);

void NaviItem::OnStart() {
  btnChoose->AddListener({this, &NaviItem::OnClickBtnChoose});
  btnUnlock->AddListener({this, &NaviItem::OnClickBtnUnlock});
  btnDownload->AddListener({this, &NaviItem::OnClickDownload});
}

// Each subscription here needs its counterpart in OnDisable. What a disabled row misses is made up
// for by UpdateUi, which asks the bundle manager about the present state.
void NaviItem::OnEnable() {
  EventManager::Subscribe(this, &NaviItem::OnDownloading);
  EventManager::Subscribe(this, &NaviItem::OnCompleted);
  EventManager::Subscribe(this, &NaviItem::OnError);
  InternetManager::Instance().SubscribeNetWorkEvent({this, &NaviItem::OnNetWorkState});
}

void NaviItem::OnDisable() {
  EventManager::Unsubscribe(this, &NaviItem::OnDownloading);
  EventManager::Unsubscribe(this, &NaviItem::OnCompleted);
  EventManager::Unsubscribe(this, &NaviItem::OnError);
  InternetManager::Instance().UnSubscribeNetWorkEvent({this, &NaviItem::OnNetWorkState});
}

void NaviItem::SetData(const MapData& row, NaviController* list) {
  // Only a pointer is kept, so the table entry must outlive the row's use of it.
  mapData = &row;
  controller_ = list;
  // The flag may stem from the restaurant shown before. If the new one is being downloaded, its
  // next progress event sets the flag again.
  isDownloading = false;
  UpdateUi();
}

void NaviItem::UpdateUi() {
  int restId = mapData->rest_id;
  std::string id = std::to_string(restId);
  bool isComing = mapData->coming_soon == 1, isUnlocked = RestDataManager::IsUnLock(restId);
  bool isMissing = !GamePlay::APIManager::IsRestReadLocal(restId) &&
                   BundleGamePlayManager::NeedDownload(restId) &&
                   !BundleGamePlayManager::IsDownloaded(restId);
  // Missing goes before locked, so the download and lock panels never show together. A restaurant
  // that is both gets the download panel, with the lock icon as the only sign of its lock.
  bool isLocked = !isMissing && !isUnlocked;
  txtName->SetTerm(mapData->prefix_multi + "rest" + id);
  if (txtRegionName) txtRegionName->SetText(RestaurantUtils::GetRegionNameI18N(mapData->region_id));

  bgComingSoon->SetActive(isComing);
  imgBgRest->node().SetActive(!isComing);
  if (controller_ && controller_->naviAtlas)
    imgBgRest->SetSprite(controller_->naviAtlas->Find((isUnlocked ? "rest" : "dis_rest") + id));

  downloadRoot->SetActive(isMissing);
  if (isMissing) {
    bool isOnItsWay = BundleGamePlayManager::IsDownloadingBundle(restId);
    btnDownload->node().SetActive(!isOnItsWay);
    imgDownloadBg->SetActive(isOnItsWay);
    // The real figure is not asked for here: a download already under way reads 0% until its next
    // progress event.
    txtDownloadProgress->SetText("0%");
    imgDownloadProgress->SetFill(0);
  }
  lockRoot->SetActive(isLocked);
  iconLock->SetActive(isLocked || (isMissing && !isUnlocked));

  bool isHere = restId == GamePlay::GamePlayManager::currentRes;
  imgHightLight->SetActive(isHere);
  objRoot->SetScale(isHere ? 1.05f : 1.f);
  txtLevel->node().SetActive(isUnlocked && !isMissing && !isComing);
  // A saved level above the total is capped: 41 in a restaurant of 40 levels reads as 40 of 40.
  int won = std::min(DataManager::Get().GetLevel(restId), mapData->total_level);
  I18nExtension::SetTextI18n(
      txtLevel.Get(), "level_of",
      {{"LEVEL", std::to_string(won)}, {"TOTAL", std::to_string(mapData->total_level)}});
}

// The panels that UpdateUi switched on decide what a tap does, so it matches what the player sees.
// Download is tested before lock, and travel is left for a row that has neither.
void NaviItem::OnClickBtnChoose() {
  if (isDownloading) return;
  if (downloadRoot->IsActive()) return OnClickBtnDownload();
  if (lockRoot->IsActive()) return OnClickBtnUnlock();
  if (controller_) controller_->OnClickBtnClose();
  if (MapController* map = MapController::Instance())
    map->OnChooseRestaurant(mapData->rest_id, mapData->region_id);
}

// Each early return leaves all three callbacks uncalled, so a caller can't count on hearing back.
// onDownloading runs before the download starts, so that whatever it opens is there when the error
// or completion callback comes to close it.
void NaviItem::OnClickBtnDownload(Action<> onDownloading, Action<> onDownloadError,
                                  Action<> onDownloadComplete) {
  int restId = mapData->rest_id;
  Log::Info("OnClickBtnDownload");
  if (!GameUtils::HasInternet()) return Popups::Open<UINoInternet>();
  if (BundleGamePlayManager::IsDownloadingBundle(restId))
    return Log::Info("dang download roi, k can click them");
  if (!BundleGamePlayManager::GetModelDownload(restId)) return Log::Info("config is NULL");
  // Shown at once instead of at the first event, which also makes further taps on the row do
  // nothing.
  ShowProgress(0);
  onDownloading();
  if (controller_) controller_->LockDuringLesson(restId);
  // The download outlives this cell, and reports to it by events.
  BundleGamePlayManager::StartDownloadHotel(restId, std::move(onDownloadComplete),
                                            std::move(onDownloadError));
}

// Takes 0 to 100 and cuts off the fraction in the text: 45.7 reads 45% and fills 0.457 of the bar.
// The flag set here also makes the row react to a lost network.
void NaviItem::ShowProgress(float percent) {
  isDownloading = true;
  btnDownload->node().SetActive(false);
  imgDownloadBg->SetActive(true);
  txtDownloadProgress->SetText(std::to_string(static_cast<int>(percent)) + "%");
  imgDownloadProgress->SetFill(percent / 100);
}

void NaviItem::OnDownloading(BundleDownloadingEvent event) {
  if (mapData && event.rest_id == mapData->rest_id) ShowProgress(event.progress);
}

void NaviItem::OnCompleted(BundleDownloadCompleted event) {
  if (!mapData || event.rest_id != mapData->rest_id) return;
  // Cleared before the redraw, so that the row takes taps again.
  isDownloading = false;
  UpdateUi();
  if (controller_) controller_->UnlockScrollView();
}

void NaviItem::OnError(BundleDownloadError event) {
  if (mapData && event.rest_id == mapData->rest_id) OnFailed();
}

// Any status but NetVerified counts as a failure, though only for a row that shows progress. The
// download is not stopped here, and a later progress event brings the bar back.
void NaviItem::OnNetWorkState(NetStatus status) {
  if (isDownloading && status != NetStatus::NetVerified) OnFailed();
}

// One loss can arrive both as a network change and as a download error. The list's own flag keeps
// that to one notice.
void NaviItem::OnFailed() {
  isDownloading = false;
  UpdateUi();
  if (!controller_) return;
  controller_->ShowNetWorkError();
  controller_->UnlockScrollView();
}

static void OpenDecoration() {
  PopupManager::Instance().CloseAllPopups();
  if (auto* button = Decorate::DecorateBtnMap::Instance()) button->OnClickBtnDeco();
}

// A restaurant opens once all levels of the one before it are won and it is decorated.
void NaviItem::OnClickBtnUnlock() {
  const MapData* previous = RestDataManager::FindPreviousMapData(mapData->rest_id);
  // Nothing comes before the first restaurant, so there is no condition to explain.
  if (!previous) return;
  MessageBoxData box;
  box.title = "complete_all_level_to_unlock_title";
  box.message = "Decorate/txt_require_unlock_rest";
  box.msgI18n_params = {{"REST_NAME", RestaurantUtils::GetRestaurantNameI18n(previous->rest_id)}};
  box.yesText = "OK";
  int before = previous->rest_id;
  // Travel is offered only if both restaurants are on the device and the earlier one has all its
  // levels won. With 39 of 40 won, the button has no action of its own. The id is copied into the
  // callback, which runs after this method has returned.
  if (Decorate::DecorateManager::IsOnDevice(before) &&
      Decorate::DecorateManager::IsOnDevice(mapData->rest_id) &&
      DataManager::Get().GetLevel(before) >= previous->total_level)
    // There its decoration begins.
    box.chooseYes = [before] { Travel::To(before, &OpenDecoration); };
  UIUtils::ShowMsgBox(box);
}

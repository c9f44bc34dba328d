/*
 * Runs the popup list of restaurants: rows are built on demand from the map table, and the place
 * of a restaurant's id in that table's order serves as its row index. Requests from other code
 * scroll first and then act on the row now shown, so they do nothing more when there is none. The
 * download itself goes through the row. This class keeps what the rows share: the scroll lock, the
 * download box and the flag that holds the network notice to one at a time.
 */
#include "game/map/NaviController.h"

#include <utility>

#include "engine/data/Log.h"
#include "engine/draw/Atlas.h"
#include "game/data/DataManager.h"
#include "game/data/DataMap.h"
#include "game/data/Whereabouts.h"
#include "game/data/tables/RestDataManager.h"
#include "game/map/NaviItem.h"
#include "game/map/TutorialMapManager.h"
#include "game/ui/UIUtils.h"
#include "game/ui/lessons/TutorialGetPosition.h"
#include "game/ui/messages/MessageBoxData.h"
#include "game/ui/popups/PopupManager.h"
#include "game/ui/popups/UIConstants.h"
#include "game/ui/resources/AudioManager.h"
#include "game/ui/resources/CommonResources.h"

COMPONENT(NaviController);

// The box is opened under this name, so that closing it leaves other message boxes alone.
static constexpr const char* kDownloadBox = "res_download";
static constexpr const char* kLesson = "open_map2";

static void CloseDownloadBox() {
  PopupManager::Instance().ClosePopups(UIConstants::UIMsgBox, nullptr, kDownloadBox);
}

void NaviController::OnCreate() {
  SingletonOnce::OnCreate();
  naviAtlas = CommonResources::LoadNaviAtlas();
}

void NaviController::OnShow() {
  UIPopup::OnShow();
  node().Stretch();
  // The list must know its row count and row callback before it can be moved to a row.
  scrollView->Init(static_cast<int>(RestDataManager::GetListMapData().size()), this,
                   &NaviController::OnGetItemByIndex);
  ScrollTocurrentRes();
}

// Rows 0, 3, 6 and so on use the title cell, so the table must hold its regions in runs of three.
// An index outside the table gives no row.
Node* NaviController::OnGetItemByIndex(int index) {
  const auto& rows = RestDataManager::GetListMapData();
  if (index < 0 || index >= static_cast<int>(rows.size())) return nullptr;
  auto* item = scrollView->NewRow<NaviItem>(index % 3 == 0 ? "navi_item_title" : "navi_item");
  item->SetData(rows[index], this);
  return &item->node();
}

// Aims one row higher than the current restaurant: order 4 moves to row 3, and order 0 stays at
// row 0. A negative order, for a restaurant that is not listed, leaves the list where it is.
void NaviController::ScrollTocurrentRes() {
  int index = RestDataManager::GetHotelOrder(GamePlay::Whereabouts::currentRes);
  if (index >= 0) scrollView->MoveToIndex(std::max(index - 1, 0));
}

NaviItem* NaviController::GetNaviItem(int idx) const {
  Node* row = scrollView->ShownRow(idx);
  return row ? row->GetComponent<NaviItem>() : nullptr;
}

void NaviController::AddFocusComponent(int idx, const std::string& objectName) {
  if (NaviItem* item = GetNaviItem(idx)) TutorialGetPosition::Mark(*item->focusTut, objectName);
}

// The row is asked for right after the move, and is null if the id has no order or the list shows
// no such row. Callers must check for that.
NaviItem* NaviController::ScrollTo(int restId) {
  int index = RestDataManager::GetHotelOrder(restId);
  if (index < 0) {
    Log::Info("CANNOT find idx");
    return nullptr;
  }
  scrollView->MoveToIndex(index);
  NaviItem* item = GetNaviItem(index);
  if (!item) Log::Info("component is NULL");
  return item;
}

void NaviController::ScrollAndDownload(int restId) {
  if (NaviItem* item = ScrollTo(restId)) item->OnClickBtnDownload();
}

void NaviController::ScrollAndDownload2(int hotelId) {
  NaviItem* item = ScrollTo(hotelId);
  if (!item) return;
  // Runs when the download really begins, not on the tap. The flag stays set, so the box appears
  // once in the life of this controller.
  auto tell = [this] {
    if (std::exchange(showIsDownloading_, true)) return;
    MessageBoxData box;
    box.title = "choose_data_res_download_title";
    box.message = "choose_data_res_download_content";
    box.yesText = "choose_data_res_download_button";
    UIUtils::ShowMsgBox(box, kDownloadBox);
  };
  // The closing callbacks are plain functions that need nothing of this controller.
  item->OnClickBtnDownload({this, tell}, CloseDownloadBox, CloseDownloadBox);
}

// The row calls this just before its download starts. The lock is lifted when that download
// completes or fails, or by the callback given to the lesson.
void NaviController::LockDuringLesson(int restId) {
  if (restId != 2 || !TutorialMapManager::Instance().HasTutData(kLesson)) return;
  Log::Info("LockScrollView");
  LockScrollView();
}

void NaviController::ShowNetWorkError() {
  // Several rows may report the same lost connection. The first call opens the notice, and the
  // others are dropped until its callback clears the flag.
  if (std::exchange(showNetWorkError_, true)) return;
  CloseDownloadBox();
  UIUtils::NoInternetConnection({this, [this] { showNetWorkError_ = false; }});
}

// Points at the second restaurant when it has just opened.
void NaviController::CheckLesson() {
  constexpr int kRestaurant = 2;
  DataMap& saved = DataManager::Get().GetDataMap(kRestaurant);
  if (!RestDataManager::IsUnLock(kRestaurant) || saved.Level() > 0 || saved.RewardUnlock() == 1) return;
  if (!TutorialMapManager::Instance().HasTutData(kLesson)) return;
  // 1 is a row index, not a restaurant id. If that row is out of sight nothing is marked, yet the
  // lesson is still started.
  AddFocusComponent(1, "hotel_focus2");
  TutorialMapManager::Instance().CheckCustomTut(kLesson, {this, &NaviController::UnlockScrollView});
}

// The list comes in from the right and swings into its place.
void NaviController::OnShowAnimation() {
  // Kept because both animations measure from it. With a resting x of 0 the list starts at 800,
  // runs to -15, back to 8 and ends at 0.
  place_ = root->AnchoredPosition();
  btnClose->node().SetActive(false);
  root->SetAnchoredPosition(place_ + Vec3{800, 0, 0});
  mySequence = Sequence(this)
                   .Wait(0.2f)
                   .Append(Tween::AnchoredMoveX(root.Get(), place_.x - 15, 0.15f))
                   .Append(Tween::AnchoredMoveX(root.Get(), place_.x + 8, 0.1f))
                   .Append(Tween::AnchoredMoveX(root.Get(), place_.x, 0.1f))
                   .AsTween()
                   .OnComplete({this, &NaviController::OnShown});
}

// The lesson is checked only now, since it points at a cell and the cells move until the slide has
// ended.
void NaviController::OnShown() {
  btnClose->node().SetActive(true);
  SetShowCallBack();
  CheckLesson();
}

void NaviController::OnHideAnimation() {
  AudioManager::Instance().PlayAudio(AudioConstant::Close_Popup);
  btnClose->node().SetActive(false);
  // A list closed during its entrance would otherwise have two sequences moving the same root.
  mySequence.Kill();
  mySequence = Sequence(this)
                   .Append(Tween::AnchoredMoveX(root.Get(), place_.x - 20, 0.2f))
                   .Append(Tween::AnchoredMoveX(root.Get(), place_.x + 800, 0.2f))
                   .AsTween()
                   .OnComplete({this, &NaviController::SetHideCallBack});
}

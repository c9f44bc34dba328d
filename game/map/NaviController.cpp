#include "game/map/NaviController.h"

#include "engine/data/Log.h"
#include "game/core/AudioManager.h"
#include "game/data/tables/RestDataManager.h"
#include "game/gameplay/GamePlayManager.h"
#include "game/map/NaviItem.h"

COMPONENT(NaviController);

void NaviController::OnCreate() {
  UIPopup::OnCreate();
  if (!Instance) Instance = this;
}

void NaviController::OnShow() {
  UIPopup::OnShow();
  node().Stretch();
  scrollView->Init(static_cast<int>(RestDataManager::GetListMapData().size()), this,
                   &NaviController::OnGetItemByIndex);
  ScrollTocurrentRes();
}

Node* NaviController::OnGetItemByIndex(int index) {
  const auto& rows = RestDataManager::GetListMapData();
  if (index < 0 || index >= static_cast<int>(rows.size())) return nullptr;
  auto* item = scrollView->NewRow<NaviItem>(index % 3 == 0 ? "navi_item_title" : "navi_item");
  item->SetData(rows[index], this);
  return &item->node();
}

void NaviController::ScrollTocurrentRes() {
  int index = RestDataManager::GetHotelOrder(GamePlay::GamePlayManager::currentRes);
  if (index >= 0) scrollView->MoveToIndex(std::max(index - 1, 0));
}

void NaviController::ScrollAndDownload2(int restId) {
  int index = RestDataManager::GetHotelOrder(restId);
  if (index < 0) return Log::Info("CANNOT find idx");
  scrollView->MoveToIndex(index);
}

// The list comes in from the right and swings into its place.
void NaviController::OnShowAnimation() {
  place_ = root->LocalPosition();
  btnClose->node().SetActive(false);
  root->SetLocalPosition(place_ + Vec3{800, 0, 0});
  mySequence = Sequence(this)
                   .Append(Tween::LocalMoveX(root.Get(), place_.x - 15, 0.2f))
                   .Append(Tween::LocalMoveX(root.Get(), place_.x + 8, 0.1f))
                   .Append(Tween::LocalMoveX(root.Get(), place_.x, 0.1f))
                   .AsTween()
                   .OnComplete({this, &NaviController::OnShown});
}

void NaviController::OnShown() {
  btnClose->node().SetActive(true);
  SetShowCallBack();
}

void NaviController::OnHideAnimation() {
  AudioManager::Instance().PlayAudio(AudioConstant::Close_Popup);
  btnClose->node().SetActive(false);
  mySequence.Kill();
  mySequence = Sequence(this)
                   .Append(Tween::LocalMoveX(root.Get(), place_.x - 20, 0.1f))
                   .Append(Tween::LocalMoveX(root.Get(), place_.x + 800, 0.2f))
                   .AsTween()
                   .OnComplete({this, &NaviController::SetHideCallBack});
}

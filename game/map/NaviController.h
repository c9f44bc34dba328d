#pragma once

#include <memory>

#include "engine/canvas/ListView.h"
#include "engine/object/Singleton.h"
#include "game/ui/popups/UIConstants.h"
#include "game/ui/popups/UIPopup.h"

class Atlas;
class NaviItem;

// The list of restaurants, from which the player travels, and downloads those that are not on the device.
class NaviController : public SingletonOnce<NaviController, UIPopup> {
 public:
  static constexpr const char* Path = UIConstants::UINavi;

  Ref<ListView> scrollView;
  std::shared_ptr<const Atlas> naviAtlas;  // the restaurants' pictures

  void OnCreate() override;
  void OnShow() override;
  void OnShowAnimation() override;
  void OnHideAnimation() override;

  // The current restaurant stands below the one before it.
  void ScrollTocurrentRes();
  NaviItem* ScrollTo(int restId);
  // Brings a restaurant's cell into sight and begins its download; the second one says so in a box as well.
  void ScrollAndDownload(int restId);
  void ScrollAndDownload2(int hotelId);

  NaviItem* GetNaviItem(int idx) const;  // none while it is out of sight
  void AddFocusComponent(int idx, const std::string& objectName);
  void LockScrollView() { scrollView->SetLocked(true); }
  void UnlockScrollView() { scrollView->SetLocked(false); }
  // The lesson about the second restaurant points at its cell, which must stay in its place.
  void LockDuringLesson(int restId);
  void ShowNetWorkError();  // once at a time

  FIELDS(NaviController, scrollView)

 private:
  Node* OnGetItemByIndex(int index);
  void OnShown();
  void CheckLesson();

  Vec3 place_;
  bool showNetWorkError_ = false, showIsDownloading_ = false;
};

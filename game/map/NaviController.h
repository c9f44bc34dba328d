#pragma once

#include "engine/canvas/ListView.h"
#include "game/ui/UIPopup.h"

// The list of restaurants, from which the player travels.
class NaviController : public UIPopup {
 public:
  static inline Ref<NaviController> Instance;
  Ref<ListView> scrollView;

  void OnCreate() override;
  void OnShow() override;
  void OnShowAnimation() override;
  void OnHideAnimation() override;

  // The current restaurant stands below the one before it.
  void ScrollTocurrentRes();
  // Brings a restaurant's cell into sight. There is nothing to download yet.
  void ScrollAndDownload2(int restId);

  FIELDS(NaviController, scrollView)

 private:
  Node* OnGetItemByIndex(int index);
  void OnShown();

  Vec3 place_;
};

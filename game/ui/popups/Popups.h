#pragma once

#include <concepts>

#include "game/ui/popups/PopupManager.h"
#include "game/ui/popups/UIPopup.h"

// Opens popups by their classes, each of which names its screen file in `Path`.
//
//   Popups::Open<UIComingSoon>();
//   Popups::Open<UIRequireCard>([=](auto& popup) { popup.InitUI(missing); });
//   Popups::Open<BuyHeartController>(goOn);  // once it has closed
class Popups {
 public:
  template <class P>
  static void Open(Action<> onHide = {}) {
    PopupManager::Instance().OpenPopup(P::Path, {}, std::move(onHide));
  }
  // Fills it before it is seen. The class may be the popup's own, or that of a component beside it.
  template <class P, std::invocable<P&> SetUp>
  static void Open(const SetUp& setUp, Action<> onHide = {}, const std::string& suffixName = "") {
    PopupManager::Instance().OpenPopup(
        P::Path,
        [&](UIPopup* popup) {
          if (P* opened = popup->GetComponent<P>()) setUp(*opened);
        },
        std::move(onHide), suffixName);
  }
  template <class P>
  static bool IsOpen() {
    return PopupManager::Instance().IsActivePopup(P::Path);
  }
};

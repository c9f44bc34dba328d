#include "game/ui/top_bar/ShowsTopBar.h"

#include <algorithm>
#include <utility>

#include "game/ui/popups/PopupManager.h"

COMPONENT(ShowsTopBar);

void ShowsTopBar::Off(const Node& popup) {
  if (auto* bar = popup.GetComponent<ShowsTopBar>()) bar->End();
}

void ShowsTopBar::Begin() {
  auto& shown = TopBarManager::Instance().topBarConfigs;
  if (!shown.empty()) shown.back().shownBy = this;
  order_ = PopupManager::sortingOrder;
  isShown_ = true;
}

void ShowsTopBar::End() {
  if (!std::exchange(isShown_, false) || !TopBarManager::HasInstance()) return;
  TopBarManager& bar = TopBarManager::Instance();
  auto& shown = bar.topBarConfigs;
  auto own = std::ranges::find(shown, this, [](const TopBarConfig& one) { return one.shownBy.Get(); });
  if (own == shown.end()) {
    if (shown.empty()) bar.HideTopBar();  // a new scene has forgotten them all
    return;
  }
  if (own + 1 != shown.end()) {
    shown.erase(own);
    return;
  }
  bar.UpdateTopBarConfig();
  // A popup that has come since then, without a bar of its own, stays above that of the one below.
  if (auto* next = shown.empty() ? nullptr : shown.back().shownBy.Get())
    bar.topBarController->SetOrderInLayer(next->order_);
}

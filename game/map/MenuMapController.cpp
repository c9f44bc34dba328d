#include "game/map/MenuMapController.h"

#include <algorithm>

#include "engine/canvas/CanvasGroup.h"
#include "engine/canvas/Fingers.h"
#include "engine/canvas/Layout.h"
#include "engine/canvas/Screen.h"
#include "game/map/MapButton.h"
#include "game/ui/UIUtils.h"

COMPONENT(MenuMapController);

void MenuMapController::OnStart() {
  btnMenu->AddListener({this, &MenuMapController::OnClick});
  Refresh();
}

void MenuMapController::Refresh() {
  redDot->SetActive(!isShow_ && std::ranges::any_of(gridBtn->children(), MapButton::ShowsNews));
  auto count = std::ranges::count_if(gridBtn->children(), [](Node* button) { return button->activeSelf(); });
  if (count == count_) return;
  count_ = count;
  btnMenu->node().SetActive(count > 0);
  openWidth_ = widthSingleBtn * static_cast<float>(count + 1);
  gridBtn->SetAnchoredPosition({-widthSingleBtn, 0, 0});
  if (counters) FitBesideCounters();
  ShowPart(isShow_ ? 1 : 0);
}

// The window has got another width.
void MenuMapController::Arrange() {
  float width = node().parent()->Size().x;
  if (!counters || count_ < 0 || width == screenWidth_) return;
  screenWidth_ = width;
  FitBesideCounters();
  HideCovered();
}

void MenuMapController::ShowPart(float part) {
  bgMenu->SetActive(part > 0);
  bgMenu->SetSize({openWidth_ * part, bgMenu->Size().y});
  gridBtn->SetScale({part, 1, 1});
  if (counters) HideCovered();
}

// The open row is drawn smaller rather than over a balance, as long as its buttons can still be hit.
void MenuMapController::FitBesideCounters() {
  float smallest = std::max(0.64f, Fingers::tip / (widthSingleBtn * Screen::CanvasScale()));
  node().SetScale(1);
  Layout::Rebuild(*counters);
  Rect own = node().LocalRect();
  float scale = 1;
  for (Node* counter : counters->children()) {
    if (!counter->activeSelf()) continue;
    Rect place = counter->LocalRect();
    Vec2 end = node().WorldMatrix().Inverse() * (counter->WorldMatrix() * Vec2{place.x + place.w, 0});
    scale = std::min(scale, (own.x + own.w - end.x) / openWidth_);
  }
  node().SetScale(std::max(scale, smallest));
}

// On a narrow screen the open row may still reach over some of the balances, which would look out from below
// it.
void MenuMapController::HideCovered() {
  Layout::Rebuild(*counters);  // nobody may have seen it yet
  float start = (bgMenu->WorldMatrix() * Vec2{bgMenu->LocalRect().x, 0}).x;
  for (Node* counter : counters->children()) {
    Rect place = counter->LocalRect();
    bool isCovered = bgMenu->activeSelf() && (counter->WorldMatrix() * Vec2{place.x + place.w, 0}).x > start;
    counter->GetOrAddComponent<CanvasGroup>()->SetAlpha(isCovered ? 0 : 1);
  }
}

void MenuMapController::OnClick() {
  Button::RestAfterTap();
  OnClickBtnMenu();
}

void MenuMapController::OnClickBtnMenu(bool forceShow) {
  if (forceShow && isShow_) return;
  isShow_ = !isShow_;
  Refresh();
  UIUtils::CountFloatValue(isShow_ ? 0 : 1, isShow_ ? 1 : 0, isShow_ ? timeAnim : 0.1f,
                           {this, &MenuMapController::ShowPart});
}

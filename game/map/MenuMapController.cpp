#include "game/map/MenuMapController.h"

#include <algorithm>

#include "game/core/UIUtils.h"

COMPONENT(MenuMapController);

void MenuMapController::OnStart() {
  btnMenu->AddListener({this, &MenuMapController::OnClick});
  Refresh();
}

void MenuMapController::Refresh() {
  auto count = std::ranges::count_if(gridBtn->children(), [](Node* button) { return button->activeSelf(); });
  if (count == count_) return;
  count_ = count;
  isAlone_ = count == 1;
  btnMenu->node().SetActive(count > 1);
  openWidth_ = widthSingleBtn * static_cast<float>(count + 1);
  gridBtn->SetAnchoredPosition({isAlone_ ? 0 : -widthSingleBtn, 0, 0});
  ShowPart(isShow || isAlone_ ? 1 : 0);
}

void MenuMapController::ShowPart(float part) {
  bgMenu->SetActive(part > 0 && !isAlone_);
  bgMenu->SetSize({openWidth_ * part, bgMenu->Size().y});
  gridBtn->SetScale({part, 1, 1});
}

void MenuMapController::OnClickBtnMenu(bool forceShow) {
  if (isAlone_ || (forceShow && isShow)) return;
  isShow = !isShow;
  btnMenu->SetEnabled(false);
  UIUtils::CountFloatValue(isShow ? 0 : 1, isShow ? 1 : 0, isShow ? timeAnim : 0.1f,
                           {this, &MenuMapController::ShowPart},
                           {this, [this] { btnMenu->SetEnabled(true); }});
}

/*
 * Puts the waiter's and the receptionist's FashionView behind two tabs, of which one is active at
 * a time. ShowTab does the switching and opens the chosen view, and a change in either view comes
 * back through `onChanged` to redraw both red dots.
 */
#include "game/progression/outfits/UIFashion.h"

#include "game/ui/top_bar/ShowsTopBar.h"

namespace Fashion {

COMPONENT(UIFashion);

void UIFashion::InitEvents() {
  tabWaiter->button->AddListener({this, [this] { ShowTab(true); }});
  tabReceptionist->button->AddListener({this, [this] { ShowTab(false); }});
  waiter->onChanged = receptionist->onChanged = {this, &UIFashion::ShowDots};
}

void UIFashion::OnShow() {
  UIPopup::OnShow();
  node().Stretch();
  ShowTab(true);
  ShowsTopBar::On(node(), &TopBarManager::ShowTopBarFashion, true);
}

void UIFashion::ShowDots() {
  tabWaiter->redDot->SetActive(waiter->HasNews());
  tabReceptionist->redDot->SetActive(receptionist->HasNews());
}

void UIFashion::ShowTab(bool isWaiter) {
  tabWaiter->SetSelected(isWaiter);
  tabReceptionist->SetSelected(!isWaiter);
  waiter->node().SetActive(isWaiter);
  receptionist->node().SetActive(!isWaiter);
  (isWaiter ? waiter : receptionist)->Open();
  ShowDots();
}

void UIFashion::OnClickItemOfLesson() {
  // Only a row that is on show can be clicked; without one the call does nothing.
  if (Node* item = waiter->scrollView->ShownRow(FashionView::kOfLesson))
    Present(item->GetComponent<FashionItem>()).OnClickItem();
}

}  // namespace Fashion

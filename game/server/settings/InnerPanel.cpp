#include "game/server/settings/InnerPanel.h"

#include "game/ui/popups/Foreground.h"
#include "game/ui/popups/UIPopup.h"
#include "game/ui/resources/AudioManager.h"
#include "game/ui/widgets/Bounce.h"

void InnerPanel::OnCreate() {
  btnClose->AddListener({this, &InnerPanel::OnClickBtnClose});
  btnOutSide->AddListener({this, &InnerPanel::OnClickBtnClose});
}

void InnerPanel::OnEnable() {
  node().parent()->MoveToLast();  // above the close button of the popup that it covers
  CoverPopup(true);
  root->SetScale(0.8f);
  Bounce(root.Get(), {{1.03f, 0.15f}, {0.99f, 0.15f}, {1, 0.15f}});
}

// All that stands beside the panel, up to the popup's frame.
void InnerPanel::CoverPopup(bool isCovered) const {
  const auto* popup = node().GetInParents<UIPopup>();
  for (const Node* part = &node(); popup && part != popup->root.Get(); part = part->parent())
    for (Node* beside : part->parent()->children())
      if (beside != part) Foreground::Cover(*beside, isCovered);
}

void InnerPanel::OnClickBtnClose() {
  AudioManager::Instance().PlayAudio(AudioConstant::Close_Popup);
  node().SetActive(false);
}

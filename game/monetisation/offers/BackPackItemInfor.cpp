#include "game/monetisation/offers/BackPackItemInfor.h"

COMPONENT(BackPackItemInfor);

void BackPackItemInfor::Show() {
  // The second half of a double tap does not put it away unseen.
  button->RemoveAllListeners();
  root->SetActive(true);
  root->SetScale(0.9f);
  Tween::Scale(root.Get(), 1, 0.2f)
      .SetEase(Ease::OutBack)
      .OnComplete({this, [this] {
                     button->AddListener({this, &BackPackItemInfor::Hide});
                   }});
}

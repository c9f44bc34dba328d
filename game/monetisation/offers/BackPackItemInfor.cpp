/*
 * Ties two buttons to a panel's visibility; each opening starts at 0.9 scale and springs to full
 * size.
 */
#include "game/monetisation/offers/BackPackItemInfor.h"

COMPONENT(BackPackItemInfor);

void BackPackItemInfor::OnCreate() {
  btnInfo->AddListener({this, &BackPackItemInfor::Show});
  button->AddListener({this, &BackPackItemInfor::Hide});
}

void BackPackItemInfor::Show() {
  root->SetActive(true);
  root->SetScale(0.9f);
  Tween::Scale(root.Get(), 1, 0.2f).SetEase(Ease::OutBack);
}

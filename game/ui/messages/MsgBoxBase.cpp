/*
 * Fills a dialog from its data and routes each button to the matching callback. SetData decides
 * which buttons show and connects Yes and No; SetupButtonsEvent connects the close button and the
 * backdrop, which a layout may lack.
 */
#include "game/ui/messages/MsgBoxBase.h"

COMPONENT(MsgBoxController);
COMPONENT(MsgBoxTexture);

void MsgBoxBase::SetData(const MessageBoxData& messageBoxData) {
  // Kept as a copy, because the callbacks and closing rules are needed when a button is pressed,
  // long after this call.
  msgBoxData = messageBoxData;
  I18nExtension::SetTextI18n(txtMessage.Get(), msgBoxData.message, msgBoxData.msgI18n_params, true);
  I18nExtension::SetTextI18n(txtYes.Get(), msgBoxData.yesText);
  I18nExtension::SetTextI18n(txtNo.Get(), msgBoxData.noText);
  I18nExtension::SetTextI18n(txtTitle.Get(), msgBoxData.title);
  btnYes->node().SetActive(!msgBoxData.yesText.empty());
  btnNo->node().SetActive(!msgBoxData.noText.empty());
  if (btnClose) btnClose->node().SetActive(!msgBoxData.hideCloseBtn);
  // Not through SetInteractable: the backdrop must not pale.
  if (btnOutSide && msgBoxData.hideOutSideBtn) btnOutSide->interactable = false;
  btnYes->AddListener({this, &MsgBoxBase::OnClickYes});
  btnNo->AddListener({this, &MsgBoxBase::OnClickNo});
  if (msgBoxData.revertBtn) btnYes->node().MoveToLast();
  if (msgBoxData.uiTopLayer) canvas->SetSorting(SortingLayer::Tutorial, 200);
}

void MsgBoxBase::SetupButtonsEvent() {
  if (btnOutSide) btnOutSide->AddListener({this, &MsgBoxBase::OnClickBtnOutSide});
  if (btnClose) btnClose->AddListener({this, &MsgBoxBase::OnPressClose});
}

void MsgBoxBase::OnClickYes() {
  // The answer is reported before the box closes, here and in OnClickNo. With closeAfterChooseYes
  // off, the box stays open.
  msgBoxData.chooseYes();
  if (msgBoxData.closeAfterChooseYes) OnClickBtnClose();
}

void MsgBoxBase::OnClickNo() {
  msgBoxData.chooseNo();
  if (msgBoxData.closeAfterChooseNo) OnClickBtnClose();
}

void MsgBoxBase::OnPressClose() {
  msgBoxData.chooseClose();
  OnClickBtnClose();
}

void MsgBoxBase::OnClickBtnOutSide() {
  if (msgBoxData.disableClickOutSide) return;
  // The order is the reverse of the buttons: the popup's own handling runs first, then the
  // callback.
  UIPopup::OnClickBtnOutSide();
  msgBoxData.chooseOutside();
}

void MsgBoxTexture::SetData(const MessageBoxData& messageBoxData) {
  MsgBoxBase::SetData(messageBoxData);
  imgIcon->SetSprite(messageBoxData.spriteIcon);
  imgIcon->preserveAspect = true;
}

/*
 * Fills the bubble with plain or translated text; both ways first end a running tween and switch
 * the bubble on.
 */
#include "game/ui/messages/UIBubbleInfor.h"

#include "game/ui/messages/Failure.h"

COMPONENT(UIBubbleInfor);

void UIBubbleInfor::Show() {
  tween.Kill();
  node().SetActive(true);
  Failure::NoteHandled();
}

void UIBubbleInfor::SetText(const std::string& text) {
  Show();
  txtContent->SetText(text);
}

void UIBubbleInfor::SetTextI18N(const std::string& key, const I18nParams& msg_params) {
  Show();
  I18nExtension::SetTextI18n(txtContent.Get(), key, msg_params);
}

#include "game/ui/messages/UIBubbleInfor.h"

COMPONENT(UIBubbleInfor);

void UIBubbleInfor::Show() {
  tween.Kill();
  node().SetActive(true);
}

void UIBubbleInfor::SetText(const std::string& text) {
  Show();
  txtContent->SetText(text);
}

void UIBubbleInfor::SetTextI18N(const std::string& key, const I18nParams& msg_params) {
  Show();
  I18nExtension::SetTextI18n(txtContent.Get(), key, msg_params);
}

void UIBubbleInfor::Hide() {
  tween.Kill();
  node().SetActive(false);
  onAutoHideCallBack();
}

void UIBubbleInfor::SetAutoHide(float time, Action<> onHideCallBack) {
  onAutoHideCallBack = std::move(onHideCallBack);
  tween.Kill();
  tween = Tween::Delay(this, time, {this, &UIBubbleInfor::Hide}).UseRealTime();
}

void UIBubbleInfor::SetPos(Vec3 pos) {
  node().SetWorldPosition(pos);
  Vec3 place = node().LocalPosition();
  node().SetLocalPosition({place.x, place.y, 0});
}

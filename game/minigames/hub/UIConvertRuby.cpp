/*
 * Shows the amounts its caller worked out and returns the player's consent through the callback
 * given to Init; it calculates and charges nothing itself.
 */
#include "game/minigames/hub/UIConvertRuby.h"

#include "game/core/text/I18nExtension.h"
#include "game/ui/top_bar/ShowsTopBar.h"

COMPONENT(UIConvertRuby);

void UIConvertRuby::Init(int missing, int gems, int held, Action<> onBuy) {
  I18nExtension::SetTextI18n(txtMissing.Get(), "MiniGame/ruby_missing", {{"NUM", std::to_string(missing)}});
  txtHeld->SetText(std::to_string(held));
  txtGem->SetText(std::to_string(gems));
  onBuy_ = std::move(onBuy);
}

void UIConvertRuby::InitEvents() {
  btnBuy->AddListener({this, [this] {
                         // Once: a second tap while it closes buys nothing.
                         std::exchange(onBuy_, {})();
                         // Closes whatever the callback did, even if MiniShopItem offered more
                         // gems instead of buying.
                         OnClickBtnClose();
                       }});
}

void UIConvertRuby::OnShow() {
  UIPopup::OnShow();
  ShowsTopBar::On(node(), &TopBarManager::ShowTopBarGem, false);
}

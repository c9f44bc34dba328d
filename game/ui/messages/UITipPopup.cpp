/*
 * Fills a banner with raw or translated text, fits its background to the text's height, and lets
 * it rise by 200 until it destroys itself.
 */
#include "game/ui/messages/UITipPopup.h"

#include <algorithm>

#include "engine/canvas/Layout.h"
#include "engine/object/World.h"
#include "game/ui/popups/PopupManager.h"
#include "game/ui/resources/AudioManager.h"

COMPONENT(UITipPopup);

void UITipPopup::SetData(const TipPopupData& data, float duration) {
  currentData = data;
  if (data.usingExactlyText)
    I18nExtension::SetTextString(txtMsg.Get(), data.message);
  else
    I18nExtension::SetTextI18n(txtMsg.Get(), data.message, data.msgI18n_params, true);
  // The background is measured from the text's height next, so the layout must know the new text
  // by then.
  Layout::Rebuild(txtMsg->node());
  // Never lower than 120: a text 60 high gives 90 and so 120, one 140 high gives 170.
  imgBg->SetSize({imgBg->Size().x, std::max(120.f, txtMsg->node().Size().y + 30)});
  if (root) {
    root->SetLocalPosition({0, data.positionY, 0});
    tweenMove_ =
        Tween::LocalMoveY(root.Get(), data.positionY + 200, duration).OnComplete({this, [this] {
                                                                                    World::Destroy(&node());
                                                                                  }});
  }
  AudioManager::Instance().PlayButtonAudio();
  canvas->SetSorting(canvas->layer, PopupManager::sortingOrder++);
}

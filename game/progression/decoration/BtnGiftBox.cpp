/*
 * Shows one gift of a stage and hands it over when due. SetData tries to take the gift and, on
 * success, has the popup play its flight after a short delay; otherwise it only sets the done mark
 * from the score. Tapping a gift not yet marked toggles the bubble with its rewards.
 */
#include "game/progression/decoration/BtnGiftBox.h"

#include "engine/time/Tween.h"
#include "game/data/DataDecorate.h"
#include "game/data/DataManager.h"
#include "game/progression/decoration/DecorateDataManager.h"
#include "game/progression/decoration/DecorateManager.h"
#include "game/progression/decoration/UIDecorateController.h"
#include "game/progression/decoration/UITaskDecorate.h"

namespace Decorate {

COMPONENT(BtnGiftBox);

bool BtnGiftBox::SetData(const StageRewardItem& gift, int index, UITaskDecorate* popup, bool isItemFinal,
                         bool isClaimAll) {
  currentData = gift;
  currentIndex = index;
  controller = popup;
  // With isClaimAll the gift is not even tried, so that call only draws the box.
  if (!isClaimAll && DecorateDataManager::Instance().TakeGift(gift, index)) {
    // It is the player's already; the flight and the box only show it.
    popup->ShowPreventTouch();
    if (UIDecorateController* screen = UIDecorateController::Instance()) screen->CheckShowIconNoti();
    Tween::Delay(this, 0.5f, [this, isItemFinal] {
      controller->CreatGift(currentData.rewards, iconDone->node().WorldPosition(), isItemFinal);
      iconDone->node().SetActive(true);
    });
    return true;
  }
  int score = DataManager::Get().GetDataDeco(DecorateManager::currentId).Score();
  // Reaching the required score exactly is enough: 30 of 30 shows the mark.
  iconDone->node().SetActive(score >= gift.score_require);
  return false;
}

void BtnGiftBox::OnClickBtnGift() {
  if (iconDone->node().IsActive()) return;
  controller->rewardBubble->Toggle(currentData.rewards, btnGift->node().WorldPosition() + Vec3{0, -1, 1});
}

}  // namespace Decorate

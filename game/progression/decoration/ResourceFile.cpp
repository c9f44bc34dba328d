/*
 * Shows one thing of the picture as undone or done, and plays the change when it is unlocked.
 * OnEnable reads the saved state and the item's data, and ApplyLook turns them into a scale and a
 * sprite. A DecorateSaveItemFirstTime event with this id sets unlock, passes the id to DoItem and
 * starts ShowUnlocked. That routine waits until the task list is gone, sends the camera to the
 * thing, changes the look and opens the list again.
 */
#include "game/progression/decoration/ResourceFile.h"

#include "game/core/EventManager.h"
#include "game/data/DataDecorate.h"
#include "game/data/DataManager.h"
#include "game/progression/decoration/DecorateController.h"
#include "game/progression/decoration/DecorateDataManager.h"
#include "game/progression/decoration/DecorateManager.h"
#include "game/progression/decoration/UIDecorateController.h"
#include "game/progression/decoration/UITaskDecorate.h"
#include "game/ui/resources/AudioManager.h"

namespace Decorate {

COMPONENT_AS(ResourceFile, DecorateThing);  // kitchens have resource files of their own

static bool IsDone(int id) {
  return DataManager::Get().GetDataDeco(DecorateManager::currentId).GetModel(id).unlock == 1;
}

void ResourceFile::OnCreate() {
  // Things are hidden by a scale of zero, so the size to which they return has to be kept apart.
  defaultScale = node().Scale();
  EventManager::Subscribe(this, &ResourceFile::OnSaveItemFirstTime);
}

void ResourceFile::OnEnable() {
  unlock = IsDone(id);
  if (auto found = DecorateDataManager::Instance().GetItemInfor(id)) itemInfor = *found;
  ApplyLook();
}

void ResourceFile::ApplyLook() {
  // Replace is always shown, HideToShow once it is unlocked, and ShowToHide until then: with
  // unlock false the comparison gives false for HideToShow and true for ShowToHide.
  bool isShown = itemInfor.deco_type == DecorateType::Replace ||
                 unlock == (itemInfor.deco_type == DecorateType::HideToShow);
  if (hideWhenItemIdUnlock != -1 && IsDone(hideWhenItemIdUnlock)) isShown = false;
  node().SetScale(isShown ? defaultScale : Vec3{0, 0, 0});
  if (itemInfor.deco_type == DecorateType::Replace && imgItem && ResourceManager::Instance())
    imgItem->SetSprite(
        ResourceManager::Instance()->GetSpriteAtlas(unlock ? itemInfor.img_unlock : itemInfor.img_lock));
}

void ResourceFile::OnSaveItemFirstTime(DecorateSaveItemFirstTime event) {
  // This concerns the event of another item, so it has to stand before the check of the thing's
  // own id.
  if (event.id == hideWhenItemIdUnlock) node().SetScale(0.f);
  // While unlock is true a second event for this id ends here, so DoItem and the routine are not
  // started again.
  if (event.id != id || unlock) return;
  unlock = true;
  DecorateDataManager::Instance().DoItem(id);
  StartRoutine(ShowUnlocked());
}

Routine ResourceFile::ShowUnlocked() {
  // The list in which it was paid for lies above the picture.
  co_await Until([] { return !UITaskDecorate::Instance(); });
  // A thing that goes away is hidden before the camera is sent there. The other kinds change half
  // a second after it, with the camera already on its way.
  if (itemInfor.deco_type == DecorateType::ShowToHide) {
    ApplyLook();
    Celebrate();
  }
  if (UIDecorateController* screen = UIDecorateController::Instance())
    screen->ShowItemNow(objFocus ? *objFocus : node());
  if (itemInfor.deco_type != DecorateType::HideToShow) co_await Seconds(0.5);
  if (itemInfor.deco_type != DecorateType::ShowToHide) {
    ApplyLook();
    Celebrate();
    // It drops into its place and springs a little.
    node().SetScale({defaultScale.x * 0.85f, defaultScale.y * 1.12f, 1});
    Tween::Scale(&node(), defaultScale, 0.6f).SetEase(Ease::OutElastic);
  }
  co_await Seconds(1.5);
  // ShowItemNow has set preventTouch, and OnClickBtnMenu does nothing while it is set, so the
  // reset must come before the list is opened.
  UIDecorateController::ResetTouch();
  if (UIDecorateController* screen = UIDecorateController::Instance()) screen->OnClickBtnMenu();
}

void ResourceFile::Celebrate() {
  AudioManager::Instance().PlayAudio(AudioConstant::Clean_Done);
  if (!animUnlock) return;
  // The node is shared and may still be active from another thing. Switching it off and on
  // activates it afresh at the new place.
  animUnlock->SetActive(false);
  animUnlock->SetWorldPosition(objFocus ? objFocus->WorldPosition() : node().WorldPosition());
  animUnlock->SetActive(true);
}

}  // namespace Decorate

/*
 * Credits the clovers of a won level, then shows them flying into the counter. OnEnable does the
 * booking at once and Fly only lets the display catch up, so the clovers are kept even if the
 * animation is cut short.
 */
#include "game/events/stages/photos/PhotoPuzzleDropDrown.h"

#include "game/data/CurrencyManager.h"
#include "game/events/stages/photos/PhotoAlbumManager.h"
#include "game/events/stages/photos/PhotoPuzzleManager.h"
#include "game/ui/UIUtils.h"

namespace EventPhotoPuzzle {

COMPONENT(PhotoPuzzleDropDrown);

void PhotoPuzzleDropDrown::OnEnable() {
  // If either check fails, the node turns itself off and nothing is credited.
  if (!PhotoAlbum::PhotoAlbumManager::IsDropdownUnlocked() ||
      !PhotoPuzzleManager::CanShowPhotoPuzzleDropDown())
    return node().SetActive(false);
  int added = PhotoPuzzleManager::GetCloverAddAmount();
  CurrencyManager::AddClover(added);
  // Read after the clovers were added, and the old count is derived from it: 12 owned and 5 added
  // give after_ 17 and before_ 12.
  after_ = CurrencyManager::GetClover();
  before_ = after_ - added;
  flyingClover->SetActive(false);
  txtClover->SetText(std::to_string(before_));
  txtAdded->SetText("+" + std::to_string(added));
  Tween::Delay(this, 0.1f + delayShow, {this, &PhotoPuzzleDropDrown::Fly}).UseRealTime();
}

void PhotoPuzzleDropDrown::Fly() {
  flyingClover->SetActive(true);
  float down = flyingClover->LocalPosition().y - 20;
  Tween::LocalMoveY(flyingClover.Get(), down, 0.5f)
      .SetEase(Ease::InOutBack)
      .UseRealTime()
      .OnComplete({this, [this] {
                     flyingClover->SetActive(false);
                     txtAdded->node().SetActive(false);  // the count has it now
                     UIUtils::OnPlayCountAnimation(before_, after_, 0.5f, txtClover.Get());
                   }});
}

}  // namespace EventPhotoPuzzle

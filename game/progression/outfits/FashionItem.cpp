/*
 * Fills one entry of the wardrobe's line and passes a tap on it to the FashionView, which holds
 * the selection. The marks are worked out in Init alone, so it has to be called again before they
 * follow a new selection, purchase or change of clothes.
 */
#include "game/progression/outfits/FashionItem.h"

#include "game/progression/outfits/FashionView.h"
#include "game/ui/resources/CommonResources.h"

namespace Fashion {

COMPONENT(FashionItem);

void FashionItem::Init(const FashionData& shown, FashionView* wardrobe) {
  outfit = shown;
  view_ = wardrobe;
  txtName->SetTerm(outfit.NameTerm());
  imgAvatar->SetSprite(CommonResources::GetSpriteFashionAtlas(outfit.img_avatar));
  bool isUnlocked = outfit.CheckIsUnlockThisFashion();
  imgAvatar->SetColor(isUnlocked ? Color() : kLockedTint);
  imgSelected->SetActive(wardrobe->Viewed().id == outfit.id);
  imgWorn->SetActive(isUnlocked && wardrobe->WornId() == outfit.id);
  imgLock->SetActive(!isUnlocked);
  redDot->SetActive(outfit.CheckCanBuyWithCards());
}

void FashionItem::OnClickItem() {
  if (view_) view_->Select(outfit);
}

}  // namespace Fashion

/*
 * Shows one booster row, keeping a copy of it and taking name, description and picture from it.
 */
#include "game/level_screens/start/BoostHelperItem.h"

#include "game/ui/resources/CommonResources.h"

COMPONENT(BoostHelperItem);

void BoostHelperItem::Init(const BoostData& data) {
  currentData = data;
  txtBoostName->SetTerm(data.name);
  txtBoostDesc->SetTerm(data.des);
  imgBoost->SetSprite(CommonResources::GetSpriteCommonAtlas(data.img));
}

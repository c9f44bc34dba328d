/*
 * Sets the coin's picture once at start; a later change of region is not followed.
 */
#include "game/ui/top_bar/CoinIconLoader.h"

#include "game/data/Whereabouts.h"
#include "game/ui/resources/CommonResources.h"

COMPONENT(CoinIconLoader);

void CoinIconLoader::OnStart() {
  if (imgCoin) imgCoin->SetSprite(CommonResources::LoadIconCoin(GamePlay::Whereabouts::currentRegion));
}

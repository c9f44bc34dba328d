#include "game/ui/top_bar/CoinIconLoader.h"

#include "game/core/download/CommonResources.h"
#include "game/gameplay/Whereabouts.h"

COMPONENT(CoinIconLoader);

void CoinIconLoader::OnStart() {
  if (imgCoin) imgCoin->SetSprite(CommonResources::LoadIconCoin(GamePlay::Whereabouts::currentRegion));
}

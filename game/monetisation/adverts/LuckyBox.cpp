/*
 * Registers the lucky box components and lets the flying item's button open the popup.
 */
#include "game/monetisation/adverts/LuckyBox.h"

#include "game/ui/popups/Popups.h"

COMPONENT(LuckyBoxAdsManager);
COMPONENT(LuckyBoxFlyItem);
COMPONENT(UILuckyBoxAds);

void LuckyBoxFlyItem::OnStart() {
  btnClick->AddListener([] { Popups::Open<UILuckyBoxAds>(); });
}

/*
 * Switches between the four tabs of the event's popup and lights their dots. At the start it opens
 * a tab where something can be done; later each click goes through Select, which shows one page
 * and hides the rest. The dots hold no state of their own: RefreshDots asks the managers again
 * after each event that may have changed an answer.
 */
#include "game/events/stages/ocean/SideBar.h"

#include "game/core/EventManager.h"
#include "game/data/analytics/GameAnalytics.h"
#include "game/events/stages/ocean/ExchangeManager.h"
#include "game/events/stages/ocean/GameBoardManager.h"
#include "game/events/stages/ocean/MissionManager.h"
#include "game/events/stages/ocean/OceanShopManager.h"

namespace EventOcean::UI {

COMPONENT_AS(SideBar, OceanSideBar);

using ExchangeTab::ExchangeManager;
using GameTab::GameBoardManager;
using MissionTab::MissionManager;
using ShopTab::ShopManager;

void SideBar::OnStart() {
  btnMissionUnselect->AddListener({this, &SideBar::OnClickBtnMissionUnselect});
  btnGameUnselect->AddListener({this, &SideBar::OnClickBtnGameUnselect});
  btnExchangeUnselect->AddListener({this, &SideBar::OnClickBtnExchangeUnselect});
  btnShopUnselect->AddListener({this, &SideBar::OnClickBtnShopUnselect});
  EventManager::Subscribe(this, &SideBar::OnClaim);
  EventManager::Subscribe(this, &SideBar::OnShells);
  EventManager::Subscribe(this, &SideBar::OnCards);
  EventManager::Subscribe(this, &SideBar::OnEnd);
  RefreshDots();
  // The first match wins: a reward to claim comes before tiles to open, and these before cards to
  // exchange. With nothing waiting it is the missions; the shop is not opened by itself.
  if (MissionManager::HasUnclaimedMission()) return Select(missionTab);
  if (GameBoardManager::CanFlip()) return Select(gameTab);
  Select(ExchangeManager::HasEnoughFishCards() ? exchangeTab : missionTab);
}

void SideBar::Select(const Ref<Node>& chosen) {
  const struct {
    Ref<Node> tab, selected;
    Ref<Button> unselected;
  } all[] = {{missionTab, btnMissionSelect, btnMissionUnselect},
             {gameTab, btnGameSelect, btnGameUnselect},
             {exchangeTab, btnExchangeSelect, btnExchangeUnselect},
             {shopTab, btnShopSelect, btnShopUnselect}};
  // All four tabs are set each time, so the one shown before need not be remembered, and choosing
  // the same one again changes nothing.
  for (const auto& one : all) {
    bool isChosen = one.tab == chosen;
    one.tab->SetActive(isChosen);
    one.selected->SetActive(isChosen);
    one.unselected->node().SetActive(!isChosen);
  }
}

void SideBar::OnClickBtnShopUnselect() {
  Select(shopTab);
  // Must come before RefreshDots, which reads this flag for the shop's dot. The flag is static, so
  // it outlives this side bar.
  ShopManager::ResetCanShowFakeNotification();
  RefreshDots();
  GameAnalytics::TrackEvent("OCEAN_CLICK_SHOP_TAB");
}

void SideBar::RefreshDots() {
  imgMissionNoti->SetActive(MissionManager::HasUnclaimedMission());
  imgGameBoardNoti->SetActive(GameBoardManager::CanFlip());
  imgExchangeNoti->SetActive(ExchangeManager::HasEnoughFishCards());
  imgShopNoti->SetActive(ShopManager::CanShowFakeNotification());
}

}  // namespace EventOcean::UI

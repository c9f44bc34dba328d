/*
 * Holds four parts for each tab: a marked button, a plain one that can be clicked, the page and
 * the dot. Clicks on the plain buttons lead to Select, and the events of the ocean lead to
 * RefreshDots.
 */
#pragma once

#include "engine/canvas/Button.h"
#include "game/core/events/OceanEvents.h"

namespace EventOcean::UI {

// The tabs of the event's popup, each with a dot while something waits there.
class SideBar : public Component {
 public:
  Ref<Node> btnMissionSelect, btnGameSelect, btnExchangeSelect, btnShopSelect;
  Ref<Button> btnMissionUnselect, btnGameUnselect, btnExchangeUnselect, btnShopUnselect;
  Ref<Node> missionTab, gameTab, exchangeTab, shopTab;
  Ref<Node> imgMissionNoti, imgGameBoardNoti, imgExchangeNoti, imgShopNoti;

  void OnStart() override;
  void OnClickBtnMissionUnselect() { Select(missionTab); }
  void OnClickBtnGameUnselect() { Select(gameTab); }
  void OnClickBtnExchangeUnselect() { Select(exchangeTab); }
  // Not inline like the others, since it also puts out the shop's dot and tracks the click.
  void OnClickBtnShopUnselect();

  FIELDS(SideBar, btnMissionSelect, btnGameSelect, btnExchangeSelect, btnShopSelect, btnMissionUnselect,
         btnGameUnselect, btnExchangeUnselect, btnShopUnselect, missionTab, gameTab, exchangeTab, shopTab,
         imgMissionNoti, imgGameBoardNoti, imgExchangeNoti, imgShopNoti)

 private:
  // Expects one of the four tab nodes above; with another node all pages would be hidden.
  void Select(const Ref<Node>& tab);
  // What the events carry is not used: each one leads to a full refresh.
  void OnClaim(ClaimMissionEvent) { RefreshDots(); }
  void OnShells(SeashellChangeEvent) { RefreshDots(); }
  void OnCards(FishCardChangeEvent) { RefreshDots(); }
  void OnEnd(EventEnded) { RefreshDots(); }
  void RefreshDots();
};

}  // namespace EventOcean::UI

/*
 * Offers tickets through the shared RefillPopup and adds a way of its own, paying with stones.
 * GetRefill describes the offer to the base class: which counter grows, how tickets are given, and
 * what gems or a video bring. The stone button is handled here: it takes the stones and adds a
 * ticket, or leads on to coins when the stones fall short. Without enough coins either, a message
 * box can send the player off to a level.
 */
#include "game/minigames/hub/UIBuyTicketMiniGame.h"

#include "game/data/CurrencyManager.h"
#include "game/data/DataMiniGame.h"
#include "game/data/analytics/GameAnalytics.h"
#include "game/data/tables/TableGlobal.h"
#include "game/map/UIMap.h"
#include "game/minigames/hub/MiniGameController.h"
#include "game/minigames/hub/TicketMiniGameManager.h"
#include "game/minigames/hub/UIConvertStoneMiniGame.h"
#include "game/ui/UIUtils.h"
#include "game/ui/messages/MessageBoxData.h"
#include "game/ui/popups/Popups.h"
#include "game/ui/top_bar/ShowsTopBar.h"

COMPONENT(UIBuyTicketMiniGame);

static constexpr const char* kChangeType = "BUY_MINIGAME_TICKET";

void UIBuyTicketMiniGame::InitEvents() {
  RefillPopup::InitEvents();
  btnStone->AddListener({this, &UIBuyTicketMiniGame::OnClickBtnStone});
  // This listener only reports the tap; it buys nothing itself.
  btnBuy->AddListener([] { GameAnalytics::TrackEvent("BuyTicketMiniGameByGem"); });
}

void UIBuyTicketMiniGame::OnShow() {
  RefillPopup::OnShow();
  const TableGlobal& settings = TableGlobal::Get();
  txtPriceStone->SetText(std::to_string(settings.ticketMiniGameCostStone));
  btnStone->node().SetActive(settings.ticketBuyStoneMiniGame == 1);
  ShowsTopBar::On(node(), &TopBarManager::ShowTopBarGem, false);
}

Refill UIBuyTicketMiniGame::GetRefill() const {
  const TableGlobal& settings = TableGlobal::Get();
  return {.grows = TicketMiniGameManager::kTickets,
          .give = &TicketMiniGameManager::AddTicket,
          .price = settings.ticketMiniGameCost,
          .perPurchase = settings.ticketBuyGemMiniGame == 1 ? settings.ticketMiniGameBuyNum : 0,
          .perVideo = settings.ticketBuyAdsMiniGame == 1 ? settings.ticketMiniGameRewardVideoNum : 0,
          .video = "MINIGAME_TICKET_WATCH",
          .about = {{"change_type", kChangeType}},
          .videoClick = "BuyTicketMiniGameByWatchAds",
          .soon = "MiniGame/ticket_text",
          .unlimited = "MiniGame/ticket_text",
          .full = "MiniGame/ticket_text_full"};
}

void UIBuyTicketMiniGame::OnClickBtnStone() {
  GameAnalytics::TrackEvent("BuyTicketMiniGameByStone");
  int cost = TableGlobal::Get().ticketMiniGameCostStone;
  // Checked before anything is taken, so a player with too few stones loses none.
  if (DataMiniGame::GetNumStone() < cost) return OfferStones();
  DataMiniGame::CostStone(cost, {{"change_type", kChangeType}});
  DataMiniGame::AddTicket(1, true, {{"change_type", kChangeType}});
  OnClickBtnClose();
}

// Coins become stones. Who has too few of those earns them in a level.
void UIBuyTicketMiniGame::OfferStones() {
  // The amount asked for is the price of a single stone, and -1 means that no restaurant's coins
  // reach even that.
  if (CurrencyManager::GetEnoughCoinHotelId(TableGlobal::Get().convertRatioCoinToStoneMiniGame) != -1)
    return Popups::Open<UIConvertStoneMiniGame>();
  MessageBoxData box;
  box.title = "MiniGame/title_not_enough_coin";
  box.message = "MiniGame/content_not_enough_coin";
  box.yesText = "play";
  // Leaves the mini-game and clears popups and top bar before the map is asked to play. Without a
  // map, it ends with the clearing.
  box.chooseYes = [] {
    MiniGameController::Instance().QuitGameFinishBuyTicket();
    PopupManager::Instance().CloseAllPopups();
    TopBarManager::Instance().HideTopBar();
    TopBarManager::Instance().ClearTopBarConfig();
    if (UIMap* map = UIMap::Instance()) map->OnClickBtnPlay();
  };
  UIUtils::ShowMsgBox(box);
}

#include "game/minigames/hub/UIBuyTicketMiniGame.h"

#include <algorithm>

#include "game/core/TimerExtensions.h"
#include "game/data/CurrencyManager.h"
#include "game/data/DataMiniGame.h"
#include "game/data/Whereabouts.h"
#include "game/data/tables/TableGlobal.h"
#include "game/goals/achievements/AchievementManager.h"
#include "game/map/UIMap.h"
#include "game/minigames/hub/MiniGameController.h"
#include "game/minigames/hub/TicketMiniGameManager.h"
#include "game/minigames/hub/UIConvertStoneMiniGame.h"
#include "game/monetisation/adverts/AllAdsManager.h"
#include "game/monetisation/adverts/RewardedAdvert.h"
#include "game/ui/UIUtils.h"
#include "game/ui/messages/MessageBoxData.h"
#include "game/ui/popups/Popups.h"
#include "game/ui/top_bar/ShowsTopBar.h"

COMPONENT(UIBuyTicketMiniGame);

static constexpr const char* kChangeType = "BUY_MINIGAME_TICKET";

// No more than there is room for. Stones buy one in any case.
static int Bought() {
  return std::min(TableGlobal::Get().ticketMiniGameBuyNum, TicketMiniGameManager::GetRoom());
}

void UIBuyTicketMiniGame::InitEvents() {
  btnGem->AddListener({this, &UIBuyTicketMiniGame::OnClickBtnGem});
  btnStone->AddListener({this, &UIBuyTicketMiniGame::OnClickBtnStone});
  btnAds->AddListener({this, &UIBuyTicketMiniGame::OnClickBtnAds});
}

void UIBuyTicketMiniGame::OnShow() {
  UIPopup::OnShow();
  const TableGlobal& settings = TableGlobal::Get();
  txtPriceGem->SetText(std::to_string(settings.ticketMiniGameCost));
  txtPriceStone->SetText(std::to_string(settings.ticketMiniGameCostStone));
  txtNumAds->SetText("+" + std::to_string(settings.ticketMiniGameRewardVideoNum));
  btnStone->node().SetActive(settings.ticketBuyStoneMiniGame == 1);
  ShowsTopBar::On(node(), &TopBarManager::ShowTopBarGem, false);
  TimerExtensions::InvokeRepeatingSafe(this, {this, &UIBuyTicketMiniGame::ShowRoom}, 0, 1);
}

void UIBuyTicketMiniGame::ShowRoom() {
  const TableGlobal& settings = TableGlobal::Get();
  bool isFull = TicketMiniGameManager::IsFull();
  txtMessage->SetTerm(isFull ? "MiniGame/ticket_text_full" : "MiniGame/ticket_text");
  txtNumGem->SetText("+" + std::to_string(Bought()));
  btnGem->node().SetActive(!isFull && settings.ticketBuyGemMiniGame == 1);
  btnAds->node().SetActive(!isFull && settings.ticketBuyAdsMiniGame == 1 &&
                           AllAdsManager::Instance().IsCanShowRewardedVideo());
}

void UIBuyTicketMiniGame::OnClickBtnGem() {
  if (isBought_) return;
  if (TicketMiniGameManager::IsFull()) return ShowRoom();
  GameAnalytics::TrackEvent("BuyTicketMiniGameByGem");
  int cost = TableGlobal::Get().ticketMiniGameCost;
  if (CurrencyManager::GetGem() < cost) return UIUtils::OfferGems(cost);
  isBought_ = true;
  TicketMiniGameManager::AddTicket(Bought());
  CurrencyManager::CostGem(cost, {{"change_type", kChangeType},
                                  {"location", GameAnalytics::GetTrackingLocation()},
                                  {"hotel", GamePlay::Whereabouts::currentRes},
                                  {"level_format", GameAnalytics::GetLevelFormat()}});
  OnClickBtnClose();
}

void UIBuyTicketMiniGame::OnClickBtnStone() {
  if (isBought_) return;
  GameAnalytics::TrackEvent("BuyTicketMiniGameByStone");
  int cost = TableGlobal::Get().ticketMiniGameCostStone;
  if (DataMiniGame::GetNumStone() < cost) return OfferStones();
  isBought_ = true;
  DataMiniGame::CostStone(cost, {{"change_type", kChangeType}});
  DataMiniGame::AddTicket(1, true, {{"change_type", kChangeType}});
  OnClickBtnClose();
}

// Coins become stones. Who has too few of those earns them in a level.
void UIBuyTicketMiniGame::OfferStones() {
  if (CurrencyManager::GetEnoughCoinHotelId(TableGlobal::Get().convertRatioCoinToStoneMiniGame) != -1)
    return Popups::Open<UIConvertStoneMiniGame>();
  MessageBoxData box;
  box.title = "MiniGame/title_not_enough_coin";
  box.message = "MiniGame/content_not_enough_coin";
  box.yesText = "play";
  box.chooseYes = [] {
    MiniGameController::Instance().QuitGameFinishBuyTicket();
    PopupManager::Instance().CloseAllPopups();
    TopBarManager::Instance().HideTopBar();
    TopBarManager::Instance().ClearTopBarConfig();
    if (UIMap* map = UIMap::Instance()) map->OnClickBtnPlay();
  };
  UIUtils::ShowMsgBox(box);
}

void UIBuyTicketMiniGame::OnClickBtnAds() {
  GameAnalytics::TrackEvent("BuyTicketMiniGameByWatchAds");
  RewardedAdvert::Watch(*btnAds, "MINIGAME_TICKET_WATCH",
                        {this, [this] {
                           if (isBought_) return;
                           isBought_ = true;
                           TicketMiniGameManager::AddTicket(TableGlobal::Get().ticketMiniGameRewardVideoNum);
                           AchievementManager::CountWatchAds();
                           OnClickBtnClose();
                         }});
}

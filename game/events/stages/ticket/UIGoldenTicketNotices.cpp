/*
 * Holds the popups around the pass: the sale of the golden ticket, the notice of the event's end,
 * and the warning before a level is given up. The sale takes its product from the table and its
 * displayed price from the store data, and passes the payment to Purchase. The warning needs
 * SetData after opening, which works out the points for a win now and after one more loss. From
 * there the player either returns to the popup it came from or takes the loss.
 */
#include "game/events/stages/ticket/UIGoldenTicketNotices.h"

#include "engine/device/StoreService.h"
#include "game/core/text/I18nExtension.h"
#include "game/data/DataCommon.h"
#include "game/data/DataGoldenTicket.h"
#include "game/data/DataManager.h"
#include "game/data/analytics/GameAnalytics.h"
#include "game/data/tables/TableGoldenTicket.h"
#include "game/events/stages/ticket/GoldenTicketManager.h"
#include "game/gameplay/GamePlayManager.h"
#include "game/monetisation/store/IAPManager.h"
#include "game/monetisation/store/Purchase.h"
#include "game/ui/messages/TipText.h"
#include "game/ui/popups/PopupManager.h"

namespace GoldenTicket {

COMPONENT(UIGoldenTicketPurchase);
COMPONENT(UIGoldenTicketEnd);
COMPONENT(UIGoldenTicketLossAlert);

static const TableGoldenTicket& Table() { return *GoldenTicketManager::TableConfigs; }

void UIGoldenTicketPurchase::InitEvents() {
  btnBuy->AddListener({this, &UIGoldenTicketPurchase::OnClickBtnBuy});
  // Store data can change while the popup is open, so the price is read again at each store event.
  IAPManager::onIAPEvent.Add({this, &UIGoldenTicketPurchase::UpdatePrice});
}

void UIGoldenTicketPurchase::OnShow() {
  UIPopup::OnShow();
  // Rewards of the same kind are summed over the levels, so the list shows totals rather than one
  // entry per gift.
  rewards->SetUIData(GoldenTicketManager::AccumulateGoldenRewards(), false);
  if (loyaltyTag) loyaltyTag->SetData(Table().product_id);
  UpdatePrice();
}

void UIGoldenTicketPurchase::UpdatePrice() {
  txtPrice->SetText(IAPManager::Instance().GetIAPData(Table().product_id).price);
}

void UIGoldenTicketPurchase::OnClickBtnBuy() {
  // Checked at the tap, since the event may have ended after the popup opened.
  if (!GoldenTicketManager::HasTimeEvent())
    return TipText::Create(&btnBuy->node(), TipDirection::Up, "GoldenTicket/event_ended");
  // The event's id goes into the purchase name, which tells the tickets of different events apart.
  std::string event = std::to_string(DataManager::Get().common.GoldenTicketEventId());
  Purchase({.productId = Table().product_id,
            .price = Table().price,
            .code = "GOLDEN_TICKET",
            .name = "GOLDEN_TICKET_" + event},
           {.onSucess = {this,
                         [this] {
                           btnBuy->node().SetActive(false);
                           OnClickBtnClose();
                         }},
            .onFail = {this, [](PurchaseFailure reason) {
                         GameAnalytics::TrackEvent("BUY_GOLDEN_TICK_FAILED",
                                                   {{"detail", Table().product_id}, {"des", NameOf(reason)}});
                       }}});
}

void UIGoldenTicketLossAlert::InitEvents() {
  btnKeepPlaying->AddListener({this, &UIGoldenTicketLossAlert::OnClickBtnKeepPlaying});
}

// Reads the running level from GamePlayManager, so it can be called only while a game exists.
void UIGoldenTicketLossAlert::SetData(const std::string& popup) {
  popup_ = popup;
  bool isHard = GamePlay::GamePlayManager::Instance()->currentLevelData.show_ui_hard == 1;
  txtLevel->SetText(I18nExtension::GetTextI18n(isHard ? "level_hard" : "level") + " " +
                    std::to_string(GamePlay::GamePlayManager::currentLevel));
  const PointPerLoss& row = GoldenTicketManager::GetPointPerLossConfig(isHard);
  int count = DataManager::Get().goldenTicket.LossCount();
  int now = GoldenTicketManager::GetPointConfig(row, count).point;
  int next = GoldenTicketManager::GetPointConfig(row, count + 1).point;
  // The table's last row must hold the highest loss count. If that is 3, two losses so far still
  // lead to a change, while at three the lastLoss side is shown instead. An empty table counts as
  // no change.
  bool changes = !row.points.empty() && count < row.points.back().loss;
  loss->SetActive(changes);
  lastLoss->SetActive(!changes);
  txtCurrent->SetText(std::to_string(now));
  txtNext->SetText(std::to_string(next));
  txtLast->SetText(std::to_string(next));
  I18nExtension::SetTextI18n(txtAlert.Get(), "GoldenTicket/ea_alert_quit", {{"VALUE", std::to_string(next)}});
}

void UIGoldenTicketLossAlert::OnClickBtnKeepPlaying() {
  // Calls the base class on purpose: this class's own OnClickBtnClose would count as giving the
  // level up.
  UIPopup::OnClickBtnClose();
  PopupManager::Instance().OpenPopup(popup_);
}

// Closing means accepting the loss: the game is taken out of its pause first, then ended as lost.
void UIGoldenTicketLossAlert::OnClickBtnClose() {
  UIPopup::OnClickBtnClose();
  GamePlay::GamePlayManager::Instance()->UnPause();
  GamePlay::GamePlayManager::Instance()->HandleGameLose();
}

}  // namespace GoldenTicket

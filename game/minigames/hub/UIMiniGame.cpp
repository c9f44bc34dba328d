/*
 * Runs the hub popup with its page of games, its shop page and the balances above them. OnShow
 * writes the balances at once, opens the games page and subscribes to balance events; from then on
 * rubies and stones count towards their new values, while tickets are redrawn each second until
 * they are full. ShowTab is the one place that switches pages, and it fills a page's list the
 * first time that page is shown. The lesson's methods act on the first game in that list.
 */
#include "game/minigames/hub/UIMiniGame.h"

#include <cstdlib>

#include "engine/object/World.h"
#include "game/core/EventManager.h"
#include "game/core/TimerExtensions.h"
#include "game/core/events/BalanceEvents.h"
#include "game/data/DataMiniGame.h"
#include "game/data/GameUtils.h"
#include "game/data/tables/TableManager.h"
#include "game/minigames/hub/TicketMiniGameManager.h"
#include "game/minigames/hub/UIBuyTicketMiniGame.h"
#include "game/monetisation/shop/SHOP_TAB.h"
#include "game/ui/UIUtils.h"
#include "game/ui/lessons/TutorialGetPosition.h"
#include "game/ui/popups/Popups.h"
#include "game/ui/top_bar/ShowsTopBar.h"

COMPONENT(UIMiniGame);

void UIMiniGame::InitEvents() {
  // A tab that goes off shows the current page again, which puts its toggle back on if that page
  // is still the open one.
  tabGame->onChange.Add(
      {this, [this](bool isOn) { isOn ? OnClickBtnGame() : ShowTab(shopRoot->activeSelf()); }});
  tabShop->onChange.Add(
      {this, [this](bool isOn) { isOn ? OnClickBtnShop() : ShowTab(shopRoot->activeSelf()); }});
  btnAddTicket->AddListener({this, [] { Popups::Open<UIBuyTicketMiniGame>(); }});
  btnAddRuby->AddListener({this, &UIMiniGame::OpenGemShop});
  btnAddStone->AddListener({this, &UIMiniGame::OpenGemShop});
  btnInfor->AddListener({this, &UIMiniGame::OnClickBtnInfor});
}

void UIMiniGame::OnShow() {
  SingletonOnce::OnShow();
  ShowsTopBar::On(node(), &TopBarManager::ShowTopBarGem, false);
  InitUI();
  ShowTab(false);
  EventManager::Subscribe(this, &UIMiniGame::OnTicketChange);
  EventManager::Subscribe(this, &UIMiniGame::OnRubyChange);
  EventManager::Subscribe(this, &UIMiniGame::OnStoneChange);
  // Called by hand to start the countdown, as no event need arrive after opening.
  OnTicketChange({});
}

void UIMiniGame::OnClickBtnClose() {
  // Both callbacks are taken out before the new one is set: first the one already waiting for the
  // hide, then nextCallBack. The exchange empties nextCallBack, so a later closing does not run it
  // again.
  SetOnHideCallBack([asked = hideCallBack, next = std::exchange(nextCallBack, {})] {
    asked();
    next();
  });
  SingletonOnce::OnClickBtnClose();
}

void UIMiniGame::OpenGemShop() { UIUtils::OpenShop({}, false, SHOP_TAB::GEM, true, true); }

// --- the two pages

void UIMiniGame::ShowTab(bool isShop) {
  // The pages change before the toggles, so that a tab handler run by SetIsOn finds the new page
  // in shopRoot.
  gameRoot->SetActive(!isShop);
  shopRoot->SetActive(isShop);
  tabGame->SetIsOn(!isShop);
  tabShop->SetIsOn(isShop);
  const TableManager& tables = TableManager::Instance();
  // An empty list means the page was not filled yet; later visits reuse the same items.
  if (!isShop && listMiniGameItem.empty())
    for (const MiniGameModel& game : tables.tableMiniGame->config) {
      listMiniGameItem.push_back(World::Instantiate(itemGame.Get(), itemGame->node().parent()));
      listMiniGameItem.back()->node().SetActive(true);
      listMiniGameItem.back()->SetData(game);
    }
  if (isShop && listShopItem.empty())
    for (const ShopMiniGameModel& row : tables.tableShopMiniGame->shop_data) {
      listShopItem.push_back(World::Instantiate(itemShop.Get(), itemShop->node().parent()));
      listShopItem.back()->node().SetActive(true);
      listShopItem.back()->InitData(row, this);
    }
}
void UIMiniGame::OnClickBtnGame() { ShowTab(false); }
void UIMiniGame::OnClickBtnShop() {
  GameAnalytics::TrackEvent("ClickBtnShopMiniGame");
  ShowTab(true);
}

// --- the balances

void UIMiniGame::InitUI() {
  txtRuby->SetText(std::to_string(DataMiniGame::GetNumRuby()));
  txtStone->SetText(std::to_string(DataMiniGame::GetNumStone()));
  ShowTickets();
}

void UIMiniGame::ShowTickets() {
  bool isFull = TicketMiniGameManager::IsFull();
  txtTicket->SetText(std::to_string(TicketMiniGameManager::GetHeart()));
  btnAddTicket->node().SetActive(!isFull);
  for (const auto& pack : listShopItem) pack->ShowOwned();  // tickets also grow back, and are sold elsewhere
  // The time left is held at 0 or above, so a ticket that is due but not yet given shows no
  // negative time.
  if (!isFull)
    return txtTime->SetText(
        GameUtils::GetTimeString("%mm:%ss", std::max(0, TicketMiniGameManager::GetTimeRecoverTimeLeft())));
  txtTime->SetTerm("MiniGame/ticket_full");
  // Nothing grows back while full, so the ticking ends here; OnTicketChange starts it again once a
  // ticket is spent.
  countdown_.Stop();
}

void UIMiniGame::OnTicketChange(const TicketMiniGameChangeEvent&) {
  // A running countdown picks up the new count within a second, and a second one must not be
  // started beside it.
  if (countdown_.IsRunning()) return;
  if (TicketMiniGameManager::IsFull()) return ShowTickets();
  countdown_ = TimerExtensions::InvokeRepeatingSafe(this, {this, &UIMiniGame::ShowTickets}, 0, 1);
}

static void CountTo(const Ref<Text>& label, int balance) {
  // Counts from the number on the label, not from the old balance: 120 shown and 90 held runs down
  // from 120. Text that does not begin with a number counts as 0.
  int shown = std::atoi(label->Shown().c_str());
  if (shown != balance) UIUtils::OnPlayCountAnimation(shown, balance, 1, label.Get());
}
void UIMiniGame::OnRubyChange(const RubyChangeEvent&) { CountTo(txtRuby, DataMiniGame::GetNumRuby()); }
void UIMiniGame::OnStoneChange(const StoneChangeEvent&) { CountTo(txtStone, DataMiniGame::GetNumStone()); }

// --- its lesson

void UIMiniGame::OnClickBtnInfor() { infor->Open(); }
void UIMiniGame::HideInfor() { infor->HideBubble(); }

void UIMiniGame::AddFocusTutToFirstGame() {
  // The list is filled once ShowTab has shown the games page; before that, this does nothing.
  if (!listMiniGameItem.empty())
    listMiniGameItem.front()->node().GetOrAddComponent<TutorialGetPosition>()->objectName =
        "focus_minigame_item";
}
void UIMiniGame::OnClickBallShotGame() {
  // Same as a tap on the first game of the table, whichever that is.
  if (!listMiniGameItem.empty()) listMiniGameItem.front()->OnClickBtnPlay();
}

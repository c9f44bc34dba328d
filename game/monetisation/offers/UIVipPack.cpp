/*
 * Sells two packs that pay out at once and then by daily claims, and shows each in one of three
 * states: to buy, to claim, or waiting. The popup gives each item its table row; the item then
 * refreshes itself every second, and also after a purchase, a claim or a server login. Claim times
 * count only with server time, so without it a bought pack waits and its button explains why. An
 * info popup lists the dates, and a map button points to claims that are ready.
 */
#include "game/monetisation/offers/UIVipPack.h"

#include <algorithm>

#include "engine/device/StoreService.h"
#include "game/core/DateTimeUtils.h"
#include "game/core/EventManager.h"
#include "game/core/TimeUtils.h"
#include "game/core/TimerExtensions.h"
#include "game/core/text/I18nExtension.h"
#include "game/data/GameUtils.h"
#include "game/data/analytics/GameAnalytics.h"
#include "game/data/tables/TableOffers.h"
#include "game/monetisation/offers/VipPackManager.h"
#include "game/monetisation/store/IAPManager.h"
#include "game/ui/UIUtils.h"
#include "game/ui/messages/MessageBoxData.h"
#include "game/ui/popups/Popups.h"
#include "game/ui/rewards/Rewards.h"

COMPONENT(VipPackItem);
COMPONENT(UIVipPack);
COMPONENT(UIVipPackInfor);
COMPONENT(VipPackButton);
COMPONENT(VipPackButtonAnim);

static void TellNoServer(const char* title) {
  MessageBoxData box;
  box.title = title;
  box.message = "vip_pack_cannot_connect_server";
  box.yesText = "OK";
  UIUtils::ShowMsgBox(box);
}

// --- a pack

void VipPackItem::OnStart() {
  btnBuy->AddListener({this, &VipPackItem::OnClickBtnBuy});
  btnGetNow->AddListener({this, &VipPackItem::OnClickBtnGetNow});
  btnGetNowDis->AddListener({this, &VipPackItem::OnClickBtnGetNowDis});
  IAPManager::onIAPEvent.Add({this, &VipPackItem::UpdatePrice});
}

// Only the first reward has a cell here; an empty list hides the cell, as front() may not be
// called on it.
static void ShowFirst(RewardItem& cell, const std::vector<GameRewardItem>& rewards) {
  cell.node().SetActive(!rewards.empty());
  if (!rewards.empty()) cell.Show(rewards.front());
}

static void ShowSale(Text& text, int sale) {
  I18nExtension::SetTextI18n(&text, "vip_pack_sale_text", {{"NUM", std::to_string(sale)}});
}

void VipPackItem::Init(const VipPackData& pack) {
  // Keeps a pointer, not a copy, so the pack must outlive the item. UIVipPack passes rows of the
  // table.
  data_ = &pack;
  ShowFirst(*instantReward, pack.instant_reward);
  ShowFirst(*dailyReward, pack.daily_reward);
  ShowFirst(*totalReward, pack.total_reward);
  loyaltyTag->SetData(pack.product_id);
  ShowSale(*txtSale, pack.sale);
  UpdatePrice();
  // Starts at once and repeats every second. It comes after data_ is set, because UpdateUi reads
  // it without a check.
  TimerExtensions::InvokeRepeatingSafe(this, {this, &VipPackItem::UpdateUi}, 0, 1);
}

void VipPackItem::UpdatePrice() {
  // OnStart subscribes to store events without waiting for Init, so an event may find no pack yet.
  if (data_) txtPrice->SetText(IAPManager::Instance().GetIAPData(data_->product_id).price);
}

void VipPackItem::UpdateUi() {
  bool hasTime = TimeUtils::useServerTime, isBought = VipPackManager::IsBuy(data_->id);
  // Without server time the claims can't be judged, so a bought pack counts as running and is not
  // offered for sale again. With server time it must still have claims; after the last one it can
  // be bought anew.
  bool isRunning = isBought && (!hasTime || VipPackManager::HasClaims(*data_));
  int wait = VipPackManager::GetTimeNextClaim(data_->id);
  canBuyRoot->SetActive(!isRunning);
  canClaimRoot->SetActive(isRunning && hasTime && wait < 1);
  // Reads the state set on canClaimRoot just above, so the order matters. Exactly one of the three
  // roots ends up active: a running pack with server time and a wait of 0 can be claimed, with a
  // wait of 50 it is disabled.
  disableRoot->SetActive(isRunning && !canClaimRoot->activeSelf());
  timerRoot->SetActive(isRunning && hasTime);
  txtTimer->SetText(GameUtils::GetTimeStringFormat(std::max(0, VipPackManager::GetTimeRemaining(data_->id))));
  // With server time the label counts down and stops at zero; without it there is no honest number
  // to show, so a fixed text takes its place.
  if (hasTime)
    txtTimeNextClaim->SetText(GameUtils::GetTimeStringFormat(std::max(0, wait)));
  else
    txtTimeNextClaim->SetTerm("vip_pack_get_now");
}

void VipPackItem::OnClickBtnBuy() {
  // Built before the purchase and copied into the success callback, so both events carry the same
  // pack id.
  AnalyticData which{{"detail", data_->id}};
  GameAnalytics::TrackEvent("VIP_PACK_BUY_CLICK", which);
  // Stops a player who is online but has no server time yet. One who is offline passes on to
  // Purchase.
  if (GameUtils::HasInternet() && !TimeUtils::useServerTime) return TellNoServer("notice");
  Purchase({.productId = data_->product_id,
            .price = data_->price,
            .code = "VIP_PACK",
            .name = "VIP_PACK",
            .rewards = data_->instant_reward,
            .analytic = Json::Map{{"change_type", "BUY_VIP_PACK"}, {"location", "Map"}},
            .id = data_->id},
           {.onSucess = {this,
                         [=, this] {
                           // Switches the item from buying to claiming at once, without waiting
                           // for the next tick.
                           UpdateUi();
                           GameAnalytics::TrackEvent("VIP_PACK_BUY_SUCCESS", which);
                         }},
            .onFail = {
                this, [id = data_->id](PurchaseFailure reason) {
                  // The id is captured by value and the reason is sent by name, which lets failed
                  // purchases be told apart by cause.
                  GameAnalytics::TrackEvent("VIP_PACK_BUY_FAILED", {{"detail", id}, {"des", NameOf(reason)}});
                }}});
}

void VipPackItem::OnClickBtnGetNow() {
  // Checked again at the press, because the button may be up to a second behind the true state.
  if (!VipPackManager::HasClaims(*data_) || VipPackManager::GetTimeNextClaim(data_->id) > 0) return;
  // The claim is recorded in the callback handed to Rewards::Claim, which keeps paying out and
  // counting the claim together.
  Rewards::Claim(data_->daily_reward, {{"change_type", "VIP_PACK_CLAIM"}, {"location", "Map"}},
                 [this] { VipPackManager::OnClaim(*data_); }, {.restId = -1});
  UpdateUi();
}

void VipPackItem::OnClickBtnGetNowDis() {
  // The disabled button has two causes. Without server time a message says so; otherwise the next
  // claim is still to come and the info popup shows when.
  if (!TimeUtils::useServerTime) return TellNoServer("vip_pack_infor_title");
  Popups::Open<UIVipPackInfor>([this](UIVipPackInfor& popup) { popup.Init(data_->id); });
}

// --- the screens

void UIVipPack::OnShow() {
  UIPopup::OnShow();
  const TableVipPack& table = TableVipPack::Get();
  // Both packs are set before the login subscription below, since OnLogin calls UpdateUi, which
  // needs them.
  vipPack1->Init(table.vipPack1);
  vipPack2->Init(table.vipPack2);
  EventManager::Subscribe(this, &UIVipPack::OnLogin);
  GameAnalytics::TrackEvent("VIP_PACK_POPUP_SHOW");
}

// A login can bring server time, which changes what an item may show, so both are refreshed right
// away.
void UIVipPack::OnLogin(const ServerLoginEvent&) {
  vipPack1->UpdateUi();
  vipPack2->UpdateUi();
}

// Purchase time, claims left and last claim time are written once, while the wait for the next
// claim is rewritten every second.
void UIVipPackInfor::Init(int packId) {
  using Manager = VipPackManager;
  I18nExtension::SetTextI18n(txtBuyAt.Get(), "vip_pack_time_buy",
                             {{"TIME", DateTimeUtils::ToLocalTime(Manager::GetTimeBuy(packId))}});
  I18nExtension::SetTextI18n(txtTotalClaimRemaing.Get(), "vip_pack_claim_remaining",
                             {{"NUM", std::to_string(Manager::GetTotalClaimRemaing(packId))}});
  I18nExtension::SetTextI18n(txtLastClaimTime.Get(), "vip_pack_last_time_claim",
                             {{"TIME", DateTimeUtils::ToLocalTime(Manager::GetTimeEnd(packId))}});
  // packId is copied into the action, which goes on running after Init has returned. The wait is
  // held at 0, so a claim that is due does not show negative time.
  Action<> tick(this, [=, this] {
    int seconds = std::max(0, Manager::GetTimeNextClaim(packId));
    I18nExtension::SetTextI18n(txtNextClaim.Get(), "vip_pack_claim_next_time",
                               {{"TIME", GameUtils::GetTimeStringFormat(seconds)}});
  });
  TimerExtensions::InvokeRepeatingSafe(this, tick, 0, 1);
}

void VipPackButton::OnStart() {
  const TableVipPack& table = TableVipPack::Get();
  // One label stands for both packs and names the larger sale: 30 and 50 show 50.
  ShowSale(*txtSale, std::max(table.vipPack1.sale, table.vipPack2.sale));
}

void VipPackButtonAnim::OnEnable() {
  constexpr float kStep = 0.3f;
  // Five steps of 0.3 seconds make a round of 1.5. Rotation goes back to 0 and scale to 1 at the
  // end, so the next round joins without a jump.
  moving_ = Sequence(this)
                .Append(Tween::Scale(&node(), {1.05f, 1.05f, 1}, kStep))
                .Append(Tween::Scale(&node(), {0.9f, 0.95f, 1}, kStep))
                .Append(Tween::Rotate(&node(), {0, 0, 5}, kStep))
                .Append(Tween::Rotate(&node(), {0, 0, 0}, kStep))
                .Append(Tween::Scale(&node(), 1, kStep))
                .AsTween()
                .SetLoops(-1)
                .SetClock(TweenClock::Calm);
}

bool VipPackButton::CanShow() { return VipPackManager::CanShowButton(); }
// Separate from CanShow: the button may be on the map without a claim being ready.
bool VipPackButton::HasNews() { return VipPackManager::HasClaimAvailable(); }

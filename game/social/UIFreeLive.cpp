/*
 * Lists the lives that teammates have sent and claims them one at a time. FreeLiveButton fetches
 * the waiting gifts and opens UIFreeLive with them; a row then passes its gift id to ClaimGift.
 * Each claim is noted in kAskedLives before it is sent, and the heart is added by whichever
 * settles the note: the claim's own reply, or a later list in which the gift is no longer found.
 */
#include "game/social/UIFreeLive.h"

#include <algorithm>

#include "engine/canvas/DoubleTap.h"
#include "engine/data/Log.h"
#include "game/data/GameRewardItem.h"
#include "game/data/GameUtils.h"
#include "game/data/HeartManager.h"
#include "game/monetisation/shop/BuyHeartController.h"
#include "game/server/requests/APIHandler.h"
#include "game/social/OpenClaims.h"
#include "game/social/SocialButton.h"
#include "game/social/SocialManager.h"
#include "game/social/UserResourceManager.h"
#include "game/social/team/UIRecommendJoinTeam.h"
#include "game/ui/UIUtils.h"
#include "game/ui/messages/Failure.h"
#include "game/ui/popups/Popups.h"
#include "game/ui/top_bar/ShowsTopBar.h"

COMPONENT(FreeLiveItem);
COMPONENT(UIFreeLive);
COMPONENT(FreeLiveButton);

static constexpr OpenClaims kAskedLives{"asked_lives"};

// The lives that wait. One that was asked for and is not among them has been handed over, whatever became of
// the answer.
static void FetchLives(const Action<const std::vector<GiftData>&>& onList, bool showIndicator = false) {
  auto onReply = [=](const APIGetGift::Result& reply) {
    // A refused reply ends here without calling onList, so the caller keeps what it had.
    if (!reply.IsSucessRequest()) return;
    std::vector<GiftData> lives = reply.payload ? reply.payload->list_gift : std::vector<GiftData>();
    std::erase_if(lives, [](const GiftData& gift) { return gift.gift_type != RewardType::HEART; });
    // If 7 and 9 were asked for and the list still holds 9, only 7 is settled and gives a heart.
    // The check for full hearts must come before Settle: with no room the note stays, and a later
    // list can still pay it out.
    for (int id : kAskedLives.All())
      if (std::ranges::count(lives, id, &GiftData::gift_id) == 0 && !HeartManager::IsFull() &&
          kAskedLives.Settle(id))
        HeartManager::AddHeart(1);
    onList(lives);
  };
  APIHandler::Instance().Send(APIGetGift(), onReply, {.showIndicator = showIndicator});
}

void FreeLiveItem::OnCreate() {
  PersonRow::OnCreate();
  // The id is read at the tap, not when the listener is added, so a row that SetData has filled
  // again claims the gift it shows now.
  btnClaim->AddListener({this, [this] {
                           if (UIFreeLive::Instance())
                             UIFreeLive::Instance()->ClaimGift(giftId_, btnClaim->node());
                         }});
}

void FreeLiveItem::SetData(const GiftData& gift) {
  giftId_ = gift.gift_id;
  ShowPlayer(gift.sender_id);
}

void UIFreeLive::InitEvents() {
  btnRequest->AddListener({this, &UIFreeLive::OnClickBtnRequest});
  // Only a team member on the map can go on to ask for lives.
  btnRequest->node().SetActive(Social::SocialManager::IsJoinTeam() && GameUtils::InSceneMap());
}

void UIFreeLive::OnShow() {
  UIPopup::OnShow();
  ShowsTopBar::On(node(), &TopBarManager::ShowTopBarHeart, false);
}

void UIFreeLive::SetGift(const std::vector<GiftData>& gifts) {
  listGift_ = gifts;
  std::vector<int> senders;
  for (const GiftData& gift : listGift_) senders.push_back(gift.sender_id);
  // Drawn before the senders are fetched, so the gifts don't wait for names and pictures.
  ShowGifts();
  UserResourceManager::FetchListMemberIds(senders);
}

void UIFreeLive::ShowGifts() {
  objEmpty->SetActive(listGift_.empty());
  txtNumHeart->SetText(std::to_string(listGift_.size()));
  scrollView->Fill("FreeLiveItem", listGift_, &FreeLiveItem::SetData);
}

// One after another: what the server has handed over must find room.
void UIFreeLive::ClaimGift(int giftId, Node& from) {
  // A tap during a running claim is dropped. The flag is cleared by the successful reply or by
  // lookAgain.
  if (isClaiming_) return;
  if (HeartManager::IsFull()) return Social::SocialManager::ShowErrorNotice("BuyHeart/txt_full_heart_noti");
  isClaiming_ = true;
  bool isFirstTry = kAskedLives.Add(giftId);
  // Only the answer may have been lost: the list tells whether it still waits.
  auto lookAgain = [giftId, popup = Ref(this)] {
    if (!popup) return;
    popup->isClaiming_ = false;
    // The cause is copied now, because the list arrives later and another failure may have
    // replaced it by then.
    auto onList = [=, cause = Failure::lastCause](const std::vector<GiftData>& lives) {
      popup->SetGift(lives);
      // The failure is reported only if the gift still waits. If it is gone, the claim did go
      // through and only its answer was lost.
      if (std::ranges::count(lives, giftId, &GiftData::gift_id) > 0) Failure::End(cause, {});
    };
    FetchLives({popup.Get(), onList}, true);
  };
  // The life is the player's even if the popup has gone by then.
  APIHandler::Instance().Send(
      APIClaimGift(giftId),
      [=, popup = Ref(this), from = Ref(&from)](const APIResultBase& reply) {
        if (!reply.IsSucessRequest()) {
          Log::Error("claim gift fail");
          // A refusal takes back only a note made by this very try. If an earlier try left one,
          // that claim may have succeeded unheard, so the note stays for the list to decide.
          if (isFirstTry) kAskedLives.Settle(giftId);
          return lookAgain();
        }
        // When a list has settled this id in the meantime, Settle gives false and the heart isn't
        // added twice.
        if (kAskedLives.Settle(giftId)) HeartManager::AddHeart(1);
        if (!popup) return;
        popup->isClaiming_ = false;
        popup->OnClaimed(giftId, from);
      },
      {.onFailed =
           [=](int64_t code, const std::string& msg) {
             Log::Error("ClaimGift msg responseCode " + std::to_string(code) + " msg " + msg);
             lookAgain();
           },
       .showIndicator = true});
}

void UIFreeLive::OnClaimed(int giftId, const Ref<Node>& from) {
  // The row may have gone while the server answered; then no heart flies, but the list is still
  // brought up to date.
  if (from) UIUtils::CreateRewardItemFly({RewardType::HEART, 1}, from.Get(), 1, 60);
  auto taken = std::ranges::find(listGift_, giftId, &GiftData::gift_id);
  if (taken != listGift_.end()) listGift_.erase(taken);
  ShowGifts();
  if (!listGift_.empty()) return DoubleTap::Forget();
  // After the last gift, a player without a team who is on the map is invited to join one. Anybody
  // else stays on the empty list.
  if (!GameUtils::InSceneMap() || Social::SocialManager::IsJoinTeam()) return;
  OnClickBtnClose();
  Popups::Open<UIRecommendJoinTeam>();
}

void UIFreeLive::OnClickBtnClose() {
  UIPopup::OnClickBtnClose();
  // Closes the popup that sells hearts as well, if it is active, so leaving this one doesn't lead
  // back to it.
  if (auto* hearts = PopupManager::Instance().GetActivePopup(BuyHeartController::Path))
    hearts->OnClickBtnClose();
}

void UIFreeLive::OnClickBtnRequest() {
  OnClickBtnClose();
  if (Social::SocialButton::Instance()) Social::SocialButton::Instance()->OnClickBtnSocial();
}

// --- the way there

void FreeLiveButton::OnCreate() {
  button->AddListener({this, &FreeLiveButton::OnClick});
  node().SetActive(Social::SocialManager::IsUnlock());
  // Until the list has come the button counts as not usable and shows zero without a badge.
  Show(false);
  if (!Social::SocialManager::IsUnlock() || !GameUtils::HasInternet()) return;
  FetchLives({this, &FreeLiveButton::OnLives});
}

void FreeLiveButton::OnLives(const std::vector<GiftData>& lives) {
  listGift_ = lives;
  isKnown_ = true;
  // On the map it is usable even with no gifts, since it can lead to the team popups; elsewhere
  // only waiting gifts make it so.
  Show(!listGift_.empty() || GameUtils::InSceneMap());
}

void FreeLiveButton::Show(bool isUsable) {
  isUsable_ = isUsable;
  badge->SetActive(!listGift_.empty());
  txtNumHeart->SetText(std::to_string(listGift_.size()));
}

void FreeLiveButton::OnClick() {
  if (!GameUtils::HasInternet()) return UIUtils::NoInternetConnection();
  // The list was not there yet, so it is fetched with an indicator and the tap is repeated.
  // OnLives must run first: it sets isKnown_, without which the repeated tap would fetch again.
  if (!isKnown_)
    return FetchLives({this,
                       [this](const std::vector<GiftData>& lives) {
                         OnLives(lives);
                         OnClick();
                       }},
                      true);
  if (!isUsable_) return Social::SocialManager::ShowErrorNotice("Social/txt_not_free_live_btn");
  // Waiting gifts open the list even for a player without a team. With no gifts and no team, on
  // the map, the tap falls through to the invitation below.
  if (!listGift_.empty() || Social::SocialManager::IsJoinTeam())
    return Popups::Open<UIFreeLive>([this](UIFreeLive& popup) { popup.SetGift(listGift_); });
  if (GameUtils::InSceneMap()) Popups::Open<UIRecommendJoinTeam>();
}

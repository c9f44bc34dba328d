/*
 * Drives the map's chat button, with its red dot and its gift code bubble. The dot follows the
 * message events and a saved mark that the chat has been opened. The bubble needs two answers,
 * whether the player can claim and which code is offered; each event stores its part and calls
 * RefreshGiftCode, which shows the bubble only when both allow it.
 */
#include "game/social/chat/ChatButton.h"

#include "engine/time/Tween.h"
#include "game/core/EventManager.h"
#include "game/core/text/I18nExtension.h"
#include "game/data/DataManager.h"
#include "game/data/DataTutorial.h"
#include "game/data/GameUtils.h"
#include "game/data/analytics/GameAnalytics.h"
#include "game/social/SocialManager.h"
#include "game/social/chat/GameSocketManager.h"
#include "game/social/chat/MsgChatData.h"
#include "game/ui/UIUtils.h"

COMPONENT(ChatButton);

static constexpr const char* kOpened = "chat_noti";

bool ChatButton::CheckHasKeyClickChat() { return DataManager::Get().tutorial.GetInt(kOpened) == 1; }

void ChatButton::OnCreate() {
  MapButton::OnCreate();
  // A player who has never opened the chat sees the dot even without new messages.
  hasNews_ = !CheckHasKeyClickChat() || GameSocketManager::HasNewMsg();
  EventManager::Subscribe(this, &ChatButton::OnNewMessage);
  EventManager::Subscribe(this, &ChatButton::OnRead);
  EventManager::Subscribe(this, &ChatButton::OnCanClaim);
  EventManager::Subscribe(this, &ChatButton::OnGiftCode);
}

void ChatButton::OnStart() {
  // Hidden until the answers to the request below have come.
  HideNewGiftCode();
  GameSocketManager::Instance().EmitGetGiftCode();
}

bool ChatButton::CanShow() { return Social::SocialManager::IsJoinTeam(); }

void ChatButton::Open() {
  if (!GameUtils::HasInternet()) return UIUtils::NoInternetConnection();
  // Offline, the method has already returned, so the dot stays until the chat can really be
  // opened.
  hasNews_ = false;
  if (!CheckHasKeyClickChat()) DataManager::Get().tutorial.SetInt(kOpened, 1);
  Refresh();
  MapButton::Open();
  GameAnalytics::TrackEvent("ClickBtnChatMap");
}

void ChatButton::OnNewMessage(ChatNewMsgEvent event) {
  // The player's own messages don't light the dot.
  if (!event.data || event.data->IsMine()) return;
  hasNews_ = true;
  Refresh();
}

// It may have been read in the team hub.
void ChatButton::OnRead(ChatNewMsgReadEvent) {
  hasNews_ = !CheckHasKeyClickChat() || GameSocketManager::HasNewMsg();
  Refresh();
}

// --- the gift code

void ChatButton::HideNewGiftCode() {
  if (newGiftCode) newGiftCode->SetActive(false);
}

void ChatButton::OnCanClaim(ChatCheckGiftCodeEvent event) {
  isCanlaimOld_ = event.canClaim;
  RefreshGiftCode();
}
void ChatButton::OnGiftCode(ChatGetGiftCodeEvent event) {
  currentGiftCode_ = event.giftCodeData;
  RefreshGiftCode();
}

void ChatButton::RefreshGiftCode() {
  if (!newGiftCode) return;
  // With max_users 100 and used_user 100 nothing is left and the bubble goes. The timer must stop
  // as well, because CheckWindow uses the code without testing that there is one.
  if (!isCanlaimOld_ || !currentGiftCode_ || currentGiftCode_->ClaimsLeft() <= 0) {
    checking_.Kill();
    return HideNewGiftCode();
  }
  if (!currentGiftCode_->IsOpen()) return HideNewGiftCode();
  if (txtGiftCode)
    I18nExtension::SetTextI18n(txtGiftCode.Get(), "Chat/gift_code_buble_text2",
                               {{"TOTAL", std::to_string(currentGiftCode_->ClaimsLeft())}});
  newGiftCode->SetActive(true);
  constexpr float kBeat = 0.12f;
  // Swells to 1.1, dips to 0.95 and settles at 1, about 0.36 seconds in all.
  Sequence(this)
      .Append(Tween::Scale(newGiftCode.Get(), 1.1f, kBeat))
      .Append(Tween::Scale(newGiftCode.Get(), 0.95f, kBeat))
      .Append(Tween::Scale(newGiftCode.Get(), 1, kBeat));
  // The old timer is stopped first, or each refresh would add another.
  checking_.Kill();
  checking_ = Tween::Delay(this, 2).UseRealTime().SetLoops(-1).OnLoop({this, &ChatButton::CheckWindow});
}

// No event tells that the time is up, so the timer looks every two seconds and stops itself once
// the window has closed.
void ChatButton::CheckWindow() {
  if (currentGiftCode_->IsOpen()) return;
  HideNewGiftCode();
  checking_.Kill();
}

/*
 * Turns chat messages into filled rows. TemplateOf names the template for a message, UIChat makes
 * the row and calls Init, and each overriding Init runs the base one first, because that stores
 * the message which the other methods read. A row shares the message with the chat's list instead
 * of copying it, so a translation written into it is still there when the row is filled again.
 * Clicks only send requests; PlayAnim is called later by UIChat, when the answer to the player's
 * help arrives.
 */
#include "game/social/chat/MsgItems.h"

#include <algorithm>

#include "engine/draw/Atlas.h"
#include "engine/time/Time.h"
#include "game/core/text/I18nExtension.h"
#include "game/data/DataLoginUtils.h"
#include "game/data/GameUtils.h"
#include "game/data/tables/TableChat.h"
#include "game/data/tables/TableGlobal.h"
#include "game/social/ChatManager.h"
#include "game/social/OthersText.h"
#include "game/social/UserResourceManager.h"
#include "game/social/chat/GameSocketManager.h"
#include "game/social/chat/UIChat.h"
#include "game/ui/UIUtils.h"
#include "game/ui/messages/TipText.h"
#include "game/ui/resources/CommonResources.h"

COMPONENT(MsgBaseItem);
COMPONENT(MsgChatItem);
COMPONENT(MsgChatItemGuest);
COMPONENT(MsgAskHeartItem);
COMPONENT(MsgAskCardItem);
COMPONENT(MsgChatStickerItem);
COMPONENT(MsgSendBoostItem);
COMPONENT(MsgChangeTeamItem);
COMPONENT(MsgChangeRoleItem);
COMPONENT(MsgChangeLeagueItem);

// The suffix depends on who sent the message: a sticker gives "msg_sticker" for the player's own
// and "msg_sticker_guest" for anybody else's. Sent hearts and the notices use one template for
// both. A kind without a case is shown as a plain text row, so the chat still gets a name to make
// a row from.
std::string MsgBaseItem::TemplateOf(const MsgChatData& message) {
  std::string guest = message.IsMine() ? "" : "_guest";
  switch (message.Kind()) {
    case ChatKind::AskHeart:
      return "msg_ask_heart" + guest;
    case ChatKind::Sticker:
      return "msg_sticker" + guest;
    case ChatKind::AskCard:
      return "msg_ask_card" + guest;
    case ChatKind::SentHeart:
      return "msg_send_boost";
    case ChatKind::SentBooster:
      return "msg_send_boost" + guest;
    case ChatKind::Joined:
      return "msg_join_team";
    case ChatKind::Left:
      return "msg_leave_team";
    case ChatKind::NewRole:
      return "msg_change_role";
    case ChatKind::LeagueResult:
      return "msg_change_league";
    default:
      return "msg_chat" + guest;
  }
}

// Whoever came after the list was fetched is not known yet.
static void WantProfile(int userId) {
  // An id of 0 is not asked for, and neither is a profile that is already held, so filling a row
  // again costs no request.
  if (userId != 0 && !UserResourceManager::Find(userId)) UserResourceManager::FetchListMemberIds({userId});
}

void MsgBaseItem::Init(const MsgChatPtr& message) {
  msgChatData = message;
  if (txtTime) {
    // A default DateTime means that no time is known, and the text stays empty. Otherwise the
    // offset is turned from minutes to seconds: 120 minutes adds 7200 seconds.
    DateTime sent = message->GetTimeRequest();
    txtTime->SetText(sent == DateTime() ? "" : sent.AddSeconds(Time::UtcOffsetMinutes() * 60).ToString());
    // Has to follow the line above, as it replaces the time while it is not certain that the
    // message arrived.
    if (message->isInDoubt) I18nExtension::SetTextI18n(txtTime.Get(), "Social/chat_sending");
  }
  ShowPlayer(message->user_id);
  WantProfile(message->user_id);
}

// Until the profile is there, the sender is called as the message says.
void MsgBaseItem::OnProfile() {
  // The name text is optional, and a profile may come before Init has set a message.
  if (!txtName || !msgChatData) return;
  const MemberData* member = UserResourceManager::Find(msgChatData->user_id);
  // The player's own row takes the name from the message even when a profile is held.
  txtName->SetText(member && !msgChatData->IsMine() ? WholeName(member->fullname)
                                                    : msgChatData->GetFullName());
}

// --- texts

std::string MsgChatItem::Content() const { return OthersText(msgChatData->msg); }

void MsgChatItem::Init(const MsgChatPtr& message) {
  MsgBaseItem::Init(message);
  // Content is virtual, so a guest row can put its translation here. The text must be set before
  // the bubble is measured from it.
  txtContent->SetText(Content());
  ResizeFitContent();
}

// Fits the bubble and the row to the text, with lower limits. With minRoot at 120, a text of 200
// by 40 gives a bubble of 266 by 108 and a row 120 high; at a height of 100 they become 150 and
// 180 high.
void MsgChatItem::ResizeFitContent() {
  Vec2 text = txtContent->PreferredSize();
  txtContent->node().SetSize({txtContent->node().Size().x, text.y});
  imgBubble->SetSize({std::max(text.x + PADDING_BUBBLE + 16, MIN_BUBBLE_SIZE),
                      std::max(text.y + PADDING_BUBBLE, MIN_BUBBLE_SIZE)});
  node().SetSize({node().Size().x, std::max(text.y + PADDING_ROOT, minRoot)});
}

void MsgChatItemGuest::OnCreate() {
  MsgChatItem::OnCreate();
  btnTranslate->AddListener({this, &MsgChatItemGuest::OnClickTranslate});
}

std::string MsgChatItemGuest::Content() const {
  // Looks first in the message, then in what the open chat keeps under the request id. If both are
  // empty the original text is shown, even though the flag is set.
  if (!msgChatData->is_translated) return MsgChatItem::Content();
  std::string translation = msgChatData->translated_msg;
  if (translation.empty() && UIChat::Instance())
    translation = UIChat::Instance()->GetTranslatedMsg(msgChatData->request_id);
  return translation.empty() ? MsgChatItem::Content() : OthersText(translation);
}

void MsgChatItemGuest::OnClickTranslate() {
  if (!GameUtils::HasInternet())
    return TipText::Create(&btnTranslate->node(), TipDirection::Up, "no_internet");
  if (msgChatData->is_translated) {
    // Going back only clears the flag. The stored translation stays, but the next click asks
    // ChatManager again.
    msgChatData->is_translated = false;
    if (UIChat::Instance()) UIChat::Instance()->UpdateItem(*msgChatData);
    return;
  }
  // The message is captured along with the row, because the row may have been given another one
  // before the answer comes.
  ChatManager::TranslateText(
      msgChatData->msg, "auto", ChatManager::ChatLanguageSetting(),
      {this, [this, message = msgChatData](const std::string& text) { OnTranslated(message, text); }});
}

void MsgChatItemGuest::OnTranslated(const MsgChatPtr& message, const std::string& translation) {
  if (translation.empty() || message != msgChatData) return;  // the row shows another message by now
  // Stored before the chat is looked for, so the message keeps its translation when the box has
  // been closed meanwhile.
  message->translated_msg = translation;
  message->is_translated = true;
  if (!UIChat::Instance()) return;
  UIChat::Instance()->AddToDictTranslatedMsg(message->request_id, translation);
  UIChat::Instance()->UpdateItem(*message);
}

// --- requests

void MsgAskHeartItem::OnCreate() {
  MsgBaseItem::OnCreate();
  if (btnHelp) btnHelp->AddListener({this, &MsgAskHeartItem::OnClickHelp});
}

static bool HasHelped(const MsgChatData& message) {
  return std::ranges::count(message.accepted_users, DataLoginUtils::SyncUserId()) > 0;
}

static void ShowProgress(const MsgChatData& message, int wanted, Text& text, Image& bar) {
  text.SetText(std::to_string(message.accepted_number) + "/" + std::to_string(wanted));
  // With 2 of 5 the bar is filled to 0.4. A wanted number of 0 or less shows a full bar and avoids
  // the division.
  bar.SetFill(wanted > 0 ? static_cast<float>(message.accepted_number) / static_cast<float>(wanted) : 1);
}

void MsgAskHeartItem::Init(const MsgChatPtr& message) {
  MsgBaseItem::Init(message);
  int wanted = TableGlobal::Get().limitHelpTimeSendHeart;
  ShowProgress(*message, wanted, *txtProgress, *imgProgress);
  if (!btnHelp) return;
  bool canHelp = message->accepted_number < wanted && !message->IsMine() && !HasHelped(*message) &&
                 !message->IsExpiredMsg();
  // At most one of the two buttons is shown: help while it is possible, the disabled one when it
  // is not, and neither on the player's own request.
  btnHelp->node().SetActive(canHelp);
  if (btnHelpDisable) btnHelpDisable->node().SetActive(!canHelp && !message->IsMine());
}

void MsgAskHeartItem::OnClickHelp() {
  if (!GameUtils::HasInternet()) return TipText::Create(&btnHelp->node(), TipDirection::Up, "no_internet");
  // Sends the request and leaves the row alone; the progress changes when Init runs with a newer
  // state of the message.
  GameSocketManager::Instance().EmitAccceptHeart(msgChatData->request_id);
}

void MsgAskHeartItem::PlayAnim() {
  const auto& rewards = TableGlobal::Get().reward_accept_heart;
  // The check for an empty list is needed because front() is undefined on one.
  if (btnHelp && !rewards.empty()) UIUtils::CreateRewardItemFly(rewards.front(), &btnHelp->node(), 1, 60);
}

void MsgAskCardItem::Init(const MsgChatPtr& message) {
  MsgBaseItem::Init(message);
  ShowProgress(*message, kWanted, *txtProgress, *imgProgress);
  if (btnHelp)
    btnHelp->node().SetActive(message->accepted_number < kWanted && !message->IsMine() &&
                              !HasHelped(*message) && !message->IsExpiredMsg());
  imgIconCard->SetSprite(GameRewardItem::GetIconName2(static_cast<RewardType>(message->object_type), 1));
}

void MsgAskCardItem::PlayAnim() {
  if (!rewardFlyRoot) return;
  // More than an animation: it takes one item of the requested type from the player, so it should
  // run once for each accepted help.
  GameUtils::MinusGameRewardItem({static_cast<RewardType>(msgChatData->object_type), 1}, true,
                                 {{"change_type", "ChatSendBoost"}}, GATrackingItemType::CHAT);
}

// --- the rest

void MsgChatStickerItem::Init(const MsgChatPtr& message) {
  MsgBaseItem::Init(message);
  const ChatStickerData* sticker = UIChatSticker::Find(message->sticker_cate, message->sticker_id);
  // Either lookup can fail, for the sticker or for its picture, and both cases end at the same
  // default sprite.
  SpritePtr sprite = sticker ? Sprites::Find("chat/" + sticker->resource) : nullptr;  // a newer game's
  imgSticker->SetSprite(sprite ? sprite : Sprites::Find("chat/sticker_01"));
}

void MsgSendBoostItem::Init(const MsgChatPtr& message) {
  MsgBaseItem::Init(message);
  const MemberData& other = message->dataExt.user_received;
  receiver->ShowPlayer(other.id);
  WantProfile(other.id);
  // Written after ShowPlayer so that the name from the message is what remains while no profile is
  // held.
  if (!UserResourceManager::Find(other.id)) receiver->txtName->SetText(WholeName(other.fullname));
}

void MsgChangeTeamItem::Say(const std::string& term) {
  // For the player's own message "Social/promote_notice" becomes "Social/promote_notice_me", so
  // each term needs both forms.
  I18nExtension::SetTextI18n(txtMsg.Get(), term + (msgChatData->IsMine() ? "_me" : ""),
                             {{"NAME", msgChatData->GetFullName()}});
}

void MsgChangeTeamItem::Init(const MsgChatPtr& message) {
  MsgBaseItem::Init(message);
  Say(key_name);
}

void MsgChangeRoleItem::Init(const MsgChatPtr& message) {
  MsgBaseItem::Init(message);
  auto role = static_cast<Social::TeamMemberRole>(message->dataExt.new_role);
  // Whatever is neither editor nor owner is announced as a demotion.
  Say(role == Social::TeamMemberRole::EDITOR  ? "Social/promote_notice"
      : role == Social::TeamMemberRole::OWNER ? "Social/transfer_leader"
                                              : "Social/demote_notice");
}

void MsgChangeLeagueItem::Init(const MsgChatPtr& message) {
  MsgBaseItem::Init(message);
  const TeamQuestResult& result = message->dataExt.team_quest_result;
  bool isUp = result.league_status == "UP", isDown = result.league_status == "DOWN";
  leagueUp->SetActive(isUp);
  leagueDown->SetActive(isDown);
  // A status other than exactly "UP" or "DOWN" counts as retained, and then the old emblem and the
  // arrow are hidden and only the one for league_to remains.
  leagueRetained->SetActive(!isUp && !isDown);
  imgBefore->node().SetActive(isUp || isDown);
  arrow->SetActive(isUp || isDown);
  // From 2 to 3 gives the sprites "league_2" and "league_3" and the term
  // "Social/league_short_name_3".
  std::string from = std::to_string(result.league_from), to = std::to_string(result.league_to);
  I18nExtension::SetTextI18n(txtLeague.Get(), "Social/league_short_name_" + to);
  imgBefore->SetSprite(CommonResources::GetTeamEmblemAtlasSprite("league_" + from));
  imgAfter->SetSprite(CommonResources::GetTeamEmblemAtlasSprite("league_" + to));
}

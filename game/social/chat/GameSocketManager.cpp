/*
 * Keeps the socket in step with the login, and the joined chat in step with the team. Init opens
 * the socket, OnConnect tells the server who the player is, and once OnIdentified hears of success
 * the chat is joined by an ordinary request. The reply to that sets currentRoomId and fetches the
 * current messages. Later ones come through the socket handlers, are checked against the present
 * team and go on to the screens as events. What the player says or does goes out through
 * APIHandler, and help with lives is paid once its success is known from either side.
 */
#include "game/social/chat/GameSocketManager.h"

#include <algorithm>

#include "engine/app/App.h"
#include "engine/data/Log.h"
#include "engine/device/Device.h"
#include "engine/net/SocketIo.h"
#include "game/core/EventManager.h"
#include "game/core/events/ChatEvents.h"
#include "game/data/DataLoginUtils.h"
#include "game/data/GameUtils.h"
#include "game/data/analytics/GameAnalytics.h"
#include "game/data/tables/TableGlobal.h"
#include "game/gameplay/GamePlayManager.h"
#include "game/goals/daily_quests/DailyQuestManager.h"
#include "game/map/MapButton.h"
#include "game/server/account/APIServerManager.h"
#include "game/server/requests/APIConstants.h"
#include "game/server/requests/APIHandler.h"
#include "game/social/APITeamManager.h"
#include "game/social/APITeamQuestManager.h"
#include "game/social/ChatManager.h"
#include "game/social/OpenClaims.h"
#include "game/social/OthersText.h"
#include "game/social/SocialManager.h"
#include "game/social/TeamQuestManager.h"
#include "game/social/UISocial.h"
#include "game/social/UserResourceManager.h"
#include "game/social/chat/ChatRequests.h"
#include "game/social/chat/SocketRecords.h"
#include "game/social/chat/UIChat.h"
#include "game/ui/UIUtils.h"
#include "game/ui/messages/Failure.h"
#include "game/ui/messages/TipPopupData.h"
#include "game/ui/popups/Foreground.h"
#include "game/ui/popups/PopupManager.h"
#include "game/ui/popups/UIConstants.h"

using Social::APITeamManager;
using Social::SocialManager;

static constexpr const char* kLastMsg = "last_msg";
static constexpr const char* kLastMsgRead = "last_msg_read";
// EmitAccceptHeart enters a request's number here before sending, and PayForHelp pays only if
// Settle agrees to that number.
static constexpr OpenClaims kHelpSent{"help_sent"};

// 0 stands for no team, and also for a team whose data hasn't come yet. Callers test for it before
// they send anything.
static int MyTeamId() {
  return APITeamManager::myTeamData ? APITeamManager::myTeamData->team_info.team_id : 0;
}

// An answer that has no "success" at all counts as a failure, as does any value but 1.
static bool IsSuccess(const Json& data) {
  const Json* success = data.Find("success");
  return success && success->AsInt() == 1;
}

// The handler runs long after the caller has returned, so it holds its own copy of the text.
static Action<int64_t, const std::string&> Complain(const std::string& what) {
  return [what](int64_t code, const std::string& msg) {
    Log::Error("chat " + what + " msg responseCode " + std::to_string(code) + " msg " + msg);
  };
}

void GameSocketManager::OnCreate() {
  SingletonPersistent::OnCreate();
  EventManager::Subscribe(this, &GameSocketManager::OnLogin);
  EventManager::Subscribe(this, &GameSocketManager::OnLogout);
  EventManager::Subscribe(this, &GameSocketManager::OnChooseData);
  EventManager::Subscribe(this, &GameSocketManager::OnChooseDataPopup);
  EventManager::Subscribe(this, &GameSocketManager::OnMyTeam);
  EventManager::Subscribe(this, &GameSocketManager::OnLeftTeam);
  App::onPause.Add({this, &GameSocketManager::OnPause});
  // The login, and the news of the team, may have come before.
  if (!APIServerManager::Instance().IsLoggedIn()) return;
  // The team may not be known at this point. Then the join does nothing, and OnMyTeam or
  // OnIdentified makes up for it later.
  Init();
  EmitChatJoinTopic();
}

void GameSocketManager::OnDestroy() {
  App::onPause.Remove({this, &GameSocketManager::OnPause});
  CloseSocket();
}

// --- the connection

void GameSocketManager::Init() {
  std::string token = DataLoginUtils::SyncToken();
  // The same token is not enough: while the server hasn't confirmed the player, another call
  // closes the socket and opens it again.
  if (isConnectedSocket && token == token_) return;
  CloseSocket();
  // The old connection is closed by now, so a player without a token is left with none, rather
  // than with that of the login before.
  if (token.empty()) return;
  token_ = token;
  // The first confirmation on a new socket must not look like a return after a break, or
  // OnIdentified would call CatchUp for nothing.
  wasIdentified_ = false;
  if (!gameSocket_) gameSocket_ = node().AddComponent<SocketIo>();
  // The component is kept from one login to the next, and CloseSocket has taken the old handlers
  // off. The new ones are set before Open, so that they are there for the first event.
  gameSocket_->On("connect", {this, &GameSocketManager::OnConnect});
  gameSocket_->On("disconnect", {this, &GameSocketManager::OnLostConnection});
  gameSocket_->On("user_connect_socket_result", {this, &GameSocketManager::OnIdentified});
  gameSocket_->On("join_team_request_result", {this, &GameSocketManager::OnJoinRequestAccepted});
  gameSocket_->On("team_news", {this, &GameSocketManager::OnTeamNews});
  gameSocket_->On("chat_message_to_topic_result", {this, &GameSocketManager::OnNewMessage});
  gameSocket_->On("chat_has_request_change_result", {this, &GameSocketManager::OnChangedRequest});
  gameSocket_->On("chat_has_request_remove_result", {this, &GameSocketManager::OnWithdrawnRequests});
  gameSocket_->On("team_member_online_change_result", {this, &GameSocketManager::OnMemberOnline});
  gameSocket_->On("error", [](const Json& why) { Log::Info("The socket is refused: " + why.Write()); });
  const std::string& address = APIConstants::API_SOCKET_URL;
  gameSocket_->Open({.url = address.empty() ? "socket.io/" : address, .query = {{"token", token}}});
}

// Forgetting the token makes the next Init open a socket even for the same login. The handlers go
// before the socket is closed, so that this close isn't taken for a lost connection.
void GameSocketManager::CloseSocket() {
  isConnectedSocket = false;
  token_.clear();
  if (!gameSocket_) return;
  gameSocket_->OffAll();
  gameSocket_->Close();
}

// Before the first Init with a token there is no socket, and the event is dropped, not kept for
// later.
void GameSocketManager::Emit(const SocketBase& event) {
  if (gameSocket_) gameSocket_->Emit(event.socketAction(), event.GetDataParams());
}

Json GameSocketManager::GetTopicInfo() {
  return Json::Map{{"country", DataLoginUtils::PlayerCountry()},
                   {"country_code", DataLoginUtils::PlayerCountryCode()}};
}

// The farewell has to go out before CloseSocket, and only where the server had confirmed the
// player. That flag is set in OnIdentified, so the socket exists whenever it is true.
void GameSocketManager::DisconnectSocket() {
  if (isConnectedSocket)
    gameSocket_->Emit("user_disconnect_socket",
                      Json(Json::Map{{"login_type", static_cast<int>(DataLoginUtils::SyncLoginType())},
                                     {"username", DataLoginUtils::SyncUserName()},
                                     {"user_id", DataLoginUtils::SyncUserId()},
                                     {"device_id", DataLoginUtils::GetDeviceID()}}));
  CloseSocket();
}

// The connection alone doesn't count as connected: isConnectedSocket stays false until the server
// answers this event in OnIdentified.
void GameSocketManager::OnConnect(const Json&) {
  gameSocket_->Emit("user_connect_socket",
                    Json(Json::Map{{"login_type", static_cast<int>(DataLoginUtils::SyncLoginType())},
                                   {"username", DataLoginUtils::GetUserName()},
                                   {"user_id", DataLoginUtils::SyncUserId()},
                                   {"device_id", DataLoginUtils::GetDeviceID()},
                                   {"client_type", Device::Info().platform},
                                   {"client_version", Device::Info().appVersion},
                                   {"country", DataLoginUtils::PlayerCountry()},
                                   {"country_code", DataLoginUtils::PlayerCountryCode()}}));
}

void GameSocketManager::OnIdentified(const Json& data) {
  isConnectedSocket = IsSuccess(data);
  if (!isConnectedSocket) return;
  // This does nothing if the chat is joined already, as after a short break.
  if (SocialManager::IsJoinTeam()) EmitChatJoinTopic();
  // exchange gives the old value and leaves true behind. So the first confirmation after Init
  // passes by, and the second and later ones, which follow a break, catch up.
  if (std::exchange(wasIdentified_, true)) CatchUp();
}

// What was said while the connection was broken is not told again.
void GameSocketManager::CatchUp() {
  APIServerManager::Instance().CheckCopy();
  bool wasInTeam = SocialManager::IsJoinTeam();
  // If the chat isn't joined yet, the reply to the join fetches the messages, and asking here
  // would fetch them twice.
  if (wasInTeam && currentRoomId == MyTeamId()) EmitGetCurrentMsg();
  if (!SocialManager::IsUnlock()) return;
  // wasInTeam is kept from before the question, since the answer may change the team. A player who
  // had none is then told of joining by the same event that OnJoinRequestAccepted fires.
  APITeamManager::GetMyTeam({this, [wasInTeam] {
                               if (!wasInTeam)
                                 EventManager::Fire(Social::OnJoinTeamEvent{true, Social::TeamType::Public});
                             }});
}

void GameSocketManager::OnPause(bool isPaused) {
  if (!isPaused && gameSocket_) gameSocket_->Hurry();
}

// --- the player comes, goes, and is somebody else

void GameSocketManager::OnLogin(ServerLoginEvent event) {
  if (!event.result) return;
  Init();
  // With the room back at 0 the chat is joined anew, even if the team is the same as before. The
  // join follows when the server has confirmed the player or the team's data comes.
  LeaveOldTopic();
}

void GameSocketManager::OnLogout(ServerLogoutEvent) {
  DisconnectSocket();
  LeaveOldTopic();
}

// CallLeftTopic reads currentRoomId, so the number is cleared only after it. A reply that arrives
// while the room is 0 no longer matches the team that was left and changes nothing.
void GameSocketManager::LeaveOldTopic() {
  if (currentRoomId == 0) return;
  CallLeftTopic();
  currentRoomId = 0;
}

void GameSocketManager::OnMyTeam(Social::OnGetMyTeamEvent event) {
  if (!event.isSuccess) {
    // The news that the player was removed may have been lost.
    if (currentRoomId != 0 && !SocialManager::IsJoinTeam()) ForgetTeam();
    return;
  }
  Social::APITeamQuestManager::RefreshTeamQuestEventData();
  if (SocialManager::IsJoinTeam()) EmitChatJoinTopic();
  // Init returns at once if the socket is confirmed with the same token, so this only helps where
  // it is closed, unconfirmed or of another login.
  if (!event.isChangeMember) Init();
}

void GameSocketManager::OnLeftTeam(Social::OnLeaveTeamEvent event) {
  if (event.isSuccess) ForgetTeam();
}

// The player is in none any more, whichever screen is open.
void GameSocketManager::ForgetTeam() {
  LeaveOldTopic();
  APITeamManager::ResetMyTeamData();
  if (PopupManager::Instance().IsActivePopup(UIConstants::UIChat))
    PopupManager::Instance().ClosePopups(UIConstants::UIChat);
  MapButton::RefreshAll();
}

// --- the chat of the team

// Whoever helps is paid here, whether or not the request is still on the screen.
static void PayForHelp(int requestId) {
  const auto& rewards = TableGlobal::Get().reward_accept_heart;
  // The reply to the help and the news over the socket can both lead here for one request. Settle
  // comes before the quests and the reward, so that neither is given where it says no. The quests
  // count even if the table has no reward.
  if (!kHelpSent.Settle(requestId)) return;
  DailyQuestManager::CountChatSendHeart();
  Social::TeamQuestManager::AddQuestScore(Social::CountType::SEND_HEART_CHAT, 1);
  if (rewards.empty()) return;
  GameUtils::SaveGameRewardItem(rewards.front(), true,
                                {{"level", std::to_string(GamePlay::GamePlayManager::currentLevel)},
                                 {"restId", std::to_string(GamePlay::GamePlayManager::currentRes)},
                                 {"detail", "accept heart"}});
}

// The answer may have been lost: the request itself tells who has helped.
static void CheckHelp(const MsgChatData& request) {
  // If the player's id is 7 and accepted_users holds 3 and 7, the help has arrived and is paid.
  // Without the 7 nothing happens, and the claim stays open for a later look.
  if (request.Kind() == ChatKind::AskHeart &&
      std::ranges::count(request.accepted_users, DataLoginUtils::SyncUserId()) > 0)
    PayForHelp(request.request_id);
}

// currentRoomId changes only when the server has agreed, so a failed join can be tried again by
// the next caller. If the join was sent for team 12 and the player is in 15 when the reply comes,
// the room is not set to 12.
void GameSocketManager::EmitChatJoinTopic() {
  int team = MyTeamId();
  if (team == 0 || currentRoomId == team) return;
  APIHandler::Instance().Send(APIChatJoinTopic(team),
                              {this,
                               [this, team](const APIResultBase& reply) {
                                 if (!reply.IsSucessRequest()) return Log::Error("EmitChatJoinTopic fail");
                                 if (team != MyTeamId()) return;  // which has changed meanwhile
                                 currentRoomId = team;
                                 EmitGetCurrentMsg();
                               }},
                              {.onFailed = Complain("join topic")});
}

void GameSocketManager::CallLeftTopic() {
  // The number is copied, because LeaveOldTopic sets the room to 0 before the reply comes.
  int left = currentRoomId;
  ResetChat();
  // Both marks are 0 by now, so a listener that asks HasNewMsg gets false.
  EventManager::Fire(ChatNewMsgReadEvent{});
  if (left == 0) return;
  APIHandler::Instance().Send(APIChatLeftTopic(left),
                              {this,
                               [this, left](const APIResultBase& reply) {
                                 if (!reply.IsSucessRequest() || currentRoomId != left) return;
                                 currentRoomId = 0;
                                 ResetChat();
                                 EventManager::Fire(ChatNewMsgReadEvent{});
                               }},
                              {.onFailed = Complain("left topic")});
}

// onEnd hears false at once without a team, and false after a failure. Otherwise it gets the
// success of the reply, after the event has gone out, so the messages have been handed on before
// the caller goes on.
void GameSocketManager::EmitGetCurrentMsg(Action<bool> onEnd, bool showIndicator) {
  int team = MyTeamId();
  if (team == 0) return onEnd(false);
  auto end = [onEnd](bool hasCome) {
    if (onEnd.IsOwnerGone()) Failure::NoteHandled();  // with the team, from which the player was removed
    onEnd(hasCome);
  };
  APIHandler::Instance().Send(
      APIGetCurrentMessage(team),
      {this,
       [team, end](const APIGetCurrentMessageResult& reply) {
         if (!reply.IsSucessRequest() || team != MyTeamId()) return end(reply.IsSucessRequest());
         const auto& list = reply.msgData.msg_list;
         // The newest message is the last in the list. An empty list leaves the mark as it was.
         if (!list.empty()) SetLastMsgSend(list.back()->request_id);
         // Help whose answer was lost is found here, since each fetched request lists who has
         // helped.
         for (const MsgChatPtr& message : list) CheckHelp(*message);
         EventManager::Fire(ChatGetCurrentMsgEvent{list, reply.msgData.type, std::to_string(team)});
         end(true);
       }},
      {.onFailed =
           [end](int64_t code, const std::string& msg) {
             Complain("get current")(code, msg);
             end(false);
           },
       .showIndicator = showIndicator});
}

// A message of a team that the player has left, or of somebody else's, may still be on its way.
bool GameSocketManager::IsOfMyTeam(const MsgChatData& message) const {
  return MyTeamId() != 0 && (message.topic_name.empty() || message.topic_name == std::to_string(MyTeamId()));
}

// Gives null if the server reports no success or the data is missing or not a map, so callers must
// test the result before they use it.
static MsgChatPtr ReadMessage(const Json& data) {
  const Json* message = data.Find("data");
  if (!IsSuccess(data) || !message || !message->IsMap()) return nullptr;
  return std::make_shared<MsgChatData>(FromJson<MsgChatData>(*message));
}

static void Track(const MsgChatData& message) {
  constexpr int kReadyMade = ChatManager::CHAT_DEFAULT_STICKER_EXAMPLE_MSG;
  AnalyticData data{{"type", message.topic_type}, {"name", message.topic_name}};
  // The raw number is compared, not Kind(), which would turn an unknown type into a text and count
  // it as one.
  if (message.request_type == static_cast<int>(ChatKind::Sticker)) {
    // Category 3 and sticker 7 give 307. The numbers stay distinct as long as sticker ids are
    // below 100.
    data["item_id"] = std::to_string(message.sticker_cate * 100 + message.sticker_id);
    GameAnalytics::TrackEvent("Chat_Sticker", data);
  } else if (message.request_type == static_cast<int>(ChatKind::Text)) {
    // Only a ready-made text has an id to report; one that was typed is tracked without it.
    if (message.sticker_cate == kReadyMade) data["item_id"] = std::to_string(message.sticker_id);
    GameAnalytics::TrackEvent("Chat_Text_Example", data);
  }
}

void GameSocketManager::OnNewMessage(const Json& data) {
  MsgChatPtr message = ReadMessage(data);
  if (!message || !IsOfMyTeam(*message)) return;
  // The mark is set before the event, so that listeners who ask HasNewMsg already see the new
  // message counted.
  SetLastMsgSend(message->request_id);
  if (!message->IsMine())
    UserResourceManager::Update(
        {message->user_id, message->avatar_id, message->avatar_url, message->fullname});
  EventManager::Fire(ChatNewMsgEvent{message, ""});
  Track(*message);
  // The player's own leaving comes as a message too. The team is forgotten before the event, so
  // listeners find no team, and the return keeps the code below from asking for it again.
  if (message->Kind() == ChatKind::Left && message->IsMine()) {
    ForgetTeam();
    return EventManager::Fire(Social::OnRemoveMeEvent{});
  }
  if (UIChat::Instance()) return;  // which asks for the team itself
  // These kinds change the members, their roles or the league, so the team's data held here is out
  // of date. The other kinds leave it as it is.
  switch (message->Kind()) {
    case ChatKind::Left:
    case ChatKind::Joined:
    case ChatKind::NewRole:
    case ChatKind::LeagueResult:
      APITeamManager::GetMyTeam();
      break;
    default:
      break;
  }
}

void GameSocketManager::OnChangedRequest(const Json& data) {
  MsgChatPtr message = ReadMessage(data);
  if (!message || !IsOfMyTeam(*message)) return;
  // Another path to the payment: the news of the change may come before the reply to the help, or
  // in place of one that was lost.
  CheckHelp(*message);
  SetLastMsgSend(message->request_id);
  EventManager::Fire(ChatNewMsgEvent{message, ""});
  EventManager::Fire(ChatNewMsgWhenShowChatEvent{message, ""});
}

void GameSocketManager::OnWithdrawnRequests(const Json& data) {
  ChatHasRequestRemoveEvent event;
  // A list that cannot be read must not throw out of the socket's handler. The event is fired all
  // the same, without the numbers from it.
  try {
    const Json* list = data.Find("list");
    // The list comes as text that holds JSON, such as [4,7]. An empty text is skipped, not parsed.
    if (list && !list->AsText().empty()) event.listRemoveIds = FromJson<std::vector<int>>(list->Text());
  } catch (const std::exception& error) {
    Log::Error(std::string("GetListRemoveIds : ") + error.what());
  }
  EventManager::Fire(event);
}

void GameSocketManager::OnJoinRequestAccepted(const Json& data) {
  if (!IsSuccess(data)) return;
  EventManager::Fire(Social::OnJoinTeamEvent{true, Social::TeamType::Public});
  if (!Social::UISocial::Instance()) APITeamManager::GetMyTeam();  // else the hub asks
}

// A team has removed the player, or doesn't let them in.
void GameSocketManager::OnTeamNews(const Json& data) {
  const Json* news = data.Find("data");
  const Json *what = news ? news->Find("what") : nullptr, *team = news ? news->Find("team") : nullptr;
  if (!IsSuccess(data) || !what || !team) return;
  // Only "removed" is told as a removal; any other word is shown as a refusal. The tip is copied
  // into the callback, because it may be shown later.
  TipPopupData tip{.message = what->AsText() == "removed" ? "Social/removed_notice" : "Social/refused_notice",
                   .positionY = -100,
                   .msgI18n_params = {{"TEAM", OthersText(team->AsText())}}};
  constexpr float kTimeToRead = 4;
  // Whoever looks at the teams sees them change, and is told at once.
  Foreground::WhenFree([=] { UIUtils::ShowTipPopup(tip, kTimeToRead); },
                       Social::UISocial::Instance() ? Foreground::Loading : Foreground::All);
}

void GameSocketManager::OnMemberOnline(const Json& data) {
  const Json *more = data.Find("data"), *change = more ? more->Find("user_change") : nullptr;
  if (!IsSuccess(data) || !change || !APITeamManager::myTeamData) return;
  // A reference, so the changes below go straight into the team's data and not into a copy.
  auto& members = APITeamManager::myTeamData->member_info;
  const Json *id = change->Find("id"), *isOnline = change->Find("is_online"),
             *last = change->Find("last_online");
  // Without an id 0 is looked for, and if no member has that number the news is ignored.
  auto member =
      std::ranges::find(members, id ? ClampToInt(id->AsInt()) : 0, &Social::TeamMemberData::player_id);
  if (member == members.end()) return;
  // Each field is optional, and one that is missing leaves the member's old value in place.
  if (isOnline) member->is_online = ClampToInt(isOnline->AsInt());
  if (last) member->last_online = last->AsText();
  EventManager::Fire(Social::OnTeamMemberOnlineChangeEvent{});
}

// --- what the player does there

// Whoever types goes on typing meanwhile.
static void Say(const Json::Map& what, const Action<>& onFailed, bool showIndicator) {
  int team = MyTeamId();
  if (team == 0) return;
  APIHandler::Instance().Send(APIChatSendMessage(team, what),
                              [=](const APIResultBase& reply) {
                                if (!reply.IsSucessRequest()) onFailed();
                              },
                              {.onFailed =
                                   [=](int64_t code, const std::string& msg) {
                                     Complain("send")(code, msg);
                                     onFailed();
                                   },
                               .showIndicator = showIndicator});
}

void GameSocketManager::EmitSendNewMsg(const std::string& text, Action<> onFailed) {
  Say({{"request_type", static_cast<int>(ChatKind::Text)}, {"msg", text}}, onFailed, false);
}
void GameSocketManager::EmitSendSticker(int category, int sticker, Action<> onFailed) {
  Say({{"request_type", static_cast<int>(ChatKind::Sticker)},
       {"sticker_cate", category},
       {"sticker_id", sticker}},
      onFailed, true);
}
// It travels as a text, with a category that marks it as ready-made. Track relies on that mark to
// tell it from typed words.
void GameSocketManager::EmitSendReadyMade(int id, const std::string& text, Action<> onFailed) {
  Say({{"request_type", static_cast<int>(ChatKind::Text)},
       {"msg", text},
       {"sticker_cate", ChatManager::CHAT_DEFAULT_STICKER_EXAMPLE_MSG},
       {"sticker_id", id}},
      onFailed, true);
}

void GameSocketManager::EmitSendAskHeart(Action<> onSent) {
  int team = MyTeamId();
  if (team == 0) return;
  auto onReply = [=, this](const APIResultBase& reply) {
    // Asked for after a refusal too, so that the screens get the server's present waiting time
    // either way.
    EmitChatRequestTime();
    if (reply.IsSucessRequest()) onSent();
  };
  auto onFailed = [=, this](int64_t code, const std::string& msg) {
    Complain("ask heart")(code, msg);
    Failure::NoteHandled();
    // Only the answer may have been lost: then it is too early to ask again.
    EmitChatRequestTime(
        [=, cause = Failure::lastCause](bool canAsk) { canAsk ? Failure::End(cause, {}) : onSent(); });
  };
  APIHandler::Instance().Send(APIAskHeart(team), {this, onReply},
                              {.onFailed = {this, onFailed}, .showIndicator = true});
}

void GameSocketManager::EmitChatRequestTime(Action<bool> onKnown) {
  int team = MyTeamId();
  if (team == 0) return;
  auto onReply = [=](const APIChatRequestTime::Result& reply) {
    // When the time cannot be learned the player may ask, and the server decides.
    if (!reply.IsSucessRequest() || !reply.payload) return onKnown(true);
    // A missing or unreadable time becomes the default DateTime, so an empty heartTime lets the
    // player ask now.
    auto time = [](const std::string& text) { return DateTime::Parse(text).value_or(DateTime()); };
    DateTime heart = time(reply.payload->heartTime), now = time(reply.payload->serverTime);
    EventManager::Fire(ChatGetTimeEvent{heart, time(reply.payload->boostCardTime), now});
    // Both times are the server's, so the device's clock plays no part. With heartTime at 12:00
    // and the server at 11:50 the difference is 600 and the answer is no; at 12:05 it is -300 and
    // the answer is yes.
    onKnown(heart.SecondsSince(now) <= 0);
  };
  auto onFailed = [=](int64_t code, const std::string& msg) {
    Complain("request time")(code, msg);
    onKnown(true);
  };
  APIHandler::Instance().Send(APIChatRequestTime(team), {this, onReply}, {.onFailed = onFailed});
}

bool GameSocketManager::EmitAccceptHeart(int requestId) {
  int team = MyTeamId();
  // insert reports false for a number that is already in the set, which stops a second tap while
  // the first is under way. The team is tested first, so that no number is left behind without a
  // request.
  if (team == 0 || !helping_.insert(requestId).second) return false;
  // Entered before sending, because the changed request may come over the socket sooner than the
  // reply, and PayForHelp needs the claim by then.
  kHelpSent.Add(requestId);
  APIHandler::Instance().Send(APIAcceptHeart(team, requestId),
                              {this,
                               [this, requestId](const APIAcceptHeart::Result& reply) {
                                 helping_.erase(requestId);
                                 if (reply.IsSucessRequest())
                                   PayForHelp(requestId);
                                 else if (reply.payload)
                                   reply.payload->msg_error = 1;
                                 // The payload may be null here, so listeners have to test it.
                                 // After a refusal its msg_error is 1.
                                 EventManager::Fire(ChatAcceptItemEvent{reply.payload});
                               }},
                              {.onFailed = {this,
                                            [this, requestId](int64_t code, const std::string& msg) {
                                              // The player may try again. The claim in kHelpSent
                                              // is left alone: if the help did arrive, CheckHelp
                                              // can still pay for it when the request is next
                                              // seen.
                                              helping_.erase(requestId);
                                              Complain("accept heart")(code, msg);
                                            }},
                               .showIndicator = true});
  // True means that the help was sent, not that the server has accepted it.
  return true;
}

void GameSocketManager::EmitGetGiftCode() {
  if (gameSocket_) gameSocket_->Emit("chat_get_free_giftcode");
}

// --- what the player has read

void GameSocketManager::SetLastMsgSend(int id) { DataUtils::SetInt(kLastMsg, id); }
void GameSocketManager::SetLastMsgRead(int id) { DataUtils::SetInt(kLastMsgRead, id); }
int GameSocketManager::GetLastMsgSend() { return DataUtils::GetInt(kLastMsg); }
int GameSocketManager::GetLastMsgRead() { return DataUtils::GetInt(kLastMsgRead); }
void GameSocketManager::ResetChat() {
  SetLastMsgSend(0);
  SetLastMsgRead(0);
}
// Compared for difference, not for size, because a change to an older request moves the mark back.
// With 50 read and request 40 changed, 40 and 50 differ and there is news.
bool GameSocketManager::HasNewMsg() { return GetLastMsgSend() != GetLastMsgRead(); }

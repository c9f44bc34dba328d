#pragma once

#include <set>
#include <string>

#include "engine/object/Singleton.h"
#include "game/core/events/ServerEvents.h"
#include "game/core/events/TeamEvents.h"
#include "game/social/chat/MsgChatData.h"

class SocketBase;
class SocketIo;

// The lasting connection to the game server, and the team's chat that comes over it. Texts and requests are
// sent as ordinary requests and come back to all members, the sender included, as events (ChatEvents.h).
// It is opened after each login with that login's token, and finds its way back by itself.
class GameSocketManager : public SingletonPersistent<GameSocketManager> {
 public:
  int currentRoomId = 0;           // the team whose chat is joined, or 0
  bool isConnectedSocket = false;  // and the server knows who this is

  void OnCreate() override;
  void OnDestroy() override;

  void Init();  // nothing if it is connected as the present player
  void CloseSocket();
  void Emit(const SocketBase& event);  // for features with events of their own
  static Json GetTopicInfo();          // by which a server would choose the room of the player's country

  // --- what the player does in the chat of the team; nothing without a team
  void EmitSendNewMsg(const std::string& text, Action<> onFailed = {});
  void EmitSendSticker(int category, int sticker, Action<> onFailed = {});
  void EmitSendReadyMade(int id, const std::string& text, Action<> onFailed = {});
  void EmitSendAskHeart(Action<> onSent = {});
  // When lives may be asked for again; true for now, or if it cannot be known.
  void EmitChatRequestTime(Action<bool> onKnown = {});
  // Helps a teammate, and pays for it. False if that is being done already.
  bool EmitAccceptHeart(int requestId);
  void EmitGetCurrentMsg(Action<bool> onEnd = {}, bool showIndicator = false);  // false: they didn't come
  void EmitGetGiftCode();

  // --- what the player has read: the number of the newest message, and of the newest that was shown
  static void SetLastMsgSend(int messageId);
  static void SetLastMsgRead(int messageId);
  static int GetLastMsgSend();
  static int GetLastMsgRead();
  static void ResetChat();
  static bool HasNewMsg();

 private:
  void OnConnect(const Json&);
  void OnIdentified(const Json& data);
  void OnLostConnection(const Json&) { isConnectedSocket = false; }
  void OnJoinRequestAccepted(const Json& data);
  void OnTeamNews(const Json& data);
  void OnNewMessage(const Json& data);
  void OnChangedRequest(const Json& data);
  void OnWithdrawnRequests(const Json& data);
  void OnMemberOnline(const Json& data);

  void DisconnectSocket();
  void EmitChatJoinTopic();
  void CallLeftTopic();
  void LeaveOldTopic();
  void ForgetTeam();
  void CatchUp();
  bool IsOfMyTeam(const MsgChatData& message) const;

  void OnLogin(ServerLoginEvent event);
  void OnLogout(ServerLogoutEvent);
  void OnChooseData(ServerChooseDataEvent) { Init(); }
  void OnChooseDataPopup(ServerChooseDataPopupEvent) { DisconnectSocket(); }
  void OnMyTeam(Social::OnGetMyTeamEvent event);
  void OnLeftTeam(Social::OnLeaveTeamEvent event);
  void OnPause(bool isPaused);

  Ref<SocketIo> gameSocket_;
  std::string token_;           // of the login that the connection belongs to
  bool wasIdentified_ = false;  // over this connection, before it broke
  std::set<int> helping_;       // requests whose help is under way
};

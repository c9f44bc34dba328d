#pragma once

#include <map>
#include <set>

#include "engine/canvas/InputField.h"
#include "engine/canvas/ListView.h"
#include "engine/object/Singleton.h"
#include "game/core/events/ChatEvents.h"
#include "game/core/events/ServerEvents.h"
#include "game/core/events/TeamEvents.h"
#include "game/data/OfPlayer.h"
#include "game/social/chat/MsgChatData.h"
#include "game/social/chat/UIChatSticker.h"
#include "game/social/emblem/TeamBadgeItem.h"
#include "game/ui/widgets/FetchPanel.h"

// The chat of the player's team, as a tab of the team hub or as a popup of its own: everything that was said,
// and the ways to say something.
class UIChat : public SingletonOnce<UIChat> {
 public:
  static constexpr int kLongestText = 299;       // UTF-16 units, as the server counts them
  static constexpr size_t kMostMessages = 1000;  // kept at a time; the oldest go first

  Ref<Social::TeamBadgeItem> teamBadgeItem;
  Ref<Text> txtTeamName;
  Ref<Button> btnEditTeam;
  Ref<ListView> scrollView;
  Ref<Node> emptyPanel;
  Ref<FetchPanel> fetchPanel;
  Ref<Button> btnNewMsgArrow;
  Ref<InputField> inputChat;
  Ref<Button> btnChat, btnSticker, btnAskHeart;
  Ref<Node> btnChatDis, btnAskHeartDis;
  Ref<Text> txtChatBlock, txtAskHeartTimer;
  Ref<Node> msgLongParent;  // where it is said that a text is too long
  Ref<UIChatSticker> stickerPanel;

  std::vector<MsgChatPtr> listCurrentChat;  // the newest last

  void OnCreate() override;
  void OnEnable() override;

  void SendSticker(int category, int sticker);
  void SendReadyMade(int id, const std::string& text);

  // Translations outlive the messages, which come anew after a broken connection.
  void AddToDictTranslatedMsg(int requestId, const std::string& text) { dictTranslateMsg_[requestId] = text; }
  std::string GetTranslatedMsg(int requestId) const;
  void UpdateItem(const MsgChatData& message);

  FIELDS(UIChat, teamBadgeItem, txtTeamName, btnEditTeam, scrollView, emptyPanel, fetchPanel, btnNewMsgArrow,
         inputChat, btnChat, btnSticker, btnAskHeart, btnChatDis, btnAskHeartDis, txtChatBlock,
         txtAskHeartTimer, msgLongParent, stickerPanel)

 private:
  void OnCurrentMessages(ChatGetCurrentMsgEvent event);
  void OnNewMessage(ChatNewMsgEvent event);
  void OnWithdrawn(ChatHasRequestRemoveEvent event);
  void OnHelped(ChatAcceptItemEvent event);
  void OnHeartTime(ChatGetTimeEvent event);
  void OnMyTeam(Social::OnGetMyTeamEvent event);
  void OnEditedTeam(Social::OnEditTeamEvent event);
  void OnLogout(ServerLogoutEvent) { Forget(); }

  void FetchMessages();
  void ShowTeam();
  void ShowList(bool toNewest);
  void ShowRowsInTurn();
  void FollowMember(const MsgChatData& message);
  void DropOldest();
  void MarkRead();
  void Forget();
  int Find(const MsgChatData& message) const;
  Node* MakeRow(int index);

  void CheckBlocks();
  void OnTick();
  void OnTyped(std::string text);
  void OnClickSend();
  void Submit(const std::string& text);
  // For when a message was perhaps not sent: only the answer may have been lost.
  Action<> Doubt(MsgChatData message) const;
  void SettleDoubts();
  bool IsHeard(const MsgChatData& sent);
  void OnNotSent(const std::vector<MsgChatPtr>& unsent);
  bool CanSpeak(Node& at);  // has a name and a connection; else it is asked for
  void OnClickAskHeart();
  void OnClickEditTeam();

  static inline DateTime timeBlockChat;  // when the next text may be sent; outlives the screen
  OF_PLAYER(timeBlockChat);
  // What the team has perhaps not heard. It stands below the others until that is known, and outlives the
  // screen.
  static inline std::vector<MsgChatPtr> inDoubt;
  // What was heard, and ended a doubt: the same may have been said twice.
  static inline std::set<int> settled;
  OF_PLAYER(inDoubt, settled);
  DateTime timeAskHeart_;
  std::string topic_;  // the team whose messages these are
  std::map<int, std::string> dictTranslateMsg_;
  Tween ticking_, looking_;
  double filteredAt_ = 0;
};

/*
 * Runs the team's chat box: it keeps the messages of one team, shows them as rows and sends what
 * the player says. Messages arrive as events and change listCurrentChat; ShowList then gives the
 * scroll view the new count, and MakeRow builds the rows it asks for. A message whose sending had
 * no certain outcome waits in inDoubt, shown after the heard ones, until a fetched list settles
 * whether it arrived. topic_ holds the id of the team that the list belongs to, and inDoubt is
 * shared beyond one box, so it survives closing the chat.
 */
#include "game/social/chat/UIChat.h"

#include <algorithm>

#include "engine/time/Time.h"
#include "game/core/EventManager.h"
#include "game/core/TimeUtils.h"
#include "game/core/text/I18nExtension.h"
#include "game/core/text/WordFilterManager.h"
#include "game/data/DataLoginUtils.h"
#include "game/data/GameUtils.h"
#include "game/goals/daily_quests/DailyQuestManager.h"
#include "game/server/settings/UIUserProfile.h"
#include "game/social/APITeamManager.h"
#include "game/social/ChatManager.h"
#include "game/social/OthersText.h"
#include "game/social/SocialManager.h"
#include "game/social/UserResourceManager.h"
#include "game/social/chat/GameSocketManager.h"
#include "game/social/chat/MsgItems.h"
#include "game/social/team/TeamScreens.h"
#include "game/ui/UIUtils.h"
#include "game/ui/messages/Failure.h"
#include "game/ui/messages/TipPopupData.h"
#include "game/ui/messages/TipText.h"

COMPONENT(UIChat);

using Social::APITeamManager;
using Social::SocialManager;

void UIChat::OnCreate() {
  SingletonOnce::OnCreate();
  EventManager::Subscribe(this, &UIChat::OnCurrentMessages);
  EventManager::Subscribe(this, &UIChat::OnHeartTime);
  EventManager::Subscribe(this, &UIChat::OnNewMessage);
  EventManager::Subscribe(this, &UIChat::OnHelped);
  EventManager::Subscribe(this, &UIChat::OnWithdrawn);
  EventManager::Subscribe(this, &UIChat::OnMyTeam);
  EventManager::Subscribe(this, &UIChat::OnEditedTeam);
  EventManager::Subscribe(this, &UIChat::OnLogout);
  btnChat->AddListener({this, &UIChat::OnClickSend});
  btnSticker->AddListener({this, [this] {
                             if (CanSpeak(btnSticker->node())) stickerPanel->Init();
                           }});
  btnAskHeart->AddListener({this, &UIChat::OnClickAskHeart});
  btnNewMsgArrow->AddListener({this, [this] { ShowList(true); }});
  btnEditTeam->AddListener({this, &UIChat::OnClickEditTeam});
  inputChat->onSubmit.Add({this, [this](const std::string&) { OnClickSend(); }});
  inputChat->onChange.Add({this, &UIChat::OnTyped});
  auto hideArrow = [this] { btnNewMsgArrow->node().SetActive(false); };
  scrollView->onBeginDrag.Add({this, hideArrow});
  // The end of a drag hides the arrow once more, as a message that came during the drag may have
  // shown it.
  scrollView->onEndDrag.Add({this, hideArrow});
  stickerPanel->Close();
  emptyPanel->SetActive(false);
  hideArrow();
  CheckBlocks();
  ShowTeam();
  // Once the box itself is drawn, which is enough for its first frame.
  Tween::Delay(this, 0.01f, {this, &UIChat::FetchMessages}).UseRealTime();
}

void UIChat::FetchMessages() {
  if (!SocialManager::IsJoinTeam()) return;
  // Set before asking, so that OnCurrentMessages can compare the name of the answer with it, and
  // so that ShowList may show the empty panel.
  topic_ = std::to_string(APITeamManager::myTeamData->team_info.team_id);
  // The retry panel appears only if there is nothing to show; messages already on screen stay.
  // Doubts are settled after either outcome, since they may date from an earlier opening of the
  // box.
  Action<bool> onEnd{this, [this](bool hasCome) {
                       if (!hasCome && listCurrentChat.empty())
                         fetchPanel->Show({this, &UIChat::FetchMessages});
                       SettleDoubts();
                     }};
  GameSocketManager::Instance().EmitGetCurrentMsg(onEnd, true);
  GameSocketManager::Instance().EmitChatRequestTime();
}

// What came while another tab was open has been seen now.
void UIChat::OnEnable() { MarkRead(); }

// --- the team

void UIChat::ShowTeam() {
  const auto& team = APITeamManager::myTeamData;
  teamBadgeItem->node().SetActive(team != nullptr);
  txtTeamName->node().SetActive(team != nullptr);
  btnEditTeam->node().SetActive(team != nullptr);
  if (!team) return;
  teamBadgeItem->SetTeamBadge(team->team_info);
  txtTeamName->SetText(OthersText(team->team_info.name));
}

void UIChat::OnMyTeam(Social::OnGetMyTeamEvent event) {
  if (!event.isSuccess) return;
  ShowTeam();
  std::string topic = std::to_string(APITeamManager::myTeamData->team_info.team_id);
  // News of the same team only refreshes the header. For another team the old messages go first,
  // and topic_ is set after Forget because Forget clears it.
  if (topic == topic_) return;
  Forget();
  topic_ = topic;
  GameSocketManager::Instance().EmitGetCurrentMsg();
  GameSocketManager::Instance().EmitChatRequestTime();
}

void UIChat::OnEditedTeam(Social::OnEditTeamEvent event) {
  // The edited data is not taken from the event; the team is fetched again and OnMyTeam shows it.
  if (event.isSuccess) APITeamManager::GetMyTeam();
}

void UIChat::OnClickEditTeam() {
  const auto& team = APITeamManager::myTeamData;
  // Without a team there is no member to look at, and the click opens the team screen, as it does
  // for everybody but the owner.
  const Social::TeamMemberData* me = team ? SocialManager::GetMeData(team->member_info) : nullptr;
  me && me->role == Social::TeamMemberRole::OWNER ? Social::TeamScreens::EditMyTeam()
                                                  : Social::TeamScreens::OpenMyTeam();
}

// --- messages

void UIChat::Forget() {
  // With the topic empty, ShowList drops the doubts of the old team and keeps the empty panel
  // hidden until the next team is known.
  topic_.clear();
  dictTranslateMsg_.clear();
  listCurrentChat.clear();
  ShowList(false);
}

void UIChat::ShowList(bool toNewest) {
  // Runs before the count is taken, which includes the doubts. One is dropped when it belongs to
  // another team or has turned up among the heard messages, where it would otherwise be shown
  // twice.
  std::erase_if(inDoubt, [this](const MsgChatPtr& message) {
    return message->topic_name != topic_ || IsHeard(*message);
  });
  int count = static_cast<int>(listCurrentChat.size() + inDoubt.size());
  emptyPanel->SetActive(count == 0 && !topic_.empty());
  fetchPanel->Hide();
  // The maker of rows is handed over once; later calls only change the count.
  if (scrollView->IsInit()) {
    scrollView->SetItemCount(count, false);
  } else {
    scrollView->Init(count, this, &UIChat::MakeRow);
  }
  if (!toNewest) return;
  scrollView->MoveToIndex(count);
  btnNewMsgArrow->node().SetActive(false);
}

// The newest row first, and one in each frame: its words and pictures are drawn for the first time, while the
// box is still opening.
void UIChat::ShowRowsInTurn() {
  constexpr float kFrame = 1 / 60.f;
  float wait = 0;
  // Goes from the newest row back until ShownRow gives null. The waits add up: the newest appears
  // after 1/60 of a second, the next after 2/60.
  for (int index = scrollView->ItemCount() - 1; Node* row = scrollView->ShownRow(index); --index) {
    row->SetActive(false);
    Tween::Delay(this, wait += kFrame, [this, index] {
      // Looked up again by index, because the row may have been replaced or removed during the
      // wait.
      if (Node* shown = scrollView->ShownRow(index)) shown->SetActive(true);
    }).UseRealTime();
  }
}

Node* UIChat::MakeRow(int index) {
  // Heard messages come first, then the doubts. With 3 heard and 2 in doubt, index 2 is the last
  // heard one, index 3 the first in doubt, and 5 gives null.
  size_t place = static_cast<size_t>(index), heard = listCurrentChat.size();
  if (index < 0 || place >= heard + inDoubt.size()) return nullptr;
  const MsgChatPtr& message = place < heard ? listCurrentChat[place] : inDoubt[place - heard];
  auto* item = scrollView->NewRow<MsgBaseItem>(MsgBaseItem::TemplateOf(*message));
  if (!item) return nullptr;
  item->Init(message);
  return &item->node();
}

int UIChat::Find(const MsgChatData& message) const {
  auto found = std::ranges::find_if(listCurrentChat, [&](const auto& one) { return one->IsSameAs(message); });
  return found == listCurrentChat.end() ? -1 : static_cast<int>(found - listCurrentChat.begin());
}

void UIChat::UpdateItem(const MsgChatData& message) {
  if (int index = Find(message); index >= 0) scrollView->Refresh(index);
}

std::string UIChat::GetTranslatedMsg(int requestId) const {
  auto found = dictTranslateMsg_.find(requestId);
  return found == dictTranslateMsg_.end() ? "" : found->second;
}

void UIChat::MarkRead() {
  // back() needs a message, and a box that is not active must not mark anything as read; OnEnable
  // catches up on that.
  if (listCurrentChat.empty() || !node().IsActive()) return;
  GameSocketManager::SetLastMsgSend(listCurrentChat.back()->request_id);
  GameSocketManager::SetLastMsgRead(listCurrentChat.back()->request_id);
  EventManager::Fire(ChatNewMsgReadEvent{listCurrentChat.back(), ""});
}

void UIChat::OnCurrentMessages(ChatGetCurrentMsgEvent event) {
  // What has come over the socket since the server made this list is not in it.
  if (event.name == topic_ && !listCurrentChat.empty()) {
    // The newest id the server listed, or 0 for an empty list, which keeps whatever is held. If
    // the server's list ends at 40 and 39, 40 and 41 are held, only 41 is appended. This relies on
    // the newest message being last.
    int last = event.data.empty() ? 0 : event.data.back()->request_id;
    for (const MsgChatPtr& message : listCurrentChat)
      if (message->request_id > last) event.data.push_back(message);
  }
  // Must be worked out before the next two lines overwrite what it compares.
  bool isFirst = listCurrentChat.empty() || event.name != topic_;
  topic_ = event.name;
  listCurrentChat = std::move(event.data);
  DropOldest();
  MarkRead();
  std::vector<int> senders;
  for (const MsgChatPtr& message : listCurrentChat) senders.push_back(message->user_id);
  UserResourceManager::FetchListMemberIds(senders);
  // A first list opens at its newest message; a later one moves there only if the player was
  // already at the end.
  ShowList(isFirst || scrollView->IsAtEnd());
  if (isFirst) ShowRowsInTurn();
}

void UIChat::DropOldest() {
  if (listCurrentChat.size() <= kMostMessages) return;
  // The oldest are at the front: with 3 above the limit, the first 3 are erased.
  auto tooMany = static_cast<std::ptrdiff_t>(listCurrentChat.size() - kMostMessages);
  listCurrentChat.erase(listCurrentChat.begin(), listCurrentChat.begin() + tooMany);
}

void UIChat::OnNewMessage(ChatNewMsgEvent event) {
  if (!event.data) return;
  const MsgChatData& message = *event.data;
  // Asked before the list grows, while its end is still the one the player was looking at.
  bool wasAtEnd = scrollView->IsAtEnd();
  int place = Find(message);
  // A message that is already listed is replaced in its place, so a request with a new help count
  // does not appear as a second row.
  if (place >= 0) {
    listCurrentChat[static_cast<size_t>(place)] = event.data;
  } else {
    listCurrentChat.push_back(event.data);
    DropOldest();
  }
  MarkRead();
  // The pause starts when the player's own text comes back as a message, not at the click.
  // Stickers and requests do not start it.
  if (message.IsMine() && message.Kind() == ChatKind::Text) {
    int pause = TableChat::Get().time_block_chat;
    timeBlockChat = TimeUtils::GetStableServerTime().AddSeconds(pause);
    CheckBlocks();
  }
  FollowMember(message);
  // Whoever reads the newest goes on doing so; whoever reads older ones is not torn away.
  bool isNew = place < 0;
  ShowList(isNew && (message.IsMine() || wasAtEnd));
  if (isNew && !message.IsMine() && !wasAtEnd && node().IsActive()) btnNewMsgArrow->node().SetActive(true);
}

// The team itself has changed.
void UIChat::FollowMember(const MsgChatData& message) {
  switch (message.Kind()) {
    case ChatKind::Left:
    case ChatKind::Joined:
      // The player's own coming or going is not announced from here.
      if (!message.IsMine()) SocialManager::FireEventOnTeamMemberChanged(true);
      break;
    case ChatKind::NewRole:
      SocialManager::OnTeamMemberChangeRole(true);
      break;
    case ChatKind::SentHeart:
      SocialManager::OnTeamMemberSendHeart(true);
      break;
    case ChatKind::LeagueResult:
      APITeamManager::GetMyTeam();
      break;
    default:
      break;
  }
}

void UIChat::OnWithdrawn(ChatHasRequestRemoveEvent event) {
  if (event.listRemoveIds.empty() || listCurrentChat.empty()) return;
  // Searches anew for each id, since erasing invalidates iterators into the vector. Ids that are
  // not in the list are skipped, and the rows are updated once at the end.
  for (int id : event.listRemoveIds) {
    auto found =
        std::ranges::find_if(listCurrentChat, [=](const auto& one) { return one->request_id == id; });
    if (found != listCurrentChat.end()) listCurrentChat.erase(found);
  }
  ShowList(false);
}

void UIChat::OnHelped(ChatAcceptItemEvent event) {
  if (!event.data) return;
  // A refused help shows the server's text and returns before PlayAnim, which for a card would
  // take one from the player.
  if (event.data->msg_error == 1)
    return UIUtils::ShowTipPopup({.message = event.data->msg, .positionY = -100}, 1.5f);
  // Find gives -1 for a message that is not listed, and a row that is out of view is null too; in
  // both cases nothing is played.
  Node* row = scrollView->ShownRow(Find(*event.data));
  if (auto* item = row ? row->GetComponent<MsgBaseItem>() : nullptr) item->PlayAnim();
}

// --- when something may be said again

void UIChat::OnHeartTime(ChatGetTimeEvent event) {
  // Replaces the short provisional wait that OnClickAskHeart sets.
  timeAskHeart_ = event.timeAskHeart;
  CheckBlocks();
}

void UIChat::CheckBlocks() {
  // Ends the old timer so that only one ticks, once a second in real time. OnTick comes last on
  // purpose: it sets the buttons at once, and it can kill the new timer straight away when nothing
  // is blocked.
  ticking_.Kill();
  ticking_ = Tween::Delay(this, 1).SetLoops(-1).UseRealTime().OnLoop({this, &UIChat::OnTick});
  OnTick();
}

void UIChat::OnTick() {
  DateTime now = TimeUtils::GetStableServerTime();
  // Seconds left until each may be used again, 0 or less once the time has passed. At 10 the
  // disabled button shows "10s"; below 1 the usual one returns.
  int forText = timeBlockChat.SecondsSince(now), forHeart = timeAskHeart_.SecondsSince(now);
  btnChat->node().SetActive(forText < 1);
  btnChatDis->SetActive(forText >= 1);
  btnAskHeart->node().SetActive(forHeart < 1);
  btnAskHeartDis->SetActive(forHeart >= 1);
  if (forText >= 1)
    I18nExtension::SetTextI18n(txtChatBlock.Get(), "Social/chat_block_text",
                               {{"TIME", std::to_string(forText) + "s"}});
  if (forHeart >= 1)
    I18nExtension::SetTextI18n(txtAskHeartTimer.Get(), "Social/time_ask_heart",
                               {{"TIME", GameUtils::GetTimeStringFormat(forHeart)}});
  // Stops only when both waits are over. Whoever sets a new wait must call CheckBlocks to start
  // the ticking again.
  if (forText < 1 && forHeart < 1) ticking_.Kill();
}

// --- saying something

bool UIChat::CanSpeak(Node& at) {
  if (!GameUtils::HasInternet()) {
    TipText::Create(&at, TipDirection::Up, "no_internet");
    return false;
  }
  return !UIUserProfile::AskForName();
}

// Bad words are covered while the player still types, a word at a time.
void UIChat::OnTyped(std::string text) {
  constexpr double kFilterInterval = 1.5;
  // A trailing space means that the last word is complete. The whole text is filtered each time,
  // so a word skipped within the 1.5 seconds is covered at a later space.
  if (!text.ends_with(' ') || Time::RealNow() - filteredAt_ < kFilterInterval) return;
  // Set before SetText, so that a change reported by that call would end at the interval check.
  filteredAt_ = Time::RealNow();
  std::string clean = WordFilterManager::Replace(text);
  if (clean != text) inputChat->SetText(clean);
}

void UIChat::OnClickSend() {
  // Submitting from the input field comes here as well, so the button's state is checked to keep
  // the pause in force there too.
  if (btnChat->node().IsActive() && CanSpeak(btnChat->node())) Submit(inputChat->GetText());
}

void UIChat::Submit(const std::string& typed) {
  std::string text = OthersText(typed);  // what they could not see is not sent
  if (text.find_first_not_of(' ') == text.npos) {
    // Typed blanks are dropped without a word; the tip appears only when something was typed and
    // nothing of it would be visible to others.
    if (typed.find_first_not_of(' ') != typed.npos)
      TipText::Create(msgLongParent.Get(), TipDirection::Up, "Social/chat_not_shown");
    inputChat->SetText("");
    return inputChat->Activate();
  }
  // Measures the text as it would be sent. One that is too long stays in the field, where the
  // player can shorten it.
  if (InputField::LengthOf(text) > kLongestText)
    return TipText::Create(msgLongParent.Get(), TipDirection::Up, "Social/TipText_Chat_Msg_Long");
  // The field is emptied before the outcome is known; the copy inside Doubt lets OnNotSent put the
  // text back.
  inputChat->SetText("");
  GameSocketManager::Instance().EmitSendNewMsg(text, Doubt({.msg = text}));
}

// Copies what is being sent and returns the action for a sending that fails; until that runs,
// nothing is in doubt. The action does not hold the box, which may be closed by then, but looks up
// the current instance.
Action<> UIChat::Doubt(MsgChatData message) const {
  message.isInDoubt = true;
  message.user_id = DataLoginUtils::SyncUserId();
  message.topic_name = topic_;
  // Of the newest before it.
  message.request_id =
      listCurrentChat.empty() ? GameSocketManager::GetLastMsgSend() : listCurrentChat.back()->request_id;
  return [sent = std::make_shared<MsgChatData>(std::move(message))] {
    Failure::NoteHandled();
    if (sent->IsMine()) inDoubt.push_back(sent);  // else somebody else plays here by now
    if (!Instance()) return;                      // the chat looks when it is opened again
    Instance()->ShowList(Instance()->scrollView->IsAtEnd());
    Instance()->SettleDoubts();
  };
}

// Looks for a later message of the player with the same kind, sticker and visible text. Each heard
// id can settle one doubt only: if "hi" was sent twice after id 50 and the list holds just 51, the
// first doubt takes 51 and the second stays. As it records that id, a call is not a mere question.
bool UIChat::IsHeard(const MsgChatData& sent) {
  auto heard = std::ranges::find_if(listCurrentChat, [&](const MsgChatPtr& message) {
    return message->IsMine() && message->request_id > sent.request_id &&
           !settled.contains(message->request_id) && message->Kind() == sent.Kind() &&
           message->sticker_cate == sent.sticker_cate && message->sticker_id == sent.sticker_id &&
           OthersText(message->msg) == OthersText(sent.msg);
  });
  return heard != listCurrentChat.end() && settled.insert((*heard)->request_id).second;
}

// As often as it takes until the team's messages come.
void UIChat::SettleDoubts() {
  // Cancels a waiting retry, so that a call from elsewhere does not lead to two of them.
  looking_.Kill();
  if (inDoubt.empty()) return;
  // Keeps a copy of the doubts at the time of asking. One that is added later is not judged by
  // this answer.
  auto onEnd = [this, asked = inDoubt](bool hasCome) {
    constexpr float kPause = 4;
    if (!hasCome) {
      looking_.Kill();
      looking_ = Tween::Delay(this, kPause, {this, &UIChat::SettleDoubts}).UseRealTime();
      return;
    }
    std::vector<MsgChatPtr> unsent;
    // Relies on the fetched list having passed through ShowList already, which takes out what was
    // heard. Whatever is still in inDoubt therefore did not arrive.
    for (const MsgChatPtr& message : asked)
      if (std::erase(inDoubt, message)) unsent.push_back(message);
    if (!unsent.empty()) OnNotSent(unsent);
    ShowList(false);
  };
  GameSocketManager::Instance().EmitGetCurrentMsg({this, onEnd});
}

void UIChat::OnNotSent(const std::vector<MsgChatPtr>& unsent) {
  std::string typed;  // nothing of it is lost
  // Unsent texts go in front of what is in the field now: "hello" and a half-typed "wor" become
  // "hello wor". Messages with a sticker category are left out, as they were not typed.
  for (const MsgChatPtr& message : unsent)
    if (message->sticker_cate == 0) typed += message->msg + " ";
  typed += inputChat->GetText();
  // Removes the separator that is left over when the field was empty.
  if (typed.ends_with(' ')) typed.pop_back();
  inputChat->SetText(typed);
  SocialManager::ShowErrorNotice("Social/chat_not_sent");
}

void UIChat::SendSticker(int category, int sticker) {
  stickerPanel->Close();
  // The doubt carries the kind, category and id, because IsHeard has to recognise the sticker by
  // them.
  GameSocketManager::Instance().EmitSendSticker(category, sticker,
                                                Doubt({.request_type = static_cast<int>(ChatKind::Sticker),
                                                       .sticker_cate = category,
                                                       .sticker_id = sticker}));
}

void UIChat::SendReadyMade(int id, const std::string& text) {
  stickerPanel->Close();
  // A ready-made text obeys the same pause as a typed one; during it, the tip points at the
  // disabled button.
  if (btnChat->node().IsActive())
    return GameSocketManager::Instance().EmitSendReadyMade(
        id, text,
        Doubt(
            {.msg = text, .sticker_cate = ChatManager::CHAT_DEFAULT_STICKER_EXAMPLE_MSG, .sticker_id = id}));
  TipText::Create(btnChatDis.Get(), TipDirection::Up, "Social/chat_wait");
}

void UIChat::OnClickAskHeart() {
  if (!CanSpeak(btnAskHeart->node())) return;
  constexpr int kAnswerTime = 3;  // a second tap before the server has said when to ask again is none
  timeAskHeart_ = TimeUtils::GetStableServerTime().AddSeconds(kAnswerTime);
  CheckBlocks();
  // The quest's counter is handed over instead of being called here, so the tap itself does not
  // count.
  GameSocketManager::Instance().EmitSendAskHeart(&DailyQuestManager::CountChatAskHeart);
}

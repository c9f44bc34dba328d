#pragma once

#include "engine/canvas/Button.h"
#include "game/social/PersonRow.h"
#include "game/social/chat/MsgChatData.h"

// A message in the list of the chat: who sent it, and when. Each kind of message has an item of its own, and
// most have a second template for what others sent, whose name ends with "_guest".
class MsgBaseItem : public PersonRow {
 public:
  OptionalRef<Text> txtTime;

  virtual void Init(const MsgChatPtr& message);
  virtual void PlayAnim() {}  // the player has helped with what it asks for
  const MsgChatPtr& message() const { return msgChatData; }

  // The template for a message.
  static std::string TemplateOf(const MsgChatData& message);

  FIELDS(MsgBaseItem, txtTime)

 protected:
  void OnProfile() override;
  MsgChatPtr msgChatData;
};

// A text, in a bubble of its size.
class MsgChatItem : public MsgBaseItem {
 public:
  static constexpr float PADDING_BUBBLE = 50, PADDING_ROOT = 80, MIN_BUBBLE_SIZE = 108;
  float minRoot = 120;

  Ref<Text> txtContent;
  Ref<Node> imgBubble;

  void Init(const MsgChatPtr& message) override;

  FIELDS(MsgChatItem, minRoot, txtContent, imgBubble)

 protected:
  virtual std::string Content() const;
  void ResizeFitContent();
};

// What others wrote can be translated, and back.
class MsgChatItemGuest : public MsgChatItem {
 public:
  Ref<Button> btnTranslate;

  void OnCreate() override;

  FIELDS(MsgChatItemGuest, btnTranslate)

 protected:
  std::string Content() const override;

 private:
  void OnClickTranslate();
  void OnTranslated(const MsgChatPtr& message, const std::string& translation);
};

// Somebody asks for lives. Several members can help, each once.
class MsgAskHeartItem : public MsgBaseItem {
 public:
  Ref<Text> txtProgress;
  Ref<Image> imgProgress;
  OptionalRef<Button> btnHelp, btnHelpDisable;  // only for what others ask

  void OnCreate() override;
  void Init(const MsgChatPtr& message) override;
  void PlayAnim() override;

  FIELDS(MsgAskHeartItem, txtProgress, imgProgress, btnHelp, btnHelpDisable)

 private:
  void OnClickHelp();
};

// Somebody asks for cards of one kind.
class MsgAskCardItem : public MsgBaseItem {
 public:
  static constexpr int kWanted = 5;

  Ref<Text> txtProgress;
  Ref<Image> imgProgress, imgIconCard;
  OptionalRef<Button> btnHelp;
  OptionalRef<Node> rewardFlyRoot;  // only a row that has it costs a card

  void Init(const MsgChatPtr& message) override;
  void PlayAnim() override;

  FIELDS(MsgAskCardItem, txtProgress, imgProgress, imgIconCard, btnHelp, rewardFlyRoot)
};

class MsgChatStickerItem : public MsgBaseItem {
 public:
  Ref<Image> imgSticker;

  void Init(const MsgChatPtr& message) override;

  FIELDS(MsgChatStickerItem, imgSticker)
};

// One member has sent something to another.
class MsgSendBoostItem : public MsgBaseItem {
 public:
  Ref<PersonRow> receiver;

  void Init(const MsgChatPtr& message) override;

  FIELDS(MsgSendBoostItem, receiver)
};

// --- notices, which nobody wrote

// Somebody has come or gone.
class MsgChangeTeamItem : public MsgBaseItem {
 public:
  Ref<Text> txtMsg;
  std::string key_name;  // the term; the one with "_me" is for the player

  void Init(const MsgChatPtr& message) override;

  FIELDS(MsgChangeTeamItem, txtMsg, key_name)

 protected:
  void Say(const std::string& term);
};

class MsgChangeRoleItem : public MsgChangeTeamItem {
 public:
  void Init(const MsgChatPtr& message) override;
};

// How the team's league has ended.
class MsgChangeLeagueItem : public MsgBaseItem {
 public:
  Ref<Node> leagueUp, leagueDown, leagueRetained;
  Ref<Text> txtLeague;
  Ref<Image> imgBefore, imgAfter;
  Ref<Node> arrow;

  void Init(const MsgChatPtr& message) override;

  FIELDS(MsgChangeLeagueItem, leagueUp, leagueDown, leagueRetained, txtLeague, imgBefore, imgAfter, arrow)
};

/*
 * Declares the chat's sticker panel and the cells it is built from. Categories are copies of a
 * template, stickers sit several to a row, and ready-made messages come from a list of their own.
 * Sticker and message cells keep what they were last filled with, which is what their buttons
 * send.
 */
#pragma once

#include "engine/canvas/Button.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/ListView.h"
#include "engine/canvas/Text.h"
#include "game/data/tables/TableChat.h"

class UIChatSticker;

class ChatStickerCateItem : public Component {
 public:
  Ref<Image> imgIcon;
  Ref<Node> imgBG;  // behind the selected one
  Ref<Button> button;
  ChatStickerCateData data;

  FIELDS(ChatStickerCateItem, imgIcon, imgBG, button)
};

class ChatStickerItem : public Component {
 public:
  Ref<Image> imgIcon;
  Ref<Button> btn;
  int sticker_cate = 0, sticker_id = 0;

  void OnCreate() override;
  FIELDS(ChatStickerItem, imgIcon, btn)
};

class ChatStickerRow : public Component {
 public:
  // Should hold itemCountPerRow cells: with fewer, some stickers would have no place; with more,
  // the next row would repeat some.
  std::vector<Ref<ChatStickerItem>> stickerItems;
  FIELDS(ChatStickerRow, stickerItems)
};

class ChatExampleMsgItem : public Component {
 public:
  Ref<Text> txtMsg;
  Ref<Button> button;
  ChatExampleMsg data;

  void OnCreate() override;
  void Init(const ChatExampleMsg& example);
  FIELDS(ChatExampleMsgItem, txtMsg, button)
};

// The panel with stickers and ready-made messages. A tap sends one and closes it.
class UIChatSticker : public Component {
 public:
  Ref<Button> btnOutSide;
  Ref<ChatStickerCateItem> chatStickerCateItem;  // the template of the categories
  Ref<ListView> scrollSticker, scrollExample;
  // Divides the number of stickers, so it must be above zero.
  int itemCountPerRow = 6;

  void OnCreate() override;
  void Init();  // shows it
  void Close() { node().SetActive(false); }

  static const ChatStickerData* Find(int category, int sticker);

  FIELDS(UIChatSticker, btnOutSide, chatStickerCateItem, scrollSticker, scrollExample, itemCountPerRow)

 private:
  void Select(int index);
  Node* MakeRow(int row);

  std::vector<Ref<ChatStickerCateItem>> listChatStickerCateItem_;
  // A copy, from which MakeRow fills rows until another category is selected.
  ChatStickerCateData selectedStickerCate_;
};

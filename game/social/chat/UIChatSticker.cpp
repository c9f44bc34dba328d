/*
 * Fills the panel of stickers and ready-made messages and hands what is tapped to UIChat. Init
 * shows the panel and selects the first category; Select copies that category and sizes the
 * sticker list, and MakeRow then fills rows from the copy. OnCreate has to run first, because it
 * makes the category cells that Select addresses by index.
 */
#include "game/social/chat/UIChatSticker.h"

#include <algorithm>

#include "game/core/text/I18nExtension.h"
#include "game/social/chat/UIChat.h"

COMPONENT(ChatStickerCateItem);
COMPONENT(ChatStickerItem);
COMPONENT(ChatStickerRow);
COMPONENT(ChatExampleMsgItem);
COMPONENT(UIChatSticker);

void ChatStickerItem::OnCreate() {
  // The ids are read when the tap comes, so this one listener serves whatever sticker MakeRow last
  // put into the cell.
  btn->AddListener({this, [this] { UIChat::Instance()->SendSticker(sticker_cate, sticker_id); }});
}

void ChatExampleMsgItem::OnCreate() {
  button->AddListener(
      {this, [this] { UIChat::Instance()->SendReadyMade(data.id, I18nExtension::GetTextI18n(data.msg)); }});
}
void ChatExampleMsgItem::Init(const ChatExampleMsg& example) {
  data = example;
  I18nExtension::SetTextI18n(txtMsg.Get(), example.msg);
}

// Searches by id, not by position, and returns null when the category or the sticker is unknown.
// The pointer leads into the table itself.
const ChatStickerData* UIChatSticker::Find(int category, int sticker) {
  const auto& all = TableChat::Get().sticker_data;
  auto found = std::ranges::find(all, category, &ChatStickerCateData::id);
  if (found == all.end()) return nullptr;
  auto item = std::ranges::find(found->items, sticker, &ChatStickerData::id);
  return item == found->items.end() ? nullptr : &*item;
}

void UIChatSticker::OnCreate() {
  btnOutSide->AddListener({this, &UIChatSticker::Close});
  scrollExample->Fill("example_item", TableChat::Get().example_msg, &ChatExampleMsgItem::Init);
  const auto& categories = TableChat::Get().sticker_data;
  for (int i = 0; i < static_cast<int>(categories.size()); ++i) {
    auto* item = World::Instantiate(chatStickerCateItem.Get(), chatStickerCateItem->node().parent());
    item->data = categories[static_cast<size_t>(i)];
    item->imgIcon->SetSprite("chat/" + item->data.icon);
    item->button->AddListener({this, [this, i] { Select(i); }});
    item->node().SetActive(true);
    listChatStickerCateItem_.push_back(item);
  }
}

void UIChatSticker::Init() {
  node().SetActive(true);
  // Select indexes the cells without a check, so an empty table must not reach it.
  if (!listChatStickerCateItem_.empty()) Select(0);
}

void UIChatSticker::Select(int index) {
  for (int i = 0; i < static_cast<int>(listChatStickerCateItem_.size()); ++i)
    listChatStickerCateItem_[static_cast<size_t>(i)]->imgBG->SetActive(i == index);
  selectedStickerCate_ = listChatStickerCateItem_[static_cast<size_t>(index)]->data;
  // Rounds up, so that a last row that is partly filled counts too: 13 stickers at 6 per row give
  // (13 + 5) / 6 = 3 rows.
  int count = static_cast<int>(selectedStickerCate_.items.size()),
      rows = (count + itemCountPerRow - 1) / itemCountPerRow;
  // The list is set up at the first selection. Later ones also refresh the rows shown, since
  // another category may have the same number of rows.
  if (!scrollSticker->IsInit()) return scrollSticker->Init(rows, this, &UIChatSticker::MakeRow);
  scrollSticker->SetItemCount(rows);
  scrollSticker->RefreshAllShown();
}

Node* UIChatSticker::MakeRow(int row) {
  auto* made = scrollSticker->NewRow<ChatStickerRow>("sticker_item_row");
  for (size_t cell = 0; cell < made->stickerItems.size(); ++cell) {
    ChatStickerItem& item = *made->stickerItems[cell];
    // With 6 per row, cell 0 of row 2 is index 12; of 13 stickers it is the last, and the other
    // cells of that row are hidden.
    size_t index = static_cast<size_t>(row * itemCountPerRow) + cell;
    bool isThere = index < selectedStickerCate_.items.size();
    item.node().SetActive(isThere);
    if (!isThere) continue;
    const ChatStickerData& sticker = selectedStickerCate_.items[index];
    item.sticker_cate = selectedStickerCate_.id;
    item.sticker_id = sticker.id;
    item.imgIcon->SetSprite("chat/" + sticker.resource);
    item.imgIcon->node().SetAnchoredPosition({sticker.pos_x, sticker.pos_y});
  }
  return &made->node();
}

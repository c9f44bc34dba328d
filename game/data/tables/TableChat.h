/*
 * Groups what the chat offers: example messages, sticker categories that own their stickers, cards
 * that can be asked for, and separate rewards for accepting a heart and a card.
 */
#pragma once

#include <string>
#include <vector>

#include "game/data/GameRewardItem.h"
#include "game/data/tables/TableBase.h"

struct ChatExampleMsg {
  int id = 0;
  std::string msg;
  FIELDS(ChatExampleMsg, id, msg)
};

struct ChatStickerData {
  int id = 0;
  float pos_x = 0;
  float pos_y = 0;
  int type = 0;
  std::string resource;
  std::string anim_name;
  float scale = 0;
  FIELDS(ChatStickerData, id, pos_x, pos_y, type, resource, anim_name, scale)
};

struct ChatStickerCateData {
  int id = 0;
  std::string name;
  std::string icon;
  std::string anim_name;
  int type = 0;
  // Starts at 1, while the scale of a single sticker starts at 0, so a category without a scale
  // keeps its size but a sticker without one reads as 0.
  float scale = 1;
  float pos_x = 0;
  float pos_y = 0;
  std::vector<ChatStickerData> items;
  FIELDS(ChatStickerCateData, id, name, icon, anim_name, type, scale, pos_x, pos_y, items)
};

struct AskCardData {
  int id = 0;
  RewardType rewardType{};
  FIELDS(AskCardData, id, rewardType)
};

// The team chat: ready-made messages, stickers and what members can ask of each other.
struct TableChat : ConfigTable<TableChat> {
  static constexpr const char* FILE_NAME = "table_chat.json";
  int time_block_chat = 5;
  std::vector<ChatExampleMsg> example_msg;
  std::vector<ChatStickerCateData> sticker_data;
  std::vector<AskCardData> ask_card_data;
  std::vector<GameRewardItem> reward_accept_heart;
  std::vector<GameRewardItem> reward_accept_card;
  FIELDS(TableChat, time_block_chat, example_msg, sticker_data, ask_card_data, reward_accept_heart,
         reward_accept_card)
};

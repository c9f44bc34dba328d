/*
 * Holds the story as nested records: a chapter owns its quests, and a quest owns what it counts,
 * what it pays and where its button leads. One flat counter record serves the many kinds of count,
 * from level wins to spent gems, so its count type has to be read together with the other fields.
 * Content() exposes the chapter list itself by reference, and a quest can also be looked up by its
 * id alone.
 */
#pragma once

#include <string>
#include <vector>

#include "game/data/GameRewardItem.h"
#include "game/data/tables/TableBase.h"

// Where the button of a chapter quest leads.
enum class GoActionChapter {
  // Numbering starts at 1 and reaches 16 at dailybonus_quest, so a value-initialised action, which
  // is 0, matches none of these names. Inserting a name in the middle shifts the numbers of those
  // after it.
  play_popup = 1,
  upgrade_popup,
  shop_popup,
  watch_ads_popup,
  chat_popup,
  event_popup,
  backpack_popup,
  achievement_popup,
  dailyquest_popup,
  decorate_popup,
  fashion_popup,
  minigame_popup,
  notice_popup,
  luckybox_popup,
  minigame_shop_popup,
  dailybonus_quest
};

// What a chapter quest counts.
enum class CountType {
  // Numbered from 0, unlike GoActionChapter, so a ConfigCount that is never filled in counts level
  // wins. gem_spend comes out as 44, and a new name added after it leaves the existing numbers
  // alone.
  gp_count_level_wins,
  gp_complete_level_in_hotel,
  gp_upgrade_item,
  gp_earn_coin,
  gp_earn_coin_in_hotel,
  gp_clean_room,
  gp_clean_room_in_hotel,
  gp_earn_heart,
  gp_earn_heart_in_hotel,
  gp_earn_like,
  gp_earn_like_in_hotel,
  gp_serve_food_in_hotel,
  gp_complete_level_streak,
  boost_use_specific,
  boost_use_any,
  boost_buy_specific,
  boost_buy_any,
  watch_ad,
  watch_ad_double,
  watch_ad_luckybox,
  chat_send_msg,
  chat_send_heart,
  chat_ask_heart,
  event_complete_level,
  event_play_reach_top,
  backpack_convert_boost_any,
  backpack_convert_boost_specific,
  achievement_complete,
  daily_quest_complete_quest,
  daily_bonus_claim_reward,
  daily_bonus_claim_reward_multidays,
  decorate_buy_item_any,
  decorate_buy_item_specific,
  decorate_buy_all_items,
  fashion_own_style_male,
  fashion_own_style_female,
  minigame_play_any,
  minigame_play_specific,
  minigame_reach_score,
  minigame_reach_score_specific,
  minigame_buy_item_shop,
  minigame_use_boost,
  minigame_reach_best_score_multi,
  gem_earn,
  gem_spend
};

struct ConfigCount {
  CountType count_type{};
  int add_when_open = 0;
  int hotel = 0;
  int level = 0;
  int item_id = 0;
  int goal = 0;
  std::string boost_type;
  int event_type = 0;
  int event_rank = 0;
  int day_claim = 0;
  int game_id = 0;
  int fashion_id = 0;
  std::string food_name_0;
  std::string food_name_1;
  std::string food_name_2;
  FIELDS(ConfigCount, count_type, add_when_open, hotel, level, item_id, goal, boost_type, event_type,
         event_rank, day_claim, game_id, fashion_id, food_name_0, food_name_1, food_name_2)
};

struct GoActionChapterData {
  std::string key;
  std::string value;
  FIELDS(GoActionChapterData, key, value)
};

// Carries its own chapter_id although it already sits in a chapter's list, so a quest found by id
// alone still tells which chapter it belongs to.
struct QuestItem {
  int quest_id = 0;
  int chapter_id = 0;
  ConfigCount config_count;
  std::vector<GameRewardItem> reward_quest;
  GoActionChapter go_action{};
  std::vector<GoActionChapterData> go_action_data;
  FIELDS(QuestItem, quest_id, chapter_id, config_count, reward_quest, go_action, go_action_data)
};

struct ChapterData {
  int chapter_id = 0;
  std::vector<QuestItem> list_quest;
  std::vector<GameRewardItem> reward_chapter;
  FIELDS(ChapterData, chapter_id, list_quest, reward_chapter)
};

// The story's chapters and their quests.
struct TableChapter : ConfigTable<TableChapter> {
  static constexpr const char* FILE_NAME = "table_chapter.json";
  std::vector<ChapterData> configs;
  auto& Content() { return configs; }

  const QuestItem* GetQuestConfigById(int questId) const;
};

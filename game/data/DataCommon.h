/*
 * Gives names and defaults to values kept by key in the storage of DataItemBase. Each SAVED_ line
 * ties a name to a key and to the default that is read while nothing is saved. Other classes reach
 * the same storage directly through GetString and SetInt, as DailyGiftManager does with its db_
 * keys. All of them share one set of keys, so a new key must not be in use elsewhere.
 */
#pragma once

#include "game/data/DataItemBase.h"

// Small flags, counters and times of many features. Features read and write further values of their own by
// key.
class DataCommon : public DataItemBase {
 public:
  // These texts are the keys in the players' saved games. If one is changed, the value saved under
  // the old text is no longer found and the default is read instead.
  static constexpr const char* OCEAN_EVENT_PLAYING = "ocean_play";
  static constexpr const char* OCEAN_CONVERT_GEM_CLAIMED = "ocean_claimed";
  static constexpr const char* GOLDEN_TICKET_EVENT_ID = "gt_id";
  static constexpr const char* HEADCHEF_RACE_EVENT_ID = "race_id";
  static constexpr const char* HEADCHEF_RACE_TUT = "race_tut";
  static constexpr const char* TIME_FREE_GEM_SHOP = "t_free_gem";
  static constexpr const char* LAST_CLAIMED_DAY_DAILY_HAPPINESS = "dh_ldc";
  static constexpr const char* LAST_CLAIMED_STAGE_DAILY_HAPPINESS = "dh_lsc";
  static constexpr const char* CLAIM_PENDING_DAILY_HAPPINESS = "dh_cp";
  static constexpr const char* CURRENT_DAY_DATA_HAPPINESS = "dh_cdd";
  static constexpr const char* LIST_DAY_CLAIMED_DAILY_HAPPINESS = "dh_listdc";
  static constexpr const char* TIME_TASK_WAIT_LONG_HAPPINESS = "dh_ttwl";
  static constexpr const char* TIME_START_NEW_TASK = "dh_tsnw";
  static constexpr const char* TOTAL_LEVELS_PLAYED = "win_count";
  static constexpr const char* TEAM_QUEST_EVENT_ID = "team_quest_event_id";

  using DataItemBase::DataItemBase;

  SAVED_INT(LevelPlayCount, "play_count", 0)
  SAVED_INT(LevelLoseCount, "lose_count", 0)
  SAVED_INT(TotalLevelsPlayed, TOTAL_LEVELS_PLAYED, 0)  // levels won
  SAVED_TEXT(LastLevelPlay, "last_level_play", "")
  SAVED_TEXT(LastLevelWin, "last_level_win", "")
  SAVED_TEXT(LastLevelLose, "last_level_lose", "")
  SAVED_TEXT(UserSegment, "usr_segment", "")

  SAVED_INT(LastClaimedChapterIndex, "last_chap_claim", -1)
  SAVED_INT(BubbleAdsCountDaily, "bb_ads_count", 0)
  SAVED_INT(AddQuestScoreForOldUser, "old_user_qs", 0)
  SAVED_INT(HappinessDailyCount, "hdc", 0)
  SAVED_TEXT(HappinessDailyDate, "hdd", "")
  SAVED_TEXT(TimeFreeGemShop, TIME_FREE_GEM_SHOP, "")

  SAVED_TEXT(BakingTime, "bake_time", "")
  SAVED_INT(FirstTimeOpenBakery, "cce_first", 0)
  SAVED_INT(CurrentCapacityIndex, "capacity", 0)

  // The live event to which the progress in its own item belongs.
  SAVED_INT(OceanEventPlaying, OCEAN_EVENT_PLAYING, 1)
  SAVED_INT(OceanEventShowConvertGem, OCEAN_CONVERT_GEM_CLAIMED, 0)
  SAVED_INT(GoldenTicketEventId, GOLDEN_TICKET_EVENT_ID, 0)
  SAVED_INT(ChefRaceEventId, HEADCHEF_RACE_EVENT_ID, 0)
  SAVED_INT(ChefRaceEventTutorial, HEADCHEF_RACE_TUT, 0)
  SAVED_INT(TeamQuestEventId, TEAM_QUEST_EVENT_ID, 0)

  // When this saved game was begun, which tells it from others.
  void SetFirstTimeOpen();
  // Empty until SetFirstTimeOpen has run, which relies on this to keep the first time and version.
  std::string GetFirstTimeOpen() { return GetString("first_open_time"); }

  // Daily happiness.
  SAVED_INT(LastClaimedDayHappiness, LAST_CLAIMED_DAY_DAILY_HAPPINESS, 0)
  SAVED_INT(LastClaimedStageHappiness, LAST_CLAIMED_STAGE_DAILY_HAPPINESS, 1)
  SAVED_TEXT(TimeTaskWaitLongHappiness, TIME_TASK_WAIT_LONG_HAPPINESS, "")
  SAVED_TEXT(TimeStartNewTasks, TIME_START_NEW_TASK, "")
  SAVED_INT(ClaimPendingHappiness, CLAIM_PENDING_DAILY_HAPPINESS, 0)
  SAVED_INT(CurrentDayDataHappiness, CURRENT_DAY_DATA_HAPPINESS, 1)
  // The days already claimed, as a JSON list of their numbers.
  std::string GetClaimedDayListHappiness() { return GetString(LIST_DAY_CLAIMED_DAILY_HAPPINESS, "[]"); }
  // Reads the list, appends the number and saves the whole text again; the days claimed before are
  // kept.
  void SetClaimedDayListHappiness(int dayId);  // adds a day
  // Saves an empty list instead of removing the value, so the getter answers the same as before
  // the first claim.
  void ResetClaimedDayList() { SetString(LIST_DAY_CLAIMED_DAILY_HAPPINESS, "[]"); }

 protected:
  // Of all the values here, just the count of levels won is reported as won; for the play and lose
  // counts the answer is false.
  bool IsWon(std::string_view key) const override { return key == TOTAL_LEVELS_PLAYED; }
};

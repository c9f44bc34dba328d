/*
 * Lists the sources of rewards and purchases once, as a macro, and builds an enum from that list.
 * TRACK_EVENT_NAMES takes the name of another macro and applies it to each entry, so a second
 * expansion, such as a table of texts, can follow the same list in the same order. ToText turns a
 * member into the string that an event needs. A new source is added as one more X(...) entry, with
 * a backslash at the end of each line but the last.
 */
#pragma once

#include <string>

// What a reward or a purchase came from; its name is sent as the event's "change_type".
// clang-format off
#define TRACK_EVENT_NAMES(X)                                                                                \
  X(ACHIEVEMENT_CLAIM_X2)                                                                                   \
  X(ACHIEVEMENT_CLAIM)                                                                                      \
  X(CLAIM_HOTEL_REWARD)                                                                                     \
  X(RATE) X(WATCH_AD_MAP) X(DAILY_BONUS) X(DAILY_BONUS_X2) X(NEW_HOTEL_REWARD) X(BUY_IAP_BUNDLE) X(         \
      BUY_IAP_GEM) X(BUY_IAP_SMALL) X(EMAIL_GIFT) X(BUY_STARTER_PACK) X(SPIN_WHEEL) X(EVENT_POPUP_IAP)      \
      X(EVENT_POPUP_CLAIM) X(UPGRADE) X(UPGRADE_SPEED_UP) X(UPGRADE_SPEED_UP_CLICK) X(                      \
          UPGRADE_SPEED_UP_SUCCESS) X(BUY_HEART) X(BUY_BOOST) X(EMAIL_FORCESET) X(WATCH_ADS_NEW)            \
          X(HEADCHEF_GIFT_BOX) X(BUY_PIGGY_BANK) X(BUY_BEGINNER_PACK) X(BUY_VIP_PACK) X(VIP_PACK_CLAIM) X(  \
              LOGIN_FACEBOOK) X(SPENT_FASHSION) X(SPENT_FASHSION_CONVERT) X(BUY_FASHION)                    \
              X(BUY_HEART_WORLD_TOUR) X(WATCH_ADS_FREE_COIN) X(BUY_HEART_TULIP) X(BUY_TULIP_PACK) X(        \
                  DECORATE_CARD_CONVERT) X(BUY2GET1) X(BUY_MINIGAME_BOOST) X(BUY_MINIGAME_BOOST_ADS)        \
                  X(BUY_MINIGAME_BOOST_SHOP) X(BUY_MINIGAME_TICKET) X(QUEST_CHAPTER_CLAIM) X(CHAPTER_CLAIM) \
                      X(BUY_MINI_GAME_PACK) X(DAILY_BONUS_BIG_DAY) X(UPGRADE_PROGRESS_BOX)                  \
                          X(SKIP_COOLDOWN_CUPCAKES) X(TUTORIAL) X(UPGRADE_CAPACITY_CUPCAKES)                \
                              X(REPLACE_TASK_DAILYQUEST) X(CLAIM_TASK_DAILYQUEST)                           \
                                  X(CLAIM_SEGMENT_DAILYQUEST) X(NO_ADS_PACK) X(BUY_FAILURE_PACK)            \
                                      X(CONVERT_BOOST_CARD) X(BUY_SPECIAL_OFFER) X(OCEAN_CLAIM_MISSION)     \
                                          X(OCEAN_CLAIM_TILE) X(OCEAN_CLAIM_STAGE) X(OCEAN_EXCHANGE_ITEM)   \
                                              X(OCEAN_BUY_IAP) X(OCEAN_CONVERT_GEM) X(PUZZLE_CLAIM_STAGE)   \
                                                  X(ALBUM_EXTEND_TIME_BY_GEM) X(BUY_GOLDEN_TICKET)          \
                                                      X(BUY_FAILURE_PACK_GEM) X(DAILY_HAPPINESS_CLAIM_TASK) \
                                                          X(CLAIM_REWARD_CHEF_RACE) X(CREATE_TEAM)
// clang-format on

#define TRACK_EVENT_MEMBER(name) name,
// Each entry expands to its name and a comma, so ACHIEVEMENT_CLAIM_X2 is 0, ACHIEVEMENT_CLAIM is 1
// and CLAIM_HOTEL_REWARD is 2. An entry put in the middle shifts the numbers behind it, which
// matters wherever a number and not a name is kept.
enum class TRACK_EVENT_NAME { TRACK_EVENT_NAMES(TRACK_EVENT_MEMBER) };
#undef TRACK_EVENT_MEMBER

// A scoped enum does not convert to text or to a number by itself, so callers go through this.
std::string ToText(TRACK_EVENT_NAME name);

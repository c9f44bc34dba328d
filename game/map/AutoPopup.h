#pragma once

#include "engine/object/Action.h"

// What the map may show by itself when the player arrives; the numbers are those by which other features take
// things out of the queue.
enum class AutoPopup {
  LevelGoal = 1,
  NoAds = 2,
  AchievementUnlock = 4,
  Upgrade = 5,
  UpgradeClaim = 6,
  Rate = 7,
  RewardRate = 8,
  DailyQuestUnlock = 9,
  HotelTournamentUnlock = 10,
  HotelTournamentIntro = 11,
  HotelTournamentReward = 12,
  Backpack = 13,
  RecommendLogin = 14,
  NewRestaurantReward = 15,
  EventPopup = 16,
  ChefRaceIntro = 17,
  SpecialOffer = 18,
  BeginnerPack = 19,
  PiggyBank = 20,
  FailurePack = 21,
  StarterPack = 22,
  ChefRaceRoundEnd = 23,
  GoldenTicket = 25,
  NextPhotoEvent = 26,
  PhotoTimeBundle = 27,
  EndlessEvent = 28,
  ReplayReward = 29,
  ReplayEvent = 30,
  EndlessReward = 31,
  OceanConvert = 32,
  OceanLastTime = 33,
  OceanFirstTime = 34,
  DailyBonus = 35,
  Navigation = 36,
  NavigationAndDownload = 37,
  ThankUpdateVersion = 39,
  LoseHeartLesson = 40,
  FinishDecorationLesson = 41,
  RecommendDecorate = 42,
  Lesson = 43,
  StarGift = 44,
  UpdateVersion = 45,
  RecommendJoinTeam = 46,
  LeagueEnd = 47,
  AddScore = 47,  // waits for a later arrival when a league's results are shown
  TeamQuestIntro = 48,
  WorldTour = 49,
  Tulip = 50,
  HotelTournamentGift = 1000,
  RateReward = 1001,
  Purchase = 1002,    // bought in an earlier run
  WheelPrize = 1003,  // of a turn that an earlier run did not end
  EndedGifts = 1004,  // earned in something that is over
};

// Lets a feature take part in the player's arrival. Stands once in the feature's source file; the function
// gives what to show, or nothing when it is not due:
//
//   MAP_ARRIVAL(AutoPopup::NoAds, NoAdsManager::CanAutoPopup);
//
// In which order they are asked stands in MapArrival.cpp.
#define MAP_ARRIVAL(id, ask) MAP_ARRIVAL_IN(id, ask, __LINE__)
#define MAP_ARRIVAL_IN(id, ask, line) MAP_ARRIVAL_AT(id, ask, line)
#define MAP_ARRIVAL_AT(id, ask, line) \
  [[maybe_unused]] static const bool arrivesInLine##line = AskOnArrival(id, ask)
bool AskOnArrival(AutoPopup id, Action<> (*ask)());

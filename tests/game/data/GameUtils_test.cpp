/*
 * Holds the game's small helpers to fixed inputs and answers: durations, versions, player names,
 * rewards, unlocking, dates and indented JSON. The pure text helpers are called directly, while
 * tests that touch saved data first make an EngineTest and then read the result back through
 * CurrencyManager, DataManager or the settings store. Rewards, versions and dates that cannot be
 * read must end in an empty list or false rather than an exception.
 */
#include "game/data/GameUtils.h"

#include <gtest/gtest.h>

#include "engine/data/SettingsStore.h"
#include "engine/time/Time.h"
#include "game/core/DateTimeUtils.h"
#include "game/core/JsonUtils.h"
#include "game/data/CurrencyManager.h"
#include "game/data/DataCommon.h"
#include "game/data/DataManager.h"
#include "game/data/DataMap.h"
#include "game/data/GameRewardItem.h"
#include "game/data/HeartManager.h"
#include "game/data/tables/TableGlobal.h"
#include "game/data/tables/TableManager.h"
#include "game/data/tables/UnlockData.h"
#include "game/events/OwedGoods.h"
#include "game/ui/GameUtility.h"
#include "tests/Play.h"

TEST(GameUtils, DurationsAsText) {
  // 3725 seconds are 62 minutes and 5 seconds; with no %hh in the format the hour flows into the
  // minutes.
  EXPECT_EQ(GameUtils::GetTimeString("%mm:%ss", 3725), "62:05");
  EXPECT_EQ(GameUtils::GetTimeString("%hh:%mm:%ss", 3725), "01:02:05");
  // The placeholder is %dd or %hh, so the third letter is printed as it stands. 90061 seconds are
  // one day, one hour and 61 seconds.
  EXPECT_EQ(GameUtils::GetTimeString("%ddd %hhh", 90061), "01d 01h");
  EXPECT_EQ(GameUtils::GetTimeString("%dd:%hh", 864000), "10:00");
  EXPECT_EQ(GameUtils::GetTimeString("%dd:%hh", 863999), "09:23");
  EXPECT_EQ(GameUtils::GetTimeString(3601), "1h1s");
  EXPECT_EQ(GameUtils::GetTimeString(0), "");
  EXPECT_EQ(GameUtils::GetTimeStringFormat(86400), "01d 00h");
  EXPECT_EQ(GameUtils::GetTimeStringFormat2(3725), "01h 02m 05s");
  EXPECT_EQ(GameUtils::GetTimeStringFormat3(5), "05");
  EXPECT_EQ(GameUtils::GetTimeStringByTimeSpan(86400), "24h:00m");
  EXPECT_EQ(GameUtils::GetTimeStringByTimeSpan(0.5), "");
}

TEST(JsonUtils, IndentsForReadersAndNothingElse) {
  std::map<std::string, std::vector<std::string>> value{{"a", {"{\"x\": [1]}", "\\"}}, {"b", {}}};
  std::string text = JsonUtils::SerializeObject(value, JsonUtils::Formatting::Indented);
  EXPECT_EQ(text, R"({
  "a": [
    "{\"x\": [1]}",
    "\\"
  ],
  "b": []
})");
  EXPECT_EQ((JsonUtils::DeserializeObject<std::map<std::string, std::vector<std::string>>>(text)), value);
}

TEST(GameUtils, VersionsCompareAsNumbers) {
  EXPECT_TRUE(GameUtils::IsNeedUpdateVersion("1.2.9", "1.10.0"));
  EXPECT_FALSE(GameUtils::IsNeedUpdateVersion("2.0", "1.9.9"));
  // A part that is missing ranks below a 0, so 1.2 is older than 1.2.0.
  EXPECT_TRUE(GameUtils::IsNeedUpdateVersion("1.2", "1.2.0"));
  EXPECT_FALSE(GameUtils::IsNeedUpdateVersion("1.2.0", "1.2"));
  EXPECT_FALSE(GameUtils::IsNeedUpdateVersion("1.2", "newest"));
  EXPECT_FALSE(GameUtils::IsNeedUpdateVersion("1.2", ""));
}

TEST(GameUtils, NamesOfPlayers) {
  EXPECT_EQ(GameUtils::RemoveEmoji("Lan 😀 Đỗ"), "Lan  Đỗ");
  EXPECT_EQ(GameUtils::RemoveEmoji("1\u20E3"), "1");
  EXPECT_FALSE(GameUtils::HasSpecialChars("Đỗ Lan 7"));
  EXPECT_TRUE(GameUtils::HasSpecialChars("a_b"));
  EXPECT_TRUE(GameUtils::HasSpecialChars("a😀"));
}

TEST(GameUtils, EveryKindOfRewardIsSaved) {
  EngineTest engine;
  ASSERT_TRUE(TableManager::Instance().Init());
  CurrencyManager::SetGem(0);
  HeartManager::Minus();
  for (int kind = 0; kind <= 48; ++kind) {
    auto type = static_cast<RewardType>(kind);
    // Their own features hand these out.
    bool isGranted =
        type != RewardType::FASHION && type != RewardType::RandomBoost && type != RewardType::PEARL;
    // Comparing the whole store before and after spares knowing where each kind is kept, and also
    // proves that the three excluded kinds write nothing.
    auto before = SettingsStore::All();
    GameUtils::SaveGameRewardItem(GameRewardItem(type, 100));
    EXPECT_EQ(SettingsStore::All() != before, isGranted) << kind;
  }
  for (RewardType type :
       {RewardType::Gem, RewardType::Groceries, RewardType::CardNmt, RewardType::GoldLoyaltyCard})
    EXPECT_GE(CurrencyManager::GetGameRewardQuantity(type), 100) << static_cast<int>(type);
}

TEST(GameUtils, WhatIsPaidForAfterAnEventWaitsForTheNext) {
  EngineTest engine;
  const GameRewardItem gems(RewardType::Gem, 5), shells(RewardType::SEASHELL, 20);
  for (int pack = 0; pack < 2; ++pack)
    EXPECT_EQ(ToJson(OwedGoods::KeepBack({gems, shells})), ToJson(std::vector{gems}));
  EXPECT_EQ(DataManager::Get().common.GetInt("shell_owed"), 40);
}

TEST(GameUtils, RewardsFromOutsideAreChecked) {
  EXPECT_TRUE(GameUtils::GetRewardFromServer("not json").empty());
  EXPECT_TRUE(GameUtils::GetRewardFromServer("{\"type\":1}").empty());
  // A negative number and the types 99 and -1 drop their own entries without spoiling the last
  // one.
  auto rewards = GameUtils::GetRewardFromServer(
      R"([{"type":1,"number":-5},{"type":99,"number":5},{"type":-1,"number":5},{"type":1,"number":5}])");
  ASSERT_EQ(rewards.size(), 1u);
  EXPECT_EQ(rewards[0].number, 5);
}

TEST(GameUtils, FeaturesOpenWithLevels) {
  EngineTest engine;
  UnlockData data(1, 1, 10);
  DataMap& restaurant = DataManager::Get().GetDataMap(1);
  // The 10 in the data counts as reached at a level of 9. V2 already lets 8 pass, while the
  // CompleteLevel form still refuses 9.
  restaurant.SetLevel(8);
  EXPECT_FALSE(GameUtils::IsFeatureUnlocked(data));
  EXPECT_TRUE(GameUtils::IsFeatureUnlockedV2(data));
  restaurant.SetLevel(9);
  EXPECT_TRUE(GameUtils::IsFeatureUnlocked(data));
  EXPECT_TRUE(GameUtils::IsFeatureActiveBtn(data));
  EXPECT_FALSE(GameUtils::IsFeatureUnlockedCompleteLevel(data));
  data.hotel_btn = 2, data.level_btn = 1;
  EXPECT_FALSE(GameUtils::IsFeatureActiveBtn(data)) << "the second restaurant is shut";
}

TEST(DateTimeUtils, OnlyTheSavedFormIsRead) {
  // A failed TryParseExact leaves the variable as it was, but TryParseExact2 resets it to
  // DateTime().
  DateTime kept(2020, 1, 2), time = kept;
  EXPECT_FALSE(DateTimeUtils::TryParseExact("2024/3/9 17:05:00", time));
  EXPECT_EQ(time, kept);
  EXPECT_FALSE(DateTimeUtils::TryParseExact2("2024/3/9 17:05:00", time));
  EXPECT_EQ(time, DateTime());
  EXPECT_TRUE(DateTimeUtils::TryParseExact("2024/03/09 17:05:00", time));
  EXPECT_EQ(time, DateTime(2024, 3, 9, 17, 5));
}

TEST(GameUtility, GoesByTheDevicesOwnDay) {
  EngineTest engine;
  Time::Start(DateTime(2024, 3, 9, 15, 30, 20).ToUnixMillis(), 7 * 60);  // 22:30:20 on the device
  // Midnight is 1:29:40 away, which is 5380 seconds; begun minutes and hours are rounded up, 89.7
  // to 90 and 1.49 to 2.
  EXPECT_EQ(GameUtility::GetTimeRemainOffDay(TimeType::Hour), 2);
  EXPECT_EQ(GameUtility::GetTimeRemainOffDay(TimeType::Minute), 90);
  EXPECT_EQ(GameUtility::GetTimeRemainOffDay(TimeType::Second), 5380);
  // The same month and day a year earlier does not count as another day, but the same day of the
  // month before does.
  for (auto [time, isOther] : {std::pair{"2024/03/09 00:00:00", false},
                               {"2023/03/09", false},
                               {"2024/03/08 23:59:59", true},
                               {"2024/02/09", true}})
    EXPECT_EQ(GameUtility::IsNextDay(time), isOther) << time;
}

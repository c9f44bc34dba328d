/*
 * Exercises the rules by which a restaurant's upgrade config and the player's saved models decide
 * an item's level, its state on the screen, what waits to be claimed and what is offered next. The
 * fixture starts an engine and puts kConfig in place for restaurant 9; Save then sets what the
 * player owns, and the tests compare the answers of UpgradeManager, UpgradeUtils and
 * UpgradeController. Several tests build on their own earlier saves, so the order of statements
 * within them matters.
 */
#include <gtest/gtest.h>

#include "engine/data/Files.h"
#include "engine/time/DateTime.h"
#include "game/data/CurrencyManager.h"
#include "game/data/DataDownLoad.h"
#include "game/data/DataManager.h"
#include "game/data/DataUpgrade.h"
#include "game/data/EncryptUtils.h"
#include "game/data/tables/TableGlobal.h"
#include "game/data/tables/TableManager.h"
#include "game/gameplay/GamePlayManager.h"
#include "game/map/BundleGamePlayManager.h"
#include "game/progression/upgrades/UpgradeController.h"
#include "game/progression/upgrades/UpgradeManager.h"
#include "game/progression/upgrades/UpgradeUtils.h"
#include "tests/Play.h"

using GamePlay::GamePlayManager;
using GamePlay::GamePreviousState;

namespace {

constexpr int kRest = 9, kAutoRest = 10;
constexpr int kGrill = 1, kBread = 2;

// A grill of three levels, bread of two, and a hidden pan that is as good as the grill.
constexpr const char* kConfig = R"({"exchangeRate":10,"prefix_multi":"m1","data":[
  {"id":5,"configName":"pan","level":1,"hide":1,"recommend":1},
  {"id":6,"configName":"pot","level":1,"hide":1},
  {"id":1,"configName":"grill","level":1,"tab":1,"targetIds":[5]},
  {"id":1,"configName":"grill","level":2,"tab":1,"targetIds":[5],"costCoin":100,"timeDelivery":0,"recommend":2},
  {"id":1,"configName":"grill","level":3,"tab":1,"targetIds":[5],"costCoin":300,"costGem":2,"timeDelivery":60,
   "gemDelivery":8,"recommend":4},
  {"id":2,"configName":"bread","level":1,"unlockAt":4,"recommend":3},
  {"id":2,"configName":"bread","level":2,"unlockAt":4,"costCoin":50,"recommend":3}]})";
// RECOMMEND is no valid JSON until a test puts a number in its place. With auto_upgrade set,
// recommend acts as the first played level at which a row holds.
constexpr const char* kAutoConfig = R"({"auto_upgrade":1,"data":[
  {"id":1,"configName":"grill","level":1,"recommend":RECOMMEND},
  {"id":1,"configName":"grill","level":2,"recommend":10},
  {"id":1,"configName":"grill","level":3,"recommend":25}]})";

std::string FileOf(int restId) { return BundleGamePlayManager::GetHotelPath(restId) + "/UpgradeConfig.json"; }

void Install(int restId, const std::string& config) {
  DataManager::Get().download.SetInt("bundle_res" + std::to_string(restId), 1);
  Files::Write(FileOf(restId), EncryptUtils::EncryptStringDefault(config));
}

// The moment, so many seconds from now, at which a delivery ends.
std::string In(int seconds) { return DateTime::Now().AddSeconds(seconds).ToString(); }

void Save(int id, int level, const std::string& delivery = "", int claimed = 0, int adverts = 0) {
  DataManager::Get().GetDataUpgrade(kRest).SaveModel({id, level, delivery, claimed, adverts});
}

int LevelOf(const std::string& configName, int restId = kRest, int levelId = 1) {
  const UpgradeData* row = UpgradeManager::GetUpgradeData(configName, restId, levelId);
  return row ? row->level : 0;
}

// The engine member is constructed before SetUp runs, so data and files are usable there.
// currentRes serves the lookups that name no restaurant.
class Upgrade : public testing::Test {
 protected:
  EngineTest engine;
  void SetUp() override {
    Install(kRest, kConfig);
    GamePlayManager::currentRes = kRest;
  }
};

}  // namespace

// Level 3 takes 60 seconds to deliver, so until it is claimed the item counts as 3 - 1 = 2, even
// after its time is up. Level 2 has timeDelivery 0 and counts at once, whatever delivery is saved.
TEST_F(Upgrade, AnItemIsAsGoodAsItsLastClaimedLevel) {
  struct {
    const char* what;
    int level;
    std::string delivery;
    int claimed, expected;
  } cases[] = {
      {"never bought", 1, "", 0, 1},
      {"without a delivery", 2, In(60), 0, 2},
      {"on its way", 3, In(60), 0, 2},
      {"there but not claimed", 3, In(-60), 0, 2},
      {"bought off but not claimed", 3, DateTime().ToString(), 0, 2},
      {"claimed", 3, In(-60), 1, 3},
      {"a level that is gone", 7, In(-60), 1, 0},
  };
  for (const auto& item : cases) {
    Save(kGrill, item.level, item.delivery, item.claimed);
    EXPECT_EQ(LevelOf("grill"), item.expected) << item.what;
  }
  // The grill lists id 5 in its targetIds, so the hidden pan takes on the grill's row and level.
  // The pot is hidden too, but no target, and stays itself.
  Save(kGrill, 2);
  EXPECT_EQ(UpgradeManager::GetUpgradeData("pan")->configName, "grill");
  EXPECT_EQ(LevelOf("pan"), 2);
  EXPECT_EQ(UpgradeManager::GetUpgradeData("pot")->configName, "pot");
  EXPECT_EQ(LevelOf("unknown"), 0);
  EXPECT_EQ(UpgradeManager::GetLevelUnlock("bread"), 4);
  EXPECT_EQ(UpgradeManager::GetLevelUnlock("unknown"), -1);
}

TEST_F(Upgrade, WhereItemsImproveByThemselvesTheLevelBeingPlayedDecides) {
  std::string config = kAutoConfig;
  Install(kAutoRest, std::string(config).replace(config.find("RECOMMEND"), 9, "0"));
  Install(11, std::string(config).replace(config.find("RECOMMEND"), 9, "5"));
  const int expected[][2] = {{9, 1}, {10, 2}, {24, 2}, {40, 3}};
  for (auto [played, level] : expected) EXPECT_EQ(LevelOf("grill", kAutoRest, played), level) << played;
  // The rows begin at 5, 10 and 25, so level 3 lies before all of them and the last row is used.
  EXPECT_EQ(LevelOf("grill", 11, 3), 3) << "no row qualifies";
}

// A failed load must not be remembered: neither the absent nor the damaged file keeps the good one
// from being read later. Meanwhile the helpers answer false or nothing, and the prefix is emptied.
TEST_F(Upgrade, ADamagedFileIsReportedAndTriedAgain) {
  DataManager::Get().download.SetInt("bundle_res12", 1);
  EXPECT_EQ(UpgradeManager::GetUpgradeDatas(12), nullptr);
  Files::Write(FileOf(12), "damaged");
  EXPECT_EQ(UpgradeManager::GetUpgradeDatas(12), nullptr);
  EXPECT_FALSE(UpgradeUtils::IsFullUpgrade(12, false));
  std::string prefix = "old";
  EXPECT_FALSE(UpgradeUtils::GetListItemsNeedClaim(12, prefix).has_value());
  EXPECT_EQ(prefix, "");
  Install(12, kConfig);
  ASSERT_NE(UpgradeManager::GetUpgradeDatas(12), nullptr);
  EXPECT_EQ(UpgradeManager::GetUpgradeDatas(12)->exchangeRate, 10);
}

TEST_F(Upgrade, AnItemOnTheScreenIsLockedOnItsWayFullOrForSale) {
  auto* screen = Node::Create("Upgrade", &World::SceneRoot())->AddComponent<UpgradeController>();
  screen->upgradeArgs.mapId = kRest;
  const UpgradeConfig& config = *UpgradeManager::GetUpgradeDatas(kRest);
  auto state = [&](int id, int level, int next) {
    return screen->GetUpgradeStateEnum(*config.FindLevel(id, level), *config.FindLevel(id, next));
  };
  // Bread has unlockAt 4 and opens with a saved level of 3: the level up next is what counts.
  DataManager::Get().SetLevel(kRest, 2);
  EXPECT_EQ(state(kBread, 1, 2), Upgrade_State::Lock);
  DataManager::Get().SetLevel(kRest, 3);
  EXPECT_EQ(state(kBread, 1, 2), Upgrade_State::Available);
  Save(kGrill, 3, In(60));
  EXPECT_EQ(state(kGrill, 3, 3), Upgrade_State::Count_Down);
  // Arrived but unclaimed is enough for Full here, though LevelOf would still give 2.
  Save(kGrill, 3, In(-1));
  EXPECT_EQ(state(kGrill, 3, 3), Upgrade_State::Full);
}

TEST_F(Upgrade, ADeliveryUnderWayCountsOnlyWhereItIsNotLookedAt) {
  Save(kGrill, 3, In(60));
  Save(kBread, 2);
  int upgraded, upgradeable, gems, coins;
  for (bool checkDelivery : {false, true}) {
    EXPECT_EQ(UpgradeUtils::IsFullUpgrade(kRest, checkDelivery), !checkDelivery);
    EXPECT_EQ(UpgradeUtils::GetUpgradeMaxCount(kRest, checkDelivery), checkDelivery ? 1 : 2);
    UpgradeUtils::GetTotalUpgradeCountByLevel(kRest, 3, upgraded, upgradeable, checkDelivery);
    EXPECT_EQ(upgraded, checkDelivery ? 0 : 1);
    EXPECT_EQ(upgradeable, 1);
  }
  // Two steps of the grill and one of bread make 3. A delivery under way is already paid for, so
  // the coins are 100 + 300 + 50.
  EXPECT_EQ(UpgradeUtils::GetUpgradedCount(kRest), 3);
  UpgradeUtils::GetSpentCoinGemOnUpgrade(kRest, gems, coins);
  EXPECT_EQ(gems, 2);
  EXPECT_EQ(coins, 450);
}

TEST_F(Upgrade, DeliveriesWaitForTheirClaimOnceTheyAreThereOrFree) {
  std::string prefix;
  auto waiting = [&] { return UpgradeUtils::GetListItemsNeedClaim(kRest, prefix)->size(); };
  Save(kGrill, 3, In(60), 0, 2);
  EXPECT_EQ(waiting(), 0);
  EXPECT_EQ(prefix, "m1");
  // The same saved delivery becomes free through this switch alone; with one advert instead of two
  // a price remains and nothing waits.
  TableManager::Instance().tableGlobal->enableWatchAdsDouble = 0;
  EXPECT_EQ(waiting(), 1) << "two adverts took 8 gems off";
  Save(kGrill, 3, In(60), 0, 1);
  EXPECT_EQ(waiting(), 0);
  Save(kGrill, 3, In(-1));
  EXPECT_EQ(waiting(), 1);
  Save(kGrill, 3, In(-1), 1);
  EXPECT_EQ(waiting(), 0);
}

TEST_F(Upgrade, TheNextRecommendedItemIsTheFirstThatIsUnlockedAndNotYetBought) {
  auto recommended = [] {
    const UpgradeData* row = UpgradeUtils::FindRecommendItem(kRest);
    return row ? row->configName + std::to_string(row->level) : "";
  };
  EXPECT_EQ(recommended(), "grill2");
  Save(kGrill, 2);
  // Bread's second level comes first by recommend, 3 before 4, but is locked, so the grill's third
  // is named until bread opens.
  EXPECT_EQ(recommended(), "grill3");
  DataManager::Get().SetLevel(kRest, 3);
  EXPECT_EQ(recommended(), "bread2");
  Save(kGrill, 3);
  Save(kBread, 2);
  EXPECT_EQ(recommended(), "");
}

TEST_F(Upgrade, TheMapOffersUpgradesAfterALossThatThePlayerCanPayForAndNowAndThenOtherwise) {
  TableManager::Instance().tableGlobal->upgradeUnlock = UnlockData(1, 1, 0);
  DataManager::Get().SetLevel(kRest, 1);
  GamePlayManager::currentRegion = 3;
  CurrencyManager::SetCoin(3, 0);
  GamePlayManager::previousState = GamePreviousState::NotEnoughCoin;
  std::string offered;
  UpgradeManager::ResetCountLose();
  for (int counter = 1; counter <= 7; ++counter) {
    // Without coins the offer comes at 0, 3 and 6 counted losses, that is in rounds 1, 4 and 7.
    // After the loop 7 are counted, which is no multiple of 3.
    if (UpgradeManager::CanAutoShowUpgrade()) offered += std::to_string(counter);
    UpgradeManager::CountLoseTime();
  }
  EXPECT_EQ(offered, "147");
  EXPECT_FALSE(UpgradeManager::CanAutoShowUpgrade());
  // 100 coins pay for the grill's second level, so the count no longer matters; after a win even
  // that does not help.
  CurrencyManager::SetCoin(3, 100);
  EXPECT_TRUE(UpgradeManager::CanAutoShowUpgrade());
  GamePlayManager::previousState = GamePreviousState::Win;
  EXPECT_FALSE(UpgradeManager::CanAutoShowUpgrade());
}

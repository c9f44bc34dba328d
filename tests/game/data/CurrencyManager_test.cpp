/*
 * Checks how balances change: each change must be stored, announced by the right event and
 * reported to analytics with its amount and the balance before and after. A listener in the scene
 * turns events into letters, so one short string shows which came and in what order, while the
 * device log gives the last analytics entry. Other tests cover limits of the range, free booster
 * periods, a listener that throws and the choice of a restaurant that can pay.
 */
#include "game/data/CurrencyManager.h"

#include <gtest/gtest.h>

#include <climits>

#include "engine/data/SettingsStore.h"
#include "engine/device/DeviceLog.h"
#include "engine/time/Time.h"
#include "game/core/EventManager.h"
#include "game/core/events/BalanceEvents.h"
#include "game/core/events/OceanEvents.h"
#include "game/data/DataCurrency.h"
#include "game/data/DataManager.h"
#include "game/data/DataMiniGame.h"
#include "game/data/RewardType.h"
#include "game/data/analytics/FirebaseController.h"
#include "game/data/tables/TableManager.h"
#include "game/data/tables/TableMap.h"
#include "tests/Play.h"

namespace {

// Writes down the balance events in the order in which they come.
class Hearer : public Component {
 public:
  std::string heard;
  // The letter is a template argument, so one method serves many event types and still leaves a
  // different mark for each.
  template <class Event, char letter>
  void On(Event) {
    heard += letter;
  }
  // Keeps the amount as well: "g-30" means that the gem change came first and then a cost of 30.
  void OnCost(CostGemEvent event) { heard += "-" + std::to_string(event.number); }
  void OnCreate() override {
    EventManager::Subscribe(this, &Hearer::On<CoinChangeEvent, 'c'>);
    EventManager::Subscribe(this, &Hearer::On<GemChangeEvent, 'g'>);
    EventManager::Subscribe(this, &Hearer::On<BoostChangeEvent, 'b'>);
    EventManager::Subscribe(this, &Hearer::On<BoostUnlimitChangeEvent, 'u'>);
    EventManager::Subscribe(this, &Hearer::On<FashionCardChangeEvent, 'f'>);
    EventManager::Subscribe(this, &Hearer::On<CardDecoChangeEvent, 'd'>);
    EventManager::Subscribe(this, &Hearer::On<LoyaltyCardChangeEvent, 'l'>);
    EventManager::Subscribe(this, &Hearer::On<RubyChangeEvent, 'r'>);
    EventManager::Subscribe(this, &Hearer::On<TicketMiniGameChangeEvent, 't'>);
    EventManager::Subscribe(this, &Hearer::On<EventPhotoPuzzle::CloverChanged, 'v'>);
    EventManager::Subscribe(this, &Hearer::OnCost);
  }
};

class CurrencyManagerTest : public testing::Test {
 protected:
  EngineTest engine;
  // Declared after the engine because members are built in order of declaration, and the node
  // needs a running scene.
  Hearer* hearer = Node::Create("Hearer", &World::SceneRoot())->AddComponent<Hearer>();

  void SetUp() override { FirebaseController::Instance().firebaseInitialized = true; }
  // Hands over the letters and empties the string, so each check sees just what came since the
  // last call.
  std::string Heard() { return std::exchange(hearer->heard, ""); }
  // What the analytics were told last under a name: "change before after".
  static std::string Told(const char* event) {
    const DeviceLog::Entry* entry = DeviceLog::Last("analytics", event);
    if (!entry) return "nothing";
    std::string text;
    for (const char* key : {"value_change", "value_before", "value_after"}) {
      // Every number is sent twice, once under its key and once under the key with "_s", and both
      // must read the same.
      EXPECT_EQ(entry->values.Find(key)->AsText(), entry->values.Find(std::string(key) + "_s")->AsText());
      text += (text.empty() ? "" : " ") + entry->values.Find(key)->AsText();
    }
    return text;
  }
  // The event must have been logged before this is called; "none" stands for a missing key, not
  // for a missing event.
  static std::string Detail(const char* event, const char* key) {
    const Json* found = DeviceLog::Last("analytics", event)->values.Find(key);
    return found ? found->AsText() : "none";
  }
};

}  // namespace

TEST(CurrencyManager, GemsSurviveTheDeathOfTheGame) {
  Play play;
  play.RunEngine([] {
    CurrencyManager::AddGem(40);
    CurrencyManager::CostGem(15);
    App::Step(0.01);
    Play::Kill();
  });
  // The second run of the same Play sees what the killed one left in the settings.
  play.RunEngine([] {
    // The balance is 40 - 15 = 25, while the sums earned and spent are kept beside it and never
    // offset each other.
    EXPECT_EQ(SettingsStore::GetString("cr_i"), R"({"pg":25,"pg_earn":40,"pg_spent":15})");
    EXPECT_EQ(CurrencyManager::GetGem(), 25);
  });
}

TEST_F(CurrencyManagerTest, EachChangeIsSavedHeardAndReported) {
  using Currency = CurrencyManager;
  auto gold = RewardType::GoldLoyaltyCard;
  // The rows run in order on one player and build on each other: the coins go 0, 50, 55, 40, 7.
  // Moving or dropping a row changes the numbers expected after it. A silent change raises no
  // event but is still reported.
  struct {
    const char* what;
    std::function<void()> change;
    const char *heard, *event, *told;
  } cases[] = {
      {"coins earned", [] { Currency::AddCoin(2, 50); }, "c", "CoinChange", "50 0 50"},
      {"coins earned in silence", [] { Currency::AddCoin(2, 5, false); }, "", "CoinChange", "5 50 55"},
      {"coins spent", [] { Currency::CostCoin(2, 15); }, "c", "CoinChange", "15 55 40"},
      {"coins set", [] { Currency::SetCoin(2, 7, false); }, "c", "CoinForceSet", "7 40 7"},
      {"gems earned", [] { Currency::AddGem(100); }, "g", "GemChange", "100 0 100"},
      {"gems spent", [] { Currency::CostGem(30); }, "g-30", "GemChange", "30 100 70"},
      {"no gems spent", [] { Currency::CostGem(0); }, "g-0", "GemChange", "0 70 70"},
      {"gems set", [] { Currency::SetGem(10); }, "g", "GemForceSet", "10 70 10"},
      {"booster earned", [] { Currency::AddBooster(BoostType::NoBurnt, 2); }, "b", "BoostEarn", "2 1 3"},
      {"booster bought",
       [] { Currency::AddBooster(BoostType::Pudding, 2, true, {}, CURRENCY_CHANGE_TYPE::PURCHASE); }, "b",
       "BoostPurchase", "2 3 5"},
      {"card used", [] { Currency::MinusBooster(BoostType::CardNoBurnt, 0, {}, false); }, "", "BoostSpent",
       "0 0 0"},
      {"card set", [] { Currency::SetBooster(BoostType::CardPudding, 5); }, "b", "BoostForceSet", "5 0 5"},
      {"not counted here", [] { Currency::AddBooster(BoostType::MiniGameHint, 4); }, "b", "BoostEarn",
       "4 0 0"},
      {"clovers", [] { Currency::AddClover(3); }, "v", "AddClover", "3 0 3"},
      {"a clover used", [] { Currency::SubtractClover(); }, "v", "SubtractClover", "1 3 2"},
      {"loyalty cards", [=] { Currency::AddLoyaltyCard(gold, 3); }, "l", "LoyaltyEarn", "3 0 3"},
      {"a loyalty card used", [=] { Currency::MinusLoyaltyCard(gold); }, "l", "LoyaltySpent", "1 3 2"},
      {"no loyalty card", [] { Currency::AddLoyaltyCard(RewardType::Gem, 3); }, "l", "LoyaltyEarn", "3 0 0"},
      {"fashion cards", [] { Currency::AddFashionCard(6); }, "f", "FashionCardAdd", "6 0 6"},
      {"decoration cards", [] { Currency::AddCardDeco(6); }, "d", "AddCardDeco", "6 0 6"},
      {"tickets", [] { DataMiniGame::CostTicket(1); }, "t", "TicketMiniGameChange", "1 3 2"},
      {"rubies in silence", [] { DataMiniGame::AddRuby(10, false); }, "", "RubyChange", "10 0 10"},
      {"mini-game booster", [] { DataMiniGame::MinusBooster(BoostType::MiniGameHint); }, "b",
       "BoostSpentMiniGame", "1 3 2"},
      {"no mini-game booster", [] { DataMiniGame::AddMiniGameBooster(BoostType::Pudding, 2); }, "b",
       "BoostEarn", "2 0 0"},
  };
  // A kind of which CurrencyManager holds no balance reports 0 before and after. Adding 4
  // MiniGameHint gives "4 0 0", and the later mini-game row still starts from its own 3.
  for (const auto& row : cases) {
    row.change();
    EXPECT_EQ(Heard(), row.heard) << row.what;
    EXPECT_EQ(Told(row.event), row.told) << row.what;
  }
  EXPECT_EQ(Currency::GetCoin(2), 7);
  // Coins are kept by region: all rows used region 2, so region 1 stays at 0.
  EXPECT_EQ(Currency::GetCoin(1), 0);
  EXPECT_EQ(DataManager::Get().currency.GemEarn(), 100);
  // Setting a lower balance counts as spending: 30 went through CostGem and 70 - 10 = 60 through
  // SetGem, 90 together.
  EXPECT_EQ(DataManager::Get().currency.GemSpent(), 90);
  EXPECT_EQ(Detail("CoinChange", "rest_id"), "2");
  EXPECT_EQ(Detail("BoostSpentMiniGame", "game_current_play"), "none");
  EXPECT_EQ(Detail("LoyaltySpent", "card_type"), "GoldLoyaltyCard");
  EXPECT_EQ(Detail("AddCardDeco", "step"), "none");
}

TEST_F(CurrencyManagerTest, TheCallersDetailsGoAlongAndMayBeUsedAgain) {
  // The 99 is there to be overruled: the real change of 6 must be reported under that key, neither
  // the caller's number nor the 5 left from the coins.
  AnalyticData data{{"change_type", "RATE"}, {"value_change", 99}};
  CurrencyManager::AddCoin(1, 5, true, data);
  CurrencyManager::AddGem(6, true, data);
  EXPECT_EQ(Detail("GemChange", "change_type"), "RATE");
  EXPECT_EQ(Told("GemChange"), "6 0 6");
}

TEST_F(CurrencyManagerTest, BalancesStopAtTheEndsOfTheirRange) {
  CurrencyManager::SetCoin(1, INT_MAX - 1);
  // One below the maximum plus 5 stops at INT_MAX; a plain int sum would overflow, which is
  // undefined in C++.
  CurrencyManager::AddCoin(1, 5);
  EXPECT_EQ(CurrencyManager::GetCoin(1), INT_MAX);
  CurrencyManager::SetGem(INT_MAX);
  CurrencyManager::AddGem(INT_MAX);
  EXPECT_EQ(CurrencyManager::GetGem(), INT_MAX);
  CurrencyManager::SetBooster(BoostType::Pudding, INT_MAX);
  CurrencyManager::AddBooster(BoostType::Pudding, 1);
  EXPECT_EQ(CurrencyManager::GetBoosterQuantity(BoostType::Pudding), INT_MAX);
  CurrencyManager::SetClover(INT_MIN);
  // The lower end works the same way: taking one from INT_MIN leaves INT_MIN.
  CurrencyManager::SubtractClover(1);
  EXPECT_EQ(CurrencyManager::GetClover(), INT_MIN);
}

TEST_F(CurrencyManagerTest, AFailingScreenDoesNotStopAPurchase) {
  struct Failing : Component {
    // Throws in the middle of the purchase, from a listener to the first of its two events.
    void OnGem(GemChangeEvent) { throw std::runtime_error("no label"); }
  };
  auto* failing = Node::Create("Failing", &World::SceneRoot())->AddComponent<Failing>();
  EventManager::Subscribe(failing, &Failing::OnGem);
  EXPECT_NO_THROW(CurrencyManager::CostGem(1));
  // The cost event comes after the gem event, so hearing it shows that the purchase went on after
  // the exception.
  EXPECT_EQ(Heard(), "g-1");
}

TEST_F(CurrencyManagerTest, FreePeriodsAddUpAndIgnoreTheDeviceClock) {
  auto add = [] { CurrencyManager::AddBoostUnlimit(BoostType::NoBurnt, 3600); };
  // A player who never had a free period gets -1, not 0.
  EXPECT_EQ(CurrencyManager::GetBoosterUnlimit(BoostType::NoBurnt), -1);
  add();
  EXPECT_EQ(Told("BoostEarn"), "3600 0 3600");
  App::Step(600);
  // Puts the device clock one day ahead, in milliseconds. If the end were measured by that clock,
  // the first hour would be over and the next one would not add to it.
  Time::ShiftDeviceClock(24 * 3600 * 1000);
  add();
  // Of the first 3600 seconds 600 have passed, so 3000 are left and the new hour makes 6600.
  EXPECT_EQ(Told("BoostEarn"), "3600 3000 6600");
  EXPECT_EQ(Detail("BoostEarn", "boost_type"), "NoBurntUnlimit");
  EXPECT_EQ(CurrencyManager::GetBoosterUnlimit(BoostType::NoBurnt), 6600);
  // A day is far longer than the 6600 seconds left, so the time left turns negative.
  App::Step(24 * 3600);
  EXPECT_LT(CurrencyManager::GetBoosterUnlimit(BoostType::NoBurnt), 0);
  add();
  EXPECT_EQ(CurrencyManager::GetBoosterUnlimit(BoostType::NoBurnt), 3600) << "from now, not from the old end";
  CurrencyManager::SetBoostUnlimit(BoostType::NoBurnt, 0);
  EXPECT_EQ(CurrencyManager::GetBoosterUnlimit(BoostType::NoBurnt), 0);
  // Throws away the letters of the steps above, so that the last check hears just the Pudding
  // call.
  Heard();
  CurrencyManager::AddBoostUnlimit(BoostType::Pudding, 3600);
  EXPECT_EQ(Heard(), "");
}

TEST_F(CurrencyManagerTest, ARestaurantPaysWithTheCoinsOfItsRegion) {
  auto& rows = TableManager::Instance().tableMap->datas;
  // Restaurants 1 and 2 lie in region 1, restaurants 3 and 4 in region 2.
  rows = {{1, 1}, {2, 1}, {3, 2}, {4, 2}};
  // Restaurants 2 and 3 stay locked, so they cannot be the answer although their regions have
  // coins.
  for (int restaurant : {1, 4}) DataManager::Get().SetUnLock(restaurant, 1);
  CurrencyManager::SetCoin(1, 10);
  CurrencyManager::SetCoin(2, 100);
  CurrencyManager::SetCoin(3, 100000);  // there is no such region
  struct {
    int price, restaurant;
  } cases[] = {{0, 1}, {10, 1}, {11, 4}, {101, -1}};
  // A price of 10 is just covered by region 1. At 11 region 2 has to pay, hence restaurant 4, and
  // 101 is more than either has, which gives -1 because the coins of region 3 do not count.
  for (auto [price, restaurant] : cases)
    EXPECT_EQ(CurrencyManager::GetEnoughCoinHotelId(price), restaurant) << price;
  EXPECT_EQ(CurrencyManager::GetGameRewardQuantity(RewardType::Coin, 1), 10);
  EXPECT_EQ(CurrencyManager::GetGameRewardQuantity(RewardType::Coin), 100) << "the newest region";
  EXPECT_EQ(CurrencyManager::GetGameRewardQuantity(RewardType::NSC), 3);
  EXPECT_EQ(CurrencyManager::GetGameRewardQuantity(RewardType::RUBY), 0);
}

TEST_F(CurrencyManagerTest, EveryShownBalanceIsReadAnewInOrder) {
  CurrencyManager::RaiseCurrencyEvent();
  // Coins, boosters, gems, fashion cards, free periods and rubies are raised once each, in this
  // order; clovers, tickets, decoration and loyalty cards are not.
  EXPECT_EQ(Heard(), "cbgfur");
}

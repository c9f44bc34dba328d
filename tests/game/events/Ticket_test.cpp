/*
 * Follows the golden ticket pass from a won level to the gift that is paid for it. Wins add points
 * to the saved total, the total decides which levels are reached, and Claim or the popup's buttons
 * pay the free and the golden gift of a level. BeginEvent hands an event window to the keeper, and
 * a window with another id makes the saved pass start over, so the tests use it to end, replace
 * and resume events. The fixture installs its table before it begins event 7. The last two tests
 * do without it: one kills the game again and again, the other looks for mistakes in a table.
 */
#include <memory>
#include <random>

#include "engine/object/Guarded.h"
#include "game/data/CurrencyManager.h"
#include "game/data/DataCommon.h"
#include "game/data/DataGoldenTicket.h"
#include "game/data/tables/TableGoldenTicket.h"
#include "game/events/EventKeeper.h"
#include "game/events/stages/ticket/GoldenTicketAPIManager.h"
#include "game/events/stages/ticket/GoldenTicketManager.h"
#include "game/events/stages/ticket/UIGoldenTicket.h"
#include "game/start/GameSceneManager.h"
#include "game/ui/popups/Popups.h"
#include "tests/game/monetisation/InGame.h"

using namespace GoldenTicket;
using Pass = GoldenTicketManager;

static DataGoldenTicket& Saved() { return DataManager::Get().goldenTicket; }

// The same id with an end in the past closes the running event, while another id begins a new one.
// Both ends are equal here; the test of waiting gifts sets them apart.
static void BeginEvent(int id, const std::string& end = "2099/01/01 00:00:00") {
  EventWindow window;
  window.id = id;
  window.time_to = window.time_show_to = end;
  APIManager::Keeper().Accept(std::make_shared<EventWindow>(window));
}

// Three levels above the start, of 50, 50 and 100 points; each gives coins, and gems to whoever has the
// ticket.
static void UsePlainTable() {
  auto table = std::make_shared<TableGoldenTicket>();
  // Pairs of lost levels and the points for the next win. The hard list starts at one loss, so a
  // win without any has no entry of its own.
  table->loss_points = {{GameMode::NORMAL, {{0, 10}, {1, 15}, {2, 20}}},
                        {GameMode::HARD, {{1, 40}, {2, 50}}}};
  // The number of a level is the size of the list before it is added, so 0 to 3. The points are
  // for each step, which puts the levels at totals of 0, 50, 100 and 200.
  for (int points : {0, 50, 50, 100})
    table->level_rewards.push_back({static_cast<int>(table->level_rewards.size()),
                                    points,
                                    {{RewardType::Coin, 100}, {RewardType::Gem, 7}}});
  table->featureUnlock = table->dropdownUnlock = {1, 1, 1};
  // Has to be the sum of the steps, and maxLevel the number of the last one; the table's own check
  // compares the sum.
  table->maxPoints = 200;
  table->maxLevel = 3;
  table->product_id = "golden_pass";
  Pass::TableConfigs = table;
}

class GoldenPass : public InGame {
 protected:
  void SetUp() override {
    InGame::SetUp();
    UsePlainTable();
    BeginEvent(7);
    Saved().SetShowFirstTut(1);
  }
  // Returns what the win was worth, which OnGameWin hands back through its second argument.
  static int Win(bool isHard = false) {
    int points = 0;
    Pass::OnGameWin(isHard, points);
    return points;
  }
  static void OpenPass() {
    Popups::Open<UIGoldenTicket>();
    Driver::Wait(1);
  }
  // The rows of the popup are named by level, starting with 0.
  static bool IsShown(const std::string& row, const std::string& part) {
    return Driver::IsShown("ticket_item_col(" + row + ")/" + part);
  }
};

TEST_F(GoldenPass, LostLevelsMakeTheNextWinWorthMore) {
  struct {
    // Five losses are beyond the list and count like its last entry.
    int losses, points;
  } cases[] = {{0, 10}, {1, 15}, {2, 20}, {5, 20}};
  for (auto [losses, points] : cases) {
    for (int i = 0; i < losses; ++i) Pass::CheckCountLoss();
    EXPECT_EQ(Win(), points) << losses << " losses";
  }
  EXPECT_EQ(Win(true), 50) << "a count below the first listed takes the last";
  // 195 and 10 would be 205; the total stops at maxPoints.
  Saved().SetTotalScores(195);
  Win();
  EXPECT_EQ(Saved().TotalScores(), 200);
  Pass::CheckCountLoss();
  EXPECT_EQ(Saved().LossCount(), 0) << "nothing is counted at the end of the ladder";
  EXPECT_FALSE(Pass::CanShowGoldenTicketOnGameWin());
}

TEST_F(GoldenPass, FillsItsBarOnceAndPaysEachGiftOnce) {
  // 50 points reach level 1 and the other 10 go towards the next 50, so the bar has to end at
  // 10/50 with level 2 ahead.
  Saved().SetTotalScores(60);
  OpenPass();
  EXPECT_FALSE(IsShown("1", "free/btnClaim")) << "the bar has not shown it yet";
  Driver::Wait(6);
  EXPECT_EQ(Driver::TextOf("progressBar/txtProgress"), "10/50");
  EXPECT_EQ(Driver::TextOf("progressBar/txtLevel"), "2");
  for (const char* level : {"0", "1"}) EXPECT_TRUE(IsShown(level, "free/btnClaim")) << level;
  EXPECT_FALSE(IsShown("2", "free/btnClaim"));
  EXPECT_FALSE(IsShown("0", "gold/btnClaim"));
  EXPECT_FALSE(Pass::Claim(TicketType::GOLDEN, 0)) << "without the ticket";
  int gems = DataManager::Get().GetGem();
  // The popup stays open: the golden buttons of the levels already reached have to appear without
  // opening it again.
  Pass::OnBuyGoldenTicketSuccess();
  for (const char* level : {"0", "1"}) EXPECT_TRUE(IsShown(level, "gold/btnClaim")) << level;
  EXPECT_FALSE(IsShown("2", "gold/btnClaim"));
  Driver::Wait(1);
  Driver::Tap("ticket_item_col(1)/gold/btnClaim");
  EXPECT_EQ(DataManager::Get().GetGem(), gems + 7);
  // The second claim of the same gift is refused, and the gems below stay as they were.
  EXPECT_FALSE(Pass::Claim(TicketType::GOLDEN, 1));
  EXPECT_EQ(DataManager::Get().GetGem(), gems + 7);
  PopupManager::Instance().CloseAllPopups();
  // Waits one second, not the six from above, so the bar must start where it stood before.
  OpenPass();
  EXPECT_EQ(Driver::TextOf("progressBar/txtProgress"), "10/50") << "what was shown is not shown again";
  EXPECT_FALSE(Driver::IsShown("UIGoldenTicket/preventTouch"));
}

TEST_F(GoldenPass, LeftOpenInTheNextEventItGivesAndSellsNothing) {
  Saved().SetTotalScores(60);
  OpenPass();
  Driver::Wait(6);
  int coins = CurrencyManager::GetCoin(1);
  BeginEvent(8);
  // The row was drawn for event 7. Its button is still there, but the gift behind it is gone with
  // that event.
  Driver::Tap("ticket_item_col(1)/free/btnClaim");
  EXPECT_EQ(CurrencyManager::GetCoin(1), coins);
  EXPECT_TRUE(Pass::GetListClaim(TicketType::FREE).empty());
  BeginEvent(8, "2001/01/01 00:00:00");
  Driver::Tap("UIGoldenTicket/btnBuy");
  EXPECT_FALSE(PopupManager::Instance().IsActivePopup(UIConstants::UIGoldenTicketPurchase));
  Driver::Wait(1);
  Driver::Tap("UIGoldenTicket/btnPlayDis");
  EXPECT_TRUE(Driver::IsShown("btnPlayDis/UITips")) << "it says why nobody can play";
  EXPECT_EQ(Driver::TextOf("UIGoldenTicket/txtHow"), "This pass is over.");
}

// With the ticket, two levels were reached, and one of the four gifts is taken. The event is over, or has
// made room for the next one.
TEST_F(GoldenPass, GiftsThatWaitComeAfterItsEnd) {
  // With 7 the event itself is over but may still be shown; with 8 another one takes its place.
  for (int next : {7, 8}) {
    SCOPED_TRACE(next);
    BeginEvent(7);
    Saved().SetTotalScores(60);
    Saved().SetBuyGoldenTicket(1);
    // Takes the golden gift of level 0. What waits is the free gifts of levels 0 and 1, 200 coins,
    // and the golden one of level 1, 7 gems.
    Saved().SetClaimListStringByType(TicketType::GOLDEN, 0);
    int coins = CurrencyManager::GetCoin(1), gems = CurrencyManager::GetGem();
    EventWindow window;
    window.id = next;
    window.time_to = next == 7 ? "2001/01/01 00:00:00" : "2099/01/01 00:00:00";
    window.time_show_to = "2099/01/01 00:00:00";
    // The second time brings the same window and the same scene, and neither a box nor a payment
    // may follow.
    for (int times = 0; times < 2; ++times) {
      APIManager::Keeper().Accept(std::make_shared<EventWindow>(window));
      GameSceneManager::Instance().LoadScene(SCENE_NAME::MAP);
      bool isBox = WaitFor([] { return Driver::IsShown("UIGiftBox/txtTap"); }, times == 0 ? 30 : 8);
      EXPECT_EQ(isBox, times == 0) << "once";
      if (isBox) Driver::Tap("UIGiftBox/btnClaim");
      Driver::Wait(4);
      EXPECT_EQ(CurrencyManager::GetCoin(1), coins + 200);
      EXPECT_EQ(CurrencyManager::GetGem(), gems + 7);
    }
    // Another id in between, so that event 7 begins anew in the second case and is not just the
    // one that has ended.
    BeginEvent(9);
  }
}

TEST_F(GoldenPass, ReachesTheTopWithoutHoldingThePlayer) {
  Saved().SetTotalScores(200);
  OpenPass();
  Driver::Wait(9);
  // There is no level after the third, so the bar stays full and does not start over at 0.
  EXPECT_EQ(Driver::TextOf("progressBar/txtProgress"), "100/100");
  EXPECT_EQ(Driver::TextOf("progressBar/txtLevel"), "3");
  EXPECT_TRUE(IsShown("3", "free/btnClaim"));
  EXPECT_FALSE(Driver::IsShown("UIGoldenTicket/preventTouch"));
  // One past the last level, which marks the top as shown.
  EXPECT_EQ(Saved().AnimLevel(), 4);
}

TEST_F(GoldenPass, ANewEventBeginsAnewAndKeepsAPaidTicket) {
  int gems = CurrencyManager::GetGem();
  Win();
  Pass::OnBuyGoldenTicketSuccess();
  BeginEvent(7, "2001/01/01 00:00:00");
  // No gift was taken with it, so it leaves event 7 and turns up again in event 8.
  EXPECT_EQ(Saved().BuyGoldenTicket(), 0) << "it was never used";
  BeginEvent(8);
  EXPECT_EQ(Saved().TotalScores(), 0);
  EXPECT_EQ(Saved().BuyGoldenTicket(), 1);
  EXPECT_TRUE(Pass::Claim(TicketType::GOLDEN, 0));
  EXPECT_EQ(CurrencyManager::GetGem(), gems + 7);
  BeginEvent(9);
  // In event 8 a golden gift was claimed, so the ticket is used up there and event 9 begins
  // without one.
  EXPECT_EQ(Saved().BuyGoldenTicket(), 0);
  BeginEvent(8);
  EXPECT_EQ(DataManager::Get().common.GoldenTicketEventId(), 8);
  // The store answers once the event is over.
  BeginEvent(8, "2001/01/01 00:00:00");
  // Notes a ticket that was paid for while no event could take it. UseOwedTicket leaves it
  // waiting, and event 9 gets it.
  DataManager::Get().common.SetInt("gt_owed", 1);
  Pass::UseOwedTicket();
  EXPECT_EQ(Saved().BuyGoldenTicket(), 0);
  BeginEvent(9);
  EXPECT_EQ(Saved().BuyGoldenTicket(), 1);
  // An end that cannot be read as a time counts as no event.
  BeginEvent(10, "no time at all");
  EXPECT_FALSE(Pass::HasTimeEvent());
}

// Every run compares the save with itself, wins a level, tries to claim a random gift and is
// killed. Gems have to match the golden gifts marked as claimed, and points the number of wins,
// wherever the kill falls.
TEST(GoldenPassGifts, ArePaidOnceWheneverTheGameIsKilled) {
  Play play;
  std::mt19937 random(5);
  // Both ends are included, so upTo(3) gives 0 to 3.
  auto upTo = [&](int most) { return static_cast<int>(random() % static_cast<unsigned>(most + 1)); };
  for (int run = 0; run < 80; ++run) {
    int level = upTo(3), frames = upTo(2), between = upTo(1);
    TicketType column = upTo(1) ? TicketType::GOLDEN : TicketType::FREE;
    play.RunEngine([&] {
      UsePlainTable();
      BeginEvent(7);
      Saved().SetBuyGoldenTicket(1);
      int claimed = static_cast<int>(Pass::GetListClaim(TicketType::GOLDEN).size());
      EXPECT_EQ(DataManager::Get().GetGem(), 7 * claimed);
      // The counter lies in the same save as the points: 7 wins go with 70 points, 20 and more
      // with 200.
      EXPECT_EQ(Saved().TotalScores(), std::min(200, 10 * DataManager::Get().common.GetInt("wins")));
      // Raised right before the win, with no frame in between, so that both are saved or lost
      // together.
      DataManager::Get().common.SetInt("wins", DataManager::Get().common.GetInt("wins") + 1);
      int points = 0;
      Pass::OnGameWin(false, points);
      EXPECT_EQ(points, 10);
      if (between) App::Step(Driver::kFrame);
      // Showing the gift box may fail as no screen is there. That must not end the run, since the
      // payment is what counts here.
      Guarded("no screen for the box", [=] { Pass::Claim(column, level); });
      for (int i = 0; i < frames; ++i) App::Step(Driver::kFrame);
      Play::Kill();
    });
  }
  // All four golden gifts at 7 gems each; the free ones give coins and do not enter this sum.
  play.RunEngine([] { EXPECT_EQ(DataManager::Get().GetGem(), 28); });
}

TEST(GoldenPassTable, NamesWhatCannotBePlayed) {
  TableGoldenTicket table;
  table.loss_points = {{GameMode::NORMAL, {{0, 10}}}};
  // The second row calls itself level 2 at index 1 and has one gift where two are needed. The
  // steps add up to 50, which maxPoints contradicts.
  table.level_rewards = {{0, 0, {{}, {}}}, {2, 50, {{}}}};
  table.maxPoints = 60;
  table.maxLevel = 1;
  EXPECT_EQ(table.Mistakes(),
            (std::vector<std::string>{"game mode 1 has no points", "level 2 stands in place 1",
                                      "level 2 needs a free and a golden gift",
                                      "the levels take 50 points, not 60"}));
}

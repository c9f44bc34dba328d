/*
 * Checks how daily quests are dealt, counted, claimed, replaced and expired, and how the game
 * shows them. The rule tests run DailyQuestManager on the small table from Pool, handed over by
 * Use, which also deals the first quests. The popup tests begin with WithQuestsDone, which writes
 * quests of the shipped table straight into the saved data before the game starts, and then go
 * through OpenQuests. The last test reads the shipped table itself. Progress, score and stage lie
 * in DataManager's dailyQuest, which manager and tests share.
 */
#include <gtest/gtest.h>

#include <map>
#include <set>

#include "engine/canvas/Button.h"
#include "engine/canvas/Layout.h"
#include "engine/canvas/ListView.h"
#include "engine/canvas/Stage.h"
#include "engine/data/Files.h"
#include "engine/time/Time.h"
#include "game/data/CurrencyManager.h"
#include "game/data/DataDailyQuest.h"
#include "game/data/DataManager.h"
#include "game/data/DataMap.h"
#include "game/data/Whereabouts.h"
#include "game/data/tables/TableDailyQuest.h"
#include "game/data/tables/TableGlobal.h"
#include "game/data/tables/TableManager.h"
#include "game/goals/daily_quests/DailyQuestController.h"
#include "game/goals/daily_quests/DailyQuestManager.h"
#include "game/monetisation/adverts/RewardedAdvert.h"
#include "game/ui/popups/Popups.h"
#include "tests/game/Player.h"

namespace {

constexpr int64_t kHour = 3'600'000;

DataDailyQuest& Saved() { return DataManager::Get().dailyQuest; }

// A task of each category and of one more of the first, all done by a won level.
TableDailyQuest Pool() {
  // Ends up with six easy tasks, two of each category: 1 and 4, 2 and 5, 3 and 6. With three held,
  // each category has one left to take the place of a claimed one.
  TableDailyQuest table;
  table.taskCooldown = table.cycleCooldown = 48 * 3600;
  for (int i = 0; i < 4; ++i) {
    TaskItem task;
    task.id = i + 1;
    // i % 3 + 1 gives the types 1, 2, 3 and 1 again.
    task.type = static_cast<TaskType>(i % 3 + 1);
    task.difficulty = TaskDifficulty::Easy;
    task.repeated = TaskRepeat::Always;
    task.unlockData = {1, 1, 1};
    task.countConfig.countType = TaskCountType::WinLevelAny;
    task.countConfig.goal = 1;
    task.reward = {{RewardType::Coin, 1}};
    task.goActionType = TaskGoActionType::Play;
    table.tasks.push_back(task);
  }
  table.tasks.push_back(table.tasks[1]);
  table.tasks.push_back(table.tasks[2]);
  // The copies need ids of their own, as saved progress is kept by id.
  table.tasks[4].id = 5;
  table.tasks[5].id = 6;
  // Each stage pays another decimal digit, so the balance tells which ones have paid: 11 gems are
  // the first and the second.
  int points[] = {2, 5, 9, 10}, gems[] = {1, 10, 100, 1000};
  for (int i = 0; i < 4; ++i)
    table.segments.push_back({i + 1, points[i], {100, 100}, {{RewardType::Gem, gems[i]}}});
  return table;
}

// Opens the feature at the given level of restaurant 1 and then hands the table over. The unlock
// data has to be set first, because quests are dealt and checked while the table is taken in.
// Calling it again with saved quests acts like a new start of the game.
void Use(TableDailyQuest table, int unlockLevel = 1) {
  TableManager::Instance().tableGlobal->unlockDailyQuest = {1, 1, unlockLevel};
  DailyQuestManager::SetData(std::make_shared<TableDailyQuest>(std::move(table)));
}

std::set<int> Held() {
  std::set<int> ids;
  for (const auto& [id, task] : Saved().GetAllTaskData()) ids.insert(id);
  return ids;
}
void Complete() { DailyQuestManager::OnGameWinEvent(10, 5, 8, 1, 0); }
// Returns false while the first quest on the list is not done. The list must not be empty.
bool ClaimFirst() { return DailyQuestManager::Claim(DailyQuestManager::GetAvailableTaskList().front()); }

}  // namespace

TEST(DailyQuests, EachStageOfTheBarPaysOnceInACycle) {
  EngineTest engine;
  Use(Pool());
  // Gems expected after the claim of that number. After the third entry the balance stays at 111
  // up to claim 12.
  std::map<int, int> gemsAfter{{2, 1}, {5, 11}, {9, 111}};
  int gems = 0;
  for (int claims = 1; claims <= 12; ++claims) {
    std::set<int> types;
    for (const TaskItem& task : DailyQuestManager::GetAvailableTaskList())
      types.insert(static_cast<int>(task.type));
    EXPECT_EQ(types.size(), 3u) << "a category is held twice";
    // A fresh quest must refuse the claim; one point then reaches its goal of 1, and the claim
    // succeeds. The quest that takes its place starts undone, so this repeats in each round.
    EXPECT_FALSE(ClaimFirst()) << "not done yet";
    Saved().AddScore(DailyQuestManager::GetAvailableTaskList().front().id, 1, 1);
    EXPECT_TRUE(ClaimFirst());
    if (gemsAfter.contains(claims)) gems = gemsAfter[claims];
    EXPECT_EQ(CurrencyManager::GetGem(), gems) << claims;
  }
  EXPECT_EQ(CurrencyManager::GetCoin(1), 12);
  std::set<int> held = Held();
  // 47 hours are within the cycle of 48, so the score of 12 stays. After 26 more the cycle is
  // over: score and stage go back to 0, but the held quests are not exchanged.
  Time::ShiftDeviceClock(47 * kHour);
  DailyQuestManager::CheckResetCycle();
  EXPECT_EQ(Saved().SegmentScore(), 12);
  Time::ShiftDeviceClock(26 * kHour);
  DailyQuestManager::CheckResetCycle();
  EXPECT_EQ(Saved().SegmentScore(), 0);
  EXPECT_EQ(Saved().SegmentStage(), 0);
  EXPECT_EQ(Held(), held);
}

TEST(DailyQuests, AreNewAfterADayOrTwoWhateverTheClockSaidBefore) {
  EngineTest engine;
  Use(Pool());
  Complete();
  // Saved end times now lie two years and two days ahead. Taking the table in again cuts them to
  // the full 48 hours and keeps the progress.
  Time::ShiftDeviceClock(-730 * 24 * kHour);
  Use(Pool());
  int id = *Held().begin();
  EXPECT_EQ(Saved().GetTaskDataById(id).sc, 1) << "what was done stays";
  EXPECT_EQ(DailyQuestManager::GetTaskTimeLeft(id), 48 * 3600);
  EXPECT_EQ(DailyQuestManager::GetCycleTimeLeft(), 48 * 3600);
}

TEST(DailyQuests, ATaskComesBackAsOftenAsItMay) {
  struct Case {
    TaskRepeat repeated;
    bool afterNext, afterCycle;
  };
  for (const Case& one : {Case{TaskRepeat::Always, true, true}, Case{TaskRepeat::OncePerCycle, false, true},
                          Case{TaskRepeat::OnlyOnce, false, false}}) {
    SCOPED_TRACE(static_cast<int>(one.repeated));
    EngineTest engine;
    // Task 1 and task 4 take turns.
    TableDailyQuest table = Pool();
    table.tasks[0].repeated = one.repeated;
    table.tasks[3].repeated = TaskRepeat::Always;
    Use(table);
    // Replaces a quest and returns the id of the one that came for it, or -1 if none could be
    // drawn.
    auto next = [](int id) {
      DailyQuestManager::ReplaceTask(id);
      return DailyQuestManager::newestTaskId;
    };
    // Either of the two may have been dealt first; the case has to start with task 1 held.
    if (Held().contains(4)) next(4);
    Complete();
    EXPECT_TRUE(DailyQuestManager::Claim(*DailyQuestManager::FindTask(1)));
    EXPECT_FALSE(DailyQuestManager::Claim(*DailyQuestManager::FindTask(1))) << "it is held no more";
    EXPECT_EQ(DailyQuestManager::newestTaskId, 4);
    // Only task 1 could follow task 4 here. If it may not come back, nothing is drawn, and task 4
    // can be tried again after the new cycle begins.
    EXPECT_EQ(next(4), one.afterNext ? 1 : -1);
    if (one.afterNext) continue;
    DailyQuestManager::StartCycle();
    EXPECT_EQ(next(4), one.afterCycle ? 1 : -1);
  }
}

TEST(DailyQuests, WhatTheTableNoLongerHoldsHarmsNothing) {
  EngineTest engine;
  Use(Pool());
  Complete();
  TableDailyQuest other = Pool();
  // None of the saved ids exist in this table, so the held quests and their progress have to give
  // way to new ones. The easy tasks must be dealt although the segments ask for another
  // difficulty.
  for (TaskItem& task : other.tasks) task.id += 100;
  for (SegmentConfig& segment : other.segments)
    segment.difficultyChance = {-1, -1};  // the hardest, of which there are none
  Use(other);
  EXPECT_EQ(DailyQuestManager::GetAvailableTaskList().size(), 3u);
  EXPECT_FALSE(DailyQuestManager::HasCompleteTask());
  Use(TableDailyQuest());
  Complete();
  EXPECT_FALSE(DailyQuestManager::HasCompleteTask());
}

TEST(DailyQuests, NothingCountsBeforeTheFeatureOpens) {
  EngineTest engine;
  Use(Pool());
  // The quests were dealt while the feature was open; now it needs level 10. A won level must not
  // count for them until the map stands at 9, which means that level 10 comes next.
  Use(Pool(), 10);
  Complete();
  EXPECT_FALSE(DailyQuestManager::HasCompleteTask());
  DataManager::Get().GetDataMap(1).SetLevel(9);
  Complete();
  EXPECT_TRUE(DailyQuestManager::HasCompleteTask());
}

TEST(DailyQuests, ExpiredTasksAreReplacedUnlessTheyAreDone) {
  EngineTest engine;
  Use(Pool());
  std::set<int> held = Held();
  int done = *held.begin();
  Saved().AddScore(done, 1, 1);
  // An hour more than the 48 that a quest lasts. Two of the three are replaced, one by each call;
  // the done one stays to be claimed.
  Time::ShiftDeviceClock(49 * kHour);
  int replaced = 0;
  while (DailyQuestManager::ReplaceFirstExpiredTask()) ++replaced;
  EXPECT_EQ(replaced, 2);
  EXPECT_TRUE(Held().contains(done));
  Time::ShiftDeviceClock(49 * kHour);
  Use(Pool());  // as at a start of the game
  EXPECT_EQ(Held().size(), 3u);
  TableDailyQuest fewer = Pool();
  // With room for one quest only, the two undone ones are dropped, and the done one can still be
  // claimed.
  fewer.taskLimit = 1;
  Use(fewer);
  EXPECT_EQ(Held(), std::set{done});
  EXPECT_TRUE(ClaimFirst());
}

namespace {

// A player for whom the quests are open, with three of them done and one claim missing to the first gift.
void WithQuestsDone() {
  DataManager& data = DataManager::Get();
  data.SetUnLock(2, 1);
  data.GetDataMap(1).SetLevel(40);
  data.GetDataMap(2).SetLevel(8);
  for (auto [id, type] : {std::pair{1, 1}, {21, 2}, {41, 3}}) {
    TaskData task;
    task.id = id;
    task.type = type;
    // Far more than these quests ask for, so they count as done.
    task.sc = 1000;
    task.cl = task.st = 1;
    // Far ahead, so that neither the quests nor the cycle have run out when the game starts.
    task.rt = "2999/01/01 00:00:00";
    data.dailyQuest.SaveModel(task);
  }
  data.dailyQuest.SetFirstTimeOpen(1);
  data.dailyQuest.SetCycleRefreshTime("2999/01/01 00:00:00");
  // The first gift of the bar needs 2 points, so the next claim reaches it.
  data.dailyQuest.SetSegmentScore(1);
}

void OpenQuests() {
  WaitForQuietMap();
  Driver::Tap("UIMap/btnDailyQuest");
  Driver::Wait(1);
}

}  // namespace

TEST(DailyQuests, OneSeesOnTheMapThatThereIsANewOne) {
  Play play;
  play.RunEngine(WithQuestsDone);
  play.Run([] {
    WaitForQuietMap();
    DailyQuestManager::ReplaceTask(1);
    Time::ShiftDeviceClock(25 * kHour);
    Driver::Until("btnDailyQuest/newTaskAnim", 5);
    Driver::Wait(1.4);
    const Node& tag = *Driver::Find("btnDailyQuest/newTaskAnim");
    // Positions have to be current before something is picked at the centre of the tag. Nothing at
    // all on top is fine, too; only a graphic that belongs to a button fails.
    Layout::Update();
    const Graphic* above = Stage::Pick(Stage::ToScreen(tag) * tag.LocalRect().Center());
    EXPECT_FALSE(above && above->node().GetInParents<Button>()) << "a button covers it";
  });
}

// While the map still had something else to show.
TEST(DailyQuests, OneThatWasClaimedIsNotAnnouncedAfterwards) {
  OnMap([] {
    Use(Pool());
    DailyQuestManager::GetAvailableTaskList();
    Complete();
    // The map begins its list of things to announce while the quests are open and done. All are
    // claimed before the list gets its turn, so no announcement may follow once the popups are
    // closed.
    Popups::Open<DailyQuestController>();
    MapController::Instance()->isInitAutoPopup = false;
    MapController::Instance()->CanAutoPopupList();
    while (ClaimFirst()) Driver::Wait(0.1);
    PopupManager::Instance().CloseAllPopups();
    Driver::Wait(2);
    EXPECT_FALSE(Driver::IsShown("UIDailyQuestUnlock"));
  });
}

TEST(DailyQuests, OneCanReadThatThereIsNoVideo) {
  Play play;
  play.RunEngine(WithQuestsDone);
  play.Run([] {
    OpenQuests();
    Node& button = *Driver::Find("task_item/btnClaim");
    // WaitForQuietMap has switched adverts off, so this request fails and a tip has to say so. As
    // a child of the list the tip would be clipped to it.
    RewardedAdvert::Watch(*button.GetComponent<Button>(), "TEST", {});
    Driver::Until("UITips", 12);
    EXPECT_FALSE(Driver::Find("UITips")->GetInParents<ListView>()) << "the list cuts the words off";
  });
}

// Killed so many frames after the tap, just when the claim also reaches a gift of the bar.
TEST(DailyQuests, AClaimIsNeitherLostNorPaidTwice) {
  for (int frames : {0, 1, 2, 60, 150}) {
    SCOPED_TRACE(frames);
    Play play;
    play.RunEngine(WithQuestsDone);
    play.Run([&] {
      OpenQuests();
      Driver::Find("task_item(0)/btnClaim")->GetComponent<Button>()->Press();
      for (int i = 0; i < frames; ++i) App::Step(Driver::kFrame);
      Play::Kill();
    });
    play.Run([&] {
      OpenQuests();
      // A score of 1 means that the claim was not saved before the kill and has to be made again.
      // Afterwards both ways must agree on score, stage, held quests and coins, so a claim saved
      // in part would show.
      if (Saved().SegmentScore() == 1) Driver::Tap("task_item(0)/btnClaim");
      EXPECT_EQ(Saved().SegmentScore(), 2);
      EXPECT_EQ(Saved().SegmentStage(), 1);
      EXPECT_EQ(Saved().GetAllTaskData().Count(), 3);
      EXPECT_FALSE(Saved().GetAllTaskData().Has(1));
      EXPECT_EQ(CurrencyManager::GetCoin(1), 100 + 150);
    });
  }
}

TEST(DailyQuests, ARowShowsTheNextQuestAfterAClaim) {
  Play play;
  play.RunEngine(WithQuestsDone);
  play.Run([] {
    OpenQuests();
    Driver::Tap("task_item(1)/btnClaim");
    Driver::Wait(0.5);
    // The back button comes half a second after the claim, before the gift box is answered. The
    // box must still appear.
    App::onBackButton();  // nobody misses the gift of the bar
    Driver::Wait(3);
    Driver::Tap("UIGiftBox/btnClaim");
    Driver::Wait(2);
    EXPECT_TRUE(Driver::IsShown("task_item(1)/btnGo"));
    // Filling the rows again must not reorder them: the new quest stays in row 1, between those
    // that are done.
    DailyQuestController::Instance()->scrollView->RefreshAllShown();  // as when it is scrolled
    EXPECT_TRUE(Driver::IsShown("task_item(1)/btnGo"));
    EXPECT_TRUE(Driver::IsShown("task_item(0)/btnClaim"));
    // Exactly the price of a refresh, which leaves 0 gems and still three quests.
    DataManager::Get().SetGem(5);
    Driver::Tap("task_item(1)/btnGemRefresh");
    EXPECT_EQ(CurrencyManager::GetGem(), 0);
    EXPECT_EQ(Saved().GetAllTaskData().Count(), 3);
    Driver::Tap("UIDailyQuest/btnClose");
    Driver::Wait(2);
    EXPECT_TRUE(Driver::IsShown("btnDailyQuest/redDot"));
  });
}

// The quest's coins, and those of the stage that it completes.
TEST(DailyQuests, TheShownBalanceNeverFallsAfterAClaim) {
  Play play;
  play.RunEngine(WithQuestsDone);
  play.Run([] {
    OpenQuests();
    Driver::Tap("task_item(0)/btnClaim");
    int shown = 0;
    // Looks at the shown number every 0.2 seconds for 8 seconds. The gift box is answered after
    // 5.2 of them, so the second sum arrives while the first has already been shown.
    for (int i = 0; i < 40; ++i) {
      Driver::Wait(0.2);
      int now = std::atoi(Driver::TextOf("UITopBar/txtCoin").c_str());
      EXPECT_GE(now, shown);
      shown = now;
      if (i == 25) Driver::Tap("UIGiftBox/btnClaim");
    }
    EXPECT_EQ(shown, 100 + 150);
  });
}

TEST(DailyQuests, TheLessonLeadsToNoVideo) {
  Play play;
  play.RunEngine([] {
    WithQuestsDone();
    // The done quests make way for two undone ones, so that the lesson has to choose where to
    // lead: past the video, to a level.
    for (int id : {1, 21, 41}) Saved().ClearTaskDataById(id);
    for (auto [id, type] : {std::pair{43, 3}, {1, 1}}) {  // the first is to watch one
      TaskData task;
      task.id = id;
      task.type = type;
      task.rt = "2999/01/01 00:00:00";
      Saved().SaveModel(task);
    }
  });
  play.Run([] {
    OpenQuests();
    DailyQuestController::Instance()->OnClickBtnGo();
    Driver::Wait(1);
    EXPECT_TRUE(Driver::IsShown("UILevelGoal"));
  });
}

TEST(DailyQuests, AQuestLeadsToTheRestaurantWhereItIsDone) {
  Play play;
  play.RunEngine([] {
    WithQuestsDone();
    DataManager::Get().GetDataMap(1).SetLevel(30);
    TaskData task;
    task.id = 22;
    task.type = 2;
    task.rt = "2999/01/01 00:00:00";
    Saved().ClearTaskDataById(21);
    Saved().SaveModel(task);
    // The quest asks for wins in restaurant 1 while the player stands in 2, so the Go button has
    // to change the restaurant before it shows the goal.
    Saved().SetRestIdWinSpecific(1);
  });
  play.Run([] {
    OpenQuests();
    EXPECT_EQ(GamePlay::Whereabouts::currentRes, 2);
    Driver::Tap("task_item(2)/btnGo");
    Driver::Wait(3);
    EXPECT_EQ(GamePlay::Whereabouts::currentRes, 1);
    EXPECT_TRUE(Driver::IsShown("UILevelGoal"));
    EXPECT_FALSE(Driver::IsShown("UIDailyQuest"));
  });
}

// Whatever is rolled and held, there must be a task to draw that can be done from the first day on.
TEST(DailyQuests, ThePoolThatIsShippedNeverRunsDry) {
  EngineTest engine;
  ASSERT_TRUE(TableManager::Instance().Init());
  const TableDailyQuest& table = *TableManager::Instance().tableDailyQuest;
  Json english = Json::Parse(Files::Read(App::Settings().content + "/texts/en/daily.json").value());
  Json vietnamese = Json::Parse(Files::Read(App::Settings().content + "/texts/vi/daily.json").value());
  std::map<std::pair<TaskDifficulty, TaskType>, int> open;
  std::set<int> seen;
  for (const TaskItem& task : table.tasks) {
    SCOPED_TRACE(task.id);
    EXPECT_TRUE(seen.insert(task.id).second);
    EXPECT_GT(task.countConfig.goal, 0);
    EXPECT_EQ(task.reward.size(), 1u);
    EXPECT_TRUE(task.unlockData.restId);
    std::string term = "DailyQuest/task_id_" + std::to_string(task.id);
    EXPECT_TRUE(english.Find(term) && vietnamese.Find(term));
    // Free quests can be done by playing or in the gem shop. Those with another action may depend
    // on something that is not there, so they don't count for the reserve below.
    bool isFree = task.goActionType == TaskGoActionType::Play ||
                  task.goActionType == TaskGoActionType::PlaySpecificRest ||
                  task.goActionType == TaskGoActionType::ShopGem;
    if (task.countConfig.countType == TaskCountType::GemSpend) {
      EXPECT_EQ(task.goActionType, TaskGoActionType::ShopGem) << "levels cost none";
    }
    if (isFree && task.repeated == TaskRepeat::Always) ++open[{task.difficulty, task.type}];
  }
  // Three difficulties times three categories. A kind without a free task has no entry in the map,
  // so its absence shows here and not in the loop.
  EXPECT_EQ(open.size(), 9u);
  // One of them may be held at the moment, and a quest can't replace itself, so a second one is
  // needed.
  for (const auto& [kind, count] : open) EXPECT_GE(count, 2) << "none may follow itself";
  EXPECT_GE(table.segments.size(), 2u);
  EXPECT_GT(table.taskCooldown, 0);
  EXPECT_GT(table.cycleCooldown, 0);
}

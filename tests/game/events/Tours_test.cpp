/*
 * Plays the world tour and the tulip event through taps, saved numbers, steered server answers and
 * moved clocks, then checks levels, hearts, gems and gifts. Most tests set up a DuringEvent, hold
 * a certain event on its server and play inside Run; a later Run goes on with what an earlier one
 * saved. PlayNext leads from an event's popup into a running level, the test decides that level by
 * calling its win or loss directly, and ArriveAgain brings the popup back on the map. Since the
 * game is shared state, the order of server, clock and game steps matters throughout.
 */
#include <array>
#include <filesystem>

#include "engine/device/DeviceLog.h"
#include "engine/time/Time.h"
#include "game/data/CurrencyManager.h"
#include "game/data/DataCommon.h"
#include "game/data/DataCurrency.h"
#include "game/data/DataHeartEvent.h"
#include "game/data/DataUtils.h"
#include "game/data/HeartManager.h"
#include "game/data/tables/TableManager.h"
#include "game/data/tables/TableStageEvents.h"
#include "game/events/stages/tours/EventHearts.h"
#include "game/events/stages/tours/EventTulipAPIManager.h"
#include "game/events/stages/tours/EventWTManagers.h"
#include "game/gameplay/GamePlayManager.h"
#include "game/level_screens/lessons/TutorialController.h"
#include "game/map/MapButton.h"
#include "game/start/GameSceneManager.h"
#include "game/ui/popups/Foreground.h"
#include "tests/game/Player.h"

using EventWT::EventManagers;
using GamePlay::GamePlayManager;
using Tulip = EventTulip::APIManager;

// Returns the game's own saved state by reference, so a number set through it counts for the
// running game at once.
static DataTulip& Bed() { return DataManager::Get().tulip; }

// From the event's popup into the next level.
static GamePlayManager& PlayNext(const std::string& popup, const std::string& goal, Action<> choose = {}) {
  // Lessons are turned off before the first tap, as one of them could otherwise stand between the
  // taps and the level. The switch is not set back here.
  GamePlay::TutorialController::isOff = true;
  Driver::Until(popup + "/btnPlay", 20);
  Driver::Wait(1);
  Driver::Tap(popup + "/btnPlay");
  Driver::Until(goal + "/btnPlay", 20);
  Driver::Wait(1);
  // Runs while the goal's popup is open, the last moment at which something such as a boost can be
  // chosen for the level.
  choose();
  Driver::Tap(goal + "/btnPlay");
  // An existing level is not enough: it must be in the game and its countCusCreat above 0. Only
  // then may a test win or lose it.
  auto isRunning = [] {
    auto* level = GamePlayManager::Instance();
    return level && level->IsInGame() && level->countCusCreat > 0;
  };
  // Throws instead of asserting, because the function has to return a reference and GoogleTest's
  // ASSERT macros work only in functions that return nothing.
  if (!WaitFor(isRunning)) throw std::runtime_error("the level does not begin");
  return *GamePlayManager::Instance();
}

// On the map, which shows the event by itself once what else it has to show is closed.
static void ArriveAgain(const std::string& popup) {
  Driver::Until("UIMap/btnPlay2", 20);
  // Tries up to 20 times, a second apart, and stops as soon as the popup is there. Running out of
  // tries is not reported, so the caller's next check has to notice it.
  for (int i = 0; i < 20 && !Driver::IsShown(popup); ++i) {
    Lessons::Skip();
    PopupManager::Instance().CloseAllPopups();
    // Comes after lessons have been skipped and popups closed, since the map shows the event by
    // itself only when nothing else is open.
    PopupManager::Instance().CheckShowMapAutoPopup();
    Driver::Wait(1);
  }
}

// A heart takes 1800 s and five are full. With 2 hearts and 4000 s, two grow back and 400 s count
// towards the next. With 4 hearts and 5400 s, three would be due but one fits, and the clock
// stops. The cases of 1799 s and 1800 s lie on either side of the step.
TEST(EventHearts, GrowBackByTheClock) {
  struct Case {
    int hearts, secondsAgo, then, left;  // left: seconds that go on counting; -1: none is on its way
  };
  for (const Case& one : {Case{3, 4000, 5, -1}, Case{2, 4000, 4, 400}, Case{4, 1799, 4, 1799},
                          Case{4, 5400, 5, -1}, Case{0, 1800, 1, 0}}) {
    SCOPED_TRACE(testing::Message() << one.hearts << " hearts, " << one.secondsAgo << " s");
    EngineTest engine;
    EventWT::HeartEventManager::Init();
    DataWorldTour& saved = DataManager::Get().worldTour;
    saved.SetHearts(one.hearts);
    // The saved time is the moment from which the next heart is counted, so setting it back has
    // the effect of having waited.
    saved.SetString("time_recovery", DateTime::Now().AddSeconds(-one.secondsAgo).ToString());
    EventWT::HeartEventManager::Update();
    EXPECT_EQ(saved.Hearts(), one.then);
    // With full hearts the saved time must be empty. Otherwise the time left is taken from 1800 to
    // get the seconds already counted, with one second allowed for the test's own running.
    if (one.left < 0)
      EXPECT_EQ(saved.GetString("time_recovery"), "");
    else
      EXPECT_NEAR(1800 - EventWT::HeartEventManager::GetTimeRecoverTimeLeft(), one.left, 1);
  }
}

TEST(EventHearts, UnlimitedTimeAddsUpToALimit) {
  EngineTest engine;
  // Two gifts, each 60 s short of the longest time, would together go well beyond it. The sum is
  // cut to the limit; the second gift is neither refused nor added in full.
  for (int i = 0; i < 2; ++i) kTulipHearts.AddUnlimited(kTulipHearts.longestUnlimited() - 60);
  EXPECT_NEAR(kTulipHearts.UnlimitedSeconds(), kTulipHearts.longestUnlimited(), 1);
}

TEST(EventHearts, FullOnesAreNotSold) {
  DuringEvent event("tulip");
  event.Run([] {
    auto buy = [] { return EventTulip::kHearts.ForSale().Buy(); };
    DataManager::Get().SetGem(100);
    // The event begins with full hearts, so this purchase must fail and leave the gems alone.
    EXPECT_FALSE(buy());
    EXPECT_EQ(CurrencyManager::GetGem(), 100);
    Bed().SetHearts(4);
    // The 1 goes with the heart that is gained, from 4 to 5, and not with the price, which is 10
    // gems: 100 become 90.
    EXPECT_EQ(EventTulip::kHearts.ForSale().ForGems(), 1);
    EXPECT_TRUE(buy());
    EXPECT_EQ(Bed().Hearts(), 5);
    EXPECT_EQ(CurrencyManager::GetGem(), 90);
  });
}

// They may grow back while it is watched, and the event may end.
TEST(EventHearts, WhoHasWatchedAVideoGetsSome) {
  // The first round rewards the player in a running event; in the second the event ends in the
  // meantime and the reward goes to the restaurants' hearts.
  for (bool isOver : {false, true}) {
    SCOPED_TRACE(isOver);
    DuringEvent event("world_tour");
    event.Run([&] {
      const EventHearts& hearts = EventWT::kHearts;
      hearts.grows.Take();
      Device::Steer("advert", "ok");
      hearts.Offer();
      Driver::Until("UIBuyHeartWT/btnWatch", 5);
      Driver::Wait(1);
      // Chosen before the tap, as the number the reward is added to. For the running event it is
      // the full count and not the present one, because the hearts are filled up right after the
      // tap. The reward must then go above full instead of being lost.
      int before = isOver ? HeartManager::GetHeart() : hearts.grows.most();
      Driver::Tap("UIBuyHeartWT/btnWatch");
      hearts.grows.Fill();
      if (isOver) {
        constexpr int64_t kTwoDays = 172'800'000;
        Time::SetWallClocks(Time::TrustedMillis() + kTwoDays, Time::DeviceMillis() + kTwoDays);
      }
      auto now = [&] { return isOver ? HeartManager::GetHeart() : hearts.grows.count(); };
      // Asks for the exact sum, so a reward that is cut off at the full count does not pass.
      EXPECT_TRUE(WaitFor([&] { return now() == before + hearts.perVideo(); }, 10)) << now();
      Driver::Wait(1);
      EXPECT_FALSE(Driver::IsShown("UIBuyHeartWT"));
    });
  }
}

TEST(WorldTour, TheLadderComesFromOpenRestaurantsAndStaysForOneRun) {
  DuringEvent event("world_tour");
  event.Run([] {
    // Needed before the loop, which would find nothing wrong with an empty ladder.
    ASSERT_TRUE(EventManagers::CheckRandomFinish());
    for (const auto& rung : EventManagers::listLevel) EXPECT_LE(rung.hotelId, 2);
    // Climbs the first stop. Gifts are numbered from 0, so gift 0 can now be claimed and gift 1
    // cannot.
    EventManagers::LevelUp();
    EXPECT_TRUE(EventManagers::SetClaimFree(0));
    EXPECT_FALSE(EventManagers::SetClaimFree(0));
    EXPECT_FALSE(EventManagers::SetClaimFree(1)) << "not climbed";
    EXPECT_FALSE(EventManagers::SetClaimVip(0)) << "without the pass";
    // Kept as text in the game's save, so that the next run can compare its own ladder with this
    // one.
    DataUtils::SetString("ladder", ToJson(EventManagers::listLevel).Write());
  });
  // The game starts again within the same tour: the ladder must be the one saved and not a new
  // draw, and the claimed gift must stay claimed.
  event.Run([] {
    EXPECT_EQ(ToJson(EventManagers::listLevel).Write(), DataUtils::GetString("ladder"));
    EXPECT_FALSE(EventManagers::SetClaimFree(0));
    // A restaurant that has only just opened is left out.
    DataManager::Get().GetDataMap(2).SetLevel(0);
    // An empty level_play makes CreatLevelToPlay draw again; with the old ladder still saved, the
    // change to the restaurants would not show.
    DataManager::Get().worldTour.SetString("level_play", "");
    EventManagers::CreatLevelToPlay();
    ASSERT_TRUE(EventManagers::CheckRandomFinish());
    for (const auto& rung : EventManagers::listLevel) EXPECT_EQ(rung.hotelId, 1);
    // Nowhere are there enough levels.
    auto table = std::make_shared<TableWorldTour>(*EventManagers::data);
    // Leaves one level to each restaurant, too few for a ladder. The map's button must then be
    // hidden rather than lead to a tour without stops.
    for (auto& [hotel, levels] : table->dicLevelData) levels.resize(1);
    EventManagers::SetData(table);
    DataManager::Get().worldTour.SetString("level_play", "");
    EventManagers::CreatLevelToPlay();
    MapButton::RefreshAll();
    EXPECT_FALSE(Driver::IsShown("UIMap/btnWorldTour"));
  });
  // Holds a new tour, in which the level reached before no longer counts and a ladder is drawn
  // afresh.
  event.Hold("{}");
  event.Run([] {
    EXPECT_EQ(EventManagers::GetCurrentLevel(), 1);
    EXPECT_TRUE(EventManagers::CheckRandomFinish());
  });
}

TEST(WorldTour, AnAnswerThatWasOvertakenEndsNothing) {
  DuringEvent event("world_tour");
  event.Hold(R"("gone")");
  event.Run([&] {
    // Only the answer is late. It still says what the server holds now, that there is no event,
    // and arrives after the answer to the request made later.
    event.server.Steer(R"({"faults": [{"path": "/event_wt_get_current", "late": 2}]})");
    EventManagers::GetEventData();  // "there is none", which takes its time
    // Gives the first request time to reach the server before the server's event is changed.
    Driver::Wait(0.5);
    event.Hold("{}");
    EventManagers::GetEventData();
    ASSERT_TRUE(WaitFor([] { return EventManagers::CheckRandomFinish(); }));
    EventManagers::LevelUp();
    // Longer than the 2 s of delay, so the old answer has come in by now. Had it been obeyed, the
    // level gained and the time left would be gone.
    Driver::Wait(4);
    EXPECT_EQ(EventManagers::GetCurrentLevel(), 2);
    EXPECT_GT(EventManagers::GetTimeRemainEvent(), 0);
  });
}

TEST(WorldTour, TheNextOneComesToAGameThatIsNeverClosed) {
  DuringEvent event("world_tour");
  event.Run([&] {
    int tour = EventManagers::GetRunId();
    // The server's clock goes by seconds and the game's by milliseconds: 7 x 86,400 = 604,800 s,
    // or 604,800,000 ms. All are moved by the same week, so that server and game agree on when the
    // new tour runs.
    event.server.Steer(R"({"clock": 604800})");
    event.Hold("{}");
    constexpr int64_t kWeek = 604'800'000;
    Time::SetWallClocks(Time::TrustedMillis() + kWeek, Time::DeviceMillis() + kWeek);
    // Arriving on the map is the only prompt the game gets here; the test does not ask for the
    // event itself.
    GameSceneManager::Instance().LoadScene(SCENE_NAME::MAP);
    EXPECT_TRUE(WaitFor([=] { return EventManagers::GetRunId() > tour; }));
    EXPECT_GT(EventManagers::GetTimeRemainEvent(), 0);
  });
}

TEST(WorldTour, APassThatArrivesTooLateIsForTheNextTour) {
  DuringEvent event("world_tour");
  event.Run([] {
    // The store puts the purchase off, and the game is ended before it is decided. The pass thus
    // arrives in a later run, when the tour it was bought in is gone.
    Device::Steer("store", "defer");
    EventManagers::BuyPass({});
    Driver::Wait(0.5);
    Play::Kill();
  });
  event.Hold(R"("gone")");
  event.Run([&] {
    Device::Steer("store", "agree");
    // With no tour to use it in, the pass is written down as owed. It makes nobody a VIP yet, but
    // the cards that belong to it are handed out straight away.
    EXPECT_TRUE(WaitFor([] { return DataManager::Get().common.GetInt("wt_owed") == 1; }));
    EXPECT_FALSE(EventManagers::IsVipUser());
    EXPECT_EQ(DataManager::Get().currency.GoldLoyaltyCard(), 4) << "that come with the pass, once";
    // A new tour redeems the owed pass by itself, without another purchase.
    event.Hold("{}");
    EventManagers::GetEventData();
    EXPECT_TRUE(WaitFor(&EventManagers::IsVipUser));
  });
}

TEST(WorldTour, AStopWonAfterTheEndDoesNotUseUpThePass) {
  DuringEvent event("world_tour");
  // A tenth of an hour, so the tour ends 360 s after it began.
  event.Hold(R"({"hours": 0.1})");
  event.Run([] {
    Device::Steer("store", "ok");
    EventManagers::BuyPass({});
    ASSERT_TRUE(WaitFor(&EventManagers::IsVipUser));
    DataManager::Get().common.SetInt("wt_owed", 1);  // another one, bought on another device
    Driver::Wait(1);
    Driver::Tap("UIMap/btnWorldTour");
    GamePlayManager& stop = PlayNext("UIWorldTour", "UILevelGoal");
    // The seconds that remain and one more, in milliseconds: with 350 s left the clocks move by
    // 351,000 ms. That puts the end between the start of the level and its win.
    int64_t toTheEnd = 1000 * (EventManagers::GetTimeRemainEvent() + 1);
    Time::SetWallClocks(Time::TrustedMillis() + toTheEnd, Time::DeviceMillis() + toTheEnd);
    stop.HandleGameWin();
    Driver::Until("UIWorldTourWin/btnContinue", 5);
    Driver::Wait(1);
    Driver::Tap("UIWorldTourWin/btnContinue");
    ArriveAgain("UIWorldTour");
    Driver::Wait(3);
    // The stop counts although it was won late, so its free gift is offered. The pass's gift is
    // not, because taking it would use up a pass that is kept for the next tour.
    EXPECT_TRUE(Driver::IsShown("reward_infor(0)/btnClaimFree"));
    EXPECT_FALSE(Driver::IsShown("reward_infor(0)/btnClaimVip"));
    EXPECT_EQ(Driver::TextOf("UIWorldTour/eventEnded"), "This tour is over. Your pass is for the next one!");
  });
  event.Hold("{}");
  // Two passes were paid for. The one carried over makes the player a VIP in this tour, and the
  // owed one stays at 1 for a tour after it.
  event.Run([] {
    EXPECT_EQ(EventManagers::GetCurrentLevel(), 1);
    EXPECT_TRUE(EventManagers::IsVipUser());
    EXPECT_EQ(DataManager::Get().common.GetInt("wt_owed"), 1) << "each that was paid for is worth a tour";
  });
}

TEST(WorldTour, SaysWhyItsPassCannotBeBought) {
  DuringEvent event("world_tour");
  event.Run([] {
    Driver::Tap("UIMap/btnWorldTour");
    Driver::Until("UIWorldTour/btnGetMore", 20);
    Driver::Wait(1);
    Driver::Tap("UIWorldTour/btnGetMore");
    Driver::Wait(1);
    // The connection goes only once the offer is open, so it is the purchase that fails for want
    // of it and has to give a message.
    Device::isOnline = false;
    Driver::Tap("uiOffer/btnBuy");
    Driver::Wait(1);
    Driver::Tap("UIMsgBox/btnYes");  // lies above the offer
  });
}

// Which the player may have played through long ago.
TEST(WorldTour, FromTheRestaurantOfAStopOneComesBack) {
  DuringEvent event("world_tour");
  event.Run([] {
    // Puts the first stop into restaurant 1 while the player's own is 2. Opening the goal's popup
    // already switches currentRes, before anything is played, so each way out has to switch it
    // back.
    auto openStop = [] {
      EventManagers::listLevel.front().hotelId = 1;
      Driver::Tap("UIMap/btnWorldTour");
      Driver::Wait(1);
      Driver::Tap("UIWorldTour/btnPlay");
      Driver::Until("UILevelGoal/btnClose", 5);
      EXPECT_EQ(GamePlayManager::currentRes, 1);
      Driver::Wait(1);
    };
    ASSERT_EQ(GamePlayManager::currentRes, 2);
    openStop();
    Driver::Tap("UILevelGoal/btnClose");
    Driver::Wait(1);
    Driver::Tap("UIWorldTour/btnClose");
    Driver::Wait(3);
    EXPECT_EQ(GamePlayManager::currentRes, 2) << "nothing was played";
    openStop();
    Driver::Tap("UILevelGoal/btnPlay");
    ASSERT_TRUE(
        WaitFor([] { return GamePlayManager::Instance() && GamePlayManager::Instance()->IsInGame(); }));
    // Plenty of coins in restaurant 1 and a loss put down to missing coins set the scene for an
    // upgrade there, which the map must not start by itself after a stop of the tour.
    DataManager::Get().SetCoin(1, 100000);
    GamePlayManager::previousState = GamePlay::GamePreviousState::NotEnoughCoin;
    GamePlayManager::Instance()->HandleGameLose();
    Driver::Until("UIWorldTourLose/btnClose", 5);
    Driver::Wait(1);
    Driver::Tap("UIWorldTourLose/btnClose");
    ASSERT_TRUE(WaitFor([] { return MapController::Instance() && GamePlayManager::currentRes == 2; }));
    EXPECT_FALSE(MapController::CanAutoUpgradeByWinLose()) << "this kitchen doesn't help with that level";
    // Looks once more when the map has come to rest, in case something that runs after arriving
    // moves the player again.
    WaitForQuietMap();
    EXPECT_EQ(GamePlayManager::currentRes, 2);
    openStop();
    PopupManager::Instance().CloseAllPopups();
    // Goes to the own restaurant and then to 1 by choice. The way back from a stop must be
    // forgotten by then, or it would undo what the player chose.
    MapController::Instance()->OnChooseRestaurant(2, 1);
    Driver::Wait(2);
    MapController::Instance()->OnChooseRestaurant(1, 1);
    Driver::Wait(3);
    EXPECT_EQ(GamePlayManager::currentRes, 1) << "chosen by the player";
  });
}

TEST(WorldTour, IsClimbedByTapsAndLeavesTheRestaurantsAlone) {
  DuringEvent event("world_tour");
  event.Run([] {
    // Taken before the first stop and compared at the end, to show that winning in the tour does
    // not raise the level of either restaurant.
    std::array before{DataManager::Get().GetDataMap(1).Level(), DataManager::Get().GetDataMap(2).Level()};
    while (HeartManager::GetHeart() > 0) HeartManager::Minus();  // a tour has lives of its own
    Driver::Tap("UIMap/btnWorldTour");
    GamePlayManager& stop = PlayNext("UIWorldTour", "UILevelGoal");
    // Set only when the level is running, so the start has been made with none of these hearts. A
    // loss must then take one of the tour's, 5 to 4, and leave these 3 alone.
    DataManager::Get().currency.SetHearts(3);
    stop.HandleGameLose();
    Driver::Until("UIWorldTourLose/btnPlay", 5);
    EXPECT_EQ(EventWT::HeartEventManager::GetHeart(), 4);
    EXPECT_EQ(HeartManager::GetHeart(), 3) << "of the restaurants";
    EXPECT_TRUE(Driver::IsShown("UIWorldTourLose/lostHeart"));
    Driver::Wait(1);
    Driver::Tap("UIWorldTourLose/btnPlay");
    Driver::Wait(3);
    // During unlimited time a loss costs nothing, so the tour's hearts still stand at 4 after this
    // one, as is checked later.
    EventWT::HeartEventManager::AddUnlimit(600);
    GamePlayManager::Instance()->HandleGameLose();
    Driver::Wait(1.5);
    EXPECT_FALSE(Driver::IsShown("UIWorldTourLose/lostHeart")) << "none is taken";
    Driver::Tap("UIWorldTourLose/btnPlay");
    Driver::Wait(3);
    // Read before the win: the star goes to the restaurant the stop is played in, although that
    // restaurant's level stays the same.
    int stars = DataManager::Get().GetDataMap(GamePlayManager::currentRes).StarGift();
    GamePlayManager::Instance()->HandleGameWin();
    EXPECT_EQ(DataManager::Get().GetDataMap(GamePlayManager::currentRes).StarGift(), stars + 1);
    EXPECT_EQ(EventManagers::GetCurrentLevel(), 2);
    Driver::Until("UIWorldTourWin/btnContinue", 5);
    Driver::Wait(1);
    // Leaves the win popup by the back button instead of its own, which must lead to the map just
    // as well.
    App::onBackButton();
    Driver::Until("UIMap/btnPlay2", 20);
    Driver::Wait(4);
    ArriveAgain("UIWorldTour");
    EXPECT_EQ(EventWT::HeartEventManager::GetHeart(), 4);
    std::array after{DataManager::Get().GetDataMap(1).Level(), DataManager::Get().GetDataMap(2).Level()};
    EXPECT_EQ(before, after);
    Device::Steer("store", "ok");
    EventManagers::BuyPass({});
    ASSERT_TRUE(WaitFor(&EventManagers::IsVipUser));
    // Both gifts of the first stop follow the same rule, so both functions go through the same
    // loop. The pass has to be bought before it, or the second one would refuse at the first call.
    for (auto claim : {&EventManagers::SetClaimFree, &EventManagers::SetClaimVip}) {
      EXPECT_TRUE(claim(0));
      EXPECT_FALSE(claim(0)) << "each gift once";
    }
  });
}

TEST(WorldTour, AStopOfTheLastTourLeadsNowhereInTheNext) {
  DuringEvent event("world_tour");
  event.Run([&] {
    int tour = EventManagers::GetRunId();
    Driver::Tap("UIMap/btnWorldTour");
    GamePlayManager& level = PlayNext("UIWorldTour", "UILevelGoal");
    // The next tour arrives while a stop of the old one is being played. The win must not be
    // credited to it: the level stays 1 and there is no gift to claim, yet the win popup still
    // appears.
    event.Hold("{}");
    EventManagers::GetEventData();
    ASSERT_TRUE(WaitFor([=] { return EventManagers::GetRunId() > tour; }));
    level.HandleGameWin();
    EXPECT_EQ(EventManagers::GetCurrentLevel(), 1);
    EXPECT_FALSE(EventManagers::HasUnclaimed());
    Driver::Until("UIWorldTourWin/btnContinue", 5);
  });
}

TEST(Tulip, ALevelOfTheLastRunCountsForNothingInTheNext) {
  DuringEvent event("tulip");
  event.Run([&] {
    int run = Tulip::GetRunId();
    Driver::Tap("UIMap/btnTulip");
    GamePlayManager& level = PlayNext("UIEventTulip", "UILevelGoalTulip");
    event.Hold("{}");
    Tulip::GetEventData();
    // The win may come only after the new run has taken over. The level counts what has been won,
    // so a run without a win stands at 0.
    ASSERT_TRUE(WaitFor([=] { return Tulip::GetRunId() > run; }));
    level.HandleGameWin();
    EXPECT_EQ(Tulip::GetCurrentLevel(), 0);
  });
}

// The table's second stage has the levels 5 to 8.
TEST(Tulip, ALostLevelLeadsBackToTheStagesFirst) {
  DuringEvent event("tulip");
  // Opens the question about quitting to see that it mentions the life at stake, but does not
  // answer it; the loss is then brought about directly.
  auto lose = [] {
    Driver::Tap("UIMap/btnTulip");
    GamePlayManager& level = PlayNext("UIEventTulip", "UILevelGoalTulip");
    Driver::Tap("btnPause");
    Driver::Wait(1);
    Driver::Tap("UIGamePause/btnQuit");
    Driver::Wait(1);
    EXPECT_NE(Driver::TextOf("UILoseHeart/txtMsg").find("life"), std::string::npos);
    level.HandleGameLose();
    Driver::Wait(1.5);
  };
  event.Run([&] {
    Bed().SetInt("stg", 1);
    // Four levels won is where the second stage begins, so a loss here has no progress to take and
    // costs only a heart, 5 to 4.
    Bed().SetInt("lv", 4);
    DataManager::Get().SetGem(34);
    lose();  // there is nothing to keep yet
    EXPECT_EQ(Tulip::GetCurrentLevel(), 4);
    EXPECT_EQ(Bed().Hearts(), 4);
    App::onBackButton();
    ArriveAgain("UIEventTulip");
    // The boost is set while the goal's popup is open, so its use must be reported under that
    // popup. The win raises the level from 4 to 5, and now there is something to lose.
    PlayNext("UIEventTulip", "UILevelGoalTulip", [] {
      GamePlayManager::boostData.noBurnt = true;
    }).HandleGameWin();
    EXPECT_EQ(DeviceLog::Last("analytics", "BoostSpent")->values.Find("detail")->AsText(),
              "LEVEL_GOAL_TULIP");
    Driver::Wait(1.5);
    App::onBackButton();
    ArriveAgain("UIEventTulip");
    EXPECT_FALSE(MapController::CanAutoPopLevelGoal()) << "of the own restaurant, where nothing was won";
    PlayNext("UIEventTulip", "UILevelGoalTulip").HandleGameLose();
    Driver::Wait(1.5);
    // Keeping the place costs all 34 gems. The level then stays at 5 and the hearts at 4, and the
    // goal's popup opens again for another try.
    Driver::Tap("UIConfirmTulip/btnGem");
    EXPECT_EQ(CurrencyManager::GetGem(), 0);
    Driver::Until("UILevelGoalTulip/btnPlay", 5);
    Driver::Wait(1);
    Driver::Tap("UILevelGoalTulip/btnPlay");
    Driver::Wait(3);
    EXPECT_EQ(Tulip::GetCurrentLevel(), 5);
    EXPECT_EQ(Bed().Hearts(), 4);
    GamePlayManager::Instance()->HandleGameLose();
    Driver::Wait(1);
    // Ending the game while the offer is open must not save the place or the heart: the next run
    // finds level 4 and 3 hearts.
    Play::Kill();  // instead of an answer
  });
  event.phone.Run([] {
    ASSERT_TRUE(WaitFor([] { return Tulip::GetCurrentLevel() == 4; }));
    EXPECT_EQ(Bed().Hearts(), 3);
  });
}

TEST(Tulip, ACompleteStagePaysOnce) {
  DuringEvent event("tulip");
  event.Run([] {
    int gems = CurrencyManager::GetGem();
    Bed().SetInt("lv", 4);
    Driver::Tap("UIMap/btnTulip");
    // Short on purpose: the gems are already there before the gift box has been opened, so leaving
    // early cannot lose them.
    Driver::Wait(0.2);
    EXPECT_EQ(Tulip::GetCurrentStage(), 1);
    // The stage just completed is the one GetCurrentStage counted as 0, and its reward stands
    // under 1 in stage_data.
    EXPECT_EQ(CurrencyManager::GetGem(), gems + Tulip::data->stage_data.at(1).reward[0].number);
    EXPECT_FALSE(Tulip::ClaimStage());
    Driver::Wait(3);
    Driver::Until("UIGiftBox/txtTap", 10);
    Driver::Tap("UIGiftBox/btnClaim");
    Driver::Wait(4);
    // The progress goes on from the first stage's levels: 4 are won, and the second stage ends at
    // 8.
    EXPECT_EQ(Driver::TextOf("UIEventTulip/txtProgress"), "4/8");
    EXPECT_TRUE(Driver::IsShown("UIEventTulip/btnPlay"));
  });
}

// Its last level was won when the time was up.
TEST(Tulip, ACompleteStageIsPaidThoughTheEventIsOver) {
  DuringEvent event("tulip");
  event.Run([&] {
    int gems = CurrencyManager::GetGem();
    Bed().SetInt("lv", 4);
    event.Hold(R"("end")");
    Tulip::GetEventData();
    // Wait until the end has been taken in, which sets the level back to 0. Only then does the
    // LevelUp below come too late to count for the next run.
    ASSERT_TRUE(WaitFor([] { return Tulip::GetCurrentLevel() == 0; }));
    Tulip::LevelUp();
    EXPECT_EQ(Tulip::GetCurrentLevel(), 0) << "the next run begins at the beginning";
    // The saved gift is found on the way to the map, so it is paid without the event's popup,
    // which is closed to the player by now.
    GameSceneManager::Instance().LoadScene(SCENE_NAME::MAP);
    ASSERT_TRUE(WaitFor([] { return Driver::IsShown("UIGiftBox/txtTap"); }));
    EXPECT_EQ(CurrencyManager::GetGem(), gems + Tulip::data->stage_data.at(1).reward[0].number);
  });
}

// The place is not for sale any more, be it that the level was lost then, or that the player thinks it over.
TEST(Tulip, NoSecondChanceIsSoldAfterItsEnd) {
  for (bool isOffered : {false, true}) {
    SCOPED_TRACE(isOffered);
    DuringEvent event("tulip");
    event.Run([&] {
      // Two levels won, in the middle of the first stage, so a loss has something to take and a
      // second chance would normally be offered.
      Bed().SetInt("lv", 2);
      DataManager::Get().SetGem(100);
      Driver::Tap("UIMap/btnTulip");
      GamePlayManager& level = PlayNext("UIEventTulip", "UILevelGoalTulip");
      auto end = [] {
        constexpr int64_t kTwoDays = 172'800'000;
        Time::SetWallClocks(Time::TrustedMillis() + kTwoDays, Time::DeviceMillis() + kTwoDays);
      };
      // In the first round the event ends before the loss, and no offer may appear. In the second
      // it ends while the offer is open, and accepting it must take no gems. Both must end at the
      // popup for a lost level.
      if (!isOffered) end();
      level.HandleGameLose();
      Driver::Wait(1.5);
      EXPECT_EQ(Driver::IsShown("UIConfirmTulip"), isOffered);
      if (isOffered) {
        end();
        Driver::Tap("UIConfirmTulip/btnGem");
        Driver::Wait(1.5);
      }
      EXPECT_TRUE(Driver::IsShown("UIGameLoseTulip"));
      EXPECT_EQ(CurrencyManager::GetGem(), 100);
    });
  }
}

TEST(Tulip, WithoutItsKitchenOneIsBackInTheOwnRestaurant) {
  DuringEvent event("tulip");
  event.Run([&] {
    Driver::Tap("UIMap/btnTulip");
    Driver::Until("UIEventTulip/btnPlay", 5);
    Driver::Wait(1);
    Driver::Tap("UIEventTulip/btnPlay");
    Driver::Until("UILevelGoalTulip/btnPlay", 5);
    Driver::Wait(1);
    // Removed after the goal's popup has opened, so the kitchen is missed only when the level is
    // about to load.
    std::filesystem::remove_all(App::Settings().data + "/GamePlayData/Rest/Restaurant101");
    Driver::Tap("UILevelGoalTulip/btnPlay");
    Driver::Until("UIMsgBox", 20);
    // The message alone is not the end of it: the loading screen must be gone as well, so that the
    // player can go on from restaurant 2.
    ASSERT_TRUE(WaitFor([] { return Foreground::IsFree(Foreground::Loading | Foreground::Elsewhere); }));
    EXPECT_EQ(GamePlayManager::currentRes, 2);
  });
}

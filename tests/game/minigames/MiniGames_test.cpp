/*
 * Plays the memory grid and card pairs by taps on a simulated phone, and checks the hub around
 * them: tickets, gifts, boosters, conversions and downloads. The fixture owns one server and one
 * phone. Where a test runs the phone more than once, the later run starts the app again with what
 * the earlier one saved, which is how lost and repeated payments are found. Tests act through
 * Driver and read the result from the screen, the saved data or the running game. Some set scores,
 * levels or balances directly to reach a case quickly.
 */
#include <gtest/gtest.h>

#include <filesystem>

#include "engine/canvas/Screen.h"
#include "engine/canvas/Stage.h"
#include "engine/data/Files.h"
#include "engine/device/DeviceLog.h"
#include "game/data/CurrencyManager.h"
#include "game/data/DataCurrency.h"
#include "game/data/DataDownLoad.h"
#include "game/data/DataMap.h"
#include "game/data/DataMiniGame.h"
#include "game/data/EncryptUtils.h"
#include "game/data/GrowsBack.h"
#include "game/data/tables/RestDataManager.h"
#include "game/data/tables/TableGlobal.h"
#include "game/data/tables/TableManager.h"
#include "game/data/tables/TableMiniGame.h"
#include "game/minigames/card_pairs/GamePlayController.h"
#include "game/minigames/hub/MiniGameController.h"
#include "game/minigames/hub/TicketMiniGameManager.h"
#include "game/minigames/hub/UIBuyTicketMiniGame.h"
#include "game/minigames/hub/UIConvertStoneMiniGame.h"
#include "game/minigames/hub/UIMiniGame.h"
#include "game/minigames/memory_grid/GameController.h"
#include "game/monetisation/adverts/AllAdsManager.h"
#include "game/monetisation/store/Purchase.h"
#include "game/server/mail/EmailManager.h"
#include "game/start/GameSceneManager.h"
#include "game/ui/popups/Popups.h"
#include "tests/game/Player.h"
#include "tests/game/server/Account.h"

static DataMiniGame& Saved() { return DataManager::Get().minigame; }
static bool IsPlaying() { return MiniGameController::Instance().IsPlaying(); }

// A player on the map, whose mini-games are downloaded and their help read.
class MiniGames : public testing::Test {
 protected:
  // Starts the app, waits until the map is quiet and then runs the test's part. It can be called
  // again in one test, also after Play::Kill, and then finds the saved data of the run before.
  void OnTheMap(const std::function<void()>& play) {
    phone.Run([&] {
      Arrive();
      WaitForQuietMap();
      // Marks the help of both games as read, so that it does not open over the board at the first
      // start.
      for (const char* seen : {"tut_grid", "tut_card"}) Saved().SetInt(seen, 1);
      play();
    });
  }
  static void OpenHub() {
    Popups::Open<UIMiniGame>();
    Driver::Wait(0.7);
  }
  // Opens the hub if it is not there and taps the game's button. It does not check that the game
  // has begun, so tests can also use it where the start is refused.
  static void Start(const std::string& game) {
    if (!UIMiniGame::Instance()) OpenHub();
    Driver::Tap(game + "/btnPlay");
    Driver::Wait(0.1);
  }

  // The order matters: the phone is built with the server, so the server must be built first and
  // destroyed last.
  GameServer server;
  Phone phone{server, 30};
};

// --- cookie hunt

static MemoryGrid::GameController& Grid() { return *MemoryGrid::GameController::Instance(); }
// A found square leaves the list, so calling this again finds the next one. The list must not be
// empty.
static void FindNext() { Driver::Tap(Grid().listItemActive.front()->node().name); }
// Taps the first square that is on the board and hides no cookie. The node's IsActive tells
// whether the square is in use, while the square's own isActive marks a cookie.
static void TapWrongSquare() {
  for (const auto& square : Grid().listObject)
    if (square->node().IsActive() && !square->isActive) return Driver::Tap(square->node().name);
}

TEST_F(MiniGames, CookiesAreShownAndThenFoundByMemory) {
  OnTheMap([] {
    Start("MemoryGrid");
    ASSERT_TRUE(IsPlaying());
    // The ticket is taken at the start: 3 become 2.
    EXPECT_EQ(TicketMiniGameManager::GetHeart(), 2);
    EXPECT_EQ(Driver::TextOf("txtFound"), "0/3");
    EXPECT_EQ(Grid().listItemActive.size(), 3u);
    EXPECT_TRUE(Grid().listItemActive.front()->iconCorrect->IsActive());
    Driver::Wait(2.7);
    EXPECT_EQ(Grid().timer->Left(), 1) << "the clock waits for the player to look";
    // With the 0.1 seconds from Start, 2.8 have passed and the cookies are still shown, so a tap
    // is refused. At 3.2 they are covered, which is why other tests wait that long.
    EXPECT_THROW(FindNext(), DriverError);
    Driver::Wait(0.4);
    EXPECT_FALSE(Grid().listItemActive.front()->iconCorrect->IsActive());
    // Keeps the name, because the square is no longer in the list once it is found.
    std::string found = Grid().listItemActive.front()->node().name;
    FindNext();
    EXPECT_TRUE(Driver::IsShown(found + "/iconCorrect"));
    Driver::Tap(found);
    EXPECT_EQ(Driver::TextOf("txtFound"), "1/3") << "it counts once";
    FindNext();
    FindNext();
    EXPECT_EQ(Driver::TextOf("txtFound"), "3/3");
    Driver::Wait(0.6);
    EXPECT_EQ(Grid().currentScore, 3);
    EXPECT_EQ(Driver::TextOf("txtFound"), "0/4");

    // Given up while the next level is on its way: it does not reach into the new run.
    Driver::Wait(3.1);
    for (int i = 0; i < 4; ++i) FindNext();
    // Pauses right after the last cookie, before the 0.6 seconds are over in which the next level
    // comes.
    Driver::Tap("btnPause");
    Driver::Wait(0.5);
    Driver::Tap("pausePanel/btnQuit");
    Driver::Wait(0.5);
    // 3 from the first level and 4 from the second.
    EXPECT_EQ(Grid().currentScore, 7) << "what was found counts";
    EXPECT_EQ(Driver::TextOf("finish/txtPanel"), "Well played");
    Driver::Tap("finish/btnReplay");
    Driver::Wait(1);
    EXPECT_EQ(TicketMiniGameManager::GetHeart(), 1);
    // Had the old run's change of level still come through, this would not be 1 with three
    // cookies.
    EXPECT_EQ(Grid().currentLevelPlay, 1);
    EXPECT_EQ(Grid().currentScore, 0);
    EXPECT_EQ(Grid().listItemActive.size(), 3u);

    Driver::Tap("btnPause");
    Driver::Wait(0.5);
    Driver::Tap("pausePanel/btnQuit");
    Driver::Wait(0.5);
    EXPECT_EQ(Driver::TextOf("finish/txtPanel"), "Next time!") << "nothing was found";
    Driver::Tap("finish/btnBack");
    Driver::Wait(1);
    EXPECT_FALSE(IsPlaying());
    EXPECT_FALSE(Driver::IsShown("UIMemoryGrid"));
    EXPECT_TRUE(Driver::IsShown("UIMiniGame/MemoryGrid"));
  });
}

TEST_F(MiniGames, AWrongSquareCostsAChanceWhosePriceGrows) {
  OnTheMap([] {
    DataManager::Get().SetGem(100);
    Start("MemoryGrid");
    // The first chance costs 10 gems and the second 20. The level begins anew after each, so the
    // count is 1/3 in both rounds.
    for (int price : {10, 20}) {
      Driver::Wait(3.2);
      FindNext();
      TapWrongSquare();
      EXPECT_EQ(Driver::TextOf("txtFound"), "1/3");
      int boosters = Saved().MiniGameReset();
      Driver::Tap("boosters/MiniGameReset");
      EXPECT_EQ(Saved().MiniGameReset(), boosters) << "the level is lost; starting it again would cheat";
      // The offer does not come at once: it is still absent after 1.5 seconds and there after 2.5.
      Driver::Wait(1.5);
      EXPECT_FALSE(Driver::IsShown("secondChance"));
      Driver::Wait(1);
      EXPECT_EQ(Driver::TextOf("secondChance/txtPrice"), std::to_string(price));
      // The game already waits behind the offer, so losing the focus must not put a pause panel on
      // top.
      App::onFocus(false);
      EXPECT_FALSE(Driver::IsShown("pausePanel"));
      int gems = CurrencyManager::GetGem();
      Driver::Tap("secondChance/btnGem");
      EXPECT_EQ(CurrencyManager::GetGem(), gems - price);
      EXPECT_EQ(Grid().listItemActive.size(), 3u);
    }
    // Here the level is running again, in the time for looking, and the same loss of focus does
    // open the pause panel.
    App::onFocus(false);
    App::onFocus(true);
    EXPECT_TRUE(Driver::IsShown("pausePanel"));
    Driver::Wait(10);
    EXPECT_EQ(Grid().timer->Left(), 1) << "everything waits";
    Driver::Tap("pausePanel/btnBack");
    // The time for looking has stood still too, so the cookies are still to be seen.
    EXPECT_TRUE(Driver::IsShown(Grid().listItemActive.front()->node().name + "/iconCorrect"));
    Driver::Wait(4);
    int hints = Saved().MiniGameHint();
    // A hint finds one cookie, so three of them win the first level.
    for (int i = 0; i < 3; ++i) Driver::Tap("boosters/MiniGameHint");
    EXPECT_EQ(Saved().MiniGameHint(), hints - 3);
    Driver::Wait(0.6);
    EXPECT_EQ(Grid().currentLevelPlay, 2);
    Driver::Tap("boosters/MiniGameHint");  // none are left: some are sold, and the game waits
    Driver::Wait(8);
    EXPECT_TRUE(Driver::IsShown("boosterSale"));
    EXPECT_EQ(Grid().timer->Left(), 1);
    Driver::Tap("boosterSale/btnBuy");
    EXPECT_EQ(Saved().MiniGameHint(), 3);
    // 100 less 10 and 20 for the chances and 20 for the hints.
    EXPECT_EQ(CurrencyManager::GetGem(), 50);
  });
}

TEST_F(MiniGames, ADoubleTapOnContinueTurnsNoSquare) {
  OnTheMap([] {
    Start("MemoryGrid");
    Driver::Wait(3.2);
    Driver::Tap("btnPause");
    Driver::Wait(0.5);
    // The first tap closes the panel, and the second, 0.2 seconds later, falls on what was beneath
    // it.
    Driver::TapTwice("pausePanel/btnBack", 0.2);
    EXPECT_FALSE(Driver::IsShown("pausePanel"));
    for (const auto& square : Grid().listObject)
      EXPECT_FALSE(square->isFound || square->iconWrong->IsActive()) << square->node().name;
    FindNext();
    EXPECT_EQ(Driver::TextOf("txtFound"), "1/3");
  });
}

TEST_F(MiniGames, ARecordStandsThoughThePhoneEndsTheRun) {
  OnTheMap([] {
    Start("MemoryGrid");
    Driver::Wait(3.2);
    Driver::Tap("btnHelp");
    Driver::Wait(0.6);
    // The help has two pages, and the back button leaves them one at a time.
    for (int page = 0; page < 2; ++page) {
      EXPECT_TRUE(Grid().IsHelpShown());
      App::onBackButton();
      Driver::Wait(0.6);
    }
    EXPECT_FALSE(Grid().IsHelpShown());
    for (int i = 0; i < 3; ++i) FindNext();
    Driver::Wait(1);
    // Ends the app in the middle of the run, without the finish panel, so the record has to be
    // saved by then.
    Play::Kill();
  });
  OnTheMap([] { EXPECT_EQ(Saved().GetInt("best_score_grid"), 3); });
}

// As somebody does who taps on, and doesn't look what has opened there.
static void TapUnseen(const std::string& path) {
  const Node& button = Present(Driver::Find(path));
  Vec2 place = Stage::ToScreen(button) * button.LocalRect().Center();
  Input::PointerDown(place);
  Input::PointerUp(place);
}

// The clock runs out while the player taps on.
TEST_F(MiniGames, AnOfferIsSeenBeforeItIsBought) {
  OnTheMap([] {
    DataManager::Get().SetGem(100);
    Start("MemoryGrid");
    Driver::Wait(3.2);
    TapWrongSquare();
    Driver::Until("secondChance/btnGem", 5);
    // Four taps within the first moments of the offer buy nothing. After 0.8 seconds the same
    // button answers, and the price of 10 is taken once.
    for (int tap = 0; tap < 4; ++tap) {
      TapUnseen("secondChance/btnGem");
      Driver::Wait(0.2);
    }
    EXPECT_EQ(CurrencyManager::GetGem(), 100);
    Driver::Tap("secondChance/btnGem");
    EXPECT_EQ(CurrencyManager::GetGem(), 90);
  });
}

TEST_F(MiniGames, OnlySoManyChancesAreHadForAVideo) {
  OnTheMap([] {
    // Consent and adverts are set before the advert manager starts.
    Device::Steer("consent", "ok");
    Device::Steer("advert", "ok");
    AllAdsManager::Instance().DoStart();
    Start("MemoryGrid");
    for (bool isOffered : {true, true, false}) {
      Driver::Wait(4);
      TapWrongSquare();
      Driver::Until("secondChance/btnGem", 5);
      Driver::Wait(1);
      // A video could be shown, so if the button is missing in the third round, it is the limit
      // that hides it.
      ASSERT_TRUE(AllAdsManager::Instance().IsCanShowRewardedVideo());
      ASSERT_EQ(Driver::IsShown("secondChance/btnAds"), isOffered);
      if (!isOffered) break;
      Driver::Tap("secondChance/btnAds");
      ASSERT_TRUE(WaitFor([] { return !Driver::IsShown("secondChance"); }));
    }
  });
}

// --- card pairs

static CardGame::GamePlayController& Cards() { return *CardGame::GamePlayController::Instance(); }
// The names of two cards, equal or not.
static std::pair<std::string, std::string> TwoCards(bool areEqual) {
  const auto& cards = Cards().listItemCard;
  for (const auto& one : cards)
    for (const auto& other : cards)
      if (one != other && !one->isShow && !other->isShow && (one->cardId == other->cardId) == areEqual)
        return {one->node().name, other->node().name};
  return {};
}
// Needs a pair of the wanted kind on the board, as it taps the names without looking at them.
static void TurnTwo(bool areEqual) {
  auto [one, other] = TwoCards(areEqual);
  Driver::Tap(one);
  Driver::Tap(other);
}

TEST_F(MiniGames, EqualCardsAreTakenAndOthersTurnBack) {
  OnTheMap([] {
    DataManager::Get().SetGem(100);
    Start("CardPairs");
    Driver::Wait(0.5);
    ASSERT_EQ(Cards().listItemCard.size(), 6u);
    // Cards that were taken still count as shown, so this grows by two with each pair found.
    auto faceUp = [] {
      return std::ranges::count_if(Cards().listItemCard, [](const auto& card) { return card->isShow; });
    };
    TurnTwo(false);
    // Two unequal cards are still open, so neither this tap nor the hint may do anything.
    Driver::Tap(TwoCards(false).first);
    int hints = Saved().MiniGameHint();
    Driver::Tap("boosters/MiniGameHint");
    EXPECT_EQ(Saved().MiniGameHint(), hints) << "a third card cannot be turned";
    EXPECT_EQ(faceUp(), 2);
    Driver::Wait(1.3);
    EXPECT_EQ(faceUp(), 0);
    TurnTwo(true);
    Driver::Wait(0.8);
    EXPECT_EQ(faceUp(), 2);
    // Now no card waits for its partner, so the hint is spent and takes a pair: 2 become 4.
    Driver::Tap("boosters/MiniGameHint");
    EXPECT_EQ(Saved().MiniGameHint(), hints - 1);
    Driver::Wait(0.8);
    EXPECT_EQ(faceUp(), 4);

    // Time runs out, some is bought, and runs out again.
    Driver::Wait(30);
    EXPECT_EQ(Driver::TextOf("moreTime/txtPrice"), "8");
    Driver::Tap("moreTime/btnGem");
    Driver::Wait(0.1);
    // What was bought is a part of the full time, a little of which has already run.
    EXPECT_NEAR(Cards().timer->Left(), 0.28, 0.02);
    EXPECT_EQ(faceUp(), 4) << "what was taken stays taken";
    Driver::Wait(8);
    Driver::Tap("moreTime/btnNo");
    Driver::Wait(0.5);
    Driver::Tap("secondChance/btnGem");
    // 100 less 8 for more time and 10 for the second chance.
    EXPECT_EQ(CurrencyManager::GetGem(), 82);
    // Unlike more time, the second chance lays the cards out anew.
    EXPECT_EQ(faceUp(), 0);

    Driver::Wait(0.5);
    for (int i = 0; i < 3; ++i) {
      TurnTwo(true);
      // No wait after the last pair, so that the clock is read before the next level begins.
      if (i < 2) Driver::Wait(0.7);
    }
    float left = Cards().timer->Left();
    Driver::Wait(0.5);
    EXPECT_EQ(Cards().timer->Left(), left) << "the last pair stops the clock";
    Driver::Wait(0.2);
    EXPECT_EQ(Cards().currentLevelPlay, 2);
    EXPECT_EQ(Cards().currentScore, 3);
  });
}

// --- the frame of all games

TEST_F(MiniGames, TheHighestGiftReachedIsPaidOnce) {
  OnTheMap([] {
    Start("CardPairs");
    // Stage -1 means that no gift is reached yet. A score of 6 is half of the first goal, 12.
    // Beyond the last goal, 180, the text stays and the bar is full.
    struct {
      int score, stage;
      const char* goal;
      float fill;
    } cases[] = {{6, -1, "12", 0.5f}, {12, 0, "30", 0.64f}, {45, 1, "60", 0.85f}, {200, 4, "180", 1}};
    for (const auto& row : cases) {
      // Sets only the display; the score of the run is still 0 when 30 points are added below.
      Cards().milestones->SetUpUI(row.score);
      EXPECT_EQ(Cards().milestones->currentStage, row.stage) << row.score;
      EXPECT_EQ(Driver::TextOf("txtCurentGoal"), row.goal);
      Driver::Wait(0.4);
      EXPECT_NEAR(Cards().milestones->imgProcess->fill, row.fill, 0.001) << row.score;
    }
    Cards().AddScore(30);
    Driver::Tap("btnPause");
    Driver::Wait(0.5);
    Driver::Tap("pausePanel/btnQuit");
    // One frame passes and then the app ends, before anything can be claimed.
    App::Step(Driver::kFrame);
    Play::Kill();
  });
  phone.Run([&] {
    Arrive();
    // 30 points reach the second gift, worth 12 rubies. The first one, worth 5, is not paid on
    // top, or there would be 17.
    EXPECT_EQ(DataMiniGame::GetNumRuby(), 12) << "it was the player's before it was claimed";
    EXPECT_EQ(Saved().MiniGameHint(), 4);
    EXPECT_EQ(Saved().GetInt("best_score_card"), 30);
  });
  OnTheMap([] {
    Start("CardPairs");
    Cards().AddScore(12);
    Cards().ShowGameFinish();
    Driver::Wait(0.6);
    // This run has 12 points, so the older record stands.
    EXPECT_EQ(Driver::TextOf("finish/txtBestScore"), "Your best: 30");
    Driver::Tap("finish/btnClaim");
    Driver::Wait(0.9);
    // Somebody who taps on after claiming may hit the replay button as it appears, and that must
    // not start a game.
    TapUnseen("finish/btnReplay");
    ASSERT_TRUE(Driver::IsShown("finish")) << "another game would cost a ticket";
    Driver::Tap("finish/btnBack");  // as soon as it answers
    Driver::Wait(2);
    // 12 from before and 5 for the first gift of this run.
    EXPECT_EQ(DataMiniGame::GetNumRuby(), 17);
    EXPECT_TRUE(Driver::IsShown("UITopBar/gemRoot")) << "the hub's own bar stays";
  });
}

TEST_F(MiniGames, AGiftThatWasReachedComesThoughThePhoneEndsTheGame) {
  OnTheMap([] {
    Start("CardPairs");
    Cards().AddScore(30);
    App::Step(Driver::kFrame);
    // Here the run ends without pause or finish, so the gift has to be paid at the next start.
    Play::Kill();
  });
  phone.Run([] {
    ASSERT_TRUE(WaitFor([] { return Driver::IsShown("UIGiftBox/txtTap"); }));
    EXPECT_EQ(Driver::TextOf("UIGiftBox/txtText1"), "Card pairs");
    EXPECT_EQ(DataMiniGame::GetNumRuby(), 12);
  });
  OnTheMap([] {
    // A further start of the app does not pay the gift a second time.
    EXPECT_EQ(DataMiniGame::GetNumRuby(), 12) << "once";
    Start("CardPairs");
    Cards().AddScore(30);
    Cards().ShowGameFinish();
    Driver::Wait(1);
  });
  // 12 from each of two runs. The gift was paid with the finish panel, so this start adds nothing.
  OnTheMap([] { EXPECT_EQ(DataMiniGame::GetNumRuby(), 24) << "what was paid is not due again"; });
}

TEST_F(MiniGames, ADamagedGameCostsNothingAndIsFetchedAgain) {
  OnTheMap([&] {
    OpenHub();
    std::string levels = phone.settings.data + "/MiniGameResource/MemoryGrid/DataFile.json";
    // Overwrites the levels with text that cannot be read as such.
    ASSERT_TRUE(Files::Write(levels, "no levels"));
    Driver::Tap("MemoryGrid/btnPlay");
    Driver::Wait(0.5);
    EXPECT_FALSE(IsPlaying());
    // Three tickets as before: the files are checked before one is taken.
    EXPECT_EQ(TicketMiniGameManager::GetHeart(), 3);
    EXPECT_TRUE(Driver::IsShown("UIMsgBox"));
    Driver::Tap("UIMsgBox/btnYes");
    Driver::Wait(3);
    // The hub is still open, so this is the same button as before, now with the fetched files.
    Start("MemoryGrid");
    EXPECT_TRUE(IsPlaying());
  });
}

TEST_F(MiniGames, NumbersThatCannotBeMeantAreDamage) {
  // One value is spoilt per row, and the rest of the file stays as it was. The values are
  // negative, far too large, or the largest 32-bit int, to which nothing can be added without
  // overflow. In some rows the bad entry comes second in its list, so checking the first is not
  // enough.
  struct {
    std::string game, file, key, value;
  } cases[] = {
      {"CardPairs", "CardGame/DataFile.json", "num_card", "100000"},
      {"CardPairs", "CardGame/DataFile.json", "score_add", "2147483647"},
      {"CardPairs", "CardGame/GeneralData.json", "price_nmt", "[-1000]"},
      {"CardPairs", "CardGame/GeneralData.json", "time_add_nmt", "2147483647"},
      {"MemoryGrid", "MemoryGrid/DataFile.json", "num_item_active", "100000"},
      {"MemoryGrid", "MemoryGrid/GeneralData.json", "price_nsc", "[10, -1000]"},
      {"MemoryGrid", "MemoryGrid/GeneralData.json", "reward_datas",
       R"([{}, {"rewards": [{"type": 1, "number": -9}]}])"},
      {"BallSort", "BallSort/level_config_new.json", "price_nsc", "[-1000]"},
  };
  OnTheMap([&] {
    OpenHub();
    for (const auto& row : cases) {
      SCOPED_TRACE(row.game + " " + row.key);
      std::string path = phone.settings.data + "/MiniGameResource/" + row.file;
      // Decrypts, changes and encrypts again, so that the file still reads well and is refused for
      // its number alone. Where the file is a list, the last entry is changed.
      Json data = Json::Parse(EncryptUtils::DecryptStringDefault(Files::Read(path).value()));
      (data.IsList() ? data.Items().back() : data)[row.key] = Json::Parse(row.value);
      Files::Write(path, EncryptUtils::EncryptStringDefault(data.Write()));
      Driver::Tap(row.game + "/btnPlay");
      Driver::Wait(0.5);
      ASSERT_FALSE(MiniGameController::Instance().IsPlaying());
      Driver::Tap("UIMsgBox/btnYes");
      Driver::Wait(3);  // it is fetched again
    }
  });
}

TEST_F(MiniGames, AreFetchedWhenTheyComeNearInOneSitting) {
  // A phone of its own on the same server, since the one of the fixture is already far enough to
  // have the games.
  Phone early(server, 15);
  early.Run([] {
    Arrive();
    const MiniGameModel& game = TableManager::Instance().tableMiniGame->config.front();
    ASSERT_FALSE(MiniGameController::Instance().CheckFileDownloaded(game));
    // The player gets further and comes back to the map without a new start of the app, and that
    // has to be enough to begin the download.
    DataManager::Get().SetLevel(1, 22);
    GameSceneManager::Instance().LoadScene(SCENE_NAME::MAP);
    EXPECT_TRUE(WaitFor([&] { return MiniGameController::Instance().CheckFileDownloaded(game); }));
  });
}

TEST_F(MiniGames, WhoAsksForAGameIsToldWhenItCannotBeFetched) {
  // Set before the phone starts, so that the download that runs by itself fails too.
  server.Steer(R"({"faults": [{"path": "/files/packages/BallSort.zip", "status": 404, "times": 99}]})");
  OnTheMap([&] {
    const MiniGameModel& game = TableManager::Instance().tableMiniGame->config.front();
    OpenHub();
    Driver::Wait(1);
    ASSERT_FALSE(Driver::IsShown("UIMsgBox"));  // nobody has asked yet
    Driver::Tap("BallSort/btnPlay");
    Driver::Until("UIMsgBox/btnYes", 10);
    // The fault is lifted before the player agrees to try again, so the next download can succeed.
    server.Steer(R"({"faults": []})");
    Driver::Tap("UIMsgBox/btnYes");
    Driver::Wait(1);
    Driver::Tap("BallSort/btnPlay");
    EXPECT_TRUE(WaitFor([&] { return MiniGameController::Instance().CheckFileDownloaded(game); }));
  });
}

TEST_F(MiniGames, NobodyStudiesTheBoardDuringASale) {
  OnTheMap([] {
    Saved().SetMiniGameHint(0);
    Start("MemoryGrid");
    Driver::Tap("boosters/MiniGameHint");
    Driver::Wait(1);
    // The board is scaled to nothing while the sale is open. The clock stands still then, so a
    // visible board could be learnt by heart at leisure.
    EXPECT_EQ(Grid().playArea->Scale().x, 0);
    Driver::Tap("boosterSale/btnCancel");
    EXPECT_EQ(Grid().playArea->Scale().x, 1);
  });
}

TEST_F(MiniGames, WhatIsOpenedDuringTheLastMoveEndsWithTheRun) {
  OnTheMap([] {
    Saved().SetMiniGameHint(0);
    // Enough for the first game and the replays.
    Saved().SetTicket(9);
    Start("CardPairs");
    // With a single level, its third pair is the last move of the whole run.
    CardGame::GameData::ListLevel.resize(1);
    for (const char* button : {"btnPause", "btnHelp", "boosters/MiniGameHint"}) {
      SCOPED_TRACE(button);
      for (int pair = 0; pair < 3; ++pair) {
        Driver::Wait(1);
        TurnTwo(true);
      }
      // Tapped right after the last pair, before the run has finished. With no hints left, the
      // hint button opens the sale, which is a panel as well.
      Driver::Tap(button);
      ASSERT_TRUE(Cards().HasPanel());
      Driver::Wait(2);
      Driver::Tap("finish/btnReplay");
      // The panel must be gone, or it would hang over the new run.
      ASSERT_FALSE(Cards().HasPanel());
    }
  });
}

// --- tickets, rubies and stones

TEST_F(MiniGames, TicketsComeBackAndAreSold) {
  OnTheMap([] {
    // A ticket comes back in 3600 seconds, up to three. After 5400 seconds one is back and half an
    // hour is left for the next. With 2 tickets, 9000 seconds bring one, as there is no room for
    // more. A fourth that is already there is kept.
    struct {
      int tickets, secondsAgo, after;
      const char* clock;
    } cases[] = {{0, 5400, 1, "30:00"}, {2, 9000, 3, "Full"}, {2, 60, 2, "59:00"}, {4, 9000, 4, "Full"}};
    for (const auto& row : cases) {
      Saved().SetTicket(row.tickets);
      Saved().SetString(GrowsBack::TimeRecoverKey, DateTime::Now().AddSeconds(-row.secondsAgo).ToString());
      TicketMiniGameManager::Update();
      EXPECT_EQ(TicketMiniGameManager::GetHeart(), row.after);
      Popups::Open<UIMiniGame>();
      EXPECT_EQ(Driver::TextOf("tickets/txtTime"), row.clock);
      // Closed in each round, so that the next one opens the hub with its own numbers.
      PopupManager::Instance().CloseAllPopups();
      App::Step(Driver::kFrame);
    }
    Saved().SetTicket(0);
    // The wait begins now, so no ticket comes back by itself during the purchase.
    TicketMiniGameManager::SetRecoverTime();
    DataManager::Get().SetGem(10);
    Start("MemoryGrid");
    Driver::Wait(0.6);
    EXPECT_FALSE(IsPlaying());
    EXPECT_TRUE(Driver::IsShown("UITopBar/txtGem"));
    Driver::Tap("UIBuyTicketMiniGame/btnBuy");
    EXPECT_TRUE(DeviceLog::Last("analytics", "BuyTicketMiniGameByGem"));
    Driver::Wait(0.6);
    EXPECT_EQ(TicketMiniGameManager::GetHeart(), 3);
    // 10 gems fill up all three tickets at once.
    EXPECT_EQ(CurrencyManager::GetGem(), 0);

    // What there is room for is said; who is full buys none, unless with stones.
    CurrencyManager::SetCoin(1, 10250);
    DataManager::Get().SetGem(10);
    TicketMiniGameManager::Minus();
    Popups::Open<UIBuyTicketMiniGame>();
    Driver::Wait(0.6);
    EXPECT_EQ(Driver::TextOf("UIBuyTicketMiniGame/txtNumBuy"), "+1");
    // The tickets become full while the popup is open and still shows its button. Pressing that
    // must cost nothing and make it disappear.
    Saved().SetTicket(3);
    Driver::Find("UIBuyTicketMiniGame/btnBuy")->GetComponent<Button>()->Press();
    EXPECT_EQ(CurrencyManager::GetGem(), 10);
    EXPECT_FALSE(Driver::IsShown("UIBuyTicketMiniGame/btnBuy"));

    // Coins become the stones that are missing, and those a fourth ticket.
    Saved().SetStone(3);
    Driver::Tap("UIBuyTicketMiniGame/btnStone");
    Driver::Wait(0.6);
    EXPECT_EQ(Driver::TextOf("txtMissing"), "Stones missing for a ticket: 97");
    EXPECT_EQ(Driver::TextOf("inputStone"), "97");
    EXPECT_EQ(Driver::TextOf("UIConvertStoneMiniGame/txtCoin"), "9700");
    EXPECT_EQ(Driver::TextOf("UITopBar/txtCoin"), "10250");
    // One stone more than needed: 98 cost 9800 of the 10250 coins, so 450 are left, and of the 101
    // stones one remains after the ticket.
    Driver::Tap("btnAdd");
    Driver::Tap("btnOk");
    EXPECT_EQ(CurrencyManager::GetCoin(1), 450);
    EXPECT_EQ(Driver::TextOf("txtMissing"), "You have the stones for a ticket!");
    EXPECT_EQ(Driver::TextOf("inputStone"), "0");
    EXPECT_EQ(Driver::TextOf("UIConvertStoneMiniGame/txtCoin"), "0") << "what it takes, not what is left";
    EXPECT_FALSE(Driver::IsShown("btnOk"));
    PopupManager::Instance().ClosePopups(UIConvertStoneMiniGame::Path);
    Driver::Wait(0.5);
    Driver::Tap("UIBuyTicketMiniGame/btnStone");
    EXPECT_EQ(TicketMiniGameManager::GetHeart(), 4);
    EXPECT_EQ(DataMiniGame::GetNumStone(), 1);

    // The wait that a bought ticket ended is not part of the next one.
    Saved().SetString(GrowsBack::TimeRecoverKey, DateTime::Now().AddSeconds(-3000).ToString());
    for (int i = 0; i < 2; ++i) TicketMiniGameManager::Minus();
    EXPECT_EQ(TicketMiniGameManager::GetTimeRecoverTimeLeft(), 3600);
  });
}

TEST_F(MiniGames, MissingRubiesAreMadeUpWithGems) {
  OnTheMap([] {
    // One gem stands for 3 rubies, and the shop asks 12 rubies for 2 hints.
    TableManager::Instance().tableShopMiniGame->convert_ratio = 3;
    TableManager::Instance().tableShopMiniGame->shop_data = {
        {RewardType::MINI_GAME_HINT, 2, 12, "MiniGame/hint"},
        {RewardType::TICKET_MINI_GAME, 1, 20, "MiniGame/ticket"}};
    Saved().SetTicket(1);
    TicketMiniGameManager::SetRecoverTime();
    Saved().SetRuby(17);
    DataManager::Get().SetGem(3);
    OpenHub();
    Driver::Tap("tabShop");
    Driver::Wait(0.2);
    EXPECT_EQ(Driver::TextOf("ticket/txtOwned"), "You have 1");
    TicketMiniGameManager::AddTicket(1);
    // The open shop has to notice the new ticket by itself.
    Driver::Wait(1.1);
    EXPECT_EQ(Driver::TextOf("ticket/txtOwned"), "You have 2");
    Driver::Tap("hint/btnBuy");
    EXPECT_EQ(DataMiniGame::GetNumRuby(), 5);
    Driver::Wait(0.6);
    Driver::Tap("hint/btnBuy");
    Driver::Wait(0.6);
    // 5 rubies are there and 7 are missing. 7 divided by 3 is rounded up to 3 gems, and what that
    // is too much is not paid out: both balances end at 0.
    EXPECT_EQ(Driver::TextOf("UIConvertRuby/txtGem"), "3");
    Driver::Tap("UIConvertRuby/btnBuy");
    EXPECT_EQ(DataMiniGame::GetNumRuby(), 0);
    EXPECT_EQ(CurrencyManager::GetGem(), 0);
    EXPECT_EQ(Saved().MiniGameHint(), 7);

    DataManager::Get().SetGem(3);
    for (const char* button : {"hint/btnBuy", "UIConvertRuby/btnBuy"}) {
      Driver::Wait(0.6);
      Driver::Tap(button);
    }
    Driver::Wait(0.6);
    // With no rubies left, 12 are missing, which makes 4 gems, and there are 3.
    EXPECT_EQ(Driver::TextOf("txtMissing"), "Gems missing: 1");
  });
}

TEST_F(MiniGames, TheListOfCoinsSaysWhatIsLeft) {
  OnTheMap([] {
    // Opens a second place, so that the list has more than one kind of coins.
    DataManager::Get().GetDataMap(RestDataManager::GetListMapData().back().rest_id).SetUnLock(1);
    CurrencyManager::SetCoin(1, 250);
    Popups::Open<UIConvertStoneMiniGame>();
    for (const char* coins : {"250", "50"}) {
      Driver::Wait(0.6);
      Driver::Tap("btnHotel");
      Driver::Wait(0.6);
      EXPECT_EQ(Driver::TextOf("hotels/txtCoin"), coins);
      Driver::Tap("btnCloseHotels");
      EXPECT_FALSE(Driver::IsShown("btnOk")) << "too few for a ticket are taken only by choice";
      // 50 coins do not make a stone, so the second round ends after looking at the list.
      if (std::string(coins) == "50") break;
      for (const char* button : {"btnAdd", "btnAdd", "btnOk"}) Driver::Tap(button);
    }
    CurrencyManager::SetCoin(2, 150);
    Driver::Tap("btnHotel");
    Driver::Wait(0.6);
    // The last entry belongs to the place unlocked above. Choosing it makes the next stone cost
    // coins of kind 2.
    Present(Driver::Find("hotels")->GetInChildren<MiniGameHotelItem>().back()->GetComponent<Button>())
        .Press();
    for (const char* button : {"btnAdd", "btnOk"}) Driver::Tap(button);
    EXPECT_EQ(CurrencyManager::GetCoin(2), 50);
    Driver::Tap("UIConvertStoneMiniGame/btnClose");
  });
}

TEST_F(MiniGames, ADoubleTapTurnsNoMoreCoinsIntoStones) {
  OnTheMap([] {
    CurrencyManager::SetCoin(1, 250);
    int stones = DataMiniGame::GetNumStone();
    Popups::Open<UIConvertStoneMiniGame>();
    Driver::Wait(0.6);
    Driver::Tap("UIConvertStoneMiniGame/btnAdd");
    // 250 coins are enough for two stones, so a second tap that counted would show.
    Driver::TapTwice("btnOk");
    EXPECT_EQ(DataMiniGame::GetNumStone(), stones + 1);
  });
}

// Also when the window changes in the middle of a level.
TEST_F(MiniGames, TheBoardFitsEveryScreen) {
  OnTheMap([] {
    // The layout is rebuilt first, since the sizes are compared right after. One unit is allowed
    // for rounding, and a cell must stay wider than 36 on the screen to be hit by a finger.
    auto fits = [](const MiniGameRun& game, const GridLayout& grid) {
      Layout::Rebuild(*game.playArea);
      Vec2 board = grid.node().Size(), area = game.playArea->Size();
      return board.x <= area.x + 1 && board.y <= area.y + 1 && grid.cell.x * Screen::CanvasScale() > 36;
    };
    Start("CardPairs");
    for (auto [width, height] : {std::pair{844, 390}, {1024, 768}, {1280, 720}})
      for (int level : {1, 9, 17, 30}) {
        Cards().currentLevelPlay = level;
        Cards().StartLevel();
        // The size changes after the level has been laid out, so the board has to adapt while it
        // is in play.
        Screen::SetSize(width, height);
        App::Step(Driver::kFrame);
        EXPECT_TRUE(fits(Cards(), *Cards().myGrid)) << width << "x" << height << ", level " << level;
      }
    MiniGameController::Instance().QuitGame();
    Driver::Wait(0.6);
    Start("MemoryGrid");
    Screen::SetSize(844, 390);
    for (int level : {1, 20, 30}) {
      Grid().currentLevelPlay = level;
      Grid().StartLevel();
      App::Step(Driver::kFrame);
      EXPECT_TRUE(fits(Grid(), *Grid().myGrid)) << "level " << level;
    }
  });
}

TEST_F(MiniGames, EveryLevelCanBeWonByTaps) {
  OnTheMap([] {
    Start("MemoryGrid");
    // Winning the 30th level moves the number on to 31, which ends the loop.
    while (Grid().currentLevelPlay <= 30) {
      Driver::Wait(3.1);
      while (!Grid().listItemActive.empty()) FindNext();
      Driver::Wait(0.6);
    }
    Driver::Wait(0.6);
    EXPECT_TRUE(Driver::IsShown("finish/btnClaim"));
    Driver::Tap("finish/btnClaim");
    Driver::Wait(2);
    Driver::Tap("finish/btnBack");
    Driver::Wait(0.6);
    Start("CardPairs");
    while (Cards().currentLevelPlay <= 30) {
      Driver::Wait(0.8);
      // Taken cards count as shown, so the names come back empty once no pair is left.
      while (!TwoCards(true).first.empty()) {
        TurnTwo(true);
        Driver::Wait(0.7);
      }
    }
    Driver::Wait(0.6);
    EXPECT_TRUE(Driver::IsShown("finish/btnClaim"));
  });
}

// --- what comes by itself

TEST_F(MiniGames, NothingThatComesByItselfCostsAGame) {
  OnTheMap([&] {
    Start("CardPairs");
    Driver::Wait(1);
    MiniGameRun& game = *MiniGameRun::Instance();
    // Checks that the clock stands while something lies over the game and also afterwards, under
    // the pause panel that is left when it closes. It runs on only when the player goes back to
    // the game.
    auto waitsBelow = [&](const char* button) {
      float left = game.timer->Left();
      Driver::Wait(5);
      EXPECT_NEAR(game.timer->Left(), left, 0.01) << button;
      Driver::Tap(button);
      Driver::Wait(4);
      Driver::Tap("pausePanel/btnBack");
      Driver::Wait(1);
      EXPECT_LT(game.timer->Left(), left - 0.001);
    };
    APIServerManager::Instance().ShowChoicePopupMultipleLogin({});
    waitsBelow("UIChooseData/localData/btnChoose");
    PurchaseArrival::Show({{RewardType::Gem, 5}}, {}, true);
    waitsBelow("UIGiftBox/btnClaim");

    server.Steer(R"({"mails":[{"email_type":4,"gift":{"reward":[{"type":1,"number":70}],"res":[]}}]})");
    EmailManager::FetchNewEmailData();
    // Time enough for the mail to arrive, and the game has to go on regardless.
    Driver::Wait(5);
    EXPECT_TRUE(IsPlaying());
    MiniGameController::Instance().QuitGame();
    // Once the game is over, the mail is fetched again and its 70 gems are paid.
    EmailManager::FetchNewEmailData();
    EXPECT_TRUE(WaitFor([] { return CurrencyManager::GetGem() == 70; }));
  });
}

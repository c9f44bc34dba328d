/*
 * Plays the photo event through its popups and managers and checks that pieces, clovers, gems and
 * remaining time agree. The fixture puts a plain table into TableManager and then starts photo 1;
 * a test moves the clocks with Pass, acts through Driver or PhotoPuzzleManager, and reads the
 * result from the saved album, CurrencyManager and Album. The table goes in before the photo
 * starts, so that the hour being tested is the table's own. The last two tests do without the
 * fixture: one kills and restarts the engine on the same save, the other fetches a picture from a
 * game server.
 */
#include <algorithm>
#include <random>

#include "engine/canvas/CanvasGroup.h"
#include "engine/time/Time.h"
#include "game/data/CurrencyManager.h"
#include "game/data/DataPhotoAlbum.h"
#include "game/data/tables/TableManager.h"
#include "game/data/tables/TablePhotoPuzzle.h"
#include "game/events/stages/photos/PhotoAlbumController.h"
#include "game/events/stages/photos/PhotoAlbumManager.h"
#include "game/events/stages/photos/PhotoPuzzleManager.h"
#include "game/events/stages/photos/UIPhotoPuzzle.h"
#include "game/monetisation/store/IAPManager.h"
#include "game/ui/popups/Popups.h"
#include "tests/game/monetisation/InGame.h"
#include "tests/game/server/Account.h"

using namespace EventPhotoPuzzle;
using PhotoAlbum::PhotoAlbumController;
using Album = PhotoAlbum::PhotoAlbumManager;

// Gives a reference, so a setter called on it changes the save that the game itself reads.
static DataPhotoAlbum& Saved() { return DataManager::Get().photo; }

// Six pieces for two clovers each, with gifts for two and for all; a photo runs an hour, and the next one
// begins half an hour later.
static void UsePlainTable() {
  auto table = std::make_shared<TablePhotoPuzzle>();
  table->eventTime = 3600;
  table->timeBetween = 1800;
  table->timeGemExtended = 600;
  table->timeBundleExtended = 2 * 86400;
  table->gemToActivate = 10;
  table->cloverAdded = 5;
  table->defaultPieces = 6;
  table->productId = "photo_time";
  // The second piece pays 3 gems and the sixth pays 5, so a whole photo costs 12 clovers and pays
  // 8 gems.
  for (int id = 1; id <= 4; ++id)
    table->configs.push_back(
        {.photoId = id,
         .cloverRequired = 2,
         .rewardStages = {{1, 2, {{RewardType::Gem, 3}}}, {2, 6, {{RewardType::Gem, 5}}}},
         .unlockData = {1, 1, 1}});
  // Index 1 holds the photo with id 2. Being announced only, it is passed over, which is why the
  // tests below expect photo 3 after photo 1.
  table->configs[1].comingSoon = 1;
  TableManager::Instance().tablePhotoPuzzle = table;
}

// Moves the trusted and the device's clock forward together; ofTheDevice adds seconds to the
// device's clock alone. Pass(0, 100000) thus leaves trusted time where it is and puts the device
// almost 28 hours ahead.
static void Pass(int seconds, int ofTheDevice = 0) {
  // Widened before the multiplication, since an int would overflow at about 25 days of
  // milliseconds.
  int64_t millis = int64_t{seconds} * 1000;
  Time::SetWallClocks(Time::TrustedMillis() + millis,
                      Time::DeviceMillis() + millis + int64_t{ofTheDevice} * 1000);
}

class Photos : public InGame {
 protected:
  void SetUp() override {
    InGame::SetUp();
    UsePlainTable();
    Saved().SetFirstTimeOpenPhoto(1);
    Album::SetFirstPhotoData(1);
  }
  // Needs the photo's popup on screen and two clovers for each piece. The wait after each tap
  // gives the turning piece its time before the button is used again.
  static void Reveal(int pieces) {
    for (int i = 0; i < pieces; ++i) {
      Driver::Tap("btnReveal");
      Driver::Wait(1.6);
    }
  }
};

TEST_F(Photos, CloversTurnPiecesAndGiftsArePaidWithThem) {
  // Six pieces cost 12, so one clover is left at the end.
  CurrencyManager::SetClover(13);
  int gems = CurrencyManager::GetGem();
  Popups::Open<UIPhotoPuzzle>();
  Driver::Wait(1);
  Driver::Tap("btnReveal");
  EXPECT_EQ(CurrencyManager::GetClover(), 11);
  EXPECT_EQ(Saved().GetPhotoDataById(1).rpc, 1);
  Driver::Wait(1.6);
  Driver::Tap("btnReveal");
  EXPECT_EQ(CurrencyManager::GetGem(), gems + 3) << "with the piece, not with its box";
  PopupManager::Instance().CloseAllPopups();
  Driver::Wait(1);
  // The taps do not tell which pieces were turned, so the loop asks for each one and reveals those
  // that are still covered. Revealing a piece twice would upset the sums below.
  for (int piece : {1, 2, 3, 4, 5, 6})
    if (std::ranges::count(PhotoPuzzleManager::GetRevealedPiecesByPhotoId(1), piece) == 0)
      PhotoPuzzleManager::RevealPiece(piece);
  // 3 gems came with the second piece, 5 more with the sixth.
  EXPECT_EQ(CurrencyManager::GetGem(), gems + 8);
  EXPECT_EQ(CurrencyManager::GetClover(), 1) << "it is of use for the next photo";
  // The clocks were not moved here: completing the photo ends its time at once, and with it the
  // offer of more.
  EXPECT_LT(Album::GetRemainingTime(), 1);
  EXPECT_EQ(Saved().GetPhotoDataById(1).lts, 1);
  EXPECT_FALSE(Album::CanAutoShowTimeBundle());
}

TEST_F(Photos, WithoutCloversTheWayLeadsIntoALevel) {
  Popups::Open<UIPhotoPuzzle>();
  Driver::Wait(1);
  Driver::Tap("btnReveal");
  Driver::Wait(1);
  // One second past the hour, while the player is still being told that clovers are missing.
  Pass(3601);
  Driver::Until("UITimeBundle/btnClose", 3);
  Driver::Wait(1);
  Driver::Tap("UITimeBundle/btnClose");
  Driver::Wait(1);
  Driver::Tap("UIMsgBox/btnYes");
  Driver::Wait(1);
  EXPECT_TRUE(Driver::IsShown("UIMsgBox/btnYes")) << "there are none any more";
  // Starts the photo again, so that the same button that could not lead to a level a moment ago
  // now does.
  Album::SetFirstPhotoData(1);
  Driver::Tap("UIMsgBox/btnYes");
  EXPECT_TRUE(WaitFor([] { return GameUtils::InSceneGamePlay(); }));
}

TEST_F(Photos, FollowEachOtherWhateverTheDevicesClockSays) {
  Pass(0, 100000);
  // Remaining time follows the trusted clock; the tolerance of 5 covers the seconds that the test
  // itself takes.
  EXPECT_NEAR(Album::GetRemainingTime(), 3600, 5);
  Pass(3601);
  // One clover is too few for a piece, so nothing is left to play and the offer may come.
  CurrencyManager::SetClover(1);
  EXPECT_FALSE(Album::CanAutoShowNextPhotoEvent()) << "first the offer of more time";
  // The first call asks whether there is something to show and yields a function; the second pair
  // of brackets runs it. When there is nothing to show the result tests as false, and must not be
  // called.
  Album::CanAutoShowTimeBundle()();
  Driver::Wait(1);
  EXPECT_FALSE(Album::CanAutoShowTimeBundle()) << "once for each photo";
  Device::isOnline = false;
  Driver::Tap("UITimeBundle/btnBuy");  // says so, and asks no store
  Driver::Wait(1);
  Driver::Tap("UIMsgBox/btnYes");
  Driver::Wait(1);
  Device::isOnline = true;
  Driver::Tap("UITimeBundle/btnClose");
  Driver::Wait(1);
  EXPECT_FALSE(UIPhotoPuzzle::Instance());
  // 3601 and 1700 make 5301 seconds, short of the 5400 at which the hour and the pause are over.
  // The 200 below carry it past that.
  Pass(1700);
  EXPECT_FALSE(Album::CanAutoShowNextPhotoEvent());
  Pass(200);
  Album::CanAutoShowNextPhotoEvent()();
  EXPECT_EQ(Saved().ActivePhotoId(), 3) << "the second one is only announced";
  EXPECT_NEAR(Album::GetRemainingTime(), 3600, 5);
  EXPECT_EQ(CurrencyManager::GetClover(), 1);
}

TEST_F(Photos, CloversThatAreLeftAtItsEndStillUncoverIt) {
  CurrencyManager::SetClover(9);
  for (int piece = 1; piece <= 3; ++piece) PhotoPuzzleManager::RevealPiece(piece);
  // Enough for two of the three pieces that are still covered.
  CurrencyManager::SetClover(4);
  Pass(3601);
  // With clovers in hand the same call must not bring up the offer; Reveal below relies on the
  // photo being open instead.
  Album::CanAutoShowTimeBundle()();
  Driver::Wait(1);
  EXPECT_FALSE(Driver::IsShown("UITimeBundle"));
  Reveal(2);
  EXPECT_EQ(Saved().GetPhotoDataById(1).rpc, 5);
  EXPECT_TRUE(WaitFor([] { return Driver::IsShown("UITimeBundle"); }, 5)) << "now they are spent";
  Driver::Wait(1);
  Driver::Tap("UITimeBundle/btnClose");
  Driver::Wait(1);
  CurrencyManager::SetClover(2);  // the store had doubled them, say
  // Exactly the price of waking a photo, as gemToActivate says.
  DataManager::Get().SetGem(10);
  Saved().SetFirstTimeOpenAlbum(1);
  // The album can open at its owner's page, which has no photo to continue, so the page is turned
  // in that case.
  auto openAlbum = [] {
    Popups::Open<PhotoAlbumController>();
    Driver::Wait(1);
    if (Driver::IsShown("UIPhotoAlbum/ownerPage")) Driver::Tap("btnNext");
    Driver::Wait(1);
  };
  openAlbum();
  EXPECT_TRUE(Driver::IsShown("UIPhotoAlbum/contentHint"));
  EXPECT_FALSE(Driver::IsShown("UIPhotoAlbum/btnGem")) << "it can go on for nothing";
  Driver::Tap("UIPhotoAlbum/btnClose");
  Driver::Wait(1);
  // One less than the last piece costs, which swaps the hint for the gem button.
  CurrencyManager::SetClover(1);
  openAlbum();
  EXPECT_FALSE(Driver::IsShown("UIPhotoAlbum/contentHint"));
  Driver::Tap("UIPhotoAlbum/btnGem");
  Driver::Wait(2);
  EXPECT_EQ(CurrencyManager::GetClover(), 1) << "more time takes none";
  CurrencyManager::SetClover(2);
  Reveal(1);
  EXPECT_TRUE(Album::IsPhotoRevealed(Saved().GetPhotoDataById(1)));
}

TEST_F(Photos, WithoutAStoreTheNextOneBeginsAllTheSame) {
  // With the store's node gone no bundle can be offered, and waiting for that offer must not hold
  // up the next photo.
  World::Destroy(&IAPManager::Instance().node());  // a new one has not reached it
  Driver::Wait(0.1);
  Pass(3601);
  EXPECT_FALSE(Album::CanAutoShowNextPhotoEvent());
  Pass(1900);
  // An ASSERT, because the next line calls what is returned here.
  ASSERT_TRUE(Album::CanAutoShowNextPhotoEvent());
  Album::CanAutoShowNextPhotoEvent()();
  EXPECT_EQ(Saved().ActivePhotoId(), 3);
}

TEST_F(Photos, ABoughtBundleGivesTimeAndTwiceTheClovers) {
  Pass(7200);
  Album::CanAutoShowTimeBundle()();
  Driver::Wait(1);
  EXPECT_EQ(Driver::TextOf("UITimeBundle/txtTime"), "+2 days");
  CurrencyManager::SetClover(1);
  Device::Steer("store", "ok");
  Driver::Tap("UITimeBundle/btnBuy");
  ASSERT_TRUE(WaitFor([] { return Album::GetRemainingTime() > 0; }));
  // The two days count from the purchase. Counted from the end of the photo, an hour before, they
  // would leave 169200 seconds and not 172800.
  EXPECT_NEAR(Album::GetRemainingTime(), 2 * 86400, 5);
  // Twice the 5 of cloverAdded.
  EXPECT_EQ(PhotoPuzzleManager::GetCloverAddAmount(), 10);
  Driver::Wait(0.2);
  EXPECT_TRUE(Driver::IsShown("UITimeBundle/flyClover"));
  EXPECT_EQ(UIPhotoPuzzle::Instance()->root->GetComponent<CanvasGroup>()->alpha, 1) << "they fly to it";
  Driver::Wait(3);
  // The flying clovers are for the eye: the balance is the same as before the purchase.
  EXPECT_EQ(CurrencyManager::GetClover(), 1);
  EXPECT_TRUE(UIPhotoPuzzle::Instance());
}

TEST_F(Photos, WhatIsPaidLateIsNotLost) {
  Pass(7200);
  Album::CanAutoShowTimeBundle()();
  Driver::Wait(1);
  CurrencyManager::SetClover(1);
  Device::Steer("store", "defer");
  // Asks twice while the first answer is still open. Further down just one bundle is added to the
  // next photo.
  for (int taps = 0; taps < 2; ++taps) {
    Driver::Tap("UITimeBundle/btnBuy");
    Driver::Wait(1);
    Driver::Tap("UIMsgBox/btnYes");  // it has to be approved first
    Driver::Wait(1);
  }
  Driver::Tap("UITimeBundle/btnClose");
  EXPECT_EQ(CurrencyManager::GetClover(), 1);
  // Completes the photo before the store agrees, so the bundle arrives when there is nothing left
  // to prolong.
  CurrencyManager::SetClover(12);
  for (int piece = 1; piece <= 6; ++piece) PhotoPuzzleManager::RevealPiece(piece);
  Device::Steer("store", "agree");
  Driver::Wait(1);
  EXPECT_LT(Album::GetRemainingTime(), 1) << "a complete photo has no use for it";
  Pass(1900);
  Album::CanAutoShowNextPhotoEvent()();
  // The next photo has its own hour and the two days that were waiting, 176400 seconds in all.
  EXPECT_NEAR(Album::GetRemainingTime(), 3600 + 2 * 86400, 5);
  EXPECT_EQ(PhotoPuzzleManager::GetCloverAddAmount(), 10);
}

TEST_F(Photos, TheAlbumTurnsItsPagesAndWakesAnOldPhoto) {
  Saved().SetFirstTimeOpenAlbum(1);
  DataManager::Get().SetGem(15);
  Popups::Open<PhotoAlbumController>();
  Driver::Wait(1);
  EXPECT_FALSE(Driver::IsShown("UIPhotoAlbum/ownerPage")) << "it opens at the running photo";
  Driver::Tap("btnBack");
  Driver::Wait(1);
  EXPECT_TRUE(Driver::IsShown("UIPhotoAlbum/ownerPage"));
  EXPECT_FALSE(Driver::IsShown("UIPhotoAlbum/btnBack"));
  Driver::Tap("btnNext");
  Driver::Wait(1);
  EXPECT_FALSE(Driver::IsShown("UIPhotoAlbum/btnGem"));
  Pass(3601);
  // The album stays open while the clocks jump, and needs some frames to notice that the photo has
  // ended.
  Driver::Wait(1.5);
  Driver::Tap("UIPhotoAlbum/btnGem");
  Driver::Wait(2);
  EXPECT_EQ(CurrencyManager::GetGem(), 5);
  // The gems buy 600 seconds, less what the waits have used up.
  EXPECT_GT(Album::GetRemainingTime(), 500);
  EXPECT_TRUE(UIPhotoPuzzle::Instance());
  EXPECT_FALSE(PhotoAlbumController::Instance());
}

// Each run checks what the one before has left in the save, reveals one more piece and is killed
// after 0 to 2 frames. Wherever the kill falls, pieces, clovers and gems have to be saved together
// or not at all.
TEST(PhotoGifts, ArePaidOnceWheneverTheGameIsKilled) {
  Play play;
  // A fixed seed, so that a failure comes back at the same run.
  std::mt19937 random(3);
  play.RunEngine([] {
    UsePlainTable();
    Album::SetFirstPhotoData(1);
    CurrencyManager::SetClover(12);
    DataManager::Get().SetGem(0);
  });
  for (int run = 0; run < 60; ++run) {
    int frames = static_cast<int>(random() % 3);
    play.RunEngine([&] {
      UsePlainTable();
      PhotoData data = Saved().GetPhotoDataById(1);
      int pieces = static_cast<int>(PhotoPuzzleManager::GetRevealedPiecesByPhotoId(1).size());
      EXPECT_EQ(data.rpc, pieces);
      EXPECT_EQ(CurrencyManager::GetClover(), 12 - 2 * pieces);
      // Three pieces, for example, go with 6 clovers and 3 gems, and six pieces with none and 8.
      EXPECT_EQ(CurrencyManager::GetGem(), pieces < 2 ? 0 : pieces < 6 ? 3 : 8);
      // Pieces are revealed in order, so their count plus one is the next. Once all six are there
      // this asks for a seventh, without clovers, and must change nothing.
      PhotoPuzzleManager::RevealPiece(pieces + 1);
      for (int i = 0; i < frames; ++i) App::Step(Driver::kFrame);
      Play::Kill();
    });
  }
  play.RunEngine([] { EXPECT_EQ(CurrencyManager::GetGem(), 8); });
}

TEST(PhotoPictures, ComeFromTheGameServerAndStayOnTheDevice) {
  GameServer server;
  Phone phone(server);
  const char* url = "/files/packages/photos/opening_day.png";
  phone.Run([&] {
    Vec2 size;
    PhotoPuzzleManager::LoadPhotoPuzzleImage(url, [&](const SpritePtr& picture) { size = picture->size; });
    // The picture comes later, and the callback writes into size by reference, so the wait also
    // keeps that variable alive until then.
    ASSERT_TRUE(WaitFor([&] { return size.x > 0; }));
    EXPECT_EQ(size, (Vec2{1000, 800}));
  });
  phone.settings.server = "";
  phone.Run([&] {
    bool isThere = false;
    PhotoPuzzleManager::LoadPhotoPuzzleImage(url, [&](const SpritePtr&) { isThere = true; });
    // Checked without a wait: the callback has to run within the call itself, which the picture
    // kept from the first run makes possible.
    EXPECT_TRUE(isThere);
  });
}

/*
 * Plays the game against a local GameServer and checks how restaurant packages reach the device:
 * by a tap in the list, ahead of need, from a mail's list, and as updates or repairs at the start.
 * A Play holds the saved data, so what RunEngine prepares or one Run stores is what the next Run
 * finds. The server's address has to be in the settings before such a run begins. A finished
 * download shows in the saved version that Version reads, and the number of fetches in the
 * server's record of requests.
 */
#include <gtest/gtest.h>

#include <algorithm>

#include "engine/app/Driver.h"
#include "engine/data/Files.h"
#include "engine/data/Zip.h"
#include "engine/device/Device.h"
#include "game/core/EventManager.h"
#include "game/core/events/ServerEvents.h"
#include "game/data/DataCommon.h"
#include "game/data/DataDownLoad.h"
#include "game/data/DataManager.h"
#include "game/data/DataMap.h"
#include "game/data/DataTutorial.h"
#include "game/data/GameUtils.h"
#include "game/data/tables/TableBundles.h"
#include "game/data/tables/TableManager.h"
#include "game/data/tables/TableTutorialMap.h"
#include "game/gameplay/GamePlayManager.h"
#include "game/map/BundleGamePlayManager.h"
#include "game/map/MapController.h"
#include "game/map/NaviController.h"
#include "game/server/mail/HotelEmailData.h"
#include "game/ui/popups/PopupManager.h"
#include "tests/Play.h"
#include "tests/game/map/Greeted.h"
#include "tests/tools/GameServer.h"

using GamePlay::GamePlayManager;

namespace {

constexpr const char* kPackage = "packages/restaurant3.zip";

// A player for whom the third restaurant has opened, and who has been taught everything.
void HaveComeFar(Play& play) {
  // The tables are loaded first because the lessons' save keys come from them. An assertion that
  // fails inside the lambda leaves only the lambda, not the test that called this helper.
  play.RunEngine([] {
    ASSERT_TRUE(TableManager::Instance().Init());
    // A lesson counts as done when its save key holds 1, so none of them steps in front of the
    // taps that the tests make.
    for (const TutorialData& lesson : TableManager::Instance().tableTutorialMap->configs)
      DataManager::Get().tutorial.SetInt(lesson.save_key, 1);
    HaveBeenGreeted();
    // Restaurant 3 gets no level here, which is why a test can expect level 1 when it is played
    // for the first time.
    for (int restaurant : {1, 2}) DataManager::Get().GetDataMap(restaurant).SetLevel(40);
    for (int restaurant : {2, 3}) {
      DataManager::Get().SetUnLock(restaurant, 1);
      DataManager::Get().GetDataMap(restaurant).SetRewardUnlock(1);
    }
  });
}

// Time is counted in frames stepped, not by the clock. The condition is tested before each step,
// so one that already holds costs no frame, and once more at the end, so it must have no side
// effects and must stay true once it is met.
bool Reach(const std::function<bool()>& condition, double atMost = 30) {
  for (double waited = 0; waited < atMost && !condition(); waited += Driver::kFrame)
    App::Step(Driver::kFrame);
  return condition();
}

// Has to run inside Play::Run, with the map up or about to come up. Popups are closed before the
// menu is tapped, as one that is still open would lie over the button.
void OpenList() {
  Driver::Until("UIMap/btnMenu", 30);
  Driver::Wait(2.5);
  PopupManager::Instance().CloseAllPopups();  // the server's greetings
  Driver::Wait(0.5);
  Driver::Tap("UIMap/btnMenu");
  Driver::Wait(0.5);
  Driver::Tap("UIMap/btnWorldMap");
  Driver::Until("UINavi/btnClose", 5);
  Driver::Drag({600, -100}, {600, 150});
  Driver::Wait(1);
}

// The saved version is 0 until a package has been installed, so the tests take a value above 0 as
// the end of a successful download.
int Version() { return DataManager::Get().download.GetInt("bundle_res3"); }

// Taking the requests also empties the server's record, so a second call counts what has come
// since the first. Whole request lines are compared, which leaves requests for other files out of
// the number.
long Requests(const GameServer& server) {
  auto all = server.TakeRequests();
  return std::count(all.begin(), all.end(), std::string("GET /files/") + kPackage);
}

// Packs one file with the content "new" and hands back the bytes of the archive. The archive
// passes through the player's data folder and is removed again, so that nothing of it is there
// when the game runs. Tests that need the restaurant's real files leave the server's own package
// in place instead.
std::string SmallPackage(const Play& play, const char* file = "Restaurant3/note.txt") {
  std::string path = play.settings.data + "/made.zip";
  EXPECT_TRUE(Zip::Pack(path, {{file, "new"}}));
  std::string bytes = *Files::Read(path);
  Files::Remove(path);
  return bytes;
}

}  // namespace

TEST(Restaurants, TheThirdIsDownloadedFromTheListAndPlayed) {
  Play play;
  GameServer server;
  play.settings.server = server.url();
  HaveComeFar(play);
  play.Run([] {
    OpenList();
    std::string shown;
    // Each event overwrites the text, so what remains after the download is the last progress that
    // the player saw. The entries are counted from zero: navi_item(2) is restaurant 3.
    EventManager::Subscribe<BundleDownloadingEvent>(nullptr, [&](const BundleDownloadingEvent&) {
      shown = Driver::TextOf("navi_item(2)/txtDownloadProgress");
    });
    Driver::Tap("navi_item(2)/btnDownload");
    ASSERT_TRUE(Reach([] { return BundleGamePlayManager::IsDownloaded(3); }));
    EXPECT_EQ(shown, "100%");
    // The archive is deleted once it has been unpacked; what stays is the restaurant's folder.
    EXPECT_FALSE(Files::Exists(App::Settings().data + "/GamePlayData/Rest/restaurant3.zip"));
    Driver::Tap("navi_item(2)/btnChoose");
    Driver::Wait(3);
    EXPECT_EQ(GamePlayManager::currentRes, 3);
  });
  // From then on it needs no server.
  play.settings.server.clear();
  // The same Play starts again, so both the package and the choice of restaurant 3 must have been
  // saved by the first run.
  play.Run([] {
    Driver::Until("UIMap/btnPlay2", 30);
    Driver::Wait(2.5);
    EXPECT_EQ(GamePlayManager::currentRes, 3);
    Driver::Tap("UIMap/btnPlay2");
    Driver::Until("UILevelGoal/btnPlay", 5);
    Driver::Wait(1);
    Driver::Tap("UILevelGoal/btnPlay");
    EXPECT_TRUE(Reach([] { return GamePlayManager::Instance() && GamePlayManager::Instance()->IsInGame(); }));
    EXPECT_EQ(GamePlayManager::currentLevel, 1);
    EXPECT_TRUE(Driver::IsShown("gameplay3"));
  });
  // The save still names restaurant 3, but its files are gone. The start has to notice this and
  // fall back to restaurant 2, which HaveComeFar has unlocked.
  Files::Remove(play.settings.data + "/GamePlayData");
  play.Run([] {
    Driver::Until("UIMap/btnPlay2", 30);
    EXPECT_EQ(GamePlayManager::currentRes, 2) << "the restaurant's files are gone";
  });
}

TEST(Restaurants, AFailedDownloadLeavesNothingAndCanBeRepeated) {
  struct Case {
    const char *what, *fault;
    std::string package;
  };
  // This player is not run; it lends its data folder for making the two archives.
  Play maker;
  std::string good = SmallPackage(maker), outside = SmallPackage(maker, "xxx/save.db");
  // Renames the packed file inside the finished archive. "xxx/" and "/../" are both four
  // characters long, so the lengths and offsets stored in the archive stay right, and the checksum
  // covers the content, not the name. The loop is needed because a zip holds each name twice,
  // before the data and in the directory at its end.
  for (size_t at = outside.find("xxx/"); at != outside.npos; at = outside.find("xxx/"))
    outside.replace(at, 4, "/../");
  // The first two fail on the way; the last two arrive whole but cannot be unpacked as a
  // restaurant. The player must get the same message for both kinds.
  const Case cases[] = {
      {"no such file", R"([{"path":"/files/packages/restaurant3.zip","status":404}])", good},
      {"a broken connection", R"([{"path":"/files/packages/restaurant3.zip","cut":40}])", good},
      {"no archive", "[]", "not a zip"},
      {"a file outside of its folder", "[]", outside},
  };
  for (const Case& one : cases) {
    SCOPED_TRACE(one.what);
    Play play;
    GameServer server;
    play.settings.server = server.url();
    server.SetFile(kPackage, one.package);
    HaveComeFar(play);
    play.Run([&] {
      OpenList();
      // The fault is set once and not lifted before the second tap, so the test relies on the
      // first attempt using it up.
      server.Steer(std::string(R"({"faults":)") + one.fault + "}");
      Driver::Tap("navi_item(2)/btnDownload");
      Driver::Until("UIMsgBox/btnYes", 10);
      // A version saved too early would make the game take the restaurant for installed, and an
      // archive left behind would be litter that no later step needs.
      EXPECT_EQ(Version(), 0);
      EXPECT_FALSE(Files::Exists(App::Settings().data + "/GamePlayData/Rest/restaurant3.zip"));
      Driver::Wait(1);
      Driver::Tap("UIMsgBox/btnYes");
      Driver::Wait(1);
      // Needed for the last two cases, whose trouble is the content itself: a repeat would
      // otherwise fetch the same bad bytes.
      server.SetFile(kPackage, good);
      Driver::Tap("navi_item(2)/btnDownload");
      EXPECT_TRUE(Reach([] { return Version() > 0; }));
      // Read gives an optional, so a missing file makes the comparison fail instead of ending the
      // test with a crash.
      EXPECT_EQ(Files::Read(BundleGamePlayManager::GetHotelPath(3) + "/note.txt"), "new");
    });
  }
}

TEST(Restaurants, WithoutAServerTheListSaysSo) {
  Play play;
  HaveComeFar(play);
  play.Run([] {
    OpenList();
    Driver::Tap("navi_item(2)/btnDownload");
    Driver::Until("UIMsgBox/btnYes", 10);
    Driver::Wait(1);
    Driver::Tap("UIMsgBox/btnYes");
    Driver::Wait(1);
    // The two notices differ: while the device is online the failed request leads to the message
    // box, and without a connection the tap leads to a popup of its own.
    Device::isOnline = false;
    Driver::Tap("navi_item(2)/btnDownload");
    Driver::Until("UINoInternet/btnOK", 10);
  });
}

// As after the choice of a saved game whose restaurant is not on this device.
TEST(Restaurants, APlayerSentToADownloadIsToldOfIt) {
  Play play;
  GameServer server;
  play.settings.server = server.url();
  server.SetFile(kPackage, SmallPackage(play));
  HaveComeFar(play);
  play.Run([&] {
    OpenList();
    // The delay keeps the download under way while the message is read and the connection is cut.
    // It covers two requests because the package is asked for twice, once before the loss and once
    // after it.
    server.Steer(R"({"faults":[{"path":"/files/packages/restaurant3.zip","delay":1,"times":2}]})");
    constexpr const char* kBox = "UIMsgBox/txtMessage";
    NaviController::Instance()->ScrollAndDownload2(3);
    Driver::Until(kBox, 5);
    Driver::Wait(0.3);
    // The text is kept for a comparison, so the test does not depend on its wording or language.
    std::string told = Driver::TextOf(kBox);
    Device::isOnline = false;
    Driver::Wait(1);
    EXPECT_NE(Driver::TextOf(kBox), told) << "the connection is lost";
    Driver::Tap("UIMsgBox/btnYes");
    Device::isOnline = true;
    Driver::Wait(1);
    EXPECT_TRUE(Driver::IsShown("navi_item(2)/btnDownload"));
    // Unlike ScrollAndDownload2, this one reports in the list entry itself, so the progress text
    // must be there and the message box must stay away.
    NaviController::Instance()->ScrollAndDownload(3);
    EXPECT_TRUE(Driver::IsShown("navi_item(2)/txtDownloadProgress"));
    EXPECT_TRUE(Reach([] { return Version() > 0; }));
    EXPECT_FALSE(Driver::IsShown(kBox));
  });
}

TEST(Restaurants, TheOneAfterTheNextIsFetchedInGoodTimeAndOnce) {
  Play play;
  GameServer server;
  play.settings.server = server.url();
  server.SetFile(kPackage, SmallPackage(play));
  // With 14 the check must do nothing and with 15 it must start the fetch, which pins the
  // threshold from both sides.
  play.RunEngine([] { DataManager::Get().GetDataMap(1).SetLevel(14); });
  play.Run([&] {
    Driver::Until("UIMap/btnPlay2", 30);
    BundleGamePlayManager::CheckAutoDownLoad();
    EXPECT_FALSE(BundleGamePlayManager::IsDownloadingBundle(3)) << "too early";
    DataManager::Get().GetDataMap(1).SetLevel(15);
    // The second call falls into the running download, and the one further down comes after it has
    // finished. Neither may cause another request, so the sum stays 1.
    for (int i = 0; i < 2; ++i) BundleGamePlayManager::CheckAutoDownLoad();
    EXPECT_TRUE(Reach([] { return Version() > 0; }));
    BundleGamePlayManager::CheckAutoDownLoad();
    Driver::Wait(1);
    EXPECT_EQ(Requests(server), 1);
  });
}

TEST(Restaurants, AMailsListIsTriedAFewTimesAndThenGoesOn) {
  Play play;
  GameServer server;
  play.settings.server = server.url();
  play.Run([&] {
    Driver::Until("tray_patty", 30);
    // A reference to the live table, so the rows added here are found by the download code. They
    // are copies of the first row with their own id, key and path, and the server has no file at
    // either path.
    std::vector<ModelDownload>& packages = TableManager::Instance().tableBundleGamePlay->configs;
    for (int restaurant : {7, 8}) {
      ModelDownload missing = packages[0];
      missing.rest_id = restaurant;
      missing.file_key = "bundle_res" + std::to_string(restaurant);
      missing.path_download = "/files/packages/none" + std::to_string(restaurant) + ".zip";
      packages.push_back(missing);
    }
    server.SetFile(kPackage, SmallPackage(play));
    // Empties the record, so that the counts below belong to the list alone.
    server.TakeRequests();
    // The two missing packages stand before the good one: restaurant 3 gets its turn only if the
    // list moves on after giving up on 7 and 8.
    BundleGamePlayManager::SetListHotelNeedDownLoad({7, 8, 3});
    // The second call must not start the list again beside itself, which would raise the counts of
    // 4 below.
    for (int i = 0; i < 2; ++i) BundleGamePlayManager::StartDownloadListHotel();
    // The limit is higher than usual because eight requests, four for each missing package, have
    // to fail before restaurant 3 is fetched.
    EXPECT_TRUE(Reach([] { return BundleGamePlayManager::listHotelNeedDownLoad.empty(); }, 120));
    EXPECT_GT(Version(), 0);
    auto requests = server.TakeRequests();
    for (const char* missing : {"GET /files/packages/none7.zip", "GET /files/packages/none8.zip"})
      EXPECT_EQ(std::ranges::count(requests, missing), 4) << missing;
  });
}

// What the start of the game does about a package, by its row and the version on the device.
TEST(Restaurants, PackagesAreKeptUpToDate) {
  // An installed version of 0 means that nothing was downloaded. The two flags are the expected
  // results: whether the update is forced, and whether the package is fetched at all.
  struct Case {
    int restaurant, version, required, installed;
    bool isForced, isUpdated;
  };
  constexpr int kBuiltIn = 10303000;
  // With version 20, 15 required and 10 installed, the update is forced, as 10 is below 15. With
  // 15 installed the requirement is met, but 15 is below 20, so it is still fetched. Restaurant 1
  // counts as present without a download: requiring exactly kBuiltIn forces nothing, one more
  // does.
  const Case cases[] = {
      {3, 20, 0, 0, false, false},  // never installed
      {3, 20, 0, 10, false, true},
      {3, 20, 0, 20, false, false},
      {3, 20, 15, 10, true, true},
      {3, 20, 15, 15, false, true},
      {1, 20, 0, 0, false, true},
      {1, 20, kBuiltIn, 0, false, true},
      {1, kBuiltIn + 5, kBuiltIn + 1, 0, true, true},
      {1, kBuiltIn + 5, kBuiltIn + 1, kBuiltIn + 5, false, false},
      {1, 20, kBuiltIn + 1, 20, false, false},  // required is what there is not
  };
  for (const Case& one : cases) {
    SCOPED_TRACE(testing::Message() << one.restaurant << " " << one.required << " " << one.installed);
    Play play;
    GameServer server;
    play.settings.server = server.url();
    server.SetFile(kPackage, SmallPackage(play));
    play.RunEngine([&] {
      ASSERT_TRUE(TableManager::Instance().Init());
      // The row is changed in place and keeps its file key and path, so Version and Requests also
      // fit the cases in which it stands for restaurant 1.
      ModelDownload& package = TableManager::Instance().tableBundleGamePlay->configs[0];
      package.rest_id = one.restaurant;
      package.version = one.version;
      package.require_version = one.required;
      DataManager::Get().download.SetInt(package.file_key, one.installed);
      if (one.installed)
        Files::Write(BundleGamePlayManager::GetHotelPath(one.restaurant) + "/note.txt", "old");
      // The flag turns into 0 or 1 in the comparison, so a forced case must list exactly one
      // package. The count of requests below works the same way.
      EXPECT_EQ(BundleGamePlayManager::CheckHasBundleForceUpdate().size(), one.isForced);
      BundleGamePlayManager::CheckHasBundleAutoUpdate();
      // The cases without an update need this wait too: it gives an unwanted request the time to
      // show up.
      Driver::Wait(1);
      EXPECT_EQ(Requests(server), one.isUpdated);
      EXPECT_EQ(Version(), one.isUpdated ? one.version : one.installed);
    });
  }
}

TEST(Restaurants, APackageThatIsBeingUpdatedIsNotDownloadedBesides) {
  Play play;
  GameServer server;
  play.settings.server = server.url();
  server.SetFile(kPackage, SmallPackage(play));
  play.RunEngine([&] {
    ASSERT_TRUE(TableManager::Instance().Init());
    // A version of 1 lies below the one in the table, so the update starts, and the download asked
    // for right after it meets a package already on its way.
    DataManager::Get().download.SetInt("bundle_res3", 1);
    BundleGamePlayManager::CheckHasBundleAutoUpdate();
    BundleGamePlayManager::StartDownloadHotel(3);
    EXPECT_TRUE(Reach([] { return Version() > 1; }));
    EXPECT_EQ(Requests(server), 1);
    EXPECT_FALSE(BundleGamePlayManager::IsDownloadingBundle(3));
    // The second half lets an update fail. The version is set back to make one due again, and the
    // mark of a running download must be cleared, or the restaurant could not be fetched later.
    server.SetFile(kPackage, "not a zip");
    DataManager::Get().download.SetInt("bundle_res3", 1);
    BundleGamePlayManager::CheckHasBundleAutoUpdate();
    EXPECT_TRUE(BundleGamePlayManager::IsDownloadingBundle(3));
    EXPECT_TRUE(Reach([] { return !BundleGamePlayManager::IsDownloadingBundle(3); }));
  });
}

TEST(Restaurants, ADamagedPackageIsFetchedBeforePlay) {
  Play play;
  GameServer server;
  play.settings.server = server.url();
  HaveComeFar(play);
  play.RunEngine([] {
    ASSERT_TRUE(TableManager::Instance().Init());
    // No file has been set on the server here, so this installs the real package, whose atlas is
    // damaged below.
    BundleGamePlayManager::StartDownloadHotel(3);
    ASSERT_TRUE(Reach([] { return Version() > 0; }));
  });
  std::string folder = play.settings.data + "/GamePlayData/Rest/Restaurant3/", atlas = folder + "atlas3";
  // "none" is the control: an intact package must not be fetched again.
  for (const char* damage : {"cut", "missing", "none"}) {
    SCOPED_TRACE(damage);
    std::string whole = *Files::Read(atlas);
    // The text is made a std::string because comparing two plain character pointers would compare
    // addresses.
    if (damage == std::string("cut")) Files::Write(atlas, whole.substr(0, whole.size() / 2));
    if (damage == std::string("missing")) Files::Remove(atlas);
    server.TakeRequests();
    play.Run([] {
      Driver::Until("UIMap/btnPlay2", 30);
      EXPECT_EQ(GamePlayManager::currentRes, 3);
    });
    EXPECT_EQ(Requests(server), damage != std::string("none"));
    // Comparing inside EXPECT_TRUE keeps the bytes of the whole atlas out of the failure message.
    // It also ensures that the next round starts from an intact file.
    EXPECT_TRUE(Files::Read(atlas) == whole);
  }
}

// As after a flat battery, when the disk had taken note of the files but not yet of what is in them.
TEST(Restaurants, APackageWithEmptyFilesIsDownloadedAnew) {
  Play play;
  HaveComeFar(play);
  play.RunEngine([] {
    ASSERT_TRUE(TableManager::Instance().Init());
    // The saved version says that the package is installed, so only a look at the files themselves
    // can show that they are of no use.
    DataManager::Get().download.SetInt("bundle_res3", 1'000'000'000);
    for (const char* file : {"gameplay3", "atlas3", "food3", "MapBg3", "DataFile.json"})
      Files::Write(BundleGamePlayManager::GetHotelPath(3) + "/" + file, "");
  });
  play.Run([] {
    Driver::Until("UIMap/btnPlay2", 30);
    EXPECT_EQ(GamePlayManager::currentRes, 2);
    EXPECT_FALSE(BundleGamePlayManager::IsDownloaded(3));
  });
}

TEST(Restaurants, OneThatAGiftOpensPaysTheCoinsOfItsRegion) {
  Play play;
  HaveComeFar(play);
  play.RunEngine([] {
    ASSERT_TRUE(TableManager::Instance().Init());
    // Starts in region 1, so the 2 expected below can only come from the opening of restaurant 4.
    GamePlayManager::currentRegion = 1;
    DataManager::Get().download.SetInt("bundle_res4", 1'000'000'000);
    GameUtils::SaveForceHotelData({{.id = 4, .unlock_state = 1}});
    EXPECT_EQ(GamePlayManager::currentRes, 4);
    EXPECT_EQ(GamePlayManager::currentRegion, 2);
    EXPECT_FALSE(MapController::CanAutoPopupRewardNewHotel()) << "a second gift for its opening";
  });
}

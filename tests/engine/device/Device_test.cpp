#include "engine/device/Device.h"

#include <gtest/gtest.h>

#include <ctime>

#include "engine/device/AdvertService.h"
#include "engine/device/DeviceLog.h"
#include "engine/device/NetworkVerifier.h"
#include "engine/device/NotificationService.h"
#include "engine/device/RemoteConfigService.h"
#include "engine/device/SocialService.h"
#include "engine/device/StoreService.h"
#include "engine/device/standins/DeviceClock.h"
#include "engine/device/standins/DeviceMemory.h"
#include "engine/object/World.h"
#include "engine/time/Time.h"
#include "tests/Play.h"
#include "tests/tools/GameServer.h"

namespace {

using Lines = std::vector<std::string>;
// The leading space lets the name be put straight behind the event's word.
const char* NameOf(AdvertKind kind) { return kind == AdvertKind::Rewarded ? " video" : " picture"; }

// Everything that the advert service tells, in order.
Lines& ListenToAdverts() {
  // The list is static, so the callbacks need no capture and stay valid after the test that set
  // them has ended. It is emptied here because the next caller gets the same one.
  static Lines heard;
  heard.clear();
  AdvertService& adverts = Device::Adverts();
  adverts.onReady = [](AdvertKind kind) { heard.push_back(std::string("ready") + NameOf(kind)); };
  adverts.onLoadFailed = [](AdvertKind kind, int, const std::string&) {
    heard.push_back(std::string("no load") + NameOf(kind));
  };
  adverts.onShown = [](AdvertKind kind) { heard.push_back(std::string("shown") + NameOf(kind)); };
  adverts.onShowFailed = [](AdvertKind kind) { heard.push_back(std::string("not shown") + NameOf(kind)); };
  adverts.onRewarded = [] { heard.push_back("reward"); };
  adverts.onClosed = [](AdvertKind kind) { heard.push_back(std::string("closed") + NameOf(kind)); };
  return heard;
}

}  // namespace

TEST(Adverts, SteeredOutcomes) {
  struct Case {
    const char* outcome;
    AdvertKind kind;
    Lines heard;
  };
  // A failed load is followed by "not shown" as well, because the loop calls Show whatever Load
  // has come to. The reward is told between shown and closed, and for the rewarded kind alone.
  const Case cases[] = {
      {"ok", AdvertKind::Rewarded, {"ready video", "shown video", "reward", "closed video"}},
      {"fail", AdvertKind::Rewarded, {"ready video", "shown video", "closed video"}},
      {"broken", AdvertKind::Rewarded, {"ready video", "not shown video"}},
      {"none", AdvertKind::Rewarded, {"no load video", "not shown video"}},
      {"ok", AdvertKind::Interstitial, {"ready picture", "shown picture", "closed picture"}},
  };
  EngineTest engine;
  Lines& heard = ListenToAdverts();
  for (const Case& one : cases) {
    SCOPED_TRACE(one.outcome);
    heard.clear();
    Device::Steer("advert", one.outcome);
    Device::Adverts().Load(one.kind);
    Driver::Wait(1);
    Device::Adverts().Show(one.kind);
    // Nobody taps here, so the wait has to be long enough for the advert to close by itself.
    Driver::Wait(8);
    EXPECT_EQ(heard, one.heard);
    // A load is good for one showing at most; after it, or after a failure, nothing is ready.
    EXPECT_FALSE(Device::Adverts().IsReady(one.kind));
  }
  EXPECT_THROW(Device::Steer("advert", "maybe"), std::invalid_argument);
}

TEST(Adverts, APersonClosesTheCard) {
  EngineTest engine;
  Lines& heard = ListenToAdverts();
  // The two waits lie on either side of the moment at which the reward is earned: closing after 2
  // seconds forfeits it, closing after 5.5 does not.
  for (double patience : {2.0, 5.5}) {
    heard.clear();
    Device::Adverts().Load(AdvertKind::Rewarded);
    Driver::Wait(0.5);
    Device::Adverts().Show(AdvertKind::Rewarded);
    Driver::Wait(patience);
    // Even after 5.5 seconds the reward has not been told; it is reported when the card closes.
    EXPECT_EQ(heard.back(), "shown video");
    Driver::Tap("Advert/btnClose");
    EXPECT_EQ(heard, patience > 5 ? (Lines{"ready video", "shown video", "reward", "closed video"})
                                  : (Lines{"ready video", "shown video", "closed video"}));
    // Had the closed card kept its timer, a late reward would now stand last in the list.
    Driver::Wait(6);
    EXPECT_EQ(heard.back(), "closed video");
    EXPECT_FALSE(Driver::IsShown("Advert"));
  }
}

TEST(Store, SellsAndRefuses) {
  EngineTest engine;
  Lines heard;
  StoreService& store = Device::Store();
  store.onPurchased = [&](const StoreProduct& product) { heard.push_back("bought " + product.id); };
  store.onFailed = [&](const std::string& id, PurchaseFailure reason) {
    heard.push_back(id + " " + NameOf(reason));
  };
  store.Start({{"gems", 0}, {"vip", 1}});
  Driver::Wait(1);
  ASSERT_TRUE(store.Find("gems"));
  // A micro is a millionth of the currency unit, so 990'000 is the $0.99 on the card.
  EXPECT_EQ(store.Find("gems")->priceMicros, 990'000);

  store.Buy("gems");
  Driver::Wait(0.1);
  EXPECT_EQ(Driver::TextOf("Store/card/txtPrice"), "$0.99");
  Driver::Tap("Store/card/btnBuy");
  // The second purchase of the gems opens a card that is left open, so the request for vip is
  // turned down with ExistingPurchasePending. That line therefore comes before the cancellation of
  // the gems.
  store.Buy("gems");
  Driver::Wait(0.1);
  store.Buy("vip");
  Driver::Wait(0.1);
  Driver::Tap("Store/card/btnCancel");
  store.Buy("unknown");
  Driver::Wait(0.1);
  // With a steered outcome no tap on the card is needed. "ok" gives "bought vip", "fail" gives
  // UserCancelled and a reason's own name gives that reason, while "defer" adds no line to the
  // list.
  for (const char* outcome : {"ok", "fail", "PaymentDeclined", "defer"}) {
    Device::Steer("store", outcome);
    store.Buy("vip");
    Driver::Wait(1);
  }
  Device::isOnline = false;
  store.Buy("vip");
  Driver::Wait(1);
  EXPECT_EQ(heard, (Lines{"bought gems", "vip ExistingPurchasePending", "gems UserCancelled",
                          "unknown ProductUnavailable", "bought vip", "vip UserCancelled",
                          "vip PaymentDeclined", "vip PurchasingUnavailable"}));
}

// Four runs share one Play, and so what its device keeps. A purchase that was not finished has to
// be reported again at the next start, and once finished it must not come back.
TEST(Store, APurchaseIsReportedUntilItIsFinished) {
  Play play;
  auto run = [&](bool buys, bool finishes, int expected) {
    play.RunEngine([=] {
      int bought = 0;
      Device::Steer("store", "ok");
      // Set before Start, because in the runs that buy nothing it is Start that brings the report.
      Device::Store().onPurchased = [&](const StoreProduct& product) {
        ++bought;
        EXPECT_FALSE(product.transactionId.empty());
        if (finishes) Device::Store().Finish(product.transactionId);
      };
      Device::Store().Start({{"gems", 0}});
      Driver::Wait(1);
      if (buys) Device::Store().Buy("gems");
      Driver::Wait(1);
      EXPECT_EQ(bought, expected);
      // The buying run ends abruptly, and yet the next one hears of the purchase, so it must have
      // been kept by then and not at an orderly end.
      if (buys) Play::Kill();
    });
  };
  // Bought but not finished; then reported again and still not finished; then reported and
  // finished; then silence.
  run(true, false, 1);
  run(false, false, 1);
  run(false, true, 1);
  run(false, true, 0);
}

TEST(Notifications, AreKeptReplacedAndDelivered) {
  Play play;
  play.RunEngine([] {
    NotificationService& list = Device::Notifications();
    list.Schedule({.id = 1, .title = "late"}, 5000);
    list.Schedule({.id = 2, .title = "soon"}, 10);
    list.Schedule({.id = 3, .title = "cancelled"}, 20);
    // The same id takes the place of the earlier entry. Of the four calls, one replaces and one is
    // cancelled afterwards, which leaves two: "soon" after 10 seconds and "replaced" after 3600.
    list.Schedule({.id = 1, .title = "replaced"}, 3600);
    list.Cancel(3);
    ASSERT_EQ(list.Scheduled().size(), 2u);
    EXPECT_EQ(list.Scheduled()[0].title, "soon");
    int received = 0;
    list.onReceived = [&](const LocalNotification& one) { received += one.id == 2; };
    Driver::Wait(11);
    EXPECT_EQ(received, 1);
    EXPECT_EQ(Driver::TextOf("Banner/card/txtTitle"), "soon");
    // Two hours in milliseconds, well past the 3600 seconds of "replaced", which is thereby
    // delivered without waiting for it.
    Time::ShiftDeviceClock(7'200'000);
    Driver::Wait(0.1);
    EXPECT_EQ(list.Displayed().size(), 2u);
    list.Schedule({.id = 4, .title = "while closed"}, 60);
  });
  // The clock's shift stays with the device, and an hour passes.
  *play.settings.startTime += 3'600'000;
  play.RunEngine([] {
    EXPECT_EQ(Time::DeviceShiftMillis(), 7'200'000);
    EXPECT_TRUE(Device::Notifications().Scheduled().empty());
    ASSERT_EQ(Device::Notifications().Displayed().size(), 3u);
    EXPECT_EQ(Device::Notifications().Displayed()[2].title, "while closed");
  });
}

TEST(DeviceClock, TurningItWhileTheGameIsClosedDoesNotMoveTheTrustedOne) {
  EngineTest engine;
  DeviceClock::Open(true);
  int64_t trusted = Time::TrustedMillis();
  EXPECT_EQ(Time::DeviceShiftMillis(), 0);
  // The device's clock went three hours ahead: what was noted lies so much further back.
  Json& kept = DeviceMemory::Of("clock");
  // The reference leads into the device's memory, so this changes what the next Open reads.
  // 10'800'000 milliseconds are three hours.
  kept["trustedAtBoot"] = Json(kept["trustedAtBoot"].AsInt() - 10'800'000);
  DeviceClock::Open(true);
  // The comparisons allow 5 seconds, since a little time may pass between the readings.
  EXPECT_NEAR(Time::DeviceShiftMillis(), 10'800'000, 5000);
  EXPECT_NEAR(Time::TrustedMillis(), trusted - 10'800'000, 5000);
  // Opening once more must not count the same shift twice, which would give six hours.
  DeviceClock::Open(true);
  EXPECT_NEAR(Time::DeviceShiftMillis(), 10'800'000, 5000);
}

TEST(DeviceClock, GoesByWhoKnowsTheTimeHoweverWrongItWas) {
  EngineTest engine;
  Time::Start(std::time(nullptr) * int64_t{1000}, 0);
  DeviceClock::Open(true);
  // Six years of 365 days, in milliseconds.
  int64_t now = Time::DeviceMillis(), years = 6 * int64_t{31'536'000'000};
  // It was first started years behind.
  DeviceMemory::Of("clock")["trustedAtBoot"] =
      Json(DeviceMemory::Of("clock")["trustedAtBoot"].AsInt() - years);
  DeviceClock::Open(true);
  EXPECT_NEAR(Time::TrustedMillis(), now - years, 5000);
  // Until here the trusted time lags by six years. After Trust, two seconds and a Step it has to
  // agree with the given time, and the two seconds are within the tolerance of five.
  DeviceClock::Trust(now);
  Time::Advance(2);
  DeviceClock::Step();
  EXPECT_NEAR(Time::TrustedMillis(), now, 5000);
  DeviceClock::Open(true);
  EXPECT_NEAR(Time::TrustedMillis(), now, 5000) << "it is remembered";
  EXPECT_NEAR(Time::DeviceShiftMillis(), 0, 5000);
}

TEST(DeviceClock, AJourneyMovesTheLocalClockButNotTheTrustedOne) {
  EngineTest engine;
  int64_t now = Time::DeviceMillis();
  // Zero has to come first, because the offset of the first Open is the one that the trusted clock
  // keeps to. Time::Start takes the offset in minutes: six hours west is -360, and the local clock
  // is then 21,600,000 milliseconds behind UTC.
  for (int hoursEast : {0, -6, 9}) {
    Time::Start(now, hoursEast * 60);
    DeviceClock::Open(false);
    EXPECT_EQ(DateTime::Now() - DateTime::UtcNow(), hoursEast * 3'600'000);
    EXPECT_EQ(DateTime::TrustedNow(), DateTime::UtcNow()) << "it was first played in Greenwich";
  }
}

TEST(RemoteConfig, ValuesComeFromTheServerAndOutliveTheRun) {
  Play play;
  GameServer server;
  play.settings.server = server.url();
  server.Steer(R"({"values": {"config_ads_android": {"min_level": 7}, "plain": "text"}})");
  auto fetch = [] {
    RemoteConfigService& remote = Device::RemoteConfig();
    remote.Fetch([&](bool) {
      // Fetched values are put to use by Activate, and that is called after a success only, so a
      // failed fetch leaves the earlier values in place.
      if (remote.LastStatus() == RemoteConfigService::Status::Success) remote.Activate({});
    });
    Driver::Wait(2);
    return remote.LastStatus();
  };
  play.RunEngine([&] {
    EXPECT_EQ(Device::RemoteConfig().Text("plain"), "");
    EXPECT_EQ(fetch(), RemoteConfigService::Status::Success);
    EXPECT_EQ(Device::RemoteConfig().Text("plain"), "text");
    // A value that is an object on the server arrives as JSON text and has to be parsed by whoever
    // asks for it.
    EXPECT_EQ(Json::Parse(Device::RemoteConfig().Text("config_ads_android")).Find("min_level")->AsInt(), 7);
    // This key is not in the steered JSON and has a text nonetheless, while a key that nobody
    // knows gives an empty one.
    EXPECT_NE(Device::RemoteConfig().Text("remote_db_android_live"), "");
    EXPECT_EQ(Device::RemoteConfig().Text("unknown"), "");
  });
  play.RunEngine([&] {
    // Nothing has been fetched in this run yet; the text was kept from the one before.
    EXPECT_EQ(Device::RemoteConfig().Text("plain"), "text");
    Device::isOnline = false;
    EXPECT_EQ(fetch(), RemoteConfigService::Status::Failure);
    EXPECT_EQ(Device::RemoteConfig().Text("plain"), "text");
  });
}

TEST(NetworkVerifier, TellsWhatGetsThrough) {
  Play play;
  GameServer server;
  play.settings.server = server.url();
  play.RunEngine([&] {
    auto* verifier = Node::Create("verifier", &World::SceneRoot())->AddComponent<NetworkVerifier>();
    Lines heard;
    verifier->onChange.Add([&](NetStatus status) { heard.push_back(NameOf(status)); });
    Driver::Wait(1);
    Device::isOnline = false;
    Driver::Wait(1);
    // The fault is set while the device is still offline, so the first ping after its return meets
    // the 502 and gives NotVerified. The last NetVerified shows that the verifier asks again by
    // itself within the 8 seconds.
    server.Steer(R"({"faults": [{"path": "/ping", "status": 502}]})");
    Device::isOnline = true;
    Driver::Wait(8);
    EXPECT_EQ(heard, (Lines{"NetVerified", "NoNetwork", "NotVerified", "NetVerified"}));
  });
}

TEST(Social, LogsInOnce) {
  Play play;
  play.RunEngine([] {
    SocialService& social = Device::Social();
    Lines heard;
    auto logIn = [&] {
      social.LogIn({"public_profile"}, [&](SocialService::LoginResult result) {
        // The result is noted as its number: 1 for the login that was cancelled, 0 for the one
        // that succeeded.
        heard.push_back(std::to_string(static_cast<int>(result)));
      });
      Driver::Wait(0.5);
    };
    logIn();
    Driver::Tap("Social/card/btnCancel");
    logIn();
    Driver::Tap("Social/card/inputName");  // empty: nobody is called like the phone
    Driver::Type("Sam");
    Driver::Tap("Social/card/inputPassword");
    Driver::Type("sesame");
    Driver::Tap("Social/card/btnLogin");
    // Asked right after the tap, without a wait between; the login's result is still expected
    // before the answer. The error is appended to the name, so "Sam" alone also says that there
    // was none.
    social.Query("me", [&](const std::map<std::string, std::string>& me, const std::string& error) {
      heard.push_back(me.at("name") + error);
    });
    Driver::Wait(1);
    EXPECT_EQ(heard, (Lines{"1", "0", "Sam"}));
  });
  // The login outlives the run in which it was made.
  play.RunEngine([] { EXPECT_TRUE(Device::Social().IsLoggedIn()); });
}

// Whatever is sold for money may be paid in one run of the game and arrive in the next, when its offer is
// over.
#include <set>

#include "engine/device/DeviceLog.h"
#include "engine/device/standins/DeviceMemory.h"
#include "engine/time/Time.h"
#include "game/data/CurrencyManager.h"
#include "game/data/DataCurrency.h"
#include "game/data/DataGoldenTicket.h"
#include "game/data/DataMiniGame.h"
#include "game/data/DataPhotoAlbum.h"
#include "game/data/tables/TableManager.h"
#include "game/data/tables/TableOffers.h"
#include "game/events/stages/ocean/OceanAPIManager.h"
#include "game/events/stages/photos/PhotoAlbumManager.h"
#include "game/events/stages/ticket/GoldenTicketAPIManager.h"
#include "game/events/stages/tours/EventHearts.h"
#include "game/events/stages/tours/EventTulipAPIManager.h"
#include "game/events/stages/tours/EventTulipPacks.h"
#include "game/events/stages/tours/EventWTManagers.h"
#include "game/gameplay/APIManager.h"
#include "game/level_screens/results/LevelResult.h"
#include "game/monetisation/event_popups/EventPopupManager.h"
#include "game/monetisation/offers/FailurePackManager.h"
#include "game/monetisation/offers/StarterPackManager.h"
#include "game/monetisation/offers/VipPackManager.h"
#include "game/monetisation/shop/SHOP_TAB.h"
#include "game/monetisation/store/IAPManager.h"
#include "game/monetisation/store/Purchase.h"
#include "game/start/GameSceneManager.h"
#include "game/start/LoadingController.h"
#include "game/ui/UIUtils.h"
#include "tests/game/Player.h"
#include "tests/game/events/InOcean.h"

namespace {

using Album = PhotoAlbum::PhotoAlbumManager;
using Tour = EventWT::EventManagers;
using Tulip = EventTulip::APIManager;

DataManager& Saved() { return DataManager::Get(); }
void Open(const char* popup) { PopupManager::Instance().OpenPopup(popup); }
void OpenShop() { UIUtils::OpenShop({}, true, SHOP_TAB::GEM); }

// A name that isn't in the server's list opens nothing, and the Press that follows then fails for
// want of its button.
void OpenServersPopup(const std::string& name) {
  for (const EventPopupData& popup : EventPopupManager::Instance().GetListCanShowButton())
    if (popup.bundle_name == name) EventPopupManager::Open(popup);
}

// It may have to be scrolled to.
void Press(const std::string& path) {
  // Calls the button's own Press rather than tapping a place on the screen. A failed ASSERT leaves
  // only this helper, so the caller goes on and has to notice by its own checks.
  Node* button = Driver::Find(path);
  ASSERT_TRUE(button) << path;
  button->GetComponent<Button>()->Press();
  Driver::Wait(0.4);
}

// One thing on sale: how to get its button on the screen, and what must have come once it is
// delivered. Gems are added up over all products and compared once, so hasTheRest looks only at
// the other rewards, and the default is for a product that is checked by its gems alone.
struct Product {
  const char* button;
  std::function<void()> open;
  int gems;
  std::function<bool()> hasTheRest = [] { return true; };
};

// The gems of all entries make 5700, which is what the last run must find. A new entry needs no
// change elsewhere as long as its open function brings the button up within the 1.5 that PayForAll
// waits, and its gems are exact.
const Product kProducts[] = {
    {"bundleItem(Clone)/root/btnBuy", &OpenShop, 300,
     [] { return CurrencyManager::GetBoosterQuantity(BoostType::DoubleCoin) >= 5; }},
    {"bundleMiniGame(Clone)/root/iapItem/item/btnBuy", &OpenShop, 0,
     [] { return DataMiniGame::GetNumRuby() >= 450; }},
    // The second of three for two.
    {"bundleItem2(Clone)/root/iapItem2/item/btnBuy",
     [] {
       Saved().common.SetInt("iapc_9_2", 1);
       OpenShop();
     },
     2 * 550},
    {"UISmallIAP/item/btnBuy", [] { UIUtils::OpenSmallIAP(10); }, 100},
    {"UISpecialOffer/btnBuy", [] { Open(UIConstants::UISpecialOffer); }, 800},
    {"UIBeginnerPack/btnBuy", [] { Open(UIConstants::UIBeginnerPack); }, 300},
    {"UIStarterPack/btnBuy", [] { StarterPackManager::Open(STARTER_PACK::WELCOME, 1); }, 250},
    {"root/btnBuy", [] { FailurePackManager::Open(FailurePackManager::tableConfigs->datas[0]); }, 160},
    {"noAdsPack1/btnBuy", [] { Open(UIConstants::UINoAds); }, 500,
     [] { return Saved().currency.TotalBuyIAP() > 0; }},
    {"UIEasterDay/btnBuy", [] { Open(UIConstants::UIEasterDay); }, 600},
    {"UIPiggyBank/btnBuy",
     [] {
       // The amount and the end, a day from now, are saved before the popup opens. The 400 here is
       // the same 400 that is expected as gems below, so change both together.
       Saved().common.SetInt("pg_qty", 400);
       Saved().common.SetString("pg_time", DateTime::Now().AddDays(1).ToString());
       Open(UIConstants::UIPiggyBank);
     },
     400},
    {"vipPack1/btnBuy", [] { Open(UIConstants::UIVipPack); }, 100,
     [] { return VipPackManager::GetTotalClaimRemaing(1) >= 7; }},
    {"UIEventFeast/btnBuy", [] { OpenServersPopup("UIEventFeast"); }, 500},
    {"UIEventTrio/pack1/btnBuy", [] { OpenServersPopup("UIEventTrio"); }, 120},
    {"UITimeBundle/btnBuy",
     [] {
       Album::SetFirstPhotoData(1);
       Saved().photo.AddPhotoTime(1, -1);
       Open(UIConstants::UITimeBundle);
     },
     0, [] { return Album::GetRemainingTime() > 2 * 86400 && Saved().photo.DoubleClover() == 1; }},
    {"UIGoldenTicketPurchase/btnBuy", [] { Open(UIConstants::UIGoldenTicketPurchase); }, 0,
     [] { return Saved().goldenTicket.BuyGoldenTicket() == 1; }},
    {"uiOffer/btnBuy",
     [] {
       // The offer is reached through the tour's own screen, which needs a moment to be there
       // before its button can be found.
       Open(UIConstants::UIWorldTour);
       Driver::Wait(0.2);
       Press("UIWorldTour/btnGetMore");
     },
     0, &Tour::IsVipUser},
    {"UITulipPack/btnBuy",
     [] {
       TulipPackManager::SetBuyPackId(Tulip::GetRunId(), 1);
       Open(UIConstants::UITulipPack);
     },
     350, [] { return EventTulip::HeartEventManager::GetUnlimitTime() > 3500; }},
    {"iap_item(0)/btnBuy",
     [] {
       Open(UIConstants::UIAmazingOcean);
       Driver::Wait(0.2);
       Press("UIAmazingOcean/shop");
     },
     120, [] { return Saved().ocean.Seashell() == 70 && Saved().ocean.FishCard() == 15; }},
};

// Sent once to begin the events in which everything is bought, and again after the server's clock
// has moved on, to begin the next ones.
constexpr const char* kBeginEvents =
    R"({"events": {"ocean": {}, "golden_pass": {}, "world_tour": {}, "tulip": {}}})";

// True only while all four events have time left. PayForAll waits for it before it opens their
// screens, and the last run waits for it before it looks at what came.
bool AreEventsOn() {
  return EventOcean::API::APIManager::GetEventTimeLeft() > 0 &&
         GoldenTicket::APIManager::GetEventTimeLeft() > 0 && Tour::GetTimeRemainEvent() > 0 &&
         Tulip::GetTimeRemainEvent() > 0;
}
int Undelivered() { return static_cast<int>(DeviceMemory::Of("purchases").Size()); }

// Pays for every product while the store holds all of it back, so that nothing is given in this
// run. It leaves the player with no gems, ready for the exact sum at the end.
void PayForAll(const GameServer& server) {
  ASSERT_TRUE(WaitFor([] { return AreEventsOn() && Tulip::HotelDownloaded(); }));
  // The countdowns end in 2099, so the twenty days that pass later don't finish these popups. They
  // go because the test then sends an empty list.
  server.Steer(R"({"event_popups": [
      {"id": 7, "bundle": "UIEventFeast", "condition": {"count_down": "2099/01/01 00:00:00"}},
      {"id": 8, "bundle": "UIEventTrio", "condition": {"count_down": "2099/01/01 00:00:00"}},
      {"id": 9, "bundle": "UIEventSale", "condition": {"count_down": "2099/01/01 00:00:00", "iap_pack_sale_ids": [2]}}]})");
  // The list has to be fetched anew and given time to arrive, or OpenServersPopup would look for
  // the names in an old one.
  EventPopupManager::Instance().FetchEventPopupData();
  Driver::Wait(2);
  // The flag is cleared so that an offer is possible again in this visit. CanAutoPopup only
  // returns an action, and the second pair of brackets runs it.
  MapController::Instance()->hasOffered = false;
  EventPopupManager::CanAutoPopup()();
  Device::Steer("store", "defer");
  for (const Product& product : kProducts) {
    PopupManager::Instance().CloseAllPopups();
    Driver::Wait(0.1);
    // Counted anew for each product, so one that fails is named by its button and doesn't upset
    // the count for those after it.
    int paid = Undelivered();
    product.open();
    Driver::Wait(1.5);
    Press(product.button);
    EXPECT_EQ(Undelivered(), paid + 1) << product.button;
  }
  // The last run compares the gems with the sum of the products, so whatever the player had before
  // must not be in it.
  Saved().SetGem(0);
  Driver::Wait(0.1);
}

// One moment at which the purchases arrive: before or after the server has answered the login,
// with the next events begun or not, and with or without another phone having played the same
// account in between.
struct Arrival {
  const char* name;
  bool isBeforeAnswer, areNextEventsOn, isPlayedElsewhere = false;
};
class LatePurchase : public testing::TestWithParam<Arrival> {};

}  // namespace

// Up to four runs follow each other: one pays and is killed, another phone may play on, the first
// phone comes back later and gets everything, and a last run checks what was kept. Because the
// check has a run to itself, rewards that were only in memory would be missed.
TEST_P(LatePurchase, BringsWhatWasShown) {
  DuringEvent game("ocean");
  game.server.Steer(kBeginEvents);
  game.Run([&] {
    // Only an account can carry the game to the other phone, so the other cases stay with the
    // guest.
    if (GetParam().isPlayedElsewhere) SignIn();
    PayForAll(game.server);
    if (GetParam().isPlayedElsewhere) Driver::Wait(8);  // until all is sent
    Play::Kill();
  });
  if (GetParam().isPlayedElsewhere)
    Phone(game.server).Run([] {
      Arrive();
      SignIn();
      // Level 24 shows that the first phone's game has come from the server. Only then is it
      // played on to 25, and the wait lets that be sent. The first phone must later end up with
      // 25, so its late purchases may not bring its older game back.
      ASSERT_TRUE(WaitFor([] { return Saved().GetLevel(2) == 24; }));
      Saved().SetLevel(2, 25);
      Driver::Wait(8);
    });

  // The clock is moved first, so that events begun by the next line belong to the new time and are
  // not the ones that were paid for.
  game.server.Steer(R"({"clock": 1728000, "event_popups": []})");  // twenty days
  if (GetParam().areNextEventsOn) game.server.Steer(kBeginEvents);
  // The late login answer leaves a gap in which the store can deliver before the game knows what
  // the server says.
  if (GetParam().isBeforeAnswer) game.server.Steer(R"({"faults": [{"path": "/auth/*", "late": 2}]})");
  game.phone.Run([&] {
    constexpr int64_t kThreeDays = 259'200'000;  // the phone's clock is behind
    // Three days are 3 x 86,400 x 1000 = 259,200,000 milliseconds. The server moved by twenty
    // days, so the phone lags about seventeen behind it until it is told the time.
    Time::SetWallClocks(Time::TrustedMillis() + kThreeDays, Time::DeviceMillis() + kThreeDays);
    if (!GetParam().isBeforeAnswer) {
      // With the store closed the game can arrive and log in while every purchase is still
      // waiting. Then the store opens, and asking for the prices turns the game to it again.
      Device::Steer("store", "closed");
      Arrive();
      ASSERT_EQ(Undelivered(), std::ssize(kProducts));
      Device::Steer("store", "ok");
      IAPManager::Instance().InitProductPrice();
    }
    ASSERT_TRUE(WaitFor([] { return Undelivered() == 0; }));
    // Proves that the case was really played: if the answer is meant to be late, everything must
    // have come before the login, otherwise after it.
    ASSERT_EQ(IsLoggedIn(), !GetParam().isBeforeAnswer);
    Arrive();
    if (GetParam().isPlayedElsewhere) {
      EXPECT_EQ(Saved().GetLevel(2), 25);
    }
  });

  // By the last run the next events are on in every case, since passes and event goods are checked
  // while their event runs.
  if (!GetParam().areNextEventsOn) game.server.Steer(kBeginEvents);
  game.phone.Run([] {
    ASSERT_TRUE(WaitFor(&AreEventsOn));
    // One exact sum finds both a purchase that was lost and one that was given twice.
    int gems = 0;
    for (const Product& product : kProducts) {
      gems += product.gems;
      EXPECT_TRUE(product.hasTheRest()) << product.button;
    }
    EXPECT_EQ(CurrencyManager::GetGem(), gems);
  });
}

// The last argument makes each name a part of the test's name, so names must be unique and hold
// only letters and digits.
INSTANTIATE_TEST_SUITE_P(EveryProduct, LatePurchase,
                         testing::Values(Arrival{"BeforeTheServerSaysThatAllIsOver", true, false},
                                         Arrival{"AfterTheServerSaidThatAllIsOver", false, false},
                                         Arrival{"BeforeTheServerTellsOfNewEvents", true, true},
                                         Arrival{"AfterTheServerToldOfNewEvents", false, true},
                                         Arrival{"BeforeWhatAnotherPhonePlayed", true, false, true},
                                         Arrival{"AfterWhatAnotherPhonePlayed", false, false, true}),
                         [](const auto& arrival) { return arrival.param.name; });

// Closes whatever else the map shows.
static std::string NextMessage() {
  // Waits for up to 60 rounds of half a second, about thirty seconds, and returns an empty text if
  // no message comes. The message is closed after it is read, so the next call gets the next one.
  for (int i = 0; i < 60 && !Driver::IsShown("UIMsgBox/txtMessage"); ++i) {
    Lessons::Skip();
    PopupManager::Instance().CloseAllPopups();
    Driver::Wait(0.5);
  }
  std::string text = Driver::IsShown("UIMsgBox") ? Driver::TextOf("UIMsgBox/txtMessage") : "";
  PopupManager::Instance().CloseAllPopups();
  Driver::Wait(0.5);
  return text;
}
// A set, since either may be told first. The same message twice would leave only one entry and
// fail, and the wait at the end catches a third.
static void ExpectBothAreTold() {
  std::set<std::string> told{NextMessage(), NextMessage()};
  EXPECT_EQ(told, (std::set<std::string>{"The golden ticket is over. Yours is for the next one!",
                                         "This tour is over. Your pass is for the next one!"}));
  Driver::Wait(3);
  EXPECT_FALSE(Driver::IsShown("UIMsgBox")) << "each once";
}

// It has nothing to show, so it would arrive without a word.
TEST(LatePass, IsSaidToBeForTheNextEvent) {
  // When the store approves: in the run after the purchase, in a level that the player leaves for
  // the map, or in a level in which the game is killed before anything could be told.
  enum Approval { AtTheStart, InALevel, InALevelThatIsNeverLeft };
  for (Approval approval : {AtTheStart, InALevel, InALevelThatIsNeverLeft}) {
    SCOPED_TRACE(approval);
    DuringEvent game("world_tour");
    game.server.Steer(R"({"events": {"golden_pass": {}}})");
    game.Run([&] {
      ASSERT_TRUE(WaitFor([] { return GoldenTicket::APIManager::GetEventTimeLeft() > 0; }));
      Device::Steer("store", "defer");
      Tour::BuyPass({});
      NextMessage();  // it has to be approved first
      Open(UIConstants::UIGoldenTicketPurchase);
      Driver::Wait(1);
      Press("UIGoldenTicketPurchase/btnBuy");
      NextMessage();
      ASSERT_EQ(Undelivered(), 2);
      // Kill ends the run here, so the rest of this block is for the two cases that go on into a
      // level.
      if (approval == AtTheStart) Play::Kill();

      // Two days in milliseconds, 2 x 86,400 x 1000. The server has ended neither event at this
      // point, so it is the phone's clock that takes both past their end.
      constexpr int64_t kTwoDays = 172'800'000;
      Time::SetWallClocks(Time::TrustedMillis() + kTwoDays, Time::DeviceMillis() + kTwoDays);
      GamePlay::APIManager::LoadToGameplay(25);
      ASSERT_TRUE(WaitFor([] { return GameUtils::InSceneGamePlay() && !LoadingController::Instance(); }));
      // The store is done with both purchases now and won't bring them again, yet nothing may be
      // shown in a level. The game has to remember by itself what is still to be told, even when
      // it is killed on the next lines.
      Device::Steer("store", "agree");
      Driver::Wait(2);
      EXPECT_EQ(Undelivered(), 0);
      EXPECT_FALSE(Driver::IsShown("UIMsgBox"));
      if (approval == InALevelThatIsNeverLeft) Play::Kill();
      LevelResult::BackToMap();
      ASSERT_TRUE(WaitFor([] { return GameUtils::InSceneMap() && !LoadingController::Instance(); }));
      ExpectBothAreTold();
    });
    // This case has been told on the map already. The other two are told in a second run.
    if (approval == InALevel) continue;
    // The store tells it at the start, before the server says that both are over.
    game.server.Steer(R"({"events": {"world_tour": "end", "golden_pass": "end"},
                          "faults": [{"path": "/auth/*", "late": 2}]})");
    game.phone.Run([] {
      ASSERT_TRUE(WaitFor([] { return Undelivered() == 0; }));
      ASSERT_FALSE(IsLoggedIn());
      ASSERT_TRUE(WaitFor(&GameUtils::InSceneMap));
      ExpectBothAreTold();
    });
  }
}

// The store hands the purchase over while a guest plays and then no longer has it. The game must
// keep it for the account: the guest sees neither gems nor gift box, and the account gets its 100
// and the box at its next login.
TEST(PurchaseOfAnAccount, StaysWithItWhoeverPlaysMeanwhile) {
  GameServer server;
  Phone phone(server);
  phone.Run([] {
    Arrive();
    SignIn();
    Device::Steer("store", "defer");
    UIUtils::OpenSmallIAP(10);
    Driver::Wait(1.5);
    Press("UISmallIAP/item/btnBuy");
    PopupManager::Instance().CloseAllPopups();
    Driver::Wait(1);
    ASSERT_EQ(Undelivered(), 1);
    int gems = CurrencyManager::GetGem();

    APIServerManager::Instance().DoLogOut();
    ASSERT_TRUE(WaitFor([] { return !IsSocial(); }));
    Arrive();
    // The guest has gems of its own, so its count is compared with itself and not with the
    // account's.
    int guests = CurrencyManager::GetGem();
    Device::Steer("store", "agree");
    ASSERT_TRUE(WaitFor([] { return Undelivered() == 0; }));
    Driver::Wait(3);
    EXPECT_EQ(CurrencyManager::GetGem(), guests);
    EXPECT_FALSE(Driver::IsShown("UIGiftBox"));

    SignIn();
    ASSERT_TRUE(WaitFor([&] { return CurrencyManager::GetGem() == gems + 100; }));
    EXPECT_TRUE(WaitFor([] { return Driver::IsShown("UIGiftBox"); }));
  });
}

// Buys without any screen, so the rewards are written out here. While the store defers, this only
// leaves one more request waiting.
static void BuyGems() {
  Purchase({.productId = "gems_100", .price = 0.99f, .rewards = {{RewardType::Gem, 100}}}, {});
  Driver::Wait(1);
}
static void SignInAs(const std::string& name) {
  SignIn(name);
  Arrive();
}
static void SignOutAndArrive() {
  SignOut();
  Arrive();
}

// Ann's gems_100 is still waiting when the guest asks for the same product. Once the store agrees,
// the guest's gems may not change, and Ann must find exactly 100.
TEST(PurchaseOfAnAccount, IsNotTheNextPlayersWhoAsksForTheSame) {
  GameServer server;
  Phone phone(server);
  phone.Run([] {
    Arrive();
    SignInAs("Ann");
    Device::Steer("store", "defer");
    BuyGems();
    SignOutAndArrive();
    BuyGems();
    int guests = CurrencyManager::GetGem();
    Device::Steer("store", "agree");
    ASSERT_TRUE(WaitFor([] { return Undelivered() == 0; }));
    Driver::Wait(1);
    EXPECT_EQ(CurrencyManager::GetGem(), guests);
    SignIn("Ann");
    EXPECT_TRUE(WaitFor([] { return CurrencyManager::GetGem() == 100; }));
  });
}

// Both chose to go on with what a guest had played.
TEST(PurchaseOfAnAccount, IsNotThatOfAnotherFromTheSameGuest) {
  // Each account first gets a game of its own on another phone. Without it the server would have
  // nothing to set against the guest's game, and the choice between the two would not come up.
  GameServer server;
  for (const char* name : {"Ann", "Bob"})
    Phone(server).Run([&] {
      Arrive();
      SignInAs(name);
    });
  Phone phone(server, 9);
  phone.Run([] {
    Arrive();
    Device::Steer("store", "ok");
    for (const char* name : {"Ann", "Bob"}) {
      SignIn(name);
      ASSERT_TRUE(WaitFor([] { return Driver::IsShown("UIChooseData/localData/btnChoose"); }));
      Driver::Wait(1);
      Driver::Tap("UIChooseData/localData/btnChoose");
      Arrive();
      // The name is turned into a string because comparing two char pointers would compare
      // addresses, not letters.
      if (name == std::string("Bob")) BuyGems();
      Arrive();
      SignOutAndArrive();
      // Signing out must bring back the guest's game at level 9, so that Bob starts from the same
      // one as Ann did.
      ASSERT_EQ(Saved().GetLevel(1), 9);
    }
    SignInAs("Ann");
    EXPECT_EQ(CurrencyManager::GetGem(), 0);
    SignOutAndArrive();
    SignInAs("Bob");
    EXPECT_EQ(CurrencyManager::GetGem(), 100);
  });
}

// Logging out while login answers are held back leaves a stretch on the map with user id 0. Gems
// bought then must survive when the server's game, known by its level 9, takes over.
TEST(PurchaseBeforeTheFirstLogin, GoesAlongToTheGameThatTheServerKnows) {
  GameServer server;
  Phone first(server, 20), phone(server, 9);
  first.Run([] {
    Arrive();
    SignIn();
  });
  phone.Run([&] {
    Arrive();
    SignInAs("Ann");
    server.Steer(R"({"faults": [{"path": "/auth/*", "delay": 8}]})");
    APIServerManager::Instance().DoLogOut();
    ASSERT_TRUE(WaitFor([] { return DataLoginUtils::SyncUserId() == 0 && GameUtils::InSceneMap(); }));
    Driver::Wait(2);
    Device::Steer("store", "ok");
    BuyGems();
    ASSERT_EQ(CurrencyManager::GetGem(), 100);
    ASSERT_TRUE(WaitFor([] { return Saved().GetLevel(1) == 9; }));
    EXPECT_EQ(CurrencyManager::GetGem(), 100);
  });
}

// The next scene opens its own panels above whatever came on the loading screen.
TEST(PurchaseOnTheLoadingScreen, WaitsForTheMap) {
  // Two payments of 100 gems are held back and then approved while the loading screen is up. The
  // 200 gems count at once, but the gift box has to wait until that screen is gone.
  OnMap([] {
    Device::Steer("store", "defer");
    UIUtils::OpenSmallIAP(10);
    Driver::Wait(1.5);
    // The store's message must be closed before the next tap can reach the buy button again.
    for (int taps = 0; taps < 2; ++taps) {
      Driver::Tap("UISmallIAP/item/btnBuy");
      Driver::Wait(1);
      Driver::Tap("UIMsgBox/btnYes");  // it has to be approved first
      Driver::Wait(1);
    }
    Driver::Tap("UISmallIAP/btnClose");
    Driver::Wait(1);
    GameSceneManager::Instance().LoadScene(SCENE_NAME::MAP);
    ASSERT_TRUE(WaitFor(&LoadingController::Instance));
    Device::Steer("store", "agree");
    ASSERT_TRUE(WaitFor([] { return Undelivered() == 0; }));
    EXPECT_EQ(CurrencyManager::GetGem(), 200);
    EXPECT_FALSE(UIUtils::gameReward);
    ASSERT_TRUE(WaitFor([] { return Driver::IsShown("UIGiftBox"); }));
    EXPECT_FALSE(LoadingController::Instance());
  });
}

// The lesson would lie above the box, and lose the button that it is about.
TEST(PurchaseDuringALesson, WaitsForAnotherVisit) {
  // The gems are given during the lesson, but the box is not even queued. Skipping the lesson
  // doesn't bring it up; the map has to be loaded again.
  GameServer server;
  Phone phone(server, 40);
  phone.Run([] {
    ASSERT_TRUE(WaitFor(&Lessons::IsShown));
    Device::Steer("store", "ok");
    Purchase({.productId = "gems_100", .price = 0.99f, .rewards = {{RewardType::Gem, 100}}}, {});
    ASSERT_TRUE(WaitFor([] { return CurrencyManager::GetGem() == 100; }));
    Driver::Wait(2);
    EXPECT_TRUE(Lessons::IsShown());
    EXPECT_FALSE(UIUtils::gameReward);
    Lessons::Skip();
    GameSceneManager::Instance().LoadScene(SCENE_NAME::MAP);
    EXPECT_TRUE(WaitFor([] { return Driver::IsShown("UIGiftBox"); }));
  });
}

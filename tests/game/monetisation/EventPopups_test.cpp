/*
 * Tests the popups that the server announces for events: when one comes, what it gives or sells,
 * and what keeps it from coming again. Fetch sets the server's list and loads it, Arrives does
 * what a visit to the map would do, and Shown and Close read and end the result. What is
 * remembered lies partly on the phone and partly on the server, so several tests break the answer
 * of one side, or wipe its memory, to see that the other holds. The last two tests cover the
 * Easter and VIP packs, which go by the server's time.
 */
#include <filesystem>

#include "engine/data/Bundle.h"
#include "engine/device/DeviceLog.h"
#include "engine/time/Time.h"
#include "game/core/TimeUtils.h"
#include "game/data/CurrencyManager.h"
#include "game/data/DataCommon.h"
#include "game/data/DataEventPopup.h"
#include "game/data/tables/TableManager.h"
#include "game/data/tables/TableOffers.h"
#include "game/map/MapController.h"
#include "game/map/UIMap.h"
#include "game/monetisation/event_popups/EventPopupChoices.h"
#include "game/monetisation/event_popups/EventPopupController.h"
#include "game/monetisation/event_popups/EventPopupManager.h"
#include "game/monetisation/offers/EasterDayManager.h"
#include "game/monetisation/offers/OfferPopup.h"
#include "game/monetisation/offers/VipPackManager.h"
#include "game/monetisation/store/IAPManager.h"
#include "game/ui/popups/UIConstants.h"
#include "tests/game/Player.h"
#include "tests/game/server/Account.h"

namespace fs = std::filesystem;

namespace {

// The server's list, known and with its files.
void Fetch(const GameServer& server, const std::string& events) {
  // The argument is the inside of the list, so it may hold several events with commas between
  // them. Broken answers that were steered earlier stay in force, on which
  // ADamagedFileHoldsNothingUpAndIsFetchedAgain relies.
  server.Steer(R"({"event_popups":[)" + events + "]}");
  EventPopupManager::Instance().FetchEventPopupData();
  Driver::Wait(2);
}

// What the map would show by itself now.
bool Arrives() {
  MapController::Instance()->hasOffered = false;  // one of a visit is enough
  // When nothing is due the action is empty, and calling it does nothing. The result therefore
  // says that something was due, not that it opened; Shown tells that.
  Action<> show = EventPopupManager::CanAutoPopup();
  show();
  Driver::Wait(1);
  return static_cast<bool>(show);
}
// Gives the id as text, so that "none" can be compared in the same way.
std::string Shown() {
  auto* popup = EventPopupController::Instance();
  return popup ? std::to_string(popup->data().id) : "none";
}
void Close() {
  if (auto* popup = EventPopupController::Instance()) popup->OnClickBtnClose();
  Driver::Wait(1);
}

struct EventPopups : testing::Test {
  // Each call is one whole run of the game up to the quiet map. The phone and the server live as
  // long as the fixture, so a second call finds what the first one left behind.
  void Play(const std::function<void()>& test) {
    phone.Run([&] {
      Arrive();
      WaitForQuietMap();
      test();
    });
  }
  // Declared before the phone, which is built with it.
  GameServer server;
  Phone phone{server, 20};
};

}  // namespace

TEST_F(EventPopups, AGiftIsGivenOnceHoweverTheAnswerComes) {
  Play([&] {
    Fetch(server, R"({"id":7,"bundle":"UIEventGift","condition":{"set_key_action_success":"thanked"}})");
    ASSERT_TRUE(Arrives());
    // The claim reaches the server, but its answer breaks off. The phone cannot know whether the
    // gift was given, so it must give nothing yet and let the player ask again.
    server.Steer(R"({"faults":[{"path":"/event-popup/claim","cut":3}]})");
    int gems = CurrencyManager::GetGem();
    Driver::Tap("UIEventGift/btnClaim");
    Driver::Wait(2);
    EXPECT_EQ(CurrencyManager::GetGem(), gems) << "the answer was lost";
    TapWhenThere("UIMsgBox/btnYes");
    Driver::Wait(1);
    Driver::Tap("UIEventGift/btnClaim");
    Driver::Until("UIGiftBox/txtTap", 10);
    EXPECT_FALSE(UIMap::Instance()->IsShown()) << "its balances would lie on those of the map";
    // The second claim brings the gift once, although the server has heard of it twice.
    EXPECT_EQ(CurrencyManager::GetGem(), gems + 20);
    EXPECT_EQ(DataManager::Get().evtPopup.GetInt("thanked"), 1);
    Driver::Tap("UIGiftBox/btnClaim");
    Driver::Wait(4);
    EXPECT_EQ(Shown(), "none");
    // Loads the list again, so that it is not just the phone's old copy from which the event is
    // missing.
    EventPopupManager::Instance().FetchEventPopupData();
    Driver::Wait(2);
    EXPECT_FALSE(Arrives());
  });
}

TEST_F(EventPopups, AGiftOutlivesTheGameThatAskedForIt) {
  enum { AnswerIsLost, IsNotStored, IsGiven, WasTaken };
  // The runs share one phone and have to keep this order. The first two end without the gift on
  // the phone, one for want of an answer and one because its data are put back, so the third must
  // still give it. The fourth must not even show it.
  for (int run : {AnswerIsLost, IsNotStored, IsGiven, WasTaken}) {
    SCOPED_TRACE(run);
    // A phone's browser may end before it has stored what the server has heard already.
    std::string stored = phone.settings.data + ".stored";
    if (run == IsNotStored) fs::copy(phone.settings.data, stored, fs::copy_options::recursive);
    Play([&] {
      Fetch(server, R"({"id":7,"bundle":"UIEventGift"})");
      ASSERT_EQ(Arrives(), run != WasTaken);
      if (run == WasTaken) return;
      if (run == AnswerIsLost) server.Steer(R"({"faults":[{"path":"/event-popup/claim","cut":3}]})");
      if (run == IsNotStored)
        server.Steer(R"({"faults":[{"path":"/player/merge_client_data","silent":true,"times":9}]})");
      int gems = CurrencyManager::GetGem();
      Driver::Tap("UIEventGift/btnClaim");
      Driver::Wait(3);
      EXPECT_EQ(CurrencyManager::GetGem(), run == AnswerIsLost ? gems : gems + 20);
      server.Steer(R"({"event_popups":[],"faults":[]})");  // or the next run begins with it
      // The colons are needed because the fixture has a Play of its own, which hides the
      // namespace.
      if (run == IsNotStored) ::Play::Kill();
    });
    if (run != IsNotStored) continue;
    // Puts back the data copied before the run, as if the phone had never stored the gift.
    fs::remove_all(phone.settings.data);
    fs::rename(stored, phone.settings.data);
  }
}

TEST_F(EventPopups, WhatWasBoughtComesNoMoreThoughTheServerDidNotHearOfIt) {
  // Nine a day, so that the daily limit cannot be what keeps the popup away after the purchase.
  const char* event = R"({"id":8,"bundle":"UIEventFeast","condition":{"show_limit_per_day":9}})";
  Play([&] {
    Fetch(server, event);
    ASSERT_TRUE(Arrives());
    Device::Steer("store", "ok");
    // The purchase succeeds, but the report of it to the server fails. In the next run the phone's
    // own memory has to keep the popup away.
    server.Steer(R"({"faults":[{"path":"/event-popup/callback","status":500}]})");
    Driver::Tap("UIEventFeast/btnBuy");
    Driver::Wait(2);
  });
  Play([&] {
    Fetch(server, event);
    EXPECT_FALSE(Arrives());
    // Wipes that memory. Now only the server can hold the event back, and it can do so only if the
    // report was sent again.
    DataManager::Get().evtPopup.SetInt("taken_8", 0);
    Fetch(server, event);
    EXPECT_FALSE(Arrives()) << "the server has been told again";
  });
}

TEST_F(EventPopups, ItsRulesSayWhenOneComes) {
  struct Case {
    const char *what, *rules;
    bool comes;
  };
  // Two pairs differ by one added rule that opens what the first one closes:
  // show_map_count_first_open lets the popup come at once, and an event 999 that is not in the
  // list counts as over and makes up for the missing key.
  const Case cases[] = {
      {"no rules", "{}", true},
      {"a level reached", R"({"unlock_hotel_id":1,"unlock_lvl":20})", true},
      {"a level to come", R"({"unlock_hotel_id":1,"unlock_lvl":40})", false},
      {"over", R"({"time_show_to":"2020/01/01 00:00:00"})", false},
      {"for others", R"({"target_contries_code":["zz"]})", false},
      {"for buyers", R"({"purchase_spent_min":1,"purchase_spent_max":9})", false},
      {"after two levels", R"({"show_map_count":2})", false},
      {"the first time at once", R"({"show_map_count":2,"show_map_count_first_open":1})", true},
      {"after something else", R"({"show_if_has_key":"never_done"})", false},
      {"or once that is over", R"({"show_if_has_key":"never_done","show_if_event_id_expried":999})", true},
  };
  Play([&] {
    // Every case gets a new id, from 101 on, so that nothing remembered about one popup decides
    // the next.
    int id = 100;
    for (const Case& one : cases) {
      SCOPED_TRACE(one.what);
      std::string number = std::to_string(++id);
      Fetch(server, R"({"id":)" + number + R"(,"bundle":"UIEventGift","condition":)" + one.rules + "}");
      EXPECT_EQ(Arrives(), one.comes);
      EXPECT_EQ(Shown(), one.comes ? number : "none");
      Close();
    }
  });
}

TEST_F(EventPopups, ComesNoMoreThanItsRulesAndThePlayerWish) {
  Play([&] {
    // The server names 5 first and yet 6 comes first, so the order of the list does not decide.
    Fetch(server, R"({"id":5,"bundle":"UIEventSale","check_type":2,"condition":{"show_limit_per_day":2}},
                     {"id":6,"bundle":"UIEventNews","check_type":0})");
    EXPECT_TRUE(Arrives());
    EXPECT_EQ(Shown(), "6") << "one at a time";
    Driver::Tap("UIEventNews/btnSetting");
    Close();
    EXPECT_TRUE(EventPopupChoices::IsDontShowEventId(6));
    EXPECT_TRUE(Arrives());
    EXPECT_EQ(Shown(), "5");
    Close();
    EXPECT_FALSE(Arrives()) << "twice today";
    // A new day lifts the daily limit, and 5 comes again. The player's choice in its popup then
    // keeps it away for that day, before the limit is reached.
    Time::ShiftDeviceClock(86'400'000);
    EXPECT_TRUE(Arrives());
    Driver::Tap("UIEventSale/btnSetting");
    Close();
    EXPECT_FALSE(Arrives()) << "not today, says the player";
  });
}

TEST_F(EventPopups, NewsThatWereReadComeNoMore) {
  Play([&] {
    const char* news = R"({"id":2,"bundle":"UIEventNews","condition":{"show_after_seconds":172800}})";
    Fetch(server, news);
    EXPECT_TRUE(Arrives());
    Driver::Tap("UIEventNews/btnClose");
    Driver::Wait(1);
    // Three days, more than the two of show_after_seconds, and the phone's own mark is wiped as
    // well. What keeps the news away after that is the server, which was told that they were read.
    Time::ShiftDeviceClock(3 * 86'400'000);
    DataManager::Get().evtPopup.SetInt("taken_2", 0);
    Fetch(server, news);
    EXPECT_FALSE(Arrives()) << "the server sends the next one";
  });
}

TEST_F(EventPopups, WaitsForTheNextVisitWhenSomethingElseWasOffered) {
  Play([&] {
    Fetch(server, R"({"id":7,"bundle":"UIEventFeast","condition":{"show_limit_per_day":1}})");
    MapController::Instance()->hasOffered = false;
    // The action is fetched while the visit is still free and called after something else has been
    // offered. It must then open nothing and must not count as shown, since the limit of one a day
    // would otherwise keep the event away from the next visit.
    Action<> offer = EventPopupManager::CanAutoPopup();
    OneOfAVisit([] { PopupManager::Instance().OpenPopup(UIConstants::UIReward); })();
    offer();
    Driver::Wait(1);
    EXPECT_EQ(Shown(), "none");
    PopupManager::Instance().CloseAllPopups();
    EXPECT_TRUE(Arrives()) << "it was not shown yet";
    EXPECT_EQ(Shown(), "7");
  });
}

TEST_F(EventPopups, WithoutAStoreOnlyWhatSellsWaits) {
  // Does not go through Play, because the store has to be closed before the game arrives at the
  // map.
  phone.Run([&] {
    Device::Steer("store", "closed");
    Arrive();
    WaitForQuietMap();
    Fetch(
        server,
        R"({"id":5,"bundle":"UIEventGift"}, {"id":6,"bundle":"UIEventTrio"}, {"id":7,"bundle":"UIEventFeast"},
                     {"id":8,"bundle":"UIEventSale","condition":{"iap_pack_sale_ids":[1]}})");
    // The gift sells nothing and comes without a store. The other three have something to sell and
    // have to wait.
    for (const char* shown : {"5", "none"}) {
      Arrives();
      EXPECT_EQ(Shown(), shown);
      Close();
    }
    Device::Steer("store", "ok");
    // Asks the store for its prices again. Only with them can an event that sells be shown.
    IAPManager::Instance().InitProductPrice();
    Driver::Wait(1);
    Arrives();
    EXPECT_EQ(Shown(), "8");
  });
}

TEST_F(EventPopups, WhatIsSoldOutComesNoMore) {
  Play([&] {
    const char* event = R"({"id":8,"bundle":"UIEventTrio","condition":{"show_limit_per_day":9}})";
    for (int pack : {1, 2}) EventPopupChoices::SetKeyBuyPackItem(8, pack);
    // In the first round one of the three packs is still for sale. In the second all are bought,
    // yet the popup opens once more, and only the fetch after that finds it gone.
    for (bool isLastBought : {false, true}) {
      if (isLastBought) EventPopupChoices::SetKeyBuyPackItem(8, 3);  // it arrived while the popup was gone
      Fetch(server, event);
      EXPECT_TRUE(Arrives());
      Close();
    }
    Fetch(server, event);
    EXPECT_FALSE(Arrives());
  });
}

TEST_F(EventPopups, ADamagedFileHoldsNothingUpAndIsFetchedAgain) {
  Play([&] {
    // One answer is an error by its status, the other looks like a success but holds a web page
    // instead of the file.
    for (const char* fault : {R"("status":500,"body":"no")", R"("body":"<html>an error</html>")"}) {
      SCOPED_TRACE(fault);
      server.Steer(std::string(R"({"faults":[{"path":"/event_popups/*",)") + fault + "}]}");
      Fetch(server, R"({"id":9,"bundle":"UIEventFeast"})");
      bool waited = false;
      // Something else waits for its turn on the map. It must get it although the event in front
      // cannot be shown.
      MapController::Instance()->AddAutoPopup([&] { waited = true; }, AutoPopup::Rate);
      Arrives();
      EXPECT_EQ(Shown(), "none");
      PopupManager::Instance().CheckShowMapAutoPopup();
      Driver::Wait(1);
      EXPECT_TRUE(waited);
      EventPopupManager::Instance().ResetAll();
      DeviceLog::Clear();
    }
    // The same bundle under a new id: the damaged file must not have been kept in place of a good
    // one.
    Fetch(server, R"({"id":10,"bundle":"UIEventFeast"})");
    EXPECT_TRUE(Arrives());
    EXPECT_EQ(Shown(), "10");
  });
}

TEST_F(EventPopups, SellsOnlyWhatItCanGive) {
  // Builds a bundle with a single screen, whose button sells event_feast for the given reward.
  auto screen = [](const std::string& name, const char* reward) {
    return Bundle::Write({{"template/" + name, std::string(R"(<EventPopupController base="Popup" title="OK">
        <Button name="btnBuy" style="leaf" with="EventPopupButton" action="buy" product_id="event_feast" reward=')") +
                                                   reward + "'/></EventPopupController>"}});
  };
  Play([&] {
    Device::Steer("store", "ok");
    int id = 20;
    // A reward that cannot be read and one with a negative number must stop the purchase before
    // the store is asked. The third is sound and pays 30.
    for (auto [reward, gems] :
         {std::pair{"[{oops", 0}, {R"([{"type":1,"number":-30}])", 0}, {R"([{"type":1,"number":30}])", 30}}) {
      SCOPED_TRACE(reward);
      std::string name = "offer" + std::to_string(++id);
      server.SetFile(name, screen(name, reward));
      int before = CurrencyManager::GetGem();
      Fetch(server, R"({"id":)" + std::to_string(id) + R"(,"bundle":"","bundle_name":")" + name +
                        R"(","asset_url":")" + server.url() + "/files/" + name + R"("})");
      ASSERT_TRUE(Arrives());
      Driver::Tap(name + "/btnBuy");
      Driver::Wait(1);
      EXPECT_EQ(CurrencyManager::GetGem(), before + gems);
      // Counts over the whole loop, so the 1 in the last case also shows that the first two bought
      // nothing.
      EXPECT_EQ(DeviceLog::Count("store", "buy"), gems ? 1 : 0);
      Close();
    }
  });
}

TEST_F(EventPopups, TheEasterPackComesInItsTimeAndStaysUntilItIsBought) {
  Play([&] {
    Device::Steer("store", "ok");
    EXPECT_FALSE(EasterDayManager::CanAutoPopup()) << "not yet";
    TimeUtils::SyncServerTime(*DateTime::Parse("2027/03/25 12:00:00"));
    EXPECT_FALSE(EasterDayManager::CanShowButton()) << "it shows itself first";
    // The first call asks whether the pack is due, the second pair of brackets opens it. Having
    // been shown once is what brings the button onto the map, and buying takes it away.
    EasterDayManager::CanAutoPopup()();
    Driver::Wait(1);
    EXPECT_TRUE(EasterDayManager::CanShowButton());
    int gems = CurrencyManager::GetGem();
    Driver::Tap("UIEasterDay/btnBuy");
    Driver::Wait(1);
    EXPECT_EQ(CurrencyManager::GetGem(), gems + 600);
    EXPECT_FALSE(EasterDayManager::CanShowButton());
  });
}

TEST(VipPack, ADailyGiftIsNotOpenTwiceInTheLastSecondOfADay) {
  EngineTest engine;
  VipPackData pack;
  pack.id = 1;
  pack.total_claim = 7;
  pack.time_end = 7 * 86400;
  TimeUtils::SyncServerTime(*DateTime::Parse("2026/12/01 12:00:00"));
  VipPackManager::OnBuy(pack);
  // From noon to 23:59:59 is 12 * 3600 - 1 seconds.
  EXPECT_EQ(VipPackManager::GetTimeNextClaim(1), 43199);
  TimeUtils::SyncServerTime(*DateTime::Parse("2026/12/01 23:59:59"));
  EXPECT_LT(VipPackManager::GetTimeNextClaim(1), 1);
  VipPackManager::OnClaim(pack);
  // Claimed in the very second at which the day's count ends. The next one must be a whole day
  // away; a count to the end of the same day would give 0 and open the gift again.
  EXPECT_EQ(VipPackManager::GetTimeNextClaim(1), 86400);
  // The pack was bought on the first at noon for seven days and so ends today. This claim is the
  // last, although just two were made.
  TimeUtils::SyncServerTime(*DateTime::Parse("2026/12/08 09:00:00"));
  EXPECT_TRUE(VipPackManager::HasClaims(pack));
  VipPackManager::OnClaim(pack);
  EXPECT_FALSE(VipPackManager::HasClaims(pack)) << "the day on which it ends";
  VipPackManager::OnBuy(pack);
  EXPECT_TRUE(VipPackManager::HasClaims(pack)) << "a second one begins anew";
}

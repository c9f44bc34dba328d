/*
 * Buys gems from a store whose answers are set with Device::Steer, and compares what the player
 * got with what the store counts as sold. OpenStore must come before a purchase, and BuyGems sends
 * the request that the tests follow. Tests of crashes and full disks start the engine several
 * times on one Play, so that a later run meets what an earlier one left on the disk. The others
 * check listeners, prices, refusals and the price tables.
 */
#include "game/monetisation/store/Purchase.h"

#include <gtest/gtest.h>
#include <sys/resource.h>
#include <sys/time.h>
#include <unistd.h>

#include <csignal>
#include <random>

#include "engine/data/Files.h"
#include "engine/data/SettingsStore.h"
#include "engine/device/Device.h"
#include "engine/device/DeviceLog.h"
#include "engine/device/StoreService.h"
#include "engine/device/standins/DeviceMemory.h"
#include "game/data/DataCurrency.h"
#include "game/data/DataManager.h"
#include "game/data/tables/TableBase.h"
#include "game/data/tables/TableManager.h"
#include "game/monetisation/store/IAPManager.h"
#include "tests/Play.h"

namespace {

// The tables are loaded before the prices are asked for, and half a second of frames passes for
// the answer. A failed ASSERT_TRUE leaves only this helper, not the test that called it.
void OpenStore() {
  ASSERT_TRUE(TableManager::Instance().Init());
  IAPManager::Instance().InitProductPrice();
  Driver::Wait(0.5);
}

// It grows by product.id, which is 1 in BuyGems, and is never set back. A test that expects 1
// therefore needs a process in which nothing was granted before.
int bought;  // noted by the offer itself
// The clover rises by one with each run of this handler, apart from the gems in the rewards. A
// purchase that is granted twice, or only in part, thus shows in one of the two sums.
PURCHASED("TEST_PACK", [](const PurchaseData& product) {
  bought += product.id;
  DataManager::Get().currency.SetClover(DataManager::Get().currency.Clover() + 1);
});

// The product stays gems_100 whatever the number, so two calls with different numbers are two
// requests for the same product, told apart by the gems they bring.
void BuyGems(int number, PurchaseThen then = {}) {
  then.needInternet = false;
  Purchase({.productId = "gems_100",
            .price = 0.99f,
            .code = "TEST_PACK",
            .name = "gems",
            .rewards = {{RewardType::Gem, number}},
            .id = 1},
           std::move(then));
}

int Gems() { return DataManager::Get().GetGem(); }
// Purchases the device still holds as not confirmed: 1 while the goods could not be saved, 0 once
// they were.
int Unconfirmed() { return static_cast<int>(DeviceMemory::Of("purchases").Size()); }

// The phone pulls the plug at some instant within the frames to come. Nothing is flushed: a file may just be
// in use.
void DieWithin(int microseconds) {
  // _exit runs no destructors or exit handlers and flushes no streams, and it may be called from a
  // signal handler.
  std::signal(SIGALRM, [](int) { _exit(0); });
  // A timer of zero would be switched off instead of firing, and upTo(3000) can give 0, hence the
  // minimum of 1. The empty first member is the interval, so the alarm comes once.
  itimerval timer{{}, {0, std::max(1, microseconds)}};
  setitimer(ITIMER_REAL, &timer, nullptr);
}

}  // namespace

// All 150 runs share one Play, so gems, clover and the store's count add up from run to run, and a
// single loss or doubling stays visible in every later check.
TEST(Purchase, ArrivesOnceWheneverTheGameIsKilled) {
  Play play;
  // The fixed seed draws the same answers and frame counts each time. The alarm runs in real time,
  // so the exact place of death still varies.
  std::mt19937 random(7);
  // Both ends are included: upTo(5) gives 0 to 5, one index for each of the six answers.
  auto upTo = [&](int most) { return static_cast<int>(random() % (most + 1)); };
  for (int run = 0; run < 150; ++run) {
    const char* answer = std::array{"ok", "ok", "twice", "defer", "fail", "PaymentDeclined"}[upTo(5)];
    int frames = upTo(35), moment = upTo(3000);
    play.RunEngine([&] {
      OpenStore();
      Device::Steer("store", answer);
      BuyGems(100);
      for (int i = 0; i < frames; ++i) App::Step(Driver::kFrame);
      DieWithin(moment);
      // Keeps the game busy until the alarm, at most 3 milliseconds away. Should the frames run
      // out first, Kill ends the run.
      for (int i = 0; i < 3000; ++i) App::Step(Driver::kFrame);
      Play::Kill();
    });
    // Only runs 9, 19 and so on up to 149 are checked; between them, purchases left open pile up
    // over several deaths.
    if (run % 10 != 9) continue;
    play.RunEngine([&] {
      OpenStore();
      int sold = static_cast<int>(DeviceMemory::Of("store")["count"].AsInt());
      EXPECT_EQ(Gems(), 100 * sold) << run;
      EXPECT_EQ(DataManager::Get().currency.Clover(), sold) << run;
      EXPECT_EQ(Unconfirmed(), 0) << run;
      if (run == 149) {
        EXPECT_GT(sold, 40);  // of those that were neither refused nor too late
      }
    });
  }
}

// A store forgets what it is told of as delivered.
TEST(Purchase, GoodsThatDidNotFitOntoTheDiskComeInTheNextRun) {
  Play play;
  play.RunEngine([] {
    OpenStore();
    // The request is made while files can still be written. The answer is held back until "agree",
    // so that the delivery falls into the time of the full disk.
    Device::Steer("store", "defer");
    BuyGems(100);
    Driver::Wait(1);
    // A write beyond the size limit raises this signal, which would end the process; ignored, it
    // lets the write fail with an error instead.
    std::signal(SIGXFSZ, SIG_IGN);
    rlimit before{};
    getrlimit(RLIMIT_FSIZE, &before);
    // Only the soft limit drops to 0. The hard one stays, otherwise the old limit could not be set
    // again below.
    rlimit full{0, before.rlim_max};
    setrlimit(RLIMIT_FSIZE, &full);
    Device::Steer("store", "agree");
    Driver::Wait(1);
    setrlimit(RLIMIT_FSIZE, &before);
    // The gems are there in memory, but the purchase stays unconfirmed because they are not on the
    // disk. The next run must arrive at 100 again, not at 0 or 200.
    EXPECT_EQ(Gems(), 100);
    EXPECT_EQ(Unconfirmed(), 1);
    Play::Kill();
  });
  play.RunEngine([] {
    OpenStore();
    EXPECT_EQ(Gems(), 100);
    EXPECT_EQ(Unconfirmed(), 0);
  });
}

TEST(Purchase, NothingIsSoldWhileNothingCanBeSaved) {
  EngineTest engine;
  OpenStore();
  Device::Steer("store", "ok");
  // The refusal must leave nothing behind: once saving works again, a new request brings 100 gems
  // and not 200.
  SettingsStore::isCopyFailing = true;
  BuyGems(100);
  Driver::Wait(1);
  EXPECT_TRUE(Driver::IsShown("UIMsgBox")) << "it says why";
  EXPECT_EQ(Gems(), 0);
  SettingsStore::isCopyFailing = false;
  BuyGems(100);
  Driver::Wait(1);
  EXPECT_EQ(Gems(), 100);
}

// The first request of a product is told of the failure, the second gets the goods of the first that was
// paid.
TEST(Purchase, AnswersGoToTheRequestsInTheirOrder) {
  EngineTest engine;
  OpenStore();
  std::string heard;
  auto request = [&](const std::string& name) {
    // Request a stands for 100 gems and b for 10, so the 10 gems at the end show whose goods were
    // handed over.
    BuyGems(
        name == "a" ? 100 : 10,
        {.onSucess =
             [&heard, name] {
               heard += name + " has " + std::to_string(Gems()) + "; ";
               // A listener that throws must not stop the purchase from being counted and
               // confirmed, as the checks below show.
               throw std::runtime_error("a screen with a fault");
             },
         .onFail = [&heard, name](PurchaseFailure reason) { heard += name + " " + NameOf(reason) + "; "; }});
  };
  Device::Steer("store", "defer");
  request("a");
  Driver::Wait(0.5);
  request("b");
  Driver::Wait(0.5);
  EXPECT_EQ(heard, "a ExistingPurchasePending; ");
  Device::Steer("store", "agree");
  Driver::Wait(0.5);
  EXPECT_EQ(heard, "a ExistingPurchasePending; b has 10; ");
  EXPECT_EQ(DataManager::Get().currency.TotalBuyIAP(), 1);
  EXPECT_EQ(bought, 1);

  // Nobody asked for another.
  Device::Steer("store", "ok");
  // Bought straight from the store, without a request that says what to give: no gems come, yet
  // the purchase does not stay unconfirmed.
  Device::Store().Buy("gems_100");
  Driver::Wait(0.5);
  EXPECT_EQ(Gems(), 10);
  EXPECT_EQ(Unconfirmed(), 0);
}

TEST(Purchase, WhatTheStoreCannotSellIsToldAndNotKept) {
  EngineTest engine;
  ASSERT_TRUE(TableManager::Instance().Init());
  int failures = 0;
  auto buy = [&](const char* id) {
    // Only ProductUnavailable counts; a failure for another reason would add 0.
    IAPManager::Instance().BuyProduct({.productId = id}, {.onFail = [&](PurchaseFailure reason) {
                                        failures += reason == PurchaseFailure::ProductUnavailable;
                                      }});
  };
  buy("");  // wakes the analytics
  Driver::Wait(1);
  buy("gems_100");  // before the store is there
  ASSERT_EQ(DeviceLog::Count("analytics", "BUY_IAP_FAILED"), 1);
  EXPECT_EQ(DeviceLog::Last("analytics", "BUY_IAP_FAILED")->values.Find("reason")->AsText(), "Unknown");
  EXPECT_EQ(failures, 0);
  OpenStore();
  buy("");
  // An empty id is dropped without a report, so the count stays at the one from before the store
  // opened.
  EXPECT_EQ(DeviceLog::Count("analytics", "BUY_IAP_FAILED"), 1);
  buy("no such thing");
  EXPECT_EQ(failures, 1);
  EXPECT_EQ(DeviceLog::Count("store", "buy"), 0);
}

TEST(Purchase, TheStoreOpensOnceThereIsAConnection) {
  Play play;
  // Nothing here calls OpenStore: the game itself has to fetch the prices after the connection
  // returns.
  play.Run([] {
    Device::isOnline = false;
    Driver::Wait(10);
    EXPECT_EQ(IAPManager::Instance().GetIAPData("gems_100").price, "No price yet");
    Device::isOnline = true;
    Driver::Wait(1);
    EXPECT_EQ(IAPManager::Instance().GetIAPData("gems_100").price, "$0.99");
  });
}

TEST(Purchase, PricesAreWrittenAsInShops) {
  // The last column is the price before the sale, price / (1 - sale / 100): 4.99 at 20 percent
  // gives 6.2375, shown as $6.24. A sale of 100 would divide by zero and gives an empty text.
  struct {
    const char* currency;
    double price;
    int sale;
    const char *shown, *before;
  } cases[] = {{"USD", 5, 0, "$05", "$05"},
               {"VND", 25'000, 50, "₫25,000", "₫50,000"},
               {"VND", 100'000, 50, "₫100,000", "₫200,000"},
               {"USD", 4.99, 20, "$4.99", "$6.24"},
               {"USD", 1234.5, 50, "$1,234.50", "$2,469.00"},
               {"USD", 4.99, 100, "$4.99", ""},
               {"", 0, 50, "", ""}};
  for (const auto& row : cases) {
    // Prices are held in millionths, 4.99 as 4990000. Rounding matters because the product of
    // doubles may lie just below the whole number.
    IAPData data{"gems", std::llround(row.price * 1e6), row.currency, ""};
    EXPECT_EQ(data.GetPrice(), row.shown);
    EXPECT_EQ(IAPManager::GetIAPDataSale(data, row.sale).price, row.before);
  }
}

TEST(Purchase, TheStoreAsksWhatTheTablesSay) {
  EngineTest engine;
  OpenStore();
  // Goes down through lists and maps at any depth, so products in nested records are found too. It
  // is a std::function because it calls itself.
  std::function<void(const Json&)> visit = [&](const Json& record) {
    if (record.IsList())
      for (const Json& item : record.Items()) visit(item);
    if (!record.IsMap()) return;
    for (const auto& [key, value] : record.Members()) visit(value);
    for (auto [id, price] : {std::pair("productId", "price"),
                             {"product_id", "price"},
                             {"iap_product_id", "price_iap"},
                             {"product_id_pack1", "price_pack1"},
                             {"product_id_pack2", "price_pack2"}}) {
      const Json* product = record.Find(id);
      // A record may lack a product or leave it empty, but one that names a product must also have
      // the price that belongs to that column.
      if (!product || product->AsText().empty()) continue;
      ASSERT_TRUE(record.Find(price)) << product->AsText();
      EXPECT_EQ(IAPManager::Instance().GetIAPData(product->AsText()).localizedPrice,
                std::llround(record.Find(price)->AsReal() * 1e6))
          << product->AsText();
    }
  };
  for (const char* table :
       {"table_iap_item.json", "table_bundle.json", "table_special_offer.json", "table_beginner_pack.json",
        "table_starterpack_welcome.json", "table_starterpack_super.json", "table_starterpack_mega.json",
        "table_starterpack_failure.json", "table_no_ads.json", "table_piggy_bank.json",
        "table_vip_pack.json"})
    visit(Json::Parse(TableBase::GetConfigLocalText(table)));
}

/*
 * Plays the map's offers as a player would and holds their tables against the shop's prices. Tests
 * that play run inside AtLevel25, change the saved data to reach a situation, and then ask the
 * offer managers what they would show. Tests that only read tables start an EngineTest and must
 * load the TableManager before they touch any table. Worth and GemsFor turn rewards and dollars
 * into gems, so that an offer's badge can be checked against what the shop gives for the same
 * money.
 */
#include <gtest/gtest.h>

#include <filesystem>
#include <regex>

#include "SourceFolder.h"
#include "engine/data/Fields.h"
#include "engine/data/Files.h"
#include "engine/device/Device.h"
#include "engine/time/DateTime.h"
#include "engine/time/Time.h"
#include "game/core/TimeUtils.h"
#include "game/data/CurrencyManager.h"
#include "game/data/DataCommon.h"
#include "game/data/DataCurrency.h"
#include "game/data/DataMiniGame.h"
#include "game/data/GameUtils.h"
#include "game/data/RewardBooster.h"
#include "game/data/tables/TableAdRewards.h"
#include "game/data/tables/TableBooster.h"
#include "game/data/tables/TableIAP.h"
#include "game/data/tables/TableManager.h"
#include "game/data/tables/TableOffers.h"
#include "game/data/tables/TablePiggyBank.h"
#include "game/gameplay/GamePlayManager.h"
#include "game/monetisation/offers/BackPackManager.h"
#include "game/monetisation/offers/BeginnerPackManager.h"
#include "game/monetisation/offers/FailurePackManager.h"
#include "game/monetisation/offers/NoAdsManager.h"
#include "game/monetisation/offers/PiggyBankManager.h"
#include "game/monetisation/offers/SpecialOfferManager.h"
#include "game/monetisation/offers/StarterPackManager.h"
#include "game/monetisation/offers/VipPackManager.h"
#include "game/ui/popups/UIConstants.h"
#include "tests/game/Player.h"

using GamePlay::GamePlayManager;
using GamePlay::GamePreviousState;

// On the map at level 25, with a store that sells without asking.
static void AtLevel25(const std::function<void()>& test) {
  // The level is set when the map is already there, so the tests call the managers themselves
  // instead of waiting for the map to make an offer.
  OnMap([&] {
    DataManager::Get().GetDataMap(1).SetLevel(25);
    Device::Steer("advert", "none");
    Device::Steer("store", "ok");
    test();
  });
}

// Expects the popup to be open already. It goes through the gift box as well, because the offer
// must be gone once its reward has been claimed.
static void Buy(const std::string& popup) {
  Driver::Tap(popup + "/root/btnBuy");
  Driver::Until("UIGiftBox/txtTap", 5);
  Driver::Tap("UIGiftBox/btnClaim");
  Driver::Wait(3);
  EXPECT_FALSE(Driver::IsShown(popup));
}

TEST(Offers, TheSpecialOfferComesOnceARunAndMakesRoomForTheBeginnersPack) {
  AtLevel25([] {
    // CanShowBtn fills this in with the time that the offer has left.
    int seconds = 0;
    EXPECT_FALSE(SpecialOfferManager::CanShowBtn(seconds));
    EXPECT_FALSE(BeginnerPackManager::CanAutoPopup());
    Action<> show = SpecialOfferManager::CanAutoPopup();
    EXPECT_EQ(DataManager::Get().common.GetInt("sps"), 0);  // it may never come to that
    show();
    Driver::Wait(1);
    EXPECT_FALSE(SpecialOfferManager::CanAutoPopup());
    EXPECT_TRUE(SpecialOfferManager::CanShowBtn(seconds));
    // One day is 86,400 seconds; the 5 allows for the time that the test itself has taken.
    EXPECT_NEAR(seconds, 86'400, 5);
    Buy("UISpecialOffer");
    EXPECT_EQ(Driver::Saved("cr_i", "pg"), "900");
    EXPECT_FALSE(SpecialOfferManager::CanShowBtn(seconds));
    // An action is returned although this visit has had its offer. That is only found out when the
    // action runs, and then it opens nothing.
    Action<> next = BeginnerPackManager::CanAutoPopup();
    ASSERT_TRUE(next);
    next();
    Driver::Wait(1);
    EXPECT_FALSE(Driver::IsShown("UIBeginnerPack")) << "one offer a visit is enough";
  });
}

TEST(Offers, OneStarterPackFollowsTheOther) {
  AtLevel25([] {
    // Asking is not without effect: the first call that finds a pack starts its time and reports
    // that it has begun, and the second finds the same pack already running. Each call in this
    // test therefore depends on those before it.
    auto next = [](STARTER_PACK expected, bool begins) {
      bool hasBegun = false;
      EXPECT_EQ(StarterPackManager::GetAvailablePack(1, hasBegun), expected);
      EXPECT_EQ(hasBegun, begins);
    };
    // An end that lies a second back makes the pack count as missed, not as bought.
    auto runOut = [](STARTER_PACK pack) { DataManager::Get().starterPack.SetTimePack(pack, 1, -1); };
    next(STARTER_PACK::WELCOME, true);
    next(STARTER_PACK::WELCOME, false);
    runOut(STARTER_PACK::WELCOME);
    next(STARTER_PACK::SUPER, true);
    StarterPackManager::Open(STARTER_PACK::SUPER, 1);
    Driver::Wait(1);
    Buy("UIStarterPack");
    next(STARTER_PACK::MEGA, true);
    runOut(STARTER_PACK::MEGA);
    next(STARTER_PACK::NONE, false);
    // A new restaurant brings back what was not bought.
    StarterPackManager::DeleteKeyPackTime(2);
    // WELCOME and MEGA had run out and come back, while SUPER was bought and is passed over.
    next(STARTER_PACK::WELCOME, true);
    runOut(STARTER_PACK::WELCOME);
    next(STARTER_PACK::MEGA, true);
  });
}

TEST(Offers, HelpAnswersTheReasonOfTheLosses) {
  AtLevel25([] {
    DataMap& losses = DataManager::Get().GetDataMap(2);  // where the player is
    // Adds the losses for one reason and returns the number of the pack that is offered for it, or
    // 0 for none. With 0 times it only asks again.
    auto lose = [&](GamePreviousState reason, int times) {
      GamePlayManager::previousState = reason;
      for (int i = 0; i < times; ++i) losses.AddLoseTimeByType(reason);
      const FailurePackData* pack = FailurePackManager::GetPackData();
      return pack ? pack->pack_id : 0;
    };
    // Two losses by burning are too few, and the third, 2 + 1, brings pack 3. The fourth brings
    // nothing, because that pack is already running.
    EXPECT_EQ(lose(GamePreviousState::Burn, 2), 0);
    EXPECT_EQ(lose(GamePreviousState::Burn, 1), 3);
    EXPECT_EQ(lose(GamePreviousState::Burn, 1), 0);       // it runs
    EXPECT_EQ(lose(GamePreviousState::MissOrder, 3), 0);  // one at a time of these
    // With 10 gems and 7 losses in all, pack 1 may come beside the one that runs, without a
    // further loss.
    DataManager::Get().SetGem(10);
    losses.SetLoseTimeTotal(7);
    EXPECT_EQ(lose(GamePreviousState::MissOrder, 0), 1);  // for money, since gems are short
    // The same losses offer nothing after a level that was won.
    GamePlayManager::previousState = GamePreviousState::Win;
    EXPECT_FALSE(FailurePackManager::CanAutoPopupFailurePack());

    // Bought from the list with gems: its reason is forgotten, and it goes.
    DataManager::Get().SetGem(100);
    PopupManager::Instance().OpenPopup(UIConstants::UIBundleFailurePack);
    Driver::Wait(1);
    EXPECT_EQ(FailurePackManager::GetListPackAvailable().size(), 2u);
    Driver::Tap("UIBundleFailurePack/btnGem");
    // The pack took 100 - 60 = 40 gems. Only the count for its own reason goes back to 0; the
    // total of 7 stays, so the pack for money is still in the list.
    EXPECT_EQ(CurrencyManager::GetGem(), 60);
    EXPECT_EQ(losses.GetLoseTimeByType(GamePreviousState::Burn), 0);
    EXPECT_EQ(losses.LoseTimeTotal(), 7);
    EXPECT_EQ(FailurePackManager::GetListPackAvailable().size(), 1u);
  });
}

TEST(Offers, NoAdvertsIsForThoseWhoHaveSeenOneAndNeverPaid) {
  AtLevel25([] {
    EXPECT_FALSE(NoAdsManager::CanAutoPopup());
    // Stands for an advert that was seen. Without it the offer doesn't come, as the line before
    // shows.
    DataManager::Get().common.SetInt("sh_inter", 1);
    NoAdsManager::CanAutoPopup()();
    Driver::Wait(1);
    EXPECT_TRUE(NoAdsManager::CanShowButton());
    // One win short of the number in the table, so the next LevelWinCount has to bring the offer
    // back, and the check between shows that it doesn't come sooner.
    NoAdsManager::levelWinCount = TableManager::Instance().tableNoAds->auto_pop_win_count - 1;
    PopupManager::Instance().CloseAllPopups();
    Driver::Wait(0.1);
    EXPECT_FALSE(NoAdsManager::CanAutoPopup());
    NoAdsManager::LevelWinCount();
    EXPECT_TRUE(NoAdsManager::CanAutoPopup());
    NoAdsManager::OpenPopup();
    Driver::Wait(1);
    Driver::Tap("noAdsPack1/btnBuy");
    Driver::Wait(3);
    EXPECT_FALSE(NoAdsManager::CanShowButton());
    EXPECT_EQ(Driver::Saved("cr_i", "g_loy"), "3");
  });
}

TEST(Offers, CardsTurnIntoBoosters) {
  AtLevel25([] {
    // Ten cards make one booster: 25 cards give 2 and leave 5, and a second try with those 5 gives
    // nothing.
    CurrencyManager::AddBooster(BoostType::CardInstantCook, 25, false);
    EXPECT_TRUE(BackPackManager::CanAutoPopupBackpack());
    // The level only holds back the popup. Convert still works below, with the player at level 5.
    DataManager::Get().GetDataMap(1).SetLevel(5);
    EXPECT_FALSE(BackPackManager::CanAutoPopupBackpack()) << "there is no backpack yet";
    int before = CurrencyManager::GetBoosterQuantity(BoostType::InstantCook);
    EXPECT_EQ(BackPackManager::Convert(RewardType::CardInstantCook), 2);
    EXPECT_EQ(BackPackManager::Convert(RewardType::CardInstantCook), 0);
    EXPECT_EQ(CurrencyManager::GetBoosterQuantity(BoostType::InstantCook), before + 2);
    EXPECT_EQ(CurrencyManager::GetBoosterQuantity(BoostType::CardInstantCook), 5);
  });
}

TEST(Offers, TheBackpackHoldsWhatOtherScreensSpend) {
  AtLevel25([] {
    DataManager::Get().GetDataMap(1).SetLevel(27);
    // Four different numbers, so that one shown in another's place would be noticed. The text must
    // list them in the order in which they are set here.
    CurrencyManager::SetCardDeco(13);
    CurrencyManager::SetFashionCard(17);
    DataManager::Get().minigame.SetRuby(23);
    DataManager::Get().minigame.SetStone(29);
    PopupManager::Instance().OpenPopup(UIConstants::UIBackPack);
    Driver::Wait(1);
    EXPECT_NE(Driver::TextOf("UIBackPack/scrollRect").find("x13 x17 x23 x29"), std::string::npos);
  });
}

// What the things would cost in gems.
static double Worth(const std::vector<GameRewardItem>& rewards) {
  // Lives and hearts are counted in seconds: an hour is worth 60 gems, so 1800 seconds come to 30.
  // Coins go at ten for a gem.
  constexpr double kCoinsForAGem = 10, kHourOfLives = 60;
  double gems = 0;
  for (const GameRewardItem& reward : rewards) {
    const BoostData* boost = TableManager::Instance().tableBooster->GetBoostData(BoosterOf(reward.type));
    // A booster costs what one of it costs in the shop, and the 1.0 keeps that division from
    // dropping the fraction. Anything without a price here gets 0 and fails the check below, so a
    // new kind of reward has to be given its worth first.
    double each = reward.type == RewardType::Gem             ? 1
                  : reward.type == RewardType::Coin          ? 1 / kCoinsForAGem
                  : reward.type == RewardType::InfiniteLives ? kHourOfLives / 3600
                  : reward.type == RewardType::HEART_TULIP   ? kHourOfLives / 3600
                  : boost                                    ? 1.0 * boost->cost_shop / boost->quantity_shop
                                                             : 0;
    EXPECT_GT(each, 0) << static_cast<int>(reward.type);
    gems += each * reward.number;
  }
  return gems;
}

// For so many dollars the shop gives that many gems.
static double GemsFor(double price) {
  // Takes the best rate among the gem packs that cost no more than the price. If 100 gems for 0.99
  // were the only pack in reach, that would be about 101 a dollar, and 4.99 would be held to about
  // 504 gems. Only a pack's first reward is looked at, and the 0.001 makes up for rounding in the
  // prices. With no pack in reach the result is 0.
  double best = 0;
  for (const IAPItemData& pack : TableManager::Instance().tableIAPItem->configs)
    if (pack.price <= price + 0.001 && pack.rewards[0].type == RewardType::Gem)
      best = std::max(best, pack.rewards[0].number / double{pack.price});
  return best * price;
}

TEST(Offers, HoldOnlyBoostersThatArePlayedByThen) {
  EngineTest engine;
  ASSERT_TRUE(TableManager::Instance().Init());
  const TableManager& tables = TableManager::Instance();
  // GetBoostData gives null for rewards that are not boosters, and those are passed over. A
  // booster that unlocks at exactly the given level is allowed.
  auto check = [&](const std::string& name, const std::vector<GameRewardItem>& rewards, int level) {
    for (const GameRewardItem& reward : rewards)
      if (const BoostData* boost = tables.tableBooster->GetBoostData(BoosterOf(reward.type))) {
        EXPECT_LE(boost->unlockAtLvl, level) << name << " " << boost->name;
      }
  };
  check("special offer", tables.tableSpecialOffer->reward, tables.tableSpecialOffer->unlock_at.level);
  check("beginner's pack", tables.tableBeginnerPack->reward, tables.tableBeginnerPack->unlock_at.level);
  check("Easter", tables.tableEasterDay->reward, tables.tableEasterDay->unlock.level);
  // All starter packs are held to the first unlock level, the strictest if the later ones are
  // higher.
  int first = StarterPackManager::tableConfigs->unlockConfig[0].level;
  for (const StarterPackData& pack : tables.tableStarterPackWelcome->configs)
    check(pack.productId, pack.rewards, first);
  for (const StarterPackData& pack : tables.tableStarterPackSuper->configs)
    check(pack.productId, pack.rewards, first);
  for (const StarterPackData& pack : tables.tableStarterPackMega->configs)
    check(pack.productId, pack.rewards, first);
}

TEST(Offers, ThePiggyBankSavesMoreTheFullerItIs) {
  AtLevel25([] {
    // Full, the bank shows the whole sale; at the amount that the price would buy without a sale
    // it shows 0, and empty it shows 0 too, not less. If it held 1000 with a sale of 40, the
    // middle case would be 1000 x 60 / 100 = 600 gems.
    const PiggyBankData& pack = *PiggyBankManager::GetCurrentPackData();
    for (auto [gems, sale] :
         {std::pair{pack.max_amount, pack.sale}, {pack.max_amount * (100 - pack.sale) / 100, 0}, {0, 0}}) {
      DataManager::Get().common.SetInt("pg_qty", gems);
      EXPECT_EQ(PiggyBankManager::GetSale(), sale) << gems;
    }
  });
}

// The bank is paid for with 400 gems in it, and the store approves later. By then either the same
// bank has grown to 430 or another one, with 430 of its own, has taken its place.
TEST(Offers, APiggyBankThatIsPaidLateTakesOutWhatWasPaid) {
  enum { Grown, FollowedByAnother };
  for (int now : {Grown, FollowedByAnother})
    AtLevel25([=] {
      DataCommon& saved = DataManager::Get().common;
      saved.SetInt("pg_qty", 400);
      Device::Steer("store", "defer");
      PopupManager::Instance().OpenPopup(UIConstants::UIPiggyBank);
      Driver::Wait(1);
      Driver::Tap("UIPiggyBank/btnBuy");
      PopupManager::Instance().CloseAllPopups();
      Driver::Wait(1);
      if (now == FollowedByAnother) {
        // The end is put a day back, so the paid bank is over before the next one begins.
        saved.SetString("pg_time", DateTime::Now().AddDays(-1).ToString());
        EXPECT_FALSE(PiggyBankManager::CanShowPiggyBankButton());
        saved.SetInt("pg_mid", 0);  // a new restaurant brings the next one
      }
      saved.SetInt("pg_qty", 430);
      int gems = CurrencyManager::GetGem();
      Device::Steer("store", "agree");
      Driver::Wait(1);
      // The player gets the 400 that were paid for, not the 430 that are there now. The same bank
      // keeps 430 - 400 = 30, while a new one keeps its whole 430 and stays on show.
      EXPECT_EQ(CurrencyManager::GetGem(), gems + 400);
      EXPECT_EQ(PiggyBankManager::GetCurrentAmount(), now == Grown ? 30 : 430);
      EXPECT_EQ(PiggyBankManager::CanShowPiggyBankButton(), now == FollowedByAnother);
    });
}

TEST(Offers, ARegionsPackPaysItsCoinsThere) {
  AtLevel25([] {
    // Makes the newest region another one than the pack's, so coins that went to the newest region
    // would be found out.
    DataManager::Get().GetDataMap(4).SetUnLock(1);  // in the second region
    ASSERT_EQ(GameUtils::GetNewestRegionId(), 2);
    int coins = CurrencyManager::GetCoin(1);
    StarterPackManager::Open(STARTER_PACK::WELCOME, 1);
    Driver::Wait(1);
    Driver::Tap("UIStarterPack/root/btnBuy");
    Driver::Until("UIGiftBox/txtTap", 5);
    // While the gift box is open the bar must still show the old number. The 1000 coins are added
    // to it when the box is claimed.
    EXPECT_EQ(Driver::TextOf("UITopBar/txtCoin"), std::to_string(coins));
    Driver::Tap("UIGiftBox/btnClaim");
    Driver::Wait(3);
    EXPECT_EQ(CurrencyManager::GetCoin(1), coins + 1000);
    EXPECT_EQ(CurrencyManager::GetCoin(2), 0);
    EXPECT_EQ(Driver::TextOf("UITopBar/txtCoin"), std::to_string(coins + 1000));
  });
}

TEST(Offers, AVipGiftTakenUnderAWrongClockIsNotWaitedForLonger) {
  EngineTest engine;
  ASSERT_TRUE(TableManager::Instance().Init());
  const VipPackData& pack = TableVipPack::Get().vipPack1;
  // Noon, 12 x 3600 seconds after midnight, keeps the seconds that the test takes from running
  // into another day.
  DateTime today = DateTime::UtcNow().Date().AddSeconds(12 * 3600);
  TimeUtils::SyncServerTime(today);
  VipPackManager::OnBuy(pack);
  EXPECT_EQ(VipPackManager::GetTotalClaimRemaing(pack.id), 7);
  EXPECT_GT(VipPackManager::GetTimeNextClaim(pack.id), 0);
  // A gift is taken with the clock five days ahead, which leaves 6 of 7. When the clock is put
  // right, to one day after the purchase, the next gift must be there and not wait for a day
  // counted from the wrong date.
  TimeUtils::SyncServerTime(today.AddDays(5));
  VipPackManager::OnClaim(pack);
  EXPECT_GT(VipPackManager::GetTimeNextClaim(pack.id), 0);
  TimeUtils::SyncServerTime(today.AddDays(1));
  EXPECT_TRUE(VipPackManager::HasClaimAvailable());
  EXPECT_EQ(VipPackManager::GetTotalClaimRemaing(pack.id), 6);
}

TEST(Offers, SaveWhatTheirBadgesSay) {
  EngineTest engine;
  ASSERT_TRUE(TableManager::Instance().Init());
  const TableManager& tables = TableManager::Instance();
  // A sale of 50 means that the same things would cost twice as much in the shop: if the price
  // buys 500 gems there, the offer must be worth 500 x 100 / 50 = 1000. A sale of 0 only asks that
  // it is no worse than the shop. The sale has to stay below 100.
  auto check = [](const std::string& name, double worth, double price, int sale) {
    EXPECT_GE(worth, GemsFor(price) * 100 / (100 - sale)) << name;
  };
  const auto& special = *tables.tableSpecialOffer;
  check("special offer", Worth(special.reward), special.price, special.sale);
  const auto& beginner = *tables.tableBeginnerPack;
  check("beginner's pack", Worth(beginner.reward), beginner.price, beginner.sale);
  // The three tables have types of their own, and the casts give the list one common pointer type
  // to go through.
  for (const TableStarterPack* table :
       {static_cast<const TableStarterPack*>(tables.tableStarterPackWelcome.get()),
        static_cast<const TableStarterPack*>(tables.tableStarterPackSuper.get()),
        static_cast<const TableStarterPack*>(tables.tableStarterPackMega.get())})
    for (const StarterPackData& pack : table->configs)
      check(pack.productId, Worth(pack.rewards), pack.price, pack.sale);
  const auto& noAds = *tables.tableNoAds;
  // Any purchase ends the adverts, so that is no part of their worth.
  check("no adverts", Worth(noAds.reward_pack1), noAds.price_pack1, noAds.sale);
  check("no adverts, gems", Worth(noAds.reward_pack2), noAds.price_pack2, noAds.sale);
  const TableEasterDay& easter = TableEasterDay::Get();
  check("Easter", Worth(easter.reward), easter.price, easter.sale);
  for (const TulipPackData& pack : TableTulipPack::Get().configs)
    check(pack.product_id, Worth(pack.reward), pack.product_price, pack.sale);
  const TableVipPack& vip = TableVipPack::Get();
  for (const VipPackData& pack : {vip.vipPack1, vip.vipPack2})
    check(pack.name, Worth(pack.total_reward), pack.price, pack.sale);
  // It may be emptied before it is full, too, and never for more than the shop asks.
  for (const PiggyBankData& pack : TablePiggyBank::Get().datas) {
    // Full, the bank must earn its badge. At the amount from which it can be opened it is checked
    // with no sale, so it need only match the shop.
    check(pack.product_id, pack.max_amount, pack.price, pack.sale);
    check(pack.product_id + ", half full", pack.unlock_amount, pack.price, 0);
  }
  // What the game server sends says it in its screen.
  for (const auto& file : std::filesystem::directory_iterator(SOURCE_FOLDER "/content/screens/EventPopups")) {
    std::string screen = Files::Read(file.path()).value_or("");
    std::smatch badge, sold;
    // A screen without a badge promises nothing and is passed over. One with a badge must also
    // have a price and a reward that can be read. Each search stops at its first match, so one
    // pack is checked for each screen.
    if (!std::regex_search(screen, badge, std::regex("text=\"-(\\d+)%\""))) continue;
    ASSERT_TRUE(std::regex_search(screen, sold, std::regex("price=\"([0-9.]+)\" reward='([^']+)'")));
    // The view points into a temporary string, which lives until the whole call is over, long
    // enough for the rewards to be read from it.
    check(file.path().filename(), Worth(FromJson<std::vector<GameRewardItem>>(std::string_view(sold.str(2)))),
          std::stod(sold.str(1)), std::stoi(badge.str(1)));
  }
  // Bundles without a product id are left out. The others carry no sale here, so they only have to
  // match the shop's gems.
  for (const BundleItemData& bundle : tables.tableBundleItem->configs)
    if (!bundle.productId.empty()) check(bundle.name, Worth(bundle.rewards), bundle.price, 0);
  for (const FailurePackData& pack : FailurePackManager::tableConfigs->datas) {
    for (auto never :
         {GamePreviousState::Win, GamePreviousState::NotEnoughTime, GamePreviousState::NotEnoughCus})
      EXPECT_NE(pack.failReason, static_cast<int>(never)) << "no level is lost by that";
    // The sale is kept as text in this table, so it has to be a number for stoi to read.
    int sale = std::stoi(pack.sale);
    // Packs without a price in gems are sold for money and go through the same check as the other
    // offers. The rest are compared in gems directly: one for 40 gems with a sale of 50 must be
    // worth at least 80.
    if (pack.price_gem == 0)
      check("help", Worth(pack.reward), pack.price_iap, sale);
    else
      EXPECT_GE(Worth(pack.reward), pack.price_gem * 100.0 / (100 - sale)) << "help " << pack.pack_id;
    for (const GameRewardItem& reward : pack.reward)
      EXPECT_FALSE(pack.price_gem > 0 && reward.type == RewardType::Gem) << "gems for gems";
  }
}

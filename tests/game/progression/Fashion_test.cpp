/*
 * Checks how outfits are earned, bought, worn and offered in the store. The first two tests work
 * on outfits made up on the spot inside an EngineTest. The others drive the running game through
 * Play, with the save set up in RunEngine before Run where the player's progress matters. The
 * offer tests also write products into the loaded outfit table, which decides what FashionOffer
 * has to sell.
 */
#include <gtest/gtest.h>

#include <algorithm>
#include <set>

#include "engine/effects/PuppetData.h"
#include "game/core/text/I18nExtension.h"
#include "game/data/CurrencyManager.h"
#include "game/data/DataFashion.h"
#include "game/data/DataManager.h"
#include "game/data/DataMap.h"
#include "game/data/tables/TableFashion.h"
#include "game/data/tables/TableManager.h"
#include "game/map/TutorialMapManager.h"
#include "game/progression/outfits/FashionOffer.h"
#include "game/progression/outfits/FashionPurchase.h"
#include "game/progression/outfits/UIBuyFashion.h"
#include "game/ui/popups/Popups.h"
#include "game/ui/resources/CommonResources.h"
#include "tests/Play.h"
#include "tests/game/Player.h"

using Fashion::FashionData;
using Fashion::FashionOffer;
using Fashion::FashionPurchase;

namespace {

DataFashion& Saved() { return DataManager::Get().fashion; }

// The character type keeps its default, which counts as the waiter: the purchase test finds id 9
// there and not with the receptionist.
FashionData Outfit(int id, int gems, int cards) {
  FashionData outfit;
  outfit.id = id;
  outfit.price_gem = gems;
  outfit.number_card = cards;
  outfit.unlock_hotel_id = 1;
  return outfit;
}

void OpenMapAfter(Play& play, int levels, int gems, int cards) {
  play.RunEngine([=] {
    DataManager::Get().GetDataMap(1).SetLevel(levels);
    DataManager::Get().SetGem(gems);
    CurrencyManager::SetFashionCard(cards);
  });
}

// Gives the store a product for four outfits: 4 and 5 are the waiter's, 9 the receptionist's, 8 is locked.
void SellOutfits() {
  TableFashion& table = *TableManager::Instance().tableFashion;
  for (auto [id, level, product] :
       {std::tuple{4, 20, "gems_550"}, {5, 14, "gems_100"}, {9, 14, "gems_1200"}, {8, 39, "gems_2600"}}) {
    auto& list = id == 9 ? table.list_receptionist : table.list_waiter;
    // The result is used without a check, so each id must be in the list chosen for it.
    FashionData& outfit = *std::ranges::find(list, id, &FashionData::id);
    outfit.unlock_hotel_id = 1;
    // The offer tests play at level 25, which reaches 14 and 20 but not 39.
    outfit.unlock_hotel_level = level;
    outfit.product_id = product;
    outfit.product_sale = id == 5 ? 0 : 40;
    // Ten gems per id make the rewards easy to tell apart: 50 for outfit 5 and 90 for outfit 9
    // give 140.
    outfit.reward = {{RewardType::Gem, id * 10}, {RewardType::CARD_FASHION, 20}};
  }
}

std::vector<int> OnOffer() {
  std::vector<int> ids;
  for (const auto& entry : FashionOffer::GetList()) ids.push_back(entry.outfit.id);
  return ids;
}

}  // namespace

// The outfit costs 4 gems or 11 cards. With 3 cards 8 are missing and 2 gems make up for them;
// with only 1 gem the purchase fails and the 3 cards stay.
TEST(Fashion, AnOutfitIsPaidWithWhatIsThereOrNotAtAll) {
  enum Way { Gems, Cards, Both };
  struct {
    const char* what;
    Way way;
    int gems, cards;
    bool isBought;
    int gemsLeft, cardsLeft;
  } cases[] = {
      {"just enough gems", Gems, 4, 3, true, 0, 3},
      {"a gem short", Gems, 3, 99, false, 3, 99},
      {"just enough cards", Cards, 9, 11, true, 9, 0},
      {"a card short", Cards, 9, 10, false, 9, 10},
      {"eight cards short: two gems", Both, 2, 3, true, 0, 0},
      {"too few gems for them", Both, 1, 3, false, 1, 3},
  };
  for (const auto& item : cases) {
    SCOPED_TRACE(item.what);
    // Made anew for each case, because an outfit bought in one must not be owned at the start of
    // the next.
    EngineTest engine;
    DataManager::Get().SetGem(item.gems);
    CurrencyManager::SetFashionCard(item.cards);
    FashionPurchase purchase(Outfit(9, 4, 11));
    auto buy = [&] {
      return item.way == Gems    ? purchase.BuyWithGems()
             : item.way == Cards ? purchase.BuyWithCards()
                                 : purchase.BuyWithCardsAndGems();
    };
    EXPECT_EQ(buy(), item.isBought);
    EXPECT_EQ(Saved().CheckIsOwnWaiter(9), item.isBought);
    EXPECT_FALSE(Saved().CheckIsOwnReceptionist(9));
    EXPECT_EQ(CurrencyManager::GetGem(), item.gemsLeft);
    EXPECT_EQ(CurrencyManager::GetFashionCard(), item.cardsLeft);
    // With plenty of both, a second refusal cannot come from an empty purse. The sum of 200 shows
    // that nothing was taken.
    DataManager::Get().SetGem(100);
    CurrencyManager::SetFashionCard(100);
    if (item.isBought) {
      EXPECT_FALSE(buy()) << "nobody pays twice";
      EXPECT_EQ(CurrencyManager::GetGem() + CurrencyManager::GetFashionCard(), 200);
    }
  }
}

TEST(Fashion, GiftsComeWithTheirLevelAndOthersMayThenBeBought) {
  EngineTest engine;
  DataManager::Get().GetDataMap(1).SetLevel(5);
  // No price makes an outfit a gift, owned without a purchase once its level is reached. That
  // fails without a hotel, and for an outfit kept for paying players while this one has paid
  // nothing.
  FashionData gift = Outfit(9, 0, 0), sold = Outfit(10, 4, 20), nowhere = Outfit(11, 0, 0),
              forBuyers = Outfit(12, 0, 0);
  gift.unlock_hotel_level = sold.unlock_hotel_level = 5;
  nowhere.unlock_hotel_id = 0;
  forBuyers.unlock_paid_user_only = 1;
  struct {
    const FashionData& outfit;
    bool isOwned, isUnlocked;
  } cases[] = {{gift, true, true}, {sold, false, true}, {nowhere, false, false}, {forBuyers, false, false}};
  for (const auto& item : cases) {
    EXPECT_EQ(item.outfit.CheckIsOwnThisFashion(), item.isOwned) << item.outfit.id;
    EXPECT_EQ(item.outfit.CheckIsUnlockThisFashion(), item.isUnlocked) << item.outfit.id;
  }
  // Level 5 itself unlocks and 4 does not, so the bound is inclusive.
  DataManager::Get().GetDataMap(1).SetLevel(4);
  EXPECT_FALSE(gift.CheckIsUnlockThisFashion());
  EXPECT_FALSE(sold.CheckIsUnlockThisFashion());
}

// Outfit 4 costs 150 cards: 140 leave 10 missing, for which 2 of the 60 gems are taken. Buying
// also puts it on, as the worn id goes from 3 to 4 without a tap on btnUse.
TEST(Fashion, TheLessonDressesTheChefAndMissingCardsAreMadeUpWithGems) {
  Play play;
  OpenMapAfter(play, 14, 60, 140);
  play.Run([] {
    WaitForQuietMap();
    ASSERT_TRUE(TutorialMapManager::Instance().CheckCustomTut2("fashion_map"));
    EXPECT_EQ(Lessons::FollowAll(), 3);
    EXPECT_EQ(Saved().GetDataFashionModel().us.wid, 3) << "the gift of that level";
    EXPECT_TRUE(Driver::IsShown("waiter/worn"));

    Driver::Tap("fashion_item(2)/btnItem");
    Driver::Tap("waiter/btnBuyCard");
    Driver::Wait(1);
    EXPECT_EQ(Driver::TextOf("UIFashionCardConvert/txtMissing"), "10");
    EXPECT_EQ(Driver::TextOf("UIFashionCardConvert/txtGem"), "2");
    Driver::Tap("UIFashionCardConvert/btnBuy");
    Driver::Wait(1);
    EXPECT_EQ(Saved().GetDataFashionModel().us.wid, 4);
    EXPECT_EQ(CurrencyManager::GetGem(), 58);
    EXPECT_EQ(CurrencyManager::GetFashionCard(), 0);

    Driver::Tap("UIFashion/tabReceptionist");
    EXPECT_TRUE(Driver::IsShown("receptionist/worn")) << "the worn one is looked at first";
    Driver::Tap("fashion_item(1)/btnItem");
    EXPECT_TRUE(Driver::IsShown("receptionist/txtUnlock"));
    // A locked outfit shows its condition and none of the buttons that would buy it or put it on.
    for (const char* button : {"btnBuyGem", "btnBuyCard", "btnUse"})
      EXPECT_FALSE(Driver::IsShown(std::string("receptionist/") + button)) << button;
  });
  // The purchase outlives the first run. Outfit 3 was worn as a gift but is not listed here, so
  // wearing a gift does not enter it among the bought ones.
  play.Run([] { EXPECT_EQ(Saved().GetDataFashionModel().waiterOutfits, std::vector<int>{4}); });
}

// 150 cards are the exact price of the second outfit, so buying it empties the purse, and the dots
// on item, tab and map button must all go out.
TEST(Fashion, TheMapsRedDotLeadsToTheOutfitAndGoesWithItsPurchase) {
  Play play;
  OpenMapAfter(play, 15, 0, 150);
  play.Run([] {
    WaitForQuietMap();
    Lessons::Skip();
    EXPECT_TRUE(Driver::IsShown("btnFashion/redDot"));
    Driver::Tap("UIMap/btnFashion");
    Driver::Wait(1);
    EXPECT_TRUE(Driver::IsShown("tabWaiter/redDot"));
    EXPECT_FALSE(Driver::IsShown("fashion_item(1)/redDot"));
    EXPECT_TRUE(Driver::IsShown("fashion_item(2)/redDot"));
    Driver::Tap("fashion_item(2)/btnItem");
    Driver::Tap("waiter/btnBuyCard");
    Driver::Wait(1);
    EXPECT_FALSE(Driver::IsShown("tabWaiter/redDot"));
    EXPECT_FALSE(Driver::IsShown("fashion_item(2)/redDot"));
    Driver::Tap("UIFashion/btnClose");
    Driver::Wait(2);
    EXPECT_FALSE(Driver::IsShown("btnFashion/redDot"));
  });
}

TEST(Fashion, EveryOutfitHasItsPicturesNameAndBothPricesOrNone) {
  Play play;
  play.Run([] {
    Driver::Until("UILoading", 10);
    Driver::Wait(5);
    const TableFashion& table = *TableManager::Instance().tableFashion;
    EXPECT_EQ(table.GetFashionDataWaiter(1).id, 1);
    EXPECT_EQ(table.GetFashionDataReceptionist(2).id, 2);
    // One set for both lists, so an id shared by a waiter and a receptionist fails too.
    std::set<int> ids;
    for (const auto* list : {&table.list_waiter, &table.list_receptionist})
      for (const FashionData& outfit : *list) {
        SCOPED_TRACE(outfit.name);
        EXPECT_TRUE(ids.insert(outfit.id).second) << "a reward names an outfit by its id alone";
        EXPECT_EQ(outfit.char_type, list == &table.list_receptionist);
        // Both prices or neither must be set, since an outfit with none is a gift.
        EXPECT_EQ(outfit.price_gem > 0, outfit.number_card > 0) << "it could be worn unpaid";
        EXPECT_TRUE(PuppetData::Find(outfit.prefab_name));
        EXPECT_TRUE(PuppetData::Find(outfit.gameplay_prefab));
        EXPECT_TRUE(CommonResources::GetSpriteFashionAtlas(outfit.img_avatar));
        EXPECT_NE(I18nExtension::GetTextI18n(outfit.NameTerm()), outfit.NameTerm());
      }
  });
}

// After the first showing each offer takes two wins, and an outfit that was shown does not come up
// by itself again: once 9, 5 and 4 have had their turn, two more wins bring nothing.
TEST(FashionOffer, ShowsItselfWithEachNewOutfitAfterEnoughWins) {
  Play play;
  OpenMapAfter(play, 25, 0, 0);
  play.Run([] {
    WaitForQuietMap();
    // The price of the outfit in the middle; the queue goes on once, whether or not it opens.
    auto shown = [] {
      int wentOn = 0;
      FashionOffer::AutoShow([&] { ++wentOn; });
      std::string price = "none";
      if (Popups::IsOpen<Fashion::UIBuyFashion>()) {
        Driver::Wait(1);
        price = Driver::TextOf("UIBuyFashion/txtPrice");
        EXPECT_EQ(wentOn, 0);
        Driver::Tap("UIBuyFashion/btnClose");
        Driver::Wait(1);
      }
      EXPECT_EQ(wentOn, 1);
      return price;
    };
    // This call must not use up the first showing, which still comes without wins after
    // SellOutfits.
    EXPECT_EQ(shown(), "none") << "nothing is sold";
    SellOutfits();
    EXPECT_EQ(OnOffer(), (std::vector{9, 5, 4}));
    EXPECT_EQ(shown(), "$9.99") << "the first time needs no wins";
    for (const char* next : {"$0.99", "$4.99", "none"}) {
      FashionOffer::CountWin();
      EXPECT_EQ(shown(), "none");
      FashionOffer::CountWin();
      EXPECT_EQ(shown(), next);
    }
  });
}

TEST(FashionOffer, SellsTheOutfitInTheMiddleHoweverLateItIsPaid) {
  Play play;
  OpenMapAfter(play, 25, 0, 0);
  play.Run([] {
    WaitForQuietMap();
    SellOutfits();
    Device::Steer("store", "ok");
    FashionOffer::AutoShow({});
    Driver::Wait(1);
    EXPECT_FALSE(Driver::IsShown("UIBuyFashion/btnPrevious"));
    Driver::Tap("UIBuyFashion/btnNext");
    // Buying is locked while the list slides, so a quick tap cannot pay for the wrong outfit.
    EXPECT_FALSE(Driver::Find("UIBuyFashion/btnBuy")->GetComponent<Button>()->interactable);
    Driver::Wait(1);
    Driver::Tap("UIBuyFashion/btnBuy");
    Driver::Wait(5);
    EXPECT_TRUE(Saved().CheckIsOwnWaiter(5));
    EXPECT_EQ(DataManager::Get().GetGem(), 50);
    Driver::Tap("UIGiftBox/btnClaim");
    Driver::Wait(4);
    EXPECT_EQ(Driver::TextOf("UIBuyFashion/txtPrice"), "$4.99");
    EXPECT_FALSE(Driver::IsShown("UIBuyFashion/btnNext"));

    // Dragging to the right goes back to 9. Its payment is put off, so it stays on offer for now.
    Driver::Drag({-400, 100}, {400, 100});
    Driver::Wait(1);
    Device::Steer("store", "defer");
    Driver::Tap("UIBuyFashion/btnBuy");
    Driver::Wait(2);
    EXPECT_EQ(OnOffer(), (std::vector{9, 4}));
  });
  play.Run([] {
    Device::Steer("store", "agree");
    WaitForQuietMap();
    EXPECT_TRUE(Saved().CheckIsOwnReceptionist(9));
    EXPECT_FALSE(Saved().CheckIsOwnWaiter(9));
    // The 50 of outfit 5 plus the 90 of outfit 9, whose reward came with the late payment.
    EXPECT_EQ(DataManager::Get().GetGem(), 140);
  });
}

#include "game/events/EndedGifts.h"

#include "game/data/CurrencyManager.h"
#include "tests/game/Player.h"

// A box for each name, whenever the game ends: what it held is there once.
TEST(EndedGifts, ComeOnceOnTheNextArrival) {
  Play play;
  play.RunEngine([] {
    DataManager::Get().GetDataMap(1).SetLevel(3);
    OpenSecondRestaurant();
    DataManager::Get().SetGem(100);
    EndedGifts::Keep("WorldTour/title", {{RewardType::Gem, 20}, {RewardType::Gem, 5}});
    EndedGifts::Keep("WorldTour/title", {{RewardType::Gem, 15}});
    EndedGifts::Keep("GoldenTicket/title", {{RewardType::Gem, 7}});
  });
  auto openBox = [](const char* title, int gemsAfter) {
    ASSERT_TRUE(WaitFor([] { return Driver::IsShown("UIGiftBox/txtTap"); }));
    EXPECT_EQ(Driver::TextOf("UIGiftBox/txtText1"), title);
    EXPECT_EQ(CurrencyManager::GetGem(), gemsAfter);
  };
  play.Run([&] {
    openBox("World Tour", 140);
    Play::Kill();
  });
  play.Run([&] {
    openBox("Golden ticket", 147);
    Driver::Tap("UIGiftBox/btnClaim");
    Driver::Wait(5);
  });
  play.Run([] {
    EXPECT_FALSE(WaitFor([] { return Driver::IsShown("UIGiftBox"); }, 10));
    EXPECT_EQ(CurrencyManager::GetGem(), 147);
  });
}

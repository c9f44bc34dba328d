/*
 * Checks that gifts left over from a finished event reach the player later, in a gift box on the
 * map. The first test keeps gifts by hand; the other two let a World Tour and an ocean run end
 * while the player is away, then compare the balances with the events' own tables. ExpectBox waits
 * for the box, and GemsIn adds up what a table promises. Balances are set to known numbers before
 * the run ends, so that the later sums can be worked out.
 */
#include "game/events/EndedGifts.h"

#include "game/data/CurrencyManager.h"
#include "game/data/DataHeartEvent.h"
#include "game/data/HeartManager.h"
#include "game/data/tables/TableStageEvents.h"
#include "game/events/stages/ocean/GameBoardManager.h"
#include "game/events/stages/ocean/MissionManager.h"
#include "game/events/stages/tours/EventHearts.h"
#include "game/events/stages/tours/EventWTManagers.h"
#include "game/start/GameSceneManager.h"
#include "tests/game/events/InOcean.h"

// A box for each name, whenever the game ends: what it held is there once.
TEST(EndedGifts, ComeOnceOnTheNextArrival) {
  Play play;
  play.RunEngine([] {
    DataManager::Get().GetDataMap(1).SetLevel(3);
    OpenSecondRestaurant();
    DataManager::Get().SetGem(100);
    // Both World Tour lists go into one box: 100 + 20 + 5 + 15 makes the 140 seen when it opens.
    // The golden ticket has another title, so its 7 gems wait for a box of their own.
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
    // Nothing has been tapped yet, but the 140 are already in the balance. The next start must go
    // on to the golden ticket and not show this box again.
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

// On the first arrival after the server has said that it is over.
static void ExpectBox(const char* title) {
  auto isOpen = [] { return Driver::IsShown("UIGiftBox/txtTap"); };
  // The map may have been entered before the server's answer came; loading it again makes a new
  // arrival.
  if (!WaitFor(isOpen, 15)) GameSceneManager::Instance().LoadScene(SCENE_NAME::MAP);
  ASSERT_TRUE(WaitFor(isOpen));
  EXPECT_EQ(Driver::TextOf("UIGiftBox/txtText1"), title);
}

static int GemsIn(const std::vector<GameRewardItem>& gifts) {
  int gems = 0;
  for (const GameRewardItem& gift : gifts)
    if (gift.type == RewardType::Gem) gems += gift.number;
  return gems;
}

// The player comes back when another run is on.
TEST(WorldTour, GiftsOfItsStopsWaitForWhoComesBackLater) {
  using Tour = EventWT::EventManagers;
  constexpr int kHour = 3600;  // of lives without limit is what the pass brings at the third stop
  DuringEvent event("world_tour");
  event.Run([] {
    DataManager::Get().worldTour.SetInt("level", 7);
    DataManager::Get().worldTour.SetInt("buy_vip", 1);
    // The pass gift of the first stop counts as taken, so the sum below leaves out reward_buy at
    // stop 1 but keeps its free gift.
    EXPECT_TRUE(Tour::SetClaimVip(0));
    kTourHearts.AddUnlimited(12 * kHour);
    DataManager::Get().SetGem(0);
  });
  for (int missed = 0; missed < 2; ++missed) event.Hold("{}");
  event.phone.Run([] {
    ExpectBox("World Tour");
    int gems = 0;
    for (const auto& [stop, gifts] : Tour::data->reward_data)
      gems += GemsIn(gifts.reward_free) + (stop == 1 ? 0 : GemsIn(gifts.reward_buy));
    EXPECT_EQ(CurrencyManager::GetGem(), gems);
    EXPECT_NEAR(HeartManager::GetUnlimitTime(), 13 * kHour, 120);
    EXPECT_EQ(Tour::GetCurrentLevel(), 1);
    EXPECT_FALSE(Tour::IsVipUser());
    DataManager::Get().worldTour.SetInt("buy_vip", 1);
  });
  event.server.Steer(R"({"clock": 864000})");
  event.Hold("{}");
  event.Run([] {
    EXPECT_TRUE(Tour::IsVipUser()) << "the pass has brought nothing yet";
    EXPECT_LE(HeartManager::GetUnlimitTime(), 13 * kHour + 120) << "the last tour had none without limit";
  });
}

TEST(Ocean, WhatIsLeftBecomesGemsForWhoComesBackLater) {
  using Board = EventOcean::GameTab::GameBoardManager;
  Reef reef;
  reef.Run([] {
    DataOcean& saved = DataManager::Get().ocean;
    saved.SetSeashell(200);
    saved.SetFishCard(30);
    // Its first goal pays 15 shells and 2 cards.
    saved.AddScore(EventOcean::MissionTab::MissionManager::missions.front().id, 60);
    saved.SetPearlNum(0, Board::gameStages[0].pearlRequired);  // and its first stage is complete
    DataManager::Get().SetGem(0);
  });
  reef.Hold("{}");
  reef.phone.Run([] {
    ExpectBox("Pearl Reef");
    // 200 + 15 shells bring the 22 gems, and 30 + 2 cards the 3; the finished stage adds its pearl
    // reward.
    EXPECT_EQ(CurrencyManager::GetGem(), 22 + 3 + GemsIn(Board::gameStages[0].pearlReward));
    EXPECT_EQ(DataManager::Get().ocean.Seashell(), 0);
  });
}

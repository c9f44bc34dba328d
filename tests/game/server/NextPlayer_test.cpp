// Two people play one after another on the same phone, in a game that has everything open.
#include "engine/object/World.h"
#include "game/data/BoostManager.h"
#include "game/data/DataUtils.h"
#include "game/data/HeartManager.h"
#include "game/events/leaderboard/endless/EventEndlessAPIManager.h"
#include "game/events/stages/tours/EventTulipAPIManager.h"
#include "game/events/stages/tours/EventWTManagers.h"
#include "game/gameplay/APIManager.h"
#include "game/gameplay/GamePlayManager.h"
#include "game/level_screens/lessons/TutorialController.h"
#include "game/map/StarGiftManager.h"
#include "game/monetisation/event_popups/EventPopupManager.h"
#include "game/monetisation/offers/PiggyBankManager.h"
#include "game/monetisation/offers/SpecialOfferManager.h"
#include "game/monetisation/store/IAPSale.h"
#include "game/monetisation/store/Purchase.h"
#include "game/progression/decoration/DecorateManager.h"
#include "game/start/LoadingController.h"
#include "game/ui/UIUtils.h"
#include "game/ui/popups/UIPopup.h"
#include "game/ui/rewards/Rewards.h"
#include "game/ui/rewards/UIGameReward.h"
#include "tests/game/server/Account.h"

using GamePlay::GamePlayManager;
using GamePlay::LevelModeType;

namespace {

// The countdown ends in 2099, so the sale of pack 1 is on whenever the test runs.
constexpr const char* kSale =
    R"({"event_popups": [{"id": 9, "bundle": "UIEventSale",
        "condition": {"count_down": "2099/01/01 00:00:00", "iap_pack_sale_ids": [1]}}]})";

// LeaveTraces() sets these and ExpectNoTraces() looks at the same ones, so a mark added here is
// covered on both sides. A failure prints the index: 1 is SpecialOfferManager::autoPoupCalled.
bool* const kMarks[] = {&StarGiftManager::needPlayAnim,
                        &SpecialOfferManager::autoPoupCalled,
                        &HeartManager::isLoseHeart,
                        &EventWT::EventManagers::cacheWinLevel,
                        &EventTulip::APIManager::playTulip,
                        &EventEndless::APIManager::cacheWinLevel,
                        &Decorate::DecorateManager::cacheOpenNavi};

// Somebody has just left an endless run and gone back to the map, with all that it still had to show.
void LeaveTraces(const GameServer& server) {
  server.Steer(kSale);
  EventPopupManager::Instance().FetchEventPopupData();
  // The sale must have arrived before the server drops it in the next step. Otherwise there would
  // be no trace to forget, and the check for it would prove nothing.
  ASSERT_TRUE(WaitFor([] { return IAPSale::IsOn(1); }));
  server.Steer(R"({"event_popups": []})");  // it was for this player
  for (bool* mark : kMarks) *mark = true;
  PiggyBankManager::cachedScore = 3;
  GamePlay::APIManager::SetModeGameplay(LevelModeType::Endless);
  BoostManager::OnUseOrUnUse(BoostType::DoubleCoin, true, false);
  PurchaseArrival::Show({{RewardType::Gem, 100}}, {}, false);
  MapController::Instance()->ClearAllAutoPopup();
  for (const RewardLook& look : {RewardLook{}, {.from = Vec3{}}})  // one is open, one on its way
    Rewards::Show({{RewardType::Gem, 50}}, look);
}

void ExpectNoTraces() {
  for (size_t i = 0; i < std::size(kMarks); ++i) EXPECT_FALSE(*kMarks[i]) << i;
  EXPECT_EQ(PiggyBankManager::cachedScore, 0);
  EXPECT_EQ(GamePlayManager::currentMode, LevelModeType::Normal);
  EXPECT_FALSE(GamePlayManager::boostData.doubleIncome);
  EXPECT_FALSE(IAPSale::IsOn(1));
  // No reward box may be left, neither the one that was open nor the one that was still on its
  // way.
  EXPECT_FALSE(UIUtils::gameReward);
}

// All that comes up by itself.
std::set<std::string> ShownOnArrival() {
  std::set<std::string> shown;
  // The condition is never true on purpose: WaitFor() then goes on for the full 12 and looks again
  // each time. So popups that come and go are caught too, and the set names each of them once. The
  // loading screen is left out, as it belongs to every start.
  WaitFor(
      [&] {
        for (const UIPopup* popup : World::FindComponents<UIPopup>())
          if (popup->node().IsActive() && !popup->GetComponent<LoadingController>())
            shown.insert(popup->node().name);
        return false;
      },
      12);
  return shown;
}

}  // namespace

TEST(NextPlayer, BeginsAfterSigningOutAsOnANewPhone) {
  DuringEvent game("world_tour");
  game.Run([&] {
    SignIn();
    Arrive();
    LeaveTraces(game.server);
    // Signing out leads to another user id, so the old one is kept to see when the change has
    // happened.
    int player = DataLoginUtils::SyncUserId();
    APIServerManager::Instance().DoLogOut();
    ASSERT_TRUE(WaitFor([&] { return DataLoginUtils::SyncUserId() != player; }));
    ExpectNoTraces();
    for (const std::string& popup : ShownOnArrival()) ADD_FAILURE() << popup;
    // Looked at a second time because arriving on the map takes a while, and something delayed
    // could have brought a trace back.
    ExpectNoTraces();
    // The mode and the boost matter only in a level, so one is started: a leftover would make the
    // new player's first level an endless one or double its coins.
    Driver::Tap("UIMap/btnPlay2");
    ASSERT_TRUE(WaitFor([] { return GamePlayManager::Instance() && GamePlayManager::Instance()->inGame; }));
    EXPECT_EQ(GamePlayManager::currentMode, LevelModeType::Normal);
    EXPECT_FALSE(GamePlayManager::boostData.doubleIncome);
  });
}

TEST(NextPlayer, FindsTheAccountAsItWasLeft) {
  DuringEvent game("world_tour");
  Phone other(game.server, 40);
  // The account gets its own mark first: level 30 in region 2 is set on the other phone before it
  // signs in and sends it. When the first phone shows that level, the account's saved game has
  // arrived there.
  other.RunEngine([] {
    DataManager::Get().SetUnLock(2, 1);
    DataManager::Get().SetLevel(2, 30);
  });
  other.Run([] {
    Arrive();
    SignIn();
    Driver::Wait(4);
  });
  game.Run([&] {
    LeaveTraces(game.server);
    // Belongs to the player and must go with him, while the device id read below belongs to the
    // phone and must stay.
    DataUtils::SetInt("last_msg", 5);
    std::string device = DataLoginUtils::GetDeviceID();
    SignIn();
    ASSERT_TRUE(WaitFor([] { return DataManager::Get().GetLevel(2) == 30; }));
    ExpectNoTraces();
    EXPECT_FALSE(DataUtils::HasKey("last_msg")) << "what the last player has read";
    EXPECT_EQ(DataLoginUtils::GetDeviceID(), device);
    // Called for the time it takes and not for its result: a reward still on its way would open
    // meanwhile.
    ShownOnArrival();
    EXPECT_FALSE(UIUtils::gameReward);
  });
}

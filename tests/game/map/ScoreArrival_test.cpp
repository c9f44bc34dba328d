/*
 * Checks when a cached score of 5 flies in on the map while another automatic popup is waiting.
 * Arrive queues both, sorts them and starts the first, so their kinds decide the order.
 */
#include "game/data/tables/TableManager.h"
#include "game/data/tables/TablePiggyBank.h"
#include "game/map/MapButton.h"
#include "game/monetisation/offers/PiggyBankManager.h"
#include "tests/game/monetisation/InGame.h"

class ScoreArrival : public InGame {
 protected:
  void SetUp() override {
    InGame::SetUp();
    // The base class has to set up first, as the map and its tables are used here. The buttons are
    // refreshed after the lower thresholds so that they take them up.
    for (PiggyBankData& pack : TableManager::Instance().tablePiggyBank->datas) pack.unlock_at = {1, 1, 1};
    MapButton::RefreshAll();
    PiggyBankManager::cachedScore = 5;
  }
  // What else arrives with it notes its turn here.
  void Arrive(AutoPopup other) {
    MapController& map = *MapController::Instance();
    map.ClearAllAutoPopup();
    map.AddAutoPopup([this] { ++othersShown; }, other);
    map.AddAutoPopup(MapButton::CanAutoAddScoreAnim(), AutoPopup::AddScore);
    map.SortPopupData();
    map.CheckInvokeAutoPopup();
  }
  int othersShown = 0;
};

TEST_F(ScoreArrival, FliesFirstAndKeepsOthersWaiting) {
  Arrive(AutoPopup::LevelGoal);
  // The score is taken from the cache when its turn starts, before the flight can be seen.
  EXPECT_EQ(PiggyBankManager::cachedScore, 0);
  Driver::Wait(0.8);
  EXPECT_EQ(Driver::TextOf("ScoreToken"), "+5");
  EXPECT_FALSE(UIMap::Instance()->preventTouch->activeSelf()) << "what is shown can be tapped";
  EXPECT_EQ(othersShown, 0);
  Driver::Wait(1.5);
  EXPECT_EQ(othersShown, 1);
}

TEST_F(ScoreArrival, WaitsForAnotherVisitWhenALeagueHasEnded) {
  Arrive(AutoPopup::LeagueEnd);
  EXPECT_EQ(othersShown, 1);
  EXPECT_EQ(PiggyBankManager::cachedScore, 5);
}

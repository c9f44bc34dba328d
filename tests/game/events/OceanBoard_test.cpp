/*
 * Checks the ocean board's saved tile order and the balances in the top bar. An order that cannot
 * be used must be replaced, and the bar must last through a change of stage but vanish once the
 * map is loaded anew.
 */
#include <algorithm>
#include <climits>

#include "engine/canvas/Button.h"
#include "game/events/stages/ocean/GameBoardManager.h"
#include "game/start/GameSceneManager.h"
#include "game/ui/top_bar/TopBarManager.h"
#include "tests/game/events/InOcean.h"

using EventOcean::GameTab::GameBoardManager;

TEST(Ocean, ASavedOrderThatDoesNotNameEachTileOnceIsDealtAnew) {
  Reef reef;
  reef.Run([] {
    const std::vector<int> whole = GameBoardManager::GetOrder(0);
    // Two numbers below the range, one above it and one that appears twice. The new order may
    // differ from the old, but must hold the same tiles.
    for (int wrong : {INT_MIN, 0, 999, whole[1]}) {
      std::vector<int> saved = whole;
      saved[0] = wrong;
      DataManager::Get().ocean.SetRandomTileListByIndex(0, saved);
      EXPECT_TRUE(std::ranges::is_permutation(GameBoardManager::GetOrder(0), whole)) << wrong;
    }
  });
}

TEST(Ocean, ItsBalancesStayThroughAStageAndGoWithIt) {
  Reef reef;
  reef.Run([] {
    auto& bar = TopBarManager::Instance().topBarController->node();
    DataManager::Get().ocean.SetPearlNum(0, GameBoardManager::gameStages[0].pearlRequired);
    Driver::Tap("UIMap/btnOcean");
    Driver::Wait(1);
    Driver::Tap("UIAmazingOcean/board");
    Driver::Until("stageUnlockPanel/btnContinue", 5);
    Driver::Wait(1);
    Driver::Find("stageUnlockPanel/btnContinue")->GetComponent<Button>()->Press();
    // Pressed twice without a frame in between, as a hasty player might; the bar must still be
    // there afterwards.
    Driver::Find("stageUnlockPanel/btnContinue")->GetComponent<Button>()->Press();
    Driver::Wait(3);
    EXPECT_TRUE(Driver::IsShown("UITopBar/fishCardRoot"));
    EXPECT_EQ(bar.Scale().x, 1);
    PopupManager::Instance().CloseAllPopups();  // as a mail does
    GameSceneManager::Instance().LoadScene(SCENE_NAME::MAP);
    Driver::Wait(5);
    EXPECT_EQ(bar.Scale().x, 0);
  });
}

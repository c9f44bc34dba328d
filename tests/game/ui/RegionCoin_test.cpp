// Each region has its own coin, and no screen of it shows another's.
#include "engine/canvas/Image.h"
#include "game/ui/popups/UIConstants.h"
#include "game/ui/resources/CommonResources.h"
#include "tests/game/level_screens/InLevel.h"

// Compares each image's sprite with the coin icons of regions 0 to 2; a match must belong to the
// given region. The count at the end keeps a screen without coins from passing.
static void ExpectOnlyCoinsOf(int region, const std::string& screen) {
  int own = 0;
  for (Image* image : Driver::Find(screen)->GetInChildren<Image>(false))
    for (int other : {0, 1, 2}) {
      if (image->GetSprite() != CommonResources::LoadIconCoin(other)) continue;
      EXPECT_EQ(other, region) << image->node().Path();
      ++own;
    }
  EXPECT_GT(own, 0) << screen;
}

// Both endings of a level are played with region 2 as the current one, and the backpack is then
// opened on top of each.
TEST(RegionCoin, StandsBesideEveryAmount) {
  for (bool isWon : {true, false})
    InLevel(13, [=](GamePlay::GamePlayManager& level) {
      GamePlay::GamePlayManager::currentRegion = 2;
      DataManager::Get().SetUnLock(4, 1);
      isWon ? level.HandleGameWin() : level.HandleGameLose();
      Driver::Wait(9);
      ExpectOnlyCoinsOf(2, isWon ? "UIGameWin" : "UIGameLose");
      PopupManager::Instance().OpenPopup(UIConstants::UIBackPack);
      Driver::Wait(1);
      ExpectOnlyCoinsOf(2, "UIBackPack");
    });
}

#include <gtest/gtest.h>

#include "game/data/tables/TableGlobal.h"
#include "game/data/tables/TableLevels.h"
#include "game/data/tables/TableManager.h"
#include "game/level_screens/LevelResult.h"
#include "game/level_screens/hud/UiTopbarGameplay.h"
#include "game/ui/UIConstants.h"
#include "tests/game/level_screens/InLevel.h"

using GamePlay::GamePlayManager;
using GamePlay::GamePreviousState;

static bool IsOpen(const char* popup) { return PopupManager::Instance().IsActivePopup(popup); }
static int InstantCooks() { return CurrencyManager::GetBoosterQuantity(BoostType::InstantCook); }

TEST(LevelEnd, AWonLevelIsPaidInTheSameFrameAndLeadsToTheMap) {
  InLevel(8, [](GamePlayManager& level) {
    int coins = CurrencyManager::GetCoin(1);
    GamePlayManager::dataCount.gold = 120;
    int reward = LevelResult::CountReward(level.currentLevelData, GamePlayManager::dataCount).total;
    level.HandleGameWin();
    EXPECT_EQ(CurrencyManager::GetCoin(1), coins + reward);
    EXPECT_EQ(DataManager::Get().GetDataMap(1).Level(), 8);
    Driver::Wait(6);
    Driver::Tap("UIGameWin/btnGreat");
    for (int i = 0; i < 60 * 20 && Scenes::Active() != "Map"; ++i) App::Step(Driver::kFrame);
    Driver::Wait(1);
    EXPECT_EQ(Scenes::Active(), "Map");
    EXPECT_FALSE(IsOpen(UIConstants::UIGameWin));
    EXPECT_FALSE(level.IsPause());
    EXPECT_EQ(CurrencyManager::GetCoin(1), coins + reward);
  });
}

TEST(LevelEnd, ARetryStaysInTheLevelAndChargesWhatWasPicked) {
  InLevel(8, [](GamePlayManager& level) {
    level.HandleGameLose();
    Driver::Wait(1);
    Driver::Tap("UIGameLose/btnPlay");
    Driver::Wait(1);
    Ref<Node> kitchen = level.objGamePlay;
    Driver::Tap("UILevelGoal/instantCook/btnUse");
    EXPECT_EQ(InstantCooks(), 2);
    Driver::Tap("UILevelGoal/btnPlay");
    EXPECT_EQ(InstantCooks(), 1);
    EXPECT_TRUE(GamePlayManager::boostData.instantCook);
    EXPECT_TRUE(level.IsInGame());
    EXPECT_EQ(Scenes::Active(), "GamePlay");
    EXPECT_TRUE(kitchen && kitchen.Get() == level.objGamePlay.Get());
    Driver::Wait(1);
    EXPECT_FALSE(IsOpen(UIConstants::UILevelGoal));
    EXPECT_EQ(InstantCooks(), 1);
  });
}

TEST(LevelEnd, ClosingTheGoalInsteadKeepsTheBoostersAndLeadsToTheMap) {
  InLevel(8, [](GamePlayManager& level) {
    level.HandleGameLose();
    Driver::Wait(1);
    Driver::Tap("UIGameLose/btnPlay");
    Driver::Wait(1);
    Driver::Tap("UILevelGoal/instantCook/btnUse");
    Driver::Tap("UILevelGoal/btnClose");
    for (int i = 0; i < 60 * 20 && Scenes::Active() != "Map"; ++i) App::Step(Driver::kFrame);
    Driver::Wait(1);
    EXPECT_EQ(Scenes::Active(), "Map");
    EXPECT_EQ(InstantCooks(), 2);
    EXPECT_FALSE(GamePlayManager::boostData.instantCook);
    EXPECT_FALSE(level.IsPause());
  });
}

TEST(LevelEnd, ARefusedOfferLosesEvenWithTheGoalReached) {
  InLevel(8, [](GamePlayManager& level) {
    GamePlayManager::dataCount.gold = GamePlayManager::dataCount.smile = GamePlayManager::dataCount.dish =
        9999;
    GamePlayManager::previousState = GamePreviousState::MissOrder;
    level.CallNeedSecondChance();
    Driver::Wait(1);
    Driver::Tap("UISecondChance/btnClose");  // warns first: a life is at stake
    EXPECT_FALSE(level.HasGameResult());
    Driver::Wait(1);
    Driver::Tap("UISecondChance/btnClose");
    Driver::Wait(1);
    EXPECT_TRUE(IsOpen(UIConstants::UIGameLose));
    EXPECT_FALSE(IsOpen(UIConstants::UIGameWin));
    EXPECT_EQ(DataManager::Get().GetDataMap(1).Level(), 7);
  });
}

TEST(LevelEnd, MoreTimeIsPaidOnceAndOnlyWithEnoughGems) {
  InLevel(8, [](GamePlayManager& level) {
    DataManager::Get().SetGem(50);
    CurrencyManager::SetBooster(BoostType::NMT, 0);
    level.PauseGame(false);
    PopupManager::Instance().OpenPopup(UIConstants::UINeedMoreTime);
    Driver::Wait(1);
    int seconds = UiTopbarGameplay::Instance()->GetTimeRemain();
    Driver::Tap("UINeedMoreTime/btnBuy");
    EXPECT_EQ(CurrencyManager::GetGem(), 50);
    EXPECT_TRUE(level.IsPause());
    PopupManager::Instance().ClosePopups(UIConstants::UISmallIAP);
    DataManager::Get().SetGem(200);
    Button* buy = Driver::Find("UINeedMoreTime/btnBuy")->GetComponent<Button>();
    buy->Press();
    buy->Press();
    EXPECT_EQ(CurrencyManager::GetGem(), 200 - 67);
    EXPECT_FALSE(level.IsPause());
    EXPECT_EQ(UiTopbarGameplay::Instance()->GetTimeRemain(), seconds + 30);
  });
}

TEST(LevelEnd, RewardsFollowTheGoalAndALossPaysAShare) {
  InLevel(8, [](GamePlayManager&) {
    GamePlayGeneralData rates = TableManager::Instance().tableGameplayData->GetData(1);
    GamePlay::LevelDataCount count;
    count.gold = 155;
    count.gold_combo = 20;
    count.gold_tip = 5;
    count.dish = 4;
    count.smile = 3;
    LevelData coins, dishes, smiles, none;
    coins.gold = 100;
    dishes.dish = 5;
    dishes.gold = 100;
    smiles.smile = 3;
    EXPECT_EQ(LevelResult::CountReward(coins, count).earned, 130);
    EXPECT_EQ(LevelResult::CountReward(coins, count).total, 155);
    EXPECT_EQ(LevelResult::CountReward(dishes, count).total, 4 * rates.coin_add_dish + 25);
    EXPECT_EQ(LevelResult::CountReward(smiles, count).total, 3 * rates.coin_add_smile + 25);
    EXPECT_EQ(LevelResult::CountReward(none, count).total, 0);
    TableManager::Instance().tableGlobal->percentCoinAddGameLose = 10;
    EXPECT_EQ(LevelResult::CountConsolation(coins, count), 16);
    count.gold = 154;
    EXPECT_EQ(LevelResult::CountConsolation(coins, count), 15);
  });
}

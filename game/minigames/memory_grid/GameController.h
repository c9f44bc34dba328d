#pragma once

#include <vector>

#include "engine/canvas/Layout.h"
#include "game/minigames/common/MiniGameData.h"
#include "game/minigames/common/MiniGameRun.h"
#include "game/minigames/memory_grid/ItemSquare.h"

namespace MemoryGrid {

struct LevelModel {
  int num_row = 0;  // squares side by side
  int num_square = 0;
  int square_size = 150;
  int num_item_active = 0;  // how many to remember
  int time = 20;
  int score_add = -1;  // -1: a point for each of them
  int time_show_result = 3;
  FIELDS(LevelModel, num_row, num_square, square_size, num_item_active, time, score_add, time_show_result)

  bool IsSound() const;
};

struct GeneralData {
  std::vector<int> price_nsc;
  int limit_watch_ads = 2;
  std::vector<RewardData> reward_datas;
  FIELDS(GeneralData, price_nsc, limit_watch_ads, reward_datas)

  MiniGameRules Rules() const {
    return {.secondChance = {price_nsc, limit_watch_ads}, .milestones = reward_datas};
  }
  bool IsSound() const { return Rules().IsSound(false); }
};

using GameData = MiniGameData<LevelModel, GeneralData>;

// What this game shares with the others, by its own names.
using ::RewardController;
using UISecondChance = MiniGameOffer;
using UIPause = MiniGamePause;
using UITutorial = MiniGameHelp;
using UIFinish = MiniGameFinish;
using GridBuyBoost = BoosterSale;

// Some squares are shown for a moment; then the player finds them by memory. One wrong tap loses the level.
class GameController : public SingletonOnce<GameController, MiniGameRun> {
 public:
  Ref<GridLayout> myGrid;
  Ref<ItemSquare> itemSquare;  // copied for each square
  Ref<Text> txtFound;
  Ref<Node> blurStartPlay;  // seen until the clock starts

  std::vector<Ref<ItemSquare>> listObject;      // all that were ever made; the first ones are on the board
  std::vector<int> listIndexItemActive;         // those to remember
  std::vector<Ref<ItemSquare>> listItemActive;  // those not found yet
  int numSquareCorrect = 0;

  const MiniGameNames& Names() const override;
  const MiniGameRules& Rules() const override { return rules_; }
  bool LoadData() override;
  void PrepareLevel() override;
  void OnFirstHelpClosed() override { StartLevel(); }  // nothing was seen of the board behind it
  bool AcceptsBoosters() const override { return phase_ != Phase::Decided; }
  bool UseBooster(BoostType type, Button& button) override;
  void SkipLevel() override;
  void FitScreen() override { LayOut(*myGrid, level_.num_row, level_.num_square, level_.square_size); }

  void HandleClickCorrect(ItemSquare& square);
  void HandleClickWrong();

  FIELDS(GameController, myGrid, itemSquare, txtFound, blurStartPlay)

 private:
  enum class Phase { Showing, Playing, Decided };

  void SetupLevel();
  void CreatSquareItem();
  void BeginPlay();
  void ShowFound();
  void OnClickBtnHint();

  MiniGameRules rules_;
  LevelModel level_;
  Phase phase_ = Phase::Showing;
};

}  // namespace MemoryGrid

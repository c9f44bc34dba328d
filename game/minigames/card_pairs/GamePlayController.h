#pragma once

#include <vector>

#include "engine/canvas/Layout.h"
#include "game/minigames/card_pairs/ItemCard.h"
#include "game/minigames/common/MiniGameData.h"
#include "game/minigames/common/MiniGameRun.h"

namespace CardGame {

struct ModelLevel {
  int num_row = 0;   // cards side by side
  int num_card = 0;  // an even number
  int img_size = 100;
  int time = 15;
  int score_add = 1;
  std::vector<int> list_card_id;
  FIELDS(ModelLevel, num_row, num_card, img_size, time, score_add, list_card_id)

  bool IsSound() const;
};

struct GeneralData {
  std::vector<int> price_nsc, price_nmt;
  int limit_ads_nsc = 2;
  int limit_ads_nmt = 1;
  int time_add_nmt = 25;  // in percent of the level's time
  std::vector<RewardData> reward_datas;
  FIELDS(GeneralData, price_nsc, price_nmt, limit_ads_nsc, limit_ads_nmt, time_add_nmt, reward_datas)

  MiniGameRules Rules() const {
    return {{price_nsc, limit_ads_nsc}, {price_nmt, limit_ads_nmt}, reward_datas};
  }
  bool IsSound() const { return Rules().IsSound(true) && IsAmount(time_add_nmt); }
};

using GameData = MiniGameData<ModelLevel, GeneralData>;

// What this game shares with the others, by its own names.
using ::RewardController;
using UISecondChance = MiniGameOffer;
using UINeedMoreTime = MiniGameOffer;
using UIPause = MiniGamePause;
using UITutorial = MiniGameHelp;
using UIFinish = MiniGameFinish;
using CardBuyBoost = BoosterSale;

// Cards lie face down; two are turned at a time, and equal ones are taken.
class GamePlayController : public SingletonOnce<GamePlayController, MiniGameRun> {
 public:
  Ref<GridLayout> myGrid;
  Ref<ItemCard> itemCard;  // copied for each card

  std::vector<int> listCardId;              // the deck: what is not dealt yet
  std::vector<Ref<ItemCard>> listItemCard;  // on the board, in the order of dealing
  std::vector<int> listCardClick;           // turned in the current try

  const MiniGameNames& Names() const override;
  const MiniGameRules& Rules() const override { return rules_; }
  bool LoadData() override;
  void PrepareLevel() override;
  void OnMoreTime() override;
  int MoreSeconds() const override;
  bool UseBooster(BoostType type, Button& button) override;
  void SkipLevel() override { FinishLevel(level_.score_add); }
  void FitScreen() override { LayOut(*myGrid, level_.num_row, level_.num_card, level_.img_size); }

  void AddCardClick(int cardId) { listCardClick.push_back(cardId); }
  void ResetCardClick() { listCardClick.clear(); }
  bool CheckMaxCardClick() const { return listCardClick.size() >= 2; }
  bool CheckCardClickCorrect() const { return CheckMaxCardClick() && listCardClick[0] == listCardClick[1]; }
  void CheckCardClick();  // after each card that was turned
  bool CanClickBtnHint() const { return !CheckMaxCardClick() && !CardsForHint().empty(); }

  FIELDS(GamePlayController, myGrid, itemCard)

 private:
  void SetUpCard();
  bool IsAnyFaceDown() const;
  void HandleClickCorrect();
  void HandleClickFalse();
  std::vector<ItemCard*> CardsForHint() const;  // which it would turn

  MiniGameRules rules_;
  ModelLevel level_;
  int matches_ = 0;
};

}  // namespace CardGame

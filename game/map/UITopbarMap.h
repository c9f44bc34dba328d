#pragma once

#include "engine/canvas/Button.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/Text.h"
#include "engine/object/Singleton.h"
#include "game/core/events/BalanceEvents.h"
#include "game/core/events/ServerEvents.h"
#include "game/ui/top_bar/HeartCounter.h"

// The map's own bar of balances: the coins of a region, gems, and hearts with the time until the next one.
class UITopbarMap : public SingletonOnce<UITopbarMap>, public HeartCounter {
 public:
  Ref<Text> txtCoin, txtGem;
  Ref<Image> imgCoin;
  Ref<Button> btnAddGem, btnAddHeart;
  int regionId = -1;  // -1: the current region, -2: the newest

  void OnEnable() override;
  void OnStart() override;

  void UpdateUi();
  // Counts on to what is saved, whether or not anybody has told of a change.
  void CatchUp();
  void OnClickBtnAddHeart();
  void OnClickBtnAddGem();

  FIELDS(UITopbarMap, txtCoin, txtGem, txtHeart, txtHeart2, txtHeartCountDown, txtHeartUnlimit, imgCoin,
         heartFull, heartCountDown, heartUnlimit, btnAddGem, btnAddHeart, regionId)

 private:
  int Region() const;
  void CountTo(Text* label, int balance, Tween& count);
  void CheckHearts();
  void UpdateHeartUi();
  void OnGemChange(GemChangeEvent);
  void OnCoinChange(CoinChangeEvent);
  void OnHeartChange(HeartChangeEvent) { CheckHearts(); }
  void OnUnLimitHeart(UnLimitHeartEvent) { CheckHearts(); }
  void OnMapChange(OnMapChangeEvent) { UpdateUi(); }

  RoutineHandle heartTimer_;
  Tween countCoin_, countGem_;
};

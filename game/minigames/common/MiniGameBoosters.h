#pragma once

#include "engine/canvas/Image.h"
#include "game/data/tables/TableMiniGame.h"
#include "game/minigames/common/MiniGamePanels.h"

struct BoostChangeEvent;

// The button of one booster, with how many are left, or a plus when there are none: then a tap sells some.
//
//   <MiniGameBooster base="MiniGameBooster" booster="MiniGameHint" icon="mini_game_hint"/>
class MiniGameBooster : public Component {
 public:
  BoostType booster{};
  Ref<Text> txtCount;
  Ref<Node> badgeCount, badgeAdd;

  void OnStart() override;
  void OnClick();
  void Refresh();

  FIELDS(MiniGameBooster, booster, txtCount, badgeCount, badgeAdd)

 private:
  void OnBoostChange(const BoostChangeEvent&);
};

// Sells one pack of a booster, for gems or a video, while the game waits.
class BoosterSale : public MiniGamePanel {
 public:
  Ref<Text> txtTitle, txtQuantity, txtDes, txtPrice;
  OptionalRef<Text> txtQuantityAds;
  Ref<Image> imgIcon;
  Ref<Button> btnBuy, btnWatchAds, btnClose;

  void OnStart() override;
  void OnEnable() override;
  void Init(BoostType type);  // then Show()
  void Close();

  FIELDS(BoosterSale, txtTitle, txtQuantity, txtQuantityAds, txtDes, txtPrice, imgIcon, btnBuy, btnWatchAds,
         btnClose)

 private:
  void OnClickBtnBuy();
  void OnClickBtnWatchAds();
  void Grant(int quantity, const char* changeType);

  MiniGameBoostData row_;
};

#pragma once

#include <vector>

#include "engine/canvas/Button.h"
#include "engine/canvas/Canvas.h"
#include "engine/canvas/Layout.h"
#include "engine/canvas/Text.h"
#include "engine/object/Listeners.h"
#include "engine/time/Tween.h"
#include "game/core/device/AnalyticData.h"
#include "game/ui/rewards/RewardBoxItem.h"
#include "game/ui/rewards/UIRewardBoxData.h"

// The gift box that hands out rewards: it grants them as it opens, shows them one after another and, when
// tapped, lets them fly to the top bar, whose numbers follow only then.
class UIGameReward : public Component {
 public:
  static inline Listeners<> onBoosterCards;  // some lie in an open box

  Ref<Node> rootObject;  // the whole box
  Ref<Node> boxUI;       // its picture
  Ref<Node> root;        // the parent of the cells
  Ref<GridLayout> grid;
  Ref<RewardBoxItem> templateReward, templateRewardFashion;
  Ref<Node> textRoot;
  Ref<Text> txtText1, txtText2;
  Ref<Button> btnClaim;
  Ref<Node> txtTap;
  Ref<Canvas> canvas;
  float delayShowPerItem = 0.04f;
  float timeWaitBoxOpen = 1.3f;
  UIRewardBoxData _data;
  std::vector<Ref<RewardBoxItem>> listRewardBox;
  bool hasCardBoostItem = false;

  void SetUIData(const UIRewardBoxData& data, const AnalyticData& analytic, const std::string& trackItemType);
  void OnClickBtnClaim();
  // One that was there before waits unseen until this one is gone.
  void Cover(UIGameReward& before);
  // Removes the box at once when the server's data replaces the player's; its rewards were granted when it
  // opened.
  void ForceCloseGiftBoxOnSync();

  FIELDS(UIGameReward, rootObject, boxUI, root, grid, templateReward, templateRewardFashion, textRoot,
         txtText1, txtText2, btnClaim, txtTap, canvas, delayShowPerItem, timeWaitBoxOpen)

 private:
  int RegionShown() const;
  void ShowTopBar();
  void AddCell(const GameRewardItem& reward, int index);
  void ShowHeader();
  void FitRows(int rows);
  void BecomeClaimable();
  void FlyAll();
  void Finish();
  void Close();

  Ref<UIGameReward> covered_;
};

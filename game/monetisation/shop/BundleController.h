#pragma once

#include <vector>

#include "engine/canvas/ScrollRect.h"
#include "engine/canvas/Text.h"
#include "game/monetisation/shop/BundleItem.h"
#include "game/monetisation/shop/BundleSmallItem.h"
#include "game/monetisation/shop/FreeGemItem.h"

// What the shop sells for money, in one row: bundles first, then packs of gems in pairs. At first only a few
// are shown, and one place leads to the rest.
class BundleController : public Component {
 public:
  Ref<BundleItem> bundleItem;
  Ref<FreeGemItem> freeGemItem;
  Ref<BundleSmallItem> bundleItem2, bundleMiniGame;
  Ref<ScrollRect> list;
  Ref<Node> buy2Get1Root;
  Ref<Text> txtBuy2Get1Timer;

  void OnStart() override;
  bool IsMade() const { return !cards_.empty(); }
  void Init(bool hideViewMoreBtn);
  void ShowMore();
  void ScrollToIapItem();
  void HideAll(Action<> onHide);
  void UpdateBuy2Get1Ui(int timeRemaining);

  FIELDS(BundleController, bundleItem, freeGemItem, bundleItem2, bundleMiniGame, list, buy2Get1Root,
         txtBuy2Get1Timer)

 private:
  static constexpr int kFreeGems = 5;  // the row that stands for the free gems

  void MakeBundles(bool isWhole);
  void MakePairs();
  void Add(ShopCard& card, bool isShown);
  void ScrollToStart();

  std::vector<Ref<ShopCard>> cards_;
  std::vector<Ref<BundleSmallItem>> pairs_;
  int countBundleItem_ = 0;  // shown so far
};

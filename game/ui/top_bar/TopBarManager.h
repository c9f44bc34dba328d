#pragma once

#include <vector>

#include "engine/object/Singleton.h"
#include "game/ui/top_bar/TopBarConfig.h"
#include "game/ui/top_bar/TopBarController.h"

// Decides what the one top bar shows. A screen pushes a configuration, mostly by one of the presets, and
// UpdateTopBarConfig brings back the one below. ShowsTopBar does both in a popup's place.
class TopBarManager : public SingletonPersistent<TopBarManager> {
 public:
  static inline Node* (*levelBar)() = []() -> Node* { return nullptr; };  // none outside of a level
  static inline bool (*hasVideo)() = [] { return false; };                // that pays

  Ref<TopBarController> topBarController;
  bool isInited = false;
  std::vector<TopBarConfig> topBarConfigs;  // the last one is in force

  void OnStart() override { Init(); }
  void Init();

  void ShowTopBarCustom(const TopBarConfig& config, bool addToList);
  void UpdateTopBarConfig();
  void HideTopBar();
  void ShowTopBar();
  void ResetDefault();
  void ClearTopBarConfig() { topBarConfigs.clear(); }

  void ShowTouchBlock();
  void HideTouchBlock();
  // The add-coin button comes with a rewarded advert, if there is one to be seen.
  void CheckShowAdsTopbar();

  void ShowTopBarHeart(bool showAddBtn);
  void ShowTopBarGemHeart();
  void ShowTopBarFull(bool showAddBtn, int regionId, bool updateText, bool showGoldLoyalty = false);
  void ShowTopBarMiniGame(bool showAddBtn, int hotelId, bool updateText);
  void ShowTopBarGemBoost(bool showAddBtn);
  void ShowTopBarSpinSilver();
  void ShowTopBarSpinGold();
  void ShowTopBarFashion(bool showAddBtn);
  void ShowTopBarDeco();
  void ShowTopBarSilverLoyalty();
  void ShowTopBarGoldLoyalty();
  void ShowTopBarCoinGem(bool showAddBtn, int regionId);
  void ShowTopBarGem(bool showAddBtn);
  void ShowTopBarShop();
  void ShowTopBarCoin(int regionId);
  void ShowTopBarCoinStar(int regionId);
  void ShowTopBarFullWithRuby(bool showAddBtn, int regionId, bool updateText);
  void ShowTopBarEventOcean(bool showAddBtn, bool updateText);
  void ShowTopBarOceanIap(bool showAddBtn, bool updateText, bool showTopbarGoldLoyalty);
};

/*
 * Pairs a list of step rows with a single watch button, and keeps the state that decides when the
 * player may tap again.
 */
#pragma once

#include <vector>

#include "engine/canvas/Button.h"
#include "engine/canvas/ScrollRect.h"
#include "engine/object/Singleton.h"
#include "game/monetisation/adverts/WatchAdsItem.h"
#include "game/ui/popups/UIConstants.h"
#include "game/ui/popups/UIPopup.h"

// The ladder of videos: each one watched today pays its step, and after the last step a surprise.
class UIWatchAds : public SingletonOnce<UIWatchAds, UIPopup> {
 public:
  static constexpr const char* Path = UIConstants::UIWatchAds;

  Ref<ScrollRect> scroll;
  // The pattern for the rows: Init switches it off and clones it.
  Ref<WatchAdsItem> itemNormal;
  Ref<Button> btnWatch;
  // Of the two groups UpdateUi shows one at a time, by whether a pause is running.
  Ref<Node> blocker, groupAvailable, groupCooldown;
  Ref<Text> txtCooldown, txtReset;

  void InitEvents() override { btnWatch->AddListener({this, &UIWatchAds::OnClickBtnWatchAds}); }
  void OnShow() override;

  FIELDS(UIWatchAds, scroll, itemNormal, btnWatch, blocker, groupAvailable, groupCooldown, txtCooldown,
         txtReset)

 private:
  void Init();
  void CheckWatchAdsWhenOpen();
  void ShowProgress();
  void UpdateUi();
  void OnClickBtnWatchAds();
  void Release();
  void OnWatched();
  void PlayStep(int step, const std::vector<GameRewardItem>& rewards);
  void ShowReward(WatchAdsItem& item, const std::vector<GameRewardItem>& rewards);

  // Row i shows step i + 1; Init adds one row beyond the configured steps.
  std::vector<Ref<WatchAdsItem>> listWatchAdsItem_;
  // True from PlayStep until ShowReward; Release and UpdateUi leave blocker and rows alone
  // meanwhile.
  bool isPlayAnimation_ = false;
  // The delayed Release of the current request.
  Tween release_;
};

/*
 * Declares the popup for a repeated win, which shares its course with UIGameWin through WinPopup
 * but is no singleton and keeps event scores instead of coins.
 */
#pragma once

#include "engine/canvas/Image.h"
#include "game/level_screens/results/WinPopup.h"
#include "game/ui/popups/UIConstants.h"
#include "game/ui/widgets/MoveLine.h"

// A won level that had been won before: no coins, but points for the events that run.
class UIGameWinReplay : public WinPopup {
 public:
  static constexpr const char* Path = UIConstants::UIGameWinReplay;

  Ref<Text> txtScoreEventHt, txtScoreTopbarEventReplay, txtScoreReplay;
  Ref<Node> iconEventHt, replayIconEvent, topbarScoreReplay;
  Ref<Image> imgIconHt;
  Ref<MoveLine> objFlyEventReplay;

  bool hasEventReplay = false;
  // The score before this win and the points it brings, 1 or 2 with the advert. Both are filled
  // only while the replay event runs.
  int scoreEventReplayStart = 0, scoreAddEventReplay = 0;

  void OnEnable() override;
  void OnShow() override;
  void InitUI() override;
  void OnClickBtnGreat() override;
  void OnClickBtnWatchAd() override;

  FIELDS(UIGameWinReplay, txtScoreEventHt, txtScoreTopbarEventReplay, txtScoreReplay, iconEventHt,
         replayIconEvent, topbarScoreReplay, imgIconHt, objFlyEventReplay)

 protected:
  void ShowScore() override;

 private:
  Routine AddSecondPoint();
};

/*
 * Declares the panel that ChapterController fills through Init and that quest rows refresh through
 * InitUI.
 */
#pragma once

#include "engine/canvas/Button.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/Text.h"
#include "game/data/tables/TableChapter.h"
#include "game/ui/rewards/GameRewardArrow.h"

// How far a chapter is done, and its reward.
class ChapterProgress : public Component {
 public:
  Ref<Image> imgProgress;
  Ref<Text> txtScore;
  Ref<Node> bar;  // what holds these two
  Ref<Node> txtRewardTip, txtRewardTipUnlock;
  Ref<Node> imgLock, imgTicker;
  Ref<Button> btnClaim;
  Ref<Node> btnComplete;
  Ref<GameRewardArrow> rewardArrow;
  // A copy taken by Init; InitUI and the claim both read it, so Init has to come first.
  ChapterData chapterData;

  void OnStart() override { btnClaim->AddListener({this, &ChapterProgress::OnClickBtnClaim}); }
  void Init(const ChapterData& chapter);
  void InitUI();

  FIELDS(ChapterProgress, imgProgress, txtScore, bar, txtRewardTip, txtRewardTipUnlock, imgLock, imgTicker,
         btnClaim, btnComplete, rewardArrow)

 private:
  void OnClickBtnClaim();
};

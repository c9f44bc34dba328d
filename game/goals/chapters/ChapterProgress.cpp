/*
 * Shows a chapter as finished, current or still ahead, and pays its reward. Init stores the
 * chapter and draws the reward once; InitUI redraws the rest from ChapterManager and is also
 * called by the rows after a quest is claimed.
 */
#include "game/goals/chapters/ChapterProgress.h"

#include "game/goals/chapters/ChapterManager.h"
#include "game/ui/resources/AudioManager.h"
#include "game/ui/rewards/EffectUtil.h"
#include "game/ui/rewards/Rewards.h"

COMPONENT(ChapterProgress);

void ChapterProgress::Init(const ChapterData& chapter) {
  chapterData = chapter;
  rewardArrow->SetUIData(chapter.reward_chapter, false);
  InitUI();
}

void ChapterProgress::InitUI() {
  // When neither isOver nor isAhead holds, the chapter is the current one, and canClaim can be
  // true only then.
  bool isOver = ChapterManager::GetLastClaimedChapterId() >= chapterData.chapter_id,
       isAhead = !isOver && chapterData.chapter_id != ChapterManager::GetCurrentChapterId(),
       canClaim = ChapterManager::CanClaimChapter(chapterData);
  btnClaim->node().SetActive(canClaim);
  btnComplete->SetActive(isOver);
  imgTicker->SetActive(isOver);
  txtScore->node().SetActive(!isOver);
  bar->SetActive(!isAhead);
  imgLock->SetActive(isAhead);
  // Shown just while the current chapter still has quests to claim.
  txtRewardTip->SetActive(!isOver && !isAhead && !canClaim);
  txtRewardTipUnlock->SetActive(isAhead);
  int completed = ChapterManager::CountCompleted(chapterData),
      all = static_cast<int>(chapterData.list_quest.size());
  // A chapter without quests shows a full bar instead of dividing by zero.
  imgProgress->SetFill(all ? static_cast<float>(completed) / static_cast<float>(all) : 1);
  txtScore->SetText(std::to_string(completed) + "/" + std::to_string(all));
}

void ChapterProgress::OnClickBtnClaim() {
  // Checks again on the tap, so a second one pays nothing.
  if (!ChapterManager::ClaimChapter(chapterData)) return;
  AudioManager::Instance().PlayAudio(AudioConstant::Open_Gift);
  InitUI();
  for (const GameRewardItem& reward : chapterData.reward_chapter)
    EffectUtil::CreatOneItemReward(reward, &node(), &rewardArrow->node(), &Rewards::TellBalances);
}

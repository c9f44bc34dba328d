/*
 * Fills one row of the list from its table data and the saved step and score, and passes its
 * buttons on to AchievementManager. Init can be run again on the same item, so it sets the state
 * of each group and button instead of relying on what was there before. After a successful claim
 * the item fills itself anew and shows the next step at once.
 */
#include "game/goals/achievements/AchievementItem.h"

#include <algorithm>

#include "game/core/text/I18nExtension.h"
#include "game/data/DataAchievement.h"
#include "game/data/DataManager.h"
#include "game/goals/achievements/AchievementManager.h"
#include "game/goals/chapters/ChapterManager.h"
#include "game/ui/UIUtils.h"
#include "game/ui/resources/AudioManager.h"
#include "game/ui/rewards/EffectUtil.h"

COMPONENT(AchievementItem);

// Limited to the number of goals, since the result is compared with that number and used as an
// index: 5 saved steps on a row of 3 goals give 3, which counts as finished.
static int ClaimedSteps(const AchievementData& row) {
  return std::min(DataManager::Get().achievement.GetModel(row.id).cls, static_cast<int>(row.goals.size()));
}

void AchievementItem::OnStart() {
  btnClaim->AddListener({this, &AchievementItem::OnClickBtnClaim});
  btnGo->AddListener({this, [this] { AchievementManager::Go(currentData); }});
  btnGoDis->AddListener({this, [this] { AchievementManager::TellWhyLocked(currentData); }});
}

void AchievementItem::Init(const AchievementData& data) {
  currentData = data;
  int step = ClaimedSteps(data), steps = static_cast<int>(data.goals.size());
  bool isFinished = step == steps, canClaim = AchievementManager::CanClaim(data),
       isOpen = AchievementManager::CheckAchiItemUnlock(data);
  for (int i = 0; i < static_cast<int>(listStar.size()); ++i) {
    Node* place = listStar[static_cast<size_t>(i)].Get();
    place->SetActive(i < steps);
    place->Find("star")->SetActive(i < step);
  }
  imgTrophy->SetSprite(iconTrophies[std::min(static_cast<size_t>(step), iconTrophies.size() - 1)]);
  ShowTexts(step);

  groupCompleted->SetActive(isFinished);
  groupProcess->SetActive(!isFinished);
  groupReward->SetActive(!isFinished);
  // At most one of the three buttons is shown: claim if the step is reached, otherwise go or its
  // locked twin. A finished row shows none, because its target is 0 and CanClaim refuses that.
  btnClaim->node().SetActive(canClaim);
  btnGo->node().SetActive(!isFinished && !canClaim && isOpen);
  btnGoDis->node().SetActive(!isFinished && !canClaim && !isOpen);
  // Past the last step there is no reward at this index, and the target of 0 would become the
  // divisor of the progress bar.
  if (isFinished) return;
  int score = AchievementManager::GetShownScore(data), target = AchievementManager::GetTarget(data);
  imgProcess->SetFill(static_cast<float>(score) / static_cast<float>(target));
  txtScore->SetText(std::to_string(std::min(score, target)) + "/" + std::to_string(target));
  const GameRewardItem& reward = data.rewards[static_cast<size_t>(step)];
  imgReward->SetSprite(reward.GetIconName());
  txtReward->SetText(std::to_string(reward.number));
}

void AchievementItem::ShowTexts(int step) {
  const std::string& prefix = currentData.prefix_multi;
  std::string id = std::to_string(currentData.id);
  std::string restaurant =
      currentData.restId == -1
          ? ""
          : I18nExtension::GetTextI18n(prefix + "rest" + std::to_string(currentData.restId));
  int last = static_cast<int>(currentData.goals.size()) - 1;
  // The last step of an upgrade row asks for fully upgraded items, so a word takes the place of
  // the level number.
  bool isToTheTop = currentData.type == AchievementType::CountUpgrade && step >= last;
  std::string goal = isToTheTop
                         ? I18nExtension::GetTextI18n("Achievement/max")
                         : std::to_string(currentData.goals[static_cast<size_t>(std::min(step, last))]);
  I18nExtension::SetTextI18n(txtTitle.Get(), "Achievement/" + prefix + "title_achi" + id,
                             {{"REST_NAME", restaurant}});
  I18nExtension::SetTextI18n(
      txtContent.Get(), "Achievement/" + prefix + "content_achi" + id,
      {{"REST_NAME", restaurant}, {"GOAL", goal}, {"ITEMS", std::to_string(currentData.maxItemUpgrade)}});
}

void AchievementItem::OnClickBtnClaim() {
  // Read before Claim, which moves the saved step on: whoever claims step 1 must see rewards[1]
  // fly, while Init below already shows step 2.
  int step = ClaimedSteps(currentData);
  AchievementData claimed = currentData;
  if (!AchievementManager::Claim(claimed)) return;
  AudioManager::Instance().PlayAudio(AudioConstant::Open_Gift);
  EffectUtil::CreatOneItemReward(claimed.rewards[static_cast<size_t>(step)], &node(), &txtReward->node());
  Init(claimed);
  ChapterManager::CountAchievementComplete(step);
}

/*
 * Fills a bar towards the next gift and hands the gift over once enough levels are bought. Init
 * and the update event both lead to SetupUi, which reads the saved claim index and the bought
 * count again, then fills the bar at once or by animation. Either way ends in CheckGiftBox, which
 * may send the box flying and open it. Claiming the reward runs SetupUi again, so several marks
 * that were passed together are paid out one after another. Touches on the screen stay blocked
 * from SetupUi until CheckGiftBox.
 */
#include "game/progression/upgrades/UpgradeProgressController.h"

#include "game/core/EventManager.h"
#include "game/core/device/TrackEventName.h"
#include "game/data/DataManager.h"
#include "game/data/DataMap.h"
#include "game/progression/upgrades/UpgradeController.h"
#include "game/progression/upgrades/UpgradeUtils.h"
#include "game/ui/UIUtils.h"
#include "game/ui/rewards/UIRewardBoxData.h"

COMPONENT(UpgradeProgressController);

static constexpr const char* kClaimIndex = "upgr_claim_idx";

void UpgradeProgressController::OnStart() {
  btnGiftBox->AddListener({this, &UpgradeProgressController::OnClickBtnGiftBox});
  EventManager::Subscribe(this, &UpgradeProgressController::UpdateUpgradeProgress);
}

void UpgradeProgressController::Init(std::vector<UpgradeProgressData> data, int restId) {
  // Without marks the bar is hidden and the old data is left alone.
  node().SetActive(!data.empty());
  if (data.empty()) return;
  progressDatas = std::move(data);
  mapId = restId;
  SetupUi(false);
}

void UpgradeProgressController::SetupUi(bool isAnimated) {
  if (progressDatas.empty()) return;
  // The saved index counts the gifts given, so it equals the number of marks once all are gone.
  currentClaimIndex = DataManager::Get().GetDataMap(mapId).GetInt(kClaimIndex);
  currentUpgradedCount = UpgradeUtils::GetUpgradedCount(mapId);
  bool isDone = currentClaimIndex >= static_cast<int>(progressDatas.size());
  // After the last gift the last mark stays current, so there is still a score to show.
  currentData = isDone ? progressDatas.back() : progressDatas[currentClaimIndex];
  imgDone->node().SetActive(isDone);
  btnGiftBox->SetEnabled(!isDone);
  // A fill that is still running would keep moving the bar towards the old amount.
  filling_.Kill();
  if (isDone) {
    imgProgress->SetFill(1);
    return ShowCount(currentData.score);
  }
  // Each path below must reach CheckGiftBox, which lifts this block again.
  if (UpgradeController* screen = UpgradeController::Instance()) screen->ShowBlockTouch();
  // The max keeps a score of 0 from dividing by zero. 5 levels of 20 fill a quarter.
  float amount =
      static_cast<float>(currentUpgradedCount) / static_cast<float>(std::max(currentData.score, 1));
  if (isAnimated) return Animate(amount);
  ShowCount(currentUpgradedCount);
  imgProgress->SetFill(amount);
  CheckGiftBox();
}

void UpgradeProgressController::ShowCount(int count) {
  txtProgress->SetText(std::to_string(count) + "/" + std::to_string(currentData.score));
}

void UpgradeProgressController::Animate(float amount) {
  // The text starts one below the new count, as an update stands for one bought level.
  UIUtils::CountIntValue(currentUpgradedCount - 1, currentUpgradedCount, 0.5f,
                         {this, &UpgradeProgressController::ShowCount});
  // The count may have passed the mark: 12 of 10 would be 1.2, so the fill stops at 1.
  filling_ = Tween::Fill(imgProgress.Get(), std::min(amount, 1.f), 0.5f)
                 .UseRealTime()
                 .OnComplete({this, &UpgradeProgressController::CheckGiftBox});
  for (Node* part : {&imgArrow->node(), &txtProgress->node()})
    Sequence(this)
        .Append(Tween::Scale(part, 1.2f, 0.25f).SetEase(Ease::OutBack))
        .Append(Tween::Scale(part, 1, 0.25f))
        .AsTween()
        .UseRealTime();
}

void UpgradeProgressController::CheckGiftBox() {
  if (UpgradeController* screen = UpgradeController::Instance()) screen->HideBlockTouch();
  // isGiving_ keeps a second update during the flight from sending the same gift twice.
  if (currentUpgradedCount < currentData.score || isGiving_) return;
  isGiving_ = true;
  // A delivery that arrives meanwhile waits until the gift is taken.
  if (UpgradeController* screen = UpgradeController::Instance()) {
    screen->SetDontShowClaimPopup();
    screen->isGiftFlying = true;  // nothing else is opened below it
    screen->ShowBlockTouch();
  }
  UIUtils::CreatBoxAuto({0.5f, 0.5f, 1}, btnGiftBox->node().WorldPosition(), {0, -1.24f, 1}, 1.5f,
                        {this, &UpgradeProgressController::OpenGift});
}

void UpgradeProgressController::OpenGift() {
  // Once the gift itself is there to be tapped.
  Tween::Delay(this, 0.1f, [] {
    // The screen is looked up again because it may have closed during the delay.
    if (UpgradeController* screen = UpgradeController::Instance()) {
      screen->isGiftFlying = false;
      screen->HideBlockTouch();
    }
  }).UseRealTime();
  UIRewardBoxData box;
  box.rewards = currentData.reward;
  box.restId = -1;
  box.onClaim = {this, [this] {
                   isGiving_ = false;
                   if (UpgradeController* screen = UpgradeController::Instance())
                     screen->ResetDontShowClaimPopup();
                   // isGiving_ is already false here; otherwise CheckGiftBox would turn away a
                   // next gift whose mark is reached too.
                   SetupUi(false);
                 }};
  UIUtils::CreatRewardBox(box, {{"change_type", ToText(TRACK_EVENT_NAME::UPGRADE_PROGRESS_BOX)}}, "REWARD");
  // The index is saved as the box opens, without waiting for the claim; SetupUi reads it back
  // afterwards to move to the next mark.
  DataManager::Get().GetDataMap(mapId).SetInt(kClaimIndex, currentClaimIndex + 1);
}

void UpgradeProgressController::OnClickBtnGiftBox() {
  if (currentData.reward.empty()) return;
  rewardBubble->Toggle(currentData.reward, rewardBubble->node().WorldPosition());
}

/*
 * Draws one step of the ladder from its table row and the day's progress, and animates the moment
 * it is reached. Init sets the resting state; PlayAnimSlider and PlayRotateAnim lead from one such
 * state to the next and then call back, so that the popup can chain them.
 */
#include "game/monetisation/adverts/WatchAdsItem.h"

#include "engine/time/Tween.h"

COMPONENT(WatchAdsItem);

void WatchAdsItem::Init(const WatchAdsData& row, bool isLast, int index, int progress) {
  // Must come first, because IsOpenEnded reads the stored row.
  data = row;
  progressRoot->SetActive(!isLast);
  // The bar leads to the following step, so it is full once that one is watched: at progress 3,
  // rows 0 and 1 are full and row 2 is empty.
  imgProgress->SetFill(index + 1 < progress ? 1 : 0);
  txtLabel->SetText(row.progress_number.empty() ? std::to_string(row.id) : row.progress_number);
  rewardItem->node().SetActive(!row.reward.empty());
  surprise->SetActive(IsOpenEnded());
  if (!row.reward.empty()) {
    rewardItem->SetData(row.reward.front());
    rewardItem->SetText(row.reward.front());
  }
  bool isCompleted = index < progress;
  completeObject->SetActive(isCompleted && !IsOpenEnded());
  star->SetSprite(isCompleted ? "star" : "star_off");
  // The next step to watch is lit; the open-ended one stays lit after it is reached, since it can
  // be watched again.
  SetHighLight(index == progress || (isCompleted && IsOpenEnded()));
}

void WatchAdsItem::SetHighLight(bool active) {
  highLight->SetActive(active);
  background->SetSprite(active ? "row_sun" : "row");
}

void WatchAdsItem::PlayAnimSlider(Action<> onComplete) {
  Tween::Fill(imgProgress.Get(), 1, 1).UseRealTime().OnComplete(std::move(onComplete));
}

void WatchAdsItem::PlayRotateAnim(Action<> onComplete) {
  star->SetSprite("star");
  Node* root = labelRoot.Get();
  Sequence(this)
      .Append(Tween::Scale(root, 1.2f, 0.2f))
      .Append(Tween::Scale(root, 1, 0.2f))
      .Append(Tween::Rotate(root, {0, 0, 20}, time1))
      .Append(Tween::Rotate(root, {0, 0, -3}, time2))
      .Append(Tween::Rotate(root, {}, time3))
      .AsTween()
      .UseRealTime()
      .OnComplete({this, [this, onComplete] {
                     // Tick and highlight change after the swing and before the callback, which
                     // may light the next row.
                     completeObject->SetActive(!IsOpenEnded());
                     SetHighLight(IsOpenEnded());
                     onComplete();
                   }});
}

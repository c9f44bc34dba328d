/*
 * Spins a wheel to a slice that the caller has already drawn, then pays and shows the prize.
 * SetPrizes has to come first, because Turn takes the prize from its lists and saves it with the
 * price before the animation starts. When the wheel stops, GivePrize settles that saved turn, and
 * a tap on collect leads to ShowSlices, which readies the wheel again. isTurning_ stays true for
 * that whole stretch, so the screens refuse closing and new turns until the slices return.
 */
#include "game/monetisation/wheels/PrizeWheel.h"

#include <algorithm>
#include <cmath>

#include "game/data/GameUtils.h"
#include "game/ui/resources/AudioManager.h"
#include "game/ui/rewards/Rewards.h"

COMPONENT(PrizeWheel);

void PrizeWheel::OnStart() {
  btnCollect->AddListener({this, &PrizeWheel::OnClickBtnCollect});
  rewardBg->SetActive(false);
  light2->SetActive(false);
}

void PrizeWheel::SetPrizes(std::vector<std::vector<GameRewardItem>> prizes) {
  prizes_ = std::move(prizes);
  for (size_t i = 0; i < std::min(prizes_.size(), listRewardUI.size()); ++i)
    listRewardUI[i]->InitData(prizes_[i], static_cast<int>(i));
}

// A bound belongs to its own slice: with bounds 10, 30 and 100, the number 10 gives 0, 11 gives 1
// and 101 gives -1.
int PrizeWheel::IndexOf(const std::vector<int>& bounds, int number) {
  auto found = std::ranges::lower_bound(bounds, number);
  return found == bounds.end() ? -1 : static_cast<int>(found - bounds.begin());
}

// The lamps on the rim change places all the while.
void PrizeWheel::Blink() {
  blinking_ =
      Tween::Delay(this, 0.1f).UseRealTime().SetLoops(-1).OnLoop({this, [this] {
                                                                    // The second line reads the state that the first has
                                                                    // just set: with only light2 lit, light1 goes on and
                                                                    // light2 off.
                                                                    light1->SetActive(light2->activeSelf());
                                                                    light2->SetActive(!light1->activeSelf());
                                                                  }});
}

void PrizeWheel::Turn(int slot, int turns, OwedTurn turn, Action<> onStopped, Action<> onCollected) {
  isTurning_ = true;
  turn.prize = prizes_[static_cast<size_t>(slot)];
  turn.Save();
  onStopped_ = std::move(onStopped);
  onCollected_ = std::move(onCollected);
  float half = AnglePerItem() / 2, from = wheel->Rotation().z;
  // Ends in the middle of the slice: with 8 slices of 45 degrees, slot 2 and 3 turns, this is
  // -1080 - 270 + 22.5 = -1327.5, the same place as 112.5, which is 2 * 45 + 22.5.
  float to = static_cast<float>(-360 * turns) -
             AnglePerItem() * static_cast<float>(static_cast<int>(listRewardUI.size()) - slot) + half;
  Blink();
  AudioManager::Instance().PlayAudio(AudioConstant::Spin_Wheel);
  Tween::Value(this, from, to, seconds,
               [this](float angle) {
                 wheel->SetRotation({0, 0, angle});
               })
      .SetEase(Ease::OutCubic)
      .UseRealTime()
      .OnComplete({this, [this] {
                     Tween::Delay(this, 0.2f, {this, &PrizeWheel::GivePrize}).UseRealTime();
                   }});
}

void PrizeWheel::GivePrize() {
  blinking_.Kill();
  std::vector<GameRewardItem> prize = OwedTurn::Settle();
  // The callback is emptied before it runs, so it is called once for a turn.
  std::exchange(onStopped_, {})();

  for (const auto& slice : listRewardUI) slice->node().SetScale(0.f);
  arrow->SetActive(false);
  rewardBg->SetActive(true);
  txtJackPot->SetActive(prize.size() > 1);
  gameReward->SetUIData(prize, true);
  btnCollect->node().SetActive(true);
  btnCollect->SetInteractable(false);
  AudioManager::Instance().PlayAudio(AudioConstant::Confetti);
  Tween::Delay(this, 0.2f, [] {
    AudioManager::Instance().PlayAudio(AudioConstant::CollectCoinWin);
  }).UseRealTime();
  Tween::Delay(this, 0.5f, [this] { btnCollect->SetInteractable(true); }).UseRealTime();
}

void PrizeWheel::OnClickBtnCollect() {
  btnCollect->node().SetActive(false);
  gameReward->FlyToTopbar();
  Tween::Delay(this, 0.6f, &Rewards::TellBalances).UseRealTime();
  Tween::Delay(this, 1.6f, {this, &PrizeWheel::ShowSlices}).UseRealTime();
}

void PrizeWheel::ShowSlices() {
  isTurning_ = false;
  // The same place, counted from 0, so that the next turn is as long as this one.
  wheel->SetRotation({0, 0, std::fmod(wheel->Rotation().z, 360.f) + 360});
  gameReward->HideAllReward();
  gameReward->ResetRewardUI();
  rewardBg->SetActive(false);
  arrow->SetActive(true);
  for (const auto& slice : listRewardUI) slice->PopIn();
  std::exchange(onCollected_, {})();
}

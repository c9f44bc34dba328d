/*
 * Fits the popup's height to the screen, swaps Play for its greyed twin when the countdown ends,
 * and turns the touch block on and off, if wanted with a timer. CheckTimeEvent starts the
 * countdown, and its end reaches subclasses through OnTimeOver.
 */
#include "game/events/leaderboard/boards/BoardPopup.h"

#include <algorithm>

#include "engine/canvas/Screen.h"
#include "game/server/settings/UIUserProfile.h"

void BoardPopup::OnCreate() {
  UIPopup::OnCreate();
  // Must be read before the first Fit, which overwrites this size; from then on it is the lower
  // limit.
  lowest_ = root->SizeDelta().y;
  Screen::onResize.Add({this, &BoardPopup::Fit});
  Fit();
}

void BoardPopup::Fit() {
  constexpr float kRibbon = 70;  // stands out above
  // With lowest_ 900, tallest 1400 and a node 1300 high this gives min(1400, 1160) = 1160; with
  // tallest 0 it stays 900.
  float height = std::max(lowest_, std::min(tallest, node().Size().y - 2 * kRibbon));
  root->SetSizeDelta({root->SizeDelta().x, height});
}

void BoardPopup::InitEvents() { btnPlay->AddListener({this, &BoardPopup::OnClickBtnPlay}); }

void BoardPopup::CheckTimeEvent(std::function<int()> secondsLeft) {
  btnPlay->node().SetActive(true);
  btnPlayDis->SetActive(false);
  timeLeft->Begin(std::move(secondsLeft), {this, [this] {
                                             timeLeft->txtTime->SetTerm("txt_finish");
                                             btnPlay->node().SetActive(false);
                                             btnPlayDis->SetActive(true);
                                             OnTimeOver();
                                           }});
}

void BoardPopup::CloseWithName() {
  Action<> close(this, [this] { OnHideAnimation(); });
  if (!UIUserProfile::AskForName(close)) close();
}

void BoardPopup::ShowRewardBubble(const Node& gift, const std::vector<GameRewardItem>& rewards) {
  rewardBubble->Toggle(rewards, gift);
}

void BoardPopup::ShowPreventTouch() {
  // A timer left from an earlier block would otherwise lift this one too soon.
  unblock_.Kill();
  preventTouch->SetActive(true);
}
void BoardPopup::ShowPreventTouchAutoHide() {
  ShowPreventTouch();
  unblock_ = Tween::Delay(this, 2, {this, &BoardPopup::HidePreventTouch}).UseRealTime();
}
void BoardPopup::HidePreventTouch() {
  unblock_.Kill();
  preventTouch->SetActive(false);
}

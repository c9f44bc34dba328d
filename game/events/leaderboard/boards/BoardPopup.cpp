#include "game/events/leaderboard/boards/BoardPopup.h"

#include <algorithm>

#include "game/server/settings/UIUserProfile.h"

void BoardPopup::OnCreate() {
  UIPopup::OnCreate();
  constexpr float kRibbon = 70;  // stands out above
  Vec2 size = root->SizeDelta();
  size.y = std::max(size.y, std::min(tallest, node().Size().y - 2 * kRibbon));
  root->SetSizeDelta(size);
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

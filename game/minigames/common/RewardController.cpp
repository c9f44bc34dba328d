/*
 * Turns a score into the milestone reached and shows it as a bar, a moving flag and two gift
 * buttons. SetUpUI derives currentStage afresh from keptStage and the score, so it can fall as
 * well as rise, and the buttons read it when tapped to pick whose rewards the bubble lists.
 */
#include "game/minigames/common/RewardController.h"

#include <algorithm>

#include "game/minigames/common/MiniGameRun.h"
#include "game/ui/resources/AudioManager.h"
#include "game/ui/widgets/Bounce.h"

COMPONENT(RewardController);

static const std::vector<RewardData>& Milestones() { return MiniGameRun::Instance()->Rules().milestones; }
static int Last() { return static_cast<int>(Milestones().size()) - 1; }

void RewardController::OnStart() {
  // At the last milestone the big gift keeps showing that one, so the small gift is held at the
  // one before: with 3 milestones and stage 2 they show 1 and 2.
  btnSmallGift->AddListener(
      {this, [this] { ToggleBubble(*btnSmallGift, std::min(currentStage, Last() - 1)); }});
  btnBigGift->AddListener({this, [this] { ToggleBubble(*btnBigGift, NextStage()); }});
}

int RewardController::NextStage() const { return std::min(currentStage + 1, Last()); }

void RewardController::SetUpUI(int score) {
  if (Milestones().empty()) return;
  int before = currentStage;
  currentStage = keptStage;
  for (int i = keptStage + 1; i <= Last(); ++i)
    if (Milestones()[i].goal_score <= score) currentStage = i;
  int goal = Milestones()[NextStage()].goal_score;
  // Once there is a first gift, it marks the first two fifths of the bar.
  constexpr float kFirstGift = 0.4f;
  // With goals 100 and 300, score 150 is stage 0: done = 0.5 and fill = 0.4 + 0.6 * 0.5 = 0.7.
  // Score 50 is before the first gift, so fill is done itself, 0.5.
  float done = static_cast<float>(score) / static_cast<float>(std::max(1, goal));
  float fill = std::clamp(currentStage < 0 ? done : kFirstGift + (1 - kFirstGift) * done, 0.f, 1.f);
  Tween::KillAllOf(imgProcess.Get());
  Tween::Fill(imgProcess.Get(), fill, 0.3f);
  btnSmallGift->node().SetActive(currentStage >= 0);
  txtCurrentScore->SetText(std::to_string(score));
  txtCurentGoal->SetText(std::to_string(goal));
  const Node& bar = imgProcess->node();
  Vec3 place = flagCurrentScore->LocalPosition();
  Tween::KillAllOf(flagCurrentScore.Get());
  Tween::LocalMove(flagCurrentScore.Get(), {bar.LocalPosition().x + bar.Size().x * (fill - 0.5f), place.y, 0},
                   0.3f);
  // Sound and bounce come with a rise alone; score 0 stays silent, even if the first goal is 0.
  if (currentStage <= before || score == 0) return;
  AudioManager::Instance().PlayAudio(AudioConstant::Open_Small_Gift);
  Bounce(&btnSmallGift->node(), {{1.4f, 0.15f}, {0.9f, 0.12f}, {1, 0.1f}});
}

// Bubbles hang down, and the bar lies at the bottom.
static const Vec3 kAbove{-0.5f, 2.6f, 0};

void RewardController::ToggleBubble(const Button& gift, int milestone) {
  if (milestone >= 0 && milestone <= Last())
    rewardBubble->Toggle(Milestones()[milestone].rewards, gift.node().WorldPosition() + kAbove);
}

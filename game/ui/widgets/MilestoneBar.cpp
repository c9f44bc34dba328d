#include "game/ui/widgets/MilestoneBar.h"

#include <algorithm>

#include "engine/object/World.h"
#include "engine/time/Tween.h"

COMPONENT(MilestoneBar);

float MilestoneBar::PartOf(int score) const {
  return static_cast<float>(score - from_) / static_cast<float>(std::max(1, to_ - from_));
}

void MilestoneBar::Init(int from, int to, const std::vector<int>& milestones,
                        const std::function<void(Node& gift, int index)>& setUp) {
  from_ = from;
  to_ = to;
  for (const auto& gift : gifts_) World::Destroy(gift);
  gifts_.clear();
  float width = imgProcess->node().Size().x, left = imgProcess->node().LocalPosition().x - width / 2;
  for (size_t i = 0; i < milestones.size(); ++i) {
    Node* gift = World::Instantiate(*prefabGift, prefabGift->parent());
    gifts_.push_back(gift);
    gift->SetLocalPosition({left + width * PartOf(milestones[i]), prefabGift->LocalPosition().y, 0});
    gift->SetActive(true);
    setUp(*gift, static_cast<int>(i));
  }
}

void MilestoneBar::ShowScore(int score, float seconds) {
  Tween::Fill(imgProcess.Get(), std::clamp(PartOf(score), 0.f, 1.f), seconds);
}

void MilestoneBar::ShowScore(int before, int score, float seconds) {
  imgProcess->SetFill(std::clamp(PartOf(before), 0.f, 1.f));
  ShowScore(score, seconds);
}

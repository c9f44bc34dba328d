#pragma once

#include <functional>
#include <vector>

#include "engine/canvas/Image.h"

// A bar that fills with points and has a gift at each milestone.
//
//   <MilestoneBar name="progress" size="960 110">
//     <Image name="imgProcess" sprite="bar_sun" size="944 42" fillMethod="horizontal"/>
//     <GiftButton name="prefabGift" size="92 92" active="false">...</GiftButton>
//   </MilestoneBar>
class MilestoneBar : public Component {
 public:
  Ref<Image> imgProcess;
  Ref<Node> prefabGift;  // copied for each milestone

  // The bar begins at `from` and is full at `to`. The gifts made before make way for the new ones.
  void Init(int from, int to, const std::vector<int>& milestones,
            const std::function<void(Node& gift, int index)>& setUp);
  // Grows from where it stood, or from `before`.
  void ShowScore(int score, float seconds = 0.6f);
  void ShowScore(int before, int score, float seconds = 0.6f);

  FIELDS(MilestoneBar, imgProcess, prefabGift)

 private:
  float PartOf(int score) const;

  int from_ = 0, to_ = 1;
  std::vector<Ref<Node>> gifts_;
};

/*
 * Lays out the gifts of one photo along an upright bar and keeps the bar, the count and the ticks
 * in step with the player's progress. Init has to come first, since it sets the photo id and the
 * maximum that Refresh and ShowGift work with. ShowGift opens the reward display, whose claim
 * callback fires GiftBoxClaimed; the boxes listen for it and tick themselves.
 */
#include "game/events/stages/photos/RewardPillar.h"

#include <algorithm>

#include "engine/canvas/Button.h"
#include "engine/object/World.h"
#include "game/core/EventManager.h"
#include "game/data/DataManager.h"
#include "game/data/DataPhotoAlbum.h"
#include "game/data/tables/TablePhotoPuzzle.h"
#include "game/events/stages/photos/PhotoPuzzleManager.h"
#include "game/ui/rewards/Rewards.h"

namespace EventPhotoPuzzle {

COMPONENT(GiftBox);
COMPONENT(RewardPillar);

void GiftBox::OnCreate() {
  Present(GetComponent<Button>()).AddListener({this, &GiftBox::OnClick});
  EventManager::Subscribe(this, &GiftBox::OnClaimed);
}

void GiftBox::Init(const RewardStage& stage, bool isClaimed, RewardBubble* bubble) {
  pointRequired_ = stage.pointRequired;
  rewards_ = stage.rewards;
  bubble_ = bubble;
  txtPoint->SetText(std::to_string(pointRequired_));
  tick->SetActive(isClaimed);
}

void GiftBox::OnClick() { bubble_->Toggle(rewards_, node().WorldPosition() + Vec3{0, -0.5f, 0}); }

void GiftBox::OnClaimed(GiftBoxClaimed claimed) {
  // A box knows itself by its points alone, so the stages of a photo need different numbers.
  if (claimed.score == pointRequired_) tick->SetActive(true);
}

void RewardPillar::Init(const PhotoModel& photo) {
  photoId_ = photo.photoId;
  const auto& stages = photo.rewardStages;
  // The last stage gives the full length, so the stages must come in rising order. The floor of 1
  // keeps the divisions here and in Refresh from meeting zero.
  maxPoint_ = stages.empty() ? 1 : std::max(1, stages.back().pointRequired);
  // lastGift is part of the layout and is used again, so just the copies of an earlier Init are
  // destroyed.
  for (const auto& gift : gifts_)
    if (gift.Get() != lastGift.Get()) World::Destroy(&gift->node());
  gifts_.clear();
  int claimed = DataManager::Get().photo.GetPhotoDataById(photoId_).cls;
  // The bar stands upright: its length is its height.
  float height = imgFill->node().Size().x, bottom = imgFill->node().LocalPosition().y - height / 2;
  for (int i = 0; i < static_cast<int>(stages.size()); ++i) {
    bool isLast = i + 1 == static_cast<int>(stages.size());
    GiftBox* gift = lastGift.Get();
    if (!isLast) {
      const GiftBox& look = i == 0 ? *firstGift : *middleGift;
      gift = World::Instantiate(&const_cast<GiftBox&>(look), look.node().parent());
      // With a height of 400 and a last stage at 20 points, a gift for 5 points stands 100 above
      // the bottom.
      float place =
          bottom + height * static_cast<float>(stages[i].pointRequired) / static_cast<float>(maxPoint_);
      gift->node().SetLocalPosition({look.node().LocalPosition().x, place, 0});
      gift->node().SetActive(true);
    }
    // The saved number counts stages: with 2 claimed, gifts 0 and 1 are ticked.
    gift->Init(stages[i], i < claimed, rewardBubble.Get());
    gifts_.push_back(gift);
  }
  Refresh();
}

void RewardPillar::Refresh() {
  int count = DataManager::Get().photo.GetPhotoDataById(photoId_).rpc;
  txtCount->SetText(std::to_string(count));
  Tween::Fill(imgFill.Get(), std::min(1.f, static_cast<float>(count) / static_cast<float>(maxPoint_)), 0.4f);
}

void RewardPillar::ShowGift(int stage) {
  const PhotoModel* photo = PhotoPuzzleManager::GetPhotoPuzzleModelById(photoId_);
  if (!photo || stage < 0 || stage >= static_cast<int>(gifts_.size())) return;
  const RewardStage& reached = photo->rewardStages[stage];
  Rewards::Show(reached.rewards,
                {.from = gifts_[stage]->node().WorldPosition(),
                 .onClaim = [score = reached.pointRequired] { EventManager::Fire(GiftBoxClaimed{score}); }});
}

}  // namespace EventPhotoPuzzle

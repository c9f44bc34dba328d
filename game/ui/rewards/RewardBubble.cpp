/*
 * Shows a gift's rewards in a bubble that a second tap on the gift closes. Toggle fills it through
 * Init and notes the place in shownAt_. A later press hides it and moves that place to
 * closedByPress_, by which the tap that follows knows its own bubble and leaves it shut. Cells are
 * reused by reward kind.
 */
#include "game/ui/rewards/RewardBubble.h"

#include <algorithm>

#include "engine/draw/Atlas.h"
#include "engine/object/World.h"
#include "game/ui/UIUtils.h"
#include "game/ui/popups/PopupManager.h"
#include "game/ui/resources/CommonResources.h"
#include "game/ui/widgets/Covered.h"

COMPONENT(RewardBubble);
COMPONENT(RewardBubbleItem);

void RewardBubbleItem::SetRewardData(const GameRewardItem& rewardItem) {
  rewardType = rewardItem.type;
  rewardIcon->SetSprite(CommonResources::GetSpriteCommonAtlas(rewardItem.GetIconName()));
  txtNumber->SetText(UIUtils::GetRewardText(rewardItem.number, rewardItem.type));
}

void RewardBubble::OnCreate() { Input::onAnyPress.Add({this, &RewardBubble::OnAnyPress}); }

void RewardBubble::Toggle(const std::vector<GameRewardItem>& rewardItems, Vec3 place) {
  // The places must be exactly equal; an empty closedByPress_ equals none, so the bubble then
  // opens.
  if (closedByPress_ == place) return closedByPress_.reset();
  Init(rewardItems);
  SetAutoHide(2, {});
  SetPosition(place);
  shownAt_ = place;
}

void RewardBubble::Toggle(const std::vector<GameRewardItem>& rewardItems, const Node& gift) {
  constexpr float kGap = 6;
  // Filled and put at the gift first, since the rectangles below are measured from that state.
  Toggle(rewardItems, gift.WorldPosition());
  if (!node().activeSelf()) return;
  const Node& screen = PopupManager::Instance().uiCanvas->node();
  Rect room = screen.LocalRect(), box = Covered(gift, screen), bubble = Covered(*imgBubble, screen);
  float above = box.y + box.h + kGap, below = box.y - kGap - bubble.h;
  // Stays 6 inside the room: if that runs from 0 to 1000, a bubble 300 wide at 800 gets its left
  // edge at 694. It goes below the gift unless it would pass the lower edge.
  Vec2 corner(std::max(room.x + kGap, std::min(bubble.x, room.x + room.w - kGap - bubble.w)),
              below >= room.y ? below : above);
  Vec2 shift = screen.WorldMatrix() * corner - screen.WorldMatrix() * Vec2(bubble.x, bubble.y);
  // shownAt_ keeps the gift's own place, which the next tap is compared with.
  SetPosition(gift.WorldPosition() + Vec3{shift.x, shift.y, 0});
}

// A tap begins with a press: the gift that hears the tap must not open its bubble again.
void RewardBubble::OnAnyPress() {
  closedByPress_.reset();
  if (!shownAt_ || !node().IsActive()) return;
  closedByPress_ = std::exchange(shownAt_, {});
  Hide();
}

void RewardBubble::HideAllItems() {
  for (const auto& cell : listReward)
    if (cell) cell->node().SetActive(false);
}

void RewardBubble::Init(const std::vector<GameRewardItem>& rewardItems) {
  RememberTail();
  if (rewardItems.empty()) return Hide();
  tween.Kill();
  node().SetActive(true);
  HideAllItems();
  bool isAnyShown = false;
  for (const GameRewardItem& reward : rewardItems) {
    if (reward.number <= 0) continue;
    // A cell's kind is the one it last showed, so a kind listed twice ends in one cell with the
    // later amount.
    auto found = std::find_if(listReward.begin(), listReward.end(),
                              [&](const auto& cell) { return cell && cell->rewardType == reward.type; });
    RewardBubbleItem* cell =
        found != listReward.end() ? found->Get() : World::Instantiate(rewardTemplate.Get(), parent.Get());
    if (found == listReward.end()) listReward.push_back(cell);
    cell->SetRewardData(reward);
    cell->node().SetActive(true);
    isAnyShown = true;
  }
  // Comes after the cells are switched on, as the background takes its width from the content.
  if (isAnyShown) FitBackground();
}

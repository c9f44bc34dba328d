/*
 * Plays three kinds of flight for a single reward. SetData places the node at its start, fills in
 * the icon and starts the movement, whose end leads to World::Destroy and the caller's callback.
 * OneItemReward heads for a counter on the top bar and has Arrive in between; the other two just
 * rise.
 */
#include "game/ui/rewards/FlyingRewards.h"

#include "engine/object/World.h"
#include "game/data/GameUtils.h"
#include "game/ui/UIUtils.h"
#include "game/ui/resources/AudioManager.h"
#include "game/ui/resources/CommonResources.h"
#include "game/ui/top_bar/TopBarTarget.h"

COMPONENT(OneItemReward);
COMPONENT(OneItemRewardFly);
COMPONENT(ItemFlySimple);

static void ShowIcon(const Ref<Image>& image, const GameRewardItem& reward) {
  image->SetSprite(CommonResources::GetSpriteCommonAtlas(reward.GetIconName()));
}

void OneItemReward::SetData(const GameRewardItem& reward, Node* startPos, Action<> onEnd) {
  node().SetWorldPosition(startPos->WorldPosition());
  ShowIcon(imgIcon, reward);
  bool hasNoPlaceHere =
      reward.type == RewardType::MINI_GAME_STONE || reward.type == RewardType::GoldLoyaltyCard;
  // The two kinds above borrow the place and the pulse of the hearts.
  TopBarTarget target = TopBarTarget::Of(hasNoPlaceHere ? RewardType::HEART : reward.type);
  AudioManager::Instance().PlayAudio(AudioConstant::Clean_Done);
  // The lambda holds copies of target and onEnd, since the flight ends after SetData has returned.
  moveControl->SetUpMove(target.place, {this, [=, this] { Arrive(target.pulse, onEnd); }});
}

void OneItemReward::Arrive(const Action<>& pulse, const Action<>& onEnd) {
  imgIcon->node().SetActive(false);
  if (flareLine) flareLine->SetActive(false);
  if (flareTopbar) flareTopbar->SetActive(true);
  pulse();
  AudioManager::Instance().PlayAudio(AudioConstant::Open_Small_Gift);
  // The half second lets the flare on the top bar be seen, with the icon already hidden.
  Tween::Delay(this, 0.5f, [=, this] {
    World::Destroy(&node());
    onEnd();
  }).UseRealTime();
}

void OneItemRewardFly::SetData(const GameRewardItem& rewardItem, Node* startPosition, float flyDuration,
                               float flyDistance, Action<> onEnd) {
  node().SetWorldPosition(startPosition->WorldPosition());
  ShowIcon(imgRewardIcon, rewardItem);
  txtRewardAmount->SetText(UIUtils::GetRewardText(rewardItem.number, rewardItem.type));
  AudioManager::Instance().PlayAudio(AudioConstant::Open_Gift);
  // The goal is reckoned from the local height, so the world position has to be set first. The
  // tween is kept for OnDestroy to kill if the node goes early.
  tweenFly_ = Tween::LocalMoveY(&node(), node().LocalPosition().y + flyDistance, flyDuration)
                  .OnComplete({this, [=, this] {
                                 if (flareFx) flareFx->SetActive(false);
                                 World::Destroy(&node());
                                 onEnd();
                               }});
}

void ItemFlySimple::SetData(const GameRewardItem& reward, Node* startPos, Action<> onFinish) {
  SetData(reward, startPos->WorldPosition(), std::move(onFinish));
}

void ItemFlySimple::SetData(const GameRewardItem& reward, Vec3 startPos, Action<> onFinish) {
  node().SetWorldPosition(startPos);
  ShowIcon(imgIcon, reward);
  // For InfiniteLives the number is a length of time, not a count.
  txtReward->SetText(reward.type == RewardType::InfiniteLives
                         ? GameUtils::GetTimeString(reward.number)
                         : UIUtils::GetItemPrefix(reward.type) + std::to_string(reward.number));
  Tween::LocalMoveY(&node(), node().LocalPosition().y + 100, 1).OnComplete({this, [=, this] {
                                                                              onFinish();
                                                                              World::Destroy(&node());
                                                                            }});
}

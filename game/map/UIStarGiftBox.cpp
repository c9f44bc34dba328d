/*
 * Shows how many stars have been gathered towards the restaurant's next gift. Init reads the saved
 * stars but displays the count from before the latest win, and PlayAnimAddStar then flies a star
 * in and counts up to the present. Both work on the same three scores, so Init must have run
 * first, with needPlayAnim still set. Once a new stage is saved, CheckInitNextStage moves the box
 * on to it.
 */
#include "game/map/UIStarGiftBox.h"

#include <algorithm>

#include "game/core/EventManager.h"
#include "game/core/text/I18nExtension.h"
#include "game/data/DataManager.h"
#include "game/data/DataMap.h"
#include "game/data/Whereabouts.h"
#include "game/data/tables/TableGlobal.h"
#include "game/map/StarGiftManager.h"
#include "game/map/UIMap.h"
#include "game/ui/UIUtils.h"
#include "game/ui/resources/AudioManager.h"
#include "game/ui/widgets/Bounce.h"

COMPONENT(UIStartGiftItem);
COMPONENT(UIStarGiftAnim);
COMPONENT(UIStarGiftBox);

void UIStartGiftItem::SetComplete(bool isComplete) {
  doneRoot->SetActive(isComplete);
  button->SetEnabled(!isComplete);
}

// The turn and the flight share timeMove, so the star finishes one full spin as it lands and is
// then hidden.
void UIStarGiftAnim::Play(Vec3 from, Vec3 to) {
  node().SetActive(true);
  node().SetWorldPosition(from);
  AudioManager::Instance().PlayAudio(AudioConstant::Open_Small_Gift);
  Tween::RotateBy(&node(), {0, 0, 360}, move->timeMove);
  move->SetUpMove(to, {this, [this] { node().SetActive(false); }});
}

void UIStarGiftBox::OnStart() {
  btnStageCircle->AddListener({this, &UIStarGiftBox::OnClickStage});
  btnMain->AddListener({this, &UIStarGiftBox::OnClickMain});
  giftItem->button->AddListener({this, &UIStarGiftBox::OnClickGift});
  EventManager::Subscribe(this, &UIStarGiftBox::OnMapChange);
  Init();
}

// Stars of a restaurant that the player leaves are simply there when it is seen again.
void UIStarGiftBox::OnMapChange(OnMapChangeEvent) {
  StarGiftManager::needPlayAnim = false;
  Init();
}

static std::string Share(int score, int goal) { return std::to_string(score) + "/" + std::to_string(goal); }

void UIStarGiftBox::Init() {
  HideStageBubble();
  currentRes_ = GamePlay::Whereabouts::currentRes;
  // Hidden while the feature is locked, and also below when there is no goal.
  if (!StarGiftManager::IsUnLock()) return root->SetActive(false);
  auto goal = StarGiftManager::GetGoal(currentRes_);
  root->SetActive(goal.has_value());
  if (!goal) return;
  DataMap& saved = DataManager::Get().GetDataMap(currentRes_);
  currentStage_ = saved.StarStage();
  // Scores count from the start of this stage. With a goal from 20 to 50, 32 stars saved and 3
  // just won, this gives 12 of 30, shown at first as "9/30" with the bar at 0.3.
  scoreCurrent_ = saved.StarGift() - goal->from;
  // At least 1, because the fill divides by it.
  scoreGoal_ = std::max(1, goal->to - goal->from);
  int isNew = StarGiftManager::needPlayAnim ? TableGlobal::Get().starGiftAdd : 0;
  // Stars just won may reach back into the stage before; the display then starts at 0.
  scoreBefore_ = std::max(0, scoreCurrent_ - isNew);
  txtCurrentStars->SetText(Share(scoreBefore_, scoreGoal_));
  imgProgress->SetFill(static_cast<float>(scoreBefore_) / static_cast<float>(scoreGoal_));
  // Stages are saved from 0 and shown from 1.
  txtStageCircle->SetText(std::to_string(currentStage_ + 1));
  giftItem->SetComplete(false);
  spine->Play(scoreBefore_ > 0 ? "idle" : "none", false);
}

void UIStarGiftBox::CheckInitNextStage() {
  if (DataManager::Get().GetDataMap(currentRes_).StarStage() != currentStage_) Init();
}

void UIStarGiftBox::PlayAnimAddStar(Action<> onFinish) {
  // A hidden box still calls back, so whoever waits for the animation can go on.
  if (!root->IsActive()) return onFinish();
  StartRoutine(AddStar(std::move(onFinish)));
}

Routine UIStarGiftBox::AddStar(Action<> onFinish) {
  // Settled before the first wait, so the animation and the bounce agree.
  bool isFull = scoreCurrent_ >= scoreGoal_;
  spine->Play(isFull ? "active-full" : scoreCurrent_ == 1 ? "active" : "active-coin", false);
  uiStarGiftAnim->Play({0, -1, 0}, spine->node().WorldPosition());
  // The numbers start to move when the star lands.
  co_await Seconds(uiStarGiftAnim->move->timeMove);
  constexpr float kCount = 0.5f;
  AudioManager::Instance().PlayAudio(AudioConstant::Coin_Falling);
  UIUtils::OnPlayCountAnimationV2(scoreBefore_, scoreCurrent_, kCount, txtCurrentStars.Get(),
                                  "/" + std::to_string(scoreGoal_));
  float fill = static_cast<float>(scoreCurrent_) / static_cast<float>(scoreGoal_);
  // Stars beyond the goal still show in the text, as in "32/30", but the bar stops at full.
  Tween::Fill(imgProgress.Get(), std::min(fill, 1.f), kCount);
  co_await Seconds(kCount);
  if (isFull) {
    Bounce(&giftItem->node(), {{1.2f, 0.3f}, {1, 0.2f}});
    // As long as both steps of the bounce together, 0.3 and 0.2.
    co_await Seconds(0.5);
  }
  onFinish();
}

Vec3 UIStarGiftBox::TakeGift() {
  giftItem->SetComplete(true);
  return giftItem->node().WorldPosition();
}

// --- taps

void UIStarGiftBox::OnClickStage() {
  I18nExtension::SetTextI18n(txtStageBubble.Get(), "HeadChefGiftBox/current_stage",
                             {{"STAGE", std::to_string(currentStage_ + 1)}});
  bubbleProgress->SetActive(true);
  tween_ = Tween::Delay(this, 1.5f, {this, &UIStarGiftBox::HideStageBubble}).UseRealTime();
}

void UIStarGiftBox::HideStageBubble() {
  // Otherwise the timer of a bubble closed early would go on and close the next one too soon.
  tween_.Kill();
  bubbleProgress->SetActive(false);
}

void UIStarGiftBox::OnClickMain() {
  int missing = StarGiftManager::GetNextStarToEarnReward(currentRes_);
  HintText* hint =
      UIMap::Instance()->ShowHint(node(), "txt_star_chef_level", {{"VALUE", std::to_string(missing)}}, true);
  // Null when this tap was the one that closed the hint.
  if (!hint) return;
  hint->AutoHide({}, 5);
  Bounce(&hint->node(), {{1.1f, 0.15f}, {1, 0.15f}});
}

void UIStarGiftBox::OnClickGift() {
  auto goal = StarGiftManager::GetGoal(currentRes_);
  if (!goal) return;
  Vec3 gift = giftItem->button->node().WorldPosition();
  rewardBubble->Toggle(StarGiftManager::GetReward(currentRes_, *goal), {gift.x, gift.y - 0.85f, 0});
}

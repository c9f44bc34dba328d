/*
 * Runs the bar at the top of a level: clock, customers left, score against the goal, combo and
 * lists of wanted dishes. GamePlayManager's events drive it while it is enabled, and it asks
 * GamePlayManager to check the result when time or customers run out. ResetTopbar clears the
 * counters and InitData fills the bar from the level; the first also zeroes the goal, so it has to
 * come before the second. OnStartLevel then starts the clock. The timers use real time, so pausing
 * has to stop them one by one or through the GAMEPLAY group.
 */
#include "game/level_screens/hud/UiTopbarGameplay.h"

#include <algorithm>

#include "game/core/AtStart.h"
#include "game/core/EventManager.h"
#include "game/core/device/AudioConstant.h"
#include "game/data/analytics/GameAnalytics.h"
#include "game/data/tables/TableGlobal.h"
#include "game/gameplay/APIManager.h"
#include "game/gameplay/GamePlayManager.h"
#include "game/gameplay/GameSupport.h"
#include "game/gameplay/ResourceManager.h"
#include "game/gameplay/TweenId.h"
#include "game/level_screens/hud/EffectManager.h"
#include "game/level_screens/lessons/TutorialController.h"
#include "game/ui/UIUtils.h"
#include "game/ui/resources/AudioManager.h"
#include "game/ui/resources/CommonResources.h"
#include "game/ui/top_bar/TopBarManager.h"
#include "game/ui/widgets/Bounce.h"

COMPONENT(UiTopbarGameplay);
// Gives TopBarManager a way to ask for this bar's node; the answer is null while there is no bar.
AT_START(TopBarManager::levelBar = []() -> Node* {
  UiTopbarGameplay* bar = UiTopbarGameplay::Instance();
  return bar ? &bar->node() : nullptr;
});

using GamePlay::APIManager;
using GamePlay::GamePlayManager;
using GamePlay::TutorialController;

void UiTopbarGameplay::OnEnable() {
  // Each handler added here needs its counterpart in OnDisable, or it would still be called while
  // the bar is switched off.
  GamePlayManager::onCusChange.Add({this, &UiTopbarGameplay::CountDownCus});
  GamePlayManager::onScoreChange.Add({this, &UiTopbarGameplay::SetUpCurrentScore});
  GamePlayManager::onGamePause.Add({this, &UiTopbarGameplay::OnPause});
  GamePlayManager::onUnPause.Add({this, &UiTopbarGameplay::OnUnPause});
  GamePlayManager::onStartLevel.Add({this, &UiTopbarGameplay::OnStartLevel});
  EventManager::Subscribe(this, &UiTopbarGameplay::OnPressFoods);
  EventManager::Subscribe(this, &UiTopbarGameplay::OnReleaseFoods);
}

void UiTopbarGameplay::OnDisable() {
  GamePlayManager::onCusChange.Remove({this, &UiTopbarGameplay::CountDownCus});
  GamePlayManager::onScoreChange.Remove({this, &UiTopbarGameplay::SetUpCurrentScore});
  GamePlayManager::onGamePause.Remove({this, &UiTopbarGameplay::OnPause});
  GamePlayManager::onUnPause.Remove({this, &UiTopbarGameplay::OnUnPause});
  GamePlayManager::onStartLevel.Remove({this, &UiTopbarGameplay::OnStartLevel});
  EventManager::Unsubscribe(this, &UiTopbarGameplay::OnPressFoods);
  EventManager::Unsubscribe(this, &UiTopbarGameplay::OnReleaseFoods);
}

void UiTopbarGameplay::OnStart() {
  // OnDisable does not remove these listeners, so adding them in OnEnable would double them
  // whenever the bar came back on.
  btnPause->AddListener({this, &UiTopbarGameplay::OnClickBtnPause});
  btnFood1->AddListener({this, &UiTopbarGameplay::OnClickBtnFood1});
  btnFood2->AddListener({this, &UiTopbarGameplay::OnClickBtnFood2});
  maxCombo = TableGlobal::Get().maxCombo;
}

// --- set-up

void UiTopbarGameplay::InitData() {
  // Needs a living GamePlayManager. The score text starts at zero, but countTime and currentScore
  // are left as they are; ResetTopbar clears those.
  currentLevel_ = GamePlayManager::Instance()->currentLevelData;
  goal = APIManager::GetLevelGoal(currentLevel_);
  bool isEndless = GamePlayManager::IsEndless(), isTime = APIManager::IsLevelTime(currentLevel_);
  txtCurrentScore->SetText(isEndless ? "0" : "0/" + std::to_string(goal));
  txtNumCus->node().SetActive(!isTime);
  infiniteCus->SetActive(isTime);
  txtNumCus->SetText(std::to_string(currentLevel_.num_cus));
  txtTime->SetText(GameSupport::GetTimeFormat(currentLevel_.time_limit));
  imgBgTime->SetFill(1);
  ShowGoalLayout();
  iconGoal->SetSprite(GoalPicture(currentLevel_));
  iconTrash->SetActive(APIManager::IsLevelTrash(currentLevel_));
  iconMissOrder->SetActive(APIManager::IsLevelMissOrder(currentLevel_));
  iconBurn->SetActive(APIManager::IsLevelNoBurn(currentLevel_));
  bgCus->SetActive(!isEndless);
  bgTime->SetActive(!isEndless);
  imgProcess->SetFill(isEndless ? 1 : 0);
  // The rule icons have two switches: SetActive above says whether the level has the rule, and the
  // scale hides them until ShowAllIcon. Both must allow an icon for it to be seen.
  HideAllIcon();
  ResetCombo();
  generalData_ = TableGamePlayData::Get().GetData(GamePlayManager::currentRes);
  CheckUsingBoostIcon();
}

SpritePtr UiTopbarGameplay::CoinPicture() {
  return GamePlayManager::currentMode == GamePlay::LevelModeType::Tulip
             ? CommonResources::GetSpriteCommonAtlas("coin_default")
             : CommonResources::LoadIconCoin(GamePlayManager::currentRegion);
}

SpritePtr UiTopbarGameplay::GoalPicture(const LevelData& level) {
  // An endless coin level falls through to the common "coin" picture; other coin levels use the
  // one that depends on mode and region.
  if (APIManager::IsLevelCoin(level) && !GamePlayManager::IsEndless()) return CoinPicture();
  std::string name = APIManager::IsLevelCoin(level) ? "coin" : APIManager::GetIconGoal(level);
  return GamePlay::ResourceManager::Instance().GetSpriteCommon(name);
}

void UiTopbarGameplay::ShowGoalLayout() {
  int foods = APIManager::GetNumFoodType(currentLevel_);
  bgGoal->SetActive(foods == 0);
  bgGoalFood1->SetActive(foods >= 1);
  bgGoalFood2->SetActive(foods >= 2);
  if (foods >= 1) {
    SetFood(*txtScoreFood1, *processFood1, 0, currentLevel_.food_1_num);
    ShowFoods(currentLevel_.food_1_type, *btnFood1, *rootFood1, *rootPanelFood1);
  }
  if (foods >= 2) {
    SetFood(*txtScoreFood2, *processFood2, 0, currentLevel_.food_2_num);
    ShowFoods(currentLevel_.food_2_type, *btnFood2, *rootFood2, *rootPanelFood2);
  }
}

void UiTopbarGameplay::SetFood(Text& text, Image& bar, int score, int wanted) {
  text.SetText(std::to_string(score) + "/" + std::to_string(wanted));
  // A wanted number of 0 counts as 1 here, which avoids dividing by zero.
  bar.SetFill(static_cast<float>(score) / static_cast<float>(std::max(1, wanted)));
}

void UiTopbarGameplay::ShowFoods(const std::vector<std::string>& foods, Button& button, Node& icon,
                                 Node& panel) {
  button.SetEnabled(foods.size() > 1);  // it shows the first by itself
  // InitData can run again for another level, so the dishes of the last one are cleared first.
  icon.DestroyChildren();
  panel.DestroyChildren();
  auto& resources = GamePlay::ResourceManager::Instance();
  for (const std::string& food : foods) {
    const Node* source = resources.LoadFoodObject(food);
    if (!source) continue;
    World::Instantiate(*source, &panel)->SetScale(0.55f);
    // Compares addresses, which works only because the loop takes each name by reference. If the
    // first dish cannot be loaded, the icon stays empty.
    if (&food == &foods.front()) World::Instantiate(*source, &icon)->SetLocalPosition({});
  }
}

void UiTopbarGameplay::ResetTopbar() {
  for (Tween* running : {&tweenFill_, &tweenScore_, &tweenCountTime_, &tCombo_, &tResetCombo_})
    running->Kill();
  CancelWarningTime();
  imgBgTime->SetFill(1);
  imgProcess->SetFill(0);
  countTime = goal = currentScore = 0;
  // The pudding must be ended by hand, because the next line kills the delay that would have ended
  // it.
  GamePlayManager::ResetActivePudding();
  Tween::KillGroup(TWEEN_ID::GAMEPLAY);
  flareGoal->SetActive(false);
  for (Tween& hide : tHideFood_) hide.Kill();
  for (const Ref<Node>& foods : {panelFood1, panelFood2}) foods->SetActive(false);
}

void UiTopbarGameplay::HideAllIcon() {
  iconGoal->node().SetActive(false);
  for (const Ref<Node>& icon : {iconBurn, iconTrash, iconMissOrder}) icon->SetScale(0);
}
void UiTopbarGameplay::ShowAllIcon() {
  iconGoal->node().SetActive(true);
  for (const Ref<Node>& icon : {iconBurn, iconTrash, iconMissOrder}) icon->SetScale(1);
}

// --- the clock

void UiTopbarGameplay::OnStartLevel() {
  // Ticks once a second until it is paused or killed. Killing the old one first keeps a second
  // start from counting twice as fast.
  tweenCountTime_.Kill();
  tweenCountTime_ =
      Tween::Delay(this, 1).UseRealTime().SetLoops(-1).OnLoop({this, &UiTopbarGameplay::CountDownTime});
  CheckUsingBoostIcon();
}

void UiTopbarGameplay::CountDownTime() {
  // The loop goes on ticking here without counting, so the clock resumes by itself once the
  // tutorial lets go.
  if (TutorialController::pauseTopBarTime || GamePlayManager::IsEndless()) return;
  ++countTime;
  imgBgTime->SetFill(1 - static_cast<float>(countTime) /
                             static_cast<float>(std::max(1, currentLevel_.time_limit)));
  int left = GetTimeRemain();
  // With a limit of 60, the tick that makes countTime 50 leaves 10 and is the first to warn; the
  // one that makes it 60 leaves 0 and ends the clock. A result that is already there ends it
  // early.
  if (left >= 1 && !GamePlayManager::hasGameResult) {
    txtTime->SetText(GameSupport::GetTimeFormat(left));
    return left > 10 ? CancelWarningTime() : PlayWarningTime();
  }
  txtTime->SetText("0");
  tweenCountTime_.Pause();
  CancelWarningTime();
  GamePlayManager::FinishCountTime();
  GamePlayManager::Instance()->CheckGameResult();
}

void UiTopbarGameplay::PlayWarningTime() {
  // Runs on every tick of the last ten seconds, so the last bounce is killed before the next
  // begins.
  sequenceWarning_.Kill();
  AudioManager::Instance().PlayAudio(AudioConstant::Count_Down);
  Node* text = &txtTime->node();
  sequenceWarning_ = Bounce(text, {{1.3f, 0.4f}, {1, 0.5f}}).UseRealTime();
}
void UiTopbarGameplay::CancelWarningTime() {
  sequenceWarning_.Kill();
  txtTime->node().SetScale(1);
  AudioManager::Instance().StopSingleAudio(AudioConstant::Count_Down);
}

int UiTopbarGameplay::GetTimeRemain() const { return currentLevel_.time_limit - countTime; }
// Takes the seconds off countTime, which may go below zero: with a limit of 60, 20 counted and 30
// added, it becomes -10 and 70 remain. The clock is not restarted here; if it stopped at zero,
// OnUnPause or OnStartLevel sets it going.
void UiTopbarGameplay::AddTime(int seconds) {
  CancelWarningTime();
  countTime -= seconds;
  txtTime->SetText(GameSupport::GetTimeFormat(GetTimeRemain()));
}

// --- customers and score

int UiTopbarGameplay::GetCusRemain() const {
  return currentLevel_.num_cus - GamePlayManager::dataCount.num_cus;
}

void UiTopbarGameplay::CountDownCus() {
  // Endless and timed levels do not end by the number of customers.
  if (GamePlayManager::IsEndless() || APIManager::IsLevelTime(currentLevel_)) return;
  txtNumCus->SetText(std::to_string(std::max(0, GetCusRemain())));
  if (GetCusRemain() < 1) GamePlayManager::Instance()->CheckGameResult();
}

void UiTopbarGameplay::SetUpCurrentScore(int delta) {
  int foods = APIManager::GetNumFoodType(currentLevel_);
  // Levels that want dishes read their totals from dataCount and ignore delta.
  if (foods >= 1) {
    SetFood(*txtScoreFood1, *processFood1, GamePlayManager::dataCount.food_1, currentLevel_.food_1_num);
    if (foods >= 2)
      SetFood(*txtScoreFood2, *processFood2, GamePlayManager::dataCount.food_2, currentLevel_.food_2_num);
    return;
  }
  std::string suffix = GamePlayManager::IsEndless() ? "" : "/" + std::to_string(goal);
  tweenScore_.Kill();
  tweenScore_ = UIUtils::OnPlayCountAnimationV2(currentScore, currentScore + delta, 0.3f,
                                                txtCurrentScore.Get(), suffix);
  // Raised at once, while the text is still counting up. A score that comes in mid-animation then
  // starts from the true sum: 10 and then 5 within 0.3 seconds still end at 15.
  currentScore += delta;
  tweenFill_.Kill();
  tweenFill_ =
      Tween::Fill(imgProcess.Get(),
                  std::min(1.f, static_cast<float>(currentScore) / static_cast<float>(std::max(1, goal))),
                  0.6f)
          .UseRealTime();
}

void UiTopbarGameplay::ZoomIconTopbar() {
  tweenZoom_.Kill();
  Node* icon = &iconGoal->node();
  tweenZoom_ = Bounce(icon).UseRealTime();
  // Off and on again, so that a flare that is already showing starts over.
  flareGoal->SetActive(false);
  flareGoal->SetActive(true);
}

// --- combos

void UiTopbarGameplay::CheckCombo(Vec3 place) {
  // A serve within the 0.4 seconds after a full combo begins a new one. The waiting reset is
  // killed first, or it would wipe out the new count: with maxCombo 5, x5 is followed by x1.
  if (currentCombo >= maxCombo) {
    tResetCombo_.Kill();
    ResetCombo();
  }
  ++currentCombo;
  bgCombo->SetActive(true);
  txtNumCombo->SetText("x" + std::to_string(currentCombo));
  AudioManager::Instance().PlayServed(currentCombo);
  AddCoinCombo();
  if (currentCombo > 2 && EffectManager::Instance())
    EffectManager::Instance()->CreatAnimCombo(currentCombo, place);
  // The old countdown must go, since its end would reset the combo that has just grown.
  tCombo_.Kill();
  imgComboTime->SetFill(1);
  // A full combo does not count down; it stays in view for 0.4 seconds and is then cleared.
  if (currentCombo >= maxCombo) {
    tResetCombo_ = Tween::Delay(this, 0.4f, {this, &UiTopbarGameplay::ResetCombo}).UseRealTime();
    return;
  }
  float seconds =
      static_cast<float>(GamePlayManager::boostData.freezeCombo ? TableGlobal::Get().timeComboFreeze
                                                                : TableGlobal::Get().timeCombo);
  tCombo_ = Tween::Fill(imgComboTime.Get(), 0, seconds)
                .SetEase(Ease::Linear)
                .UseRealTime()
                .OnComplete({this, &UiTopbarGameplay::ResetCombo});
  // Made all the same but held, so that OnUnPause can set it going later.
  if (TutorialController::pauseTimeCombo) tCombo_.Pause();
}

void UiTopbarGameplay::AddCoinCombo() {
  auto& count = GamePlayManager::dataCount;
  int coins = 0;
  // Only steps 3, 4 and 5 pay. Longer combos still count up but bring no further coins.
  switch (currentCombo) {
    case 3:
      coins = generalData_.combo3, ++count.combo_x3;
      break;
    case 4:
      coins = generalData_.combo4, ++count.combo_x4;
      break;
    case 5:
      coins = generalData_.combo5, ++count.combo_x5;
      break;
    default:
      return;
  }
  AudioManager::Instance().PlayAudio("combo" + std::to_string(currentCombo));
  if (coins <= 0) return;
  // The tally takes the doubled amount, while AddCoin is handed the plain one: a combo3 of 5 with
  // doubleIncome adds 10 here and passes 5. Keep this in mind when changing either.
  count.gold_combo += GamePlayManager::boostData.doubleIncome ? 2 * coins : coins;
  GamePlayManager::Instance()->AddCoin(coins);
}

void UiTopbarGameplay::ResetCombo() {
  imgComboTime->SetFill(0);
  currentCombo = 0;
  txtNumCombo->SetText("");
  bgCombo->SetActive(false);
  // Chosen at each reset, so the next combo begins with the picture that fits the booster.
  imgComboTime->SetSprite(GamePlayManager::boostData.freezeCombo ? sprComboFreeze : sprComboNormal);
}

// --- pause and boosters

void UiTopbarGameplay::OnPause() {
  tweenCountTime_.Pause();
  tCombo_.Pause();
  Tween::PauseGroup(TWEEN_ID::GAMEPLAY);
}

void UiTopbarGameplay::OnUnPause() {
  // While a pudding is active the clock stays stopped; the end of the freeze calls this method
  // again to start it.
  if (!GamePlayManager::isPuddingActive) tweenCountTime_.Play();
  // For example, a 5 second tween with a timeComboFreeze of 10 gets speed 0.5. One made at 10 gets
  // 1, so later unpauses do not slow it again.
  if (GamePlayManager::boostData.freezeCombo) {
    // One that began without the booster is stretched to last as long as with it.
    tCombo_.SetSpeed(tCombo_.Duration() / static_cast<float>(TableGlobal::Get().timeComboFreeze));
    imgComboTime->SetSprite(sprComboFreeze);
  }
  tCombo_.Play();
  CheckUsingBoostIcon();
  Tween::PlayGroup(TWEEN_ID::GAMEPLAY);
}

void UiTopbarGameplay::UsingPudding() {
  tweenCountTime_.Pause();
  // Also kills a freeze that is still running, so a second pudding starts the full time over
  // instead of ending at the first one's time.
  Tween::KillGroup(TWEEN_ID::GAMEPLAY);
  GamePlayManager::SetActivePudding();
  Tween freeze = Tween::Delay(this, static_cast<float>(TableGlobal::Get().pauseTimePudding),
                              [this] {
                                // Must come before OnUnPause, which leaves the clock stopped while
                                // isPuddingActive is set.
                                GamePlayManager::ResetActivePudding();
                                OnUnPause();
                                GamePlayManager::Instance()->UsingPuddingTimeOver();
                              })
                     .UseRealTime()
                     .SetGroup(TWEEN_ID::GAMEPLAY);
  if (TutorialController::pauseTopBarTime) freeze.Pause();
}

void UiTopbarGameplay::CheckUsingBoostIcon() {
  const auto& boosts = GamePlayManager::boostData;
  iconInstantServe->SetActive(boosts.instantServe);
  iconNoBurn->SetActive(boosts.noBurnt);
  iconBoostCombo->SetActive(boosts.freezeCombo);
  iconBoostX2->SetActive(boosts.doubleIncome);
  iconFastCook->SetActive(boosts.instantCook);
}

void UiTopbarGameplay::OnClickBtnPause() {
  if (GamePlayManager::isPreventTouch) return;
  GamePlayManager::Instance()->PauseGame(true);
  GameAnalytics::TrackEventGamePlayOld("ClickPauseBtn");
}

// --- the lists of wanted dishes

void UiTopbarGameplay::HideFoodLater(int which) {
  // Starts the 3 seconds over. The index is 0 for the first list and 1 for the second.
  tHideFood_[which].Kill();
  tHideFood_[which] = Tween::Delay(this, 3, [this, which] {
                        (which ? panelFood2 : panelFood1)->SetActive(false);
                      }).UseRealTime();
}

void UiTopbarGameplay::ToggleFood(int which) {
  Node &panel = which ? *panelFood2 : *panelFood1, &other = which ? *panelFood1 : *panelFood2;
  // A living timer stands for an open list. Tapping that list's button closes it, and opening one
  // closes the other, so the two do not show together by way of the buttons.
  if (tHideFood_[which].IsAlive()) {
    panel.SetActive(false);
    return tHideFood_[which].Kill();
  }
  if (tHideFood_[1 - which].IsAlive()) {
    other.SetActive(false);
    tHideFood_[1 - which].Kill();
  }
  panel.SetActive(true);
  HideFoodLater(which);
}

void UiTopbarGameplay::OnPressFoods(GamePlay::ClickFoodBubbleTopBarEvent) {
  // Stops the countdown, so the list stays open while a dish is held; OnReleaseFoods gives it a
  // fresh 3 seconds.
  for (Tween& hide : tHideFood_)
    if (hide.IsAlive()) return hide.Kill();
}
void UiTopbarGameplay::OnReleaseFoods(GamePlay::UnclickFoodBubbleTopBarEvent event) {
  // The event numbers the lists 1 and 2, the timers 0 and 1; other ids are ignored.
  if (event.foodBubbleId == 1 || event.foodBubbleId == 2) HideFoodLater(event.foodBubbleId - 1);
}

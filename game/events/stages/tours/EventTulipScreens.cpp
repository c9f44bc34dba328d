/*
 * Leads the player from the map into a tulip level through the map's button, the event popup and
 * the goal popup. SetupUI reads the saved place and plays one of three scenes: progress, a fall
 * left in levelReset, or a finished stage, which CompleteStage claims before setting up the next.
 * Play goes through OpenNext to the goal popup, which either restarts from within a level or loads
 * the restaurant first when coming from the map. Leaving the goal popup from within a level sets
 * playTulip, so that the map shows the event again.
 */
#include "game/events/stages/tours/EventTulipScreens.h"

#include <algorithm>

#include "game/core/EventManager.h"
#include "game/core/events/LevelEvents.h"
#include "game/data/analytics/GameAnalytics.h"
#include "game/data/tables/TableStageEvents.h"
#include "game/events/stages/tours/EventTulipAPIManager.h"
#include "game/events/stages/tours/TourLevel.h"
#include "game/gameplay/APIManager.h"
#include "game/gameplay/GamePlayDataManager.h"
#include "game/gameplay/GamePlayManager.h"
#include "game/gameplay/ResourceManager.h"
#include "game/level_screens/hud/UiTopbarGameplay.h"
#include "game/level_screens/results/LevelResult.h"
#include "game/level_screens/start/LevelCharge.h"
#include "game/map/Travel.h"
#include "game/ui/UIUtils.h"
#include "game/ui/popups/Popups.h"
#include "game/ui/resources/AudioManager.h"
#include "game/ui/rewards/Rewards.h"
#include "game/ui/top_bar/ShowsTopBar.h"

namespace EventTulip {

COMPONENT(UIEventTulip);
COMPONENT(UILevelGoalTulip);
COMPONENT_AS(EventController, TulipButton);

using GamePlay::GamePlayManager;

// --- the event

void UIEventTulip::InitEvents() {
  btnPlay->AddListener({this, &UIEventTulip::OnClickBtnPlay});
  btnGift->AddListener({this, &UIEventTulip::OnClickBtnGift});
  btnInfo->AddListener({this, &UIEventTulip::OnClickBtnInfor});
}

void UIEventTulip::OnShow() {
  UIPopup::OnShow();
  ShowsTopBar::On(node(), &TopBarManager::ShowTopBarGemBoost, true);
}

void UIEventTulip::OnStart() {
  UIPopup::OnStart();
  timeLeft->Begin(&APIManager::GetTimeRemainEvent, {this, &UIEventTulip::ShowEnd});
  hearts->Begin(kHearts);
  SetupUI();
}

void UIEventTulip::ShowButtons() {
  bool isOver = APIManager::GetTimeRemainEvent() < 1, isComplete = APIManager::GetAllStage();
  // Completion outranks the clock: once all stages are paid, both play buttons give way to the
  // complete sign, whether or not time is left.
  btnPlay->node().SetActive(!isOver && !isComplete);
  btnPlayDis->SetActive(isOver && !isComplete);
  complete->SetActive(isComplete);
  for (Node* hidden : {&btnGift->node(), task.Get(), progress.Get(), &hearts->node()})
    hidden->SetActive(!isComplete);
}
void UIEventTulip::ShowEnd() {
  timeLeft->txtTime->SetTerm("txt_finish");
  ShowButtons();
}

void UIEventTulip::ShowFlower(int stage) {
  constexpr int kInBloom = 5;
  // With no stage paid this is flower_0, and from the fifth on it stays flower_5.
  flower->SetSprite("tours/flower_" + std::to_string(std::min(stage, kInBloom)));
}

// "3/5", and the bar counts from the stage's first level.
void UIEventTulip::SetupUI() {
  const StageData& stage = *APIManager::GetCurrentStageData();
  std::string of = "/" + std::to_string(stage.level_to);
  // For levels 4 to 6, level 3 gives 0, level 4 a third and level 6 the full bar. The casts keep
  // the division from being one of whole numbers.
  auto share = [&](int level) {
    return static_cast<float>(level - stage.level_from + 1) /
           static_cast<float>(stage.level_to - stage.level_from + 1);
  };
  // Reading the fall also clears it, so it is played once and the next SetupUI takes the ordinary
  // path. A value of -1 means that there was none.
  int level = APIManager::GetCurrentLevel(), before = std::exchange(APIManager::levelReset, -1);
  ShowFlower(APIManager::GetCurrentStage());
  ShowButtons();
  // Touches stay blocked while a scene plays. Plain progress lifts the block at once, a fall when
  // its bar is empty, and a finished stage only when the reward is claimed and SetupUI runs again.
  touchBlock->SetActive(true);
  if (before == -1) {
    txtProgress->SetText(std::to_string(level) + of);
    imgProgress->SetFill(0);
    Tween::Fill(imgProgress.Get(), share(level), 0.5f);
    if (APIManager::IsStageDone())
      StartRoutine(CompleteStage());
    else
      touchBlock->SetActive(false);
    return;
  }
  txtProgress->SetText(std::to_string(before) + of);
  imgProgress->SetFill(share(before));
  // The values are captured by copy because this runs after SetupUI has returned, when its locals
  // are gone.
  Tween::Delay(this, 0.6f, [=, this] {
    UIUtils::OnPlayCountAnimationV2(before, level, 0.5f, txtProgress.Get(), of);
    // A fall ends just before the stage's first level, whose share is 0, so the bar can simply run
    // empty.
    Tween::Fill(imgProgress.Get(), 0, 1).OnComplete({this, [this] { touchBlock->SetActive(false); }});
  });
}

Routine UIEventTulip::CompleteStage() {
  constexpr float kGrow = 0.9f;
  // Copied before the claim, after which GetCurrentStageData returns the next stage.
  std::vector<GameRewardItem> won = APIManager::GetCurrentStageData()->reward;
  // The reward is recorded before the show starts, so closing the popup halfway loses the
  // animation but not the reward.
  if (!APIManager::ClaimStage()) co_return;
  co_await Seconds(0.6);
  AudioManager::Instance().PlayAudio(AudioConstant::Room_Clean);
  Node& plant = flower->node();
  // The 0.9 seconds are split: 0.3 of squashing, then the new picture, then 0.6 of springing back.
  // The change of picture is thus hidden in the movement.
  Tween::Scale(&plant, {1.12f, 0.9f, 1}, kGrow / 3);
  co_await Seconds(kGrow / 3);
  ShowFlower(APIManager::GetCurrentStage());
  Tween::Scale(&plant, 1, 2 * kGrow / 3).SetEase(Ease::OutBack);
  Tween::Fill(imgProgress.Get(), 0, kGrow);
  // Waits for the bar, which takes the whole 0.9 seconds and so outlasts the plant's 0.6.
  co_await Seconds(kGrow);
  Rewards::Show(won, {.from = btnGift->node().WorldPosition(), .onClaim = {this, &UIEventTulip::SetupUI}});
}

void UIEventTulip::OnClickBtnGift() {
  rewardBubble->Toggle(APIManager::GetCurrentStageData()->reward, btnGift->node());
}
void UIEventTulip::OnClickBtnInfor() { uiInfo->Open(); }
void UIEventTulip::OnClickBtnPlay() {
  // Hearts are tested here because OpenNext does not do it; a second chance that was paid for
  // calls OpenNext directly and needs no such test.
  if (!HeartEventManager::CanPlay()) return kHearts.Offer();
  UILevelGoalTulip::OpenNext();
}

// --- before a level

static int Restaurant() { return APIManager::data->bundle_game_play.rest_id; }

void UILevelGoalTulip::OpenNext() {
  auto& levels = GamePlayDataManager::Instance();
  // Parsed first, so that the lookup below finds the levels of this restaurant. The number is one
  // past the last level won, and if no such level exists, no popup opens.
  levels.ParseLevelDataTulip(Restaurant());
  int number = APIManager::GetCurrentLevel() + 1;
  if (auto level = levels.GetLevelDataTulip(number))
    Popups::Open<UILevelGoalTulip>([&](auto& goal) { goal.Init(*level, number); });
}

void UILevelGoalTulip::InitEvents() {
  btnPlay->AddListener({this, &UILevelGoalTulip::OnClickBtnPlay});
  levelGoalType->AddListener({boosterCtrl.Get(), &BoosterController::HideHintText});
  noTrash->AddListener({this, [this] { Explain(noTrash, "lv_goal_trash"); }});
  noBurnt->AddListener({this, [this] { Explain(noBurnt, "lv_goal_no_burnt"); }});
  noMissOrder->AddListener({this, [this] { Explain(noMissOrder, "lv_goal_miss_order"); }});
}

void UILevelGoalTulip::Explain(const Ref<Button>& badge, const char* term) {
  // Hides the boosters' hint first, so that two hints do not stand open together.
  boosterCtrl->HideHintText();
  hint_.Toggle(badge->node(), {-0.5f, 1, 0}, term);
}

void UILevelGoalTulip::Init(const LevelData& level, int number) {
  using Level = GamePlay::APIManager;
  levelData_ = level;
  levelId_ = number;
  // Notes the run now, so that IsOfThisRun can tell after the level whether a loss still concerns
  // the same run.
  TourLevel::NoteRun(GamePlay::LevelModeType::Tulip);
  txtTitle->SetText(LevelResult::Title(number));
  txtTask->SetText(LevelResult::GoalText(level));
  levelGoalIcon->SetSprite(UiTopbarGameplay::GoalPicture(level));
  txtGoal->SetText(std::to_string(Level::GetLevelGoal(level)));
  noTrash->node().SetActive(Level::IsLevelTrash(level));
  noMissOrder->node().SetActive(Level::IsLevelMissOrder(level));
  noBurnt->node().SetActive(Level::IsLevelNoBurn(level));
}

void UILevelGoalTulip::OnClickBtnPlay() {
  // Disabled at once, so that a second tap cannot start the level or charge the boosters twice.
  btnPlay->SetInteractable(false);
  const auto& boosts = GamePlayManager::boostData;
  // The choices are copied before the branches below, as boosts is only a reference and charging
  // the boosters may change what it refers to.
  AnalyticData told{{"boost_x2_coin", int(boosts.doubleIncome)}, {"instant_cook", int(boosts.instantCook)},
                    {"no_burnt", int(boosts.noBurnt)},           {"freeze_combo", int(boosts.freezeCombo)},
                    {"instant_serve", int(boosts.instantServe)}, {"gameplay_mode", "Tulip"}};
  if (TourLevel::IsInGame()) {
    LevelResult::Again(levelId_);  // which charges the boosters
  } else {
    Travel::BeginVisit();
    GamePlayManager::currentRes = Restaurant();
    // The kitchen that the map had ready is another one's.
    if (GamePlayManager* level = GamePlayManager::Instance()) level->CleanEveryThing();
    // The cache is cleared before the new resources are loaded; the other way round it would drop
    // what had just been loaded.
    GamePlay::ResourceManager::Instance().ClearCache();
    GamePlay::ResourceManager::Instance().LoadGamePlayResource();
    GamePlay::APIManager::Enter(levelId_, GamePlay::LevelModeType::Tulip);
    // This branch charges the boosters itself, since it does not pass through LevelResult::Again.
    LevelCharge::TakeChosenBoosters();
  }
  GameAnalytics::TrackEvent("ClickPlayTulip", told);
}

void UILevelGoalTulip::OnClickBtnClose() {
  OnHideAnimation();
  // On the map it is enough to tell the listeners that the goal popup was left. From within a
  // level the player has to be taken back to the map as well.
  if (!TourLevel::IsInGame()) return EventManager::Fire(LevelGoalQuit{});
  APIManager::playTulip = true;
  LevelResult::BackToMap();
}

// --- the map's button

void EventController::OnCreate() {
  SingletonOnce::OnCreate();
  // Settled before anything else is asked of the event, so that what the map shows starts from the
  // level after the fall and not from the one given up.
  APIManager::SettleLoss();
  // As the tour's, but not while the last level's result is still to be shown.
  if (APIManager::GetTimeRemainEvent() < 1 && !APIManager::playTulip) APIManager::GetEventData();
}
bool EventController::CanShow() { return APIManager::HotelDownloaded(); }
int EventController::SecondsLeft() { return APIManager::GetTimeRemainEvent(); }
// A won stage stays unpaid until the event's popup claims it, and the button calls for attention
// until then.
bool EventController::HasNews() { return APIManager::IsStageDone(); }
void EventController::Open() {
  Popups::Open<UIEventTulip>();
  GameAnalytics::TrackEvent("ClickBtnTulip");
}

}  // namespace EventTulip

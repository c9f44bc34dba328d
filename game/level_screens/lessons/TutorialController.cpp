/*
 * Leads the player through a level's lesson. Begin picks the lesson, then game events, taps or a
 * delay ask NextStep for the step that is due, and SetUpStep shows it with its bubble, holds,
 * customers and targets. currentStep counts the steps already shown, which makes it the index of
 * the next one too. The holds are static flags that steps set and that FinishTutorial and Reset
 * clear. One-step failure lessons share SetUpStep but end by running the action they were given.
 */
#include "game/level_screens/lessons/TutorialController.h"

#include <cmath>

#include "engine/canvas/Screen.h"
#include "engine/data/Log.h"
#include "game/data/DataManager.h"
#include "game/data/DataTutorial.h"
#include "game/data/analytics/GameAnalytics.h"
#include "game/gameplay/GamePlayManager.h"
#include "game/gameplay/customers/CustomerManager.h"
#include "game/gameplay/items/InteractToServe.h"
#include "game/goals/daily_quests/DailyQuestManager.h"
#include "game/level_screens/hud/UiTopbarGameplay.h"
#include "game/level_screens/lessons/TutorialSteps.h"
#include "game/ui/lessons/UIFocusHelper.h"
#include "game/ui/popups/PopupManager.h"

COMPONENT_AS(GamePlay::TutorialController, TutorialController);

namespace GamePlay {

// The header only forward-declares the step types, so both are defined here, where those types are
// complete.
TutorialController::TutorialController() = default;
TutorialController::~TutorialController() = default;

void TutorialController::OnEnable() {
  Screen::onResize.Add({this, &TutorialController::OnResize});
  CheckTutorialByLevel();
}
void TutorialController::OnDisable() { Screen::onResize.Remove({this, &TutorialController::OnResize}); }

// The holes were measured for the old size. Only the focus is rebuilt: running SetUpStep again
// would count the step twice and create its customers anew.
void TutorialController::OnResize() {
  if (currentModel && UIFocusHelper::Instance().IsActiveFocus()) SetUpFocus(*currentModel);
}

// This was once the lesson of the second level: who has seen it there knows it.
static constexpr const char* kBurntKey = "gp_1_2";

// Restaurant 1, level 2 gives "gp_1_2", the same key as kBurntKey, so a lesson finished under
// either counts for both.
static std::string SavedKey() {
  return "gp_" + std::to_string(GamePlayManager::currentRes) + "_" +
         std::to_string(GamePlayManager::currentLevel);
}

// --- the way through a lesson

void TutorialController::CheckTutorialByLevel() {
  if (isOff || GamePlayManager::IsEndless()) return;
  actionFinishTut_ = {};
  isSpecialTut = false;
  if (DataManager::Get().tutorial.GetInt(SavedKey()) == 1) return;
  // The first config written for this level wins. Begin only arms it; nothing is shown until the
  // trigger of its first step arrives.
  for (TutGamePlayConfig* config : node().GetInChildren<TutGamePlayConfig>())
    if (config->level == GamePlayManager::currentLevel) return Begin(*config, SavedKey());
}

void TutorialController::Begin(TutGamePlayConfig& config, const std::string& savedKey) {
  hasTut = true;
  savedKey_ = savedKey;
  currentTutConfig = &config;
  currentStep = 0;
  maxStep = static_cast<int>(config.TutModels().size());
}

void TutorialController::OnBurnt(Node& item) {
  const GamePlayManager* level = GamePlayManager::Instance();
  TutorialController* self = Instance();
  auto* trash = item.GetComponent<InteractToTrash>();
  // A level's lesson that is already on goes first, and since nothing is saved here, a later burn
  // can still start this one.
  if (!level || !self || !trash || isOff || hasTut || isSpecialTut || GamePlayManager::IsEndless() ||
      DataManager::Get().tutorial.GetInt(kBurntKey) == 1)
    return;
  // Where nothing may be thrown away, or the level is just ending, this can wait for the next time.
  if (GamePlayManager::hasGameResult || level->isPaused || level->currentLevelData.no_trash > 0 ||
      !PopupManager::Instance().IsNoActivePopup())
    return;
  Node* written = self->node().Find("firstBurnt");
  if (!written) return;
  self->Begin(Present(written->GetComponent<TutGamePlayConfig>()), kBurntKey);
  // Begin has just set currentStep to 0, so this is the first step. The template must hold at
  // least one below firstBurnt, since the result is used unchecked.
  TutModel& step = *self->NextStep();
  // The template cannot know which item will burn, so the targets are filled in now, before
  // SetUpStep reads them. Each one gets the same item and its touch area.
  for (FocusData* focus : step.All<FocusData>()) {
    focus->objectFocus = &item;
    focus->touchArea = trash->touchArea;
  }
  self->SetUpStep(step);
}

// With three steps, currentStep 2 gives the last one and 3 gives null. A failure lesson gets null
// as well: it has one step and does not come from currentTutConfig.
TutModel* TutorialController::NextStep() const {
  if (!hasTut || isSpecialTut || currentStep >= maxStep) return nullptr;
  return currentTutConfig->TutModels()[static_cast<size_t>(currentStep)];
}

// An event counts only if the step that is due waits for it. Others are dropped, not kept for
// later.
void TutorialController::ShowNextIf(ActiveByTrigger trigger) {
  if (TutModel* next = NextStep(); next && next->trigger == trigger) SetUpStep(*next);
}
void TutorialController::OnSetUpLevelEvent() { ShowNextIf(ActiveByTrigger::OnSetUpLevel); }
void TutorialController::OnStartGameEvent() { ShowNextIf(ActiveByTrigger::StartGame); }
void TutorialController::OnBubbleShowEvent() { ShowNextIf(ActiveByTrigger::FoodBubbleShow); }
void TutorialController::OnDoubleClickEvent() { ShowNextIf(ActiveByTrigger::OnClickDouble); }
void TutorialController::OnGameWinEvent() { ShowNextIf(ActiveByTrigger::GameWin); }

// Taps on a target and taps on the background both come here, so either kind starts a step with
// either of these triggers.
void TutorialController::CheckToNextStep() {
  TutModel* next = NextStep();
  if (next &&
      (next->trigger == ActiveByTrigger::OnClickFocus || next->trigger == ActiveByTrigger::OnClickBgOutSide))
    SetUpStep(*next);
}

void TutorialController::SetUpStep(TutModel& model) {
  currentModel = &model;
  // Raised before the rest, because SetUpFocus compares it with maxStep to know the last step, and
  // NextStep below must already mean the following one.
  ++currentStep;
  delayNext_.Kill();
  UIFocusHelper::Instance().HideForcus();
  if (model.IsShowBubble())
    TutorialManager::Instance().ShowBubble(model.BubbleData());
  else
    TutorialManager::Instance().HideBubble({}, true);
  SetHolds(model);
  SetUpCustomers(model);
  SetUpFocus(model);
  // The trigger stands on the next step but the wait on this one: with delayTimeNextStep 2 here, a
  // following DelayTut step appears after 2 seconds. Real time keeps a pause of the game from
  // stretching the wait.
  if (TutModel* next = NextStep(); next && next->trigger == ActiveByTrigger::DelayTut)
    delayNext_ = Tween::Delay(this, model.delayTimeNextStep, [this] {
                   ShowNextIf(ActiveByTrigger::DelayTut);
                 }).UseRealTime();
  for (const OverrideItemStart* item : model.All<OverrideItemStart>()) item->SetUp();
  for (const ItemGoBurnData* item : model.All<ItemGoBurnData>()) item->SetUpBurn();
  GameAnalytics::TrackEvent("GP_Tut", {{"step", currentStep}, {"detail", model.name()}});
  // Must stay last, since finishing clears currentModel and sets currentStep to 0, which the lines
  // above still use.
  if (model.autoFinishTutWhenShow) FinishTutorial();
}

// A step that says ignore keeps what an earlier one set: true, ignore, false holds through the
// first two steps and lets go at the third. The inner function reports whether the step had a say,
// so that pausing the game or the customers' patience is acted on only then.
void TutorialController::SetHolds(const TutModel& model) {
  auto set = [](StatusCare care, bool& hold) {
    if (care != StatusCare::Ignore) hold = care == StatusCare::True;
    return care != StatusCare::Ignore;
  };
  if (set(model.pauseGame, pauseGame))
    pauseGame ? GamePlayManager::Instance()->PauseGame(false) : GamePlayManager::Instance()->UnPause();
  set(model.pauseCreateCus, pauseCreatCus);
  set(model.pauseTopBarTime, pauseTopBarTime);
  set(model.pauseCombo, pauseTimeCombo);
  if (set(model.pauseCusTimer, pauseCusTimer)) pauseCusTimer ? onPauseTimeCus() : onUnPauseTimeCus();
}

void TutorialController::SetUpCustomers(const TutModel& model) {
  // Records beyond createNumCus create nobody. With createNumCus 0 a record can still set a mood,
  // which IsOverrideStatusCus reads.
  int left = model.createNumCus;
  for (const CusStartInfor* customer : model.All<CusStartInfor>())
    if (left-- > 0)
      CustomerManager::Instance()->CreateCusTut(*customer->startPos, customer->indexMoveTo,
                                                customer->foodDatas);
}

void TutorialController::FinishTutorial() {
  // Both are read first because ReleaseHolds clears the combo flag, which is still needed below.
  bool isSpecial = isSpecialTut, wasComboHeld = pauseTimeCombo;
  if (!isSpecial) {
    // A second call after the lesson has ended stops here, so a tap on the last step may follow a
    // finish that already happened.
    if (!hasTut) return;
    // Saved at the end and not in Begin, so a lesson that is broken off comes again.
    DataManager::Get().tutorial.SetInt(savedKey_, 1);
  }
  // HideAll clears currentModel, but the wishes of the last step are carried out after it.
  Ref<TutModel> last = currentModel;
  hasTut = false;
  ReleaseHolds();
  HideAll();
  if (wasComboHeld && UiTopbarGameplay::Instance()) UiTopbarGameplay::Instance()->UnPauseTimeCombo();
  if (last && last->callCusOut == StatusCare::True) GamePlayManager::Instance()->SpawnCustomer();
  if (last && last->hideBubbleFood && UiTopbarGameplay::Instance())
    UiTopbarGameplay::Instance()->HideBubbleFood();
  if (isSpecial) {
    // The action is taken out of the member before it is called, so the member no longer holds it
    // while it runs.
    std::exchange(actionFinishTut_, {})();
    isSpecialTut = false;
  } else {
    // A level's lesson resumes the game and the customers' patience whatever its steps held. A
    // failure lesson leaves that to its action.
    GamePlayManager::Instance()->UnPause();
    onUnPauseTimeCus();
  }
}

void TutorialController::HideAll() {
  delayNext_.Kill();
  currentStep = maxStep = 0;
  currentTutConfig = nullptr;
  currentModel = nullptr;
  TutorialManager::Instance().HideBubble({}, true);
  UIFocusHelper::Instance().HideForcus();
}

// Ends the lesson as done, even if steps remain.
void TutorialController::OnChooseServer() {
  if (hasTut && Instance()) Instance()->FinishTutorial();
}

void TutorialController::Reset() {
  if ((hasTut || isSpecialTut) && Instance()) {
    // Dropped without being called, since what it would go on with belongs to the level being
    // left.
    Instance()->actionFinishTut_ = {};
    Instance()->HideAll();
  }
  // These flags are static and outlive the controller, so they are cleared even when there is no
  // instance any more.
  hasTut = isSpecialTut = false;
  ReleaseHolds();
}

// --- targets

// Where a thing stands, and half its size as the overlay measures it.
static void Surround(FocusModel& model, const Node& target) {
  // Takes the target's own coordinates into those of the overlay, where the lengths of the two
  // axes give its scale even when it is turned. A target of 100 by 40 at scale 2 gets the half
  // sizes 100 and 40. The center stays in world space.
  Matrix toCanvas = UIFocusHelper::Instance().rootNode->WorldMatrix().Inverse() * target.WorldMatrix();
  Rect rect = target.LocalRect();
  model.center = target.WorldMatrix() * rect.Center();
  model.size = {std::hypot(toCanvas.a, toCanvas.b) * rect.w / 2,
                std::hypot(toCanvas.c, toCanvas.d) * rect.h / 2};
}

void TutorialController::SetUpFocus(const TutModel& model) {
  UIFocusHelper& overlay = UIFocusHelper::Instance();
  // The callbacks keep a copy of isLast, because showing the next step raises currentStep before
  // they look at it.
  bool isLast = currentStep == maxStep, isFirst = true;
  Action<> goOn(this, [this, isLast] {
    CheckToNextStep();
    if (isLast) FinishTutorial();
  });
  Action<> onBackground = model.allowTapOutside ? goOn : Action<>();
  std::vector<FocusData*> targets = model.All<FocusData>();
  // At most two targets are shown, in the order they are written.
  if (targets.size() > 2) targets.resize(2);
  for (FocusData* focus : targets) {
    const Node* target = focus->Target();
    // isFirst stays true here, so the next target that exists takes the first place, and the
    // background callback with it.
    if (!target) continue;
    FocusModel hole;
    hole.type = focus->handType;
    Surround(hole, *target);
    hole.isShowImage = focus->isShowImage;
    hole.handIndex = focus->handAnim;
    hole.handDirection = focus->handDirection;
    hole.OnClickFocusCallback = TapOn(*focus, isLast);
    if (isFirst) hole.OnClickBackgroundCallback = onBackground;
    isFirst ? overlay.SetFocusOne(hole) : overlay.AddOneFocus(hole);
    isFirst = false;
  }
  // Without a target the overlay still keeps taps from what lies below. If the targets are not there to be
  // shown, any tap goes on, so that nobody is stuck.
  if (isFirst)
    overlay.SetFocusOne({.OnClickBackgroundCallback = targets.empty() ? onBackground : goOn,
                         .handDirection = UIFocusHandDirection::BOTTOM_LEFT});
  if (!model.showBgBlur) overlay.HideBlur();
}

// The action runs first, while the tapped step is still the current one; only then may the next
// step replace it or the lesson end.
Action<> TutorialController::TapOn(FocusData& focus, bool isLast) {
  return {this, [this, pressed = Ref<FocusData>(&focus), isLast] {
            Act(*pressed);
            CheckToNextStep();
            if (isLast) FinishTutorial();
          }};
}

void TutorialController::Act(const FocusData& focus) {
  switch (focus.action) {
    case ActionFocus::None:
      return;
    case ActionFocus::ActionByItem:
      if (!focus.touchArea) return Log::Error("action by item null touch area");
      return focus.touchArea->OnMouseDownTut();
    case ActionFocus::UsingPudding:
      pauseTopBarTime = false;
      GamePlayManager::showAnimPudding = true;
      GamePlayManager::Instance()->UsingPudding();
      UiTopbarGameplay::Instance()->UsingPudding();
      return DailyQuestManager::CountBoostUse(1, "Pudding");
    case ActionFocus::UsingCupcake:
      if (CustomerController* customer = CustomerManager::Instance()->GetCusMinTimeOrder())
        customer->bubble->OnUsingCupcake(true);
      return DailyQuestManager::CountBoostUse(1, "Cupcake");
    case ActionFocus::BtnFood1:
      return UiTopbarGameplay::Instance()->OnClickBtnFood1Tut();
    case ActionFocus::UsingGroceries:
      for (CustomerController* customer : CustomerManager::Instance()->GetListCusOrder())
        customer->OnUsingGroceries();
      return DailyQuestManager::CountBoostUse(1, "Groceries");
  }
}

// --- what a step changes in the kitchen

bool TutorialController::IsOverrideTimer(const std::string& configName, float& seconds) {
  // The result has three forms: -1 without a lesson, 0 in a lesson that sets no time for this
  // item, and the lesson's own time together with true.
  seconds = -1;
  if (!hasTut || !Instance()) return false;
  seconds = 0;
  if (!Instance()->currentModel) return false;
  for (const OverrideTimerData* timer : Instance()->currentModel->All<OverrideTimerData>()) {
    if (timer->configName != configName) continue;
    seconds = timer->timeSet;
    return true;
  }
  return false;
}

bool TutorialController::IsOverrideStatusCus(BubbleStatus& mood) {
  mood = BubbleStatus::None;
  if (!hasTut || !Instance() || !Instance()->currentModel) return false;
  for (const CusStartInfor* customer : Instance()->currentModel->All<CusStartInfor>()) {
    // Happy is the default of a record, so it counts as no mood given. The first record with
    // another mood decides for all customers.
    if (customer->bubbleStatus == BubbleStatus::Happy) continue;
    mood = customer->bubbleStatus;
    return true;
  }
  return false;
}

// --- lessons about a failure

void TutorialController::ShowSpecial(const std::string& name, const Action<>& then, const Vec3* place) {
  TutorialController* self = Instance();
  Node* written = self && !isOff ? self->node().Find(name) : nullptr;
  TutModel* model = written ? written->GetComponent<TutModel>() : nullptr;
  // Without a controller or a written lesson, or with lessons off, the caller's action runs at
  // once, so the game goes on either way.
  if (!model) return then();
  // The last target is the one that went wrong.
  std::vector<FocusData*> targets = model->All<FocusData>();
  // Only a second target is moved to the place of the failure. A lesson with one target stays
  // where it was written.
  if (place && targets.size() > 1 && targets[1]->objectFocus)
    targets[1]->objectFocus->SetWorldPosition(*place);
  self->actionFinishTut_ = then;
  isSpecialTut = true;
  self->currentStep = 0;
  // SetUpStep raises currentStep to 1, which equals maxStep, so the first tap that is accepted
  // finishes the lesson.
  self->maxStep = 1;
  self->SetUpStep(*model);
}

// Type 1 of "tutTimeFood" looks for "tutTimeFood1", and type 3 for "tutTimeFoodAll".
void TutorialController::ShowSpecialFood(const std::string& name, int loseType, const Action<>& then) {
  ShowSpecial(name + (loseType == 3 ? "All" : std::to_string(loseType)), then);
}

}  // namespace GamePlay

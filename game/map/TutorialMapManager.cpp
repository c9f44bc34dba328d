/*
 * Plays lessons from the rows of TableTutorialMap, one at a time. A row is chosen first, by
 * IsTutorialTrigger or CheckCustomTut2, and StartTutorial begins its first step. BeginStep lights
 * the targets and shows the speech; a tap runs its action through Advance, which begins the next
 * step, until Finish saves the row and clears the state. Meanwhile Watch follows the first target
 * and ends a lesson that has lost it. The current row and step are pointers into the table, so its
 * rows must stay where they are while a lesson runs.
 */
#include "game/map/TutorialMapManager.h"

#include "engine/data/Log.h"
#include "game/core/AtStart.h"
#include "game/data/DataManager.h"
#include "game/data/DataTutorial.h"
#include "game/data/GameUtils.h"
#include "game/data/OfPlayer.h"
#include "game/data/analytics/GameAnalytics.h"
#include "game/data/tables/UnlockData.h"
#include "game/map/MapController.h"
#include "game/map/UIMap.h"
#include "game/ui/lessons/TutorialGetPosition.h"
#include "game/ui/lessons/TutorialManager.h"
#include "game/ui/lessons/UIFocusHelper.h"
#include "game/ui/popups/Foreground.h"
#include "game/ui/popups/PopupManager.h"
#include "game/ui/rewards/UIGameReward.h"

COMPONENT(TutorialMapManager);
OF_PLAYER(&TutorialMapManager::ResetAll);
AT_START(Foreground::hasLesson = [] { return TutorialMapManager::Instance().IsRunning(); });
AT_START(UIGameReward::onBoosterCards.Add([] { TutorialMapManager::Instance().CheckCustomTut("cb_tut"); }));

static const std::vector<TutorialData>& Rows() { return TableTutorialMap::Get().configs; }

// Only save_key decides; save_key2 is written along with it but not asked for here.
static bool IsDone(const TutorialData& row) { return DataManager::Get().tutorial.GetInt(row.save_key) != 0; }

static const TutorialData* FindRow(const std::string& saveKey) {
  // A row may have a blank key, and an empty search must not find it.
  if (saveKey.empty()) return nullptr;
  for (const TutorialData& row : Rows())
    if (row.save_key == saveKey) return &row;
  return nullptr;
}

static void MarkRowDone(const TutorialData& row) {
  // Marking twice does no harm, which matters because a row can be marked at a step's start, at
  // the last tap and again at the end.
  for (const std::string& key : {row.save_key, row.save_key2})
    if (!key.empty()) DataManager::Get().tutorial.SetInt(key, 1);
}

// --- which lesson is due

bool TutorialMapManager::IsTutorialTrigger(TUTORIAL_LOCATION location, int level, int restId) {
  if (level == -1) level = DataManager::Get().GetHotelLevel(restId);
  for (const TutorialData& row : Rows()) {
    if (row.location != location || IsDone(row)) continue;
    // A row with check_unlock counts as due once its feature is unlocked, whatever restaurant and
    // level were asked for. Otherwise both must match exactly: a row for restaurant 2 and level 5
    // is not due at level 6. The first row in table order that is due wins.
    bool isOpen =
        row.check_unlock == 1 && GameUtils::IsFeatureUnlocked(UnlockData(1, row.res_id, row.level_show));
    if (!isOpen && (row.res_id != restId || row.level_show != level)) continue;
    InitTutorialData(row);
    return true;
  }
  return false;
}

const TutorialData* TutorialMapManager::HasTutData(const std::string& saveKey) const {
  const TutorialData* row = FindRow(saveKey);
  return row && !IsDone(*row) ? row : nullptr;
}

bool TutorialMapManager::CheckCustomTut(const std::string& saveKey, Action<> onFinish) {
  return HasTutData(saveKey) && CheckCustomTut2(saveKey, std::move(onFinish));
}

bool TutorialMapManager::CheckCustomTut2(const std::string& saveKey, Action<> onFinish) {
  const TutorialData* row = FindRow(saveKey);
  if (!row) return false;
  // A lesson that is still running is replaced here without going through Finish, so its own
  // callback is not run.
  InitTutorialData(*row);
  StartTutorial(std::move(onFinish));
  return true;
}

void TutorialMapManager::OnForceSetData() {
  const TutorialData* spin = FindRow("mtut_spin");
  // The first spin lesson's row decides for all three: with level_show 5, a player at level 4
  // keeps them and one at level 5 has them all marked.
  if (!spin || DataManager::Get().GetHotelLevel(spin->res_id) < spin->level_show) return;
  for (const char* key : {"mtut_spin", "mtut_spin_end", "mtut_spin_cb"})
    if (const TutorialData* row = FindRow(key)) MarkRowDone(*row);
}

// --- from step to step

void TutorialMapManager::StartTutorial(Action<> onFinish) {
  // Without a chosen row nothing starts, and onFinish is neither kept nor run.
  if (!tutorialMapData_) return Log::Info("StartTutorial data is NULL");
  onFinish_ = std::move(onFinish);
  currentStepIdx_ = 0;
  BeginStep();
}

void TutorialMapManager::BeginStep() {
  // A tap's action may have ended the lesson before Advance gets here.
  if (!tutorialMapData_) return;
  // A tap can come before the automatic step is due; left alive, the timer would then skip a step.
  next_.Kill();
  // Counted before the check for the end, so that Advance also notices an action that has led the
  // lesson to its finish.
  ++stepsBegun_;
  const auto& steps = tutorialMapData_->steps;
  if (currentStepIdx_ >= static_cast<int>(steps.size())) return Finish();
  currentStep_ = &steps[static_cast<size_t>(currentStepIdx_)];
  GetActionStart(currentStep_->action_start);
  // From here on the index is the number of the shown step counted from 1. Track reports it so,
  // and Advance knows the last step by the index being equal to the number of steps.
  ++currentStepIdx_;
  Track();
  ShowTargets();
  ShowSpeech();
  // Saved as soon as the step begins, so a player who leaves in the middle does not get the lesson
  // again.
  if (currentStep_->force_save_key == 1) MarkRowDone(*tutorialMapData_);
  timeLost_ = timeShown_ = 0;
  watch_.Kill();
  watch_ =
      Tween::Delay(this, kWatchTime).UseRealTime().SetLoops(-1).OnLoop({this, &TutorialMapManager::Watch});
  // Has to come last: with no delay it begins the next step inside this call, and anything after
  // it would act on that step instead.
  PlanNext();
}

void TutorialMapManager::PlanNext() {
  const TutorialStep& step = *currentStep_;
  bool isMeasuredAgain = step.delay_focus > 0;
  if (step.auto_next_step == 1) NextAfter(step.delay_show);
  // The next step may have begun just now, or the lesson may be over.
  if (isMeasuredAgain && currentStep_)
    Tween::Delay(this, currentStep_->delay_focus, {this, &TutorialMapManager::ReCheckPositonForcus})
        .UseRealTime();
}

void TutorialMapManager::NextAfter(float seconds) {
  // Without a delay the step begins within the call, not on a later tick.
  if (seconds <= 0) return BeginStep();
  next_ = Tween::Delay(this, seconds, {this, &TutorialMapManager::BeginStep}).UseRealTime();
}

void TutorialMapManager::Track() const {
  const TutorialData& data = *tutorialMapData_;
  GameAnalytics::TrackEvent("Tut_Map", {{"save_key", data.save_key},
                                        {"save_key2", data.save_key2},
                                        {"res_id", data.res_id},
                                        {"res_id2", data.res_id2},
                                        {"level_show", data.level_show},
                                        {"total_step", static_cast<int>(data.steps.size())},
                                        {"step_index", currentStepIdx_}});
}

Action<> TutorialMapManager::Advance(Action<> (*find)(const std::string&), const std::string& action) {
  // The action is looked up when the step is shown and kept in run; the tap only runs it.
  return {this, [this, run = find(action)] {
            // What a last step leads to may bring a lesson of its own, which takes this one's place.
            if (tutorialMapData_ && currentStepIdx_ >= static_cast<int>(tutorialMapData_->steps.size()))
              MarkRowDone(*tutorialMapData_);
            // If the action has begun a step itself, as by starting another lesson, the count has
            // moved, say from 4 to 5. A further BeginStep would skip that lesson's first step.
            int begun = stepsBegun_;
            run();
            if (begun == stepsBegun_) BeginStep();
          }};
}

void TutorialMapManager::Finish(bool isDone) {
  // The end may begin another lesson, with a callback of its own.
  Action<> onFinish = std::exchange(onFinish_, {});
  EndTutorial(isDone);
  onFinish();
}

void TutorialMapManager::EndTutorial(bool isDone) {
  // Read now, because ResetAll clears the row.
  bool asksMapAgain = tutorialMapData_ && tutorialMapData_->end_tut_action == 1;
  if (tutorialMapData_ && isDone) MarkRowDone(*tutorialMapData_);
  // The row is saved and the state cleared before the map is asked for its next lesson, so the one
  // just ended is no longer in the way.
  ResetAll();
  if (MapController* map = MapController::Instance()) {
    map->AddAutoPopup(MapController::CanAutoPopTutorial(), AutoPopup::Lesson);
    map->SortPopupData();
  }
  PopupManager::Instance().CheckShowMapAutoPopup();
  if (asksMapAgain && MapController::Instance()) MapController::Instance()->CanAutoPopupList();
}

// Leaves onFinish_ and stepsBegun_ alone. The count must keep rising across lessons, or the
// comparison in Advance could miss a new one.
void TutorialMapManager::ResetAll() {
  UIFocusHelper::Instance().HideForcus();
  TutorialManager::Instance().HideBubble({}, false);
  watch_.Kill();
  next_.Kill();
  tutorialMapData_ = nullptr;
  currentStep_ = nullptr;
  currentStepIdx_ = 0;
}

// --- what is shown

namespace {

// One of a step's targets, as the table names it.
struct Target {
  UIFocusType type;
  bool isOn;
  std::string name;
  int width, height;
  std::string action;

  // A hole over its place. While that is not there yet, the hole has no size and takes no taps.
  FocusModel Measure(const TutorialStep& step) const {
    FocusModel hole;
    hole.type = type;
    hole.isShowImage = step.is_circle != 0;
    hole.handDirection = static_cast<UIFocusHandDirection>(step.hand_dir);
    hole.playCircleAnim = true;
    const TutorialGetPosition* place = TutorialGetPosition::Find(name);
    if (place) hole.center = place->GetWorldPos();
    // A step without a target name still gets a hole of the given size, at the model's default
    // centre. A name that is not found returns early, before the size and the hand are set.
    if (!place && !name.empty()) return hole;
    hole.size = {static_cast<float>(width), static_cast<float>(height)};
    if (step.is_hand == 1) hole.handIndex = UIFocusHandAnim::CLICK;
    return hole;
  }
};

std::vector<Target> TargetsOf(const TutorialStep& step) {
  std::vector<Target> targets{
      {UIFocusType::Circle1, true, step.obj_focus, step.w_focus, step.h_focus, step.action_name},
      {UIFocusType::Circle2, step.enable_focus2 == 1, step.obj_focus2, step.w_focus2, step.h_focus2,
       step.action_name2},
      {UIFocusType::Circle3, step.enable_focus3 == 1, step.obj_focus3, step.w_focus3, step.h_focus3,
       step.action_name3}};
  // The first target is always kept; the other two stay only if the step enables them.
  std::erase_if(targets, [](const Target& target) { return !target.isOn; });
  return targets;
}

}  // namespace

void TutorialMapManager::ShowTargets() {
  const TutorialStep& step = *currentStep_;
  UIFocusHelper& overlay = UIFocusHelper::Instance();
  for (const Target& target : TargetsOf(step)) {
    bool isFirst = target.type == UIFocusType::Circle1;
    FocusModel hole = target.Measure(step);
    hole.delayCircleTime = step.delay_focus;
    // The hole takes the tap in the button's place, and sounds like it.
    hole.OnClickFocusCallback = {this, [tap = Advance(GetActionStep, target.action)] {
                                   Button::onAnyTap();
                                   tap();
                                 }};
    // With an empty bg_action_name the tap beside the hole simply leads on to the next step.
    if (step.allow_tap_bg == 1) hole.OnClickBackgroundCallback = Advance(GetBgAction, step.bg_action_name);
    if (isFirst && step.check_hold == 1) {
      hole.isCheckHold = true;
      // Finishing the hold does the same as a tap, sound included.
      hole.OnHoldFinishCallback = hole.OnClickFocusCallback;
    }
    // The first target is always at the head of the list, so SetFocusOne runs before the others
    // are added.
    isFirst ? overlay.SetFocusOne(hole) : overlay.AddOneFocus(hole);
  }
  // A delayed blur is hidden for now and shown by ReCheckPositonForcus, once the places have been
  // measured again.
  if (step.show_blur == 0 || step.delay_show_blur == 1) overlay.HideBlur();
}

void TutorialMapManager::ShowSpeech() const {
  const TutorialStep& step = *currentStep_;
  if (step.show_bubble != 1) return TutorialManager::Instance().HideBubble({}, true);
  BubbleTutData bubble;
  bubble.keyContent = step.key_multi;
  bubble.isShowTap = step.show_tap == 1;
  bubble.faceDirection = static_cast<FaceDirection>(step.face_dir);
  bubble.bubbleLocalPos = step.use_ipad_pos == 1 && GameUtils::IsScreenIpad()
                              ? Vec3{step.pos_bubbleX_ipad, step.pos_bubbleY_ipad, 0}
                              : Vec3{step.pos_bubbleX, step.pos_bubbleY, 0};
  TutorialManager::Instance().ShowBubble(bubble);
}

void TutorialMapManager::ReCheckPositonForcus() {
  // Comes from a timer, so the lesson may have ended since. If a later step has begun, that one is
  // measured.
  if (!tutorialMapData_ || !currentStep_) return;
  UIFocusHelper& overlay = UIFocusHelper::Instance();
  for (const Target& target : TargetsOf(*currentStep_)) {
    FocusModel hole = target.Measure(*currentStep_);
    // Passes on place and look but no callbacks; those were given in ShowTargets.
    overlay.ChangeOldFocusPositionSize(hole.type, hole.center, hole.size, hole.isShowImage, hole.handIndex,
                                       hole.handDirection, hole.playCircleAnim);
  }
  if (currentStep_->delay_show_blur == 1) overlay.ShowBlur();
}

// Nobody is left before a covered screen: a lesson whose target has gone, or never came, ends by itself.
void TutorialMapManager::Watch() {
  if (!currentStep_) return;
  const TutorialStep& step = *currentStep_;
  const TutorialGetPosition* place = TutorialGetPosition::Find(step.obj_focus);
  // A step that names no target counts as present only if there is a way on: a tap beside it, the
  // automatic step, or a hole with a width to tap.
  bool goesOnWithout = step.allow_tap_bg == 1 || step.auto_next_step == 1 || step.w_focus > 0;
  bool isThere = place ? place->IsOnScreen() : step.obj_focus.empty() && goesOnWithout;
  timeShown_ += kWatchTime;
  // One sighting starts the count over. At 0.25 seconds a call, the target has to be missing eight
  // times in a row to reach the 2 seconds of kPatience.
  timeLost_ = isThere ? 0 : timeLost_ + kWatchTime;
  if (timeLost_ >= kPatience) {
    Log::Info("tutorial " + tutorialMapData_->save_key + " ends without " + step.obj_focus);
    // The map's buttons may have made way for something. When they are back the lesson begins anew.
    UIMap* map = place ? place->node().GetInParents<UIMap>() : nullptr;
    // With a false argument the row is not saved. That happens when the target belongs to a map
    // that is hidden just now; in the other cases the lesson counts as done.
    return Finish(!map || map->IsShown());
  }
  // A list may have been scrolled, or a screen may still be sliding in.
  const FocusModel* hole = UIFocusHelper::Instance().currentFocusModels.Find("Circle1");
  // Waits until the planned measuring after delay_focus is past: with 0.5 the first call to get
  // through is the one at 0.75 seconds. Shifts of up to 0.05 are ignored.
  if (place && hole && timeShown_ > step.delay_focus + 0.1f &&
      (Vec2(place->GetWorldPos()) - Vec2(hole->center)).Length() > 0.05f)
    ReCheckPositonForcus();
}

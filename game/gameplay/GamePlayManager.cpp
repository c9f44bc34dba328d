/*
 * Takes a level from its record to its result. SetUpLevel must come before StartLevel, and play
 * begins once the goal popup is hidden and nothing holds the level. From then on a chain of
 * delayed calls brings customers, each call scheduling the next, while served food and mishaps
 * raise the counters in dataCount. Whatever may end the level is weighed against its goal; a
 * shortfall or a mishap may first lead to a second chance. hasGameResult lets the first win or
 * loss stand, and RefreshLevel clears the counters but keeps the kitchen for reuse.
 */
#include "game/gameplay/GamePlayManager.h"

#include <algorithm>
#include <utility>

#include "engine/data/Log.h"
#include "game/core/EventManager.h"
#include "game/core/device/AudioConstant.h"
#include "game/core/events/LevelEvents.h"
#include "game/data/BoostType.h"
#include "game/data/GameUtils.h"
#include "game/data/OfPlayer.h"
#include "game/data/tables/RestDataManager.h"
#include "game/data/tables/TableGlobal.h"
#include "game/events/leaderboard/endless/EventEndlessAPIManager.h"
#include "game/events/stages/tours/TourLevel.h"
#include "game/gameplay/APIManager.h"
#include "game/gameplay/ApplicationActivity.h"
#include "game/gameplay/GamePlayDataManager.h"
#include "game/gameplay/GameSupport.h"
#include "game/gameplay/OrdersToWin.h"
#include "game/gameplay/ResourceManager.h"
#include "game/gameplay/customers/CustomerManager.h"
#include "game/goals/achievements/AchievementManager.h"
#include "game/level_screens/hud/UiCanvasGameplay.h"
#include "game/level_screens/hud/UiTopbarGameplay.h"
#include "game/level_screens/hud/UnlockAnimController.h"
#include "game/level_screens/lessons/TutorialController.h"
#include "game/level_screens/start/LevelCharge.h"
#include "game/level_screens/start/UIGoal.h"
#include "game/map/LevelManager.h"
#include "game/start/GameSceneManager.h"
#include "game/start/LoadingController.h"
#include "game/tester/CheatManager.h"
#include "game/ui/UIUtils.h"
#include "game/ui/messages/MessageBoxData.h"
#include "game/ui/popups/HoldsLevel.h"
#include "game/ui/popups/PopupManager.h"
#include "game/ui/popups/Popups.h"
#include "game/ui/popups/UIConstants.h"
#include "game/ui/resources/AudioManager.h"
#include "game/ui/widgets/LevelScreenScaler.h"

COMPONENT_AS(GamePlay::GamePlayManager, GamePlayManager);

namespace GamePlay {

namespace {

// Top bar and customers are there only with a level.
template <class T, class Do>
void With(T* part, const Do& act) {
  if (part) act(*part);
}

void Open(const char* popup) { PopupManager::Instance().OpenPopup(popup); }

}  // namespace

void GamePlayManager::OnCreate() {
  SingletonOnce::OnCreate();
  Screen::onResize.Add({this, &GamePlayManager::FitScreen});
  // A level that already stands still is not stopped again here, so onGamePause is not fired a
  // second time.
  HoldsLevel::onBegin.Add({this, [this] {
                             if (!isPaused) BeginHold();
                           }});
  HoldsLevel::onEnd.Add({this, &GamePlayManager::EndHold});
  if (!rootGamePlay) rootGamePlay = &node();
}

void GamePlayManager::OnDestroy() {
  KillSpawning();
  SingletonOnce::OnDestroy();
}

bool GamePlayManager::IsReplayLevel() { return RestDataManager::IsLevelChallenge(currentLevel, currentRes); }

OF_PLAYER(GamePlayManager::currentLevel, GamePlayManager::currentMode, GamePlayManager::dataCount,
          GamePlayManager::boostData, GamePlayManager::previousState, GamePlayManager::countGameLose,
          GamePlayManager::countGameLoseShowFailurePack);

// --- the way through a level

void GamePlayManager::SetUpLevel() {
  // The orders are asked for here, before ShowTemplate has made the kitchen; planning them waits
  // for it.
  LoadDataLevel();
  ShowTemplate();
}

void GamePlayManager::LoadDataLevel() {
  auto& data = GamePlayDataManager::Instance();
  // WorldTour has no source of its own: like Normal, it takes its record from GetLevelData.
  std::optional<LevelData> level =
      currentMode == LevelModeType::Endless ? data.GetLevelDataEndless(currentLevel)
      : currentMode == LevelModeType::Tulip ? data.GetLevelDataTulip(currentLevel)
                                            : data.GetLevelData(currentLevel);
  // On a miss nothing is taken over and the canvas is not shown. StartLevel then refuses to run,
  // and WaitToCreatCus goes back to the map.
  hasLevel_ = level.has_value();
  if (!level)
    return Log::Error("restaurant " + std::to_string(currentRes) + " has no level " +
                      std::to_string(currentLevel));
  TakeLevel(*level);
  UiCanvasGameplay::Instance().ShowCanvas();
  With(UiTopbarGameplay::Instance(), [](auto& bar) { bar.InitData(); });
}

// Shared by loading and by the endless stage change, so that the level and its orders are replaced
// together.
void GamePlayManager::TakeLevel(const LevelData& level) {
  currentLevelData = level;
  GamePlayDataManager::Instance().CreatDataFoodLevel(level);
}

void GamePlayManager::ShowTemplate() {
  // A kitchen hidden by RefreshLevel is simply shown again. Another restaurant's kitchen can come
  // in only after CleanEveryThing has cleared objGamePlay.
  if (objGamePlay) return objGamePlay->SetActive(true);
  auto source = ResourceManager::Instance().LoadFileGameplay();
  // objGamePlay stays null, which StartLevel and WaitToCreatCus take as having no kitchen.
  if (!source) return;
  objGamePlay = World::Instantiate(*source, nullptr);
  FitScreen();
  objGamePlay->SetParent(rootGamePlay.Get());
  objGamePlay->SetLocalPosition({});
  objGamePlay->SetActive(true);
}

void GamePlayManager::FitScreen() {
  if (!objGamePlay) return;
  // Without a scaler the scale is 1. A size of 0.8 is kept, while 1.25 is cut to 1.
  float scale = LevelScreenScaler::Instance() ? LevelScreenScaler::Instance()->GetScaleSize() : 1;
  // A wider screen shows more of the room: enlarged, the kitchen's lowest row would be out of reach.
  objGamePlay->SetScale(std::min(scale, 1.f));
}

void GamePlayManager::AllowActiveSceneDelay() { StartRoutine(WaitToCreatCus()); }

Routine GamePlayManager::WaitToCreatCus() {
  // Without a kitchen or a level there is nothing to wait for: back to the map, and tell why.
  if (!objGamePlay || !hasLevel_) {
    co_await NextFrame();
    GameSceneManager::Instance().ActiveScene();
    // Comes before RefreshLevel, which resets boostData and the counters.
    LevelCharge::ReturnChosenBoosters();
    RefreshLevel();
    GameSceneManager::Instance().LoadScene(SCENE_NAME::MAP);
    UIUtils::ShowMsgBox({.message = "level_missing", .title = "notice", .yesText = "OK"});
    co_return;
  }
  // The instance is looked up anew at each check, as the manager may appear only while this waits.
  co_await Until([] { return CustomerManager::Instance() && CustomerManager::Instance()->DoneCreatCus(); });
  GameSceneManager::Instance().ActiveScene();
}

void GamePlayManager::StartLevel() {
  if (!objGamePlay || !hasLevel_) return;
  // A reason left from the last level has to go: CheckGameResult names a missing smile, coin or
  // dish only while this is None, and CallNeedSecondChance chooses its way by it.
  previousState = GamePreviousState::None;
  // Set before the goal popup opens, so that PauseGame and BeginHold already work behind it, and
  // BeginPlay can tell whether the level was left in the meantime.
  inGame = true;
  isPreventTouch = false;
  With(TutorialController::Instance(), [](auto& tutorial) { tutorial.OnSetUpLevelEvent(); });
  Popups::Open<UIGoal>({this, &GamePlayManager::OnGoalPopupHidden});
  With(LoadingController::Instance(), [](auto& screen) { screen.Raise(); });
  AudioManager::Instance().PlayAudio(AudioConstant::Bg_Gameplay);
  // Paired with the Unsubscribe in RefreshLevel; a level that is started must be refreshed before
  // the next one starts.
  EventManager::Subscribe(this, &GamePlayManager::OnBoostUnlimited);
}

void GamePlayManager::OnGoalPopupHidden() {
  // CheckPlayAnim is asked only in Normal mode. If it says yes, play begins half a second later
  // and touches are blocked until then.
  bool shows = currentMode == LevelModeType::Normal && UnlockAnimController::Instance() &&
               UnlockAnimController::Instance()->CheckPlayAnim();
  if (!shows) return BeginPlay();
  isPreventTouch = true;
  Tween::Delay(this, 0.5f, [this] {
    isPreventTouch = false;
    BeginPlay();
  }).UseRealTime();
}

void GamePlayManager::BeginPlay() {
  if (!inGame) return;  // it was left meanwhile
  // A lesson would lie above what holds the level, and wait for a guest who waits for that.
  waitsToBegin_ = HoldsLevel::IsAny();
  // waitsToBegin_ stays set, and UnPause calls BeginPlay again once the last hold has gone.
  if (waitsToBegin_) return BeginHold();
  With(TutorialController::Instance(), [](auto& tutorial) { tutorial.OnStartGameEvent(); });
  SpawnCustomer();
  onStartLevel();
  // Comes last: a pause can stop the start delay only after SpawnCustomer has made it.
  ApplicationActivity::Instance().PauseLevelIfAway();
}

void GamePlayManager::RefreshLevel() {
  AchievementManager::ResetCache();
  GameSupport::Reset();
  // The counters are cleared before onResetLevel fires, so its listeners already find an empty
  // level.
  ResetDataCache();
  TutorialController::Reset();
  onResetLevel();
  UiCanvasGameplay::Instance().HideCanvas();
  With(UiTopbarGameplay::Instance(), [](auto& bar) { bar.ResetTopbar(); });
  With(CustomerManager::Instance(), [](auto& customers) { customers.HideAllCus(); });
  if (objGamePlay) objGamePlay->SetActive(false);
  APIManager::ResetWatchAdsNM();
  EventManager::Unsubscribe(this, &GamePlayManager::OnBoostUnlimited);
}

// Leaves previousState to StartLevel. The lose counts also stay, as they run on from level to
// level until a win or an explicit reset.
void GamePlayManager::ResetDataCache() {
  dataCount = {};
  currentLevelData = {};
  hasGameResult = finishCountTime = false;
  countCusCreat = cusMiss = countTimeNSC = 0;
  boostData.Reset();
  inGame = waitsToBegin_ = false;
  KillSpawning();
  // A question still pending from this level would otherwise be put to the next one, where inGame
  // is true again.
  tweenAskAgain_.Kill();
}

void GamePlayManager::CleanEveryThing() {
  World::Destroy(objGamePlay);
  // ShowTemplate reuses whatever kitchen it finds here, so the pointer must be null for a new one
  // to be loaded.
  objGamePlay = nullptr;
  GamePlayDataManager::Instance().ClearCache();
  ResourceManager::Instance().ClearCache();
}

// --- customers

void GamePlayManager::KillSpawning() {
  tweenSpawnCus_.Kill();
  tweenDelayStartGame_.Kill();
}

void GamePlayManager::SpawnCustomer() {
  // Returns before KillSpawning, so a schedule that already runs is left as it is.
  if (TutorialController::pauseCreatCus) return;
  KillSpawning();  // one schedule at a time, however often time or customers are granted
  // The opening delay applies again after a second chance, since AddCusBySecondChance comes
  // through here too.
  tweenDelayStartGame_ =
      Tween::Delay(this, currentLevelData.delay_start_game, {this, &GamePlayManager::InitCus}).UseRealTime();
}

// One link of the chain: brings a customer and schedules the next link. An early return ends the
// chain until SpawnCustomer starts it afresh.
void GamePlayManager::InitCus() {
  tweenSpawnCus_.Kill();
  // A timed level goes by the clock and ignores num_cus: customers stop when less than one second
  // remains. Endless stages go by their number of customers even if they are timed.
  if (APIManager::IsLevelTime(currentLevelData) && !IsEndless()) {
    if (UiTopbarGameplay::Instance() && UiTopbarGameplay::Instance()->GetTimeRemain() < 1) return;
  } else {
    bool allCame = countCusCreat >= currentLevelData.num_cus;
    if (hasGameResult || (allCame && !IsEndless())) return;
    // In endless mode a full stage leads straight into the next. With the last stage at 8, stage 5
    // moves on to 6 and its first customer comes in this same call; at stage 8 the chain ends.
    if (allCame) {
      if (currentLevel >= APIManager::GetMaxLevelEndless()) return;
      NextStageEndless();
    }
  }
  With(CustomerManager::Instance(), [](auto& customers) { customers.CreateCus(); });
  InitCusDelay();
}

static constexpr float kCloseBehind = 1.2f;  // seconds between two who come together

static bool WantsMoreGuests(const LevelData& level) {
  return CustomerManager::Instance() && CustomerManager::Instance()->CountGuests() < level.min_cus;
}

void GamePlayManager::InitCusDelay() {
  float seconds = APIManager::GetTimeInitCus();
  if (WantsMoreGuests(currentLevelData)) seconds = std::min(seconds, kCloseBehind);
  tweenSpawnCus_.Kill();
  tweenSpawnCus_ = Tween::Delay(this, seconds, {this, &GamePlayManager::InitCus}).UseRealTime();
}

void GamePlayManager::HandleOrderOver() {
  // Only a living schedule is shortened, so a chain that has ended is not revived. With 3 seconds
  // left the wait restarts at 1.2; with 1 second left it stays, as a restart would make the guest
  // later.
  bool isDueLater =
      tweenSpawnCus_.IsAlive() && tweenSpawnCus_.Duration() - tweenSpawnCus_.Elapsed() > kCloseBehind;
  if (isDueLater && WantsMoreGuests(currentLevelData)) InitCusDelay();
}

void GamePlayManager::NextStageEndless() {
  ++currentLevel;
  // Only the customer counts start over. Gold, smiles and dishes stay in dataCount, so the score
  // runs on through the stages.
  countCusCreat = 0;
  dataCount.num_cus = 0;
  // If the new stage has no record, the data and orders of the one before stay in force.
  if (auto level = GamePlayDataManager::Instance().GetLevelDataEndless(currentLevel)) TakeLevel(*level);
  EventManager::Fire(ChangeStageEndlessEvent{});
  CheatManager::Instance().SetEndlessLv(currentLevel);
}

std::vector<std::string> GamePlayManager::GenerateFoodOrder() {
  return GamePlayDataManager::Instance().TakeOrder();
}

// --- counting

static void NoteScore(const LevelData& level) {
  // Has to be called after dataCount was raised, as the score is worked out from it.
  if (GamePlayManager::IsEndless())
    EventEndless::APIManager::NoteRun(APIManager::GetGameScore(level, GamePlayManager::dataCount));
}

void GamePlayManager::AddCoin(int coins) {
  if (boostData.doubleIncome) coins *= 2;
  // Gold is counted in any level, but onScoreChange fires only where the level asks for gold. With
  // doubleIncome, 30 coins count as 60.
  dataCount.gold += coins;
  NoteScore(currentLevelData);
  if (currentLevelData.gold >= 1) onScoreChange(coins);
}

// The number follows when the flying icon has arrived.
void GamePlayManager::AddSmile(int smiles) {
  if (boostData.doubleIncome) smiles *= 2;
  // Counted at once, only the notice is late: a result decided within the next 1.45 seconds
  // already includes these smiles.
  dataCount.smile += smiles;
  NoteScore(currentLevelData);
  if (APIManager::IsLevelSmile(currentLevelData))
    Tween::Delay(this, 1.45f, [smiles] { onScoreChange(smiles); }).UseRealTime();
}

void GamePlayManager::AddDish() {
  int dishes = boostData.doubleIncome ? 2 : 1;
  // Raised before the delayed notice, as in AddSmile, so a result check need not wait for the
  // icon.
  dataCount.dish += dishes;
  NoteScore(currentLevelData);
  if (APIManager::IsLevelDish(currentLevelData))
    Tween::Delay(this, 1.15f, [dishes] { onScoreChange(dishes); }).UseRealTime();
}

void GamePlayManager::AddFoodType(const std::string& foodName) {
  if (!APIManager::IsLevelFood(currentLevelData)) return;
  int count = boostData.doubleIncome ? 2 : 1;
  auto isIn = [&](const std::vector<std::string>& names) {
    return std::ranges::find(names, foodName) != names.end();
  };
  // The two goals are checked apart: a food named in both lists counts for both.
  if (isIn(currentLevelData.food_1_type)) dataCount.food_1 += count;
  if (isIn(currentLevelData.food_2_type)) dataCount.food_2 += count;
  // Passes 0, since one amount cannot tell the two foods apart; the real counts are in dataCount.
  // Fires even when the food belongs to neither goal.
  onScoreChange(0);
}

void GamePlayManager::HandleCusChange() {
  if (APIManager::IsLevelTime(currentLevelData)) return;
  ++dataCount.num_cus;
  onCusChange();
}

void GamePlayManager::Forbidden(int isForbidden, const char* log, GamePreviousState reason) {
  // The level's own rule decides: at 0 or less the mishap is merely counted.
  if (isForbidden <= 0) return;
  Log::Error(log);
  // Must be set before the call below, which chooses lesson, offer or loss by this reason.
  previousState = reason;
  CallNeedSecondChance();
}

void GamePlayManager::HandleBurnItem() {
  ++dataCount.no_burn;
  Forbidden(currentLevelData.no_fired, "HandleBurnItem", GamePreviousState::Burn);
}
void GamePlayManager::HandleTrashItem() {
  ++dataCount.no_trash;
  Forbidden(currentLevelData.no_trash, "HandleTrashItem", GamePreviousState::Trash);
}
void GamePlayManager::HandleMissOrder() {
  ++dataCount.no_cus_leave;
  Forbidden(currentLevelData.no_cus_leave, "HandleMissOrder", GamePreviousState::MissOrder);
}

void GamePlayManager::HandleCusGoOut() {
  // With 10 customers in the level, a count of 9 leaves 1 and play goes on; at 10 nothing is left
  // and the result is due. HandleCusChange must therefore have counted the guest before this is
  // called.
  if (!IsEndless() && currentLevelData.num_cus - dataCount.num_cus < 1) CheckGameResult();
}

// --- the result

bool GamePlayManager::IsGoalReached() const {
  // Both foods must be reached. One with a required number of 0 is met from the start.
  if (APIManager::IsLevelFood(currentLevelData))
    return dataCount.food_1 >= currentLevelData.food_1_num && dataCount.food_2 >= currentLevelData.food_2_num;
  return APIManager::GetGameScore(currentLevelData, dataCount) >= APIManager::GetLevelGoal(currentLevelData);
}

void GamePlayManager::CheckGameResult() {
  if (hasGameResult) return;
  if (IsGoalReached()) return HandleGameWin();
  if (APIManager::IsLevelFood(currentLevelData)) {
    previousState = GamePreviousState::NotEnoughFood;
  } else {
    Log::Error("CheckGameResult HandleGameLose score not enough");
    // An earlier reason such as Burn is kept. Otherwise the first goal the level has is named:
    // with both smile and gold set, it is NotEnoughSmile.
    if (previousState == GamePreviousState::None) {
      if (currentLevelData.smile >= 1)
        previousState = GamePreviousState::NotEnoughSmile;
      else if (currentLevelData.gold > 0)
        previousState = GamePreviousState::NotEnoughCoin;
      else if (currentLevelData.dish > 0)
        previousState = GamePreviousState::NotEnoughDish;
    }
  }
  CallNeedSecondChance();
}

void GamePlayManager::Pause() {
  // Marks a pause that EndHold must not lift; UnPause clears the mark.
  isPauseAsked_ = true;
  StandStill();
}

void GamePlayManager::StandStill() {
  // Set before onGamePause fires, so listeners already see a paused level. tweenAskAgain_ is not
  // stopped here: it has to go on asking until the pause is over.
  isPaused = true;
  onGamePause();
  tweenSpawnCus_.Pause();
  tweenDelayStartGame_.Pause();
}

static bool IsForbidden(GamePreviousState reason) {
  return reason == GamePreviousState::MissOrder || reason == GamePreviousState::Trash ||
         reason == GamePreviousState::Burn;
}

// The level runs again while the popup that had paused it is still closing. What ends it just then would
// otherwise be forgotten, and the level would never end.
void GamePlayManager::AskAgainLater() {
  tweenAskAgain_.Kill();
  tweenAskAgain_ = Tween::Delay(this, 0.05f, [this] {
                     // While the level stands still, this only schedules itself again, every 0.05
                     // seconds.
                     if (isPaused) return AskAgainLater();
                     // A mishap keeps its reason and is put forward again; anything else is
                     // weighed anew, as the goal may have been reached by now.
                     IsForbidden(previousState) ? CallNeedSecondChance() : CheckGameResult();
                   }).UseRealTime();
}

void GamePlayManager::CallNeedSecondChance() {
  if (hasGameResult || !inGame) return;
  if (!PopupManager::Instance().IsNoActivePopup()) {
    // If a pause was asked for, nothing is scheduled; otherwise the level runs behind a closing
    // popup and the question is put again shortly.
    if (!isPauseAsked_) AskAgainLater();
    return;
  }
  // The question is being dealt with now, so a pending repeat must not raise it again.
  tweenAskAgain_.Kill();
  if (IsForbidden(previousState) && CustomerManager::AreAllServed()) {
    // With None, CheckGameResult either finds a win or returns here with a reason that is no
    // mishap, so the two calls cannot circle.
    previousState = GamePreviousState::None;  // the goal alone decides
    return CheckGameResult();
  }
  // After a second chance in Normal mode, a further mishap no longer spoils a goal that is already
  // reached. Without one, the mishap goes on to the checks below.
  bool wasForgiven = currentMode == LevelModeType::Normal && countTimeNSC > 0;
  if (IsForbidden(previousState) && IsGoalReached() && wasForgiven) return HandleGameWin();
  if (!GameUtils::IsFeatureUnlocked(TableGlobal::Get().secondChanceUnlock)) {
    Log::Error("nsc chua unlock");
    return HandleGameLose();
  }
  // No offer is made for a mishap when the level can no longer be won. A plain shortfall is not
  // put to this test.
  if (IsForbidden(previousState) && !OrdersToWin::CanStillWin()) return HandleGameLose();
  Pause();
  AudioManager::Instance().PauseAll();
  Action<> offer(this, [] { Open(UIConstants::UISecondChance); });
  // A mishap hands the offer to its lesson as a callback, together with the place to point at. A
  // shortfall has no lesson and goes to CheckShowNeedMore.
  if (previousState == GamePreviousState::Burn)
    TutorialController::ShowTutLevelBurn(focusPos, offer);
  else if (previousState == GamePreviousState::Trash)
    TutorialController::ShowTutLevelTrash(focusPos, offer);
  else if (previousState == GamePreviousState::MissOrder)
    TutorialController::ShowTutLevelCusLeave(focusPos, offer);
  else
    APIManager::CheckShowNeedMore();
}

void GamePlayManager::HandleGameWin() {
  if (hasGameResult || !inGame) return;
  // Set before anything else happens, so that a call coming back from the steps below cannot
  // decide the level twice.
  hasGameResult = true;
  previousState = GamePreviousState::Win;
  LevelManager::OnGameWin(currentRegion, currentRes, currentLevel);
  countGameLose = countGameLoseShowFailurePack = 0;
  KillSpawning();
  AudioManager::Instance().StopAll();
  if (currentMode == LevelModeType::WorldTour || currentMode == LevelModeType::Tulip)
    TourLevel::OnWin();
  else
    Open(IsReplayLevel() ? UIConstants::UIGameWinReplay : UIConstants::UIGameWin);
  // Fired on a win; HandleGameLose announces itself through Pause and its onGamePause instead.
  onGameFinish();
}

void GamePlayManager::HandleGameLose() {
  if (hasGameResult || !inGame) return;
  hasGameResult = true;
  // Only a loss in Normal mode is reported here, whereas HandleGameWin reports a win in any mode.
  if (currentMode == LevelModeType::Normal) LevelManager::OnGameLose(currentRegion, currentRes, currentLevel);
  KillSpawning();
  AudioManager::Instance().StopAll();
  // Has to follow StopAll, which would otherwise cut this sound off too.
  AudioManager::Instance().PlayAudio(AudioConstant::Game_Lose);
  Pause();
  // Losses in Endless and Tulip do not count towards the two lose counters.
  if (currentMode == LevelModeType::Normal || currentMode == LevelModeType::WorldTour) {
    ++countGameLose;
    ++countGameLoseShowFailurePack;
  }
  switch (currentMode) {
    case LevelModeType::Normal:
      return Open(UIConstants::UIGameLose);
    case LevelModeType::WorldTour:
    case LevelModeType::Tulip:
      return TourLevel::OnLose();
    case LevelModeType::Endless:
      return Open(UIConstants::UIFinishEndless);
  }
}

void GamePlayManager::PauseGame(bool showPopup) {
  // A pause already asked for is not repeated. A mere hold does not stand in the way: the pause
  // asked for now then outlasts it.
  if (hasGameResult || !inGame || isPauseAsked_) return;
  Pause();
  if (!TutorialController::hasTut) AudioManager::Instance().PauseAll();  // but not the popup's own sound
  if (showPopup) Open(UIConstants::UIGamePause);
}

void GamePlayManager::UnPause() {
  // Cleared even if a hold keeps the level still, so that EndHold can resume it later.
  isPauseAsked_ = false;
  if (!isPaused || HoldsLevel::IsAny()) return;
  isPaused = false;
  onUnPause();
  tweenSpawnCus_.Play();
  tweenDelayStartGame_.Play();
  // The mark is taken off as it is read, so the level begins once. The call is kept in
  // tweenDelayStartGame_, where a new pause or KillSpawning still reaches it.
  if (std::exchange(waitsToBegin_, false))
    tweenDelayStartGame_ = Tween::Delay(this, 0, {this, &GamePlayManager::BeginPlay}).UseRealTime();
  AudioManager::Instance().UnPauseAll();
}

void GamePlayManager::BeginHold() {
  if (hasGameResult || !inGame) return;
  // StandStill instead of Pause: isPauseAsked_ stays as it was, which tells EndHold whether
  // somebody else still wants the level paused.
  StandStill();
  AudioManager::Instance().PauseAll();
}

void GamePlayManager::EndHold() {
  if (!isPauseAsked_) UnPause();
}

void GamePlayManager::AddCusBySecondChance(int count, bool clearMissed) {
  // Both counts go back together. With 10 of 10 customers gone and a count of 3, both become 7, so
  // three more come and the result waits for them. Neither falls below 0.
  dataCount.num_cus = std::max(0, dataCount.num_cus - count);
  countCusCreat = std::max(0, countCusCreat - count);
  With(UiTopbarGameplay::Instance(), [](auto& bar) { bar.CountDownCus(); });
  // The chain has ended if all customers had come, so it must be started again.
  SpawnCustomer();
  if (clearMissed) cusMiss = 0;
}

void GamePlayManager::AddTimeBySecondChance(int seconds) {
  With(UiTopbarGameplay::Instance(), [&](auto& bar) { bar.AddTime(seconds); });
}

void GamePlayManager::OnBoostUnlimited(BoostUnlimitGPChangeEvent event) {
  if (!inGame) return;
  // The event also switches a boost off, when hasUnlimit is false. Boosts without a flag here
  // change nothing, but the icons are still checked.
  switch (event.boostType) {
    case BoostType::NoBurnt:
      boostData.noBurnt = event.hasUnlimit;
      break;
    case BoostType::InstantCook:
      boostData.instantCook = event.hasUnlimit;
      break;
    case BoostType::DoubleCoin:
      boostData.doubleIncome = event.hasUnlimit;
      break;
    case BoostType::FreezeCombo:
      boostData.freezeCombo = event.hasUnlimit;
      break;
    case BoostType::InstantServe:
      boostData.instantServe = event.hasUnlimit;
      break;
    default:
      break;
  }
  With(UiTopbarGameplay::Instance(), [](auto& bar) { bar.CheckUsingBoostIcon(); });
}

}  // namespace GamePlay

/*
 * Fills the popup shown before a level and carries out Play and the ways of leaving. Init stores
 * the level, sets the look, and then shows the goal, a lesson and the advice on boosters in that
 * order, as later steps build on earlier ones. Play passes through the check for lives and any
 * waiting upgrade, then either restarts inside the running level or enters from the map, where the
 * chosen boosters are paid for. Leaving without playing fires LevelGoalQuit, on which the booster
 * buttons drop their choice.
 */
#include "game/level_screens/start/LevelGoalController.h"

#include "game/core/EventManager.h"
#include "game/core/events/LevelEvents.h"
#include "game/core/text/I18nExtension.h"
#include "game/data/HeartManager.h"
#include "game/data/analytics/GameAnalytics.h"
#include "game/data/tables/RestDataManager.h"
#include "game/data/tables/TableTutorialMap.h"
#include "game/events/leaderboard/endless/EventEndlessAPIManager.h"
#include "game/events/stages/tours/TourLevel.h"
#include "game/gameplay/APIManager.h"
#include "game/gameplay/GamePlayManager.h"
#include "game/goals/achievements/AchievementManager.h"
#include "game/level_screens/hud/UiTopbarGameplay.h"
#include "game/level_screens/results/LevelResult.h"
#include "game/level_screens/start/BoostHelper.h"
#include "game/level_screens/start/LevelCharge.h"
#include "game/map/TutorialMapManager.h"
#include "game/monetisation/shop/BuyHeartController.h"
#include "game/progression/upgrades/UpgradeClaimController.h"
#include "game/ui/popups/PopupManager.h"
#include "game/ui/popups/Popups.h"
#include "game/ui/popups/UIConstants.h"

COMPONENT(LevelGoalController);

using GamePlay::APIManager;
using GamePlay::GamePlayManager;
using GamePlay::LevelModeType;

// On the map there may be no GamePlayManager at all, which counts as not being in a game.
static bool IsInGame() { return GamePlayManager::Instance() && GamePlayManager::Instance()->IsInGame(); }
static void UnPause() {
  if (GamePlayManager::Instance()) GamePlayManager::Instance()->UnPause();
}

void LevelGoalController::InitEvents() {
  for (const Ref<Button>& play : {btnPlay, btnPlayHard})
    play->AddListener({this, &LevelGoalController::OnClickBtnPlay});
  // The info button of the hard look is optional, so it is tested before use.
  for (Button* info : {btnInfo.Get(), btnInfoHard.Get()})
    if (info) info->AddListener({this, &LevelGoalController::OnClickBtnInfo});
  // The listener keeps a reference to the Ref itself, so pass members of this popup here; a local
  // or temporary Ref would be gone by the time of the tap.
  auto explain = [this](const Ref<Button>& element, const char* term) {
    element->AddListener({this, [this, &element, term] { Explain(*element, term); }});
  };
  explain(levelGoalType, GoalTerm());
  explain(noTrash, "lv_goal_trash");
  explain(noBurnt, "lv_goal_no_burnt");
  explain(noMissOrder, "lv_goal_miss_order");
  explain(rootFood1, "lv_goal_food");
  explain(rootFood2, "lv_goal_food");
}

// --- what is shown

void LevelGoalController::Init(const LevelData& data, int level, int customLevel) {
  levelData = data;
  levelId = level;
  isTourStop_ = customLevel != -1;
  if (isTourStop_) TourLevel::NoteRun(LevelModeType::WorldTour);
  txtTitle->SetText(LevelResult::Title(isTourStop_ ? customLevel : levelId));
  // The replay mark and the hard parts start hidden. A stop of the tour leaves them so, since both
  // are decided for levels of the restaurant alone.
  iconReplay->SetActive(false);
  for (const Ref<Node>& hard : {Ref<Node>(&txtTitleHard->node()), Ref<Node>(&btnPlayHard->node()),
                                Ref<Node>(&txtSelectBoostHard->node())})
    hard->SetActive(false);
  if (!isTourStop_) {
    if (levelData.show_ui_hard == 1) ShowHardLook();
    bool isReplay = RestDataManager::IsLevelChallenge(levelId, GamePlayManager::currentRes);
    iconReplay->SetActive(isReplay);
    if (isReplay)
      for (const Ref<Text>& label : {txtSelectBoost, txtSelectBoostHard}) label->SetTerm("replay_pays");
  }
  // Comes after the hard look, which switches on a label that HideBoosters has to switch off
  // again.
  if (!BoosterController::IsAnyOpen()) HideBoosters();
  ShowGoal();
  // The lesson must be known before Recommend, which lets its key choose the arrows.
  StartLesson();
  if (!isTourStop_) boosterCtrl->RecommendBoostAfterLosing();
  Recommend();
  AchievementManager::CheckLevelTypeToAddDoubleFood(levelData);
  if (dropDownController) dropDownController->Init(levelData, isTourStop_);
  if (isTourStop_) raceDropdown->SetActive(false);
}

void LevelGoalController::ShowHardLook() {
  imgTitle->SetSprite(sprTitleHard);
  imgBg->SetSprite(sprBgHard);
  imgInside->SetSprite(sprInsideHard);
  txtTitleHard->SetText(I18nExtension::GetTextI18n("level_hard") + " " + std::to_string(levelId));
  txtTitleHard->node().SetActive(true);
  // Both Play buttons have the same listener, so changing which one is seen does not change what a
  // tap does.
  btnPlayHard->node().SetActive(true);
  txtSelectBoostHard->node().SetActive(true);
  txtTitle->node().SetActive(false);
  btnPlay->node().SetActive(false);
  txtSelectBoost->node().SetActive(false);
}

// A row of locks says nothing to who has met no booster yet.
void LevelGoalController::HideBoosters() {
  for (Node* part :
       {&boosterCtrl->node(), &txtSelectBoost->node(), &txtSelectBoostHard->node(), &btnInfo->node()})
    part->SetActive(false);
  // The popup loses the height of the hidden row: 1000 becomes 740. It is taken from the present
  // size, so a second call would shrink the popup once more.
  constexpr float kHeight = 260;
  root->SetSize(root->Size() - Vec2{0, kHeight});
}

void LevelGoalController::ShowGoal() {
  txtTask->SetText(LevelResult::GoalText(levelData));
  bool isFood = APIManager::IsLevelFood(levelData);
  int foods = APIManager::GetNumFoodType(levelData);
  levelGoalType->node().SetActive(!isFood);
  // No food type hides both places, one shows the first, two show both.
  rootFood1->node().SetActive(foods >= 1);
  rootFood2->node().SetActive(foods >= 2);
  noTrash->node().SetActive(APIManager::IsLevelTrash(levelData));
  noMissOrder->node().SetActive(APIManager::IsLevelMissOrder(levelData));
  noBurnt->node().SetActive(APIManager::IsLevelNoBurn(levelData));
  // A level without food has one picture and one number; the food places are already hidden and
  // need no filling.
  if (!isFood) {
    levelGoalIcon->SetSprite(UiTopbarGameplay::GoalPicture(levelData));
    txtGoal->SetText(std::to_string(APIManager::GetLevelGoal(levelData)));
    return;
  }
  txtGoalFood1->SetText(std::to_string(levelData.food_1_num));
  txtGoalFood2->SetText(std::to_string(levelData.food_2_num));
  // A dish is put in place only for a type that the level has.
  if (foods >= 1) LevelResult::ShowFood(levelData.food_1_type, *foodParent1);
  if (foods >= 2) LevelResult::ShowFood(levelData.food_2_type, *foodParent2);
}

void LevelGoalController::StartLesson() {
  auto& lessons = TutorialMapManager::Instance();
  // Lessons belong to restaurant levels opened from the map, not to tour stops or to a level that
  // is being played again.
  if (isTourStop_ || IsInGame() ||
      !lessons.IsTutorialTrigger(TUTORIAL_LOCATION::LEVEL_GOAL, levelId, GamePlayManager::currentRes))
    return;
  currentTutData = lessons.GetCurrent();
  // With one of these three lessons the boosters cost nothing; CheckMinusBoost reads the flag when
  // the level is entered.
  if (currentTutData)
    for (const char* gift : {"mtut_lv7", "mtut_lv28", "mtut_lv30"})
      tutBoost |= currentTutData->save_key == gift;
  lessons.StartTutorial();
}

void LevelGoalController::Recommend() {
  // A running lesson has the say over the arrows, and the table of advice is left unread.
  if (currentTutData) return boosterCtrl->ShowRecommendOnTutorial(currentTutData->save_key);
  boosterCtrl->RecommendBoost(levelData);
}

// --- play

void LevelGoalController::OnClickBtnPlay() {
  // The goal may have opened by itself. Tours have lives of their own.
  if (!isTourStop_ && !HeartManager::CanPlay()) return Popups::Open<BuyHeartController>();
  // An upgrade may have arrived while this was open.
  if (!UpgradeClaimController::HandOver({this, &LevelGoalController::Play})) Play();
}

// Called at once, or later by HandOver when an upgrade is handed over first. Tracking comes last
// because it reads the current mode, which the entry from the map has just been given.
void LevelGoalController::Play() {
  OnHideAnimation();
  if (IsInGame())
    RestartInPlace();
  else
    EnterFromMap();
  TrackPlay();
  AchievementManager::CountPlayOneLevelPerDay();
}

// After a win, Play goes on to the next level: from level 7 it starts 8. After any other end it
// starts 7 again. No booster is charged on this path.
void LevelGoalController::RestartInPlace() {
  bool wasWon = GamePlayManager::previousState == GamePlay::GamePreviousState::Win;
  LevelResult::Again(GamePlayManager::currentLevel + (wasWon ? 1 : 0));
}

void LevelGoalController::EnterFromMap() {
  APIManager::Enter(levelId, isTourStop_ ? LevelModeType::WorldTour : LevelModeType::Normal);
  EventEndless::APIManager::CheckToGetNewLeader();
  // Charged after Enter has been given the mode, because LevelCharge reads the current mode for
  // its analytics.
  CheckMinusBoost();
}

// A lesson's gift covers the whole choice: nothing is taken, whichever boosters are switched on.
void LevelGoalController::CheckMinusBoost() {
  if (!tutBoost) LevelCharge::TakeChosenBoosters();
}

// Reports the boosters that are switched on, whether or not they were charged.
void LevelGoalController::TrackPlay() const {
  const auto& boosts = GamePlayManager::boostData;
  bool isWorldTour = GamePlayManager::currentMode == LevelModeType::WorldTour;
  GameAnalytics::TrackEventGamePlayOld("ClickPlayLevel",
                                       {{"boost_x2_coin", int(boosts.doubleIncome)},
                                        {"instant_cook", int(boosts.instantCook)},
                                        {"no_burnt", int(boosts.noBurnt)},
                                        {"freeze_combo", int(boosts.freezeCombo)},
                                        {"instant_serve", int(boosts.instantServe)},
                                        {"gameplay_mode", isWorldTour ? "WorldTour" : "Normal"}});
  if (isWorldTour) GameAnalytics::TrackEvent("ClickPlayWorldTour");
}

// --- other ways out

void LevelGoalController::OnClickBtnClose() {
  // Asked once before anything closes, so that the pause and the way back to the map rest on the
  // same answer.
  bool wasInGame = IsInGame();
  // Inside a level it stays paused until the map has taken its place: nothing may move behind the loading
  // screen.
  if (!wasInGame) UnPause();
  UIPopup::OnClickBtnClose();
  EventManager::Fire(LevelGoalQuit{});
  if (wasInGame) LevelResult::BackToMap();
}

void LevelGoalController::OnClickBtnOutSide() {
  // Inside a level a tap beside the popup does nothing; the player has to use Play or the close
  // button.
  if (IsInGame()) return;
  UnPause();
  UIPopup::OnClickBtnOutSide();
  EventManager::Fire(LevelGoalQuit{});
}

// --- hints

const char* LevelGoalController::GoalTerm() const {
  // The first goal that is set wins, so gold 500 with smile 3 explains the coins. The empty term
  // for other levels makes Explain show no bubble.
  return levelData.gold >= 1    ? "lv_goal_coin"
         : levelData.smile >= 1 ? "lv_goal_smile"
         : levelData.dish >= 1  ? "lv_goal_dish"
                                : "";
}

// The row and the popup each have a bubble, so the row's is removed first to keep the two from
// standing together. This happens for an empty term too.
void LevelGoalController::Explain(const Button& element, const char* term) {
  boosterCtrl->HideHintText();
  if (*term) hint.Toggle(element.node(), offset, term);
}

void LevelGoalController::OnClickBtnInfo() {
  HideHintText();  // hints lie above every popup
  boosterCtrl->HideHintText();
  Popups::Open<BoostHelper>();
}

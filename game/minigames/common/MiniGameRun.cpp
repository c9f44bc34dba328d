/*
 * Carries one run of a mini-game from its first deal to the finish popup. NewRun clears the run's
 * state and StartLevel deals a level; a won level goes through CountLevel and AddScore, which
 * saves the record and moves the milestones, before the next StartLevel. Delays and the clock
 * belong to the current deal: NewDeal ends them before a level is set up and again at the finish.
 * isPaused_ holds back the clock and the waiting delays, and isOver_ keeps the offers, the pause
 * and a second finish from opening after the end.
 */
#include "game/minigames/common/MiniGameRun.h"

#include "engine/app/App.h"
#include "engine/canvas/Screen.h"
#include "game/data/DataManager.h"
#include "game/data/DataMiniGame.h"
#include "game/data/analytics/GameAnalytics.h"
#include "game/data/tables/TableMiniGame.h"
#include "game/events/EndedGifts.h"
#include "game/map/MapController.h"
#include "game/minigames/hub/MiniGameController.h"
#include "game/tester/CheatManager.h"
#include "game/ui/popups/HoldsLevel.h"
#include "game/ui/resources/AudioManager.h"

// Behind a game nobody sees it, but all that moves there would be drawn.
static void ShowMap(bool isShown) {
  if (auto* map = MapController::Instance())
    map->node().GetOrAddComponent<CanvasGroup>()->SetAlpha(isShown ? 1.f : 0.f);
}

void MiniGameRun::OnCreate() {
  SingletonOnce::OnCreate();
  ShowMap(false);
  App::onFocus.Add({this, &MiniGameRun::OnAway});
  App::onPause.Add({this, &MiniGameRun::OnAway});
  Screen::onResize.Add({this, [this] { FitScreen(); }});
  HoldsLevel::onBegin.Add({this, &MiniGameRun::OnPauseByDevice});
}
void MiniGameRun::OnDestroy() {
  ShowMap(true);
  App::onFocus.Remove({this, &MiniGameRun::OnAway});
  App::onPause.Remove({this, &MiniGameRun::OnAway});
  SingletonOnce::OnDestroy();
}

void MiniGameRun::OnStart() {
  btnPause->AddListener({this, &MiniGameRun::OnClickBtnPause});
  btnHelp->AddListener({this, &MiniGameRun::OnClickBtnHelp});
  btnCheat->AddListener({this, &MiniGameRun::OnClickBtnCheat});
  btnCheat->node().SetActive(false);
  CheatManager::AskServer({this, [this](bool isTester) { btnCheat->node().SetActive(isTester); }});
  // Set before NewRun, since the first level may already start the clock.
  timer->onOver = {this, &MiniGameRun::OnTimeOver};
  NewRun();
  help->CheckHasTut();
  milestones->rewardBubble->node().SetParent(&stage->node());  // it reaches over the board
  StartRoutine(Appear());
}

// The ground comes first and alone. It takes some pictures until it is at hand in the screen's size, and as
// long would be drawn slowly wherever something moves before it.
Routine MiniGameRun::Appear() {
  constexpr int kPictures = 5;
  stage->SetAlpha(0);
  for (int i = 0; i < kPictures; ++i) co_await NextFrame();
  stage->SetAlpha(1);
}

std::string MiniGameRun::GameName() {
  const auto& game = MiniGameController::currentModelGame;
  return game ? game->game_name : "";
}

// --- the run

void MiniGameRun::NewRun() {
  isPaused_ = isOver_ = false;
  ShowPlayArea(true);
  takenSecondChances_ = takenMoreTime_ = {};
  currentLevelPlay = 1;
  currentScore = 0;
  // Must go before AddScore(0): SetUpUI starts counting from keptStage, and a stage kept from the
  // former run would stay reached at score 0.
  milestones->keptStage = -1;
  // Read before AddScore, which writes the same key: with 0 points it puts back the larger of 0
  // and this record.
  scoreToBeat = DataManager::Get().minigame.GetInt(Names().bestScoreKey);
  AddScore(0);
  OnNewRun();
  StartLevel();
}

void MiniGameRun::StartLevel() {
  NewDeal();
  blockTouch->SetActive(false);
  PrepareLevel();
}

void MiniGameRun::CountLevel(int points) {
  ++currentLevelPlay;
  AddScore(points);
}

void MiniGameRun::FinishLevel(int points) {
  CountLevel(points);
  StartLevel();
}

void MiniGameRun::AddScore(int points) {
  currentScore += points;
  // Now, as the phone may end the run. It is lower again after a step back.
  DataManager::Get().minigame.SetInt(Names().bestScoreKey, std::max(currentScore, scoreToBeat));
  // SetUpUI overwrites currentStage, so the old one is kept to see a change. The gift is promised
  // anew when the stage falls too, and with an empty list at -1.
  int before = milestones->currentStage;
  milestones->SetUpUI(currentScore);
  if (milestones->currentStage != before)
    EndedGifts::Promise("MiniGame/name_" + std::to_string(static_cast<int>(Names().type)), GiftReached());
  txtScore->SetText(std::to_string(currentScore));
}

std::vector<GameRewardItem> MiniGameRun::GiftReached() const {
  int stage = milestones->currentStage;
  // Pays the highest milestone reached, not the sum of it and those below. The index fits because
  // RewardController counts over the same Rules().milestones.
  return stage < 0 ? std::vector<GameRewardItem>() : Rules().milestones[stage].rewards;
}

void MiniGameRun::ShowFinishPopup(bool withSound) {
  if (isOver_) return;
  isOver_ = true;
  NewDeal();
  // The last move takes a moment, in which any of them may have been opened.
  if (boosterSale->IsShown()) boosterSale->Close();
  // finish is among the panels, so this loop has to run before ShowResult or it would hide the
  // result.
  for (MiniGamePanel* panel : Panels()) panel->Hide();
  if (withSound) AudioManager::Instance().PlayAudio(AudioConstant::Mini_Game_Win);
  finish->ShowResult();
}
void MiniGameRun::ShowGameFinish() { ShowFinishPopup(Names().cheersWhoGivesUp); }

void MiniGameRun::OnTimeOver() { moreTime ? ShowNeedMoreTime() : ShowNSC(); }
void MiniGameRun::ShowNeedMoreTime() {
  if (!isOver_ && moreTime) moreTime->Show();
}
void MiniGameRun::ShowNSC() {
  if (moreTime) moreTime->Hide();
  if (isOver_) return;
  // With goals of 100 and 300, a score of 320 has reached stage 1; if it then drops to 250,
  // SetUpUI still starts from 1 and the second gift stays.
  milestones->keptStage = milestones->currentStage;  // the level begins anew, without the points it brought
  secondChance->Show();
}

void MiniGameRun::TakeBooster(BoostType type) {
  DataMiniGame::MinusBooster(type, 1,
                             {{"location", GameAnalytics::GetTrackingLocation()},
                              {"mini_game_name", GameName()},
                              {"level", std::to_string(currentLevelPlay)}});
}

BoosterAdvertNames MiniGameRun::BoosterAdvert(const MiniGameBoostData& row) const {
  return {"MiniGameWatchAdsBoostByGame_" + GameName(), "WATCH_ADS_BOOST" + row.name + "_CLICK", false};
}

// --- time

void MiniGameRun::NewDeal() {
  for (const Planned& one : planned_) one.tween.Kill();
  planned_.clear();
  timer->Stop();
}

Tween MiniGameRun::Plan(float seconds, Action<> action, bool waits) {
  // Delays that have run out are dropped here, so the list does not grow over a long level.
  std::erase_if(planned_, [](const Planned& one) { return !one.tween.IsAlive(); });
  Tween tween = Tween::Delay(this, seconds, std::move(action));
  // A delay planned during a pause starts out paused, and UnPauseTimer sets it going with the
  // others.
  if (waits && isPaused_) tween.Pause();
  planned_.push_back({tween, waits});
  return tween;
}
Tween MiniGameRun::Later(float seconds, Action<> action) { return Plan(seconds, std::move(action), true); }
Tween MiniGameRun::LaterAnyway(float seconds, Action<> action) {
  return Plan(seconds, std::move(action), false);
}

void MiniGameRun::StartTimer(float from, float seconds) {
  timer->Run(from, seconds);
  // Run makes a new tween, which would drain during a pause if it were not stopped here.
  if (isPaused_) timer->Pause();
}

void MiniGameRun::PauseTimer() {
  isPaused_ = true;
  ShowPlayArea(false);  // nobody studies the board while the clock stands
  timer->Pause();
  for (const Planned& one : planned_)
    if (one.waits) one.tween.Pause();
}
void MiniGameRun::UnPauseTimer() {
  isPaused_ = false;
  ShowPlayArea(true);
  timer->UnPause();
  for (const Planned& one : planned_)
    if (one.waits) one.tween.Play();
}

// --- what lies over the board

std::vector<MiniGamePanel*> MiniGameRun::Panels() const {
  std::vector<MiniGamePanel*> panels{secondChance.Get(), moreTime.Get(), pausePanel.Get(),
                                     help.Get(),         finish.Get(),   boosterSale.Get()};
  std::erase(panels, nullptr);
  return panels;
}
bool MiniGameRun::HasPanel() const { return std::ranges::any_of(Panels(), &MiniGamePanel::IsShown); }

void MiniGameRun::OnClickBtnPause() {
  // The focus and pause events of the device come here too, perhaps several for one absence; while
  // the pause panel is open, HasPanel stops the repeats.
  if (isOver_ || HasPanel() || !CanPause()) return;
  PauseTimer();
  pausePanel->Show();
}
void MiniGameRun::OnClickBtnHelp() {
  if (!isOver_ && !HasPanel()) help->Open();
}
void MiniGameRun::OnClickBtnCheat() {
  if (!isOver_ && !HasPanel()) SkipLevel();
}
void MiniGameRun::ShowPlayArea(bool isShown) { playArea->SetScale(isShown ? 1.f : 0.f); }

void MiniGameRun::LayOut(GridLayout& grid, int columns, int cells, int size) const {
  grid.columns = std::max(1, columns);
  // Rounded up: 10 cells in 4 columns give (10 + 3) / 4 = 3 rows.
  int rows = (cells + grid.columns - 1) / grid.columns;
  Vec2 area = playArea->Size();
  // A row of n cells has n - 1 gaps, so one spacing is added before dividing and taken off each
  // share. For 4 columns in a width of 400 with spacing 10: 410 / 4 - 10 = 92.5, and 4 * 92.5 + 3
  // * 10 = 400.
  float across = (area.x + grid.spacing.x) / static_cast<float>(grid.columns) - grid.spacing.x;
  float down = (area.y + grid.spacing.y) / static_cast<float>(std::max(1, rows)) - grid.spacing.y;
  float side = std::min({static_cast<float>(size), across, down});
  grid.cell = {side, side};
}

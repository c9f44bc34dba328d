/*
 * Runs the stages: draws one, turns taps into moves, and answers the clock, the boosters and a
 * win. The board changes as soon as a move is made while TubeLayout still animates it, so points
 * and the check for a win wait for the landing callback. flights_ counts the balls on their way,
 * and the last one down decides what comes next. PrepareLevel has to set up the board before taps
 * or boosters arrive.
 */
#include "game/minigames/ball_sort/GameManager.h"

#include <fmt/format.h>

#include <array>
#include <utility>

#include "engine/data/Random.h"
#include "game/core/text/I18nExtension.h"
#include "game/data/DataManager.h"
#include "game/data/DataMiniGame.h"
#include "game/ui/messages/TipText.h"
#include "game/ui/resources/AudioManager.h"

namespace Quenmara::MiniGame::BallSort::Data {

COMPONENT_AS(GameManager, BallSort.GameManager);

static void Hear(const char* sound) { AudioManager::Instance().PlayAudio(sound); }

// --- what it is among the mini-games

const MiniGameNames& GameManager::Names() const {
  static const MiniGameNames names{
      .type = MinigameType::BallSort,
      .bestScoreKey = "bs_best_score",
      .tutorialKey = "bs_first_time",
      .secondChance = {"BallSortNSC", "WATCH_NSC_BALL_SORT_CLICK", "BUY_NSC_BALL_SORT"},
      .moreTime = {"BallSortNMT", "WATCH_NMT_BALL_SORT_CLICK", "BUY_NMT_BALL_SORT"},
      .claimEvent = "ClaimBallSort",
      .claimDetail = "claim mini game ball sort"};
  return names;
}

void GameManager::OnCreate() {
  SingletonOnce::OnCreate();
  timer->looksByFill = true;
  stageInfo->SetParent(&header->node());
  tubeLayoutComponent->onClickTube = {this, &GameManager::OnClickTubeObject};
}

bool GameManager::LoadData() {
  BallSortGameData::LoadLevelConfig();
  if (!BallSortGameData::levelConfig) return false;
  rules_ = BallSortGameData::levelConfig->Rules();
  return LoadLevelData();
}

GameState GameManager::State() const {
  // The order matters: help hides every other state, and a won stage stays WIN even while balls
  // move.
  if (IsHelpShown()) return GameState::IN_TUTORIAL;
  if (isWon_) return GameState::WIN;
  if (isTimeOver_) return GameState::LOSE;
  return flights_ > 0 ? GameState::MOVING : GameState::PLAYING;
}

// --- stages

bool GameManager::LoadLevelData() {
  if (!BallSortGameData::levelConfig) return false;
  const LevelConfig& config = *BallSortGameData::levelConfig;
  const auto& names = config.RangeOf(currentLevelPlay).level_difficulty;
  // Each range needs at least one name, and each name must be among the difficulties, as the
  // result of Find is used directly.
  difficulty_ = *config.Find(names[Random::Range(0, static_cast<int>(names.size()))]);
  // One that is damaged makes way for another.
  constexpr int kTries = 5;
  levelData_ = nullptr;
  for (int i = 0; i < kTries && !levelData_; ++i) {
    // Range leaves out its upper end, so stages 1 to 20 are drawn with Range(1, 21).
    stage_ = Random::Range(difficulty_.min_level, difficulty_.max_level + 1);
    levelData_ = BallSortGameData::LoadStage(difficulty_, stage_);
  }
  return levelData_ != nullptr;
}

void GameManager::OnNewRun() {
  txtBestScore->SetText(std::to_string(DataManager::Get().minigame.BallSortBestScore()));
}

void GameManager::PrepareLevel() {
  // Without any, the run ends with what it has brought so far.
  if (!LoadLevelData()) return ShowFinishPopup();
  isWon_ = isTimeOver_ = false;
  // Build kills the flights of the old balls, so none of their landings will lower this count.
  flights_ = 0;
  selectedTube_ = -1;
  board_ = Board(levelData_->numStack, levelData_->bubbleTypes);
  tubeLayoutComponent->Build(board_);
  ShowLevel();
  StartClock(1);
}

int GameManager::Badge() const {
  static constexpr std::array<std::string_view, 4> kFolders = {"advanced", "master", "expert", "genius"};
  auto found = std::ranges::find(kFolders, difficulty_.source_dir);
  return found == kFolders.end() ? 0 : static_cast<int>(found - kFolders.begin()) + 1;
}

void GameManager::ShowLevel() {
  I18nExtension::SetTextI18n(txtLevel.Get(), "MiniGame/ballsort_level",
                             {{"LEVEL", std::to_string(currentLevelPlay)}});
  I18nExtension::SetTextI18n(txtDifficulty.Get(), difficulty_.display_name);
  txtStage->SetText("Stage: " + std::to_string(stage_));
  imgDifficulty->SetSprite(fmt::format("minigame_ball_sort/badge_{}", Badge()));
}

void GameManager::StartClock(float from) {
  // Here from is the part of a full clock to run: 0.25 of 120 seconds gives 30. Clearing the flag
  // also ends the LOSE state.
  isTimeOver_ = false;
  blockTouch->SetActive(false);
  StartTimer(from, from * static_cast<float>(difficulty_.time));
}

// --- moves

void GameManager::OnClickTubeObject(int tube) {
  if (isWon_) return;
  if (selectedTube_ < 0) {
    if (!board_.CanLift(tube)) return;
    selectedTube_ = tube;
    tubeLayoutComponent->Lift(board_.tubes()[tube].balls.back().number, tube);
    return Hear(AudioConstant::Open_Popup);
  }
  if (!board_.CanMove(selectedTube_, tube)) {
    Deselect();
    return Hear(AudioConstant::Close_Popup);
  }
  Move(std::exchange(selectedTube_, -1), tube);
}

void GameManager::Deselect() {
  if (selectedTube_ < 0) return;
  // Lifting leaves the board as it is, so the lifted ball is still the top one of its tube.
  const auto& balls = board_.tubes()[selectedTube_].balls;
  tubeLayoutComponent->Lower(balls.back().number, selectedTube_, static_cast<int>(balls.size()) - 1);
  selectedTube_ = -1;
}

void GameManager::Move(int from, int to) {
  // The points are known now but added on landing, before OnLanded looks for a win.
  Flight flight = board_.Move(from, to, difficulty_.point_each_tube);
  ++flights_;
  tubeLayoutComponent->Fly(flight, true, {this, [this, flight] {
                                            if (flight.isLast) OnTubeResolved(flight);
                                            OnLanded();
                                          }});
}

void GameManager::OnTubeResolved(const Flight& flight) {
  // Counted on the board, which is ahead of the view: with two finishing balls in the air, the
  // first to land already counts both tubes.
  auto resolved = std::ranges::count_if(board_.tubes(), &Tube::IsResolved);
  AudioManager::Instance().PlayRising(AudioConstant::Tube_Resolved, static_cast<int>(resolved));
  tubeLayoutComponent->Cheer(flight.to);
  AddScore(flight.point);
}

void GameManager::OnLanded() {
  Hear(AudioConstant::Close_Popup);
  // With two balls in the air the first landing stops here and the second decides.
  if (--flights_ > 0 || finish->IsShown()) return;
  blockTouch->SetActive(false);
  if (board_.IsComplete())
    Win();
  else if (isTimeOver_)
    OfferTime();
}

void GameManager::Win() {
  // DoWin repeats this line because the testers' panel calls it directly; whichever runs first
  // counts the level.
  if (!std::exchange(isWon_, true)) CountLevel(0);
  isTimeOver_ = false;
  timer->Stop();
  Later(1, {this, &GameManager::DoWin});
}

void GameManager::DoWin() {
  if (!std::exchange(isWon_, true)) CountLevel(0);
  tubeLayoutComponent->FadeOut();
  // Longer than the 0.2 seconds of the fade, so the old stage is out of sight before the next is
  // built.
  Later(0.25f, {this, &GameManager::StartLevel});
}

// --- time

void GameManager::OnTimeOver() {
  // With balls in the air the offer waits: taps are blocked, and the last OnLanded makes it.
  isTimeOver_ = true;
  // The ball in the air may still win the stage.
  flights_ > 0 ? blockTouch->SetActive(true) : OfferTime();
}
void GameManager::OfferTime() {
  Hear(AudioConstant::Click_Wrong);
  ShowNeedMoreTime();
}

int GameManager::MoreSeconds() const {
  return BallSortGameData::levelConfig->time_added_percent * difficulty_.time / 100;
}

void GameManager::OnMoreTime() {
  StartClock(static_cast<float>(BallSortGameData::levelConfig->time_added_percent) * 0.01f);
}

void GameManager::OnSecondChance() { RestartStage(); }

void GameManager::RestartStage() {
  NewDeal();
  // No Deselect is needed, as Settle brings a lifted ball down with the rest.
  selectedTube_ = -1;
  // Only what this stage brought is taken off: 20 after two tubes of 10. Settle reads the board,
  // so it has to come after Restart.
  AddScore(-board_.Restart());
  tubeLayoutComponent->Settle(board_);
  StartClock(1);
}

// --- boosters

bool GameManager::UseBooster(BoostType type, Button& button) {
  auto refuse = [&](const char* why) {
    TipText::Create(&button.node(), TipDirection::Up, why);
    return false;
  };
  // Room may be added before the first move; undo and restart need a move to take back.
  if (type == BoostType::MiniGameAddTube)
    return AddTubeOrPart() || refuse("MiniGame/ballsort_add_tube_limit");
  if (!board_.HasMoved()) return refuse("MiniGame/ballsort_not_move_yet");
  type == BoostType::MiniGameUndo ? DoUndoMove() : RestartStage();
  return true;
}

void GameManager::DoUndoMove() {
  // Noted before Deselect forgets it: if the undone ball is the lifted one, it flies without
  // rising first. Deselect has to come before Undo, while the lifted ball is still on top of its
  // tube.
  int lifted = selectedTube_ < 0 ? -1 : board_.tubes()[selectedTube_].balls.back().number;
  Deselect();
  Flight flight = board_.Undo();
  tubeLayoutComponent->Unseal(flight.from);
  AddScore(-flight.point);
  ++flights_;
  tubeLayoutComponent->Fly(flight, flight.ball == lifted, {this, &GameManager::OnLanded});
}

bool GameManager::AddTubeOrPart() {
  // With numStack 7 the first use adds tube 7, counted from 0, with room for one. Three more bring
  // it to four, and a fifth is refused, even after a restart, which keeps the room.
  int last = static_cast<int>(board_.tubes().size()) - 1;
  if (last < levelData_->numStack)
    board_.AddTube();
  else if (board_.tubes()[last].currentBallMax < Tube::MAX_BALL)
    board_.AddTubePart(last);
  else
    return false;
  tubeLayoutComponent->Rearrange(board_);
  return true;
}

// This has to follow UseBooster, since the last tube's room tells a new tube from a widened one.
void GameManager::TakeBooster(BoostType type) {
  // A new tube is counted quietly; each further place in it is told as every other booster.
  if (type == BoostType::MiniGameAddTube && board_.tubes().back().currentBallMax == 1)
    DataManager::Get().minigame.SetMiniGameAddTube(DataMiniGame::GetMiniGameBoosterQuantity(type) - 1);
  else
    DataMiniGame::MinusBooster(type);
}

BoosterAdvertNames GameManager::BoosterAdvert(const MiniGameBoostData&) const {
  return {"BallSortBuyBoost", "WATCH_BUY_BOOST_BALL_SORT_CLICK", true};
}

// Only shows or hides the testers' panel; no level is passed here.
void GameManager::SkipLevel() { cheatPanel->SetActive(!cheatPanel->activeSelf()); }

}  // namespace Quenmara::MiniGame::BallSort::Data

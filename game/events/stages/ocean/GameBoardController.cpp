/*
 * Runs the tab where the player looks through the stages and spends seashells on tiles. ShowStage
 * sets the current index and passes it to the score board and the tile grid, while Move keeps it
 * within the table. A tapped tile comes in through Open, which lets GameBoardManager settle and
 * save the result before the payment, the reveal and the notice are played.
 */
#include "game/events/stages/ocean/GameBoardController.h"

#include "game/core/EventManager.h"
#include "game/core/events/OceanEvents.h"
#include "game/data/analytics/GameAnalytics.h"
#include "game/events/stages/ocean/GameBoardManager.h"
#include "game/events/stages/ocean/OceanController.h"
#include "game/ui/UIUtils.h"
#include "game/ui/messages/MessageBoxData.h"
#include "game/ui/rewards/Rewards.h"

namespace EventOcean::GameTab {

COMPONENT_AS(GameBoardController, OceanBoardTab);

int GameBoardController::GetLastStageIndexInConfigData() {
  // The cast comes before the subtraction, so an empty table gives -1 instead of a wrapped size_t,
  // and Move then refuses to go anywhere.
  return static_cast<int>(GameBoardManager::gameStages.size()) - 1;
}
int GameBoardController::GetSeashellRequired(int stageIndex) {
  return GameBoardManager::gameStages.at(static_cast<size_t>(stageIndex)).seashellRequired;
}

void GameBoardController::OnStart() {
  btnBack->AddListener({this, [this] { Move(-1); }});
  btnNext->AddListener({this, [this] { Move(1); }});
  seashellMoveFx->node().SetActive(false);
  ShowStage(GameBoardManager::GetStageToPlay());
}

void GameBoardController::ShowStage(int stageIndex) {
  currentStageIndex_ = stageIndex;
  scoreBoard->SetStage(stageIndex);
  gameBoard->SetStage(stageIndex);
  // Each button has two sprites in a row, the second for the end of the table. At stage 0 of 3,
  // back takes sprite 0 + 1 = 1 and next takes 2 + 0 = 2. Only the look changes: a tap at an end
  // is stopped by Move.
  auto show = [&](const Ref<Button>& button, size_t first, bool isAtEnd) {
    button->GetComponent<Image>()->SetSprite(navigationBtnSprites.at(first + (isAtEnd ? 1 : 0)));
  };
  show(btnBack, 0, stageIndex == 0);
  show(btnNext, 2, stageIndex == GetLastStageIndexInConfigData());
  HidePreventTouch();
}

void GameBoardController::Move(int by) {
  int to = currentStageIndex_ + by;
  if (to < 0 || to > GetLastStageIndexInConfigData()) return;
  ShowStage(to);
}

void GameBoardController::Open(TileItem& tile) {
  constexpr float kUntilSeen = 2;
  if (!tile.CanOpen()) return;
  GameRewardItem prize;
  // CanOpen has already ruled out a shut stage and a tile that is shown, so a refusal here is
  // taken to mean too few shells.
  if (!GameBoardManager::Flip(currentStageIndex_, tile.Id(), prize)) return TellShellsAreMissing();
  ShowPreventTouch();
  PayWithShells(tile.node().WorldPosition());
  EventManager::Fire(SeashellChangeEvent{});
  GameAnalytics::TrackEvent(
      "OCEAN_CLAIM_TILE",
      {{"stageIndex", currentStageIndex_}, {"tileIndex", tile.Index()}, {"tileId", tile.Id()}});
  tile.Reveal();
  // The prize is saved by now; only its announcement waits, so that counters and notice don't give
  // it away before the tile has turned.
  Tween::Delay(this, kUntilSeen, [this, isPearl = prize.type == RewardType::PEARL] {
    HidePreventTouch();
    isPearl ? EventManager::Fire(PearlChangeEvent{}) : Rewards::TellBalances();
    gameBoard->ShowNotice();
  });
}

void GameBoardController::PayWithShells(Vec3 tile) {
  Node& shells = seashellMoveFx->node();
  // One node serves each payment, so it goes back to its origin while still hidden, before the
  // next flight.
  shells.SetWorldPosition(originPos->WorldPosition());
  shells.SetActive(true);
  seashellMoveFx->SetUpMove(tile, {this, [this] { seashellMoveFx->node().SetActive(false); }});
}

void GameBoardController::TellShellsAreMissing() {
  UI::SideBar* tabs = OceanController::Instance()->sideBar.Get();
  MessageBoxData box;
  box.title = "AmazingOcean/txt_not_enough_pearl";
  box.message = "AmazingOcean/no_pearl_msg";
  box.yesText = "AmazingOcean/btn_go_to_mission";
  box.noText = "AmazingOcean/btn_go_to_shop";
  box.chooseYes = {tabs, &UI::SideBar::OnClickBtnMissionUnselect};
  box.chooseNo = {tabs, &UI::SideBar::OnClickBtnShopUnselect};
  UIUtils::ShowMsgBox(box);
}

}  // namespace EventOcean::GameTab

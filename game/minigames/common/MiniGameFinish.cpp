/*
 * Ends a run: shows the score, pays the gift that was reached and leads to another run or out of
 * the game. ShowResult takes one of two paths: without a gift Replay and Quit appear at once, with
 * one Pay saves the rewards and only Claim is offered. Claim starts FlyRewards, which brings in
 * the other two buttons partway, so both of those stop the routine through flying_ before they go
 * on.
 */
#include "game/minigames/common/MiniGameFinish.h"

#include "game/core/text/I18nExtension.h"
#include "game/data/GameUtils.h"
#include "game/data/Whereabouts.h"
#include "game/data/analytics/GameAnalytics.h"
#include "game/events/EndedGifts.h"
#include "game/goals/achievements/AchievementManager.h"
#include "game/goals/chapters/ChapterManager.h"
#include "game/minigames/common/MiniGameRun.h"
#include "game/minigames/hub/MiniGameController.h"
#include "game/minigames/hub/TicketMiniGameManager.h"
#include "game/minigames/hub/UIBuyTicketMiniGame.h"
#include "game/ui/popups/Foreground.h"
#include "game/ui/popups/Popups.h"
#include "game/ui/rewards/Rewards.h"
#include "game/ui/top_bar/ShowsTopBar.h"

COMPONENT(MiniGameFinish);

void MiniGameFinish::OnStart() {
  btnClaim->AddListener({this, &MiniGameFinish::OnClickBtnClaim});
  btnReplay->AddListener({this, &MiniGameFinish::OnClickBtnReplay});
  btnQuit->AddListener({this, &MiniGameFinish::OnClickBtnQuit});
}

void MiniGameFinish::ShowResult() {
  Show();
  ShowScores();
  std::vector<GameRewardItem> due = Run().GiftReached();
  ShowWaysOut(due.empty());
  if (!due.empty()) return Pay(due);
  GameAnalytics::TrackEvent("MiniGameFinishNotClaim", {{"score", Run().currentScore},
                                                       {"level", Run().LevelReported()},
                                                       {"game_name", MiniGameRun::GameName()}});
}

void MiniGameFinish::ShowScores() {
  int score = Run().currentScore, best = Run().scoreToBeat;
  // Equalling the best is no record: 12 against 12 shows the plain score text and keeps the best
  // score visible.
  bool isRecord = best < score;
  txtPanel->SetTerm(score > 0 ? "MiniGame/finish_title" : "lose_title_start");
  I18nExtension::SetTextI18n(txtScore.Get(),
                             isRecord ? "MiniGame/txt_new_record" : "MiniGame/txt_current_score",
                             {{"SCORE", std::to_string(score)}});
  txtBestScore->node().SetActive(!isRecord);
  I18nExtension::SetTextI18n(txtBestScore.Get(), "MiniGame/txt_best_score",
                             {{"SCORE", std::to_string(best)}});
  I18nExtension::SetTextI18n(txtReach.Get(), "MiniGame/txt_reach",
                             {{"LEVEL", std::to_string(Run().LevelReached())}});
}

// What the next run could win.
void MiniGameFinish::ShowNextGift() {
  const auto& milestones = Run().Rules().milestones;
  // Adding 1 before the cast turns a stage of -1 into index 0, the first gift. With three
  // milestones, stage 1 announces milestones[2], and stage 2 gives 3, past the end, so there is no
  // bigger gift to name.
  auto next = static_cast<size_t>(Run().milestones->currentStage + 1);
  if (next >= milestones.size()) return txtNextGift->SetTerm("MiniGame/biggest_gift");
  I18nExtension::SetTextI18n(txtNextGift.Get(), next > 0 ? "MiniGame/bigger_gift" : "MiniGame/next_gift",
                             {{"SCORE", std::to_string(milestones[next].goal_score)}});
}

void MiniGameFinish::ShowWaysOut(bool areShown) {
  txtNextGift->node().SetActive(areShown);
  gift->SetActive(areShown);
  rewardGround->SetActive(true);
  if (areShown) ShowNextGift();
  btnClaim->node().SetActive(!areShown);
  btnReplay->node().SetActive(areShown);
  btnQuit->node().SetActive(areShown);
}

void MiniGameFinish::Pay(const std::vector<GameRewardItem>& rewards) {
  // The bar shows the old balances until the rewards arrive there.
  ShowsTopBar::On(node(), &TopBarManager::ShowTopBarMiniGame, false, GamePlay::Whereabouts::currentRes, true);
  AnalyticData data{
      {"score", Run().currentScore}, {"level", Run().LevelReported()}, {"detail", Run().Names().claimDetail}};
  GameUtils::SaveListGameRewardItem(rewards, false, data, GATrackingItemType::REWARD);
  EndedGifts::Promise({}, {});
  GameAnalytics::TrackEvent(Run().Names().claimEvent, data);
  // A fresh copy for each payment, since FlyRewards destroys it and the original must serve the
  // next run.
  row_ = World::Instantiate(rewardArrow.Get(), rewardArrow->node().parent());
  row_->node().SetActive(true);
  row_->SetUIData(rewards, false);
  // A claim in an earlier run left the button disabled.
  btnClaim->SetInteractable(true);
}

void MiniGameFinish::OnClickBtnClaim() {
  // A second tap would start a second flight over the same row_.
  btnClaim->SetInteractable(false);
  flying_ = StartRoutine(FlyRewards());
}

Routine MiniGameFinish::FlyRewards() {
  // Counted from the tap: the row flies at 0.1 seconds, balances are told at 0.6, the buttons
  // change at 0.8 and the top bar goes at 1.6.
  co_await Seconds(0.1);
  if (row_) row_->FlyToTopbar();
  co_await Seconds(0.5);
  Rewards::TellBalances();
  co_await Seconds(0.2);
  Foreground::LetPlayerLook(node());  // the way into another game opens under the finger that claims
  ShowWaysOut(true);
  World::Destroy(&row_->node());
  co_await Seconds(0.8);
  ShowsTopBar::Off(node());
}

void MiniGameFinish::OnClickBtnReplay() {
  GameAnalytics::TrackEvent("ClickBtnReplayMiniGame", {{"game_name", MiniGameRun::GameName()}});
  flying_.Stop();
  // FlyRewards may have been stopped before its last step, so the top bar is taken down here.
  ShowsTopBar::Off(node());
  if (!TicketMiniGameManager::CanPlay()) {
    root->SetActive(false);  // it would stick out behind
    return Popups::Open<UIBuyTicketMiniGame>({this, [this] { root->SetActive(true); }});
  }
  // The ticket is spent only past the check above, so a player without one keeps the result screen
  // and can try again.
  TicketMiniGameManager::Minus();
  ChapterManager::CountMinigamePlay(static_cast<int>(Run().Names().type));
  AchievementManager::CountMinigamePlay();
  Hide();
  Run().NewRun();
}

void MiniGameFinish::OnClickBtnQuit() {
  GameAnalytics::TrackEvent("ClickBtnQuitMiniGame", {{"game_name", MiniGameRun::GameName()}});
  flying_.Stop();
  Hide();
  MiniGameController::Instance().QuitGame();
}

/*
 * Sets up the popup before an endless run and starts the run from it. On opening, the goal's icon
 * and text are taken from the current event. Play fixes the event of the run, loads the level,
 * enters the game and takes the boosters, in that order. Rule hints and booster hints are kept
 * apart: showing a rule first hides the booster hint, and both go before the help opens.
 */
#include "game/events/leaderboard/endless/EndlessLevelGoal.h"

#include "game/data/analytics/GameAnalytics.h"
#include "game/events/leaderboard/endless/EventEndlessAPIManager.h"
#include "game/gameplay/APIManager.h"
#include "game/gameplay/GamePlayDataManager.h"
#include "game/gameplay/GamePlayManager.h"
#include "game/level_screens/start/BoostHelper.h"
#include "game/level_screens/start/LevelCharge.h"
#include "game/ui/popups/Popups.h"
#include "game/ui/resources/CommonResources.h"

using GamePlay::GamePlayManager;

namespace EventEndless {

COMPONENT(EventEndless::UILevelGoal);

void UILevelGoal::InitEvents() {
  btnPlay->AddListener({this, &UILevelGoal::OnClickBtnPlay});
  btnInfo->AddListener({this, &UILevelGoal::OnClickBtnInfo});
  // The captured reference leads to the button itself, not to a local of this method, so it still
  // holds when the tap comes.
  auto explain = [this](Button& rule, const char* term) {
    rule.AddListener({this, [this, &rule, term] {
                        boosterCtrl->HideHintText();
                        hint_.Toggle(rule.node(), {-0.5f, 1, 0}, term);
                      }});
  };
  explain(*noTrash, "lv_goal_trash");
  explain(*noBurnt, "lv_goal_no_burnt");
  explain(*noMissOrder, "lv_goal_miss_order");
}

void UILevelGoal::OnStart() {
  UIPopup::OnStart();
  iconGoal->SetSprite(CommonResources::GetSpriteCommonAtlas(APIManager::GetIconEvent()));
  txtGoal->SetTerm(APIManager::GetContentTerm());
  upgradeDropDown->CheckShowDropDown();
}

void UILevelGoal::OnClickBtnInfo() {
  HideHintText();  // hints lie above every popup
  boosterCtrl->HideHintText();
  Popups::Open<BoostHelper>();
}

void UILevelGoal::OnClickBtnPlay() {
  // Comes first: the score will go to the event that is current now, even if eventData is replaced
  // during the run.
  APIManager::BeginRun();
  // Reads the restaurant from currentRes, so the visit to it must be finished by now. UILeader
  // opens this popup only from the callback of that visit.
  GamePlayDataManager::Instance().ParseLevelDataEndless(GamePlayManager::currentRes);
  GamePlay::APIManager::Enter(1, GamePlay::LevelModeType::Endless);
  // Comes before boostData is read, so the tracking reports its state after the boosters were
  // taken.
  LevelCharge::TakeChosenBoosters();
  const auto& boosts = GamePlayManager::boostData;
  GameAnalytics::TrackEventGamePlayOld("ClickPlayEndless", {{"boost_x2_coin", int(boosts.doubleIncome)},
                                                            {"instant_cook", int(boosts.instantCook)},
                                                            {"no_burnt", int(boosts.noBurnt)},
                                                            {"freeze_combo", int(boosts.freezeCombo)},
                                                            {"instant_serve", int(boosts.instantServe)},
                                                            {"gameplay_mode", "Endless"}});
}

}  // namespace EventEndless

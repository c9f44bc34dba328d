#include "game/events/leaderboard/endless/EndlessLevelGoal.h"

#include "game/core/device/GameAnalytics.h"
#include "game/core/download/CommonResources.h"
#include "game/events/leaderboard/endless/EventEndlessAPIManager.h"
#include "game/gameplay/APIManager.h"
#include "game/gameplay/GamePlayDataManager.h"
#include "game/gameplay/GamePlayManager.h"
#include "game/level_screens/start/BoostHelper.h"
#include "game/level_screens/start/HintBubble.h"
#include "game/level_screens/start/LevelCharge.h"
#include "game/ui/popups/Popups.h"

using GamePlay::GamePlayManager;

namespace EventEndless {

COMPONENT(EventEndless::UILevelGoal);

void UILevelGoal::InitEvents() {
  btnPlay->AddListener({this, &UILevelGoal::OnClickBtnPlay});
  btnInfo->AddListener({this, &UILevelGoal::OnClickBtnInfo});
  struct Hint {
    Button& rule;
    const char* term;
  };
  int id = 1;
  for (const Hint& hint : {Hint{*noTrash, "lv_goal_trash"}, Hint{*noBurnt, "lv_goal_no_burnt"},
                           Hint{*noMissOrder, "lv_goal_miss_order"}}) {
    Node& rule = hint.rule.node();
    hint.rule.AddListener(
        {this, [this, &rule, term = hint.term, id = ++id] {
           boosterCtrl->HideHintText();
           HintBubble::Toggle(hintText, lastPosId, id, *this, rule.WorldPosition() + Vec3{-0.5f, 1, 0}, term);
         }});
  }
}

void UILevelGoal::OnStart() {
  UIPopup::OnStart();
  iconGoal->SetSprite(CommonResources::GetSpriteCommonAtlas(APIManager::GetIconEvent()));
  txtGoal->SetTerm(APIManager::GetContentTerm());
  upgradeDropDown->CheckShowDropDown();
}

void UILevelGoal::HideHintText() {
  if (hintText) World::Destroy(&hintText->node());
  hintText = nullptr;
  lastPosId = -1;
}

void UILevelGoal::OnClickBtnInfo() {
  HideHintText();  // hints lie above every popup
  boosterCtrl->HideHintText();
  Popups::Open<BoostHelper>();
}

void UILevelGoal::OnClickBtnPlay() {
  APIManager::BeginRun();
  GamePlayDataManager::Instance().ParseLevelDataEndless(GamePlayManager::currentRes);
  GamePlay::APIManager::Enter(1, GamePlay::LevelModeType::Endless);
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

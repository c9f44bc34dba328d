/*
 * Runs the row of five boosters from one table that ties a type, a lesson key, a button and an
 * arrow together, so each method loops over it or looks a booster up in it. Arrows start hidden,
 * and both the level's advice and a lesson's key clear them before lighting those that fit. After
 * repeated losses a lesson is asked for instead. A tap on a locked booster goes to CreateHintText,
 * which shares one bubble among the five.
 */
#include "game/level_screens/start/BoosterController.h"

#include <algorithm>

#include "game/core/text/I18nExtension.h"
#include "game/data/BoostManager.h"
#include "game/data/GameUtils.h"
#include "game/data/tables/TableBooster.h"
#include "game/data/tables/TableGlobal.h"
#include "game/gameplay/GamePlayManager.h"
#include "game/map/TutorialMapManager.h"
#include "game/ui/popups/UIPopup.h"

COMPONENT(BoosterController);

using GamePlay::GamePlayManager;

// The last two columns are pointers to members, so one static table serves whichever row object
// applies them with this->*.
const BoosterController::Place BoosterController::kPlaces[5] = {
    {BoostType::NoBurnt, "ul_noburn", &BoosterController::noBurnt, &BoosterController::recommendNoBurnt},
    {BoostType::InstantCook, "ul_instant_cook", &BoosterController::instantCook,
     &BoosterController::recommendInstantCook},
    {BoostType::DoubleCoin, "ul_double_coin", &BoosterController::doubleCoin,
     &BoosterController::recommendDoubleCoin},
    {BoostType::FreezeCombo, "ul_freeze_combo", &BoosterController::freezeCombo,
     &BoosterController::recommendFreezeCombo},
    {BoostType::InstantServe, "ul_instant_serve", &BoosterController::instantServe,
     &BoosterController::recommendInstantServe},
};

void BoosterController::OnEnable() { HideArrows(); }

// The buttons get their way back to the row here, so they have no parent before this has run.
void BoosterController::OnStart() {
  for (const Place& place : kPlaces) (this->*place.button)->parent = this;
}

bool BoosterController::IsAnyOpen() {
  return std::ranges::any_of(kPlaces, &BoostManager::IsUnLock, &Place::type);
}

void BoosterController::HideArrows() {
  for (const Place& place : kPlaces) (this->*place.arrow)->SetActive(false);
}

// The whole table is searched for the first type before the second is tried: None with FreezeCombo
// gives the freeze combo button. Passing the same type twice asks for no other substitute than the
// final instant cook.
BoosterButton& BoosterController::ButtonOf(BoostType type, BoostType otherwise) {
  for (BoostType wanted : {type, otherwise})
    for (const Place& place : kPlaces)
      if (place.type == wanted) return *(this->*place.button);
  return *instantCook;
}

// Types that are not among the five stand for instant cook.
void BoosterController::ShowArrow(BoostType type) {
  BoosterButton& button = ButtonOf(type, BoostType::InstantCook);
  // A locked booster cannot be chosen, and one that already works in the level needs no arrow.
  if (!BoostManager::IsUnLock(button.type) || button.isUsingBefore) return;
  for (const Place& place : kPlaces)
    if (place.type == button.type) (this->*place.arrow)->SetActive(true);
}

void BoosterController::RecommendBoost(const LevelData& level) {
  HideArrows();
  // The first row that matches the mode and all three rules decides; later rows are not read, even
  // if no arrow came of it.
  for (const RecommendBoostData& row : TableRecommendBoost::Get().configs) {
    bool fits = row.mode_type == level.mode_type && row.no_trash == level.no_trash &&
                row.no_fired == level.no_fired && row.no_cus_leave == level.no_cus_leave;
    if (!fits) continue;
    ShowArrow(row.boost_1);
    bool wantsSecond = row.num_condition >= 2 && row.boost_2 != BoostType::None;
    // The second booster gets its arrow once the first already works in the level. With instant
    // cook and double coin in a row of two conditions, the arrow is on instant cook at first and
    // moves to double coin when instant cook is in use.
    if (wantsSecond && ButtonOf(row.boost_1, BoostType::FreezeCombo).isUsingBefore) ShowArrow(row.boost_2);
    return;
  }
}

void BoosterController::ShowRecommendOnTutorial(const std::string& key) {
  if (key.empty()) return;
  HideArrows();
  for (const Place& place : kPlaces)
    if (key == place.tutorial) (this->*place.arrow)->SetActive(true);
}

void BoosterController::RecommendBoostAfterLosing() {
  // With a limit of 3, two losses do nothing and the third gets past this line.
  if (GamePlayManager::GetNumTimeLose() < TableGlobal::Get().countLoseShowHandRecommend) return;
  // Instant cook stands for each way of losing that is not named below.
  BoostType type = BoostType::InstantCook;
  const char* tutorial = "rec_instant_cook";
  if (GamePlayManager::previousState == GamePlay::GamePreviousState::Burn) {
    type = BoostType::NoBurnt;
    tutorial = "rec_no_burn";
  } else if (GamePlayManager::previousState == GamePlay::GamePreviousState::NotEnoughCoin) {
    type = BoostType::DoubleCoin;
    tutorial = "rec_double_coin";
  }
  if (!BoostManager::IsUnLock(type) || ButtonOf(type, type).isUsingBefore) return;
  TutorialMapManager::Instance().CheckCustomTut2(tutorial);
  GamePlayManager::ResetGameLoseArrow();
}

void BoosterController::CreateHintText(BoosterButton& button, const BoostData& row) {
  // A tap on the remembered button hides the bubble, and forgetting the button lets the next tap
  // show it again.
  if (hint.hintText && currentClickButton && currentClickButton->type == button.type) {
    hint.hintText->node().SetActive(false);
    currentClickButton = nullptr;
    return;
  }
  I18nParams params{{"LEVEL", std::to_string(row.unlockAtLvl)},
                    {"REST_NAME", GameUtils::GetRestaurantName(row.restId)}};
  if (hint.hintText) currentClickButton = &button;
  hint.Show(node(), button.node().WorldPosition() + Vec3{-0.5f, 1.5f, 0},
            I18nExtension::GetTextI18n("Booster/unlock_at", params));
  HideGoalHint();
}

void BoosterController::HideGoalHint() {
  // The row's own bubble lies inside the same popup, so it has to be spared here. The row must sit
  // within a UIPopup.
  for (HintText* other : Present(node().GetInParents<UIPopup>()).node().GetInChildren<HintText>())
    if (other != hint.hintText.Get()) World::Destroy(&other->node());
}

/*
 * Shows the goal of the coming round and hands over to UIChefRace once the round can begin. A tap
 * on start only calls CheckGetPlayerData; the popup stays open until a GetPlayerDataEvent with a
 * good status arrives, then opens the race and closes itself. A failed answer changes nothing, so
 * the player can tap again.
 */
#include "game/events/leaderboard/chef_race/UIChefRaceIntro.h"

#include "game/core/EventManager.h"
#include "game/core/text/I18nExtension.h"
#include "game/data/DataCommon.h"
#include "game/data/DataManager.h"
#include "game/data/analytics/GameAnalytics.h"
#include "game/events/leaderboard/chef_race/ChefRaceManager.h"
#include "game/events/leaderboard/chef_race/EventChefRaceAPIManager.h"
#include "game/events/leaderboard/chef_race/UIChefRace.h"
#include "game/ui/messages/TipText.h"
#include "game/ui/popups/Popups.h"

namespace EventChefRace {

COMPONENT(UIChefRaceIntro);

void UIChefRaceIntro::InitEvents() {
  btnStart->AddListener({this, &UIChefRaceIntro::OnClickBtnStart});
  btnStartDis->AddListener(
      {this, [this] { TipText::Create(&btnStartDis->node(), TipDirection::Up, "ChefRace/event_ended"); }});
  btnInfo->AddListener({uiInfo.Get(), &UIPiggyBankInfor::Open});
  EventManager::Subscribe(this, &UIChefRaceIntro::OnEventTimeEvent);
  EventManager::Subscribe(this, &UIChefRaceIntro::OnGetPlayerData);
}

void UIChefRaceIntro::OnStart() {
  UIPopup::OnStart();
  // Must come before the text and the number of the goal are read below, so that both belong to
  // the mode just set.
  ChefRaceManager::SetRandomGoalMode();
  I18nExtension::SetTextI18n(txtDesc.Get(), ChefRaceManager::GetKeyI2CurrentGoalLong(true),
                             {{"GOAL", std::to_string(ChefRaceManager::GetCurrentGoal())}});
  ShowButtons();
  // The explanation opens by itself as long as the stored tutorial value is 0.
  if (DataManager::Get().common.ChefRaceEventTutorial() == 0) uiInfo->Open();
}

void UIChefRaceIntro::ShowButtons() {
  bool isOver = APIManager::GetEventTimeLeft() < 1;
  btnStart->node().SetActive(!isOver);
  btnStartDis->node().SetActive(isOver);
}

void UIChefRaceIntro::OnClickBtnStart() {
  ChefRaceManager::CheckGetPlayerData();
  GameAnalytics::TrackEvent("CHEF_RACE_CLICK_START_INTRO_POPUP");
}

void UIChefRaceIntro::OnGetPlayerData(GetPlayerDataEvent event) {
  if (!event.status) return;
  Popups::Open<UIChefRace>();
  OnClickBtnClose();
  GameAnalytics::TrackEvent("CHEF_RACE_START_ROUND_SUCCESS_INTRO_POPUP");
}

}  // namespace EventChefRace

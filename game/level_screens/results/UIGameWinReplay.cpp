/*
 * Runs the screen for winning a level again. OnEnable looks up whether the replay event is on and
 * remembers the score before this win; InitUI then reports the win, and a watched advert reports
 * it once more for a second point. The great button flies the points to the event's score and
 * leaves. Unlike UIGameWin, nothing here adds coins.
 */
#include "game/level_screens/results/UIGameWinReplay.h"

#include "game/core/device/AudioConstant.h"
#include "game/data/DataManager.h"
#include "game/data/DataMap.h"
#include "game/data/GameUtils.h"
#include "game/data/Whereabouts.h"
#include "game/data/analytics/GameAnalytics.h"
#include "game/events/leaderboard/replay/EventReplayAPIManager.h"
#include "game/events/leaderboard/tournament/EventHTAPIManager.h"
#include "game/gameplay/ResourceManager.h"
#include "game/goals/achievements/AchievementManager.h"
#include "game/monetisation/adverts/AllAdsManager.h"
#include "game/progression/decoration/DecorateDataManager.h"
#include "game/ui/resources/AudioManager.h"

COMPONENT(UIGameWinReplay);

using GamePlay::Whereabouts;

void UIGameWinReplay::OnEnable() {
  WinPopup::OnEnable();
  hasEventReplay = EventReplay::APIManager::GetTimeRemainEvent(-1) > 0;
  replayIconEvent->SetActive(hasEventReplay);
  // The score at the top needs a connection as well, while the event's icon does not.
  topbarScoreReplay->SetActive(hasEventReplay && GameUtils::HasInternet());
  objFlyEventReplay->node().SetActive(false);
  if (hasEventReplay) {
    const EventReplay::MeData* me = EventReplay::APIManager::GetCurrentMeData();
    // A player without an entry in the event yet starts from 0.
    scoreEventReplayStart = me ? me->total_score : 0;
    txtScoreTopbarEventReplay->SetText(std::to_string(scoreEventReplayStart));
    scoreAddEventReplay = 1;
  }
  DataManager::Get().GetDataMap(Whereabouts::currentRes).ResetAllLoseTime();
}

void UIGameWinReplay::OnShow() {
  WinPopup::OnShow();
  InitUI();
  Decorate::DecorateDataManager::Instance().AddMissingDecoCards();
}

void UIGameWinReplay::InitUI() {
  CountResult();
  btnWatchAd->node().SetActive(hasEventReplay && AllAdsManager::Instance().IsCanShowRewardedVideo());
  // Zero goes to the achievements as coins earned, since a replay pays none. The daily quests and
  // events inside still get the counted coinTotal.
  ReportToGoals(0);
  EventReplay::APIManager::OnGameWin(false);
  using Tournament = EventHT::APIManager;
  // Comes after ReportToGoals, which hands this win to the tournament first. eventData is tested
  // before anything else because its pointer is passed on below.
  iconEventHt->SetActive(Tournament::eventData && Tournament::GetTimeRemainEvent() > 0 &&
                         Tournament::GetCurrentScore() >= 1);
  if (iconEventHt->activeSelf()) {
    imgIconHt->SetSprite(GamePlay::ResourceManager::Instance().GetSpriteCommon(
        Tournament::GetIconEvent(Tournament::eventData.get())));
    txtScoreEventHt->SetText(std::to_string(Tournament::GetCurrentScore()));
  }
  ReportToEvents();
  TrackWin(true);
}

void UIGameWinReplay::ShowScore() {
  Pulse(&txtLevel->node());
  ShowEffectItems();
  // The group has had scale 0 since the panel came. The pulse ends at scale 1, so it is also what
  // makes the buttons visible.
  Later(0.72f, [this] { Pulse(groupBtn.Get()); });
}

void UIGameWinReplay::OnClickBtnWatchAd() {
  if (AskForAdvert("ReplayGameWinX2", {this, [this] { StartRoutine(AddSecondPoint()); }}))
    GameAnalytics::TrackEvent("ReplayWinAdsBtnClick");
}

Routine UIGameWinReplay::AddSecondPoint() {
  co_await EndOfFrame();
  btnWatchAd->node().SetActive(false);
  AchievementManager::CountWatchAds();
  // The first point was reported in InitUI with false; true marks the one from the advert.
  EventReplay::APIManager::OnGameWin(true);
  scoreAddEventReplay = 2;
  txtScoreReplay->SetText("2");
}

void UIGameWinReplay::OnClickBtnGreat() {
  // Both buttons are blocked before the flight, so neither a second Leave nor a late advert can be
  // started during it.
  btnGreat->SetInteractable(false);
  btnWatchAd->SetInteractable(false);
  if (hasEventReplay && GameUtils::HasInternet()) {
    objFlyEventReplay->node().SetActive(true);
    objFlyEventReplay->SetUpMove(
        topbarScoreReplay->WorldPosition(),
        {this, [this] {
           objFlyEventReplay->node().SetActive(false);
           // The label is computed from the score at opening: 40 before, with the advert watched,
           // becomes 42.
           txtScoreTopbarEventReplay->SetText(std::to_string(scoreEventReplayStart + scoreAddEventReplay));
           AudioManager::Instance().PlayAudio(AudioConstant::Clean_Done);
         }});
    // Leaving hangs on its own timer and not on the flight's end.
    Later(1.5f, [this] { Leave(); });
  } else {
    Leave();
  }
  mainChar->Leave();
  GameAnalytics::TrackEvent("WinGreatBtnClick");
  GameAnalytics::TrackEvent("ReplayWinGreatBtnClick");
}

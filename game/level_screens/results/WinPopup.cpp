/*
 * Carries what both win popups share. OnEnable starts the feast and sets two timers, one for the
 * panel and one for the score, the second of which calls the subclass's ShowScore. The subclass's
 * InitUI must call CountResult before the reports, because they pass on the figures it stores.
 * Leave closes the popup and goes back to the map.
 */
#include "game/level_screens/results/WinPopup.h"

#include "engine/data/Log.h"
#include "engine/data/SettingsStore.h"
#include "engine/effects/Puppet.h"
#include "game/core/device/AudioConstant.h"
#include "game/data/DataCommon.h"
#include "game/data/DataManager.h"
#include "game/data/analytics/GameAnalytics.h"
#include "game/events/leaderboard/chef_race/ChefRaceManager.h"
#include "game/events/leaderboard/tournament/EventHTAPIManager.h"
#include "game/events/stages/ocean/MissionManager.h"
#include "game/events/stages/ticket/GoldenTicketManager.h"
#include "game/gameplay/APIManager.h"
#include "game/gameplay/GamePlayManager.h"
#include "game/goals/achievements/AchievementManager.h"
#include "game/goals/daily_quests/DailyQuestManager.h"
#include "game/level_screens/hud/UiTopbarGameplay.h"
#include "game/level_screens/results/EffectGameWinItem.h"
#include "game/level_screens/results/LevelResult.h"
#include "game/monetisation/adverts/RewardedAdvert.h"
#include "game/social/SocialManager.h"
#include "game/social/TeamQuestManager.h"
#include "game/ui/resources/AudioManager.h"
#include "game/ui/widgets/Bounce.h"

using GamePlay::GamePlayManager;

// The popup is up while the level is paused, so it runs on real time.
void WinPopup::Later(float seconds, std::function<void()> what) {
  Tween::Delay(this, seconds, {this, std::move(what)}).UseRealTime();
}

// The kitchen is only a background now: on slow machines it moves in fewer frames (see Calm.h).
static void CalmKitchen(bool isCalm) {
  // OnDestroy comes through here too, when the level may already be gone.
  if (!GamePlayManager::Instance()) return;
  for (Puppet* puppet : GamePlayManager::Instance()->node().GetInChildren<Puppet>()) puppet->calm = isCalm;
}

void WinPopup::OnDestroy() {
  // Undoes the calm set in OnEnable, so the puppets do not stay slowed down after the popup.
  CalmKitchen(false);
  UIPopup::OnDestroy();
}

void WinPopup::OnEnable() {
  CalmKitchen(true);
  panelEffect->SetActive(true);
  // Panel, score and chefs are hidden here and brought back by the two timers below, at 0.5 s and
  // 1.2 s.
  for (const Ref<Node>& hidden : {panelWin, bgScore}) hidden->SetActive(false);
  mainChar->node().SetActive(false);
  if (host) host->node().SetActive(false);
  AudioManager::Instance().PlayAudio(AudioConstant::Game_Win);
  Later(kPanelAfter, [this] {
    panelWin->SetActive(true);
    header->SetActive(true);
    Pulse(header.Get());
    // Each subclass has to bring the buttons back in its ShowScore, or they stay at scale 0.
    groupBtn->SetScale(0.f);
  });
  Later(kScoreAfter, [this] {
    bgScore->SetActive(true);
    ShowScore();
    mainChar->Enter();
    // The host is optional, so each use of it is guarded; mainChar is required.
    if (host) host->Enter();
  });
}

void WinPopup::OnShow() {
  UIPopup::OnShow();
  node().Stretch();
  // The level's own numbers have done their work.
  if (auto* levelBar = UiTopbarGameplay::Instance()) levelBar->node().SetActive(false);
}

void WinPopup::InitEvents() {
  btnGreat->AddListener({this, &WinPopup::OnClickBtnGreat});
  btnWatchAd->AddListener({this, &WinPopup::OnClickBtnWatchAd});
}

// Needs a living GamePlayManager, as the level's data is read from its instance. The bonus for
// outfits is worked out from the reward's total and added on top: 100 coins with a bonus of 10
// make a coinTotal of 110.
void WinPopup::CountResult() {
  txtLevel->SetText(LevelResult::Title(GamePlayManager::currentLevel));
  dataCount = GamePlayManager::dataCount;
  levelData = GamePlayManager::Instance()->currentLevelData;
  LevelReward reward = LevelResult::CountReward(levelData, dataCount);
  coinEarn = reward.earned;
  coinOutfit = GamePlay::APIManager::GetCoinByFashion(reward.total);
  coinTotal = reward.total + coinOutfit;
}

// coinsEarned is what was really paid and may be 0 on a replay; coinTotal is what the result was
// worth, and the quests and the tournament get that one.
void WinPopup::ReportToGoals(int coinsEarned) {
  AchievementManager::OnFinishGameEvent(coinsEarned);
  DailyQuestManager::OnGameWinEvent(coinTotal, dataCount.smile, dataCount.cusServed,
                                    GamePlayManager::currentRes, dataCount.dishAddTopping);
  AchievementManager::OnGameWinEvent();
  EventOcean::MissionTab::MissionManager::OnGameWinEvent(dataCount);
  EventHT::APIManager::OnGameWin(dataCount, coinTotal, false);
}

void WinPopup::ReportToEvents() {
  using GoldenTicket::GoldenTicketManager;
  goldenTicket->SetActive(GoldenTicketManager::CanShowGoldenTicketOnGameWin());
  // The node's own active flag serves as the remembered answer, so a win is reported to the golden
  // ticket only when its counter is shown.
  if (goldenTicket->activeSelf()) {
    GoldenTicketManager::OnGameWin(levelData.show_ui_hard == 1, GoldenTicketManager::cachedScore);
    txtGoldenTicket->SetText(std::to_string(GoldenTicketManager::cachedScore));
  }
  EventChefRace::ChefRaceManager::AddMyScoreOnWin(dataCount, coinTotal);
  DataCommon& common = DataManager::Get().common;
  common.SetTotalLevelsPlayed(common.TotalLevelsPlayed() + 1);
  Social::SocialManager::CheckResetListTeamData();
  Social::SocialManager::CheckRefreshMyTeam();
  Social::TeamQuestManager::OnGameWin(coinTotal);
}

void WinPopup::TrackWin(bool isChallenge) {
  // A standard exception from the tracking is logged and goes no further, so the steps that
  // callers run after this still happen.
  try {
    AnalyticData data = LevelResult::Describe();
    data["challenge_level"] = isChallenge ? "1" : "0";
    GameAnalytics::TrackEventGamePlayOld("GameWin", data);
    GameAnalytics::SetLastLevelWin();
    SettingsStore::Delete(GameAnalytics::GetLevelFormat());
  } catch (const std::exception& error) {
    Log::Error(std::string("track event game win fail ") + error.what());
  }
}

void WinPopup::ShowEffectItems() {
  int index = 0;
  for (EffectGameWinItem* item : node().GetInChildren<EffectGameWinItem>()) {
    if (item->node().IsActive()) item->StartAnim(static_cast<float>(index) * 0.025f);
    // Inactive items use up an index too, so they leave a gap in the rhythm: the item at index 4
    // starts after 0.1 s whether or not those before it are shown.
    ++index;
  }
}

void WinPopup::Leave() {
  OnClickBtnClose();
  LevelResult::BackToMap();
  panelEffect->SetActive(false);
}

// The result says that the advert was asked for, not that it was watched; the reward belongs in
// onWatched. The click is tracked only when the request went through.
bool WinPopup::AskForAdvert(const char* place, Action<> onWatched) {
  bool isAsked = RewardedAdvert::Watch(*btnWatchAd, place, std::move(onWatched));
  if (isAsked) GameAnalytics::TrackEvent("WinAdsBtnClick");
  return isAsked;
}

// Grows to 1.2 and settles at 1 in 0.36 s altogether. It ends at full size from whatever scale the
// node had.
Tween WinPopup::Pulse(Node* node) { return Bounce(node, {{1.2f, 0.18f}, {1, 0.18f}}).UseRealTime(); }

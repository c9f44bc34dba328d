#include "game/start/SupportListener.h"

#include "engine/object/Scenes.h"
#include "game/core/EventManager.h"
#include "game/core/GameUtils.h"
#include "game/core/device/AudioManager.h"
#include "game/core/device/InternetManager.h"
#include "game/events/leaderboard/chef_race/ChefRaceManager.h"
#include "game/events/leaderboard/chef_race/EventChefRaceAPIManager.h"
#include "game/events/leaderboard/endless/EventEndlessAPIManager.h"
#include "game/events/leaderboard/replay/EventReplayAPIManager.h"
#include "game/events/leaderboard/tournament/EventHTAPIManager.h"
#include "game/events/stages/ocean/OceanAPIManager.h"
#include "game/events/stages/ticket/GoldenTicketAPIManager.h"
#include "game/events/stages/tours/EventTulipAPIManager.h"
#include "game/events/stages/tours/EventWTManagers.h"
#include "game/goals/achievements/AchievementManager.h"
#include "game/goals/chapters/ChapterManager.h"
#include "game/goals/daily_quests/DailyQuestManager.h"
#include "game/social/APITeamQuestManager.h"
#include "game/social/SocialManager.h"
#include "game/social/chat/GameSocketManager.h"

COMPONENT(SupportListener);

void SupportListener::OnEnable() {
  GameSocketManager::Instance();  // connects after each login
  EventManager::Subscribe(this, &SupportListener::OnUpgradeItem);
  EventManager::Subscribe(this, &SupportListener::OnServerChooseData);
  EventManager::Subscribe(this, &SupportListener::OnServerLogin);
  InternetManager::Instance().SubscribeNetWorkEvent({this, &SupportListener::OnNetworkState});
  Scenes::onLoaded.Add({this, &SupportListener::OnSceneLoaded});
}

void SupportListener::OnDisable() {
  EventManager::Unsubscribe(this, &SupportListener::OnUpgradeItem);
  EventManager::Unsubscribe(this, &SupportListener::OnServerChooseData);
  EventManager::Unsubscribe(this, &SupportListener::OnServerLogin);
  if (InternetManager::HasInstance())
    InternetManager::Instance().UnSubscribeNetWorkEvent({this, &SupportListener::OnNetworkState});
  Scenes::onLoaded.Remove({this, &SupportListener::OnSceneLoaded});
}

void SupportListener::OnNetworkState(NetStatus status) {
  if (status == NetStatus::NetVerified) GameUtils::CheckChangeNameDisconnect();
}

void SupportListener::OnSceneLoaded() {
  if (GameUtils::InSceneGamePlay()) AudioManager::Instance().ResetMusicMap();
}

void SupportListener::OnUpgradeItem(UpgradeItemEvent event) {
  AchievementManager::CheckUpgradeByRest(event.hotelId);
  DailyQuestManager::CountUpgradeItem(event.id, event.hotelId, event.level);
  ChapterManager::CountGpUpgradeItem(event.id, event.hotelId, event.level);
}

void SupportListener::OnServerLogin(ServerLoginEvent) {
  EventHT::APIManager::RefreshUserData();
  EventEndless::APIManager::RefreshUserData();
  EventReplay::APIManager::RefreshUserData();
  EventOcean::API::APIManager::GetEventData();
  EventWT::EventManagers::GetEventData();
  EventTulip::APIManager::GetEventData();
  GoldenTicket::APIManager::GetEventData();
  EventChefRace::APIManager::GetEventTimeData();
  Social::APITeamQuestManager::StarGame();
  AudioManager::Instance().ResetMusicMap();
  GameUtils::CheckChangeNameDisconnect();
  Social::SocialManager::SetTotalLevelsPlayed();
  Social::SocialManager::CheckGetMyTeamDataAtStart();
}

void SupportListener::OnServerChooseData(ServerChooseDataEvent event) {
  EventHT::APIManager::RefreshUserData();
  EventEndless::APIManager::RefreshUserData();
  EventOcean::API::APIManager::GetEventData();
  EventWT::EventManagers::GetEventData();
  EventTulip::APIManager::GetEventData();
  EventReplay::APIManager::RefreshUserData();
  GoldenTicket::APIManager::GetEventData();
  Social::APITeamQuestManager::StarGame();
  if (event.chooseLocal) return;
  EventChefRace::APIManager::GetEventTimeData();
  Social::SocialManager::CheckGetMyTeamDataAtStart();
  AudioManager::Instance().ResetMusicMap();
  Social::SocialManager::SetTotalLevelsPlayed();
}

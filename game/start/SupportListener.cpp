/*
 * Passes on what happens in the game to the parts that count or refresh by it. The currency hooks
 * are added at program start and need no instance of the component. The component itself listens
 * between OnEnable and OnDisable to upgrades, logins, the choice of saved data, the network and
 * loaded scenes. Its handlers hold no state and call the managers directly.
 */
#include "game/start/SupportListener.h"

#include "engine/object/Scenes.h"
#include "game/core/AtStart.h"
#include "game/core/EventManager.h"
#include "game/core/device/InternetManager.h"
#include "game/data/BoostType.h"
#include "game/data/CurrencyManager.h"
#include "game/data/GameUtils.h"
#include "game/events/LiveEvents.h"
#include "game/events/stages/ocean/MissionManager.h"
#include "game/goals/achievements/AchievementManager.h"
#include "game/goals/chapters/ChapterManager.h"
#include "game/goals/daily_quests/DailyQuestManager.h"
#include "game/social/SocialManager.h"
#include "game/social/chat/GameSocketManager.h"
#include "game/ui/resources/AudioManager.h"

using EventOcean::MissionTab::MissionManager;

COMPONENT(SupportListener);

// --- what the goals count

AT_START(CurrencyManager::onGemsEarned.Add(&ChapterManager::CountGemEarn));
// One spending counts for chapters, daily quests and missions alike, with the same number of gems.
AT_START(CurrencyManager::onGemsSpent.Add([](int num) {
  ChapterManager::CountGemSpend(num);
  DailyQuestManager::CountGemSpend(num);
  MissionManager::CountGemSpent(num);
}));
// The achievements are told twice: once of the number alone, once with the type of booster.
AT_START(CurrencyManager::onBoosterUsed.Add([](BoostType type, int num) {
  AchievementManager::CountUsingBoost(num);
  ChapterManager::CountBoostUseNormal(ToString(type));
  AchievementManager::CountUseSpecificBoost(type, num);
  DailyQuestManager::CountBoostUse(num, ToString(type));
  MissionManager::CountBoostUse(num);
}));

// --- what follows the account

void SupportListener::OnEnable() {
  // The result is not used; the call is there so that the manager exists before the first login.
  GameSocketManager::Instance();  // connects after each login
  EventManager::Subscribe(this, &SupportListener::OnUpgradeItem);
  EventManager::Subscribe(this, &SupportListener::OnServerChooseData);
  EventManager::Subscribe(this, &SupportListener::OnServerLogin);
  InternetManager::Instance().SubscribeNetWorkEvent({this, &SupportListener::OnNetworkState});
  Scenes::onLoaded.Add({this, &SupportListener::OnSceneLoaded});
}

// Mirrors OnEnable: whatever is subscribed there must be taken off here, or a disabled listener
// would still be called.
void SupportListener::OnDisable() {
  EventManager::Unsubscribe(this, &SupportListener::OnUpgradeItem);
  EventManager::Unsubscribe(this, &SupportListener::OnServerChooseData);
  EventManager::Unsubscribe(this, &SupportListener::OnServerLogin);
  // The manager may be gone before this component is, so it is asked for only if it still exists.
  if (InternetManager::HasInstance())
    InternetManager::Instance().UnSubscribeNetWorkEvent({this, &SupportListener::OnNetworkState});
  Scenes::onLoaded.Remove({this, &SupportListener::OnSceneLoaded});
}

void SupportListener::OnNetworkState(NetStatus status) {
  // Other states of the network are ignored. The same check also runs after a login.
  if (status == NetStatus::NetVerified) GameUtils::CheckChangeNameDisconnect();
}

void SupportListener::OnSceneLoaded() {
  // Scenes other than the gameplay scene leave the music as it is.
  if (GameUtils::InSceneGamePlay()) AudioManager::Instance().ResetMusicMap();
}

// Achievements look at the whole restaurant, so they need only its id; quests and chapters also
// get the item and its new level.
void SupportListener::OnUpgradeItem(UpgradeItemEvent event) {
  AchievementManager::CheckUpgradeByRest(event.hotelId);
  DailyQuestManager::CountUpgradeItem(event.id, event.hotelId, event.level);
  ChapterManager::CountGpUpgradeItem(event.id, event.hotelId, event.level);
}

void SupportListener::OnServerLogin(ServerLoginEvent) {
  LiveEvents::AskAll();
  AudioManager::Instance().ResetMusicMap();
  GameUtils::CheckChangeNameDisconnect();
  Social::SocialManager::SetTotalLevelsPlayed();
  Social::SocialManager::CheckGetMyTeamDataAtStart();
}

void SupportListener::OnServerChooseData(ServerChooseDataEvent event) {
  LiveEvents::AskAll();
  // With the local data chosen, only the live events are asked for again. Team, music and the
  // total of levels are renewed only for the other choice.
  if (event.chooseLocal) return;
  Social::SocialManager::CheckGetMyTeamDataAtStart();
  AudioManager::Instance().ResetMusicMap();
  Social::SocialManager::SetTotalLevelsPlayed();
}

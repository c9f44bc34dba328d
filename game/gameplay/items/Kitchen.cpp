/*
 * Answers questions about a kitchen item from its upgrade data and from the state of the running
 * level, and binds level components to the level's pause, unpause and reset. UpgradeLevel and
 * Quantity both go through Row, so an empty name gives the same defaults as a missing row.
 */
#include "game/gameplay/items/Kitchen.h"

#include "game/gameplay/GamePlayManager.h"
#include "game/level_screens/lessons/TutorialController.h"
#include "game/progression/upgrades/UpgradeManager.h"

using GamePlay::GamePlayManager;

const UpgradeData* Kitchen::Row(const std::string& config) {
  return config.empty() ? nullptr : UpgradeManager::GetUpgradeData(config);
}
int Kitchen::UpgradeLevel(const std::string& config) {
  const UpgradeData* row = Row(config);
  return row ? row->level : 1;
}
int Kitchen::Quantity(const std::string& config) {
  const UpgradeData* row = Row(config);
  return row ? row->quantity : 0;
}
int Kitchen::UnlockLevel(const std::string& config) {
  return config.empty() ? -1 : UpgradeManager::GetLevelUnlock(config);
}
bool Kitchen::IsUnlocked(const std::string& config) {
  // An empty name unlocks at -1, so any level from 0 up passes.
  return GamePlayManager::IsEndless() || GamePlayManager::currentLevel >= UnlockLevel(config);
}

bool Kitchen::CanAutoServe() {
  return GamePlayManager::boostData.instantServe && !GamePlayManager::hasGameResult &&
         !GamePlay::TutorialController::hasTut;
}

Tween Kitchen::Pulse(Node& node, Vec3 rest) {
  // From a rest scale of 1 by 1 the node goes to 1.1 by 0.9, then 0.95 by 1.07, then back, in 0.27
  // seconds.
  return Sequence(&node)
      .Append(Tween::Scale(&node, {rest.x * 1.1f, rest.y * 0.9f, 1}, 0.07f))
      .Append(Tween::Scale(&node, {rest.x * 0.95f, rest.y * 1.07f, 1}, 0.1f))
      .Append(Tween::Scale(&node, rest, 0.1f))
      .AsTween()
      .UseRealTime();
}

void LevelComponent::OnEnable() {
  // An override has to call this one, or the component hears none of the three events.
  GamePlayManager::onGamePause.Add({this, &LevelComponent::OnPauseGame});
  GamePlayManager::onUnPause.Add({this, &LevelComponent::OnUnPause});
  GamePlayManager::onResetLevel.Add({this, &LevelComponent::OnResetLevel});
}
void LevelComponent::OnDisable() {
  GamePlayManager::onGamePause.Remove({this, &LevelComponent::OnPauseGame});
  GamePlayManager::onUnPause.Remove({this, &LevelComponent::OnUnPause});
  GamePlayManager::onResetLevel.Remove({this, &LevelComponent::OnResetLevel});
}

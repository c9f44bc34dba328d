// Where the buttons of the achievements lead.
#include "engine/canvas/ScreenFile.h"
#include "game/data/BoostManager.h"
#include "game/data/GameUtils.h"
#include "game/data/tables/RestDataManager.h"
#include "game/data/tables/TableAchievement.h"
#include "game/data/tables/TableBooster.h"
#include "game/data/tables/TableGlobal.h"
#include "game/goals/GoalRoads.h"
#include "game/goals/achievements/AchievementManager.h"
#include "game/monetisation/shop/SHOP_TAB.h"
#include "game/progression/upgrades/UpgradeUtils.h"
#include "game/ui/UIUtils.h"
#include "game/ui/popups/PopupManager.h"
#include "game/ui/popups/UIConstants.h"

// The feature that has to be open; none if there is no such condition.
static const UnlockData* FeatureOf(GoButtonAction action) {
  const TableGlobal& settings = TableGlobal::Get();
  switch (action) {
    case GoButtonAction::UPGRADE_POPUP:
      return &settings.upgradeUnlock;
    case GoButtonAction::WATCH_ADS_POPUP:
      return &settings.watchAdsUnlock;
    case GoButtonAction::FASHION_POPUP:
      return &settings.fashionUnlock;
    case GoButtonAction::MINIGAME_POPUP:
    case GoButtonAction::MINIGAME_SHOP_POPUP:
      return &settings.miniGameUnlock;
    case GoButtonAction::DAILY_BONUS_POPUP:
      return &settings.unlockDailyBonus;
    // Play, shop and single booster end up here. Null only means that no feature stands in the
    // way; the restaurant or booster may still be locked, and the callers test that separately.
    default:
      return nullptr;
  }
}

// Gives -1 if the action names no restaurant, which the callers take as "any".
static int RestaurantOf(const AchievementData& row) {
  return GoalRoads::Number(row.goActionData, "rest_id", -1);
}

// Asks whether the game has the content at all, not how far the player is; that is for
// CheckAchiItemUnlock. A row that is shut is dropped when the table is loaded.
bool AchievementManager::IsShut(const AchievementData& row) {
  if (row.goActionType == GoButtonAction::SHOP_POPUP) return !ScreenFile::Find(UIConstants::UIShop);
  const UnlockData* feature = FeatureOf(row.goActionType);
  // If the restaurant has 20 levels in all, a feature set to level 21 still stays, as 20 is not
  // above 20, while one set to 22 is shut.
  return feature && feature->level - 1 > RestDataManager::GetTotalLevel(feature->restId);
}

// The feature comes first and the restaurant or booster second, so an upgrade goal needs both to
// be open.
bool AchievementManager::CheckAchiItemUnlock(const AchievementData& row) {
  if (const UnlockData* feature = FeatureOf(row.goActionType);
      feature && !GameUtils::IsFeatureUnlocked(*feature))
    return false;
  switch (row.goActionType) {
    case GoButtonAction::PLAY_POPUP:
    case GoButtonAction::UPGRADE_POPUP:
      return RestaurantOf(row) == -1 || GameUtils::RestIsUnlock(RestaurantOf(row));
    case GoButtonAction::USE_BOOST_SPECIFIC:
      return BoostManager::IsUnLock(row.boostType);
    default:
      // Relies on the order of the enum: an action placed after USE_BOOST_SPECIFIC counts as
      // locked until it gets a case of its own.
      return row.goActionType <= GoButtonAction::USE_BOOST_SPECIFIC;
  }
}

// The newest restaurant with something left to upgrade, or the current one.
static int FindRestaurantToUpgrade() {
  // Counts down from the newest restaurant to number 1 and gives -1 when all of them are fully
  // upgraded.
  for (int restId = GameUtils::GetNewestRestId(); restId >= 1; --restId)
    if (!UpgradeUtils::IsFullUpgrade(restId, true)) return restId;
  return -1;
}

// Tests no lock itself. AchievementItem shows the button that leads here only while
// CheckAchiItemUnlock is true, and any other caller has to ask first as well.
void AchievementManager::Go(const AchievementData& row) {
  int restId = RestaurantOf(row);
  switch (row.goActionType) {
    case GoButtonAction::PLAY_POPUP:
      return GoalRoads::Play(restId);
    case GoButtonAction::UPGRADE_POPUP:
      return GoalRoads::Upgrade(restId == -1 ? FindRestaurantToUpgrade() : restId);
    case GoButtonAction::WATCH_ADS_POPUP:
      return PopupManager::Instance().OpenPopup(UIConstants::UIWatchAds);
    case GoButtonAction::SHOP_POPUP:
      return UIUtils::OpenShop({}, false, SHOP_TAB::GEM);
    case GoButtonAction::FASHION_POPUP:
      return PopupManager::Instance().OpenPopup(UIConstants::UIFashion);
    case GoButtonAction::MINIGAME_POPUP:
      return GoalRoads::OpenInstead(UIConstants::UIMiniGame);
    case GoButtonAction::MINIGAME_SHOP_POPUP:
      return GoalRoads::OpenMiniGameShop();
    case GoButtonAction::DAILY_BONUS_POPUP:
      return GoalRoads::OpenDailyBonus();
    case GoButtonAction::USE_BOOST_SPECIFIC:
      return GoalRoads::Play();
  }
}

void AchievementManager::TellWhyLocked(const AchievementData& row) {
  constexpr const char* kCondition = "require_unlock_achieve";
  // Boosters carry their condition in their own table rather than in a feature, so they are dealt
  // with first. One without an entry there gets no message.
  if (row.goActionType == GoButtonAction::USE_BOOST_SPECIFIC) {
    const auto* booster = TableBooster::Get().GetBoostData(row.boostType);
    if (booster) GoalRoads::TellCondition(kCondition, {1, booster->restId, booster->unlockAtLvl});
    return;
  }
  // Goes in the same order as CheckAchiItemUnlock, so the player is told the first condition that
  // fails. A feature that is already open is passed over, since then the restaurant must be the
  // reason.
  const UnlockData* feature = FeatureOf(row.goActionType);
  if (feature && !GameUtils::IsFeatureUnlocked(*feature))
    return GoalRoads::TellCondition(kCondition, *feature);
  if (RestaurantOf(row) != -1) GoalRoads::TellRestaurant(row.restId);
}

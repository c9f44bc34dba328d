/*
 * Leads the player from a goal to the place where it can be reached, or tells why that is not
 * possible yet. The roads to a restaurant go through To, which takes the action for the arrival,
 * so code after To must not count on being there already. Popups that replace a list go through
 * OpenInstead, and messages through Tell. The screens are looked up when they are needed and
 * skipped if they are not there.
 */
#include "game/goals/GoalRoads.h"

#include "engine/canvas/ScreenFile.h"
#include "game/data/Whereabouts.h"
#include "game/data/tables/UnlockData.h"
#include "game/goals/achievements/AchievementController.h"
#include "game/goals/chapters/ChapterController.h"
#include "game/goals/daily_bonus/DailyBonusManager.h"
#include "game/goals/daily_quests/DailyQuestController.h"
#include "game/map/NaviController.h"
#include "game/map/RestaurantUtils.h"
#include "game/map/Travel.h"
#include "game/map/UIMap.h"
#include "game/minigames/hub/UIMiniGame.h"
#include "game/progression/decoration/DecorateBtnMap.h"
#include "game/progression/decoration/UIDecorateController.h"
#include "game/progression/upgrades/UpgradeController.h"
#include "game/ui/UIUtils.h"
#include "game/ui/messages/MessageBoxData.h"
#include "game/ui/popups/Popups.h"
#include "game/ui/popups/UIConstants.h"

void GoalRoads::To(int restId, const Action<>& arrive) {
  // With -1 the action runs before To returns, without any travel.
  if (restId == -1) return arrive();
  Travel::To(restId, arrive, [restId] {
    // The open list of goals has to make room for the list of restaurants.
    CloseLists();
    Popups::Open<NaviController>([=](auto& list) { list.ScrollAndDownload(restId); });
  });
}

// Lists of goals open beside the decorations too, where there is no map.
static void PlayHere() {
  if (UIMap* map = UIMap::Instance())
    map->OnClickBtnPlay();
  else if (UIDecorateController* decoration = UIDecorateController::Instance())
    decoration->OnClickBtnPlay();
}

void GoalRoads::Play(int restId) { To(restId, &PlayHere); }
void GoalRoads::PlayThere(int restId) {
  // No travel is needed here, and the list stays open; only the road to another restaurant closes
  // it.
  if (restId == GamePlay::Whereabouts::currentRes) return Play();
  To(restId, [] {
    CloseLists();
    Play();
  });
}
void GoalRoads::Upgrade(int restId, int itemId) {
  To(restId, [itemId] {
    // Read on arrival and not before, so it names the restaurant that was travelled to, and also
    // fits -1.
    UIUtils::OpenUpgrade(GamePlay::Whereabouts::currentRes);
    auto* kitchen = World::FindComponent<UpgradeController>();
    // With -1 the screen keeps its own selection.
    if (kitchen && itemId != -1) kitchen->AutoSelectItem(itemId);
  });
}
void GoalRoads::Decorate(int restId) {
  To(restId, [] {
    CloseLists();
    if (auto* button = ::Decorate::DecorateBtnMap::Instance()) button->OnClickBtnDeco();
  });
}

// Before the next popup opens, so that each takes its own look of the top bar with it.
void GoalRoads::CloseLists() {
  if (auto* achievements = AchievementController::Instance()) achievements->ClosePopup();
  if (auto* chapters = ChapterController::Instance()) chapters->ClosePopup();
  if (auto* quests = DailyQuestController::Instance()) quests->ClosePopup();
}

void GoalRoads::OpenInstead(const char* popup) {
  // Checked before the lists close, so that a popup without a screen file does not leave the
  // player with nothing open.
  if (!ScreenFile::Find(popup)) return;
  CloseLists();
  PopupManager::Instance().OpenPopup(popup);
}

void GoalRoads::OpenMiniGameShop() {
  OpenInstead(UIConstants::UIMiniGame);
  // The shop is part of this popup, so it is asked for only after the popup was opened.
  if (auto* games = UIMiniGame::Instance()) games->OnClickBtnShop();
}

void GoalRoads::OpenDailyBonus() {
  bool isStreak = false;
  // With -1 there is no gift today, and a message takes the place of the popup.
  if (DailyBonusManager::GetDayRewards(isStreak) == -1) return Tell("txt_comback_tommorrow");
  OpenInstead(UIConstants::UIDailyBonus);
}

void GoalRoads::Tell(const std::string& message, const I18nParams& params) {
  MessageBoxData box;
  box.title = "notice";
  box.yesText = "OK";
  box.message = message;
  box.msgI18n_params = params;
  UIUtils::ShowMsgBox(box);
}
void GoalRoads::TellRestaurant(int restId) {
  Tell("require_unlock_rest", {{"REST_NAME", RestaurantUtils::GetRestaurantNameI18n(restId)}});
}
void GoalRoads::TellCondition(const char* message, const UnlockData& when) {
  std::string restaurant = RestaurantUtils::GetRestaurantNameI18n(when.restId);
  // The message names the level before the unlocking one: for level 6 it says 5. The restaurant
  // goes in under two names, so a text may use either.
  Tell(message,
       {{"LEVEL", std::to_string(when.level - 1)}, {"REST_NAME", restaurant}, {"HOTEL_NAME", restaurant}});
}

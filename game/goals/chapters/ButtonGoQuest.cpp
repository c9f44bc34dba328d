/*
 * Turns the go_action of a quest into a popup, a shop, an event or a change of scene. Go reads the
 * optional numbers from go_action_data and picks the target; IfOpen puts an unlock check in front
 * of the features that have one. Events take a second step through GoToEvent, which also checks
 * that they are still running. Where a check fails, GoalRoads tells the player the reason and
 * nothing is opened.
 */
#include "game/goals/chapters/ButtonGoQuest.h"

#include "game/data/GameUtils.h"
#include "game/data/tables/TableChapter.h"
#include "game/data/tables/TableGlobal.h"
#include "game/events/leaderboard/endless/UILeaderEndless.h"
#include "game/events/leaderboard/tournament/UIQuestHT.h"
#include "game/events/stages/tours/EventTulipAPIManager.h"
#include "game/events/stages/tours/EventWTManagers.h"
#include "game/goals/GoalRoads.h"
#include "game/monetisation/shop/SHOP_TAB.h"
#include "game/progression/decoration/DecorateManager.h"
#include "game/ui/UIUtils.h"
#include "game/ui/popups/PopupManager.h"
#include "game/ui/popups/UIConstants.h"
#include "game/ui/top_bar/TopBarManager.h"

static void Open(const char* popup) { PopupManager::Instance().OpenPopup(popup); }

// The action runs at once, inside this call, and only if the feature is unlocked; otherwise the
// player is told the condition.
static void IfOpen(const UnlockData& feature, const Action<>& go) {
  if (!GameUtils::IsFeatureUnlocked(feature)) return GoalRoads::TellCondition("unlock_text", feature);
  go();
}

// An event's popup while it runs and is ready; else what is in the way.
static void OpenEvent(const char* popup, int secondsLeft, bool isReady = true, const char* whyNot = "") {
  // The end is tested before readiness, so an event with 0 seconds left that is also not ready
  // reports that it is over, not whyNot.
  if (secondsLeft < 1) return GoalRoads::Tell("event_end_text");
  if (!isReady) return GoalRoads::Tell(whyNot);
  Open(popup);
}

static void GoToEvent(int type) {
  // These numbers are matched against event_type in the quest's data, so their order must not
  // change: Tulip is 2, HotelTournament 3, EndlessChallenge 4.
  enum { WorldTour = 1, Tulip, HotelTournament, EndlessChallenge };
  const TableGlobal& when = TableGlobal::Get();
  switch (type) {
    case WorldTour:
      return IfOpen(when.worldTourUnlock, [] {
        OpenEvent(UIConstants::UIWorldTour, EventWT::EventManagers::GetTimeRemainEvent(),
                  EventWT::EventManagers::CheckRandomFinish(), "event_finish_text");
      });
    case Tulip:
      return IfOpen(when.tulipUnlock, [] {
        OpenEvent(UIConstants::UIEventTulip, EventTulip::APIManager::GetTimeRemainEvent(),
                  EventTulip::APIManager::HotelDownloaded(), "event_not_downloaded_text");
      });
    case HotelTournament:
      return IfOpen(when.unlockEventHT, [] {
        auto* tournament = EventHT::EventController::Instance();
        // A missing controller counts as an ended event, which also keeps the call to Open below
        // from going through a null pointer.
        if (!tournament || !EventHT::APIManager::IsRunning()) return GoalRoads::Tell("event_end_text");
        tournament->Open();
      });
    case EndlessChallenge:
      return IfOpen(when.unlockEndless, [] {
        auto* challenge = EventEndless::EventController::Instance();
        // The null test comes first here too; less than one second left is treated as over, as in
        // OpenEvent.
        if (!challenge || EventEndless::APIManager::GetTimeRemainEvent() < 1)
          return GoalRoads::Tell("event_end_text");
        challenge->Open();
      });
  }
}

// Leaves the current screen for another scene, so the top bar and all popups are cleared away
// before the load starts. Code that runs after Go must not count on a popup still being there.
static void GoToDecoration() {
  TopBarManager::Instance().HideTopBar();
  TopBarManager::Instance().ClearTopBarConfig();
  PopupManager::Instance().CloseAllPopups();
  Decorate::DecorateManager::LoadSceneDecorate();
}

void ButtonGoQuest::Go(const QuestItem& quest) {
  const TableGlobal& when = TableGlobal::Get();
  // Stays -1 when the quest names no restaurant.
  int restId = GoalRoads::Number(quest.go_action_data, "hotel_id", -1);
  switch (quest.go_action) {
    case GoActionChapter::play_popup:
      // A quest without a restaurant skips the unlock check and passes -1 on to Play; one with a
      // locked restaurant ends in the message.
      if (restId != -1 && !GameUtils::RestIsUnlock(restId)) return GoalRoads::TellRestaurant(restId);
      return GoalRoads::Play(restId);
    case GoActionChapter::upgrade_popup:
      // Two gates in order: the upgrade feature itself, then the restaurant. Unlike play_popup, -1
      // is not let past the restaurant check.
      return IfOpen(when.upgradeUnlock, [restId] {
        if (!GameUtils::RestIsUnlock(restId)) return GoalRoads::TellRestaurant(restId);
        GoalRoads::Upgrade(restId);
      });
    case GoActionChapter::shop_popup:
      return UIUtils::OpenShop({}, false, SHOP_TAB::BOOST);
    case GoActionChapter::watch_ads_popup:
      return IfOpen(when.watchAdsUnlock, [] { Open(UIConstants::UIWatchAds); });
    case GoActionChapter::chat_popup:
      return Open(UIConstants::UIChat);
    case GoActionChapter::event_popup:
      // Without an event_type the number is 0, which matches no event, so the tap does nothing.
      return GoToEvent(GoalRoads::Number(quest.go_action_data, "event_type", 0));
    case GoActionChapter::backpack_popup:
      return Open(UIConstants::UIBackPack);
    case GoActionChapter::achievement_popup:
      return Open(UIConstants::UIAchievement);
    case GoActionChapter::decorate_popup:
      return IfOpen(when.unlockDecorate, GoToDecoration);
    case GoActionChapter::fashion_popup:
      return IfOpen(when.fashionUnlock, [] { Open(UIConstants::UIFashion); });
    case GoActionChapter::minigame_popup:
      return IfOpen(when.miniGameUnlock, [] { GoalRoads::OpenInstead(UIConstants::UIMiniGame); });
    case GoActionChapter::luckybox_popup:
      return Open(UIConstants::UIBubbleAds);
    case GoActionChapter::minigame_shop_popup:
      return IfOpen(when.miniGameUnlock, GoalRoads::OpenMiniGameShop);
    case GoActionChapter::dailybonus_quest:
      return IfOpen(when.unlockDailyBonus, GoalRoads::OpenDailyBonus);
    default:  // quests of days, and those that only tell something
      return;
  }
}

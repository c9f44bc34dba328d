// What the map shows by itself when the player arrives.
#include <algorithm>
#include <map>
#include <vector>

#include "engine/device/Device.h"
#include "game/core/text/I18nExtension.h"
#include "game/data/DataManager.h"
#include "game/data/DataMap.h"
#include "game/data/GameUtils.h"
#include "game/data/HeartManager.h"
#include "game/data/tables/RestDataManager.h"
#include "game/data/tables/TableGlobal.h"
#include "game/data/tables/TableUpdateVersion.h"
#include "game/gameplay/GamePlayDataManager.h"
#include "game/gameplay/GamePlayManager.h"
#include "game/map/LevelManager.h"
#include "game/map/MapButton.h"
#include "game/map/MapController.h"
#include "game/map/MenuMapController.h"
#include "game/map/RestaurantUtils.h"
#include "game/map/TutorialMapManager.h"
#include "game/map/UIMap.h"
#include "game/progression/decoration/DecorateManager.h"
#include "game/progression/upgrades/UpgradeClaimController.h"
#include "game/progression/upgrades/UpgradeController.h"
#include "game/progression/upgrades/UpgradeManager.h"
#include "game/start/CommonLogic.h"
#include "game/start/UpdateVersionController.h"
#include "game/ui/UIUtils.h"
#include "game/ui/popups/PopupManager.h"
#include "game/ui/popups/Popups.h"
#include "game/ui/popups/UIConstants.h"
#include "game/ui/rewards/Rewards.h"

using Decorate::DecorateManager;
using GamePlay::GamePlayManager;
using GamePlay::GamePreviousState;

using Asked = std::map<AutoPopup, std::vector<Action<> (*)()>>;
// Built at the first call, so that registrations made while static objects are being set up find
// it ready, in whatever order the source files are initialised.
static Asked& Features() {
  static Asked features;
  return features;
}
// Only stores `ask` under its id; CanAutoPopupList calls it later. An id may have several askers,
// and the first that answers with an action wins, as AddAutoPopup drops an id that already waits.
// An id without a row in kArrivals is not asked.
bool AskOnArrival(AutoPopup id, Action<> (*ask)()) {
  Features()[id].push_back(ask);
  return true;
}

// What comes on arrival, and whether it takes one of the places that a visit has for what opens by itself.
enum ArrivalKind {
  Must,       // takes a place, in any case
  CanWait,    // as good at another visit, when all places are taken
  Uncounted,  // opens nothing that is in the way, or takes its place itself, as offers do
};
struct ArrivalRow {
  AutoPopup id;
  ArrivalKind kind;
};
// The player meets them from the last to the first.
static constexpr ArrivalRow kArrivals[] = {
    {AutoPopup::LevelGoal, Must},
    {AutoPopup::RecommendJoinTeam, CanWait},
    {AutoPopup::TeamQuestIntro, CanWait},
    {AutoPopup::NoAds, Uncounted},
    {AutoPopup::AchievementUnlock, Uncounted},
    {AutoPopup::Upgrade, CanWait},
    {AutoPopup::UpgradeClaim, Must},
    {AutoPopup::Rate, CanWait},
    {AutoPopup::RewardRate, CanWait},
    {AutoPopup::DailyQuestUnlock, Uncounted},
    {AutoPopup::HotelTournamentUnlock, Must},
    {AutoPopup::HotelTournamentIntro, CanWait},
    {AutoPopup::HotelTournamentReward, Must},
    {AutoPopup::RecommendLogin, CanWait},
    {AutoPopup::NewRestaurantReward, Must},
    {AutoPopup::EventPopup, Uncounted},
    {AutoPopup::ChefRaceIntro, CanWait},
    {AutoPopup::SpecialOffer, Uncounted},
    {AutoPopup::BeginnerPack, Uncounted},
    {AutoPopup::PiggyBank, Uncounted},
    {AutoPopup::FailurePack, Uncounted},
    {AutoPopup::StarterPack, Uncounted},
    {AutoPopup::ChefRaceRoundEnd, Must},
    {AutoPopup::GoldenTicket, CanWait},
    {AutoPopup::NextPhotoEvent, CanWait},
    {AutoPopup::PhotoTimeBundle, Uncounted},
    {AutoPopup::EndlessEvent, CanWait},
    {AutoPopup::ReplayReward, Must},
    {AutoPopup::ReplayEvent, CanWait},
    {AutoPopup::EndlessReward, Must},
    {AutoPopup::LeagueEnd, Must},
    {AutoPopup::WorldTour, CanWait},
    {AutoPopup::Tulip, CanWait},
    {AutoPopup::OceanConvert, Must},
    {AutoPopup::OceanLastTime, Must},
    {AutoPopup::OceanFirstTime, CanWait},
    {AutoPopup::DailyBonus, Must},
    {AutoPopup::Navigation, Must},
    {AutoPopup::NavigationAndDownload, Must},
    {AutoPopup::ThankUpdateVersion, Must},
    {AutoPopup::LoseHeartLesson, Must},
    {AutoPopup::RecommendDecorate, Must},
    {AutoPopup::Lesson, Must},
    {AutoPopup::FinishDecorationLesson, Must},
    {AutoPopup::Backpack, Must},
    {AutoPopup::StarGift, Uncounted},
    {AutoPopup::EndedGifts, Must},
    {AutoPopup::WheelPrize, Must},
    {AutoPopup::Purchase, Must},
    {AutoPopup::UpdateVersion, Must},
};
// An id without a row counts as Must. AddScore is such a one: while it waits in the queue,
// IsRoomLeft keeps a place for it.
static ArrivalKind KindOf(AutoPopup id) {
  const ArrivalRow* row = std::ranges::find(kArrivals, id, &ArrivalRow::id);
  return row == std::end(kArrivals) ? Must : row->kind;
}
// Holds back CanWait entries and offers only; a Must entry opens even as the fourth.
static constexpr int kMostOfAVisit = 3;

MAP_ARRIVAL(AutoPopup::LevelGoal, MapController::CanAutoPopLevelGoal);
MAP_ARRIVAL(AutoPopup::Upgrade, MapController::CanAutoUpgradeByWinLose);
MAP_ARRIVAL(AutoPopup::UpgradeClaim, MapController::CanAutoPopUpgradeClaim);
MAP_ARRIVAL(AutoPopup::NewRestaurantReward, MapController::CanAutoPopupRewardNewHotel);
MAP_ARRIVAL(AutoPopup::NavigationAndDownload, CommonLogic::NeedOpenNavigationAndDownload);
MAP_ARRIVAL(AutoPopup::LoseHeartLesson, MapController::CanAutoTutLoseHeart);
MAP_ARRIVAL(AutoPopup::Lesson, MapController::CanAutoPopTutorial);
MAP_ARRIVAL(AutoPopup::UpdateVersion, MapController::CanAutoPopUpdateVersion);

void MapController::CanAutoPopupList() {
  if (isInitAutoPopup) return;
  isInitAutoPopup = true;
  // AddAutoPopup numbers the entries as they come and SortPopupData puts the highest number first,
  // so the table's last row, UpdateVersion, precedes all rows above it. A row that nobody
  // registered for yields an empty list and adds nothing.
  for (const ArrivalRow& row : kArrivals)
    for (auto ask : Features()[row.id]) AddAutoPopup(Counted(ask(), row.id), row.id);
  // Added after the table, it has the highest index and comes before all of it. It doesn't go
  // through Counted, so showing it leaves shownInVisit_ as it was.
  AddAutoPopup(MapButton::CanAutoAddScoreAnim(), AutoPopup::AddScore);
  SortPopupData();
  CheckInvokeAutoPopup();
}

// What cannot wait for another visit comes in any case, and has its place already.
bool MapController::IsRoomLeft() const {
  // Must entries still in the queue are counted as if shown. With one popup shown, no offer and
  // one Must waiting, 1 + 0 + 1 = 2 is below 3 and there is room; had an offer opened, the sum
  // would be 3 and a CanWait entry would be passed over.
  auto sure = std::ranges::count(autoPopupDatas, Must, [](const auto& next) { return KindOf(next.id); });
  return shownInVisit_ + hasOffered + sure < kMostOfAVisit;
}

// The inner `=` assigns: finding room and taking the place are one step. Without room hasOffered
// stays false and a later call checks again; once it is true, further calls get false.
bool MapController::TakePlaceOfOffer() { return !hasOffered && (hasOffered = IsRoomLeft()); }

// Wraps `show` so that its place is counted when its turn comes, not when it is queued. An empty
// action is returned as it is, since a wrapped one would no longer be empty and AddAutoPopup would
// queue it.
Action<> MapController::Counted(Action<> show, AutoPopup id) {
  if (!show || KindOf(id) == Uncounted) return show;
  return {this, [this, show, id] {
            // Room is judged only now, because the numbers shown and waiting have changed since
            // the entry was queued. The entry itself is still in the queue, but as CanWait it
            // isn't among the sure ones.
            if (KindOf(id) == CanWait && !IsRoomLeft())
              return PopupManager::Instance().CheckShowMapAutoPopup();
            ++shownInVisit_;
            show();
          }};
}

Action<> MapController::CanAutoPopLevelGoal() {
  // Either reason is enough. Asking leaves both as they are; the action below clears them when it
  // opens the popup, so one win doesn't bring it twice.
  bool isAsked =
      GamePlayManager::previousState == GamePreviousState::Win || DecorateManager::canShowLevelGoal;
  if (!isAsked || !GameUtils::IsFeatureUnlocked(TableGlobal::Get().unlockLevelGoal) ||
      PopupManager::Instance().IsActivePopup(UIConstants::UILevelGoal))
    return {};
  // After a restaurant's last level there may be none to go on with.
  if (!GamePlayDataManager::Instance().GetLevelData(
          LevelManager::GetNextLevelPlay(GamePlayManager::currentRes)))
    return {};
  return [] {
    GamePlayManager::ResetPreviousState();
    DecorateManager::canShowLevelGoal = false;
    UIMap::OpenLevelGoal(LevelManager::GetNextLevelPlay(GamePlayManager::currentRes));
  };
}

Action<> MapController::CanAutoUpgradeByWinLose() {
  // isShowUpgrade keeps this to one showing per scene. The action sets it when its turn comes,
  // even if there is no UIMap to open the screen on.
  if (UpgradeController::haveTutUpgrade || !Instance() || Instance()->isShowUpgrade ||
      !UpgradeManager::CanAutoShowUpgrade())
    return {};
  return [] {
    Instance()->isShowUpgrade = true;
    if (UIMap* screen = UIMap::Instance()) screen->OnClickBtnUpgrade();
  };
}

Action<> MapController::CanAutoPopUpgradeClaim() {
  if (!UpgradeClaimController::IsDue()) return {};
  return [] {
    // What was shown before may have led to the upgrade screen, where they were claimed.
    if (UpgradeClaimController::HandOver()) return;
    // The entry is still in the queue while its action runs. Unless it is removed first,
    // CheckInvokeAutoPopup would take it from the front again and call this action without end.
    Instance()->RemovePopupDataWithId(AutoPopup::UpgradeClaim);
    Instance()->CheckInvokeAutoPopup();
  };
}

Action<> MapController::CanAutoPopupRewardNewHotel() {
  int restId = GamePlayManager::currentRes;
  const MapData* row = RestDataManager::GetMapDataById(restId);
  // Restaurant 1 gets no such reward, nor does a place without a map row. A RewardUnlock other
  // than 0 means that it was given before, as the claim's callback sets it to 1.
  if (restId == 1 || !row || DataManager::Get().GetDataMap(restId).RewardUnlock() != 0) return {};
  return [restId] {
    Rewards::Claim(
        GameUtils::GetRandomRewardUnlockRestaurant(RestDataManager::GetMapDataById(restId)->rewards),
        {{"change_type", "NEW_HOTEL_REWARD"}, {"detail", restId}, {"location", "Map"}},
        [restId] { DataManager::Get().GetDataMap(restId).SetRewardUnlock(1); },
        {.headerText1 = I18nExtension::GetTextI18n(
             "reward_rest_title", {{"REST_NAME", RestaurantUtils::GetRestaurantNameI18n(restId)}}),
         .restId = -1});
  };
}

Action<> MapController::CanAutoTutLoseHeart() {
  if (!HeartManager::isLoseHeart || !TutorialMapManager::Instance().HasTutData("lose_heart")) return {};
  return [] {
    // Cleared when the lesson starts rather than when it is asked for, so a lost heart is
    // remembered if the queue is dropped before its turn.
    HeartManager::isLoseHeart = false;
    TutorialMapManager::Instance().CheckCustomTut("lose_heart");
  };
}

Action<> MapController::CanAutoPopTutorial() {
  if (!TutorialMapManager::Instance().IsTutorialTrigger(TUTORIAL_LOCATION::MAP, -1,
                                                        GamePlayManager::currentRes))
    return {};
  return [lesson = TutorialMapManager::Instance().GetCurrent()] {
    // What was shown before may have led the player there.
    if (!TutorialMapManager::Instance().HasTutData(lesson->save_key))
      return PopupManager::Instance().CheckShowMapAutoPopup();
    // What the lesson points at may be in there.
    if (MenuMapController* menu = MenuMapController::Instance()) menu->OnClickBtnMenu(true);
    TutorialMapManager::Instance().InitTutorialData(*lesson);  // another one may have run meanwhile
    TutorialMapManager::Instance().StartTutorial();
  };
}

Action<> MapController::CanAutoPopUpdateVersion() {
  const UpdateVersionData& update = TableUpdateVersion::Get().update_data;
  // An optional update sets isShowUpdate when it opens and is not offered again while that stays
  // set. A forced one leaves it unset, so it comes at each arrival for as long as the version is
  // too old.
  if (GameUtils::isShowUpdate || !GameUtils::IsNeedUpdateVersion(Device::Info().appVersion, update.version))
    return {};
  return [isForced = update.is_force == 1] {
    if (!isForced) GameUtils::isShowUpdate = true;
    Popups::Open<UpdateVersionController>();
  };
}

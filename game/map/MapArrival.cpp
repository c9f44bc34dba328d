// What the map shows by itself when the player arrives.
#include "engine/device/Device.h"
#include "game/core/CommonLogic.h"
#include "game/core/GameUtils.h"
#include "game/core/I18nExtension.h"
#include "game/core/UIUtils.h"
#include "game/core/UpdateVersionController.h"
#include "game/data/DataManager.h"
#include "game/data/DataMap.h"
#include "game/data/HeartManager.h"
#include "game/data/tables/RestDataManager.h"
#include "game/data/tables/TableGlobal.h"
#include "game/data/tables/TableManager.h"
#include "game/data/tables/TableUpdateVersion.h"
#include "game/events/leaderboard/ChefRaceManager.h"
#include "game/events/stages/GoldenTicketManager.h"
#include "game/events/stages/OceanManager.h"
#include "game/events/stages/PhotoAlbumManager.h"
#include "game/gameplay/GamePlayDataManager.h"
#include "game/gameplay/GamePlayManager.h"
#include "game/map/LevelManager.h"
#include "game/map/MapController.h"
#include "game/map/MenuMapController.h"
#include "game/map/RestaurantUtils.h"
#include "game/map/StarGiftManager.h"
#include "game/map/TutorialMapManager.h"
#include "game/map/UIMap.h"
#include "game/monetisation/AllAdsManager.h"
#include "game/monetisation/BackPackManager.h"
#include "game/monetisation/BeginnerPackManager.h"
#include "game/monetisation/EventPopupManager.h"
#include "game/monetisation/FailurePackManager.h"
#include "game/monetisation/NoAdsManager.h"
#include "game/monetisation/PiggyBankManager.h"
#include "game/monetisation/SpecialOfferManager.h"
#include "game/monetisation/StarterPackManager.h"
#include "game/progression/DecorateManager.h"
#include "game/progression/UpgradeClaimController.h"
#include "game/progression/UpgradeController.h"
#include "game/progression/UpgradeDelivery.h"
#include "game/progression/UpgradeManager.h"
#include "game/progression/UpgradeUtils.h"
#include "game/social/TeamQuestManager.h"
#include "game/ui/PopupManager.h"
#include "game/ui/Popups.h"
#include "game/ui/Rewards.h"
#include "game/ui/UIConstants.h"

using Decorate::DecorateManager;
using GamePlay::GamePlayManager;
using GamePlay::GamePreviousState;

static const TableGlobal& Settings() { return *TableManager::Instance().tableGlobal; }

void MapController::CanAutoPopupList() {
  if (isInitAutoPopup) return;
  isInitAutoPopup = true;
  // The player meets them from the last to the first.
  AddAutoPopup(CanAutoPopLevelGoal(), 1);
  AddAutoPopup(Social::TeamQuestManager::CanAutoPopupTeamQuestIntro(), 48);
  AddAutoPopup(Social::TeamQuestManager::CanAutoPopupLeagueEnd(), 47);
  AddAutoPopup(NoAdsManager::CanAutoPopup(), 2);
  AddAutoPopup(CanAutoShowInterstital(), 3);
  AddAutoPopup(CanAutoUpgradeByWinLose(), 5);
  AddAutoPopup(CanAutoPopUpgradeClaim(), 6);
  AddAutoPopup(CanAutoPopupRewardNewHotel(), 15);
  AddAutoPopup(EventPopupManager::Instance().CanAutoPopup(), 16);
  AddAutoPopup(EventChefRace::ChefRaceManager::CanAutoPopupIntro(), 17);
  AddAutoPopup(SpecialOfferManager::CanAutoPopup(), 18);
  AddAutoPopup(BeginnerPackManager::CanAutoPopup(), 19);
  AddAutoPopup(PiggyBankManager::CanAutoPiggyBankPopup(), 20);
  AddAutoPopup(FailurePackManager::CanAutoPopupFailurePack(), 21);
  AddAutoPopup(StarterPackManager::CanAutoPopupStarterPack(), 22);
  AddAutoPopup(EventChefRace::ChefRaceManager::CanAutoPopupRoundEnd(), 23);
  AddAutoPopup(GoldenTicket::GoldenTicketManager::CanAutoShowFirstTime(), 25);
  AddAutoPopup(PhotoAlbum::PhotoAlbumManager::CanAutoShowNextPhotoEvent(), 26);
  AddAutoPopup(PhotoAlbum::PhotoAlbumManager::CanAutoShowTimeBundle(), 27);
  AddAutoPopup(EventOcean::OceanManager::CanAutoShowConvertPopup(), 32);
  AddAutoPopup(EventOcean::OceanManager::CanAutoShowEventOnLastTime(), 33);
  AddAutoPopup(EventOcean::OceanManager::CanAutoShowEventOnFirstTime(), 34);
  AddAutoPopup(DecorateManager::CanAutoPopupNavigation(), 36);
  AddAutoPopup(CommonLogic::NeedOpenNavigationAndDownload(), 37);
  AddAutoPopup(CanAutoTutLoseHeart(), 40);
  AddAutoPopup(DecorateManager::CanAutoShowRecommendDecorate(), 42);
  AddAutoPopup(CanAutoPopTutorial(), 43);
  AddAutoPopup(DecorateManager::CanAutoShowTutFinishItemDeco(), 41);
  AddAutoPopup(BackPackManager::CanAutoPopupBackpack(), 13);
  AddAutoPopup(StarGiftManager::CanPlayAutoGiftBoxAnim(), 44);
  AddAutoPopup(CanAutoPopUpdateVersion(), 45);
  SortPopupData();
  CheckInvokeAutoPopup();
}

Action<> MapController::CanAutoPopLevelGoal() {
  bool isAsked =
      GamePlayManager::previousState == GamePreviousState::Win || DecorateManager::canShowLevelGoal;
  if (!isAsked || PopupManager::Instance().IsActivePopup(UIConstants::UILevelGoal)) return {};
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

Action<> MapController::CanAutoShowInterstital() {
  if (GamePlayManager::previousState != GamePreviousState::Win ||
      !GameUtils::IsFeatureUnlocked(Settings().unlockInterstitialWin))
    return {};
  return [] {
    Action<> goOn = [] {
      MapController* map = Instance();
      if (!map) return;
      map->RemovePopupDataWithId(3);
      map->CheckInvokeAutoPopup();
    };
    if (!AllAdsManager::Instance().ShowInterstitial("Win", goOn)) goOn();
  };
}

Action<> MapController::CanAutoUpgradeByWinLose() {
  if (UpgradeController::haveTutUpgrade || !Instance() || Instance()->isShowUpgrade ||
      !UpgradeManager::CanAutoShowUpgrade())
    return {};
  return [] {
    Instance()->isShowUpgrade = true;
    if (UIMap* screen = UIMap::Instance()) screen->OnClickBtnUpgrade();
  };
}

static std::vector<const UpgradeData*> FindArrivedUpgrades(std::string& prefix) {
  UpgradeDelivery::FollowClock(GamePlayManager::currentRes);
  auto arrived = UpgradeUtils::GetListItemsNeedClaim(GamePlayManager::currentRes, prefix);
  return arrived.value_or(std::vector<const UpgradeData*>());
}

Action<> MapController::CanAutoPopUpgradeClaim() {
  std::string unused;
  if (!UpgradeController::GetAtlas() || FindArrivedUpgrades(unused).empty()) return {};
  return [] {
    std::string prefix;
    auto arrived = FindArrivedUpgrades(prefix);
    // What was shown before may have led to the upgrade screen, where they were claimed.
    if (arrived.empty()) {
      Instance()->RemovePopupDataWithId(6);
      return Instance()->CheckInvokeAutoPopup();
    }
    Popups::Open<UpgradeClaimController>([&](auto& claim) {
      claim.Init(arrived, {}, GamePlayManager::currentRes, UpgradeController::GetAtlas(), prefix);
    });
  };
}

Action<> MapController::CanAutoPopupRewardNewHotel() {
  int restId = GamePlayManager::currentRes;
  const MapData* row = RestDataManager::GetMapDataById(restId);
  if (restId == 1 || !row || DataManager::Get().GetDataMap(restId).GetInt("reward_unlock") != 0) return {};
  return [restId] {
    Rewards::Claim(
        GameUtils::GetRandomRewardUnlockRestaurant(RestDataManager::GetMapDataById(restId)->rewards),
        {{"change_type", "NEW_HOTEL_REWARD"}, {"detail", restId}, {"location", "Map"}},
        [restId] { DataManager::Get().GetDataMap(restId).SetInt("reward_unlock", 1); },
        {.headerText1 = I18nExtension::GetTextI18n(
             "reward_rest_title", {{"REST_NAME", RestaurantUtils::GetRestaurantNameI18n(restId)}}),
         .restId = -1});
  };
}

Action<> MapController::CanAutoTutLoseHeart() {
  if (!HeartManager::isLoseHeart || !TutorialMapManager::Instance().HasTutData("lose_heart")) {
    HeartManager::isLoseHeart = false;
    return {};
  }
  return [] {
    HeartManager::isLoseHeart = false;
    TutorialMapManager::Instance().CheckCustomTut("lose_heart");
  };
}

Action<> MapController::CanAutoPopTutorial() {
  if (!TutorialMapManager::Instance().IsTutorialTrigger(TUTORIAL_LOCATION::MAP, -1,
                                                        GamePlayManager::currentRes))
    return {};
  return [] {
    // What the lesson points at may be in there.
    if (MenuMapController* menu = MenuMapController::Instance()) menu->OnClickBtnMenu(true);
    TutorialMapManager::Instance().StartTutorial();
  };
}

Action<> MapController::CanAutoPopUpdateVersion() {
  const UpdateVersionData& update = TableManager::Instance().tableUpdate->update_data;
  if (GameUtils::isShowUpdate || !GameUtils::IsNeedUpdateVersion(Device::Info().appVersion, update.version))
    return {};
  return [isForced = update.is_force == 1] {
    if (!isForced) GameUtils::isShowUpdate = true;
    Popups::Open<UpdateVersionController>();
  };
}

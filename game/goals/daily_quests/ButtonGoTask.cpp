#include "game/goals/daily_quests/ButtonGoTask.h"

#include "engine/canvas/ScreenFile.h"
#include "game/data/DataDailyQuest.h"
#include "game/data/DataManager.h"
#include "game/data/GameUtils.h"
#include "game/data/tables/TableDailyQuest.h"
#include "game/data/tables/TableGlobal.h"
#include "game/goals/GoalRoads.h"
#include "game/monetisation/shop/SHOP_TAB.h"
#include "game/social/SocialButton.h"
#include "game/ui/UIUtils.h"
#include "game/ui/popups/PopupManager.h"
#include "game/ui/popups/UIConstants.h"

bool ButtonGoTask::IsOpen(TaskGoActionType action) {
  const TableGlobal& when = TableGlobal::Get();
  auto isOpen = [](const UnlockData& feature, const char* popup) {
    return GameUtils::IsFeatureUnlocked(feature) && ScreenFile::Find(popup);
  };
  switch (action) {
    case TaskGoActionType::Upgrade:
      return isOpen(when.upgradeUnlock, UIConstants::UIUpgrade);
    case TaskGoActionType::WatchAds:
      return isOpen(when.watchAdsUnlock, UIConstants::UIWatchAds);
    case TaskGoActionType::Shop:
    case TaskGoActionType::ShopGem:
      return ScreenFile::Find(UIConstants::UIShop);
    case TaskGoActionType::Chat:
      return isOpen(when.unlockTeam, UIConstants::UISocial);
    case TaskGoActionType::Cupcake:
      return isOpen(when.cupcakeBakeryUnlock, UIConstants::UICupcakeBakery);
    case TaskGoActionType::ConnectFacebook:
      return isOpen(when.loginFaceBookUnlock, UIConstants::UIRecommendLogin);
    case TaskGoActionType::Decorate:
      return GameUtils::IsFeatureUnlocked(when.unlockDecorate);
    default:
      return true;
  }
}

void ButtonGoTask::Go(TaskGoActionType action) {
  DataDailyQuest& saved = DataManager::Get().dailyQuest;
  auto open = [](const char* popup) { PopupManager::Instance().OpenPopup(popup); };
  switch (action) {
    case TaskGoActionType::Play:
      return GoalRoads::Play();
    case TaskGoActionType::PlaySpecificRest:
      return GoalRoads::PlayThere(saved.RestIdWinSpecific());
    case TaskGoActionType::Upgrade:
      return GoalRoads::Upgrade(saved.RestIdUpgradeItem(), saved.UpgradeItemId());
    case TaskGoActionType::Decorate:
      return GoalRoads::Decorate(saved.DecorateResId() - 1);
    case TaskGoActionType::WatchAds:
      return open(UIConstants::UIWatchAds);
    case TaskGoActionType::Shop:
    case TaskGoActionType::ShopGem:
      return UIUtils::OpenShop({}, false, SHOP_TAB::BOOST);
    case TaskGoActionType::Chat:
      if (auto* teams = Social::SocialButton::Instance()) teams->OnClickBtnSocial();
      return;
    case TaskGoActionType::Cupcake:
      return open(UIConstants::UICupcakeBakery);
    case TaskGoActionType::ConnectFacebook:
      return open(UIConstants::UIRecommendLogin);
  }
}

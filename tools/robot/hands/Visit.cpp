#include "tools/robot/hands/Visit.h"

#include "engine/app/App.h"
#include "engine/app/Driver.h"
#include "engine/object/Scenes.h"
#include "game/data/BoostType.h"
#include "game/data/DataManager.h"
#include "game/data/DataMap.h"
#include "game/data/DataTutorial.h"
#include "game/data/Whereabouts.h"
#include "game/data/tables/TableManager.h"
#include "game/data/tables/TableTutorialMap.h"
#include "game/level_screens/results/LevelResult.h"
#include "game/map/MapController.h"
#include "game/map/UIMap.h"
#include "game/monetisation/shop/BuyBoostController.h"
#include "game/start/GameSceneManager.h"
#include "game/ui/UIUtils.h"
#include "game/ui/messages/MessageBoxData.h"
#include "game/ui/popups/PopupManager.h"
#include "game/ui/popups/Popups.h"
#include "game/ui/popups/UIConstants.h"

void Visit::Map() {
  DataManager::Get().GetDataMap(1).SetLevel(12);
  DataManager::Get().SetGem(100);
  while (!TableManager::Instance().IS_INIT) App::Step(Driver::kFrame);
  for (const TutorialData& lesson : TableManager::Instance().tableTutorialMap->configs)
    DataManager::Get().tutorial.SetInt(lesson.save_key, 1);
  if (Scenes::Active() == SCENE_NAME::GAMEPLAY) LevelResult::BackToMap();
  for (int i = 0; i < 60 * 30 && !(Scenes::Active() == SCENE_NAME::MAP && UIMap::Instance()); ++i)
    App::Step(Driver::kFrame);
  Driver::Wait(1);
  MapController::Instance()->ClearAllAutoPopup();
  PopupManager::Instance().CloseAllPopups();
  UIMap::Instance()->ShowUI();
  Driver::Wait(1);
}

void Visit::Popup(const std::string& path) {
  if (path == UIConstants::UIUpgrade) return UIUtils::OpenUpgrade(GamePlay::Whereabouts::currentRes);
  if (path == UIConstants::UILevelGoal) return UIMap::Instance()->OpenLevelGoal(5, {});
  if (path == UIConstants::UIBuyBoost)
    return Popups::Open<BuyBoostController>([](auto& popup) { popup.Init(BoostType::Cupcake); });
  if (path == UIConstants::UIMsgBox) {
    MessageBoxData box;
    box.title = "notice";
    box.message = "txt_finish_all_level";
    box.yesText = "OK";
    return UIUtils::ShowMsgBox(box);
  }
  PopupManager::Instance().OpenPopup(path);
}

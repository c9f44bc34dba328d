/*
 * Ties the decoration to the rest of the game: it pays cards for wins, tells whether something can
 * be done or claimed, opens the decoration scene and decides what the map shows on arrival. The
 * three arrival checks return an empty action when they have nothing to show; otherwise the action
 * does the showing, and changes to flags wait until it runs. Players who have won all levels are
 * led to decorate the next restaurant, or, where the feature is locked, get it opened directly.
 * The per-restaurant flags are kept in the current restaurant's saved map data, so each message is
 * tracked for each restaurant separately.
 */
#include "game/progression/decoration/DecorateManager.h"

#include <algorithm>

#include "engine/data/Random.h"
#include "game/data/CurrencyManager.h"
#include "game/data/DataDecorate.h"
#include "game/data/DataManager.h"
#include "game/data/DataMap.h"
#include "game/data/GameUtils.h"
#include "game/data/tables/RestDataManager.h"
#include "game/data/tables/TableGlobal.h"
#include "game/gameplay/APIManager.h"
#include "game/gameplay/GamePlayManager.h"
#include "game/map/AutoPopup.h"
#include "game/map/NaviController.h"
#include "game/map/TutorialMapManager.h"
#include "game/map/UIComingSoon.h"
#include "game/map/UICompletedHotel.h"
#include "game/progression/decoration/DecorateBtnMap.h"
#include "game/progression/decoration/DecorateDataManager.h"
#include "game/progression/decoration/UIDecorateController.h"
#include "game/start/GameSceneManager.h"
#include "game/ui/UIUtils.h"
#include "game/ui/messages/MessageBoxData.h"
#include "game/ui/popups/Popups.h"

using GamePlay::GamePlayManager;
using GamePlay::GamePreviousState;

namespace Decorate {

MAP_ARRIVAL(AutoPopup::Navigation, DecorateManager::CanAutoPopupNavigation);
MAP_ARRIVAL(AutoPopup::RecommendDecorate, DecorateManager::CanAutoShowRecommendDecorate);
MAP_ARRIVAL(AutoPopup::FinishDecorationLesson, DecorateManager::CanAutoShowTutFinishItemDeco);

static constexpr const char* kWasCompleted = "sh_completed";  // the player was told so
static constexpr const char* kWasLedHere = "sh_deco_last";    // after the last level

// Looked up at each call, because currentRes changes as the player moves between restaurants.
static DataMap& Here() { return DataManager::Get().GetDataMap(GamePlayManager::currentRes); }
static int LastLevel() { return RestDataManager::GetTotalLevel(GamePlayManager::currentRes); }

// The one after the current restaurant, unless it is still being built.
const MapData* DecorateManager::FindRestaurantToOpen() {
  const MapData* next = RestDataManager::FindNextMapData(GamePlayManager::currentRes);
  // Null stands for "nothing to open", and callers have to handle it: no next row, the same
  // restaurant again, or one marked as coming soon.
  return next && next->rest_id != GamePlayManager::currentRes && next->coming_soon != 1 ? next : nullptr;
}

void DecorateManager::AddCardWin(bool& isAdd) {
  const MapData* row = RestDataManager::GetMapDataById(GamePlayManager::currentRes);
  // The last level still counts: of 40 levels, number 40 brings a card and 41 does not. The caller
  // learns through isAdd whether one was given.
  isAdd = row && GamePlayManager::currentLevel <= row->total_level;
  if (isAdd) CurrencyManager::AddCardDeco(1, {{"change_type", "WIN"}});
}

bool DecorateManager::CheckCanDecoAnyItem() {
  if (!GameUtils::IsFeatureUnlocked(TableGlobal::Get().unlockDecorate)) return false;
  // A gift that is due counts even when the player has no cards.
  if (DecorateDataManager::Instance().IsGiftDue()) return true;
  // Each task is compared with the cards on its own, so one affordable task is enough. With 3
  // cards, tasks costing 5 and 2 give true. The tasks come from the kept config, so without one
  // there are none to find.
  int stage = DataManager::Get().GetDataDeco(currentId).StageDeco(), cards = CurrencyManager::GetCardDeco();
  return std::ranges::any_of(DecorateDataManager::Instance().GetListItemInforToDo(stage),
                             [cards](const ItemInfor& item) { return item.star_require <= cards; });
}

// Looks past the newest restaurant rather than at currentId, so it parses that config separately
// and leaves the kept one as it is. Only undone tasks of the saved stage are candidates, and one
// of them is drawn at random.
int DecorateManager::FindItemToDecorate() {
  int newest = GameUtils::GetNewestRestId();
  if (newest >= RestDataManager::GetLastRestId()) return -1;
  int restId = newest + 1;
  auto config = DecorateDataManager::Instance().ParseDataById(restId);
  if (!config) return -1;
  int stage = DataManager::Get().GetDataDeco(restId).StageDeco();
  auto left = DecorateDataManager::GetListItemInforToDoByCustomConfig(*config, restId, stage);
  return left.empty() ? -1
                      : left[static_cast<size_t>(Random::Range(0, static_cast<int>(left.size())))].item_id;
}

// --- the way there

bool DecorateManager::IsOnDevice(int restId) {
  return GamePlay::APIManager::CheckHotelIsDownloaded(restId) ||
         GamePlay::APIManager::IsRestReadLocal(restId);
}

void DecorateManager::LoadSceneDecorate() {
  bool canPlay = false;
  // Has to come before AddCardsOfWonLevels, which does nothing unless the config of this very
  // restaurant is loaded.
  DecorateDataManager::Instance().ParseData(canPlay);
  if (!canPlay) return;
  DecorateDataManager::Instance().AddCardsOfWonLevels();
  // The loading screen stays until the picture is there.
  GameSceneManager::Instance().LoadSceneCustomHideLoading(SCENE_NAME::DECORATE, true, {}, {}, false);
}

// --- the way on

void DecorateManager::ShowPopupCompleteRestaurant() {
  // Can be called at any time: it does nothing until all levels are won.
  if (!RestDataManager::GetMapDataById(GamePlayManager::currentRes) || Here().Level() < LastLevel()) return;
  // Set before looking for the next restaurant, so the "coming soon" message also counts as shown
  // and the arrival check does not bring it up again.
  Here().SetInt(kWasCompleted, 1);
  const MapData* next = FindRestaurantToOpen();
  if (!next) return Popups::Open<UIComingSoon>();
  // Only when called from the decoration screen does the next arrival on the map open the list of
  // restaurants.
  if (UIDecorateController::Instance()) cacheOpenNavi = true;  // also for who closes the popup by its cross
  Popups::Open<UICompletedHotel>([=](auto& popup) { popup.Init(next->rest_id); });
}

Action<> DecorateManager::CanAutoPopupNavigation() {
  if (!cacheOpenNavi) return {};
  return [] {
    // Cleared when the list really opens, not when the map merely asks, so a request that has to
    // wait its turn is not lost.
    cacheOpenNavi = false;
    Popups::Open<NaviController>([](auto& list) {
      const MapData* next = FindRestaurantToOpen();
      list.ScrollTo(next ? next->rest_id : GameUtils::GetNewestRestId());
      list.AddFocusComponent(1, "hotel_focus2");
    });
  };
}

Action<> DecorateManager::CanAutoShowTutFinishItemDeco() {
  if (Here().Level() < LastLevel()) return {};
  const MapData* next = FindRestaurantToOpen();
  // With no restaurant to open, the completion message appears on arrival only until its flag is
  // set.
  if (!next)
    return Here().GetInt(kWasCompleted) == 1 ? Action<>()
                                             : Action<>(&DecorateManager::ShowPopupCompleteRestaurant);
  if (RestDataManager::IsUnLock(next->rest_id)) return {};
  // Where decorating is shut off, the way on must not be.
  if (!GameUtils::IsFeatureUnlocked(TableGlobal::Get().unlockDecorate))
    return [restId = next->rest_id] {
      // Unlocking comes first; from then on the check above finds the next restaurant unlocked and
      // returns nothing.
      DataManager::Get().SetUnLock(restId, 1);
      ShowPopupCompleteRestaurant();
    };
  // The lesson is started once per restaurant; the flag is set just before it begins.
  if (Here().GetInt(kWasLedHere) == 1) return {};
  return [] {
    Here().SetInt(kWasLedHere, 1);
    TutorialMapManager::Instance().CheckCustomTut2("deco_final_item");
  };
}

Action<> DecorateManager::CanAutoShowRecommendDecorate() {
  const MapData* next = FindRestaurantToOpen();
  // Stricter than the lesson's check: with 40 levels the lesson can come at 40, this box only from
  // 41 on, and only straight after a win while the next restaurant is still locked.
  if (!next || RestDataManager::IsUnLock(next->rest_id) || Here().Level() <= LastLevel() ||
      GamePlayManager::previousState != GamePreviousState::Win)
    return {};
  return [] {
    MessageBoxData box;
    box.title = "notice";
    box.message = "txt_decorate_recommend";
    box.yesText = "OK";
    box.disableClickOutSide = true;
    box.chooseYes = [] {
      // The box depends on the previous state being a win, so that state is reset before leaving
      // for the decoration.
      GamePlayManager::ResetPreviousState();
      if (DecorateBtnMap* button = DecorateBtnMap::Instance()) button->OnClickBtnDeco();
    };
    UIUtils::ShowMsgBox(box);
  };
}

}  // namespace Decorate

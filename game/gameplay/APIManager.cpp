/*
 * Leads into a level and answers questions about one from the static state of GamePlayManager and
 * the difficulty in GamePlayDataManager. Enter clears the screen, sets the mode and hands over to
 * LoadToGameplay, which finds or creates the level's controller and starts the loading. When
 * customers or time run out, CheckShowNeedMore weighs the offers and either opens one or ends the
 * level as lost. The goal helpers read the same LevelData fields, and the outfit helpers turn
 * percentages into amounts.
 */
#include "game/gameplay/APIManager.h"

#include "game/data/DataDownLoad.h"
#include "game/data/DataFashion.h"
#include "game/data/DataManager.h"
#include "game/data/tables/AdsConfig.h"
#include "game/data/tables/RestDataManager.h"
#include "game/data/tables/TableGlobal.h"
#include "game/data/tables/TableManager.h"
#include "game/events/leaderboard/endless/EventEndlessAPIManager.h"
#include "game/gameplay/GamePlayDataManager.h"
#include "game/gameplay/GamePlayManager.h"
#include "game/gameplay/OrdersToWin.h"
#include "game/gameplay/ResourceManager.h"
#include "game/gameplay/customers/CustomerManager.h"
#include "game/gameplay/items/ItemLooks.h"
#include "game/level_screens/hud/UiTopbarGameplay.h"
#include "game/level_screens/lessons/TutorialController.h"
#include "game/monetisation/adverts/AllAdsManager.h"
#include "game/monetisation/shop/BuyBoostController.h"
#include "game/progression/upgrades/UpgradeManager.h"
#include "game/start/GameSceneManager.h"
#include "game/ui/popups/PopupManager.h"
#include "game/ui/popups/Popups.h"
#include "game/ui/popups/UIConstants.h"
#include "game/ui/top_bar/TopBarManager.h"

namespace GamePlay {

void APIManager::Enter(int level, LevelModeType mode) {
  PopupManager::Instance().CloseAllPopups();
  TopBarManager::Instance().HideTopBar();
  TopBarManager::Instance().ClearTopBarConfig();
  // The mode has to be in place before loading starts, as the level is set up during it.
  SetModeGameplay(mode);
  LoadToGameplay(level);
}

// Behind the loading screen the kitchen is built while the old scene still stands; the level begins once its
// customers are ready.
void APIManager::LoadToGameplay(int level) {
  GamePlayManager::currentLevel = level;
  GamePlayManager* controller = GamePlayManager::Instance();
  if (!controller) {
    // The controller outlives the scene change, since it is created in the old scene and has to
    // run the new one. Later levels find it through Instance and reuse it.
    Node* node = Node::Create("GamePlayManager", &World::SceneRoot());
    node->AddComponent<KeepAcrossScenes>();
    controller = node->AddComponent<GamePlayManager>();
  }
  GameSceneManager::Instance().LoadScene(SCENE_NAME::GAMEPLAY, false,
                                         {controller, &GamePlayManager::StartLevel},
                                         {controller, [controller](LoadingController*) {
                                            // The kitchen is set up before the new scene may
                                            // become active; the other way round the player could
                                            // see it unfinished.
                                            controller->SetUpLevel();
                                            controller->AllowActiveSceneDelay();
                                          }});
}

void APIManager::LoadToGameplayFirstTime() {
  // Enter loads none of this itself. The level table is filled from currentRes, so it comes after
  // GoTo and before the level is loaded.
  GamePlayManager::GoTo(1);
  ResourceManager::Instance().LoadGamePlayResource();
  ResourceManager::Instance().LoadAudioGameplay();
  GamePlayDataManager::Instance().ParseLevelData();
  LoadToGameplay(1);
}

bool APIManager::CheckHotelIsDownloaded(int restId) {
  int version = DataManager::Get().download.GetInt("bundle_res" + std::to_string(restId));
  // A built-in restaurant has a copy already, so a download has to be at least as new as
  // BuiltInVersion to count. For the others version 1 is enough.
  return version >= (IsRestReadLocal(restId) ? DataDownLoad::BuiltInVersion : 1);
}
bool APIManager::IsRestReadLocal(int restId) { return RestDataManager::IsBuiltIn(restId); }
bool APIManager::CheckHasKeyDownloadGeneralData() {
  return DataManager::Get().download.GetInt("general") >= DataDownLoad::BuiltInVersion;
}

int APIManager::GetEndlessCountBy() {
  const auto& event = EventEndless::APIManager::GetRunEvent();
  return event ? static_cast<int>(event->count_by) : 0;
}

// Both times come from the difficulty chosen by the latest level lookup. For a replayed level the
// deductions of its stage are already in them.
float APIManager::GetTimeInitCus() { return GamePlayDataManager::hardLevelCurrent.time_init_cus; }
float APIManager::GetTimePatience() { return GamePlayDataManager::hardLevelCurrent.time_patience; }

std::string APIManager::GetNameResourceByUpgrade(const std::string& imageName,
                                                 const std::string& upgradeConfigName) {
  const UpgradeData* row = UpgradeManager::GetUpgradeData(upgradeConfigName);
  // An upgrade without a row counts as level 1, so "pan" becomes "pan-1".
  return imageName + "-" + std::to_string(row ? row->level : 1);
}

void APIManager::OpenPopupBuyBoost(BoostType type) {
  GamePlayManager* controller = GamePlayManager::Instance();
  // Outside of a level there is nothing to pause. UnPause is handed over as the action of the
  // popup's closing, so the level stays paused while it is open.
  if (!controller) return;
  controller->PauseGame(false);
  Popups::Open<BuyBoostController>([=](auto& popup) { popup.Init(type); },
                                   {controller, &GamePlayManager::UnPause});
}

namespace {
struct NeedMoreOffer {
  const char *popup, *withAdvert;
  OrdersToWin::Orders orders, ordersByAdvert;  // by which it can still be won
};
}  // namespace

// Picks the pair of popups and works out the orders each offer would bring. Time and customers are
// separate cases, and the customer case splits again by the time left. If timeSpecialNeedMorePack
// is 10, then 11 seconds give the plain customer offer, while 10 give the special one.
static NeedMoreOffer MoreOf(bool isOutOfCustomers) {
  const TableGlobal& global = TableGlobal::Get();
  if (!isOutOfCustomers)
    return {UIConstants::UINeedMoreTime, UIConstants::UINeedMoreTimeAds,
            OrdersToWin::Within(global.timeAddNMT), OrdersToWin::Within(global.timeAddNMTAds)};
  // Without a top bar the time counts as 0, which leads to the special offer for a threshold of 0
  // or more.
  int timeLeft = UiTopbarGameplay::Instance() ? UiTopbarGameplay::Instance()->GetTimeRemain() : 0;
  if (timeLeft > global.timeSpecialNeedMorePack)
    return {UIConstants::UINeedMoreCus, UIConstants::UINeedMoreCusAds, OrdersToWin::Make(global.cusAddNMC),
            OrdersToWin::Make(global.cusAddNMCAds)};
  return {UIConstants::UINeedMoreSpecial, UIConstants::UINeedMoreSpecialAds,
          OrdersToWin::Make(global.cusAddNMCSpecial), OrdersToWin::Make(global.cusAddNMCAdsSpecial)};
}

void APIManager::CheckShowNeedMore() {
  GamePlayManager* controller = GamePlayManager::Instance();
  if (!controller) return;
  const LevelData& level = controller->currentLevelData;
  const LevelDataCount& count = GamePlayManager::dataCount;
  // With 10 customers in the level and 10 counted, 10 - 10 is below 1 and they have run out. The
  // second test also catches the case where all of them are served.
  bool isOutOfCustomers = level.num_cus - count.num_cus < 1 || CustomerManager::AreAllServed();
  NeedMoreOffer offer = MoreOf(isOutOfCustomers);
  // Nobody pays for a level that is lost all the same.
  if (!offer.orders) return controller->HandleGameLose();

  // The limit depends on the player's country and is compared with numTimeWatchNM, which stays
  // until ResetWatchAdsNM is called.
  int limit = TableManager::Instance()
                  .tableAds->adsConfig.GetConfigInterstitialByCountry()
                  .timeWatchAdsNeedMoreLimitPerLevel;
  // An advert is offered when the limit is not reached, a video is ready and the smaller gain from
  // the advert could still win the level. Otherwise the popup without an advert opens.
  bool hasAdvert =
      numTimeWatchNM < limit && AllAdsManager::Instance().IsCanShowRewardedVideo() && offer.ordersByAdvert;
  bool firstShort = count.food_1 < level.food_1_num, secondShort = count.food_2 < level.food_2_num;
  // Tells the lesson which food is short: 3 for both, 1 for the first alone, 2 otherwise. Levels
  // without food goals do not use it.
  int loseType = firstShort && secondShort ? 3 : firstShort ? 1 : 2;
  const char* popup = hasAdvert ? offer.withAdvert : offer.popup;
  // The popup is not opened here but passed on as an action, so that a lesson can come before it.
  Action<> open(controller, [popup] { PopupManager::Instance().OpenPopup(popup); });
  if (IsLevelFood(level))
    isOutOfCustomers ? TutorialController::ShowTutCusFood(loseType, open)
                     : TutorialController::ShowTutTimeFood(loseType, open);
  else
    isOutOfCustomers ? TutorialController::ShowTutCusGoal(open) : TutorialController::ShowTutTimeGoal(open);
}

void APIManager::UsingBoost(const UsingBoostData& boosts) { GamePlayManager::boostData = boosts; }
void APIManager::SetModeGameplay(LevelModeType mode) { GamePlayManager::currentMode = mode; }

bool APIManager::IsLevelTime(const LevelData& level) { return level.hide_cus == 1; }
bool APIManager::IsLevelFood(const LevelData& level) { return level.food_1_num >= 1 || level.food_2_num > 0; }
// Each comparison adds 0 or 1, so the result is 0, 1 or 2 kinds of food, not the number of dishes.
int APIManager::GetNumFoodType(const LevelData& level) {
  return (level.food_1_num > 0) + (level.food_2_num > 0);
}
bool APIManager::IsLevelCoin(const LevelData& level) { return level.gold > 0; }
bool APIManager::IsLevelSmile(const LevelData& level) { return level.smile > 0; }
bool APIManager::IsLevelDish(const LevelData& level) { return level.dish > 0; }
bool APIManager::IsLevelTrash(const LevelData& level) { return level.no_trash == 1; }
bool APIManager::IsLevelMissOrder(const LevelData& level) { return level.no_cus_leave == 1; }
bool APIManager::IsLevelNoBurn(const LevelData& level) { return level.no_fired == 1; }

// Smiles come before coins and coins before dishes. GetGameScore and GetIconGoal keep the same
// order; if one were changed alone, a score could be compared with the goal of another kind. A
// level with a food goal alone gives 0.
int APIManager::GetLevelGoal(const LevelData& level) {
  if (level.smile > 0) return level.smile;
  if (level.gold > 0) return level.gold;
  return level.dish > 0 ? level.dish : 0;
}

int APIManager::GetGameScore(const LevelData& level, const LevelDataCount& count) {
  if (level.smile > 0) return count.smile;
  if (level.gold > 0) return count.gold;
  return level.dish > 0 ? count.dish : 0;
}

std::string APIManager::GetIconGoal(const LevelData& level) {
  if (level.smile > 0) return "smile";
  // The coin picture belongs to the restaurant: in restaurant 3 it is "coin3".
  if (level.gold > 0) return "coin" + std::to_string(GamePlayManager::currentRes);
  return level.dish > 0 ? "icon_dish" : "";
}

std::string APIManager::GetTextGoalLevel(const LevelData& level) {
  if (level.gold > 0) return "goal_coin";
  if (level.smile > 0) return "goal_smile";
  if (level.dish > 0) return "goal_dish";
  return level.food_1_num > 0 ? "goal_food" : "";
}

static DataFashion& Fashion() { return DataManager::Get().fashion; }

float APIManager::GetSpeedMainChar(float speed) {
  // Returns the whole new speed, not just the gain: a speed of 4 with 25 percent gives 4 + 4 * 25
  // / 100 = 5.
  return speed + speed * Fashion().GetFashionMoveSpeed(CharType::MainChar, GamePlayManager::currentRes) / 100;
}
float APIManager::GetSpeedReceptionist(float speed) {
  return speed +
         speed * Fashion().GetFashionMoveSpeed(CharType::Reception, GamePlayManager::currentRes) / 100;
}
int APIManager::GetCoinByFashion(int coins) {
  int reception =
      static_cast<int>(Fashion().GetFashionLevelCoin(CharType::Reception, GamePlayManager::currentRes));
  int waiter =
      static_cast<int>(Fashion().GetFashionLevelCoin(CharType::MainChar, GamePlayManager::currentRes));
  // Returns what is added, without the coins themselves. The two shares are cut to whole coins one
  // by one: 50 coins with 5 percent each give 2 + 2 = 4, not 5.
  return coins * reception / 100 + coins * waiter / 100;
}
float APIManager::GetCusPatienceFashion(float time) {
  int waiter =
      static_cast<int>(Fashion().GetFashionPatience(CharType::MainChar, GamePlayManager::currentRes));
  int reception =
      static_cast<int>(Fashion().GetFashionPatience(CharType::Reception, GamePlayManager::currentRes));
  // Again just the addition. The percentages lose their fractions first, so 10.8 counts as 10;
  // with 10 and 5 percent a patience of 20 gains 2 + 1 = 3.
  return static_cast<float>(waiter) * time / 100 + static_cast<float>(reception) * time / 100;
}
float APIManager::GetTimeReduceWorkByFashion(CharType character, float time) {
  // The time to take off, not the time that remains: 10 percent of 8 gives 0.8.
  return static_cast<float>(
             static_cast<int>(Fashion().GetFashionWorkTime(character, GamePlayManager::currentRes))) *
         time / 100;
}

}  // namespace GamePlay

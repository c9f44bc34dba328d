// What the tutorials do in the player's place, by the names that their table uses.
#include <map>

#include "engine/canvas/ScreenFile.h"
#include "game/data/Whereabouts.h"
#include "game/events/stages/photos/PhotoAlbumController.h"
#include "game/events/stages/photos/PhotoAlbumManager.h"
#include "game/goals/achievements/AchievementController.h"
#include "game/goals/daily_quests/DailyQuestButton.h"
#include "game/goals/daily_quests/DailyQuestController.h"
#include "game/level_screens/results/UIGameLose.h"
#include "game/level_screens/results/UIGameWin.h"
#include "game/level_screens/start/BoosterButton.h"
#include "game/level_screens/start/BoosterController.h"
#include "game/level_screens/start/LevelGoalController.h"
#include "game/map/AutoCheckScrollBtn.h"
#include "game/map/MapController.h"
#include "game/map/NaviController.h"
#include "game/map/NaviItem.h"
#include "game/map/TutorialMapManager.h"
#include "game/map/UICompletedHotel.h"
#include "game/map/UIMap.h"
#include "game/minigames/hub/UIMiniGame.h"
#include "game/monetisation/bakery/OvenPanel.h"
#include "game/monetisation/offers/BackPackManager.h"
#include "game/monetisation/offers/UIBackPack.h"
#include "game/monetisation/shop/ShopController.h"
#include "game/monetisation/wheels/SpinController.h"
#include "game/monetisation/wheels/UIChooseSpinWheel.h"
#include "game/monetisation/wheels/UISpinWheel.h"
#include "game/progression/decoration/DecorateBtnMap.h"
#include "game/progression/decoration/UIDecorateController.h"
#include "game/progression/decoration/UITaskDecorate.h"
#include "game/progression/outfits/UIFashion.h"
#include "game/progression/upgrades/UpgradeClaimController.h"
#include "game/progression/upgrades/UpgradeController.h"
#include "game/social/UISocial.h"
#include "game/ui/UIUtils.h"
#include "game/ui/lessons/TutorialGetPosition.h"
#include "game/ui/popups/PopupManager.h"
#include "game/ui/popups/Popups.h"
#include "game/ui/popups/UIConstants.h"

using Actions = std::map<std::string, Action<>, std::less<>>;

// An unknown name gives an empty Action. GetActionStart below and TutorialMapManager::Advance run
// the result without a check, so running an empty one has to be harmless.
static Action<> Find(const Actions& actions, const std::string& name) {
  auto found = actions.find(name);
  return found == actions.end() ? Action<>() : found->second;
}

// --- how a screen is reached. One that is not there is passed over.

template <class Screen>
static Action<> On(void (Screen::*method)()) {
  // The screen is looked up when the action runs, not when it is made. The tables below are built
  // once and outlive the screens, so they must not hold a pointer to one.
  return [method] {
    if (auto* screen = World::FindComponent<Screen>()) (screen->*method)();
  };
}

// A tutorial can press no more than the player could: an unset reference or a button on an
// inactive node is passed over.
static void Press(const Ref<Button>& button) {
  if (button && button->node().IsActive()) button->Press();
}

// Screen is what gets looked up, Base is the class that declares the button. They differ for
// inherited buttons: Tap<UpgradeController>(&UIBase::btnClose) deduces Base as UIBase, and the
// screen's own btnClose is pressed.
template <class Screen, class Base, class ButtonRef>
static Action<> Tap(ButtonRef Base::*button) {
  return [button] {
    if (auto* screen = World::FindComponent<Screen>()) Press(screen->*button);
  };
}

// The action keeps the pointer to the name, not a copy of its text, so popup must live as long as
// the action. A name without a screen file opens nothing, and onHide is then not handed on.
static Action<> Open(const char* popup, Action<> onHide = {}) {
  return [=] {
    if (ScreenFile::Find(popup)) PopupManager::Instance().OpenPopup(popup, {}, onHide);
  };
}

// Handed to several screens below as the callback for when they are done with, so that the map
// goes on with its automatic popups.
static void AskMapAgain() {
  if (MapController* map = MapController::Instance()) map->CanAutoPopupList();
}

// --- the map

static void PlayFromMap(Action<> next) {
  // Without a map, next is dropped and not run.
  if (UIMap* map = UIMap::Instance()) map->OnClickBtnPlay(std::move(next));
}

static constexpr int kSecondRestaurant = 1;  // its place in the list

// The column of buttons may have been scrolled away from it.
static void ShowMapButton(const char* objectName) {
  // The map's buttons are brought up before the scrolling. A button that is not found, or that
  // sits outside a scrolling column, leaves it at that.
  if (UIMap* map = UIMap::Instance()) map->ForceShowUIMap();
  const auto* button = TutorialGetPosition::Find(objectName);
  auto* column = button ? button->node().GetInParents<AutoCheckScrollBtn>() : nullptr;
  if (column) column->ScrollToButtonMap(button->node());
}

static void OpenNavigation() {
  // The list has to be open before its entry can be given the focus name, so it is looked up after
  // the call. If it did not open, nothing is marked.
  Popups::Open<NaviController>();
  if (auto* list = World::FindComponent<NaviController>())
    list->AddFocusComponent(kSecondRestaurant, "hotel_focus");
}

static void ChooseSecondRestaurant() {
  auto* list = World::FindComponent<NaviController>();
  // A missing list and a missing entry both end up as a null item, so one check covers the two
  // cases.
  if (NaviItem* item = list ? list->GetNaviItem(kSecondRestaurant) : nullptr) Press(item->btnChoose);
}

static void OpenMiniGames() {
  // Open only makes the action; the second pair of brackets runs it at once, so that the hub can
  // be there for the next line.
  Open(UIConstants::UIMiniGame, AskMapAgain)();
  if (auto* hub = UIMiniGame::Instance()) hub->OnClickBtnInfor();
}

// --- the goal before a level

static Action<> UseBooster(Ref<BoosterButton> BoosterController::*booster) {
  return [booster] {
    if (!LevelGoalController::Instance() || !LevelGoalController::Instance()->boosterCtrl) return;
    const Ref<BoosterButton>& button = (*LevelGoalController::Instance()->boosterCtrl).*booster;
    if (button) button->OnClickBtnUse(true);
  };
}

static void PlayLevel() {
  if (!LevelGoalController::Instance()) return;
  // Both buttons are tried, and Press skips an inactive one. When just one of the two is shown,
  // that one gets pressed.
  Press(LevelGoalController::Instance()->btnPlay);
  Press(LevelGoalController::Instance()->btnPlayHard);
}

// --- the kitchen

static Action<> SelectUpgrade(int item, bool opens) {
  return [=] {
    if (opens) UIUtils::OpenUpgrade(GamePlay::Whereabouts::currentRes, AskMapAgain);
    auto* screen = World::FindComponent<UpgradeController>();
    if (!screen) return;
    screen->AutoSelectItem(item);
    // Set after the early return, so the flag stays as it was when no upgrade screen was found.
    UpgradeController::haveTutUpgrade = true;
  };
}

Action<> TutorialMapManager::GetActionStep(const std::string& name) {
  // Built at the first call and kept from then on. The keys are matched letter for letter against
  // the tutorial table, so renaming one here silently turns its step's action into an empty one.
  // Several names may share an action, as the two for speeding up do.
  static const Actions kActions{
      {"open_upgrade", SelectUpgrade(3, true)},
      {"open_upgrade2", SelectUpgrade(6, true)},
      {"open_upgrade4", SelectUpgrade(4, true)},
      {"upgrade_click_plate", SelectUpgrade(9, false)},
      {"upgrade_click_drink", SelectUpgrade(2, false)},
      {"upgrade_item", On(&UpgradeController::DoUpgradeItem)},
      {"speedup_frying_pan", On(&UpgradeController::DoSpeedUp)},
      {"speed_up_upgrade_item", On(&UpgradeController::DoSpeedUp)},
      {"upgrade_btn_close", Tap<UpgradeController>(&UIBase::btnClose)},
      {"claim_deliver", Tap<UpgradeClaimController>(&UpgradeClaimController::btnClaim)},
      {"open_level_goal", [] { PlayFromMap({}); }},
      {"open_level_goal2", [] { PlayFromMap(AskMapAgain); }},
      {"use_instant_cook", UseBooster(&BoosterController::instantCook)},
      {"use_freeze_combo", UseBooster(&BoosterController::freezeCombo)},
      {"use_instant_serve", UseBooster(&BoosterController::instantServe)},
      {"use_no_burn", UseBooster(&BoosterController::noBurnt)},
      {"use_double_coin", UseBooster(&BoosterController::doubleCoin)},
      {"use_rec_no_burn", UseBooster(&BoosterController::noBurnt)},
      {"use_rec_instant_cook", UseBooster(&BoosterController::instantCook)},
      {"use_rec_double_coin", UseBooster(&BoosterController::doubleCoin)},
      {"click_btn_play_level_goal", PlayLevel},
      {"open_navigation", OpenNavigation},
      {"click_hotel_2", ChooseSecondRestaurant},
      {"close_navigation", Tap<NaviController>(&UIBase::btnClose)},
      {"click_letgo", Tap<UICompletedHotel>(&UICompletedHotel::btnLetGo)},
      {"open_task", Open(UIConstants::UITaskDecorate)},
      {"deco_doit", On(&Decorate::UITaskDecorate::TutClickDoit)},
      {"open_deco_screen", On(&Decorate::DecorateBtnMap::OnClickBtnDeco)},
      {"play_deco", On(&UIDecorateController::OnClickBtnPlay)},
      {"open_shop_boost",
       [] {
         // The shop is opened on its booster tab first, because the buy button is set up on the
         // shop's own instance.
         UIUtils::OpenShop(AskMapAgain, false, SHOP_TAB::BOOST);
         if (auto* shop = ShopController::Instance())
           shop->boostController->SetUpBtnBuyForTut(BoostType::NoBurnt);
       }},
      {"buy_no_burn",
       [] {
         // Opens nothing itself: it counts on "open_shop_boost" having run in an earlier step, and
         // does nothing if the shop is gone.
         if (auto* shop = ShopController::Instance())
           shop->boostController->BuyByTutorial(BoostType::NoBurnt);
       }},
      {"open_backpack",
       [] {
         Popups::Open<UIBackPack>();
         // rewardTut is read at the tap, so the item selected is the one it holds by then.
         if (auto* backpack = UIBackPack::Instance()) backpack->AutoSelectItem(BackPackManager::rewardTut);
       }},
      {"click_convert_boost_button", Tap<UIBackPack>(&UIBackPack::btnConvert)},
      {"open_piggy_bank", Open(UIConstants::UIPiggyBank, AskMapAgain)},
      {"open_fashion", Open(UIConstants::UIFashion)},
      {"choose_item_fashion", On(&Fashion::UIFashion::OnClickItemOfLesson)},
      {"dress", On(&Fashion::UIFashion::OnClickBtnUseThisWaiter)},
      {"open_minigame", OpenMiniGames},
      {"open_ballshot_game", On(&UIMiniGame::OnClickBallShotGame)},
      {"open_cupcake_bakery", Open(UIConstants::UICupcakeBakery)},
      {"get_cupcake", On(&OvenPanel::OnClickBtnGet)},
      {"open_achievement", Open(UIConstants::UIAchievement)},
      {"claim_achievement", On(&AchievementController::OnClickFirstCompletedAchievement)},
      {"open_daily_quest", On(&DailyQuestButton::OnClickBtnDailyQuest)},
      {"go_to_quest", On(&DailyQuestController::OnClickBtnGo)},
      {"open_upgrade_lose",
       [] {
         auto* popup = World::FindComponent<UIGameLose>();
         // The reference to the button's holder has to be checked here before it is followed;
         // Press checks the inner button itself.
         if (popup && popup->upgradeBtn) Press(popup->upgradeBtn->btnUpgrade);
       }},
      {"open_album", PhotoAlbum::PhotoAlbumManager::OnClickTutorial},
      {"click_next_album", On(&PhotoAlbum::PhotoAlbumController::OnClickBtNext)},
      {"open_photo_puzzle",
       [] {
         auto* album = World::FindComponent<PhotoAlbum::PhotoAlbumController>();
         // Without the album the puzzle is not opened either. With it, the album is closed first,
         // so the puzzle does not open on top of it.
         if (!album) return;
         album->ClosePopup();
         Open(UIConstants::UIPhotoPuzzle)();
       }},
      {"open_daily_happiness", Open(UIConstants::UIDailyHappiness)},
      {"open_spinwheel", Open(UIConstants::UIChooseSpinWheel)},
      {"open_choose_spin", Open(UIConstants::UIChooseSpinWheel)},
      {"open_spin_silver", On(&UIChooseSpinWheel::OnClickBtnSilver)},
      {"spin_free",
       [] {
         auto* wheel = World::FindComponent<UISpinWheel>();
         if (!wheel) return;
         wheel->OnClickBtnFree();
         // Set once the free spin has been asked for; without a wheel the flag is left alone.
         UISpinWheel::cacheTutInfor = true;
       }},
      {"spin_info", On(&UISpinWheel::OnClickBtnInfo)},
      {"start_spin_wheel", On(&SpinController::OnClickBtnSpin)},
      {"open_social_popup",
       [] {
         // The screen is opened first, and its info is asked for if it can then be found.
         Open(UIConstants::UISocial)();
         if (auto* teams = World::FindComponent<Social::UISocial>()) teams->OnClickBtnInfo();
       }},
  };
  return Find(kActions, name);
}

// Unlike its neighbours this runs the action instead of returning it. BeginStep calls it before
// measuring the targets, so a button that has to be scrolled to is already on its way.
void TutorialMapManager::GetActionStart(const std::string& name) {
  static const Actions kActions{
      {"show_btn_map", On(&UIMap::ForceShowUIMap)},
      {"focus_btn_daily_quest", [] { ShowMapButton("btn_daily_quest"); }},
      {"focus_btn_spin", [] { ShowMapButton("btn_spin"); }},
      {"focus_btn_minigame", [] { ShowMapButton("btn_minigame"); }},
      {"focus_btn_piggy_bank", [] { ShowMapButton("btn_piggy_bank"); }},
      {"focus_btn_cupcake", [] { ShowMapButton("btn_cupcake"); }},
      {"show_win_info", On(&UIGameWin::OnClickBtnInfor)},
  };
  Find(kActions, name)();
}

// For a tap beside the lit places. The caller wraps the result in Advance, so an empty Action
// still leads on to the next step.
Action<> TutorialMapManager::GetBgAction(const std::string& name) {
  static const Actions kActions{
      {"hide_minigame_infor",
       [] {
         auto* hub = World::FindComponent<UIMiniGame>();
         if (!hub) return;
         hub->HideInfor();
         // Runs before the next step begins, so the focus added here is in place when that step
         // looks for its target.
         hub->AddFocusTutToFirstGame();
       }},
  };
  return Find(kActions, name);
}

// Knows a single name, so there is no table; any other name gives an empty Action.
Action<> TutorialMapManager::GetActionStartTut(const std::string& name) {
  return name == "force_show_ui_map" ? On(&UIMap::ForceShowUIMap) : Action<>();
}

Action<> TutorialMapManager::GetActionBg(const std::string& name) {
  if (name != "open_upgrade") return {};
  // The restaurant is read when the action runs. Unlike the step action of the same name, this one
  // selects no item and passes no callback.
  return [] { UIUtils::OpenUpgrade(GamePlay::Whereabouts::currentRes); };
}

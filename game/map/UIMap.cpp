/*
 * Drives the map screen from its first frame to its end. OnCreate fills the button groups from
 * screen files, and OnStart wires the taps, a refresh that repeats each second, and the idle
 * timer. Taps on Play pass through a chain of gates that ends in a popup or in the level itself.
 * HideUI, ShowUI and ForceShowUIMap share isShow_ and the remembered home positions, which have to
 * be taken before anything slides. Balances on the bar catch up only while the screen is in view
 * and not blocked.
 */
#include "game/map/UIMap.h"

#include <utility>

#include "engine/canvas/CanvasGroup.h"
#include "engine/canvas/Input.h"
#include "engine/canvas/ScreenFile.h"
#include "engine/time/Time.h"
#include "game/core/EventManager.h"
#include "game/data/GameUtils.h"
#include "game/data/HeartManager.h"
#include "game/data/Whereabouts.h"
#include "game/data/tables/TableGlobal.h"
#include "game/events/leaderboard/endless/EventEndlessAPIManager.h"
#include "game/gameplay/APIManager.h"
#include "game/gameplay/GamePlayDataManager.h"
#include "game/level_screens/start/LevelGoalController.h"
#include "game/map/MapButton.h"
#include "game/map/MapController.h"
#include "game/map/MenuMapController.h"
#include "game/map/NaviController.h"
#include "game/map/UITopbarMap.h"
#include "game/monetisation/adverts/WatchAdsBubbleController.h"
#include "game/monetisation/shop/BuyHeartController.h"
#include "game/monetisation/store/UserSegmentManager.h"
#include "game/server/account/APIServerManager.h"
#include "game/server/settings/UISetting.h"
#include "game/tester/CheatManager.h"
#include "game/ui/UIUtils.h"
#include "game/ui/messages/MessageBoxData.h"
#include "game/ui/popups/Foreground.h"
#include "game/ui/popups/PopupManager.h"
#include "game/ui/popups/Popups.h"
#include "game/ui/popups/UIConstants.h"
#include "game/ui/top_bar/TopBarManager.h"

using GamePlay::Whereabouts;

COMPONENT(UIMap);

// The names cross over here: btnPlay2 is the player's Play button and ends in Play, while btnPlay
// is the testers' button and ends in OnClickBtnPlay2.
void UIMap::OnStart() {
  UpdateUi();
  UserSegmentManager::Instance().CheckResetNewDay();
  UserSegmentManager::Instance().CheckChangeSegment();
  CheckShowBtnPlayCheat();
  if (btnPlay2) btnPlay2->AddListener({this, &UIMap::OnClickPlay});
  if (btnPlay) btnPlay->AddListener({this, &UIMap::OnClickBtnPlay2});
  RefreshButtonOnMap();
  Tween::Delay(this, 1).UseRealTime().SetLoops(-1).OnLoop({this, &UIMap::RefreshButtonOnMap});
  EventManager::Subscribe(this, &UIMap::OnMapChange);
  StartIdleTimer();
  Input::onAnyPress.Add({this, &UIMap::OnPress});
}

void UIMap::OnDestroy() {
  // OnPress starts this timer anew at each press, so the handle held here is the latest one.
  tNoTouch_.Kill();
  // The bar outlives the map, and would take every tap of the level.
  if (TopBarManager::HasInstance()) TopBarManager::Instance().HideTouchBlock();
  SingletonOnce::OnDestroy();
}

void UIMap::OnMapChange(OnMapChangeEvent) {
  UpdateUi();
  RefreshButtonOnMap();
}

// --- the buttons of the features

void UIMap::OnCreate() {
  SingletonOnce::OnCreate();
  // Left and right buttons may move down beside Play. The menu passes no such place, so its
  // buttons stay in the grid.
  LoadButtons("Left", uiLeft->Find("scrollBtn/content"), uiBot->Find("leftOfPlay"));
  LoadButtons("Right", uiRight->Find("scrollBtn/content"), uiBot->Find("rightOfPlay"));
  LoadButtons("Menu", uiTop->Find("menu/gridBtn"));
}

// Creates one button for each file in the folder. Played buttons that stay in the list take places
// 0, 1, 2 in the order of the files, and the rest end up behind them.
void UIMap::LoadButtons(const std::string& folder, Node* into, Node* besidePlay) {
  std::string path = "Prefabs/UI/Map/Buttons/" + folder + "/";
  int played = 0;
  for (const std::string& file : ScreenFile::List(path)) {
    Node* button = ScreenFile::Create(path + file, into);
    if (!button) continue;
    // "03_Shop" becomes "Shop". Without an underscore, npos + 1 wraps to 0 and the whole name is
    // kept.
    button->name = file.substr(file.find('_') + 1);  // the number says where it stands
    if (!MapButton::IsPlayed(button)) continue;
    if (besidePlay && button->GetComponent<MapButton>()->isBesidePlay)
      button->SetParent(besidePlay);
    else
      button->SetSiblingIndex(played++);
  }
}

void UIMap::RefreshButtonOnMap() {
  MapButton::RefreshAll();
  if (MenuMapController* menu = MenuMapController::Instance()) menu->Refresh();
  CatchUpBalances();
}

// What is granted silently is told when it has flown to the bar, by a screen that may be closed before that.
void UIMap::CatchUpBalances() {
  // Three things hold the count back: the screen is slid out, a gift is in the foreground, or
  // touches are blocked. The refresh a second later asks again, so a balance held back now is
  // shown then.
  bool isOnItsWay =
      !isShow_ || Foreground::Has(Foreground::Gift) || (preventTouch && preventTouch->activeSelf());
  if (UITopbarMap* bar = UITopbarMap::Instance(); bar && !isOnItsWay) bar->CatchUp();
}

static constexpr double kDoubleTap = 0.5;

HintText* UIMap::ShowHint(const Node& button, const std::string& term, const I18nParams& params,
                          bool isBelow) {
  // The tap that took the hint away was meant for that.
  if (hinted_ == &button && Time::RealNow() - hintChanged_ < kDoubleTap) return nullptr;
  hinted_ = &button;
  hintChanged_ = Time::RealNow();
  if (hint_) World::Destroy(&hint_->node());
  Vec3 place = button.WorldPosition();
  hint_ = isBelow ? HintText::Create3(&node(), place + Vec3{-0.5f, -1, 0}, term, params)
                  : HintText::Create2(&node(), place + Vec3{0, 1.05f, 0}, term, params);
  return hint_.Get();
}

// A hint younger than half a second survives a press, so the tap that called it up cannot also
// take it away.
void UIMap::HideHint() {
  if (!hint_ || !hint_->node().IsActive() || Time::RealNow() - hintChanged_ < kDoubleTap) return;
  World::Destroy(&hint_->node());
  // ShowHint measures from this moment whether a click belongs to the same tap.
  hintChanged_ = Time::RealNow();
}

void UIMap::CheckShowBtnPlayCheat() {
  bool isTester = CheatManager::Instance().IsEnableCheat();
  if (btnPlay) btnPlay->node().SetActive(isTester);
  if (inputLevel) inputLevel->node().SetActive(isTester);
}

// --- the Play button

void UIMap::UpdateUi() {
  UpdateUiBtnPlay();
  // The restaurant's levels are read in the same frame as this screen is told of it.
  Tween::Delay(this, 0.1f, [this] { UpdateUiBtnPlay(); }).UseRealTime();
}

void UIMap::OnClickBtnPlay(Action<> nextAction) { Play(nextLevelId, isHideReplay, std::move(nextAction)); }

// The gates are asked in this order: hearts, whether the level goal is unlocked, whether levels
// are left. nextAction goes along with the heart popup or the level goal popup; the other two ways
// out do not run it.
bool UIMap::Play(int level, bool isHideReplay, Action<> nextAction) {
  if (!HeartManager::CanPlay()) {
    Popups::Open<BuyHeartController>(std::move(nextAction));
    return false;
  }
  // Until the goal popup is unlocked, the level is entered directly, and isHideReplay is not
  // looked at.
  if (!GameUtils::IsFeatureUnlocked(TableGlobal::Get().unlockLevelGoal)) {
    GamePlay::APIManager::Enter(level, GamePlay::LevelModeType::Normal);
    EventEndless::APIManager::CheckToGetNewLeader();
    return false;
  }
  if (isHideReplay) {
    MessageBoxData box;
    box.title = "notice";
    box.message = "txt_finish_all_level";
    box.yesText = "OK";
    UIUtils::ShowMsgBox(box);
    return false;
  }
  OpenLevelGoal(level, std::move(nextAction));
  return true;
}

void UIMap::OpenLevelGoal(int level, Action<> onHide) {
  // Looked up first, so that a level without a record leaves the arrival's waiting popups
  // untouched.
  auto record = GamePlayDataManager::Instance().GetLevelData(level);
  if (!record) return;
  // The arrival need not show again what the player has opened.
  if (MapController* map = MapController::Instance()) map->RemovePopupDataWithId(AutoPopup::LevelGoal);
  // The callback refers to record and level on this stack frame, so it has to run before Open
  // returns.
  Popups::Open<LevelGoalController>([&](auto& goal) { goal.Init(*record, level, -1); }, std::move(onHide));
}

void UIMap::OnClickBtnPlay2() {
  const std::string& typed = inputLevel->GetText();
  // At most six digits reach std::stoi, so it can neither throw nor overflow: the largest is
  // 999999. "12a" does nothing, and an empty field opens the endless goal instead.
  bool isNumber = !typed.empty() && typed.size() < 7 && typed.find_first_not_of("0123456789") == typed.npos;
  if (typed.empty()) PopupManager::Instance().OpenPopup(UIConstants::UILevelGoalEndless);
  if (isNumber) OpenLevelGoal(std::stoi(typed));
}

void UIMap::OnClickBtnUpgrade() { UIUtils::OpenUpgrade(Whereabouts::currentRes); }

// --- sliding in and out

void UIMap::RememberHomes() {
  // Taken once, before the first slide. Taken again later, a group that is halfway out would have
  // that place noted as its home.
  if (isGetPos_) return;
  isGetPos_ = true;
  startPosTop_ = uiTop->AnchoredPosition();
  startPosBot_ = uiBot->AnchoredPosition();
  startPosLeft_ = uiLeft->AnchoredPosition();
  startPosRight_ = uiRight->AnchoredPosition();
}

void UIMap::StopSliding() {
  // The routine goes first: if it is still in its short wait, it would otherwise start new tweens
  // after the old ones were killed.
  slidingIn_.Stop();
  for (const auto& group : {uiTop, uiBot, uiLeft, uiRight}) Tween::KillAllOf(group.Get());
}

void UIMap::HideUI() {
  constexpr float kAside = 480;  // two buttons and an arrow
  if (!isShow_ || !uiTop) return;
  RememberHomes();
  StopSliding();
  isShow_ = false;
  // Targets are reckoned from the homes and not from where a group is now, so an interrupted slide
  // still ends in the right place. A left group at home at x = 50 goes to -430.
  Tween::AnchoredMoveY(uiTop.Get(), startPosTop_.y + 250, timeOut);
  Tween::AnchoredMoveY(uiBot.Get(), startPosBot_.y - 300, timeOut);
  Tween::AnchoredMoveX(uiRight.Get(), startPosRight_.x + kAside, timeOut);
  Tween::AnchoredMoveX(uiLeft.Get(), startPosLeft_.x - kAside, timeOut);
  if (auto* bubble = WatchAdsBubbleController::Instance()) bubble->HideBubble();
}

void UIMap::ShowUI() {
  if (isShow_ || !uiTop) return;
  RememberHomes();
  StopSliding();
  // Set before anything moves, so a HideUI that comes during the wait in SlideIn is not ignored
  // and can stop the routine.
  isShow_ = true;
  slidingIn_ = StartRoutine(SlideIn());
}

static void ShowBubble() {
  if (auto* bubble = WatchAdsBubbleController::Instance()) bubble->ShowBubble();
}

Routine UIMap::SlideIn() {
  co_await Seconds(0.06);
  // isShow_ is true again by now, so what was granted while the screen was away can be counted.
  CatchUpBalances();
  Tween::AnchoredMoveY(uiTop.Get(), startPosTop_.y, timeIn);
  Tween::AnchoredMoveY(uiBot.Get(), startPosBot_.y, timeIn).SetEase(Ease::OutBack);
  Tween::AnchoredMoveX(uiRight.Get(), startPosRight_.x, timeIn).SetEase(Ease::OutBack);
  Tween::AnchoredMoveX(uiLeft.Get(), startPosLeft_.x, timeIn).SetEase(Ease::OutBack).OnComplete(ShowBubble);
}

// Puts the groups home without sliding. It does not ask isShow_, so it also works in the middle of
// a slide.
void UIMap::ForceShowUIMap() {
  if (!uiTop) return;
  if (MenuMapController* menu = MenuMapController::Instance()) menu->OnClickBtnMenu(true);
  RememberHomes();
  StopSliding();
  isShow_ = true;
  uiTop->SetAnchoredPosition(startPosTop_);
  uiBot->SetAnchoredPosition(startPosBot_);
  uiLeft->SetAnchoredPosition(startPosLeft_);
  uiRight->SetAnchoredPosition(startPosRight_);
  FadeButtons(1);  // a lesson points at them before the arrival has ended
  ShowBubble();
}

// --- touches

// The star box and the balances stay: things fly to them.
void UIMap::FadeButtons(float alpha) {
  // Groups that are absent or have no CanvasGroup are passed over.
  for (Node* buttons : {uiBot.Get(), uiRight.Get(), uiLeft ? uiLeft->Find("scrollBtnLeft") : nullptr})
    if (auto* group = buttons ? buttons->GetComponent<CanvasGroup>() : nullptr) {
      // An earlier fade still running would pull the alpha the other way.
      Tween::KillAllOf(group);
      Tween::Fade(group, alpha, timeIn).UseRealTime();
    }
}

// Besides hiding the buttons, the active preventTouch node holds back CatchUpBalances until
// HidePreventTouch is called.
void UIMap::ShowPreventTouch() {
  FadeButtons(0);
  if (preventTouch) preventTouch->SetActive(true);
  if (TopBarManager::HasInstance()) TopBarManager::Instance().ShowTouchBlock();
}

void UIMap::HidePreventTouch() {
  FadeButtons(1);
  if (preventTouch) preventTouch->SetActive(false);
  if (TopBarManager::HasInstance()) TopBarManager::Instance().HideTouchBlock();
}

void UIMap::CheckInvokeAutoPopup() {
  if (MapController* map = MapController::Instance()) map->CheckInvokeAutoPopup();
}

// Loops, so OnIdle comes again after each further wait until a press restarts the count.
void UIMap::StartIdleTimer() {
  tNoTouch_ = Tween::Delay(this, TableGlobal::Get().timeCheckTouchMap)
                  .UseRealTime()
                  .SetLoops(-1)
                  .OnLoop({this, &UIMap::OnIdle});
}

// Whoever does not know how to go on is shown the Play button.
void UIMap::OnIdle() {
  isIdle_ = true;
  // Whoever comes back now will log in without being asked.
  if (MapController* map = MapController::Instance(); map && map->IsOld())
    APIServerManager::Instance().CloseElsewhereBox();
  // If something is in the foreground, the hand is left out and the next loop tries again.
  if (handTouch && Foreground::IsFree()) handTouch->SetActive(true);
}

// The exchange clears isIdle_, so the arrival is checked once for each idle spell and not at every
// press. Without a MapController the flag stays set for a later press.
void UIMap::OnPress() {
  // Not before: another device may be playing meanwhile.
  if (MapController* map = MapController::Instance(); map && std::exchange(isIdle_, false))
    map->CheckArriveAgain();
  HideHint();
  tNoTouch_.Kill();
  if (handTouch) handTouch->SetActive(false);
  StartIdleTimer();
}

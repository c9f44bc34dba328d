/*
 * Draws the tour on the map: its ladder, the introduction, and the button that opens it.
 * UIWorldTour fills a scroll view with one RewardItemInfor for each rung, and these rows call back
 * into the popup to play or to offer the pass. The state is in EventManagers, so after a claim or
 * a purchase the rows are drawn again from there. A win leaves cacheWinLevel set until the popup
 * has dealt with the marker's climb.
 */
#include "game/events/stages/tours/EventWTScreens.h"

#include <algorithm>

#include "game/core/AtStart.h"
#include "game/data/RewardBooster.h"
#include "game/data/analytics/GameAnalytics.h"
#include "game/data/tables/TableStageEvents.h"
#include "game/gameplay/GamePlayDataManager.h"
#include "game/goals/GoalRoads.h"
#include "game/level_screens/start/LevelGoalController.h"
#include "game/map/RestaurantUtils.h"
#include "game/map/Travel.h"
#include "game/monetisation/store/IAPManager.h"
#include "game/progression/decoration/DecorateManager.h"
#include "game/ui/UIUtils.h"
#include "game/ui/messages/MessageBoxData.h"
#include "game/ui/messages/TipPopupData.h"
#include "game/ui/popups/Popups.h"
#include "game/ui/resources/AudioManager.h"
#include "game/ui/rewards/EffectUtil.h"
#include "game/ui/rewards/Rewards.h"
#include "game/ui/top_bar/ShowsTopBar.h"
#include "game/ui/top_bar/TopBarTarget.h"

namespace EventWT {

COMPONENT(RewardItemInfor);
COMPONENT(UIWorldTour);
COMPONENT(UIWorldTourIntro);
// EventTulip has a class named EventController as well, so this one is registered under a name of
// its own.
COMPONENT_AS(EventController, WorldTourButton);
// Gives no place while the tour's popup is not there.
AT_START(TopBarTarget::placeOfTourHearts = []() -> std::optional<Vec3> {
  auto* tour = UIWorldTour::Instance();
  return tour ? std::optional(tour->GetHeartPos()) : std::nullopt;
});

// --- a rung

void RewardItemInfor::OnCreate() {
  // The button passes no index: whichever row is tapped, the current rung is played.
  btnLevel->AddListener([] { UIWorldTour::Instance()->OnClickBtnPlay(); });
  btnClaimFree->AddListener({this, [this] { Claim(false); }});
  btnClaimVip->AddListener({this, [this] { Claim(true); }});
}

void RewardItemInfor::InitData(int index) {
  if (index >= static_cast<int>(EventManagers::listLevel.size()))
    return;  // the tour is gone, the popup closes
  // Kept for Claim and UnlockVip, which run later and get no index.
  currentIndex_ = index;
  const LevelPlayData& rung = EventManagers::listLevel.at(static_cast<size_t>(index));
  // Counted from 0, like the rows. At level 4 next is 3: rows 0 to 2 are passed, row 3 is current
  // and those after it are locked.
  int next = EventManagers::GetCurrentLevel() - 1;
  bool isCurrent = index == next, isPassed = index < next;
  txtLevel->SetText(std::to_string(index + 1));
  rewardFree->SetUIData(EventManagers::GiftsOf(index, false), false);
  rewardVip->SetUIData(EventManagers::GiftsOf(index, true), false);
  rewardFree->SetActiveIconDone(rung.claimFree, false);
  rewardVip->SetActiveIconDone(rung.claimVip, false);
  vipLock->SetActive(!EventManagers::IsVipUser());
  passed->SetActive(isPassed);
  current->SetActive(isCurrent);
  locked->SetActive(!isCurrent && !isPassed);
  // Hidden while a climb is still to be shown, since Climb brings the marker here at its end.
  marker->SetActive(isCurrent && !EventManagers::cacheWinLevel);
  btnClaimFree->node().SetActive(isPassed && !rung.claimFree);
  // Without the pass it leads to the offer, while there is one.
  bool canGet = EventManagers::IsVipUser() || EventManagers::GetTimeRemainEvent() > 0;
  btnClaimVip->node().SetActive(isPassed && !rung.claimVip && canGet);
}

void RewardItemInfor::UnlockVip() {
  AudioManager::Instance().PlayAudio(AudioConstant::Open_Gift);
  Tween::Scale(vipLock.Get(), 1.4f, 0.25f);
  // The row is drawn again once the lock has risen; the player has the pass by then, so InitData
  // hides the lock.
  Tween::LocalMoveY(vipLock.Get(), vipLock->LocalPosition().y - 160, 0.5f)
      .SetEase(Ease::InQuad)
      .OnComplete({this, [this] { InitData(currentIndex_); }});
}

void RewardItemInfor::Claim(bool isVip) {
  if (isVip && !EventManagers::IsVipUser()) return UIWorldTour::Instance()->OnClickBtnGetMore();
  // False when the rung was already claimed or has no gifts, and then nothing may fly.
  if (!(isVip ? EventManagers::SetClaimVip(currentIndex_) : EventManagers::SetClaimFree(currentIndex_)))
    return;
  Node& from = isVip ? rewardVip->node() : rewardFree->node();
  // SetClaimFree or SetClaimVip has already credited the gifts, so this loop only shows them.
  for (const GameRewardItem& reward : EventManagers::GiftsOf(currentIndex_, isVip))
    EffectUtil::CreatOneItemReward(reward, UIWorldTour::Instance()->root.Get(), &from);
  Tween::Delay(this, 0.5f, &Rewards::TellBalances).UseRealTime();
  InitData(currentIndex_);
  MapButton::RefreshAll();
}

// --- the ladder

void UIWorldTour::InitEvents() {
  btnPlay->AddListener({this, &UIWorldTour::OnClickBtnPlay});
  btnGetMore->AddListener({this, &UIWorldTour::OnClickBtnGetMore});
  btnInfo->AddListener({this, &UIWorldTour::OnClickBtnInfo});
  btnBuy->AddListener([] {
    // The purchase may finish after the popup has closed, so the instance is looked up then and
    // not captured now.
    EventManagers::BuyPass([] {
      if (Instance()) Instance()->OnBought();
    });
  });
  IAPManager::onIAPEvent.Add({this, &UIWorldTour::UpdatePrice});
}

void UIWorldTour::OnShow() {
  UIPopup::OnShow();
  btnGetMore->node().SetActive(!EventManagers::IsVipUser());
  btnPlay->node().SetActive(EventManagers::GetCurrentLevelPlay());
  touchBlock->SetActive(false);
  flyingMarker->SetActive(false);
  eventEnded->node().SetActive(false);
  ShowsTopBar::On(node(), &TopBarManager::ShowTopBarGemBoost, true);
}

void UIWorldTour::OnStart() {
  UIPopup::OnStart();
  std::vector<int> rungs(EventManagers::listLevel.size());
  for (size_t i = 0; i < rungs.size(); ++i) rungs[i] = static_cast<int>(i);
  scrollView->Fill("reward_infor", rungs, &RewardItemInfor::InitData);
  timeLeft->Begin(&EventManagers::GetTimeRemainEvent, {this, &UIWorldTour::ShowEnd});
  UpdatePrice();
  int last = static_cast<int>(rungs.size()) - 1, next = EventManagers::GetCurrentLevel();
  // Shows the rung before the current one, so that a climb has both its ends in view. At level 10
  // of 20 it moves to index 8, which is rung 9; level 1 gives 0, and levels 20 and 21 give the
  // last index, 19.
  scrollView->MoveToIndex(next <= last ? std::max(next - 2, 0) : last);
  hearts->Begin(kHearts);
  // Comes after the rows are filled and scrolled, because Climb looks both of them up among those
  // shown.
  if (EventManagers::cacheWinLevel) StartRoutine(Climb());
}

void UIWorldTour::ShowEnd() {
  // Hiding the buttons is not enough: the rows can still call OnClickBtnPlay and
  // OnClickBtnGetMore, and both check this flag.
  eventIsEnd_ = true;
  btnPlay->node().SetActive(false);
  btnGetMore->node().SetActive(false);
  uiOffer->node().SetActive(false);
  timeLeft->txtTime->SetTerm("txt_finish");
  eventEnded->node().SetActive(true);
  eventEnded->SetTerm(EventManagers::IsPassKept() ? "WorldTour/pass_kept" : "WorldTour/over");
  // With no time left, rows without the pass must lose their claim button for it, as it would lead
  // to an offer that has ended.
  scrollView->RefreshAllShown();
}

void UIWorldTour::UpdatePrice() {
  if (EventManagers::IsVipUser()) return;
  txtPrice->SetText(IAPManager::Instance().GetIAPData(EventManagers::data->productId).price);
  txtSale->SetText("-" + std::to_string(EventManagers::data->sale) + "%");
}

RewardItemInfor* UIWorldTour::Row(int index) const {
  // Null for a rung scrolled out of view, so callers have to check.
  Node* row = scrollView->ShownRow(index);
  return row ? row->GetComponent<RewardItemInfor>() : nullptr;
}

// The marker walks from the rung that was won to the next.
Routine UIWorldTour::Climb() {
  constexpr float kUntilSeen = 0.5f, kWalk = 1.5f;
  // After rung 3 is won the level is 4 and next is 3: the marker goes from row 2 to row 3.
  int next = EventManagers::GetCurrentLevel() - 1;
  Ref<RewardItemInfor> from = Row(next - 1), to = Row(next);
  // Cleared before the check below, so a climb that cannot be shown, as after the last rung, is
  // not tried again each time the popup opens.
  EventManagers::cacheWinLevel = false;
  if (!from || !to) co_return;
  flyingMarker->SetWorldPosition(from->GetFlyPos());
  flyingMarker->SetActive(true);
  // Touches stay blocked for 0.5 + 1.5, or 2 seconds, while the marker waits and walks.
  touchBlock->SetActive(true);
  co_await Seconds(kUntilSeen);
  Tween::Jump(flyingMarker.Get(), to->GetFlyPos(), 0.7f, 2, kWalk);
  co_await Seconds(kWalk);
  flyingMarker->SetActive(false);
  to->SetActiveFly(true);
  touchBlock->SetActive(false);
}

void UIWorldTour::OnClickBtnPlay() {
  const LevelPlayData* rung = EventManagers::GetCurrentLevelPlay();
  // Tested again although btnPlay may be hidden, since the level buttons of the rows come here
  // too.
  if (eventIsEnd_ || !rung) return;
  if (!HeartEventManager::CanPlay()) return kHearts.Offer();
  // Without this popup it would be played as a level of the restaurant.
  Action<> play(this, [level = rung->level] {
    // The level was copied into the action, because rung points into listLevel, which may be
    // emptied or replaced before the visit gets this far.
    auto data = GamePlayDataManager::Instance().GetLevelData(level);
    if (!data) return;
    Popups::Open<LevelGoalController>(
        [&](auto& goal) { goal.Init(*data, level, EventManagers::GetCurrentLevel()); });
  });
  // A restaurant on the device is visited at once, and play is handed along to open the level
  // there. Otherwise a message names the restaurant, and OK sets out for it.
  if (Decorate::DecorateManager::IsOnDevice(rung->hotelId)) return Travel::Visit(rung->hotelId, play);
  MessageBoxData box;
  box.title = "notice";
  box.message = "WorldTour/need_download";
  box.msgI18n_params = {{"HOTEL_NAME", RestaurantUtils::GetRestaurantNameI18n(rung->hotelId)}};
  box.yesText = "OK";
  box.chooseYes = [restId = rung->hotelId] { GoalRoads::To(restId, {}); };
  UIUtils::ShowMsgBox(box);
}

void UIWorldTour::OnClickBtnGetMore() {
  if (eventIsEnd_) return UIUtils::ShowTipPopup({.message = "WorldTour/over"}, 1.5f);
  int gems = 0, boosters = 0, cards = 0;
  // Adds up both columns of the whole table, whatever was claimed already. A rung with 10 gems
  // free and 20 for the pass counts as 30.
  for (const auto& [rung, rewards] : EventManagers::data->reward_data)
    for (const auto* column : {&rewards.reward_free, &rewards.reward_buy})
      for (const GameRewardItem& reward : *column) {
        if (reward.type == RewardType::Gem) gems += reward.number;
        RewardBooster::Kind kind = RewardBooster::Of(reward.type).kind;
        if (kind == RewardBooster::Booster) boosters += reward.number;
        if (kind == RewardBooster::Card) cards += reward.number;
      }
  txtTotalGem->SetText("x" + std::to_string(gems));
  txtTotalBoost->SetText("x" + std::to_string(boosters));
  txtTotalCard->SetText("x" + std::to_string(cards));
  uiOffer->Open();
}

void UIWorldTour::OnBought() {
  // The pass is then still owed, so ShowEnd tells that it is kept for the next tour.
  if (!EventManagers::IsVipUser()) return ShowEnd();  // it was over by then
  // Only rows in view play the unlocking. The others get their lock from InitData when they are
  // filled.
  for (int i = 0; i < scrollView->ItemCount(); ++i)
    if (auto* row = Row(i)) row->UnlockVip();
  uiOffer->node().SetActive(false);
  btnGetMore->node().SetActive(false);
  MapButton::RefreshAll();
}

// --- the introduction

void UIWorldTourIntro::InitEvents() {
  btnStart->AddListener({this, &UIWorldTourIntro::GoOn});
  timeLeft->Begin(&EventManagers::GetTimeRemainEvent, {this, [this] {
                                                         btnStart->node().SetActive(false);
                                                         timeLeft->txtTime->SetTerm("txt_finish");
                                                       }});
}

// What waits for the introduction's end waits for the ladder's instead.
void UIWorldTourIntro::GoOn() {
  // Taken out before OnHideAnimation, so that hiding finds nothing to run and the callback goes to
  // the ladder's popup instead.
  Action<> then = std::exchange(hideCallBack, {});
  OnHideAnimation();
  Popups::Open<UIWorldTour>([](auto& tour) { tour.OnClickBtnInfo(); }, then);
}

// --- the map's button

void EventController::OnCreate() {
  SingletonOnce::OnCreate();
  // Whoever leaves the game open for days meets the next tour too. One that has just ended stays for this
  // visit if a rung was won: it can still be claimed.
  if (EventManagers::GetTimeRemainEvent() < 1 && !EventManagers::cacheWinLevel) EventManagers::GetEventData();
}
void EventController::Open() {
  Popups::Open<UIWorldTour>();
  GameAnalytics::TrackEvent("ClickBtnWorldTour");
}

}  // namespace EventWT

/*
 * Shows one tour to the player: a button on the map, an intro popup, and a ladder popup with a
 * list of reward rows. The map button keeps no state of its own and asks EventManagers whether to
 * appear, how long is left and whether a gift waits. A row works on the rung whose index it holds,
 * with separate claims for the free gift and the one of the pass. The ladder popup tracks whether
 * the event has ended beside what its widgets show.
 */
#pragma once

#include <vector>

#include "engine/canvas/Button.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/ListView.h"
#include "engine/object/Singleton.h"
#include "game/events/stages/tours/EventHeartPanel.h"
#include "game/events/stages/tours/EventWTManagers.h"
#include "game/map/MapButton.h"
#include "game/ui/messages/UIPiggyBankInfor.h"
#include "game/ui/rewards/GameRewardArrow.h"
#include "game/ui/widgets/Countdown.h"

namespace EventWT {

// A rung, with what it pays to everybody and what it adds with the pass.
class RewardItemInfor : public Component {
 public:
  Ref<Button> btnLevel, btnClaimFree, btnClaimVip;
  Ref<GameRewardArrow> rewardFree, rewardVip;
  Ref<Node> vipLock, passed, current, locked, marker;
  Ref<Text> txtLevel;

  void OnCreate() override;
  void InitData(int index);
  void UnlockVip();
  // World position of the marker node, for a caller outside the row. It is read afresh at each
  // call, so it follows the row when the list scrolls.
  Vec3 GetFlyPos() const { return marker->WorldPosition(); }
  // Touches the marker alone; the passed, current and locked nodes keep their state.
  void SetActiveFly(bool isShown) { marker->SetActive(isShown); }

  FIELDS(RewardItemInfor, btnLevel, btnClaimFree, btnClaimVip, rewardFree, rewardVip, vipLock, passed,
         current, locked, marker, txtLevel)

 private:
  void Claim(bool isVip);

  // Starts at -1, which is no list index, so that a row without a rung is not mistaken for the
  // first one at 0.
  int currentIndex_ = -1;
};

// The ladder, the player's place on it, and the way to the next rung.
class UIWorldTour : public SingletonOnce<UIWorldTour, UIPopup> {
 public:
  static constexpr const char* Path = UIConstants::UIWorldTour;

  Ref<ListView> scrollView;
  Ref<Button> btnPlay, btnBuy, btnGetMore, btnInfo;
  Ref<Node> touchBlock, flyingMarker;
  Ref<Countdown> timeLeft;
  Ref<Text> eventEnded, txtPrice, txtSale, txtTotalGem, txtTotalBoost, txtTotalCard;
  Ref<UIPiggyBankInfor> uiInfo, uiOffer;
  Ref<EventHeartPanel> hearts;

  void InitEvents() override;
  void OnShow() override;
  void OnStart() override;
  // Needs both the hearts panel and its heartNormal to be bound, as neither is tested here.
  Vec3 GetHeartPos() const { return hearts->heartNormal->WorldPosition(); }
  void OnClickBtnPlay();
  void OnClickBtnGetMore();
  void OnClickBtnInfo() { uiInfo->Open(); }

  FIELDS(UIWorldTour, scrollView, btnPlay, btnBuy, btnGetMore, btnInfo, touchBlock, eventEnded, flyingMarker,
         timeLeft, txtPrice, txtSale, txtTotalGem, txtTotalBoost, txtTotalCard, uiInfo, uiOffer, hearts)

 private:
  void UpdatePrice();
  void ShowEnd();
  void OnBought();
  RewardItemInfor* Row(int index) const;
  // A coroutine, so it can wait between its steps without holding up the frame.
  Routine Climb();

  bool eventIsEnd_ = false;
};

// Tells once in each run what the tour is about.
class UIWorldTourIntro : public UIPopup {
 public:
  static constexpr const char* Path = UIConstants::UIWorldTourIntro;

  Ref<Button> btnStart;
  Ref<Countdown> timeLeft;

  void InitEvents() override;
  // Tapping outside and closing both lead to GoOn, so there is no way to dismiss the intro that
  // skips what follows it.
  void OnClickBtnOutSide() override { GoOn(); }
  void OnClickBtnClose() override { GoOn(); }

  FIELDS(UIWorldTourIntro, btnStart, timeLeft)

 private:
  void GoOn();
};

// The map's way to the tour.
class EventController : public SingletonOnce<EventController, MapButton> {
 public:
  void OnCreate() override;

 protected:
  // These three are asked of EventManagers at each call and not stored, so the button cannot show
  // an older answer than the event data gives.
  bool CanShow() override { return EventManagers::CheckRandomFinish(); }
  int SecondsLeft() override { return EventManagers::GetTimeRemainEvent(); }
  bool HasNews() override { return EventManagers::HasUnclaimed(); }
  void Open() override;
};

}  // namespace EventWT

/*
 * Runs the popup of the pass and the bar that catches up with points won since it was last shown.
 * Two places on the ladder matter: the real one from GetProgressBarData, and the shown one saved
 * as AnimLevel and AnimCurrentScore. OnShow fills the ladder from the shown place, then InitUI
 * lets Climb move it up to the real one. After a new level or a completed ladder, MoveMarker swaps
 * the marker and MoveOn refreshes the columns, scrolling if the climb was long. Touches are
 * blocked during these moves.
 */
#include "game/events/stages/ticket/UIGoldenTicket.h"

#include <algorithm>

#include "game/core/EventManager.h"
#include "game/data/DataGoldenTicket.h"
#include "game/data/DataManager.h"
#include "game/data/tables/TableGoldenTicket.h"
#include "game/events/stages/PlayNewest.h"
#include "game/events/stages/ticket/GoldenTicketAPIManager.h"
#include "game/events/stages/ticket/UIGoldenTicketNotices.h"
#include "game/ui/UIUtils.h"
#include "game/ui/messages/TipText.h"
#include "game/ui/popups/Popups.h"
#include "game/ui/widgets/Bounce.h"

namespace GoldenTicket {

COMPONENT(ProgressBar);
COMPONENT(UIGoldenTicket);

static DataGoldenTicket& Saved() { return DataManager::Get().goldenTicket; }
static const TableGoldenTicket& Table() { return *GoldenTicketManager::TableConfigs; }

// --- the bar

void ProgressBar::ShowPlace(int score, int target) {
  txtProgress->SetText(std::to_string(score) + "/" + std::to_string(target));
  // A target of 0 counts as a full bar, which also avoids dividing by zero.
  imgFill->SetFill(target > 0 ? static_cast<float>(score) / static_cast<float>(target) : 1);
}

void ProgressBar::ShowLevel() {
  // AnimLevel is maxLevel + 1 once the ladder is complete, a number that must not appear as a
  // level.
  txtLevel->SetText(std::to_string(std::min(Saved().AnimLevel(), Table().maxLevel)));
}

void ProgressBar::Grow(int from, int to, int target, float seconds) {
  ShowPlace(from, target);
  counting_ =
      UIUtils::OnPlayCountAnimationV2(from, to, seconds, txtProgress.Get(), "/" + std::to_string(target));
  filling_ =
      Tween::Fill(imgFill.Get(), static_cast<float>(to) / static_cast<float>(std::max(1, target)), seconds)
          .UseRealTime();
}

void ProgressBar::InitUI() {
  // An earlier climb and its tweens must end first, or they would go on changing the bar and the
  // saved place next to the new one.
  climbing_.Stop();
  counting_.Kill();
  filling_.Kill();
  ProgressBarData now = GoldenTicketManager::GetProgressBarData();
  ShowLevel();
  // The level is compared with >= because a completed ladder is saved one above the top level.
  bool isShown = Saved().AnimLevel() >= now.currentLevel && Saved().AnimCurrentScore() == now.currentScore;
  if (isShown) return ShowPlace(now.currentScore, now.scoreTarget);
  climbing_ = StartRoutine(Climb(now));
}

// The points needed within one level, not summed from the start; 0 for a level that the table
// lacks.
static int PointsOfLevel(int level) {
  auto row = std::ranges::find(Table().level_rewards, level, &LevelConfig::level);
  return row == Table().level_rewards.end() ? 0 : row->points;
}

// Fills one level after another, then the part of the current one. From level 3 with 20 points to
// level 5 with 10, it fills level 3 from 20, level 4 from 0, and ends by growing level 5 from 0 to
// 10. Each finished step is saved, so a climb that was cut short resumes from the last one.
Routine ProgressBar::Climb(ProgressBarData now) {
  UIGoldenTicket* popup = UIGoldenTicket::Instance();
  bool isHigher = Saved().AnimLevel() < now.currentLevel;
  if (isHigher) popup->ShowPreventTouch();
  while (Saved().AnimLevel() < now.currentLevel) {
    int target = PointsOfLevel(Saved().AnimLevel());
    Grow(Saved().AnimCurrentScore(), target, target, 0.8f);
    co_await RealSeconds(0.8);
    Saved().SetAnimLevel(Saved().AnimLevel() + 1);
    Saved().SetAnimCurrentScore(0);
    ShowLevel();
    Bounce(&txtLevel->node());
    ShowPlace(0, PointsOfLevel(Saved().AnimLevel()));
  }
  if (isHigher) co_await RealSeconds(0.2);
  if (now.currentScore != Saved().AnimCurrentScore()) {
    Grow(Saved().AnimCurrentScore(), now.currentScore, now.scoreTarget, 0.8f);
    co_await RealSeconds(0.8);
    Saved().SetAnimCurrentScore(now.currentScore);
  }
  // Lifted before MoveMarker, which blocks touches again for its own animation; the other way
  // round would cancel that block.
  popup->HidePreventTouch();
  bool isComplete = Saved().AnimLevel() == Table().maxLevel && now.currentScore >= now.scoreTarget;
  // A gift is reached when its level is below AnimLevel, so the top level's gift opens only with
  // this extra step.
  if (isComplete) Saved().SetAnimLevel(Table().maxLevel + 1);
  if (isHigher || isComplete) popup->MoveMarker();
}

// --- the popup

void UIGoldenTicket::InitEvents() {
  btnInfo->AddListener({info.Get(), &UIPiggyBankInfor::Open});
  btnInfoPoints->AddListener({infoPoints.Get(), &UIPiggyBankInfor::Open});
  btnPlay->AddListener({this, &UIGoldenTicket::OnClickBtnPlay});
  btnPlayDis->AddListener({this, &UIGoldenTicket::OnClickBtnPlayDis});
  btnBuy->AddListener({this, &UIGoldenTicket::OnClickBtnBuy});
  ladder->onBeginDrag.Add({this, &UIGoldenTicket::HideHintText});
  EventManager::Subscribe(this, &UIGoldenTicket::OnBought);
  EventManager::Subscribe(this, &UIGoldenTicket::OnEventEnded);
}

// What the bar showed last is on the ladder and not above the player, whatever a damaged game says.
static void MendShownPlace() {
  // One above the top is valid only for a full ladder. With the player at level 5, a saved 9 comes
  // down to 5 and a saved 0 goes up to 1.
  int highest = GoldenTicketManager::IsMaxScore() ? Table().maxLevel + 1
                                                  : GoldenTicketManager::GetProgressBarData().currentLevel;
  Saved().SetAnimLevel(std::max(1, std::min(Saved().AnimLevel(), highest)));
  Saved().SetAnimCurrentScore(std::clamp(Saved().AnimCurrentScore(), 0, Table().maxPoints));
}

void UIGoldenTicket::OnShow() {
  UIPopup::OnShow();
  // Comes before the ladder is filled, because the columns read AnimLevel to choose their look.
  MendShownPlace();
  // Both may be left over from a popup that closed in the middle of an animation. Columns filled
  // with isShowAnim_ still set would hide their marker.
  isShowAnim_ = false;
  HidePreventTouch();
  // Decided now, before the climb raises AnimLevel. From shown level 3 the ladder scrolls for a
  // real level of 6 (5 < 6), but not for 5.
  canScroll_ = Saved().AnimLevel() + 2 < GoldenTicketManager::GetProgressBarData().currentLevel;
  ladder->Fill("ticket_item_col", Table().level_rewards, &TicketItemCol::Init);
  ladder->MoveToIndex(Saved().AnimLevel() - 1);
  ShowCounter();
  ShowPlay(GoldenTicketManager::HasTimeEvent());
  bool isRunning = GoldenTicketManager::HasTimeEvent();
  // isRunning keeps a popup that was opened after the end from announcing that end again.
  timeLeft->Begin(&APIManager::GetEventTimeLeft, {this, [this, isRunning] {
                                                    timeLeft->txtTime->SetTerm("AmazingOcean/txt_finish");
                                                    if (isRunning) EventManager::Fire(EventEnded{});
                                                  }});
  // Last, because the climb works with the filled ladder and blocks touches, which the reset above
  // would undo.
  progressBar->InitUI();
}

void UIGoldenTicket::ShowCounter() {
  bool isBought = Saved().BuyGoldenTicket() == 1;
  btnBuy->node().SetActive(!isBought);
  txtActive->SetActive(isBought);
}

void UIGoldenTicket::ShowPlay(bool canPlay) {
  btnPlay->node().SetActive(canPlay);
  btnPlayDis->node().SetActive(!canPlay);
  // A full ladder takes precedence, whether or not the event still runs.
  txtHow->SetTerm(GoldenTicketManager::IsMaxScore() ? "GoldenTicket/at_top"
                  : canPlay                         ? "GoldenTicket/how"
                                                    : "GoldenTicket/event_ended");
}

void UIGoldenTicket::OnClickBtnPlay() {
  // The event can end while the popup is open, so the button's state alone is not enough.
  if (GoldenTicketManager::HasTimeEvent()) return PlayNewest(this);
  ShowPlay(false);
  OnClickBtnPlayDis();
}
void UIGoldenTicket::OnClickBtnBuy() {
  if (GoldenTicketManager::HasTimeEvent()) return Popups::Open<UIGoldenTicketPurchase>();
  TipText::Create(&btnBuy->node(), TipDirection::Up, "GoldenTicket/event_ended");
}
void UIGoldenTicket::OnClickBtnPlayDis() {
  TipText::Create(&btnPlayDis->node(), TipDirection::Up, "GoldenTicket/event_ended");
}

// --- the hint at a gift that can't be taken yet

void UIGoldenTicket::CreateHintText(Vec3 place, TicketType ticketType) {
  const char* term = ticketType == TicketType::GOLDEN ? "GoldenTicket/txt_gold_pass_lock_info"
                                                      : "GoldenTicket/txt_free_pass_lock_info";
  // One hint is made at the first tap and then reused, moved and given its new text.
  if (!hint_) hint_ = HintText::Create(root.Get(), place, term);
  if (!hint_) return;
  hint_->node().SetActive(true);
  hint_->SetText(term);
  hint_->SetPos(place);
  hint_->AutoHide({}, 3);
  Bounce(&hint_->node(), {{1.1f, 0.15f}, {1, 0.15f}});
}
void UIGoldenTicket::HideHintText() {
  if (hint_) hint_->node().SetActive(false);
}

// --- the marker

int UIGoldenTicket::GetActiveItemIndex() const {
  const auto& rows = Table().level_rewards;
  int level = GoldenTicketManager::GetProgressBarData().currentLevel;
  // The first row at or above the current level, less one, is the last reached. With rows for
  // levels 0 to 10 and level 4, the search gives index 4 and the result is 3. A level beyond the
  // table is held to the last row before the subtraction.
  auto row = std::ranges::find_if(rows, [=](const LevelConfig& one) { return one.level >= level; });
  auto last = static_cast<int>(rows.size()) - 1;
  return std::min(static_cast<int>(row - rows.begin()), last) - 1;
}

void UIGoldenTicket::MoveMarker() {
  // A visible marker calls MoveToLastUnlockedItem itself once it has folded away. With none among
  // the shown rows nobody would, so the move starts here directly.
  bool isMarkerInSight = std::ranges::any_of(
      ladder->ShownRows(), [](Node* row) { return row->GetComponent<TicketItemCol>()->HasMarker(); });
  EventManager::Fire(HideLock{});
  if (!isMarkerInSight) MoveToLastUnlockedItem();
}

void UIGoldenTicket::MoveToLastUnlockedItem() { StartRoutine(MoveOn()); }

Routine UIGoldenTicket::MoveOn() {
  // Set before the refresh, so that the new column comes up without its marker and ShowLock can
  // animate it in.
  isShowAnim_ = true;
  ShowPreventTouch();
  // The columns read the raised AnimLevel here, which opens the gifts just reached.
  ladder->RefreshAllShown();
  if (canScroll_) {
    ladder->MoveToIndexIn(0.5f, std::max(GetActiveItemIndex() - 2, 0));
    // Stops two rows short of the last reached one, to leave earlier columns in view; near the
    // start it stays at row 0.
    co_await RealSeconds(0.5);
  }
  EventManager::Fire(ShowLock{});
  // Long enough for the marker's 1.1 seconds of growing before touches are let through.
  co_await RealSeconds(1.4);
  HidePreventTouch();
  isShowAnim_ = false;
}

}  // namespace GoldenTicket

/*
 * Holds the rules of the golden ticket: when it takes part, how wins become points and which gifts
 * may be taken. Points go through OnGameWin and CheckAddScore into the saved total, and the ladder
 * built from the table turns that total into reached levels. Claim and HandOverGifts both choose
 * by FindGift and note what was given in the claim lists. A purchase is first noted as owed and
 * opens the pass through UseOwedTicket, which needs a running event.
 */
#include "game/events/stages/ticket/GoldenTicketManager.h"

#include <algorithm>

#include "game/core/EventManager.h"
#include "game/core/events/RaceEvents.h"
#include "game/data/DataCommon.h"
#include "game/data/DataGoldenTicket.h"
#include "game/data/DataManager.h"
#include "game/data/GameUtils.h"
#include "game/data/SavedText.h"
#include "game/data/Whereabouts.h"
#include "game/data/analytics/GameAnalytics.h"
#include "game/data/tables/TableGoldenTicket.h"
#include "game/events/EndedGifts.h"
#include "game/events/LiveEvents.h"
#include "game/events/stages/ticket/GoldenTicketAPIManager.h"
#include "game/events/stages/ticket/UIGoldenTicket.h"
#include "game/events/stages/ticket/UIGoldenTicketNotices.h"
#include "game/map/AutoPopup.h"
#include "game/map/MapButton.h"
#include "game/monetisation/store/Purchase.h"
#include "game/ui/popups/Popups.h"
#include "game/ui/rewards/Rewards.h"

namespace GoldenTicket {

// Lives in the common data, because the golden ticket data is wiped between events.
static constexpr const char* kOwedTicket = "gt_owed";  // paid for, and not used by an event yet

static DataGoldenTicket& Saved() { return DataManager::Get().goldenTicket; }
static const TableGoldenTicket& Table() { return *GoldenTicketManager::TableConfigs; }

MAP_ARRIVAL(AutoPopup::GoldenTicket, GoldenTicketManager::CanAutoShowFirstTime);
MAP_ARRIVAL(AutoPopup::GoldenTicket, GoldenTicketManager::CanAutoShowLastTime);

static bool IsTicketWaiting() {
  return DataManager::Get().common.GetInt(kOwedTicket) > 0 && !GoldenTicketManager::HasTimeEvent();
}
static constexpr LatePass kLateTicket{.untold = "gt_untold",
                                      .title = "GoldenTicket/title",
                                      .text = "GoldenTicket/kept",
                                      .isWaiting = &IsTicketWaiting,
                                      .isKnown = &APIManager::HasGetEventData};
PURCHASED("GOLDEN_TICKET", [](const PurchaseData&) {
  // The debt is written down before it is used. If no event runs, or the pass is open already,
  // UseOwedTicket leaves the count alone and the ticket waits.
  DataManager::Get().common.AddInt(kOwedTicket, 1);
  DataManager::Get().common.SetInt(kLateTicket.untold, 1);
  GoldenTicketManager::UseOwedTicket();
  PurchaseArrival::TellIfLate(kLateTicket);
});
LIVE_EVENT([] { PurchaseArrival::TellIfLate(kLateTicket); });

// --- when it takes part

bool GoldenTicketManager::HasTimeEvent() { return APIManager::GetEventTimeLeft() > 0; }
bool GoldenTicketManager::IsNewestRest() {
  return GamePlay::Whereabouts::currentRes == GameUtils::GetNewestRestId();
}
bool GoldenTicketManager::IsFeatureUnlocked() { return GameUtils::IsFeatureUnlocked(Table().featureUnlock); }
bool GoldenTicketManager::IsDropDownUnlocked() {
  return GameUtils::IsFeatureUnlocked(Table().dropdownUnlock);
}
bool GoldenTicketManager::IsMaxScore() { return Saved().TotalScores() >= Table().maxPoints; }
bool GoldenTicketManager::IsEventAvailable() {
  return IsNewestRest() && IsFeatureUnlocked() && !IsMaxScore() && HasTimeEvent();
}
// Differs from IsEventAvailable in the unlock alone: here the dropdown's own counts.
bool GoldenTicketManager::CanShowGoldenTicketOnGameWin() {
  return IsNewestRest() && IsDropDownUnlocked() && !IsMaxScore() && HasTimeEvent();
}
// Full points do not hide the icon, since gifts may still wait to be claimed. It appears once the
// first tutorial has been shown.
bool GoldenTicketManager::CanShowEventIcon() {
  return IsFeatureUnlocked() && IsShowFirstTutorial() && HasTimeEvent();
}
bool GoldenTicketManager::IsShowFirstTutorial() { return Saved().ShowFirstTut() == 1; }
bool GoldenTicketManager::CanShowFirstTutorial() {
  return !IsShowFirstTutorial() && IsFeatureUnlocked() && HasTimeEvent();
}
// Whoever has climbed hears once that it is over.
bool GoldenTicketManager::CanShowLastTutorial() {
  // No time left proves an end only when the event data has been fetched. Points above 0 leave out
  // whoever never climbed.
  return DataManager::Get().common.GoldenTicketEventId() != 0 && IsFeatureUnlocked() &&
         APIManager::HasGetEventData() && !HasTimeEvent() && Saved().TotalScores() > 0 &&
         Saved().ShowLastTut() == 0;
}

// --- points

const PointPerLoss& GoldenTicketManager::GetPointPerLossConfig(bool isHardLevel) {
  // Static, because a reference to it is returned when the table has no row for the mode.
  static const PointPerLoss none;
  auto row = std::ranges::find(Table().loss_points, isHardLevel ? GameMode::HARD : GameMode::NORMAL,
                               &PointPerLoss::mode);
  return row == Table().loss_points.end() ? none : *row;
}

PointConfig GoldenTicketManager::GetPointConfig(const PointPerLoss& pointPerLoss, int lossCount) {
  const auto& points = pointPerLoss.points;
  // An exact entry for the loss count wins, otherwise the last one holds. With entries for 0, 1
  // and 2 losses, 5 losses give the points of entry 2. An empty list gives a default PointConfig.
  auto entry = std::ranges::find(points, lossCount, &PointConfig::loss);
  if (entry != points.end()) return *entry;
  return points.empty() ? PointConfig{} : points.back();
}

int GoldenTicketManager::GetScorePerLoss(bool isHardLevel) {
  return GetPointConfig(GetPointPerLossConfig(isHardLevel), Saved().LossCount()).point;
}

void GoldenTicketManager::OnGameWin(bool isHardLevel, int& scoreDisplay) {
  // The points depend on the losses before this win, so the count is set back to 0 only after they
  // are worked out. The display gets the full award, even if the total is then capped.
  scoreDisplay = GetScorePerLoss(isHardLevel);
  CheckAddScore(scoreDisplay, true, {{"change_type", "WIN_GAME"}});
  Saved().SetLossCount(0);
}

void GoldenTicketManager::CheckAddScore(int score, bool raiseEvent, const AnalyticData& tracking) {
  if (!IsMaxScore()) Saved().AddScore(score, raiseEvent, tracking);
  // Brings an overshoot back to the limit: with a maximum of 100, a total of 95 and an award of 10
  // end at 100.
  if (IsMaxScore()) Saved().SetTotalScores(Table().maxPoints);
}

void GoldenTicketManager::CheckCountLoss() {
  // Losses count just while points can be earned. They choose the award of the next win, which
  // clears them.
  if (IsEventAvailable()) Saved().SetLossCount(Saved().LossCount() + 1);
}

// --- the ladder and its gifts

Ladder GoldenTicketManager::GetLadder() {
  std::vector<int> steps;
  // Steps keep the order of the table rows, and FindGift relies on that when it compares a row's
  // index with the number of steps reached.
  for (const LevelConfig& row : Table().level_rewards) steps.push_back(row.points);
  return Ladder::FromSteps(std::move(steps));
}

ProgressBarData GoldenTicketManager::GetProgressBarData() {
  Ladder ladder = GetLadder();
  Ladder::Place place = ladder.At(Saved().TotalScores());
  // With all of 10 steps reached the count is 10, which is no valid index any more, so it is held
  // at 9.
  return {std::min(place.reached, ladder.Size() - 1), place.points, place.goal};
}

std::vector<int> GoldenTicketManager::GetListClaim(TicketType type) {
  return ReadNumbers(Saved().GetClaimListStringByType(type));
}

// Gifts in the golden column count just for those who have bought the ticket.
bool GoldenTicketManager::CanShowNotification() {
  Ladder ladder = GetLadder();
  int points = Saved().TotalScores();
  return ladder.HasGift(points, GetListClaim(TicketType::FREE)) ||
         (Saved().BuyGoldenTicket() == 1 && ladder.HasGift(points, GetListClaim(TicketType::GOLDEN)));
}

// The gift of a level in that column; none if it was taken before, or is not the player's yet.
static const GameRewardItem* FindGift(TicketType type, int level) {
  bool isGolden = type == TicketType::GOLDEN;
  const auto& rows = Table().level_rewards;
  auto row = std::ranges::find(rows, level, &LevelConfig::level);
  size_t column = isGolden ? 1 : 0;
  // Column 0 is free and column 1 golden. A row with a single reward has no golden gift, and
  // without the ticket the golden column is closed altogether.
  if (row == rows.end() || row->rewards.size() <= column || (isGolden && Saved().BuyGoldenTicket() != 1))
    return nullptr;
  // The pass may still be open from an event that has made room for the next one.
  bool isReached = row - rows.begin() < GoldenTicketManager::GetLadder().Reached(Saved().TotalScores());
  bool isClaimed = std::ranges::count(GoldenTicketManager::GetListClaim(type), level) > 0;
  // The row index starts at 0 and the ladder gives a count, so with 3 steps reached the rows 0, 1
  // and 2 are open. The pointer leads into the table's own row.
  return isReached && !isClaimed ? &row->rewards[column] : nullptr;
}

bool GoldenTicketManager::Claim(TicketType type, int level) {
  const GameRewardItem* gift = FindGift(type, level);
  // A second claim of the same level ends here, as does one for a level that is not reached.
  if (!gift) return false;
  bool isGolden = type == TicketType::GOLDEN;
  AnalyticData analytic{{"change_type", "GOLDEN_TICKET"},
                        {"event_id", std::to_string(APIManager::EventId())},
                        {"level", std::to_string(level)},
                        {"detail", isGolden ? "Claim Reward Golden Ticket" : "Claim Reward Free Ticket"}};
  // The level is noted as claimed in the callback, so the note is tied to the handling of the
  // reward and not made ahead of it.
  Rewards::Claim({*gift}, analytic, [=] { Saved().SetClaimListStringByType(type, level); });
  GameAnalytics::TrackEvent(isGolden ? "ClaimRewardGoldenTicket" : "ClaimRewardFreeTicket", analytic);
  EventManager::Fire(ClaimTicket{});
  return true;
}

// A ticket that has brought nothing is for the next event, with the gift that everybody has from the start.
static void KeepUnusedTicket() {
  // Everybody reaches the first step at the start, so a count of 1 is no use of the ticket, while
  // 2 is. A golden gift already claimed makes it used in any case.
  bool isUsed = !GoldenTicketManager::GetListClaim(TicketType::GOLDEN).empty() ||
                GoldenTicketManager::GetLadder().Reached(Saved().TotalScores()) > 1;
  if (Saved().BuyGoldenTicket() != 1 || isUsed) return;
  // With the flag off, FindGift refuses the golden column, so HandOverGifts does not give a golden
  // gift on top of the ticket that is kept.
  Saved().SetBuyGoldenTicket(0);
  DataManager::Get().common.AddInt(kOwedTicket, 1);
}

bool GoldenTicketManager::HandOverGifts() {
  // Comes first because it may clear the bought ticket, which both the check below and FindGift
  // read.
  KeepUnusedTicket();
  // Who has never met the event has not reached its start either.
  if (!IsShowFirstTutorial() && Saved().TotalScores() < 1 && Saved().BuyGoldenTicket() != 1) return false;
  std::vector<GameRewardItem> due;
  for (TicketType type : {TicketType::FREE, TicketType::GOLDEN})
    for (const LevelConfig& row : Table().level_rewards)
      if (const GameRewardItem* gift = FindGift(type, row.level)) {
        due.push_back(*gift);
        // Noted at once, so that a later call finds nothing due: the last tutorial and the reset
        // before the next event both come through here.
        Saved().SetClaimListStringByType(type, row.level);
      }
  EndedGifts::Keep("GoldenTicket/title", due);
  return !due.empty();
}

// --- the ticket

void GoldenTicketManager::OnBuyGoldenTicketSuccess() {
  Saved().SetBuyGoldenTicket(1);
  EventManager::Fire(BuyGoldenTicket{TicketType::GOLDEN});
}

void GoldenTicketManager::UseOwedTicket() {
  DataCommon& common = DataManager::Get().common;
  // One event takes one ticket. With 2 owed, the first opens the pass and the other stays for an
  // event in which the pass is not open.
  if (common.GetInt(kOwedTicket) < 1 || !HasTimeEvent() || Saved().BuyGoldenTicket() == 1) return;
  common.AddInt(kOwedTicket, -1);
  OnBuyGoldenTicketSuccess();
}

std::vector<GameRewardItem> GoldenTicketManager::GetListGoldenRewards() {
  std::vector<GameRewardItem> golden;
  for (const LevelConfig& row : Table().level_rewards)
    if (row.rewards.size() > 1) golden.push_back(row.rewards[1]);
  return golden;
}

std::vector<GameRewardItem> GoldenTicketManager::AccumulateGoldenRewards() {
  std::vector<GameRewardItem> sums;
  for (const GameRewardItem& reward : GetListGoldenRewards()) {
    auto sum = std::ranges::find(sums, reward.type, &GameRewardItem::type);
    // Adds up by type, in the order in which the types first appear: 50 and later 30 of one type
    // become a single entry of 80.
    if (sum == sums.end())
      sums.emplace_back(reward.type, reward.number);
    else
      sum->number += reward.number;
  }
  return sums;
}

// --- what shows itself

Action<> GoldenTicketManager::CanAutoShowFirstTime() {
  // An empty action means that there is nothing to show. The flag is set when the popup opens, not
  // when this is asked, and the map is refreshed after it because CanShowEventIcon needs the flag.
  if (!CanShowFirstTutorial()) return {};
  return [] {
    Popups::Open<UIGoldenTicket>([](auto& popup) { popup.info->Open(); });
    Saved().SetShowFirstTut(1);
    MapButton::RefreshAll();
  };
}

Action<> GoldenTicketManager::CanAutoShowLastTime() {
  if (!CanShowLastTutorial()) return {};
  // Unlike the first tutorial, this acts while being asked: gifts that are due are handed over at
  // once and no popup follows. With nothing due, the returned action opens the closing popup and
  // sets the flag itself.
  if (HandOverGifts()) {  // the box says that it is over
    Saved().SetShowLastTut(1);
    return {};
  }
  return [] {
    Popups::Open<UIGoldenTicketEnd>();
    Saved().SetShowLastTut(1);
  };
}

void GoldenTicketManager::OpenGoldenTicketLossAlert(const std::string& popupName) {
  Popups::Open<UIGoldenTicketLossAlert>([=](auto& alert) { alert.SetData(popupName); });
}

}  // namespace GoldenTicket

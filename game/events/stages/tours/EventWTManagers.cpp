/*
 * Keeps the state of a world tour: draws a ladder of levels for a run, moves the player up it,
 * pays the gifts of the rungs that were won and handles the bought pass. The ladder, the rung
 * number and the pass flag are saved with the tour, while the count of owed passes is in the
 * common data. The keeper supplies the run and its clock and takes callbacks from here; its go
 * callback loads or draws the ladder, then uses an owed pass. Other methods read listLevel, so it
 * has to be filled before a rung can be played or claimed.
 */
#include "game/events/stages/tours/EventWTManagers.h"

#include <algorithm>
#include <iterator>

#include "engine/data/Log.h"
#include "engine/data/Random.h"
#include "game/data/DataCommon.h"
#include "game/data/DataHeartEvent.h"
#include "game/data/DataManager.h"
#include "game/data/GameUtils.h"
#include "game/data/OfPlayer.h"
#include "game/data/SavedText.h"
#include "game/data/analytics/GameAnalytics.h"
#include "game/data/tables/TableGlobal.h"
#include "game/data/tables/TableStageEvents.h"
#include "game/events/EndedGifts.h"
#include "game/events/LiveEvents.h"
#include "game/events/stages/tours/EventHearts.h"
#include "game/events/stages/tours/EventWTScreens.h"
#include "game/events/stages/tours/TourKeeper.h"
#include "game/map/AutoPopup.h"
#include "game/map/MapButton.h"
#include "game/monetisation/offers/PiggyBankManager.h"
#include "game/monetisation/store/Purchase.h"
#include "game/ui/popups/Popups.h"

namespace EventWT {

MAP_ARRIVAL(AutoPopup::WorldTour, EventManagers::CanAutoShowWorldTour);

static constexpr const char *kLevel = "level", *kLadder = "level_play", *kPass = "buy_vip", *kShown = "show",
                            *kPassCode = "BUY_EVENT_WT";
static constexpr const char* kOwedPass = "wt_owed";  // how many are paid for, and not used by a tour yet

static DataWorldTour& Saved() { return DataManager::Get().worldTour; }

// One that arrives when the tour is over is for the next.
static void UseOwedPass() {
  DataCommon& common = DataManager::Get().common;
  // One pass serves one tour: with two owed, this tour takes one and the other stays in the count.
  // A player who already holds the pass uses up nothing.
  if (common.GetInt(kOwedPass) < 1 || EventManagers::GetTimeRemainEvent() < 1 || EventManagers::IsVipUser())
    return;
  common.AddInt(kOwedPass, -1);
  Saved().SetInt(kPass, 1);
}

// One that has brought nothing by the end is for the next tour.
static bool IsPassUnused() { return EventManagers::IsVipUser() && EventManagers::GetCurrentLevel() == 1; }
static void KeepUnusedPass() {
  // The pass moves from the tour to the owed count. Once the flag is 0 IsPassUnused is false, so a
  // second call adds nothing.
  if (!IsPassUnused()) return;
  Saved().SetInt(kPass, 0);
  DataManager::Get().common.AddInt(kOwedPass, 1);
}

// --- when it runs

static void ForgetLadder() {
  // The popup's rows are drawn from listLevel, so it is closed before the list is emptied.
  if (auto* popup = UIWorldTour::Instance()) popup->OnClickBtnClose();
  EventManagers::listLevel.clear();
  EventManagers::cacheWinLevel = false;
}
static void EndTour() {
  // The check reads the saved rung number and pass flag, so it has to run while they still belong
  // to the tour that ends.
  KeepUnusedPass();
  ForgetLadder();
}
static std::vector<LevelPlayData> SavedLadder() {
  return ReadGiven<std::vector<LevelPlayData>>(Saved().GetString(kLadder), "world tour : ");
}
static std::vector<GameRewardItem> Unclaimed() {
  EventManagers::listLevel = SavedLadder();  // nobody has needed it since the game began
  std::vector<GameRewardItem> due;
  // Only rungs below the current one were won. At level 4, i takes 0, 1 and 2, and each is asked
  // for its free gifts and then for those of the pass.
  for (int i = 0; i + 1 < EventManagers::GetCurrentLevel(); ++i)
    for (bool isVip : {false, true})
      if (EventManagers::CanClaim(i, isVip))
        std::ranges::copy(EventManagers::GiftsOf(i, isVip), std::back_inserter(due));
  return due;
}
// The unclaimed callback reads the saved ladder by itself, so it does not depend on go having
// filled listLevel.
static TourKeeper keeper{{.request = "event_wt_get_current",
                          .title = "WorldTour/title",
                          .hearts = kHearts,
                          .unclaimed = &Unclaimed,
                          .forget = &EndTour,
                          .go = [] {
                            EventManagers::CreatLevelToPlay();
                            UseOwedPass();
                            HeartEventManager::Init();
                          }}};

// A pass waits when it is owed or unused and the tour has no time left. Whether the keeper has
// fetched is answered separately, and untold names the mark that a purchase sets in the common
// data.
static constexpr LatePass kLatePass{
    .untold = "wt_untold",
    .title = "WorldTour/pass_title",
    .text = "WorldTour/pass_kept",
    .isWaiting = [] { return EventManagers::IsPassKept() && EventManagers::GetTimeRemainEvent() < 1; },
    .isKnown = [] { return keeper.HasFetched(); }};

void EventManagers::GetEventData() {
  keeper.Fetch();
  PurchaseArrival::TellIfLate(kLatePass);
}
int EventManagers::GetTimeRemainEvent() { return keeper.SecondsToPlay(); }
int EventManagers::GetRunId() { return keeper.Current() ? keeper.Current()->id : 0; }
bool EventManagers::IsUnlocked() { return GameUtils::IsFeatureUnlocked(TableGlobal::Get().worldTourUnlock); }
void EventManagers::ClearAllData() {
  keeper.Forget();
  // The ladder and the climb still to be shown are static, and would otherwise outlive the
  // account's data.
  ForgetLadder();
}
OF_PLAYER(EventManagers::ClearAllData);
LIVE_EVENT(EventManagers::GetEventData);

// --- the ladder

static bool IsWhole(const std::vector<LevelPlayData>& ladder) {
  // The match is exact: a saved ladder of 20 rungs is drawn anew once the table asks for 25, or
  // for 15.
  return static_cast<int>(ladder.size()) == EventManagers::data->maxLevel;
}

// A restaurant in which nothing was won yet has neither its lessons nor its upgrades behind it.
static int CountKnownRestaurants(int atMost) {
  // With atMost 8 and restaurant 5 the newest, the count is 5, or 4 if no level of restaurant 5
  // was won. Restaurant 1 counts even when nothing was won there.
  int newest = std::min(atMost, GameUtils::GetNewestRestId());
  return newest > 1 && DataManager::Get().GetLevel(newest) < 1 ? newest - 1 : newest;
}

// Ends early when it comes to a restaurant that has no level left.
static std::vector<LevelPlayData> Draw(const TableWorldTour& table) {
  // A copy, because drawn levels are erased from it to keep them from being drawn again, and the
  // table must stay as it is for the next draw.
  auto levels = table.dicLevelData;
  int restaurants = CountKnownRestaurants(table.maxHotelId);
  std::vector<LevelPlayData> ladder;
  while (static_cast<int>(ladder.size()) < table.maxLevel) {
    // The upper bound is exclusive: with 3 restaurants the id is 1, 2 or 3. The index into left
    // below relies on the same.
    int restId = Random::Range(1, restaurants + 1);
    std::vector<int>* left = levels.Find("hotel" + std::to_string(restId));
    if (!left || left->empty()) break;
    auto at = left->begin() + Random::Range(0, static_cast<int>(left->size()));
    ladder.push_back({restId, *at});
    left->erase(at);
  }
  return ladder;
}

void EventManagers::CreatLevelToPlay() {
  constexpr int kMostTries = 100;  // the restaurants that are open may not have enough
  listLevel = SavedLadder();
  if (IsWhole(listLevel)) return;
  // A draw stops at the first empty restaurant it meets, even if others still have levels, so a
  // fresh one may succeed where the last fell short.
  for (int i = 0; i < kMostTries && !IsWhole(listLevel); ++i) listLevel = Draw(*data);
  // Only a whole ladder is saved, and at once, so that the same one comes back after a restart.
  if (IsWhole(listLevel)) return Saved().SetString(kLadder, ToJson(listLevel).Write());
  Log::Error("the world tour has too few levels for its ladder");
  // With an empty list CheckRandomFinish is false and GetCurrentLevelPlay gives null, so a partial
  // ladder is never offered.
  listLevel.clear();
}

bool EventManagers::CheckRandomFinish() { return !listLevel.empty() && IsWhole(listLevel); }
// With 20 rungs a saved 25 is read as 21, the state after the last win.
int EventManagers::GetCurrentLevel() { return std::clamp(Saved().GetInt(kLevel, 1), 1, data->maxLevel + 1); }
const LevelPlayData* EventManagers::GetCurrentLevelPlay() {
  auto index = static_cast<size_t>(GetCurrentLevel() - 1);
  return index < listLevel.size() ? &listLevel[index] : nullptr;
}

void EventManagers::LevelUp() {
  int completed = GetCurrentLevel();
  if (!GetCurrentLevelPlay()) return;
  // This must come before the rung number is raised: IsPassUnused asks for level 1, and at level 2
  // the pass would count as used.
  if (GetTimeRemainEvent() < 1) KeepUnusedPass();  // it would bring this stop alone
  Saved().SetInt(kLevel, completed + 1);
  PiggyBankManager::AddAmount(false);
  cacheWinLevel = true;
  if (completed == data->maxLevel) GameAnalytics::TrackEvent("MaxLevelWorldTour");
}

// --- what it pays

std::vector<GameRewardItem> EventManagers::GiftsOf(int index, bool isVip) {
  // Rows are numbered from 1 and indexes from 0. A rung without a row has no gifts, and Claim then
  // refuses it.
  auto row = data->reward_data.find(index + 1);
  if (row == data->reward_data.end()) return {};
  std::vector<GameRewardItem> gifts = isVip ? row->second.reward_buy : row->second.reward_free;
  // After the last stop nobody can use lives of the tour.
  if (!kHearts.AreOfUse()) std::ranges::transform(gifts, gifts.begin(), &EndedGifts::Usable);
  return gifts;
}

bool EventManagers::CanClaim(int index, bool isVip) {
  // At level 3 the indexes 0 and 1 pass, the two rungs that were won.
  if (index < 0 || index >= static_cast<int>(listLevel.size()) || index + 1 >= GetCurrentLevel())
    return false;
  const LevelPlayData& rung = listLevel[static_cast<size_t>(index)];
  return isVip ? IsVipUser() && !rung.claimVip : !rung.claimFree;
}
bool EventManagers::HasUnclaimed() {
  for (int i = 0; i + 1 < GetCurrentLevel(); ++i)
    if (CanClaim(i, false) || CanClaim(i, true)) return true;
  return false;
}

bool EventManagers::Claim(int index, bool isVip) {
  std::vector<GameRewardItem> gifts = GiftsOf(index, isVip);
  if (!CanClaim(index, isVip) || gifts.empty()) return false;
  LevelPlayData& rung = listLevel[static_cast<size_t>(index)];
  (isVip ? rung.claimVip : rung.claimFree) = 1;
  // The mark is saved before the gifts are handed out, so another call for the same column is
  // turned down by CanClaim.
  Saved().SetString(kLadder, ToJson(listLevel).Write());
  const char* name = isVip ? "ClaimWorldTourVip" : "ClaimWorldTourFree";
  GameUtils::SaveListGameRewardItem(gifts, false, {{"reward_index", index}, {"change_type", name}},
                                    GATrackingItemType::REWARD);
  GameAnalytics::TrackEvent(name);
  return true;
}

// --- the pass

PURCHASED(kPassCode, [](const PurchaseData&) {
  // Each purchase is first counted as owed, whether a tour runs or not. UseOwedPass turns it into
  // this tour's pass if it can; otherwise the count keeps it.
  DataManager::Get().common.AddInt(kOwedPass, 1);
  DataManager::Get().common.SetInt(kLatePass.untold, 1);
  UseOwedPass();
  PurchaseArrival::TellIfLate(kLatePass);
});

bool EventManagers::IsVipUser() { return Saved().GetInt(kPass) == 1; }
// A pass held but unused counts too, since EndTour will turn it into an owed one.
bool EventManagers::IsPassKept() { return DataManager::Get().common.GetInt(kOwedPass) > 0 || IsPassUnused(); }
void EventManagers::BuyPass(Action<> onBought) {
  // The code stays the same for each run, as the handler above is registered under it. The name
  // carries the run: for run 12 it ends in "_12".
  Purchase({.productId = data->productId,
            .price = static_cast<float>(data->price),
            .code = kPassCode,
            .name = std::string(kPassCode) + "_" + std::to_string(GetRunId())},
           {.onSucess = std::move(onBought)});
}

// --- on the map

bool EventManagers::HasShowFirstTimeEvent() {
  return GetTimeRemainEvent() >= 1 && Saved().GetInt(kShown) != 1;
}
void EventManagers::SetKeyShowFirstTime() { Saved().SetInt(kShown, 1); }

Action<> EventManagers::CanAutoShowWorldTour() {
  // An empty action means that there is nothing to open. The introduction goes first; after it the
  // ladder opens by itself only while a climb is still to be shown.
  if (!IsUnlocked() || !CheckRandomFinish()) return {};
  if (HasShowFirstTimeEvent())
    return [] {
      Popups::Open<UIWorldTourIntro>();
      SetKeyShowFirstTime();
      MapButton::RefreshAll();
    };
  if (!cacheWinLevel) return {};
  return [] { Popups::Open<UIWorldTour>(); };
}

}  // namespace EventWT

/*
 * Talks to the server about the hotel tournament: its board, the rewards by place, the points for
 * won levels and the gift for joining. TrackDrinkServe has to note the drinks before OnGameWin
 * fills in the other counts, as both write the one scoreDetail that ClearScore resets. Once points
 * have been added, the player's data is asked for again, and the board too for whoever has joined.
 */
#include "game/events/leaderboard/tournament/EventHTAPIManager.h"

#include "game/data/DataCommon.h"
#include "game/data/DataLoginUtils.h"
#include "game/data/DataManager.h"
#include "game/data/GameUtils.h"
#include "game/data/OfPlayer.h"
#include "game/data/tables/TableGlobal.h"
#include "game/events/LiveEvents.h"
#include "game/gameplay/APIManager.h"
#include "game/gameplay/GamePlayManager.h"
#include "game/goals/achievements/AchievementManager.h"
#include "game/level_screens/results/LevelResult.h"
#include "game/map/MapController.h"

namespace EventHT {

using GamePlay::GamePlayManager;

Json::Map APIManager::WhoAsks() { return {{"user_id", std::to_string(DataLoginUtils::SyncUserId())}}; }

// --- the tournament

bool APIManager::UnlockFeature() { return GameUtils::IsFeatureUnlocked(TableGlobal::Get().unlockEventHT); }

bool APIManager::HasKeyShowIntro(int eventId) {
  // One key holds a single id, so being told of a new tournament replaces the mark of the one
  // before.
  return DataManager::Get().common.GetInt(KeyIntro) == eventId;
}
void APIManager::SetKeyShowIntro(int eventId) { DataManager::Get().common.SetInt(KeyIntro, eventId); }

std::string APIManager::GetIconEvent(const EventModel* event) {
  // Without an event the value is 0, which no case matches as the types start at 1, so the name
  // comes back empty.
  switch (event ? event->count_by : EventCountType()) {
    case EventCountType::EarnCoin:
      return "coin";
    case EventCountType::Smile:
      return "smile";
    case EventCountType::WinLevel:
      return "win";
    case EventCountType::Drink:
      return "drink";
    case EventCountType::CoinCombo:
      return "coin_combo";
    case EventCountType::Dish:
      return "icon_dish";
  }
  return "";
}

void APIManager::FetchBoards(int eventId) {
  GetEventRewardConfig(eventId);
  GetLeaderBoardEvent(eventId);
}

void APIManager::GetEventRewardConfig(int eventId, Action<> onFinish) {
  Ask(
      Boards::APIGetRows<RewardEventInfor>(PathOf("get_reward_config"), {{"event_id", eventId}}),
      [=](const auto& reply) {
        // Stored before onFinish is called, so that the caller can already read the rewards
        // through GetRewardValue.
        dicRewardValue[eventId] = reply.rows;
        onFinish();
      },
      {}, static_cast<bool>(onFinish));
}
const std::vector<RewardEventInfor>* APIManager::GetRewardValue(int eventId) {
  auto found = dicRewardValue.find(eventId);
  return found == dicRewardValue.end() ? nullptr : &found->second;
}

void APIManager::GetLeaderBoardEvent(int eventId, Action<const Rows&> onFinish) {
  Ask(
      Boards::APIGetRows<ItemLeaderData>(PathOf("get_leaderboard"), {{"event_id", eventId}}),
      [=](const auto& reply) { onFinish(dicLeaderBoard[std::to_string(eventId)] = reply.rows); }, {},
      static_cast<bool>(onFinish));
}

void APIManager::CheckToGetLeaderBoard() {
  // A player who has not joined does not see the board, so no request is spent on it.
  const MeData* me = GetCurrentMeData();
  if (IsRunning() && UnlockFeature() && me && me->is_unlocked == 1) GetLeaderBoardEvent(eventData->id);
}

// --- points

int APIManager::PointsOf(const ScoreDetail& detail) {
  // Only the one count the tournament is about matters. With 7 smiles and 120 coins, a Smile
  // tournament gives 7 points and an EarnCoin one 120.
  switch (eventData->count_by) {
    case EventCountType::EarnCoin:
      return detail.numCoin;
    case EventCountType::Smile:
      return detail.numSmile;
    case EventCountType::WinLevel:
      return detail.numLevelWin;
    case EventCountType::Drink:
      return detail.numDrink;
    case EventCountType::CoinCombo:
      return detail.numCoinCombo;
    case EventCountType::Dish:
      return detail.numDish;
  }
  return 0;
}

void APIManager::OnGameWin(const GamePlay::LevelDataCount& dataCount, int totalCoin, bool checkTypeCoin) {
  bool counts = IsRunning() && UnlockFeature() && HasKeyShowIntro(eventData->id);
  if (!counts) Log::Info("add score return");
  // With checkTypeCoin set, only a coin tournament goes on. In the other cases the counts are
  // dropped, so that drinks noted for this level do not run into the next.
  if (!counts || (checkTypeCoin && eventData->count_by != EventCountType::EarnCoin)) return ClearScore();
  // The drinks are carried over from TrackDrinkServe, since this assignment replaces the whole
  // struct. numLevelWin is not named and keeps its default of 1, which makes each win one point in
  // a WinLevel tournament.
  scoreDetail = {.numCoin = totalCoin,
                 .numSmile = dataCount.smile,
                 .numDrink = scoreDetail.numDrink,
                 .numDish = dataCount.dish,
                 .numCoinCombo = dataCount.gold_combo};
  int points = PointsOf(scoreDetail);
  if (points > 0) return AddScore(points, &APIManager::ClearScore);
  // A win without points changes nothing for the player, but the others may have moved on
  // meanwhile.
  CheckToGetLeaderBoard();
  Log::Info("score = 0, k add chi get leader");
}

void APIManager::OnScoreAdded(int score) {
  Log::Info("add score done " + std::to_string(score));
  if (!eventData) return;
  GetNewMeData(eventData->id);
  if (const MeData* me = GetCurrentMeData(); me && me->is_unlocked == 1) GetLeaderBoardEvent(eventData->id);
  // Adds up until ResetCacheScoreAdd is called: wins of 5 and 3 points that have not been shown
  // yet stand as 8.
  scoreCacheAdd += score;
  ClearScore();
}

int APIManager::GetCurrentScore() {
  const GamePlayManager* level = GamePlayManager::Instance();
  if (!IsRunning() || !UnlockFeature() || !level) return 0;
  const GamePlay::LevelDataCount& count = GamePlayManager::dataCount;
  int coins = LevelResult::CountReward(level->currentLevelData, count).total;
  // Reckoned from the running level's counts without touching scoreDetail, so it can be asked at
  // any moment of the level. The coins include the extra ones for fashion.
  return PointsOf({.numCoin = coins + GamePlay::APIManager::GetCoinByFashion(coins),
                   .numSmile = count.smile,
                   .numDrink = TrackDrinkServeCurrent(AchievementManager::dicFoodServe),
                   .numDish = count.dish,
                   .numCoinCombo = count.gold_combo});
}

int APIManager::TrackDrinkServeCurrent(const std::map<std::string, int>& dicFoodServe) {
  // What counts as a drink depends on the present restaurant. If tea and juice are on its list,
  // tea 2, cake 3 and juice 1 make 3.
  const std::vector<std::string>& drinks = TableGlobal::GetListDrinkByRest(GamePlayManager::currentRes);
  int served = 0;
  for (const auto& [food, count] : dicFoodServe)
    if (std::ranges::count(drinks, food)) served += count;
  return served;
}
void APIManager::TrackDrinkServe(const std::map<std::string, int>& dicFoodServe) {
  if (IsRunning()) scoreDetail.numDrink = TrackDrinkServeCurrent(dicFoodServe);
}

// --- joining

// Also after its end: whoever had the points is in it, and has a place.
bool APIManager::CanJoin() {
  const MeData* me = GetCurrentMeData();
  // Exactly join_require points are enough: with 100 required, 100 may join and 99 may not.
  return me && me->is_unlocked == 0 && me->score >= eventData->join_require;
}

// Claiming and the check in OnMeData have to use the same number, or a gift already taken would
// not be recognised.
static constexpr int kJoinGift = 1;

void APIManager::SetClaimUnlock(Action<> onFinish, Action<> onError, bool showIndicator) {
  // Kept by value, since eventData may hold another tournament when the answer arrives.
  int id = eventData->id;
  Claim(
      "set_claim_unlock", {{"event_id", id}}, GiftOf(id, kJoinGift),
      [=] {
        if (const auto& me = dicMeData[id]) me->is_unlocked = 1;
        // Joined after the end, the player has a place only now, so the end reward is asked for at
        // this point.
        if (!IsRunning()) GetEventRewardEnd();
        onFinish();
      },
      onError, showIndicator);
}

// The server looks into its copy of the saved game, which may be some seconds behind.
void APIManager::OnMeData(int eventId) {
  // A gift already held here counts as joined, even if the server's answer still says otherwise;
  // without this the gift would be offered a second time.
  if (const auto& me = dicMeData[eventId]; me && ServerGift::Has(GiftOf(eventId, kJoinGift)))
    me->is_unlocked = 1;
  // On the first arrival the map has asked before it was known.
  MapController* map = MapController::Instance();
  // Before the map has set up its popups there is nothing to add to.
  if (!map || !map->isInitAutoPopup) return;
  map->AddAutoPopup(CanAutoPopupUnlock(), AutoPopup::HotelTournamentUnlock);
  map->CheckInvokeAutoPopup();
}

// --- another account

void APIManager::ClearAll() {
  // The tournament's own state goes first, then the base's, which has to be called by name because
  // this method hides it.
  ResetCacheScoreAdd();
  ClearScore();
  dicRewardValue.clear();
  BoardEvent::ClearAll();
}
OF_PLAYER(APIManager::ClearAll);
LIVE_EVENT(APIManager::RefreshUserData);

}  // namespace EventHT

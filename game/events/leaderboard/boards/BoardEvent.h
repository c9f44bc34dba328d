#pragma once

#include <algorithm>
#include <map>
#include <memory>
#include <set>
#include <string>
#include <vector>

#include "engine/data/Log.h"
#include "engine/data/SettingsStore.h"
#include "game/core/TimeUtils.h"
#include "game/data/DataLoginUtils.h"
#include "game/events/leaderboard/boards/BoardRequests.h"
#include "game/events/leaderboard/boards/BoardScores.h"
#include "game/map/MapButton.h"
#include "game/server/account/APIServerManager.h"
#include "game/server/requests/APIHandler.h"
#include "game/server/requests/ServerGift.h"

// What the events with a board have in common: which one is shown now, the player's own record, the board
// page by page, points, and what is owed for events that are over. An event's APIManager begins with it, and
// says what is its own:
//
//   class APIManager : public BoardEvent<APIManager, EventData, MeData, ItemLeaderData> {
//    public:
//     static constexpr const char *Family = "event-replay", *KeyCacheScore = "score_event_replay";
//     static constexpr const char* KeyShown = "_show_replay";   // for HasShowFirstTimeEvent
//     static void FetchBoards(int eventId);   // its first pages anew, and what else its screens need
//     static void OnScoreAdded(int score);    // the server has counted it
//     static void OnMeData(int eventId);      // the player's record has come; need not be there
//   };
template <class Self, class Event, class Me, class Row>
class BoardEvent {
 public:
  using Rows = std::vector<Row>;

  static inline std::shared_ptr<Event> eventData;  // runs, or is still shown; none: there is no event
  static inline std::map<int, std::shared_ptr<Event>> dicEvent;
  static inline std::map<int, std::shared_ptr<Me>> dicMeData;  // none: the player has no record there
  static inline std::map<std::string, Rows> dicLeaderBoard;    // by event and page: "12_0"
  static inline std::vector<int> listEventReward;              // over, and the end reward waits
  static inline bool cacheWinLevel = false;  // points were won, and the map has not shown the board since
  static inline bool isWatchAdsNSC = false;  // the advert for a second chance was watched in this run

  static bool CheckHasCacheWinLevel() { return cacheWinLevel; }
  static void ResetCacheWinLevel() { cacheWinLevel = false; }
  static bool IsWatchAdsNSC() { return isWatchAdsNSC; }
  static void SetWatchAdsNSC() { isWatchAdsNSC = true; }
  static void ResetWatchAdsNSC() { isWatchAdsNSC = false; }

  static void StartGame() {
    GetEventData();
    GetEventRewardEnd();
  }

  // --- which event there is

  static void GetEventData() {
    Ask(Boards::APIGet<Event>(PathOf("get_current"), Self::WhoAsks()), [](const auto& reply) {
      eventData = reply.payload;
      if (eventData) OnCurrentEvent(eventData->id);
      for (int id : Scores().EventsThatWait())
        if (GetTimeRemainEvent(id) < 1) SendLatePoints(id);
      MapButton::RefreshAll();
    });
  }

  static void GetEventRewardEnd() {
    Ask(Boards::APIGetRows<int>(PathOf("get_reward_events"), Self::WhoAsks()), [](const auto& reply) {
      listEventReward.clear();
      for (int id : reply.rows)
        if (!ServerGift::Has(GiftOf(id))) listEventReward.push_back(id);
      int first = HasRewardEventId();
      if (first == -1) return;
      GetEventInfor(first);
      FetchResult(first);
    });
  }

  // For a game that stays open over the event's end; asks nothing once it knows how that has ended.
  static void CheckEnd() {
    if (eventData && GetTimeRemainEvent() < 1 && !HasResult(eventData->id)) OnOver(eventData->id);
  }

  static void GetEventInfor(int eventId) {
    Ask(Boards::APIGet<Event>(PathOf("get_event_info"), {{"event_id", eventId}}), [=](const auto& reply) {
      dicEvent[eventId] = reply.payload ? reply.payload : std::make_shared<Event>();
    });
  }

  // With `onFinish` the player waits for it.
  static void GetNewMeData(int eventId, const Action<>& onFinish = {}) {
    Ask(
        Boards::APIGet<Me>(PathOf("get_me"), {{"event_id", eventId}}),
        [=](const auto& reply) {
          if constexpr (requires(Me me) { me.level_me; })
            if (reply.payload) reply.payload->level_me = GoalsClaimed(eventId, reply.payload->level_me);
          dicMeData[eventId] = reply.payload;
          Self::OnMeData(eventId);
          onFinish();
        },
        {}, static_cast<bool>(onFinish));
  }

  static const std::shared_ptr<Event>& GetCurrentEvent() { return eventData; }
  static const Event* GetModelEventInfor(int eventId) { return Look(dicEvent, eventId); }
  static const Me* GetMeData(int eventId) { return Look(dicMeData, eventId); }
  static const Me* GetCurrentMeData() { return eventData ? GetMeData(eventData->id) : nullptr; }

  // Seconds to play the present event, or another one; negative once it is over, and 0 without one.
  static int GetTimeRemainEvent(int eventId = -1) {
    const Event* event = eventId == -1 ? eventData.get() : GetModelEventInfor(eventId);
    return event ? TimeUtils::SecondsUntil(event->time_to) : 0;
  }
  static int GetTimeShowEvent() { return eventData ? TimeUtils::SecondsUntil(eventData->ShownTo()) : 0; }

  // The player has not been told of the event, and has not found it either.
  static bool HasShowFirstTimeEvent() {
    if (GetTimeRemainEvent() < 1 || SettingsStore::GetInt(KeyOfIntro()) == 1) return false;
    const Me* me = GetCurrentMeData();
    return !me || me->total_score == 0;
  }
  static void SetKeyShowFirstTime() {
    if (eventData) SettingsStore::SetInt(KeyOfIntro(), 1);
  }

  // --- what is owed

  static int HasRewardEventId() { return listEventReward.empty() ? -1 : listEventReward.front(); }
  // The same event once all is known that its reward follows from; else -1.
  static int DueRewardEventId() {
    int id = HasRewardEventId();
    return Self::UnlockFeature() && GetModelEventInfor(id) && HasResult(id) ? id : -1;
  }
  static void RemoveEventReward(int eventId) {
    auto found = std::ranges::find(listEventReward, eventId);
    if (found != listEventReward.end()) listEventReward.erase(found);
  }

  // `onFinish` comes once for each reward, when the saved game has just noted that it was taken: grant it
  // within the call. Nobody has asked for the end reward, so no message comes without it: it waits for the
  // next visit.
  static void SetClaimRewardEvent(int eventId, Action<> onFinish, Action<> onError = {}) {
    Claim(
        "claim_reward_event", {{"event_id", eventId}}, GiftOf(eventId),
        [=] {
          RemoveEventReward(eventId);
          onFinish();
        },
        [=] {
          Failure::NoteHandled();
          onError();
        });
  }
  // The same for the personal goal with that number, from 1.
  static void SetClaimRewardMe(int eventId, int level, Action<> onFinish, Action<> onError = {}) {
    Claim("claim_reward_me", {{"event_id", eventId}, {"level_me", level}}, GiftOf(eventId, level), onFinish,
          onError);
  }

  // --- the account

  // Another saved game is here. Points that wait for this player are saved, and are found again.
  static void ClearAll() {
    Scores().Restart();
    cacheWinLevel = isWatchAdsNSC = false;
    Forget();
  }
  // After a login. For the same player the event goes on: a level may be won before the server has answered.
  static void RefreshUserData() {
    if (!APIServerManager::Instance().IsLoggedIn()) return;
    if (player != DataLoginUtils::SyncUserId()) Forget();
    player = DataLoginUtils::SyncUserId();
    dicLeaderBoard.clear();
    StartGame();
    MapButton::RefreshAll();
  }

 protected:
  // Points for the present event, or for the one in which they were begun.
  static void AddScore(int score, Action<> onFailed = {}) {
    AddScoreTo(eventData->id, score, std::move(onFailed));
  }
  static void AddScoreTo(int eventId, int score, Action<> onFailed = {}) {
    cacheWinLevel = true;
    settled.erase(eventId);
    auto onAdded = [eventId](int sent) {
      Self::OnScoreAdded(sent);
      if (GetTimeRemainEvent(eventId) < 1) OnOver(eventId);
    };
    Scores().Add(eventId, score, onAdded, std::move(onFailed));
  }

  // The board and the player's own record: each would contradict an older one of the other.
  static void Renew(int eventId) {
    GetNewMeData(eventId);
    Self::FetchBoards(eventId);
  }

  // A page is named by the fields of its request, from the event on. One that is known answers at once; one
  // without rows is the end of the board. With `onFinish` the player waits for it.
  static const Rows* FindPage(const Json::Map& page) {
    auto found = dicLeaderBoard.find(NameOf(page));
    return found == dicLeaderBoard.end() ? nullptr : &found->second;
  }
  static void ForgetPages(int eventId) {
    std::erase_if(dicLeaderBoard, [event = std::to_string(eventId)](const auto& page) {
      return page.first.substr(0, page.first.find('_')) == event;
    });
  }
  static void LoadPage(const Json::Map& page, const Action<const Rows&>& onFinish,
                       const Action<>& onFail = {}, const Action<>& onMaxPage = {}) {
    if (const Rows* known = FindPage(page)) return onFinish(*known);
    APIHandler::Instance().Send(Boards::APIGetRows<Row>(PathOf("get_leaderboard"), page),
                                [=](const Boards::RowsReply<Row>& reply) {
                                  if (!reply.IsSucessRequest()) return onFail();
                                  if (reply.rows.empty()) return onMaxPage();
                                  onFinish(dicLeaderBoard[NameOf(page)] = reply.rows);
                                },
                                {.onFailed = Failed(onFail), .showIndicator = static_cast<bool>(onFinish)});
  }

  // `take` is given each answer that says yes to this player; without one `onFailed` is called.
  template <class Request, class Take>
  static void Ask(const Request& request, const Take& take, const Action<>& onFailed = {},
                  bool showIndicator = false) {
    APIHandler::Instance().Send(
        request,
        [=](const typename Request::Result& reply) { reply.IsSucessRequest() ? take(reply) : onFailed(); },
        {.onFailed = Failed(onFailed), .showIndicator = showIndicator});
  }
  // A claim that is paid once, however often it is sent and answered.
  static void Claim(const char* operation, const Json::Map& fields, const std::string& gift,
                    const Action<>& onFinish, const Action<>& onError, bool showIndicator = true) {
    Ask(
        Boards::BoardRequest<>(PathOf(operation), fields),
        [=](const APIResultBase&) {
          if (ServerGift::Has(gift)) return onError();
          ServerGift::Note(gift);
          onFinish();
        },
        onError, showIndicator);
  }
  // 0: the end reward. No two events have the same number, whatever their kind.
  static std::string GiftOf(int eventId, int level = 0) {
    return "board" + std::to_string(eventId) + (level ? "_" + std::to_string(level) : "");
  }

  static std::string PathOf(const char* operation) { return std::string(Self::Family) + "/" + operation; }
  // For events that have none of their own.
  static void OnMeData(int /*eventId*/) {}
  static Json::Map WhoAsks() { return {}; }

 private:
  static inline int player = 0;         // whose records these are
  static inline std::set<int> settled;  // over, all points sent, and nothing is kept from before that

  template <class Record>
  static const Record* Look(const std::map<int, std::shared_ptr<Record>>& known, int eventId) {
    auto found = known.find(eventId);
    return found == known.end() ? nullptr : found->second.get();
  }
  static std::string NameOf(const Json::Map& page) {
    std::string name;
    for (const auto& [field, value] : page) name += (name.empty() ? "" : "_") + value.AsText();
    return name;
  }
  static Action<int64_t, const std::string&> Failed(const Action<>& then) {
    return [=](int64_t code, const std::string& msg) {
      constexpr int64_t kNoLogin = 1996;  // which will ask again
      if (code != kNoLogin) Log::Info("vao 2 " + msg);
      then();
    };
  }

  static std::string KeyOfIntro() { return std::to_string(eventData->id) + Self::KeyShown; }

  static void OnCurrentEvent(int id) {
    dicEvent[id] = eventData;
    if (GetTimeShowEvent() < 1) return Log::Info("het event");
    if (GetTimeRemainEvent() < 1) return FetchResult(id);
    settled.erase(id);
    Renew(id);
  }

  // What was claimed a moment ago may not have reached the server's copy of the saved game.
  static int GoalsClaimed(int eventId, int toldByServer) {
    constexpr int kMostGoals = 1'000'000;
    int level = std::clamp(toldByServer, 0, kMostGoals);
    while (ServerGift::Has(GiftOf(eventId, level + 1))) ++level;
    return level;
  }

  // --- the end

  static void OnOver(int eventId) {
    FetchResult(eventId);
    GetEventRewardEnd();
  }
  // No later win would take them along.
  static void SendLatePoints(int eventId) {
    Scores().SendWhatWaits(eventId, [eventId] { OnOver(eventId); });
  }
  // The last points go out first. Ranks from before that are forgotten, so that none of them is ever paid
  // for.
  static void FetchResult(int eventId) {
    if (Scores().HasWaiting(eventId)) return SendLatePoints(eventId);
    if (settled.insert(eventId).second) {
      dicMeData.erase(eventId);
      ForgetPages(eventId);
    }
    Renew(eventId);
  }
  static bool HasResult(int eventId) { return settled.contains(eventId) && GetMeData(eventId); }

  static void Forget() {
    eventData = nullptr;
    dicEvent.clear();
    dicMeData.clear();
    dicLeaderBoard.clear();
    listEventReward.clear();
    settled.clear();
  }

  static BoardScores& Scores() {
    constexpr bool kHasBestRun = requires(Me me) { me.best_score; };
    static BoardScores scores(PathOf("add_score"), Self::KeyCacheScore, kHasBestRun);
    return scores;
  }
};

/*
 * Connects the chef race to the server: the keeper follows the event's runs, and GetPlayersData
 * fetches opponents. A usable reply goes to StartRound, and GetPlayerDataEvent tells the screens
 * how it went. The keeper calls back when a run begins, continues or ends, and both beginning and
 * ending leave the saved round alone while a reward is due. Once that is paid, FollowEvent offers
 * the current window to the keeper again.
 */
#include "game/events/leaderboard/chef_race/EventChefRaceAPIManager.h"

#include "engine/data/Log.h"
#include "game/core/EventManager.h"
#include "game/core/TimeUtils.h"
#include "game/core/events/RaceEvents.h"
#include "game/data/DataChefRace.h"
#include "game/data/DataCommon.h"
#include "game/data/DataManager.h"
#include "game/data/OfPlayer.h"
#include "game/data/tables/TableChefRace.h"
#include "game/events/EventKeeper.h"
#include "game/events/LiveEvents.h"
#include "game/events/leaderboard/chef_race/ChefRaceManager.h"
#include "game/map/MapButton.h"
#include "game/server/requests/APIHandler.h"
#include "game/social/UserResourceManager.h"
#include "game/ui/UIUtils.h"

namespace EventChefRace {

static constexpr size_t kLeastOpponents = 4;

struct APIGetRandomPlayersResult : APIResultBase {
  std::vector<MemberData> eventPlayerData;
  FIELDS(APIGetRandomPlayersResult, eventPlayerData)
};
struct APIGetUserIds : APIRequest<APIGetRandomPlayersResult> {
  explicit APIGetUserIds(int limit) : APIRequest("player/get_random_user", {{"limit", limit}}) {}
};

// A finished round stays until its reward is paid, even if the next run of the race has begun.
class RaceKeeper : public EventKeeper {
  std::string Type() const override { return ChefRaceManager::TableConfigs->EVENT_TYPE; }
  int SavedRun() const override { return DataManager::Get().common.ChefRaceEventId(); }
  void BeginRun(int id) override {
    // The new run's id isn't saved either, so the old round stays whole until EndRound has reset
    // it and calls FollowEvent.
    if (ChefRaceManager::IsRewardDue()) return;
    APIManager::ResetData();
    DataManager::Get().common.SetChefRaceEventId(id);
    DataManager::Get().common.SetChefRaceEventTutorial(0);
  }
  // The bots have raced on while the game was closed, so their scores are caught up here.
  void ContinueRun() override { ChefRaceManager::CheckAddScoreBot(); }
  void EndRun() override {
    if (!ChefRaceManager::IsRewardDue()) APIManager::ResetData();
  }
  void OnAccepted() override { MapButton::RefreshAll(); }
};
static RaceKeeper keeper;
static std::vector<MemberData> eventPlayerData;
OF_PLAYER([] { keeper.Forget(); }, eventPlayerData, ChefRaceManager::ClearTemporaryLists);

void APIManager::GetEventTimeData() { keeper.Fetch(); }
LIVE_EVENT(APIManager::GetEventTimeData);
const EventWindow* APIManager::GetCurrentEventTimeData() { return keeper.Current(); }
const std::vector<MemberData>& APIManager::GetCurrentEventPlayerData() { return eventPlayerData; }
int APIManager::GetEventTimeLeft() { return keeper.SecondsToPlay(); }
int APIManager::GetTimeShowEvent() { return keeper.SecondsToShow(); }
void APIManager::FollowEvent() {
  // The keeper gets a copy: wrapping the plain pointer from Current() in a new shared_ptr would
  // give that object a second owner.
  if (keeper.Current()) keeper.Accept(std::make_shared<EventWindow>(*keeper.Current()));
}

static void TellNoRound() {
  EventManager::Fire(GetPlayerDataEvent{false});
  UIUtils::UnExpectedErrorNotice();
}

void APIManager::GetPlayersData() {
  if (!TimeUtils::useServerTime) return;
  APIHandler::Instance().Send(
      APIGetUserIds(ChefRaceManager::TableConfigs->DEFAULT_RANDOM_BOTS),
      [](const APIGetRandomPlayersResult& reply) {
        if (reply.IsSucessRequest()) eventPlayerData = reply.eventPlayerData;
        // The reply may arrive after the time has run out, and then no round begins.
        if (GetEventTimeLeft() < 1) return;
        // A successful reply with too few people, say three, counts as a failure, since it can't
        // fill the lanes.
        if (!reply.IsSucessRequest() || reply.eventPlayerData.size() < kLeastOpponents) return TellNoRound();
        // Whoever asked twice races against those who answered first.
        if (!ChefRaceManager::IsRoundAvailable()) {
          // StartRound only takes the ids into the save, so the rest of what was sent about these
          // people is handed over here.
          UserResourceManager::AddToDictMemberData(reply.eventPlayerData);
          ChefRaceManager::StartRound(reply.eventPlayerData);
        }
        EventManager::Fire(GetPlayerDataEvent{true});
      },
      {.onFailed =
           [](int64_t, const std::string& message) {
             Log::Info("msg: " + message);
             EventManager::Fire(GetPlayerDataEvent{false});
           },
       .showIndicator = true});
}

// The run's id and the intro mark live in the common data and are not cleared here; BeginRun sets
// them.
void APIManager::ResetData() {
  DataChefRace& saved = DataManager::Get().chefRace;
  saved.ClearIntValues();
  saved.ClearStringValues();
  saved.ClearObjectValues();
  ChefRaceManager::ClearTemporaryLists();
  Log::Info("RESET DATA CHEF RACE");
}

}  // namespace EventChefRace

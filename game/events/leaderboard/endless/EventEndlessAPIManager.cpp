/*
 * Keeps the points of a run with the event and the player they were made for, and serves the
 * boards. BeginRun remembers the event, NoteRun saves the score while playing, and OnGameWin
 * deletes that note and passes the score on. A note that is still there after a broken run is
 * counted by TakeUpRun on a refresh while logged in. The restaurant of the runs is chosen here
 * too, once the player's record has come.
 */
#include "game/events/leaderboard/endless/EventEndlessAPIManager.h"

#include "engine/data/Random.h"
#include "engine/object/Guarded.h"
#include "game/data/EncryptUtils.h"
#include "game/data/GameUtils.h"
#include "game/data/OfPlayer.h"
#include "game/data/tables/RestDataManager.h"
#include "game/data/tables/TableGlobal.h"
#include "game/data/tables/TableLeaderboardEvents.h"
#include "game/events/LiveEvents.h"

namespace EventEndless {

// The run that is played, as it is saved until its points are on their way.
struct OpenRun {
  int player = 0, event = 0, score = 0;
  FIELDS(OpenRun, player, event, score)
};
static constexpr const char* kOpenRun = "endless_run";

void APIManager::BeginRun() {
  // Shares ownership, so the event lives on for the run even when eventData is replaced.
  runEvent = eventData;
  ResetWatchAdsNSC();
}

// Outside a run this is the current event, which may be null; callers have to check.
const std::shared_ptr<EventData>& APIManager::GetRunEvent() { return runEvent ? runEvent : eventData; }

void APIManager::OnGameWin(int score) {
  ResetWatchAdsNSC();
  // Must be a copy: GetRunEvent returns a reference, and the next line empties what it may refer
  // to.
  auto event = GetRunEvent();
  runEvent = nullptr;
  if (!event) return Log::Info("event null");
  // If the note stayed, TakeUpRun would add the same score a second time.
  SettingsStore::Delete(kOpenRun);
  AddScoreTo(event->id, score);
}

void APIManager::NoteRun(int score) {
  if (!GetRunEvent()) return;
  OpenRun run{DataLoginUtils::SyncUserId(), GetRunEvent()->id, score};
  // The callback owns a copy of the run, so it can be called after this method has returned.
  SettingsStore::SetLater(kOpenRun, [run] { return EncryptUtils::Encrypt(ToJson(run).Write()); });
}

void APIManager::TakeUpRun() {
  std::string saved = SettingsStore::GetString(kOpenRun);
  if (runEvent || saved.empty()) return;  // it goes on, or there is none
  // Deleted before it is read, so a note that cannot be decoded is dropped and not tried again at
  // every refresh. A note of another player is dropped as well. The score goes to the event in the
  // note, not to the current one.
  SettingsStore::Delete(kOpenRun);
  Guarded("a run that was broken off", [&] {
    auto run = FromJson<OpenRun>(Json::Parse(EncryptUtils::DeEncrypt(saved)));
    if (run.player == DataLoginUtils::SyncUserId()) AddScoreTo(run.event, run.score);
  });
}

void APIManager::OnScoreAdded(int score) {
  Log::Info("add score endless done " + std::to_string(score));
  CheckToGetNewLeader();
}

// --- where the runs are played

// The server keeps the restaurant over the event, or is told -1 when it is another one each time.
void APIManager::SetHotelPlay(int eventId) {
  const auto& me = dicMeData[eventId];
  if (!me || GetTimeRemainEvent(eventId) < 1) return;
  // A restaurant once chosen is kept as long as it is unlocked.
  if (me->rest_id > 0 && GameUtils::RestIsUnlock(me->rest_id)) return;
  int newest = RestDataManager::GetNewestUnlockedRestId(), random = Random::Range(1, newest + 1), told = -1;
  // With newest 7 and random 3, MaxId keeps 7 and tells 7, and RandomFix keeps 3 and tells 3.
  // RandomOpen keeps 3 here but tells -1, and RandomClick keeps and tells -1, so UILeader draws a
  // restaurant at each tap on Play.
  switch (TableEndless::Get().endlessType) {
    case EndlessType::MaxId:
      told = me->rest_id = newest;
      break;
    case EndlessType::RandomOpen:
      me->rest_id = random;
      break;
    case EndlessType::RandomFix:
      told = me->rest_id = random;
      break;
    case EndlessType::RandomClick:
      me->rest_id = -1;
      break;
  }
  Ask(Boards::BoardRequest<>(PathOf("set_rest_play"), {{"event_id", eventId}, {"rest_id", told}}),
      [](const APIResultBase&) { Log::Info("save hotel id to play done"); });
}

void APIManager::ClearAll() {
  // The saved note stays, so the run can still be counted when the same player is back.
  runEvent = nullptr;
  BoardEvent::ClearAll();
}
OF_PLAYER(APIManager::ClearAll);
LIVE_EVENT(APIManager::RefreshUserData);

void APIManager::RefreshUserData() {
  BoardEvent::RefreshUserData();
  if (APIServerManager::Instance().IsLoggedIn()) TakeUpRun();
}

// --- the boards

static Json::Map Page(int eventId, int rankType, int page) {
  // Loading and looking up use the same key; if they differed, loaded pages would not be found
  // again.
  return {{"event_id", eventId}, {"rank_type", rankType}, {"page", page}};
}

void APIManager::GetLeaderBoardEvent(int eventId, int rankType, int page, Action<const Rows&> onFinish,
                                     Action<> onFail, Action<> onMaxPage) {
  LoadPage(Page(eventId, rankType, page), onFinish, onFail, onMaxPage);
}
const APIManager::Rows* APIManager::GetLeaderCache(int eventId, int rankType, int page) {
  return FindPage(Page(eventId, rankType, page));
}

void APIManager::FetchBoards(int eventId) {
  ForgetPages(eventId);
  GetLeaderBoardEvent(eventId, bestRank, 0);
  GetLeaderBoardEvent(eventId, totalRank, 0);
}

// After the end nothing changes any more.
void APIManager::CheckToGetNewLeader() {
  if (GetTimeRemainEvent() < 1) return;
  dicLeaderBoard.clear();
  Renew(eventData->id);
}

std::string APIManager::GetIconEvent(const EventData* event) {
  EventCountBy countBy = event ? event->count_by : EventCountBy::Coin;
  return countBy == EventCountBy::Smile ? "smile" : countBy == EventCountBy::Dish ? "icon_dish" : "coin";
}
std::string APIManager::GetContentTerm(const EventData* event) {
  // A Dish event gives "Endless/content_2"; without an event it is Coin and "Endless/content_1".
  return "Endless/content_" + std::to_string(static_cast<int>(event ? event->count_by : EventCountBy::Coin));
}

bool APIManager::UnlockFeature() { return GameUtils::IsFeatureUnlocked(TableGlobal::Get().unlockEndless); }

}  // namespace EventEndless

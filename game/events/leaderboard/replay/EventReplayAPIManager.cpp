/*
 * Scores wins for the replay event and keeps its paged board fresh. Page builds the request that
 * both the loading and the cache lookup go by, so the two have to agree on it. An added score
 * drops the held pages and renews the present event.
 */
#include "game/events/leaderboard/replay/EventReplayAPIManager.h"

#include "game/data/GameUtils.h"
#include "game/data/OfPlayer.h"
#include "game/data/tables/TableGlobal.h"
#include "game/events/LiveEvents.h"

namespace EventReplay {

// --- points

void APIManager::OnGameWin(bool ignoreEndTime) {
  if (!eventData) return Log::Info("event null");
  if (GetTimeRemainEvent() > 0 || ignoreEndTime) AddScore(1);
}

void APIManager::OnScoreAdded(int score) {
  Log::Info("add score replay done " + std::to_string(score));
  CheckToGetNewLeader();
}

// --- the board

static Json::Map Page(int eventId, int page) { return {{"event_id", eventId}, {"page", page}}; }

void APIManager::GetLeaderBoardEvent(int eventId, int page, Action<const Rows&> onFinish, Action<> onFail,
                                     Action<> onMaxPage) {
  LoadPage(Page(eventId, page), onFinish, onFail, onMaxPage);
}
const APIManager::Rows* APIManager::GetLeaderCache(int eventId, int page) {
  return FindPage(Page(eventId, page));
}

void APIManager::FetchBoards(int eventId) {
  ForgetPages(eventId);
  GetLeaderBoardEvent(eventId, 0);
}

void APIManager::CheckToGetNewLeader() {
  // The pages of other events go too, not just those of the present one. Without a present event
  // nothing is asked for afterwards.
  dicLeaderBoard.clear();
  if (eventData) Renew(eventData->id);
}

OF_PLAYER(APIManager::ClearAll);
LIVE_EVENT(APIManager::RefreshUserData);

bool APIManager::UnlockFeature() { return GameUtils::IsFeatureUnlocked(TableGlobal::Get().unlockReplay); }

}  // namespace EventReplay

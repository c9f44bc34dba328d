/*
 * Runs the replay event's popup, its button on the map and what comes up on arrival there. InitUI
 * hands the cached page to the scroll list, which gets further pages through a callback, and one
 * switch swaps the two tabs. Playing leads past the name question and the heart check to a
 * restaurant with replay levels. The flag set on that way is read on a later arrival, where a win
 * opens the board again.
 */
#include "game/events/leaderboard/replay/UILeaderReplay.h"

#include <ranges>
#include <utility>

#include "game/data/DataLoginUtils.h"
#include "game/data/DataManager.h"
#include "game/data/GameUtils.h"
#include "game/data/HeartManager.h"
#include "game/data/OfPlayer.h"
#include "game/data/Whereabouts.h"
#include "game/data/analytics/GameAnalytics.h"
#include "game/data/tables/RestDataManager.h"
#include "game/events/leaderboard/boards/RankBand.h"
#include "game/gameplay/GamePlayManager.h"
#include "game/goals/GoalRoads.h"
#include "game/map/AutoPopup.h"
#include "game/map/MapController.h"
#include "game/map/Travel.h"
#include "game/monetisation/shop/BuyHeartController.h"
#include "game/server/settings/UIUserProfile.h"
#include "game/ui/UIUtils.h"
#include "game/ui/popups/Popups.h"
#include "game/ui/rewards/Rewards.h"

namespace EventReplay {

COMPONENT(EventReplay::UILeader);
COMPONENT(EventReplay::EventController);

static const std::vector<RankReward>& Bands() { return TableReplayEvent::Get().config; }

// --- the popup

void UILeader::InitEvents() {
  BoardPopup::InitEvents();
  btnRankDis->AddListener({this, &UILeader::OnClickBtnRank});
  btnRuleDis->AddListener({this, &UILeader::SetUiBtnTabRule});
}

void UILeader::InitUI(const BandBoardSource::Rows* page, const EventData* event, bool showReward) {
  if (!event) event = APIManager::eventData.get();
  if (!event) return;
  int id = event->id;
  // There may be no data of the player yet; rank and score then go to the list as 0.
  const MeData* me = APIManager::GetMeData(id);
  scrollLeaderTotal->InitUI(
      page, {.event = id,
             .bands = Bands(),
             .mine = {DataLoginUtils::SyncUserId(), me ? me->total_rank : 0, me ? me->total_score : 0},
             .itemMe = itemMe,
             .load = [id](int next, auto onRows, auto onFail, auto onMaxPage) {
               // The id is captured by value, so later pages belong to the event the popup was
               // opened with, even if the present event has changed.
               APIManager::GetLeaderBoardEvent(id, next, onRows, onFail, onMaxPage);
             }});
  CheckTimeEvent([id] { return APIManager::GetTimeRemainEvent(id); });
  if (showReward) ShowReward(id);
  SetUiBtnTabRank();
}

void UILeader::ShowTab(bool isBoard) {
  btnRank->node().SetActive(isBoard);
  btnRuleDis->node().SetActive(isBoard);
  btnRankDis->node().SetActive(!isBoard);
  btnRule->node().SetActive(!isBoard);
  boardPanel->SetActive(isBoard);
  uiInfor->node().SetActive(!isBoard);
}
void UILeader::SetUiBtnTabRank() { ShowTab(true); }
void UILeader::SetUiBtnTabRule() {
  // Show must not start again while the rules are already open.
  if (uiInfor->node().activeSelf()) return;
  ShowTab(false);
  uiInfor->Show();
}
void UILeader::OnClickBtnRank() {
  if (boardPanel->activeSelf()) return;
  SetUiBtnTabRank();
  HideRewardBubble();
}

// What the rank is worth is the player's with the server's yes, even if the popup has been closed by then.
void UILeader::ShowReward(int eventId) {
  const MeData* found = APIManager::GetMeData(eventId);
  if (!found) return;
  // A copy, because the answer comes later and the held data may have been replaced or cleared by
  // then.
  MeData me = *found;
  const RankReward* band = FindBand(Bands(), me.total_rank);
  // A rank outside the bands wins nothing. The claim is still sent, and its answer then ends
  // without analytics or a reward screen.
  auto won = band ? band->rewards : std::vector<GameRewardItem>();
  APIManager::SetClaimRewardEvent(eventId, [=, popup = Ref<UILeader>(this)] {
    if (won.empty()) return;
    AnalyticData analytic{{"event_replay_id", std::to_string(eventId)},
                          {"score", std::to_string(me.total_score)},
                          {"rank", std::to_string(me.total_rank)},
                          {"detail", "claim end event replay"}};
    GameAnalytics::TrackEvent("ClaimFinishEventReplay", analytic);
    RewardLook look;
    // The gift flies from the popup only while that exists; otherwise the look keeps its default
    // start.
    if (popup) look.from = popup->giftMePos->WorldPosition();
    look.onClaim = [popup] {
      if (popup) popup->OnHideAnimation();
    };
    Rewards::Claim(won, analytic, {}, look);
  });
}

// --- playing

static bool IsFinished(int restId) {
  return DataManager::Get().GetHotelLevel(restId) >= RestDataManager::GetTotalLevel(restId);
}

// Where replay levels are: here, else in the last restaurant that has been finished.
static int FindReplayRestaurant() {
  int here = GamePlay::Whereabouts::currentRes;
  if (IsFinished(here)) return here;
  // Searched from the end of the list, leaving out restaurants marked as coming soon. With 1 and 2
  // finished and the player standing in an unfinished 3, the answer is 2. If none is finished it
  // falls back to 1.
  for (const MapData& row : std::views::reverse(RestDataManager::GetListMapData()))
    if (row.coming_soon != 1 && IsFinished(row.rest_id)) return row.rest_id;
  return 1;
}

void UILeader::OnClickBtnPlay() {
  // Playing starts at once only if AskForName returns false; otherwise the popup hands it a
  // callback that closes the popup.
  if (!UIUserProfile::AskForName({this, [this] { OnHideAnimation(); }})) GoAndPlay();
}

static bool isPlayedFromBoard = false;  // a level was chosen there: won, it leads back
OF_PLAYER(isPlayedFromBoard);

void UILeader::GoAndPlay() {
  // Checked before the flag is set, so a player without hearts does not leave a mark that a later
  // win would take for a level from the board.
  if (!HeartManager::CanPlay()) return Popups::Open<BuyHeartController>();
  isPlayedFromBoard = true;
  ShowPreventTouchAutoHide();
  // The level starts only in the callback, once the visit has brought the player to the restaurant
  // where the replay levels are.
  Travel::Visit(FindReplayRestaurant(), {this, [this] {
                                           OnHideAnimation();
                                           GoalRoads::Play();
                                         }});
}

// --- the way in

bool EventController::IsLookedAt() const { return Popups::IsOpen<UILeader>(); }

void EventController::Open() {
  if (!APIManager::eventData) return;
  if (!GameUtils::HasInternet()) return UIUtils::NoInternetConnection();
  Popups::Open<UILeader>(
      [](UILeader& popup) { popup.InitUI(APIManager::GetLeaderCache(APIManager::eventData->id, 0)); });
}

Action<> APIManager::CanAutoPopupReward() {
  int id = DueRewardEventId();
  // The id -1 stands for no reward due, and the empty action tells the map that there is nothing
  // to show.
  if (id == -1) return {};
  return [id] {
    Popups::Open<UILeader>(
        [id](UILeader& popup) { popup.InitUI(GetLeaderCache(id, 0), GetModelEventInfor(id), true); });
  };
}

// The first time the race presents itself; after a level that was chosen on its board it goes on there, and
// not with the next level of the restaurant.
Action<> APIManager::CanAutoPopupIntro() {
  if (HasShowFirstTimeEvent() && UnlockFeature())
    return [] {
      // Looked at again, because the action runs later than the check that chose it, and the event
      // may be gone by then.
      if (!eventData) return;
      Popups::Open<UILeader>([](UILeader& popup) {
        popup.InitUI(GetLeaderCache(eventData->id, 0));
        // Has to follow InitUI, which ends by opening the board tab and would otherwise hide the
        // rules again.
        popup.SetUiBtnTabRule();
      });
      SetKeyShowFirstTime();
      MapButton::RefreshAll();
    };
  // Both marks are used up together, but the second is only touched when the first was set. An
  // arrival without a win therefore leaves isPlayedFromBoard standing, and a win after a second
  // try still leads back to the board.
  bool isDue = std::exchange(cacheWinLevel, false) && std::exchange(isPlayedFromBoard, false);
  // Stands after the exchange on purpose of order: when the event is no longer shown or there is
  // no internet, the marks are spent all the same and do not open the board on a later arrival.
  if (!isDue || GetTimeShowEvent() < 1 || !GameUtils::HasInternet()) return {};
  return [] {
    GamePlay::GamePlayManager::ResetPreviousState();
    MapController::Instance()->RemovePopupDataWithId(AutoPopup::LevelGoal);
    if (auto* button = EventController::Instance()) button->Open();
  };
}

}  // namespace EventReplay

MAP_ARRIVAL(AutoPopup::ReplayReward, EventReplay::APIManager::CanAutoPopupReward);
MAP_ARRIVAL(AutoPopup::ReplayEvent, EventReplay::APIManager::CanAutoPopupIntro);

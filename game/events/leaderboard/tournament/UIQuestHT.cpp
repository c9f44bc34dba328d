/*
 * Shows a tournament the player has not joined yet, claims the gift for joining, and runs the map
 * button that leads to this popup or to the board. All of it works on the event in
 * APIManager::eventData and the player's data for it. ShowGiftUnlock starts the gift's bounce and
 * the server claim side by side, and the reward appears when the later of the two is done. Closing
 * the reward queues the board among the map's automatic popups. The functions registered at the
 * end offer the popup on arrival at the map.
 */
#include "game/events/leaderboard/tournament/UIQuestHT.h"

#include "engine/data/SettingsStore.h"
#include "game/core/text/I18nExtension.h"
#include "game/data/GameUtils.h"
#include "game/data/analytics/GameAnalytics.h"
#include "game/events/leaderboard/tournament/UILeaderHT.h"
#include "game/gameplay/ResourceManager.h"
#include "game/goals/GoalRoads.h"
#include "game/map/AutoPopup.h"
#include "game/map/MapController.h"
#include "game/server/settings/UIUserProfile.h"
#include "game/ui/UIUtils.h"
#include "game/ui/popups/Popups.h"
#include "game/ui/rewards/Rewards.h"
#include "game/ui/widgets/Bounce.h"

namespace EventHT {

COMPONENT(EventHT::EventInfor);
COMPONENT(EventHT::UIQuest);
COMPONENT(EventHT::EventController);

static SpritePtr IconOfEvent() {
  return GamePlay::ResourceManager::Instance().GetSpriteCommon(
      APIManager::GetIconEvent(APIManager::eventData.get()));
}

// --- what it is about

void EventInfor::Show() {
  if (APIManager::eventData) iconEventType->SetSprite(IconOfEvent());
  for (const auto& bullet : listEventInfor) bullet->Hide();
  root->SetActive(false);
  canvasGroup->SetAlpha(0);
  // The figure starts 600 units to the left of the place OnCreate remembered. Starting from home_
  // and not from the present position keeps a repeated showing from drifting.
  mainChar->SetLocalPosition({home_.x - 600, home_.y, 1});
  Tween::LocalMove(mainChar.Get(), home_, 0.5f)
      .SetEase(Ease::OutBack)
      .UseRealTime()
      .OnComplete({this, [this] {
                     root->SetActive(true);
                     // The base Show waits until the bubble has faded in completely. Until then
                     // the bullets hidden above stay hidden.
                     Tween::Fade(canvasGroup.Get(), 1, timeFadeBubble)
                         .UseRealTime()
                         .OnComplete({this, [this] { UIPiggyBankInfor::Show(); }});
                   }});
}

// --- the way to the board

void UIQuest::InitEvents() {
  BoardPopup::InitEvents();
  btnInfor->AddListener({this, &UIQuest::OnClickBtnInfor});
  CheckTimeEvent([] { return APIManager::GetTimeRemainEvent(); });
  const auto& event = APIManager::eventData;
  // Without an event the popup still has its base buttons and the timer, but no gift, goal text or
  // progress.
  if (!event) return;
  // The gift is captured now, so a tap shows what was offered when the popup opened, even if
  // eventData has been replaced since.
  btnReward->AddListener(
      {this, [this, gift = event->join_reward] { ShowRewardBubble(btnReward->node(), gift); }});
  imgQuest->SetSprite(IconOfEvent());
  I18nExtension::SetTextI18n(txtContent.Get(),
                             "Event/content_" + std::to_string(static_cast<int>(event->count_by)),
                             {{"GOAL", std::to_string(event->join_require)}});
  ShowProgress();
}

// The bar grows from where it stood when it was last looked at.
void UIQuest::ShowProgress() {
  // Needs an event: eventData is dereferenced unchecked, so InitEvents calls this only after its
  // own test.
  const EventModel& event = *APIManager::eventData;
  const MeData* me = APIManager::GetMeData(event.id);
  std::string key = APIManager::KeyScoreAnim + std::to_string(event.id);
  int score = me ? me->score : 0, shown = SettingsStore::GetInt(key);
  // At least 1, so that a requirement of 0 cannot divide by zero. With a requirement of 20, a last
  // seen score of 5 and a present one of 30, the bar runs from 0.25 to 1 while the text reads
  // 30/20.
  auto goal = static_cast<float>(std::max(1, event.join_require));
  imgProcess->SetFill(std::min(1.f, static_cast<float>(shown) / goal));
  Tween::Fill(imgProcess.Get(), std::min(1.f, static_cast<float>(score) / goal), 0.5f)
      .SetDelay(0.4f)
      .UseRealTime();
  txtProcess->SetText(std::to_string(score) + "/" + std::to_string(event.join_require));
  // Saved at once and not when the bar has finished, so closing the popup early does not replay
  // the same growth next time.
  SettingsStore::SetInt(key, score);
}

void UIQuest::OnClickBtnPlay() {
  // When this returns true, the tap goes no further and the popup is hidden by the callback alone.
  if (UIUserProfile::AskForName({this, [this] { OnHideAnimation(); }})) return;
  // Emptied before hiding, so that whatever was to follow this popup does not run in front of the
  // level.
  hideCallBack = {};
  OnHideAnimation();
  GoalRoads::Play();
}

void UIQuest::ShowGiftUnlock(bool isAsked) {
  ShowPreventTouch();
  // Set before Claim, because the server's answer reads it to decide whether the reward must wait.
  // The gift opens about 1.1 seconds from now: 0.5 of delay and three bounces of 0.2. Touches stay
  // blocked until OpenGift.
  isGiftClosed_ = true;
  Tween::Delay(this, 0.5f,
               {this,
                [this] {
                  Bounce(&btnReward->node(), {{1.08f, 0.2f}, {0.92f, 0.2f}, {1, 0.2f}})
                      .UseRealTime()
                      .OnComplete({this, &UIQuest::OpenGift});
                }})
      .UseRealTime();
  Claim(isAsked);
}

void UIQuest::OpenGift() {
  HidePreventTouch();
  isGiftClosed_ = false;
  // The stored action is emptied before it runs, so the reward is shown once even though OpenGift
  // is called again on hiding. If the answer has not come yet, nothing is stored, and the claim
  // shows the reward itself because the gift now counts as open.
  std::exchange(showReward_, {})();
}

void UIQuest::OnHideAnimation() {
  // A popup hidden in the middle of the bounce must still lift the touch block and hand over a
  // reward that is already waiting.
  OpenGift();
  BoardPopup::OnHideAnimation();
}

static void OpenBoardNext() {
  MapController* map = MapController::Instance();
  // Without a map there is no queue to join. The board is added with its own priority and the
  // queue is then sorted to put it in its place.
  if (!map) return;
  map->AddAutoPopup([] { EventController::Instance()->Open(); }, AutoPopup::HotelTournamentGift);
  map->SortPopupData();
}

// Asked for at once, whatever is still to be seen: who closes the popup has joined all the same. The gift is
// the player's with the server's yes.
void UIQuest::Claim(bool isAsked) {
  // A copy of the pointer, not a reference: the answer may come after eventData has changed, and
  // it must still grant the gift of the event that was asked for.
  const auto event = APIManager::eventData;
  if (!event) return;
  const MeData* me = APIManager::GetMeData(event->id);
  AnalyticData analytic{{"event_ht_id", std::to_string(event->id)},
                        {"score", std::to_string(me ? me->score : 0)},
                        {"detail", "claim unlock event ht"}};
  APIManager::SetClaimUnlock(
      [=, popup = Ref<UIQuest>(this)] {
        // The gift is saved before anything is shown, so it does not depend on the popup or the
        // reward screen. The popup may be gone by now, which is why each use of it is tested.
        GameUtils::SaveListGameRewardItem(event->join_reward, false, analytic, GATrackingItemType::REWARD);
        auto show = [=] {
          RewardLook look;
          if (popup) look.from = popup->btnReward->node().WorldPosition();
          look.onClaim = [popup] {
            OpenBoardNext();
            if (popup) popup->CloseWithName();
          };
          Rewards::Show(event->join_reward, look);
        };
        // While the gift is still moving, the reward is left for OpenGift. If it has opened, or
        // the popup no longer exists, the reward is shown right away.
        popup && popup->isGiftClosed_ ? void(popup->showReward_ = show) : show();
        GameAnalytics::TrackEvent("ClaimUnlockHT", analytic);
        // Open decides by the player's data and OpenBoard needs the cached board, so both are
        // fetched anew now that the player has joined.
        APIManager::GetNewMeData(event->id);
        APIManager::GetLeaderBoardEvent(event->id);
      },
      {}, isAsked);
}

// --- the button on the map

bool EventController::CanShow() {
  // The button stays away until the intro for this event has been shown. The order matters, as
  // eventData is dereferenced only after the earlier tests have held.
  return BoardButton::CanShow() && APIManager::GetCurrentMeData() &&
         APIManager::HasKeyShowIntro(APIManager::eventData->id);
}
// Only who can still join has anything to get there: the end reward comes by itself.
int EventController::SecondsAfterEnd() { return APIManager::CanJoin() ? BoardButton::SecondsAfterEnd() : 0; }
void EventController::ShowDetails() { imgType->SetSprite(IconOfEvent()); }
std::string EventController::ScoreIcon() {
  return "general/" + APIManager::GetIconEvent(APIManager::eventData.get());
}
bool EventController::IsLookedAt() const { return Popups::IsOpen<UIQuest>() || Popups::IsOpen<UILeader>(); }

void EventController::Open() {
  if (!GameUtils::HasInternet()) return UIUtils::NoInternetConnection();
  const MeData* me = APIManager::GetCurrentMeData();
  // A player who has not joined gets the quest popup. If the points suffice, the gift opens there
  // at once, marked as asked for because the button was tapped.
  if (me && me->is_unlocked == 0)
    return Popups::Open<UIQuest>([](UIQuest& popup) {
      if (APIManager::CanJoin()) popup.ShowGiftUnlock(true);
    });
  // From here on the player has joined. The board opens directly if its parts are cached;
  // otherwise the end rewards are fetched first, then the board, and OpenBoard is tried once more.
  if (!me || OpenBoard()) return;
  int id = APIManager::eventData->id;
  Action<const APIManager::Rows&> open{this, [this](const APIManager::Rows&) { OpenBoard(); }};
  APIManager::GetEventRewardConfig(id, [=] { APIManager::GetLeaderBoardEvent(id, open); });
}

bool EventController::OpenBoard() {
  if (!APIManager::eventData) return false;
  int id = APIManager::eventData->id;
  const auto* rewards = APIManager::GetRewardValue(id);
  const auto* board = APIManager::GetLeaderCache(id);
  if (rewards && board) {
    Popups::Open<UILeader>([&](UILeader& popup) { popup.InitUI(*board, *rewards); });
    return true;
  }
  // Answers "True" for a null pointer, so the log names the part that was not cached.
  auto isMissing = [](const void* part) { return part ? "False" : "True"; };
  Log::Info(std::string("Open leader fail => null reward or leader ") + isMissing(rewards) + " / " +
            isMissing(board));
  return false;
}

// --- on arrival at the map

Action<> APIManager::CanAutoPopupUnlock() {
  if (!CanJoin()) return {};
  return [] {
    // Meanwhile the player may have joined by the map's button.
    if (!CanJoin()) return PopupManager::Instance().CheckShowMapAutoPopup();
    // Not asked for: the popup came up by itself, without a tap.
    Popups::Open<UIQuest>([](UIQuest& popup) { popup.ShowGiftUnlock(false); });
  };
}

Action<> APIManager::CanAutoPopupIntro() {
  // The intro is offered once for an event, until its key is set. The id is read last, behind the
  // tests that come before it.
  if (!IsRunning() || !UnlockFeature() || !GetCurrentMeData() || HasKeyShowIntro(eventData->id)) return {};
  return [] {
    if (!eventData) return;
    Popups::Open<UIQuest>([](UIQuest& popup) { popup.OnClickBtnInfor(); });
    // The key is what CanShow waits for, so the map buttons are refreshed right after it is set
    // and the tournament's button can appear.
    SetKeyShowIntro(eventData->id);
    MapButton::RefreshAll();
  };
}

}  // namespace EventHT

MAP_ARRIVAL(AutoPopup::HotelTournamentUnlock, EventHT::APIManager::CanAutoPopupUnlock);
MAP_ARRIVAL(AutoPopup::HotelTournamentIntro, EventHT::APIManager::CanAutoPopupIntro);

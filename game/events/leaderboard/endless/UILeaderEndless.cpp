/*
 * Runs the popup with the two boards of an endless event, the player's own goals and the rewards
 * at the end, and decides when the map opens it. InitUI copies the event and fills the popup;
 * after that, SetDataRewardMe pays reached goals one by one and only then lets ShowReward claim
 * the final prizes. Play makes sure that the player's record is there, travels to the restaurant
 * and opens UILevelGoal. The last functions return an action for the map to run, or an empty one
 * when there is nothing to show.
 */
#include "game/events/leaderboard/endless/UILeaderEndless.h"

#include "engine/data/Random.h"
#include "game/core/text/I18nExtension.h"
#include "game/data/DataLoginUtils.h"
#include "game/data/GameUtils.h"
#include "game/data/analytics/GameAnalytics.h"
#include "game/data/tables/RestDataManager.h"
#include "game/events/leaderboard/boards/RankBand.h"
#include "game/events/leaderboard/endless/EndlessLevelGoal.h"
#include "game/events/leaderboard/endless/UIEndlessIntro.h"
#include "game/gameplay/ResourceManager.h"
#include "game/map/AutoPopup.h"
#include "game/map/Travel.h"
#include "game/ui/UIUtils.h"
#include "game/ui/popups/Popups.h"
#include "game/ui/rewards/Rewards.h"
#include "game/ui/top_bar/ShowsTopBar.h"

namespace EventEndless {

COMPONENT(EventEndless::UILeader);
COMPONENT(EventEndless::EventController);

void UILeader::InitEvents() {
  BoardPopup::InitEvents();
  btnInfor->AddListener({uiInfor.Get(), &UIPiggyBankInfor::Open});
  btnBestDis->AddListener({this, [this] { OnClickTab(true); }});
  btnTotalDis->AddListener({this, [this] { OnClickTab(false); }});
  btnBoxMe->AddListener({this, &UILeader::OnClickBoxMe});
  btnClaim->AddListener({this, &UILeader::OnClickBtnClaim});
  btnOke->AddListener({this, [this] { uiReward->SetActive(false); }});
}

void UILeader::InitUI(const EventData* event, bool showReward) {
  // Without an event given, the current one is used; if there is none either, the popup stays
  // unfilled.
  if (!event) event = APIManager::eventData.get();
  if (!event) return;
  // A copy, so the popup keeps showing the same event even when eventData is replaced while it is
  // open.
  event_ = *event;
  showRewardEnd_ = showReward;
  txtContent->SetTerm(APIManager::GetContentTerm(&event_));
  btnInfor->node().SetActive(!showReward);
  // Captures the id alone, so the clock needs neither the popup nor the event object.
  CheckTimeEvent([id = event_.id] { return APIManager::GetTimeRemainEvent(id); });
  ShowTab(true);
  SetDataRewardMe();
}

void UILeader::OnTimeOver() { txtContent->SetTerm("Endless/note_end"); }

// --- the boards

void UILeader::ShowTab(bool isBest) {
  // The Dis button is the one to tap: it stands on the tab that is closed. With isBest, btnBest
  // and btnTotalDis are seen.
  btnBest->node().SetActive(isBest);
  btnTotalDis->node().SetActive(isBest);
  btnBestDis->node().SetActive(!isBest);
  btnTotal->node().SetActive(!isBest);
  bestPanel->SetActive(isBest);
  totalPanel->SetActive(!isBest);
  // Each is filled when it is first seen.
  if (BandBoard& board = isBest ? *scrollLeaderBest : *scrollLeaderTotal; !board.IsInit())
    FillBoard(board, isBest ? APIManager::bestRank : APIManager::totalRank);
}

void UILeader::OnClickTab(bool isBest) {
  ShowTab(isBest);
  HideRewardBubble();
}

void UILeader::FillBoard(BandBoard& board, int rankType) {
  bool isBest = rankType == APIManager::bestRank;
  // A player without a record is shown with rank 0 and score 0.
  const MeData me = Me() ? *Me() : MeData();
  BandBoardSource source{
      .event = event_.id,
      .bands = isBest ? TableEndless::Get().reward_best : TableEndless::Get().reward_total,
      .icon = APIManager::GetIconEvent(&event_),
      .mine = {DataLoginUtils::SyncUserId(), isBest ? me.best_rank : me.total_rank,
               isBest ? me.best_score : me.total_score},
      .itemMe = isBest ? mineBest : mineTotal,
      .load = [id = event_.id, rankType](int page, auto onRows, auto onFail, auto onMaxPage) {
        // The id and the rank type were copied, so later pages are asked for without reaching back
        // into the popup.
        APIManager::GetLeaderBoardEvent(id, rankType, page, onRows, onFail, onMaxPage);
      }};
  board.InitUI(APIManager::GetLeaderCache(event_.id, rankType, 0), std::move(source));
}

// --- the player's own goals

// The next one, or the last when all are reached.
const RewardMeData* UILeader::FindGoal() const {
  const auto* goals =
      TableEndless::Get().reward_me.Find("type_" + std::to_string(static_cast<int>(event_.count_by)));
  if (!goals || goals->empty()) return nullptr;
  size_t next = Me() ? static_cast<size_t>(Me()->level_me) : 0;
  // level_me counts claimed goals, so it is also the index of the next one: with 5 goals, 2
  // claimed gives the third, and 5 claimed gives min(5, 4), the last.
  return &(*goals)[std::min(next, goals->size() - 1)];
}

void UILeader::SetDataRewardMe() {
  const RewardMeData* goal = FindGoal();
  btnBoxMe->node().SetActive(goal != nullptr);
  const MeData me = Me() ? *Me() : MeData();
  if (goal) {
    const auto& goals =
        *TableEndless::Get().reward_me.Find("type_" + std::to_string(static_cast<int>(event_.count_by)));
    // Done means that every goal was claimed, not just reached; a goal that is reached but
    // unclaimed is paid below.
    bool isDone = me.level_me >= static_cast<int>(goals.size()), isReached = me.total_score >= goal->goal;
    iconDone->SetActive(isDone);
    btnBoxMe->SetInteractable(!isDone);
    I18nExtension::SetTextI18n(txtInforBox.Get(), "Endless/txt_require_goal",
                               {{"GOAL", std::to_string(goal->goal)}});
    txtScoreMe->SetText(std::to_string(me.total_score) + (isDone ? "" : "/" + std::to_string(goal->goal)));
    // The max keeps a goal of 0 from dividing by zero, and the min stops the bar at full: 150 of
    // 200 fills 0.75, and 260 of 200 fills 1.
    float part = static_cast<float>(me.total_score) / static_cast<float>(std::max(goal->goal, 1));
    Tween::Fill(imgProcess.Get(), std::min(part, 1.f), 0.5f).UseRealTime();
    // Leaves showRewardEnd_ set, so the final rewards wait. The claim leads back into this method
    // until no reached goal is left.
    if (!isDone && isReached) return ShowRewardMe(*goal);
  }
  // Clears the flag as it is read, so a later refresh does not claim the final rewards again.
  if (std::exchange(showRewardEnd_, false)) ShowReward();
}

void UILeader::OnClickBoxMe() {
  Node& bubble = bubbleInfor->node();
  if (const RewardMeData* goal = FindGoal()) bubbleInfor->Toggle(goal->rewards, bubblePlace->WorldPosition());
  // The toggle may just have closed the bubble; it grows into view only when it is open.
  if (!bubble.activeSelf()) return;
  bubble.SetScale(0.8f);
  Tween::Scale(&bubble, 1.f, 0.2f).SetEase(Ease::OutBack).UseRealTime();
}

// Goals that were reached together are paid one after another.
void UILeader::ShowRewardMe(const RewardMeData& goal) {
  // The flag is copied because the answer may come after the popup has gone. When nobody asked for
  // the popup, the failure is marked as handled.
  auto onError = [isAsked = isAsked_] {
    if (!isAsked) Failure::NoteHandled();
  };
  // Goals are claimed by number from 1: with 2 claimed this asks for 3, the goal that FindGoal
  // finds at index 2.
  APIManager::SetClaimRewardMe(
      event_.id, Me()->level_me + 1,
      [id = event_.id, rewards = goal.rewards, popup = Ref<UILeader>(this)] {
        // Looked up afresh, since the record may have changed while the request was under way. The
        // level must rise before SetDataRewardMe runs again, or the same goal would be claimed
        // once more.
        const auto& known = APIManager::dicMeData[id];
        if (known) ++known->level_me;
        const MeData me = known ? *known : MeData();
        AnalyticData analytic{
            {"event_endless_id", std::to_string(id)},      {"score_total", std::to_string(me.total_score)},
            {"score_best", std::to_string(me.best_score)}, {"rank_best", std::to_string(me.best_rank)},
            {"rank_total", std::to_string(me.total_rank)}, {"level", std::to_string(me.level_me)},
            {"detail", "claim reward me endless"},         {"change_type", "ClaimRewardMeEndless"}};
        GameAnalytics::TrackEvent("ClaimRewardMeEndless", analytic);
        RewardLook look;
        // The reward is paid even if the popup has been closed; only the starting point of the
        // flight and the step to the next goal need it.
        if (popup) {
          look.from = popup->btnBoxMe->node().WorldPosition();
          look.onClaim = {popup.Get(), &UILeader::SetDataRewardMe};
        }
        Rewards::Claim(rewards, analytic, {}, look);
      },
      onError);
}

// --- the end

static std::vector<GameRewardItem> RewardOf(const std::vector<RankReward>& bands, int rank, int score) {
  // A score of 0 wins nothing, whatever the rank says.
  const RankReward* band = score > 0 ? FindBand(bands, rank) : nullptr;
  return band ? band->rewards : std::vector<GameRewardItem>();
}

void UILeader::ShowReward() {
  if (!Me()) return;
  // A copy, so the ranks on display and the ones tracked later in the callback are the same.
  MeData me = *Me();
  auto best = RewardOf(TableEndless::Get().reward_best, me.best_rank, me.best_score),
       total = RewardOf(TableEndless::Get().reward_total, me.total_rank, me.total_score);
  I18nExtension::SetTextI18n(txtBestRank.Get(), "Endless/txt_your_rank",
                             {{"RANK", std::to_string(me.best_rank)}});
  I18nExtension::SetTextI18n(txtTotalRank.Get(), "Endless/txt_your_rank",
                             {{"RANK", std::to_string(me.total_rank)}});
  rewardBest->SetUIData(best, false);
  rewardTotal->SetUIData(total, false);
  txtBestRewardEmpty->SetActive(best.empty());
  txtTotalRewardEmpty->SetActive(total.empty());
  // Rewards are saved only in this callback, not when they are displayed. It holds copies of the
  // lists and the record, so it can finish without the popup.
  APIManager::SetClaimRewardEvent(event_.id, [=, id = event_.id, popup = Ref<UILeader>(this)] {
    AnalyticData analytic{{"event_endless_id", std::to_string(id)},
                          {"rank_best", std::to_string(me.best_rank)},
                          {"rank_total", std::to_string(me.total_rank)},
                          {"best_score", std::to_string(me.best_score)},
                          {"total_score", std::to_string(me.total_score)}};
    GameAnalytics::TrackEvent("ShowFinishEventEndless", analytic);
    // The claim is sent even when nothing was won; it is tracked as shown, but the reward panel
    // stays closed.
    if (best.empty() && total.empty()) return;
    GameAnalytics::TrackEvent("ClaimFinishEndless", analytic);
    GameUtils::SaveListGameRewardItem(best, false, {{"change_type", "ClaimEndlessBest"}},
                                      GATrackingItemType::REWARD);
    GameUtils::SaveListGameRewardItem(total, false, {{"change_type", "ClaimEndlessTotal"}},
                                      GATrackingItemType::REWARD);
    // Stands after the saving, so a player who has closed the popup still gets the rewards and
    // misses only the panel.
    if (!popup) return;
    ShowsTopBar::On(*popup->uiReward, &TopBarManager::ShowTopBarFull, false, -2, false, false);
    popup->uiReward->SetActive(true);
  });
}

// They are the player's already: the flight only shows it.
void UILeader::OnClickBtnClaim() {
  // A second tap would start the flight and both delays again.
  btnClaim->SetInteractable(false);
  rewardBest->FlyToTopbar();
  rewardTotal->FlyToTopbar();
  // The balances are told half a second into the flight, and the panel goes a second after that.
  Tween::Delay(this, 0.5f, &Rewards::TellBalances).UseRealTime();
  Tween::Delay(this, 1.5f, {this, &UILeader::HideReward}).UseRealTime();
}

void UILeader::HideReward() { uiReward->SetActive(false); }

void UILeader::OnClickBtnClose() {
  HideReward();
  BoardPopup::OnClickBtnClose();
}

// --- playing

void UILeader::OnClickBtnPlay() {
  // The record says where the run is played.
  if (!Me())
    return APIManager::GetNewMeData(event_.id, {this, [this] {
                                                  // Goes on only if the record has really come;
                                                  // without this check a missing one would be asked
                                                  // for over and over.
                                                  if (Me()) OnClickBtnPlay();
                                                }});
  if (!GameUtils::HasInternet()) return UIUtils::NoInternetConnection();
  int restId = Me()->rest_id;
  // Covers both -1, another restaurant each time, and 0, not chosen yet. A record with 4 always
  // leads to restaurant 4.
  if (restId < 1) restId = Random::Range(1, RestDataManager::GetNewestUnlockedRestId() + 1);
  // Holds off further taps during the journey, so that a second visit is not begun; the callback
  // below lifts it again.
  ShowPreventTouchAutoHide();
  Travel::Visit(restId, {this, [this] {
                           HidePreventTouch();
                           Popups::Open<UILevelGoal>();
                         }});
}

// --- the way in

void EventController::ShowDetails() {
  iconType->SetSprite(GamePlay::ResourceManager::Instance().GetSpriteCommon(APIManager::GetIconEvent()));
}

bool EventController::IsLookedAt() const {
  return Popups::IsOpen<UILeader>() || Popups::IsOpen<UIEndlessIntro>();
}

void EventController::Open() {
  if (!APIManager::eventData) return;
  if (!GameUtils::HasInternet()) return UIUtils::NoInternetConnection();
  Popups::Open<UILeader>([](UILeader& popup) { popup.InitUI(); });
}

Action<> APIManager::CanAutoPopupReward() {
  int id = DueRewardEventId();
  if (id == -1) return {};
  return [id] {
    // The event may have gone between the check and the moment the map runs this. With null,
    // InitUI would fall back to the current event and show the wrong rewards.
    if (!GetModelEventInfor(id)) return;
    Popups::Open<UILeader>([id](UILeader& popup) {
      popup.SetComesByItself();
      popup.InitUI(GetModelEventInfor(id), true);
    });
  };
}

// The first time the challenge presents itself; after a run it shows where that has led.
Action<> APIManager::CanAutoPopupIntro() {
  if (HasShowFirstTimeEvent() && UnlockFeature())
    return [] {
      Popups::Open<UIEndlessIntro>();
      // Set when the intro is really opened, not when the action is handed out, so an action that
      // is never run does not use up the first time.
      SetKeyShowFirstTime();
      MapButton::RefreshAll();
    };
  // After a run the boards come up only while the event can still be seen and there is a
  // connection; otherwise the mark of the run is kept for a later arrival.
  if (!CheckHasCacheWinLevel() || GetTimeShowEvent() < 1 || !GameUtils::HasInternet()) return {};
  return [] {
    // Cleared as the action runs, so one run brings up the boards once.
    ResetCacheWinLevel();
    if (!eventData) return;
    Popups::Open<UILeader>([](UILeader& popup) {
      popup.SetComesByItself();
      popup.InitUI();
    });
  };
}

}  // namespace EventEndless

// Ties both checks to the arrival on the map, each under its own AutoPopup entry.
MAP_ARRIVAL(AutoPopup::EndlessReward, EventEndless::APIManager::CanAutoPopupReward);
MAP_ARRIVAL(AutoPopup::EndlessEvent, EventEndless::APIManager::CanAutoPopupIntro);

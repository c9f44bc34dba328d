/*
 * Shows the tournament's board with the player's own row in its place, and claims the end reward
 * from it. InitUI merges the player into a copy of the board, sorts it, gives the places the
 * reward of their band and only then builds the rows, which read dataLeader_ by index. ShowMine
 * and ClaimReward rely on the indexOfMe_ found on the way. On arrival at the map the popup comes
 * by itself when a reward is due.
 */
#include "game/events/leaderboard/tournament/UILeaderHT.h"

#include "game/data/DataLoginUtils.h"
#include "game/data/analytics/GameAnalytics.h"
#include "game/events/leaderboard/boards/RankBand.h"
#include "game/events/leaderboard/tournament/UIQuestHT.h"
#include "game/gameplay/ResourceManager.h"
#include "game/goals/GoalRoads.h"
#include "game/map/AutoPopup.h"
#include "game/social/UserResourceManager.h"
#include "game/ui/popups/Popups.h"
#include "game/ui/resources/AudioManager.h"
#include "game/ui/rewards/Rewards.h"

namespace EventHT {

COMPONENT(EventHT::LeaderItem);
COMPONENT(EventHT::TopLeaderAvatar);
COMPONENT(EventHT::UILeader);

// --- a row

void LeaderItem::OnCreate() {
  PersonRow::OnCreate();
  // The tap reads rewards_ at that moment, so the listener is added once and still shows what
  // InitData has put in last.
  btnReward->AddListener(
      {this,
       [this] { Present(node().GetInParents<UILeader>()).ShowRewardBubble(btnReward->node(), rewards_); }});
}

void LeaderItem::InitData(int rank, const ItemLeaderData& row, const EventModel& event) {
  ShowPlayer(row.user_id);
  ShowPlace(rank);
  ShowScore(row.score);
  imgQuest->SetSprite(
      GamePlay::ResourceManager::Instance().GetSpriteCommon(APIManager::GetIconEvent(&event)));
  rewards_ = row.reward_gift;
  // Ordered by group id from 1 on: group 1 takes league_gift_3 and group 4 league_gift_0. Any
  // other id hides the button, which also keeps the index within the array.
  static constexpr const char* kChests[] = {"league_gift_3", "league_gift_2", "league_gift_1",
                                            "league_gift_0"};
  bool hasChest = row.group_id >= 1 && row.group_id <= static_cast<int>(std::size(kChests));
  btnReward->node().SetActive(hasChest);
  if (hasChest) imgBox->SetSprite(kChests[row.group_id - 1]);
}

// --- the board

void UILeader::InitEvents() {
  BoardPopup::InitEvents();
  btnInfor->AddListener({uiInfor.Get(), &UIPiggyBankInfor::Open});
}

// The board is taken by value, because it is changed and sorted here while the cached one has to
// stay as the server sent it.
void UILeader::InitUI(APIManager::Rows board, const std::vector<RewardEventInfor>& rewardValues,
                      const EventModel* model, bool showReward) {
  if (!model) model = APIManager::eventData.get();
  if (!model) return;
  const MeData* me = APIManager::GetMeData(model->id);
  int score = me ? me->score : 0, player = DataLoginUtils::SyncUserId();
  // The player's row takes its score from the player's own data, which may differ from the
  // board's, and is added if the board lacks it. From here on the player is certain to be found.
  auto mine = std::ranges::find(board, player, &ItemLeaderData::user_id);
  if (mine != board.end())
    mine->score = score;
  else
    board.push_back({player, score});
  // Equal scores keep their order, so a player who was just added comes behind those with the same
  // score: after 50 and 40, an own 40 is third.
  std::ranges::stable_sort(board, std::greater(), &ItemLeaderData::score);

  std::vector<int> users;
  for (ItemLeaderData& row : board) {
    users.push_back(row.user_id);
    // The row has just been added to users, so its size is the place, starting from 1. A place
    // outside the bands keeps what the row brought along.
    const RewardEventInfor* band = FindBand(rewardValues, static_cast<int>(users.size()));
    if (!band) continue;
    row.group_id = band->group_rank;
    row.reward_gift = band->reward_gift;
  }
  indexOfMe_ = static_cast<int>(std::ranges::find(users, player) - users.begin());
  // Has to be done before the rows are set, as both their number and their contents come from
  // dataLeader_.
  dataLeader_ = std::move(board);
  UserResourceManager::FetchListMemberIds(users);
  // The event is copied into the callback, because rows may be filled after the model pointer has
  // lost its object.
  scrollView->SetRows<LeaderItem>("leader_item", std::vector<int>(dataLeader_.size()),
                                  [this, event = *model](LeaderItem& item, int index) {
                                    item.InitData(index + 1, dataLeader_[static_cast<size_t>(index)], event);
                                  });
  scrollView->SetMine(indexOfMe_);
  ShowMine(model->id);
  CheckTimeEvent([id = model->id] { return APIManager::GetTimeRemainEvent(id); });
  btnInfor->node().SetActive(!showReward);
  if (showReward) ClaimReward(model->id, dataLeader_[static_cast<size_t>(indexOfMe_)]);
}

// Whoever has risen since the last look sees the others pass by.
void UILeader::ShowMine(int eventId) {
  // Static, so that it outlives the popup; the key keeps tournaments and accounts apart.
  static std::map<std::pair<int, int>, int> lastSeen;
  // On the first look the present index is put in, so old and new are equal and nothing moves.
  auto [seen, isNew] = lastSeen.try_emplace({eventId, DataLoginUtils::SyncUserId()}, indexOfMe_);
  int from = std::exchange(seen->second, indexOfMe_);
  // Two rows above the player stay in view. Risen from index 9 to 4, the list starts at 7 and
  // glides up to 2; near the top it stops at 0.
  scrollView->MoveToIndex(std::max(0, from - 2));
  if (from <= indexOfMe_) return;
  scrollView->MoveToIndexIn(1.2f, std::max(0, indexOfMe_ - 2))
      .SetDelay(0.5f)
      .OnComplete({this, [] { AudioManager::Instance().PlayAudio("rank_up"); }});
}

void UILeader::OnClickBtnPlay() {
  OnHideAnimation();
  GoalRoads::Play();
}

// What the place is worth is the player's with the server's yes, even if the popup has been closed by then.
void UILeader::ClaimReward(int eventId, const ItemLeaderData& mine) {
  AnalyticData analytic{{"event_ht_id", std::to_string(eventId)},
                        {"score", std::to_string(mine.score)},
                        {"rank", std::to_string(indexOfMe_ + 1)},
                        {"detail", "claim end event ht"}};
  // The reward is copied into the callback, since mine refers to a row of dataLeader_ that goes
  // with the popup.
  APIManager::SetClaimRewardEvent(eventId, [=, won = mine.reward_gift, popup = Ref<UILeader>(this)] {
    GameAnalytics::TrackEvent("ClaimFinishHT", analytic);
    if (won.empty()) return;
    RewardLook look;
    // Both the popup and the player's row may be missing by now, and the reward then comes without
    // a start position of its own.
    Node* row = popup ? popup->scrollView->ItemRow(popup->indexOfMe_) : nullptr;
    if (row) look.from = Present(row->GetComponent<LeaderItem>()).btnReward->node().WorldPosition();
    look.onClaim = [popup] {
      if (popup) popup->OnHideAnimation();
    };
    Rewards::Claim(won, analytic, {}, look);
  });
}

Action<> APIManager::CanAutoPopupReward() {
  int id = DueRewardEventId();
  // Board and rewards must both be held already, as InitUI needs them to find the place and what
  // it wins. Until then no reward popup is offered.
  if (id == -1 || !GetRewardValue(id) || !GetLeaderCache(id)) return {};
  return [id] {
    const Rows* board = GetLeaderCache(id);
    const EventModel* event = GetModelEventInfor(id);
    const auto* rewards = GetRewardValue(id);
    if (!board || !event || !rewards) return;  // another account by now
    Popups::Open<UILeader>([&](UILeader& popup) { popup.InitUI(*board, *rewards, event, true); });
  };
}

}  // namespace EventHT

MAP_ARRIVAL(AutoPopup::HotelTournamentReward, EventHT::APIManager::CanAutoPopupReward);

/*
 * Shows the members of the player's team by points and handles the reward for a place among the
 * first three. For the present event the board loads by itself and follows later refreshes; once
 * it is told to show a reward, it stays on the ended event. The reward has two steps: NoteRewardMe
 * saves the rank, and ClaimRewardMe pays for it and clears it. Between the two, the saved rank is
 * the sole record of what is owed, so it outlasts the board and the event's scores.
 */
#include "game/social/quest/MyTeamLeaderboard.h"

#include <algorithm>

#include "game/core/EventManager.h"
#include "game/core/text/I18nExtension.h"
#include "game/data/DataCurrency.h"
#include "game/data/DataLoginUtils.h"
#include "game/data/DataManager.h"
#include "game/data/GameUtils.h"
#include "game/social/APITeamQuestManager.h"
#include "game/social/SocialManager.h"
#include "game/social/TeamQuestManager.h"
#include "game/social/UserResourceManager.h"
#include "game/ui/UIUtils.h"
#include "game/ui/rewards/Rewards.h"

namespace Social {

COMPONENT(TeamQuestMemberItem);
COMPONENT(MyTeamLeaderboard);

static constexpr const char* kIndicator = "team scores";

void TeamQuestMemberItem::Init(const MemberScoreData& data, int rank) {
  ShowPlayer(data.user_id);
  ShowPlace(rank);
  ShowScore(data.score);
  imgLeader->SetActive(data.role == TeamMemberRole::OWNER);
  imgDeputy->SetActive(data.role == TeamMemberRole::EDITOR);
  // Ranks count from 1, and a place without points brings nothing.
  bool hasReward = data.score > 0 && rank <= 3;
  rewardRow->SetActive(hasReward);
  if (!hasReward) return;
  auto won = TeamQuestManager::GetRewardsByMemberRank(rank);
  for (size_t i = 0; i < rewards.size(); ++i) {
    // The row has a fixed number of slots; those beyond the rewards won are hidden, as with two
    // rewards and three slots.
    rewards[i]->node().SetActive(i < won.size());
    if (i < won.size()) rewards[i]->SetRewardData(won[i]);
  }
}

void MyTeamLeaderboard::OnCreate() {
  EventManager::Subscribe(this, &MyTeamLeaderboard::OnRefresh);
  btnReload->AddListener({this, &MyTeamLeaderboard::OnClickButtonReload});
  errorPanel->SetActive(false);
  // SetShowingReward has to be called before this to prevent the load of the present event.
  if (!isShowingReward_) GetData();
}

void MyTeamLeaderboard::GetData() {
  // The error panel appears only while no scores are held, so a failed reload leaves the earlier
  // board visible.
  Action<> showMissing{this, [this] { errorPanel->SetActive(memberScoreData_.empty()); }};
  UIUtils::ShowLoadIndicator(5, showMissing, kIndicator);  // they may still come after that
  APITeamQuestManager::GetOurTeamScoreData(TeamQuestManager::GetCurrentEventId(),
                                           {this,
                                            [this] {
                                              UIUtils::HideLoadIndicator(kIndicator);
                                              Show(TeamQuestManager::GetCurrentEventId());
                                            }},
                                           [showMissing] {
                                             UIUtils::HideLoadIndicator(kIndicator);
                                             showMissing();
                                           });
}

void MyTeamLeaderboard::OnRefresh(OnRefreshMemberScoresEvent event) {
  // A refresh concerns the present event and would otherwise replace the ended board during its
  // reward.
  if (event.isSuccess && !isShowingReward_) Show(TeamQuestManager::GetCurrentEventId());
}

void MyTeamLeaderboard::Show(int eventId) {
  const auto* scores = APITeamQuestManager::GetDictMemberScores(eventId);
  if (!scores) return;
  errorPanel->SetActive(false);  // also when others have asked again
  // The rows read from this copy whenever they are filled, so they do not depend on the manager's
  // list staying as it is.
  memberScoreData_ = *scores;
  std::vector<int> ids;
  for (const MemberScoreData& member : memberScoreData_) ids.push_back(member.user_id);
  UserResourceManager::FetchListMemberIds(ids);
  scrollView->SetRows<TeamQuestMemberItem>(
      "team_quest_member", std::vector<int>(ids.size()), [this](TeamQuestMemberItem& row, int index) {
        // The order of the list gives the rank: index 0 is shown as rank 1.
        row.Init(memberScoreData_[static_cast<size_t>(index)], index + 1);
      });
  auto me = std::ranges::find(ids, DataLoginUtils::SyncUserId());
  indexOfMe_ = me == ids.end() ? -1 : static_cast<int>(me - ids.begin());
  scrollView->SetMine(indexOfMe_);
  scrollView->MoveToMine();
}

void MyTeamLeaderboard::OnClickButtonReload() {
  GameUtils::HasInternet() ? GetData() : SocialManager::ShowErrorNotice("no_internet");
}

// Beside the balances, so that the saved game that lives on has the one or the other.
static constexpr const char* kRank = "quest_rank";

// Saves the rank, not the rewards: the second member in the list is noted as 2. Zero means that
// nothing is owed, which is why the position is raised by one.
void MyTeamLeaderboard::NoteRewardMe(int eventId) {
  if (!TeamQuestManager::HasUserGetTop3(eventId)) return;
  const auto& scores = *APITeamQuestManager::GetDictMemberScores(eventId);
  auto me = std::ranges::find(scores, DataLoginUtils::SyncUserId(), &MemberScoreData::user_id);
  auto rank = static_cast<int>(me - scores.begin()) + 1;
  DataManager::Get().currency.SetInt(kRank, rank);
  GameAnalytics::TrackEvent("ClaimRewardMeTeamQuestEnd", {{"team_quest_event_id", std::to_string(eventId)},
                                                          {"my_score", std::to_string(me->score)},
                                                          {"my_rank", std::to_string(rank)},
                                                          {"detail", "claim member reward team quest end"}});
}

bool MyTeamLeaderboard::HasRewardMe() { return DataManager::Get().currency.GetInt(kRank) > 0; }

void MyTeamLeaderboard::ClaimRewardMe(std::optional<Vec3> from) {
  int rank = DataManager::Get().currency.GetInt(kRank);
  if (rank < 1) return;
  // The note is cleared in the callback given to the claim, not after the call, so the rank stays
  // saved until the claim itself runs it.
  Rewards::Claim(
      TeamQuestManager::GetRewardsByMemberRank(rank),
      {{"my_rank", std::to_string(rank)}, {"detail", "claim member reward team quest end"}},
      [] { DataManager::Get().currency.SetInt(kRank, 0); },
      {.from = from, .headerText1 = I18nExtension::GetTextI18n("Social/txt_member_reward_content")});
}

void MyTeamLeaderboard::ShowRewardMe(int eventId) {
  // The flag goes first, so that a refresh from now on cannot bring back the present event. The
  // claim then pays what was noted, and does nothing without a note.
  isShowingReward_ = true;
  Show(eventId);
  ClaimRewardMe(scrollView->node().WorldPosition());
}

}  // namespace Social

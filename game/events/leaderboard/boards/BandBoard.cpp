/*
 * Shows an event's board page by page, with the player's own row beside it. InitUI stores the
 * source, shows that row, and starts from the page it is given or asks for page 0. A pull at the
 * end of the list asks for the next page. Rows that arrive are added and the list is laid out
 * again; a failure offers another try if the list is still empty; the end of the board stops
 * further requests.
 */
#include "game/events/leaderboard/boards/BandBoard.h"

#include <algorithm>

#include "game/core/text/I18nExtension.h"
#include "game/events/leaderboard/boards/BoardPopup.h"
#include "game/events/leaderboard/boards/RankBand.h"
#include "game/gameplay/ResourceManager.h"
#include "game/social/UserResourceManager.h"
#include "game/ui/resources/AudioManager.h"
#include "game/ui/widgets/Bounce.h"

COMPONENT(BandBoardItem);
COMPONENT(BandHead);
COMPONENT(BandBoard);

// --- rows

void BandBoardItem::OnCreate() {
  PersonRow::OnCreate();
  if (!btnReward) return;
  // The reward is read at the click, so the bubble fits the player whom the row shows by then.
  btnReward->AddListener(
      {this, [this] {
         Present(node().GetInParents<BoardPopup>()).ShowRewardBubble(btnReward->node(), currentReward_);
       }});
}

void BandBoardItem::InitData(const BoardRow& row, const BandBoardSource& source) {
  bool isRanked = row.rank_id > 0 && row.score > 0;
  ShowPlayer(row.user_id);
  // Kept for ClimbFrom, which counts towards it; 0 stands for a player without points or rank.
  ShowPlace(rank_ = isRanked ? row.rank_id : 0);
  ShowScore(row.score);
  const RankReward* band = isRanked ? FindBand(source.bands, row.rank_id) : nullptr;
  currentReward_ = band ? band->rewards : std::vector<GameRewardItem>();
  if (btnReward) btnReward->node().SetActive(!currentReward_.empty());
  if (imgQuest && !source.icon.empty())
    imgQuest->SetSprite(GamePlay::ResourceManager::Instance().GetSpriteCommon(source.icon));
}

// Needs InitData first, which sets the rank to arrive at. From 50 to 42 it puts 50 back at once,
// writes 8 as the places gained, and then runs the number to 42.
void BandBoardItem::ClimbFrom(int rank) {
  static constexpr float kSeconds = 1.2f;
  int reached = rank_;
  ShowPlace(rank);
  if (climbed) climbed->SetActive(true);
  if (txtClimbed) txtClimbed->SetText(std::to_string(rank - reached));
  Tween::IntValue(this, rank, reached, kSeconds, [this](int64_t now) { ShowPlace(static_cast<int>(now)); })
      .SetDelay(0.5f)
      .SetEase(Ease::InOutQuad)
      .UseRealTime()
      .OnComplete({this, [this] {
                     AudioManager::Instance().PlayAudio("rank_up");
                     Bounce(&node(), {{1.06f, 0.2f}, {0.98f, 0.15f}, {1, 0.1f}}).UseRealTime();
                   }});
}

void BandHead::Init(int band) {
  const BandBoardSource& source = Present(node().GetInParents<BandBoard>()).source();
  const RankReward& places = source.bands.at(static_cast<size_t>(band));
  const auto& won = places.rewards;
  // rank_to is the first rank after the band: 1 to 2 is the single place 1, while 4 to 11 is shown
  // with FROM 4 and TO 10. A band without rewards has its own term, whatever its width.
  const char* term = won.empty()                              ? "Board/places_from"
                     : places.rank_to - places.rank_from == 1 ? "Board/place"
                                                              : "Board/places";
  I18nExtension::SetTextI18n(
      txtRankName.Get(), term,
      {{"FROM", std::to_string(places.rank_from)}, {"TO", std::to_string(places.rank_to - 1)}});
  // A head may have more cells than its band has rewards; those left over are hidden.
  for (size_t i = 0; i < rewards.size(); ++i) {
    rewards[i]->node().SetActive(i < won.size());
    if (i < won.size()) rewards[i]->SetRewardData(won[i]);
  }
}

// --- the board

void BandBoard::OnCreate() {
  BoardList::OnCreate();
  onPulled.Add({this, &BandBoard::LoadNextPageLeader});
}

void BandBoard::InitUI(const BandBoardSource::Rows* firstPage, BandBoardSource source) {
  // Has to come first: the heads, the rows and ShowMine all read from it.
  source_ = std::move(source);
  if (!source_.bands.empty()) SetHeads("rank_head", &BandHead::Init);
  ShowMine();
  dataLeader_.clear();
  // -1 means that not even page 0 is here, so the load below asks for page 0. With a first page
  // given, the first pull asks for page 1.
  currentPage_ = firstPage ? 0 : -1;
  hasAllPages_ = false;
  Append(firstPage ? *firstPage : BandBoardSource::Rows());
  if (!firstPage) LoadNextPageLeader();
}

// Whoever has risen since the last look sees it happen.
void BandBoard::ShowMine() {
  // Outlives the board, so a rank is remembered after the popup has closed. The node's name is
  // part of the key, which keeps boards of different names apart within one event.
  static std::map<std::tuple<int, int, std::string>, int> lastSeen;
  int rank = source_.mine.score > 0 ? source_.mine.rank_id : 0;
  int& before = lastSeen[{source_.event, source_.mine.user_id, node().name}];
  source_.itemMe->InitData(source_.mine, source_);
  // On the first look the entry is 0 and no rank is below that, so nothing moves. Seen at 50 and
  // now at 42, the row climbs; a fall from 42 to 50 is shown without counting.
  if (rank > 0 && rank < before) source_.itemMe->ClimbFrom(before);
  before = rank;
}

void BandBoard::Append(const BandBoardSource::Rows& page) {
  // Somebody who was overtaken meanwhile comes again on the next page.
  for (const BoardRow& row : page)
    if (std::ranges::count(dataLeader_, row.user_id, &BoardRow::user_id) == 0) dataLeader_.push_back(row);
  std::vector<int> bands, users{source_.mine.user_id};
  for (const BoardRow& row : dataLeader_) {
    // Ranks without a reward stay with those above them.
    int band = FindBandIndex(source_.bands, row.rank_id), last = bands.empty() ? 0 : bands.back();
    // Keeps the band numbers from falling along the list: 0, 1, 0 becomes 0, 1, 1.
    bands.push_back(std::max(band, last));
    users.push_back(row.user_id);
  }
  // The index counts through all loaded players, not just the new page, since bands has one entry
  // for each of them.
  SetRows<BandBoardItem>("leader_item", bands, [this](BandBoardItem& item, int index) {
    item.InitData(dataLeader_[static_cast<size_t>(index)], source_);
  });
  UserResourceManager::FetchListMemberIds(users);
}

void BandBoard::LoadNextPageLeader() {
  if (hasAllPages_) return;
  Ref<BoardPopup> popup = node().GetInParents<BoardPopup>();
  popup->ShowPreventTouchAutoHide();
  auto unblock = [popup] {
    if (popup) popup->HidePreventTouch();
  };
  // Copied into the answers, so that each is judged by the page it was asked for, even if
  // currentPage_ has moved on.
  int next = currentPage_ + 1;
  source_.load(next,
               {this,
                [=, this](const BandBoardSource::Rows& page) {
                  unblock();
                  // Whoever pulled again while it was on its way has asked for it twice.
                  if (next <= currentPage_) return;
                  currentPage_ = next;
                  fetchPanel->Hide();
                  Append(page);
                }},
               {this,
                [=, this] {
                  unblock();
                  // currentPage_ has not changed, so another try asks for the same page. With rows
                  // already listed no panel is needed: the next pull does that.
                  if (dataLeader_.empty()) fetchPanel->Show({this, &BandBoard::LoadNextPageLeader});
                }},
               {this, [=, this] {
                  unblock();
                  hasAllPages_ = true;
                  fetchPanel->Hide();
                  // The end of the board with nothing listed means that it has no players to show.
                  nobody->SetActive(dataLeader_.empty());
                }});
}

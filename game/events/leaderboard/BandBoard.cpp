/*
 * Shows an event's board as rows grouped under heads, one head for each band of ranks. InitUI
 * stores the source, which heads and rows read, then shows the player's own row and the first
 * page. A pull at the end of the list asks the source for one more page, and Append lays out the
 * whole list again with it.
 */
#include "game/events/leaderboard/BandBoard.h"

#include <algorithm>

#include "game/core/text/I18nExtension.h"
#include "game/events/leaderboard/BoardPopup.h"
#include "game/events/leaderboard/RankBand.h"
#include "game/gameplay/ResourceManager.h"
#include "game/social/UserResourceManager.h"

COMPONENT(BandBoardItem);
COMPONENT(BandHead);
COMPONENT(BandBoard);

// --- rows

void BandBoardItem::OnCreate() {
  PersonRow::OnCreate();
  if (!btnReward) return;
  // The reward is read at the click, so the bubble shows what the latest InitData left in the row.
  btnReward->AddListener({this, [this] {
                            Present(node().GetInParents<BoardPopup>())
                                .ShowRewardBubble(btnReward->node().WorldPosition() + Vec3{0, 0.8f, 0},
                                                  currentReward);
                          }});
}

void BandBoardItem::InitData(const BoardRow& row, const BandBoardSource& source) {
  // A rank without points does not count: the place is given as 0, no band is looked up, and the
  // gift button is hidden.
  bool isRanked = row.rank_id > 0 && row.score > 0;
  ShowPlayer(row.user_id);
  ShowPlace(isRanked ? row.rank_id : 0);
  ShowScore(row.score);
  const RankReward* band = isRanked ? FindBand(source.bands, row.rank_id) : nullptr;
  currentReward = band ? band->rewards : std::vector<GameRewardItem>();
  if (btnReward) btnReward->node().SetActive(!currentReward.empty());
  if (imgQuest && !source.icon.empty())
    imgQuest->SetSprite(GamePlay::ResourceManager::Instance().GetSpriteCommon(source.icon));
}

void BandHead::Init(int band) {
  const BandBoardSource& source = Present(node().GetInParents<BandBoard>()).source();
  // Bands count from 0 and the texts from 1: band 0 reads "ReplayEvent/txt_rank_1" if that is the
  // source's title.
  I18nExtension::SetTextI18n(txtRankName.Get(), source.titles + std::to_string(band + 1));
  rewardArrow->SetUIData(source.bands.at(static_cast<size_t>(band)).rewards, false);
}

// --- the board

void BandBoard::OnCreate() {
  BoardList::OnCreate();
  onPulled.Add({this, &BandBoard::LoadNextPageLeader});
}

void BandBoard::InitUI(const BandBoardSource::Rows* firstPage, BandBoardSource source) {
  // Has to come first, since the heads and rows made below take their rewards from it.
  source_ = std::move(source);
  if (!source_.bands.empty()) SetHeads("rank_head", &BandHead::Init);
  itemMe->InitData(source_.mine, source_);
  Append(firstPage ? *firstPage : BandBoardSource::Rows());
}

void BandBoard::Append(const BandBoardSource::Rows& page) {
  // Somebody who was overtaken meanwhile comes again on the next page.
  for (const BoardRow& row : page)
    if (std::ranges::count(dataLeader, row.user_id, &BoardRow::user_id) == 0) dataLeader.push_back(row);
  // The player's own id goes along, because that row is shown even if no loaded page contains it.
  std::vector<int> bands, users{source_.mine.user_id};
  for (const BoardRow& row : dataLeader) {
    // Ranks without a reward stay with those above them.
    int band = FindBandIndex(source_.bands, row.rank_id), last = bands.empty() ? 0 : bands.back();
    // Band numbers may not fall on the way down the list: 0, 1, 0 becomes 0, 1, 1.
    bands.push_back(std::max(band, last));
    users.push_back(row.user_id);
  }
  SetRows<BandBoardItem>("leader_item", bands, [this](BandBoardItem& item, int index) {
    item.InitData(dataLeader[static_cast<size_t>(index)], source_);
  });
  UserResourceManager::FetchListMemberIds(users);
}

void BandBoard::LoadNextPageLeader() {
  // maxPage stays at -1 until the end is found. If page 3 turns out to be past the end,
  // currentPage is 2 and maxPage becomes 3, and further pulls stop here.
  if (currentPage <= maxPage) return;
  Ref<BoardPopup> popup = node().GetInParents<BoardPopup>();
  popup->ShowPreventTouchAutoHide();
  auto unblock = [popup] {
    if (popup) popup->HidePreventTouch();
  };
  // A failure only lifts the block on touches; currentPage stays, so the next pull asks for the
  // same page.
  source_.load(currentPage + 1,
               {this,
                [=, this](const BandBoardSource::Rows& page) {
                  unblock();
                  ++currentPage;
                  Append(page);
                }},
               unblock, {this, [=, this] {
                           unblock();
                           maxPage = currentPage + 1;
                         }});
}

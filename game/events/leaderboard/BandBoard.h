#pragma once

#include <functional>
#include <string>
#include <vector>

#include "engine/canvas/Image.h"
#include "game/data/tables/TableLeaderboardEvents.h"
#include "game/events/leaderboard/BoardRow.h"
#include "game/social/PersonRow.h"
#include "game/ui/BoardList.h"
#include "game/ui/GameRewardArrow.h"

struct BandBoardSource;

// A player on the board of an event, and the gift that waits for that rank.
class BandBoardItem : public PersonRow {
 public:
  OptionalRef<Button> btnReward;
  OptionalRef<Image> imgQuest;  // what the points are

  void OnCreate() override;
  void InitData(const BoardRow& row, const BandBoardSource& source);

  FIELDS(BandBoardItem, btnReward, imgQuest)

 private:
  std::vector<GameRewardItem> currentReward;
};

// The head above the players who win the same.
class BandHead : public Component {
 public:
  Ref<Text> txtRankName;
  Ref<GameRewardArrow> rewardArrow;

  void Init(int band);

  FIELDS(BandHead, txtRankName, rewardArrow)
};

// What a board shows, and from where.
struct BandBoardSource {
  using Rows = std::vector<BoardRow>;

  std::vector<RankReward> bands;
  std::string titles;  // of the heads, without their number: "ReplayEvent/txt_rank_"
  std::string icon;    // of the points, among the gameplay's pictures; "" for the row's own
  BoardRow mine;
  std::function<void(int page, Action<const Rows&> onRows, Action<> onFail, Action<> onMaxPage)> load;
};

// The board of an event in which rewards go by bands of ranks. It begins with the first page, and grows by
// one each time it is pulled to its end. Stands in a BoardPopup, with the rows "leader_item" and "rank_head";
// the player's own row is outside, since it may be thousands of ranks away.
//
//   board->InitUI(APIManager::GetLeaderCache(id, 0), {.bands = table.config, .titles =
//   "ReplayEvent/txt_rank_", ...});
class BandBoard : public BoardList {
 public:
  Ref<BandBoardItem> itemMe;

  void OnCreate() override;
  void InitUI(const BandBoardSource::Rows* firstPage, BandBoardSource source);
  const BandBoardSource& source() const { return source_; }

  FIELDS(BandBoard, itemMe)

 private:
  void Append(const BandBoardSource::Rows& page);
  void LoadNextPageLeader();

  BandBoardSource source_;
  BandBoardSource::Rows dataLeader;
  int currentPage = 0, maxPage = -1;
};

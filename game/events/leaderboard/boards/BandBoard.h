#pragma once

#include <functional>
#include <string>
#include <vector>

#include "engine/canvas/Image.h"
#include "game/data/tables/TableLeaderboardEvents.h"
#include "game/events/leaderboard/boards/BoardRow.h"
#include "game/social/PersonRow.h"
#include "game/ui/rewards/RewardBubble.h"
#include "game/ui/widgets/BoardList.h"
#include "game/ui/widgets/FetchPanel.h"

struct BandBoardSource;

// A player on the board of an event, and the gift that waits for that rank.
class BandBoardItem : public PersonRow {
 public:
  OptionalRef<Button> btnReward;
  OptionalRef<Image> imgQuest;  // what the points are
  OptionalRef<Node> climbed;    // shown to whoever has risen, with the number of places
  OptionalRef<Text> txtClimbed;

  void OnCreate() override;
  void InitData(const BoardRow& row, const BandBoardSource& source);

  // Counts up from an earlier rank.
  void ClimbFrom(int rank);

  FIELDS(BandBoardItem, btnReward, imgQuest, climbed, txtClimbed)

 private:
  std::vector<GameRewardItem> currentReward_;
  int rank_ = 0;
};

// The head above the players who win the same.
class BandHead : public Component {
 public:
  Ref<Text> txtRankName;
  std::vector<Ref<RewardBubbleItem>> rewards;  // a cell for each kind

  void Init(int band);

  FIELDS(BandHead, txtRankName, rewards)
};

// What a board shows, and from where.
struct BandBoardSource {
  using Rows = std::vector<BoardRow>;

  int event = 0;
  std::vector<RankReward> bands;
  std::string icon;  // of the points, among the gameplay's pictures; "" for the row's own
  BoardRow mine;
  Ref<BandBoardItem> itemMe;  // the player's own row
  std::function<void(int page, Action<const Rows&> onRows, Action<> onFail, Action<> onMaxPage)> load;
};

// The board of an event in which rewards go by bands of ranks. It begins with the first page, asks for it if
// need be, and grows by one each time it is pulled to its end. Stands in a BoardPopup, with the rows
// "leader_item" and "rank_head"; the player's own row is outside, since it may be thousands of ranks away.
//
//   board->InitUI(APIManager::GetLeaderCache(id, 0), {.bands = table.config, ...});
class BandBoard : public BoardList {
 public:
  Ref<Node> nobody;  // said while no player has points
  Ref<FetchPanel> fetchPanel;

  void OnCreate() override;
  void InitUI(const BandBoardSource::Rows* firstPage, BandBoardSource source);
  const BandBoardSource& source() const { return source_; }

  FIELDS(BandBoard, nobody, fetchPanel)

 private:
  void Append(const BandBoardSource::Rows& page);
  void LoadNextPageLeader();
  void ShowMine();

  BandBoardSource source_;
  BandBoardSource::Rows dataLeader_;
  int currentPage_ = -1;
  bool hasAllPages_ = false;
};

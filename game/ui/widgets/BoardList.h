#pragma once

#include <functional>
#include <string>
#include <vector>

#include "engine/canvas/ListView.h"

// A board: rows in groups, each below a head. The head of the group in sight stays at the top, the player's
// own row stays at the edge that it has left, and the next page is asked for when the board is pulled to its
// end.
//
//   <BoardList name="board" margin="40 40 40 100" spacing="10">
//     <Node name="content">
//       <RankHead name="rank_head" ... />
//       <LeaderItem name="leader_item" ... />
//     </Node>
//   </BoardList>
//
//   board->SetHeads("rank_head", &RankHead::Init);             // void Init(int group)
//   board->SetRows<LeaderItem>("leader_item", groups, [=](LeaderItem& item, int index) {
//     item.Init(scores[index], index + 1);
//   });                                                        // again with each page
//   board->SetMine(indexOfMe);
//   board->onPulled.Add({this, &UILeader::LoadNextPage});
class BoardList : public ListView {
 public:
  Listeners<> onPulled;  // the finger, or the wheel, has left it near the end

  template <class Head>
  void SetHeads(const std::string& templateName, void (Head::*show)(int group)) {
    head_ = {templateName,
             [show](Node& row, int group) { (Present(row.GetComponent<Head>()).*show)(group); }};
  }

  // A row for each of the groups' numbers. A group begins with the first row that has its number; one that
  // has a lower number than the row before stays with that. The list keeps its place when it is given more.
  template <class Row>
  void SetRows(const std::string& templateName, const std::vector<int>& groups,
               std::function<void(Row& row, int index)> show) {
    item_ = {templateName, [show = std::move(show)](Node& row, int index) {
               show(Present(row.GetComponent<Row>()), index);
             }};
    Place(groups);
  }

  void SetMine(int item);  // -1: the player is not on the board
  void MoveToMine();       // second from the top, so that it is seen who is ahead
  // The row of an item; none while it is out of sight.
  Node* ItemRow(int item) const;
  // How many items each group has, in order.
  std::vector<int> GroupSizes() const;

  void OnCreate() override;
  void Arrange() override;

 protected:
  void OnScrolled() override;

 private:
  struct Entry {
    int group, item;  // the item is -1 for a head
  };
  struct Kind {
    std::string templateName;
    std::function<void(Node& row, int number)> show;
  };

  void Place(const std::vector<int>& groups);
  Node* MakeRow(int index);
  int EntryOf(int item) const;
  void OnLetGo();
  // The copies that stay in sight.
  void KeepInSight();
  void KeepHead();
  void KeepMine();
  Node& Copy(Ref<Node>& copy, const std::string& templateName);

  Kind head_, item_;
  std::vector<Entry> entries_;
  int mine_ = -1, shownHead_ = -1;
  Ref<Node> stickyHead_, stickyMine_;
  bool isMineStale_ = true;
};

#pragma once

#include <functional>
#include <map>
#include <string>
#include <vector>

#include "engine/canvas/ScrollRect.h"

// A long list that keeps nodes only for the rows in sight. Its row templates are the children of "content",
// found by their names; they are hidden and copied as rows are needed. Runs downwards, or to the right if
// `horizontal` is set. A row is named after its template and index, "task_item(3)"; scripts may leave the
// index out.
//
//   <ListView name="scrollView" size="900 600" spacing="12">
//     <Node name="content">
//       <TaskItem name="task_item" ... />
//     </Node>
//   </ListView>
//
//   scrollView->Fill("task_item", tasks, &TaskItem::SetData);
//
// Rows of several kinds are made one by one:
//
//   scrollView->Init(tasks.size(), this, &UITasks::OnGetItemByIndex);
//
//   Node* UITasks::OnGetItemByIndex(int index) {
//     if (index < 0 || index >= tasks.size()) return nullptr;
//     auto* item = scrollView->NewRow<TaskItem>(tasks[index].isDone ? "done_item" : "task_item");
//     item->SetData(tasks[index]);
//     return &item->node();
//   }
class ListView : public ScrollRect {
 public:
  using RowMaker = std::function<Node*(int index)>;

  float spacing = 0, padStart = 0, padEnd = 0;
  bool snap = false;  // comes to rest with a row in the middle of the view

  // Makes the rows in sight during the call. A maker that returns none leaves its row out.
  void Init(int count, const Object* owner, RowMaker makeRow);
  template <class T>
  void Init(int count, T* owner, Node* (T::*method)(int)) {
    Init(count, owner, [owner, method](int index) { return (owner->*method)(index); });
  }
  // A row for each item, which the list keeps. Filled anew, it stays where it is.
  template <class Item, class Row, class Shown>
  void Fill(const std::string& templateName, std::vector<Item> items, void (Row::*show)(Shown)) {
    auto count = static_cast<int>(items.size());
    RowMaker makeRow = [=, this, items = std::move(items)](int index) -> Node* {
      Row* row = NewRow<Row>(templateName);
      if (!row) return nullptr;
      (row->*show)(items[static_cast<size_t>(index)]);
      return &row->node();
    };
    if (!IsInit()) return Init(count, this, std::move(makeRow));
    makeRow_ = std::move(makeRow);
    SetItemCount(count, false);
  }
  bool IsInit() const { return static_cast<bool>(makeRow_); }
  int ItemCount() const { return static_cast<int>(rows_.size()); }
  void SetItemCount(int count, bool resetPosition = true);

  // For the maker: a row of the named template, new or used before. Its size may be changed before it is
  // returned.
  Node* NewRow(const std::string& templateName);
  template <class T>
  T* NewRow(const std::string& templateName) {
    Node* row = NewRow(templateName);
    return row ? row->GetComponent<T>() : nullptr;
  }

  void RefreshAllShown();  // asks for every row in sight anew; the list stays where it is
  void Refresh(int index);

  // Brings a row to the start of the view, moved on by the offset. Below 0 is the start, the count and above
  // the end.
  void MoveToIndex(int index, float offset = 0);
  Tween MoveToIndexIn(float seconds, int index, float offset = 0);  // on real time

  Node* ShownRow(int index) const;       // none while it is out of sight
  std::vector<Node*> ShownRows() const;  // from the first to the last in sight
  int IndexOf(const Node& row) const;    // of a row in sight, or -1
  float RowPlace(int index) const;  // where it begins, counted from the start of the view; may be negative
  bool IsAtStart() const { return Along(Offset()) < 1; }
  bool IsAtEnd() const { return Along(Offset()) > Along(MaxOffset()) - 1; }

  // With `snap`: the row in the middle, and a smooth way to another.
  int SnapIndex() const;
  void SnapTo(int index);
  Listeners<int> onSnap;  // has come to rest with this row in the middle

  void Arrange() override;

  FIELDS(ListView, spacing, padStart, padEnd, snap)

 protected:
  void Prepare() override;
  void OnScrolled() override { Show(); }
  bool OnReleased() override;

 private:
  struct Row {
    float length = 0;  // as measured, or as expected until then
    bool measured = false, absent = false, stale = false;
    Ref<Node> node;
    std::string kind;  // the node's template
  };

  void Show();
  void ShowOnce();
  void Make(int index);
  void DropRow(Row& row);
  void PlaceRows();
  void HideSpares();
  void ExpectLengths();
  float StartOf(int index) const;
  float StartPad() const;
  float EndPad() const;
  float Along(Vec2 v) const { return horizontal ? v.x : v.y; }
  Vec2 OnAxis(float v) const { return horizontal ? Vec2{v, Offset().y} : Vec2{Offset().x, v}; }

  std::vector<Row> rows_;
  std::map<std::string, Ref<Node>> templates_;
  std::map<std::string, std::vector<Ref<Node>>> spares_;
  RowMaker makeRow_;
  ObjectId owner_;
  int making_ = -1;
  float shownLength_ = 0;  // of the view, when the rows were last chosen
  bool showing_ = false, again_ = false;
};

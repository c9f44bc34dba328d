#pragma once

#include <functional>
#include <map>
#include <string>
#include <vector>

#include "engine/canvas/ScrollRect.h"

// A long list that keeps nodes only for the rows in sight. Its row templates are the children of "content", found by
// their names; they are hidden and copied as rows are needed. Runs downwards, or to the right if `horizontal` is set.
//
//   <ListView name="scrollView" size="900 600" spacing="12">
//     <Node name="content">
//       <TaskItem name="task_item" ... />
//     </Node>
//   </ListView>
//
//   scrollView->Init(tasks.size(), this, &UITasks::OnGetItemByIndex);
//
//   Node* UITasks::OnGetItemByIndex(int index) {
//     if (index < 0 || index >= tasks.size()) return nullptr;
//     auto* item = scrollView->NewRow<TaskItem>("task_item");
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
  bool IsInit() const { return static_cast<bool>(makeRow_); }
  int ItemCount() const { return static_cast<int>(rows_.size()); }
  void SetItemCount(int count, bool resetPosition = true);

  // For the maker: a row of the named template, fresh or used before; its size may be changed before it is returned.
  Node* NewRow(const std::string& templateName);
  template <class T>
  T* NewRow(const std::string& templateName) {
    Node* row = NewRow(templateName);
    return row ? row->GetComponent<T>() : nullptr;
  }

  void RefreshAllShown();  // asks for every row in sight anew; the list stays where it is
  void Refresh(int index);
  void RowSizeChanged(int index);  // after a row has changed its size by itself

  // Brings a row to the top, moved down by the offset. Below 0 is the start, the count and above is the end.
  void MoveToIndex(int index, float offset = 0);
  Tween MoveToIndexIn(float seconds, int index, float offset = 0);

  Node* ShownRow(int index) const;          // none while it is out of sight
  std::vector<Node*> ShownRows() const;     // from the first to the last in sight
  int IndexOf(const Node& row) const;       // of a row in sight, or -1
  // Where a row begins, counted from the view's start; negative when it has left over it.
  float RowPlace(int index) const;
  bool IsAtStart() const;
  bool IsAtEnd() const;

  // With `snap`: the row in the middle, and a smooth way to another.
  int SnapIndex() const;
  void SnapTo(int index);
  Listeners<int> onSnap;  // came to rest with this row in the middle

  void OnCreate() override;

  FIELDS(ListView, spacing, padStart, padEnd, snap)

 protected:
  void OnScrolled() override;
  void OnReleased() override;

 private:
  struct Row {
    float length = 0;  // as measured, or as expected until then
    bool measured = false, absent = false;
    Ref<Node> node;
    std::string kind;
  };

  void Show();
  void Make(int index);
  void Drop(Row& row);
  void PlaceRows();
  float StartOf(int index) const;
  float LengthOf(const Node& row) const;
  float Along(Vec2 v) const { return horizontal ? v.x : v.y; }

  std::vector<Row> rows_;
  std::map<std::string, Ref<Node>> templates_;
  std::map<std::string, std::vector<Ref<Node>>> spare_;
  RowMaker makeRow_;
  Ref<Object> owner_;
  std::string madeKind_;
  int making_ = -1;
  float expected_ = 100;
  bool showing_ = false;
};

/*
 * Flattens groups and items into one list of entries, which the ListView beneath turns into rows
 * through MakeRow. After each placing, arranging or scrolling, KeepInSight works out anew whether
 * copies of a head and of the player's row must lie over the list. The copies are made once and
 * filled again only when their content may have changed. SetHeads must come before SetRows, since
 * Place looks at the head's template to decide on head entries.
 */
#include "game/ui/widgets/BoardList.h"

#include <algorithm>

#include "engine/object/World.h"

COMPONENT(BoardList);

void BoardList::OnCreate() {
  ListView::OnCreate();
  onEndDrag.Add({this, &BoardList::OnLetGo});
}

// Position 0 is the end of the list. This fires each time the board is let go there, so a listener
// must cope with repeated requests; an empty board asks for nothing.
void BoardList::OnLetGo() {
  constexpr float kNearEnd = 0.1f;
  if (ItemCount() && VerticalPosition() <= kNearEnd) onPulled();
}

// Groups {0, 0, 1, 0, 0} give head 0, items 0 and 1, head 1, then items 2 to 4, as the later zeros
// are not above 1. Numbers start from 0, because the first must exceed -1 to get a head.
void BoardList::Place(const std::vector<int>& groups) {
  entries_.clear();
  int group = -1;
  for (int item = 0; item < static_cast<int>(groups.size()); ++item) {
    int own = groups[static_cast<size_t>(item)];
    if (!head_.templateName.empty() && own > group) entries_.push_back({group = own, -1});
    entries_.push_back({group, item});
  }
  // Both copies may show old data now, so they are to be filled again when next needed.
  shownHead_ = -1;
  isMineStale_ = true;
  auto count = static_cast<int>(entries_.size());
  if (IsInit())
    SetItemCount(count, false);
  else
    Init(count, this, &BoardList::MakeRow);
  KeepInSight();
}

Node* BoardList::MakeRow(int index) {
  auto [group, item] = entries_[static_cast<size_t>(index)];
  const Kind& kind = item < 0 ? head_ : item_;
  Node* row = NewRow(kind.templateName);
  kind.show(*row, item < 0 ? group : item);
  return row;
}

// The test for a negative item matters: heads carry -1, so the search would find the first head
// for a player who is not on the board.
int BoardList::EntryOf(int item) const {
  auto found = std::ranges::find(entries_, item, &Entry::item);
  return item < 0 || found == entries_.end() ? -1 : static_cast<int>(found - entries_.begin());
}

Node* BoardList::ItemRow(int item) const { return ShownRow(EntryOf(item)); }

// The groups {0, 0, 1, 0, 0} give {2, 3}. Without heads nothing opens a group, and the result is
// empty.
std::vector<int> BoardList::GroupSizes() const {
  std::vector<int> sizes;
  for (const Entry& entry : entries_)
    if (entry.item < 0)
      sizes.push_back(0);
    else if (!sizes.empty())
      ++sizes.back();
  return sizes;
}

void BoardList::SetMine(int item) {
  mine_ = item;
  isMineStale_ = true;
  KeepInSight();
}

void BoardList::MoveToMine() {
  int entry = EntryOf(mine_);
  if (entry < 0) return;
  // The row ahead would lie under the head that stays at the top.
  bool isUnderHead =
      entry > 0 && entries_[static_cast<size_t>(entry - 1)].item >= 0 && !head_.templateName.empty();
  float head = isUnderHead ? Present(content->Find(head_.templateName)).Size().y + spacing : 0;
  MoveToIndex(entry - 1, head);
}

// --- what stays in sight

// A row's picture ends so much inside its edges, and the rows beneath would show there.
static constexpr float kInset = 5;

void BoardList::Arrange() {
  ListView::Arrange();
  KeepInSight();
}

void BoardList::OnScrolled() {
  ListView::OnScrolled();
  KeepInSight();
}

// The head goes first, because KeepMine starts below it.
void BoardList::KeepInSight() {
  KeepHead();
  KeepMine();
}

// Lies above the rows, in the place that they have from left to right.
Node& BoardList::Copy(Ref<Node>& copy, const std::string& templateName) {
  if (copy) return *copy;
  Node& model = Present(content->Find(templateName));
  // A child of the view and not of the content, so it does not scroll along.
  copy = World::Instantiate(model, &View());
  copy->name = "sticky_" + templateName;
  copy->SetAnchors({model.anchorMin().x, 1}, {model.anchorMax().x, 1});
  copy->SetPivot({model.pivot().x, 1});
  copy->SetSize(model.Size());
  return *copy;
}

// fromTop counts downwards while y points up, hence the minus. The position is written only if it
// differs.
static void PutAt(Node& node, float fromTop) {
  node.SetActive(true);
  Vec3 place = node.AnchoredPosition();
  place.y = -fromTop;
  if (!(place == node.AnchoredPosition())) node.SetAnchoredPosition(place);
}

void BoardList::KeepHead() {
  int head = -1, next = -1;
  for (int i = 0; i < static_cast<int>(entries_.size()); ++i) {
    if (entries_[static_cast<size_t>(i)].item >= 0) continue;
    // Ends with head as the last one above the top edge and next as the first at or below it. If
    // there is none below, next equals head and nothing pushes.
    next = i;
    if (RowPlace(i) >= 0) break;
    head = i;
  }
  if (head < 0 || IsAtStart()) {
    if (stickyHead_) stickyHead_->SetActive(false);
    return;
  }
  Node& copy = Copy(stickyHead_, head_.templateName);
  if (int group = entries_[static_cast<size_t>(head)].group; group != shownHead_) {
    copy.SetActive(true);
    head_.show(copy, group);
    shownHead_ = group;
  }
  // Leaves with the last row of its group.
  float push = next > head ? std::min(0.f, RowPlace(next) - spacing - copy.Size().y) : 0;
  PutAt(copy, push - kInset);
}

void BoardList::KeepMine() {
  int entry = EntryOf(mine_);
  float top = stickyHead_ && stickyHead_->activeSelf() ? stickyHead_->Size().y + spacing : 0;
  float place = entry < 0 ? 0 : RowPlace(entry), height = 0;
  if (entry >= 0) height = Present(content->Find(item_.templateName)).Size().y;
  // The lowest place at which the row still fits whole. In a view of 800 with rows of 80, a row at
  // 900 gets its copy at 720 + 5.
  float bottom = ViewSize().y - height;
  // One unit of slack on either side keeps the copy from appearing over small differences. If the
  // view has no room between top and bottom, there is no copy.
  bool isInSight = entry < 0 || (place >= top - 1 && place <= bottom + 1) || bottom <= top;
  if (isInSight) {
    if (stickyMine_) stickyMine_->SetActive(false);
    return;
  }
  Node& copy = Copy(stickyMine_, item_.templateName);
  copy.SetActive(true);
  if (std::exchange(isMineStale_, false)) item_.show(copy, mine_);
  PutAt(copy, place < top ? top : bottom + kInset);
}

/*
 * Shows a long list with few nodes: rows in sight hold a node, the rest only a length. Init,
 * SetItemCount, the refreshes, scrolling and a changed view size lead to Show, which repeats
 * ShowOnce for a few rounds while something asks again. ShowOnce estimates unknown lengths, frees
 * the nodes of rows that have left, has Make fill those that need it and then places them. The
 * maker gets its node from NewRow, which prefers a spare to a new copy of a template. Places are
 * summed from the lengths in rows_, so one change moves everything behind it.
 */
#include "engine/canvas/ListView.h"

#include <algorithm>

#include "engine/object/World.h"

COMPONENT(ListView);

void ListView::Prepare() {
  // A filled templates_ marks the work as done; a second pass would take the row copies in content
  // for templates.
  if (!templates_.empty() || !content) return;
  if (horizontal) vertical = false;
  ScrollRect::Prepare();
  for (Node* child : content->children()) {
    child->SetActive(false);
    templates_[child->name] = child;
  }
}

void ListView::Init(int count, const Object* owner, RowMaker makeRow) {
  // Has to come first: SetItemCount makes rows within this call, and NewRow then looks up the
  // templates.
  Prepare();
  makeRow_ = std::move(makeRow);
  owner_ = IdOf(owner);
  SetItemCount(count);
}

void ListView::SetItemCount(int count, bool resetPosition) {
  count = std::max(count, 0);
  // The nodes of rows that fall away go to the spares before the resize forgets them.
  for (size_t i = static_cast<size_t>(count); i < rows_.size(); ++i) DropRow(rows_[i]);
  rows_.resize(static_cast<size_t>(count));
  // The old length stays as the estimate, so the places hardly jump, but it no longer counts
  // towards the average in ExpectLengths.
  for (Row& row : rows_) row.measured = row.absent = false, row.stale = true;
  if (resetPosition) {
    StopMovement();
    ShiftOffset(OnAxis(0) - Offset());
  }
  Show();
}

void ListView::RefreshAllShown() {
  for (Row& row : rows_) row.stale = true;
  Show();
}

void ListView::Refresh(int index) {
  if (index < 0 || index >= ItemCount()) return;
  rows_[static_cast<size_t>(index)].stale = true;
  Show();
}

// --- lengths

float ListView::StartPad() const {
  // The first and last row can stand in the middle too.
  return snap && !rows_.empty() ? std::max(padStart, (Along(ViewSize()) - rows_.front().length) / 2)
                                : padStart;
}
// With snap, a view of 600 and a last row of 100 give at least (600 - 100) / 2 = 250, just enough
// to scroll that row to the middle.
float ListView::EndPad() const {
  return snap && !rows_.empty() ? std::max(padEnd, (Along(ViewSize()) - rows_.back().length) / 2) : padEnd;
}

float ListView::StartOf(int index) const {
  float start = StartPad();
  for (int i = 0; i < index && i < ItemCount(); ++i)
    if (const Row& row = rows_[static_cast<size_t>(i)]; !row.absent) start += row.length + spacing;
  return start;
}

// Rows not yet made are taken to be as long as the average of those that are.
void ListView::ExpectLengths() {
  float sum = 0;
  int measured = 0;
  for (const Row& row : rows_)
    if (row.measured && !row.absent) sum += row.length, ++measured;
  float expected = measured ? sum / static_cast<float>(measured) : 0;
  // With nothing measured yet, the longest template is the guess.
  if (!measured)
    for (const auto& [name, model] : templates_) expected = std::max(expected, Along(model->Size()));
  // Only lengths of 0 are filled in, so earlier estimates don't shift as the average changes. The
  // minimum of 1 matters: a row of length 0 at offset 0 would fail the test for being in sight and
  // not be made.
  for (Row& row : rows_)
    if (!row.measured && row.length == 0) row.length = std::max(expected, 1.f);
}

// --- rows in sight

void ListView::Show() {
  if (!makeRow_ || !content) return;
  // What a row's maker does may ask for a refresh of the very list that is being filled; that is done
  // afterwards.
  again_ = true;
  // A nested call only leaves its wish in again_; the loop of the outer call picks it up.
  if (showing_) return;
  showing_ = true;
  // The flag is cleared before each round, so that a wish raised during the round brings another.
  // The limit of 8 ends it when a maker asks every time.
  for (int round = 0; std::exchange(again_, false) && round < 8; ++round) ShowOnce();
  showing_ = false;
  // Spares are switched off only now, so a node that passes from one row to another meanwhile
  // stays active.
  HideSpares();
}

void ListView::ShowOnce() {
  ExpectLengths();
  shownLength_ = Along(ViewSize());
  float top = Along(Offset()), start = StartPad();
  auto isInSight = [&](float from, float length) {
    // A row has to reach more than half a unit into the view: with top at 100, one from 0 to 100
    // is out, since 100 > 100.5 fails.
    return from + length > top + 0.5f && from < top + shownLength_ - 0.5f;
  };
  // First those that have left, so that their nodes serve for those that come.
  for (Row& row : rows_) {
    if (row.absent) continue;
    if (!isInSight(start, row.length)) DropRow(row);
    start += row.length + spacing;
  }
  start = StartPad();
  for (int i = 0; i < ItemCount(); ++i) {
    Row& row = rows_[static_cast<size_t>(i)];
    if (isInSight(start, row.length) && (row.stale || (!row.node && !row.absent))) {
      float before = row.length;
      Make(i);
      if (i >= ItemCount()) break;
      // The maker may have resized rows_ and so moved its elements; `row` must not be used after
      // Make, and the row is looked up again.
      Row& made = rows_[static_cast<size_t>(i)];
      // A row that begins above the view grows upwards, so that what is seen stays in place.
      if (start < top - 0.5f && made.length != before) {
        // For example, top is 500 and a row at 450 grows from 100 to 130: offset and top go to
        // 530, and the next row, pushed from 550 to 580, still begins 50 into the view.
        Vec2 by = horizontal ? Vec2{made.length - before, 0} : Vec2{0, made.length - before};
        ShiftOffset(by);
        top += made.length - before;
        again_ |= made.length < before;  // the one before it may have come into sight
      }
    }
    const Row& now = rows_[static_cast<size_t>(i)];
    if (!now.absent) start += now.length + spacing;
  }
  PlaceRows();
  ScrollRect::Arrange();  // a list that has become shorter moves back, and shows itself again
}

void ListView::Make(int index) {
  // A slot of 0 means that there is no owner to watch. Once a watched owner is gone, its maker
  // isn't called and the row is left out.
  bool ownerGone = owner_.slot && !owner_.IsAlive();
  making_ = index;
  Node* made = nullptr;
  Guarded("list row", [&] { made = ownerGone ? nullptr : makeRow_(index); });
  making_ = -1;
  if (index >= ItemCount()) return;  // the maker has shortened the list
  Row& row = rows_[static_cast<size_t>(index)];
  row.stale = false;
  row.measured = true;
  // An absent row takes neither length nor spacing, and is asked for again only once it is stale.
  row.absent = !made;
  if (!made) {
    DropRow(row);
    row.length = 0;
    return;
  }
  // The layouts have to run before the size is read. The scale counts as well: a size of 100 at
  // scale 0.5 gives a length of 50.
  Layout::Rebuild(*made);
  row.length = Along(made->Size() * Vec2(made->Scale()));
}

Node* ListView::NewRow(const std::string& templateName) {
  auto found = templates_.find(templateName);
  if (making_ < 0 || making_ >= ItemCount() || found == templates_.end() || !found->second)
    throw std::logic_error("no such row template, or not asked for by a row's maker: " + templateName);
  Row& row = rows_[static_cast<size_t>(making_)];
  if (row.node && row.kind == templateName) return row.node.Get();  // a refresh keeps the row's own node
  DropRow(row);
  auto& spares = spares_[templateName];
  Node* node = nullptr;
  // A spare may have been destroyed in the meantime; its empty reference is thrown away and the
  // next one tried.
  while (!spares.empty() && !node) {
    node = spares.back().Get();
    spares.pop_back();
  }
  if (!node) {
    node = World::Instantiate(*found->second, content.Get());
    // Pinned to the content's start, whatever it was in the template.
    Vec2 size = node->Size(), min = node->anchorMin(), max = node->anchorMax(), pivot = node->pivot();
    if (horizontal)
      min.x = max.x = pivot.x = 0;
    else
      min.y = max.y = pivot.y = 1;
    node->SetAnchors(min, max);
    node->SetPivot(pivot);
    // The size depends on the anchors too, so it is read before they change and put back
    // afterwards.
    node->SetSize(size);
  }
  row.node = node;
  row.kind = templateName;
  node->name = templateName + "(" + std::to_string(making_) + ")";
  node->SetActive(true);
  return node;
}

// The node stays active and in the tree until it is used again or HideSpares comes to it.
void ListView::DropRow(Row& row) {
  if (row.node) spares_[row.kind].push_back(row.node);
  row.node = nullptr;
}

void ListView::HideSpares() {
  for (auto& [kind, nodes] : spares_)
    for (const Ref<Node>& node : nodes)
      if (node) node->SetActive(false);
}

void ListView::PlaceRows() {
  float start = StartPad();
  int order = 0;
  for (Row& row : rows_) {
    if (row.absent) continue;
    if (Node* node = row.node.Get()) {
      Vec3 place = node->AnchoredPosition();
      (horizontal ? place.x : place.y) = horizontal ? start : -start;
      // A node that stands right isn't touched.
      if (!(place == node->AnchoredPosition())) node->SetAnchoredPosition(place);
      // In the tree they follow each other as on the screen.
      if (order >= node->SiblingIndex()) node->SetSiblingIndex(content->ChildCount());
      order = node->SiblingIndex();
    }
    start += row.length + spacing;
  }
  // The sum ends with one spacing too many: three rows of 100 with spacing 12 and no pads give
  // 336, and the content gets 324.
  float whole = std::max(0.f, start - (rows_.empty() ? 0 : spacing)) + EndPad();
  Vec2 size = content->Size();
  (horizontal ? size.x : size.y) = whole;
  if (size != content->Size()) content->SetSize(size);
}

void ListView::Arrange() {
  if (makeRow_ && Along(ViewSize()) != shownLength_) Show();
  ScrollRect::Arrange();
}

// --- places

void ListView::MoveToIndex(int index, float offset) {
  StopMovement();
  // Rows on the way may turn out longer than expected, which moves the target.
  for (int round = 0; round < 6; ++round) {
    // 1e9 stands for the end, as the clamp below cuts it to the largest offset. With an offset of
    // 50, the row begins 50 into the view.
    float wanted = index <= 0 ? 0 : index >= ItemCount() ? 1e9f : StartOf(index) - offset;
    float target = std::clamp(wanted, 0.f, Along(MaxOffset()));
    if (std::abs(target - Along(Offset())) < 0.5f) break;
    SetOffset(OnAxis(target));
  }
}

Tween ListView::MoveToIndexIn(float seconds, int index, float offset) {
  // Reckoned once, from the lengths known at the call.
  float wanted = index <= 0 ? 0 : index >= ItemCount() ? 1e9f : StartOf(index) - offset;
  return GlideTo(OnAxis(wanted), seconds);
}

Node* ListView::ShownRow(int index) const {
  return index < 0 || index >= ItemCount() ? nullptr : rows_[static_cast<size_t>(index)].node.Get();
}

std::vector<Node*> ListView::ShownRows() const {
  std::vector<Node*> shown;
  for (const Row& row : rows_)
    if (row.node) shown.push_back(row.node.Get());
  return shown;
}

int ListView::IndexOf(const Node& node) const {
  for (int i = 0; i < ItemCount(); ++i)
    if (rows_[static_cast<size_t>(i)].node == &node) return i;
  return -1;
}

float ListView::RowPlace(int index) const { return StartOf(index) - Along(Offset()); }

// --- snapping

int ListView::SnapIndex() const {
  float middle = Along(Offset()) + Along(ViewSize()) / 2, start = StartPad(), nearest = 1e9f;
  int index = -1;
  for (int i = 0; i < ItemCount(); ++i) {
    const Row& row = rows_[static_cast<size_t>(i)];
    if (row.absent) continue;
    float away = std::abs(start + row.length / 2 - middle);
    // Of two rows equally near, the earlier one wins. If all are absent, the result stays -1.
    if (away < nearest) nearest = away, index = i;
    start += row.length + spacing;
  }
  return index;
}

void ListView::SnapTo(int index) {
  if (rows_.empty()) return;
  index = std::clamp(index, 0, ItemCount() - 1);
  // A row at 500 with length 100 in a view of 600 gives 500 + (100 - 600) / 2 = 250, which puts
  // both middles at 550.
  float target = StartOf(index) + (rows_[static_cast<size_t>(index)].length - Along(ViewSize())) / 2;
  GlideTo(OnAxis(target), 0.3f).OnComplete({this, [this, index] { onSnap(index); }});
}

bool ListView::OnReleased() {
  if (!snap || rows_.empty()) return false;
  // A flick goes on to the next row.
  int index = SnapIndex();
  if (float flick = Along(speed()); std::abs(flick) > 300) {
    float away =
        StartOf(index) + (rows_[static_cast<size_t>(index)].length - Along(ViewSize())) / 2 - Along(Offset());
    // A distance of 0 or less means that the nearest row's resting place is reached or passed, so
    // the flick goes one further; above 0 that row is itself the next. SnapTo clamps the index at
    // both ends.
    if (flick > 0 && away <= 0) ++index;
    if (flick < 0 && away >= 0) --index;
  }
  SnapTo(index);
  return true;
}

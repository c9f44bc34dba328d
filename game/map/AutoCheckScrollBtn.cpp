#include "game/map/AutoCheckScrollBtn.h"

#include <algorithm>
#include <cmath>

#include "game/core/EventManager.h"
#include "game/map/MapButton.h"

COMPONENT(AutoCheckScrollBtn);

// Every button has a cell of this size, so that one that bounces moves no other.
static constexpr Vec2 kCell{200, 180};
static constexpr float kFoot = 5;  // below the last caption; a button that bounces next to it would look in

void AutoCheckScrollBtn::OnStart() {
  btnUp->AddListener({this, &AutoCheckScrollBtn::OnClickUp});
  btnDown->AddListener({this, &AutoCheckScrollBtn::OnClickDown});
  EventManager::Subscribe(this, &AutoCheckScrollBtn::OnMapChange);
}

// --- where everything stands

void AutoCheckScrollBtn::Arrange() {
  PlaceButtons();
  scrollBtn->Arrange();  // it may have become shorter
  scrollBtn->SetLocked(rowsHidden_ == 0);
  ShowArrows();
}

static float HeightOf(int rows) { return kCell.y * static_cast<float>(rows); }

// Only whole rows are in sight: half a button at the edge looks broken.
void AutoCheckScrollBtn::PlaceButtons() {
  Node& content = *scrollBtn->content;
  int count = static_cast<int>(std::ranges::count_if(content.children(), &Node::activeSelf));
  int room = std::clamp(static_cast<int>(node().Size().y / block->Scale().y / kCell.y), 1, mostRows);
  int across = count > room ? 2 : 1, rows = (count + across - 1) / across;
  rowsInSight_ = std::min(rows, room);
  rowsHidden_ = rows - rowsInSight_;
  block->SetSize({kCell.x * static_cast<float>(across), HeightOf(rowsInSight_) - kFoot});
  content.SetSize({block->Size().x, HeightOf(rows) - kFoot});

  int index = 0;
  for (Node* button : content.children()) {
    if (!button->activeSelf()) continue;
    float inwards = (kCell.x - block->Size().x) / 2 + kCell.x * static_cast<float>(index % across);
    button->SetLocalPosition({isAtRight ? -inwards : inwards, -HeightOf(index / across) - kCell.y / 2, 0});
    ++index;
  }
}

void AutoCheckScrollBtn::ShowArrows() {
  bool isNewsAbove = false, isNewsBelow = false;
  for (const Node* button : scrollBtn->content->children())
    if (int rows = button->activeSelf() ? RowsOutOfSight(*button) : 0; rows && MapButton::ShowsNews(button))
      (rows < 0 ? isNewsAbove : isNewsBelow) = true;
  dotUp->SetActive(isNewsAbove);
  dotDown->SetActive(isNewsBelow);
  float place = scrollBtn->VerticalPosition();
  btnUp->node().SetActive(rowsHidden_ > 0 && (place <= 0.85f || isNewsAbove));
  btnDown->node().SetActive(rowsHidden_ > 0 && (place >= 0.25f || isNewsBelow));
}

int AutoCheckScrollBtn::RowsAbove() const {
  return static_cast<int>(std::lround((1 - scrollBtn->VerticalPosition()) * static_cast<float>(rowsHidden_)));
}

// Negative above the first row in sight, positive below the last.
int AutoCheckScrollBtn::RowsOutOfSight(const Node& button) const {
  int row = static_cast<int>(-button.LocalPosition().y / kCell.y) - RowsAbove();
  return row < 0 ? row : std::max(0, row - rowsInSight_ + 1);
}

Node& AutoCheckScrollBtn::InSightFor(Node& button) {
  Layout::Rebuild(node());
  int rows = RowsOutOfSight(button);
  return rows == 0 ? button : (rows < 0 ? btnUp : btnDown)->node();
}

// --- scrolling

// Half of the way, or less where that would pass over a button.
int AutoCheckScrollBtn::Step() const { return std::min((rowsHidden_ + 1) / 2, rowsInSight_); }

// The scroll position so many whole rows further down.
float AutoCheckScrollBtn::PlaceAfter(int rows) const {
  return 1 - static_cast<float>(RowsAbove() + rows) / static_cast<float>(std::max(rowsHidden_, 1));
}

void AutoCheckScrollBtn::ScrollTo(float place, float seconds) {
  scrollBtn->MoveTo({0, std::clamp(place, 0.f, 1.f)}, seconds);
}

void AutoCheckScrollBtn::ScrollToBtn(const std::string& btnName, float padding) {
  const auto& buttons = scrollBtn->content->children();
  auto found =
      std::ranges::find_if(buttons, [&](Node* one) { return one->activeSelf() && one->name == btnName; });
  if (found == buttons.end()) return;
  auto shown = static_cast<float>(std::ranges::count_if(buttons, &Node::activeSelf));
  ScrollTo(1 - (static_cast<float>(found - buttons.begin()) / shown + padding), 0.1f);
}

void AutoCheckScrollBtn::ScrollToButtonMap(const Node& button) {
  Layout::Rebuild(node());
  if (int rows = RowsOutOfSight(button)) scrollBtn->SetVerticalPosition(PlaceAfter(rows));
}

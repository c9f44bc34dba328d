#include "game/map/AutoCheckScrollBtn.h"

#include <algorithm>
#include <cmath>

#include "game/core/EventManager.h"

COMPONENT(AutoCheckScrollBtn);

void AutoCheckScrollBtn::OnStart() {
  btnUp->AddListener({this, &AutoCheckScrollBtn::OnClickUp});
  btnDown->AddListener({this, &AutoCheckScrollBtn::OnClickDown});
  EventManager::Subscribe(this, &AutoCheckScrollBtn::OnMapChange);
}

void AutoCheckScrollBtn::ScrollTo(float place, float seconds) {
  scrollBtn->MoveTo({0, std::clamp(place, 0.f, 1.f)}, seconds);
}

// Half of the way, or less where that would pass over a button.
float AutoCheckScrollBtn::Step() const {
  float room = scrollBtn->node().Size().y, hidden = scrollBtn->ContentSize().y - room;
  return 1 / std::max(2.f, std::ceil(hidden / std::max(room, 1.f)));
}

static float TopOf(const Node& node) { return node.LocalRect().y + node.LocalRect().h; }

// The nearest place at which a button begins at the upper edge.
float AutoCheckScrollBtn::AtWholeButton(float place) const {
  float hidden = scrollBtn->ContentSize().y - scrollBtn->node().Size().y, wanted = (1 - place) * hidden;
  if (wanted <= 0 || wanted >= hidden) return place;
  float nearest = hidden;
  for (const Node* button : scrollBtn->content->children()) {
    float above = TopOf(*scrollBtn->content) - button->LocalPosition().y - TopOf(*button);
    if (button->activeSelf() && std::abs(above - wanted) < std::abs(nearest - wanted)) nearest = above;
  }
  return 1 - nearest / hidden;
}

// As much of the room as whole buttons fill: half a button at the edge looks broken.
static float RoomOfWholeButtons(const Node& column, float room) {
  constexpr float kBounce = 24;  // a button that bounces must not push the last one out of the column
  float top = TopOf(column), filled = 0;
  for (const Node* button : column.children()) {
    if (!button->activeSelf()) continue;
    float end = top - button->LocalPosition().y - button->LocalRect().y;
    if (end > room + kBounce) break;
    filled = end;
  }
  return filled > 0 ? filled : room;
}

void AutoCheckScrollBtn::Arrange() {
  float needed = scrollBtn->ContentSize().y, place = scrollBtn->VerticalPosition(),
        room = RoomOfWholeButtons(*scrollBtn->content, node().Size().y);
  Vec2 size{scrollBtn->node().Size().x, std::min(room, needed)};
  if (!(size == scrollBtn->node().Size())) scrollBtn->node().SetSize(size);
  bool isLong = needed > room + 1;
  scrollBtn->SetLocked(!isLong);
  btnUp->node().SetActive(isLong && place <= 0.85f);
  btnDown->node().SetActive(isLong && place >= 0.25f);
}

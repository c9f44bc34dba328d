#include "game/map/AutoCheckScrollBtn.h"

#include <algorithm>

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

void AutoCheckScrollBtn::Arrange() {
  float room = node().Size().y, needed = scrollBtn->ContentSize().y, place = scrollBtn->VerticalPosition();
  Vec2 size{scrollBtn->node().Size().x, std::min(room, needed)};
  if (!(size == scrollBtn->node().Size())) scrollBtn->node().SetSize(size);
  bool isLong = needed > room + 1;
  scrollBtn->SetLocked(!isLong);
  btnUp->node().SetActive(isLong && place <= 0.85f);
  btnDown->node().SetActive(isLong && place >= 0.25f);
}

/*
 * Reads the safe area once at creation and shifts elements by half its offset, along one axis, as
 * they start.
 */
#include "game/core/device/SafeAreaUtil.h"

#include "engine/canvas/Screen.h"

COMPONENT(SafeAreaUtil);
COMPONENT(SafeAreaUI);

void SafeAreaUtil::OnCreate() {
  SingletonPersistent::OnCreate();
  LastSafeArea_ = Screen::safeArea;
}

// Adds to the present position, so a second call shifts the element again: with ConformX and an
// area starting at x = 80, an element at 10 goes to 50, then 90.
void SafeAreaUtil::SetNewPos(Node& element) const {
  Vec3 place = element.LocalPosition();
  if (ConformX)
    place.x += LastSafeArea_.x / 2;
  else
    place.y -= LastSafeArea_.y / 2;
  element.SetLocalPosition({place.x, place.y, 0});
}

void SafeAreaUI::OnStart() { SafeAreaUtil::Instance().SetNewPos(node()); }

#pragma once

#include "engine/app/App.h"
#include "engine/app/Driver.h"
#include "engine/canvas/Input.h"
#include "engine/canvas/Stage.h"

inline Vec2 PlaceOf(const std::string& path) {
  const Node& node = *Driver::Find(path);
  return Stage::ToScreen(node) * node.LocalRect().Center();
}

// An impatient finger: it taps on at the same place, whatever lies there by then.
inline void TapOften(Vec2 place, int times, double apart) {
  for (int i = 0; i < times; ++i) {
    Input::PointerDown(place);
    App::Step(Driver::kFrame);
    Input::PointerUp(place);
    Driver::Wait(apart - Driver::kFrame);
  }
}
inline void TapOften(const std::string& path, int times, double apart) {
  TapOften(PlaceOf(path), times, apart);
}

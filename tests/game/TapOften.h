#pragma once

#include "engine/app/App.h"
#include "engine/app/Driver.h"
#include "engine/canvas/Input.h"
#include "engine/canvas/Stage.h"

// An impatient finger: it taps on at the same place, whatever lies there by then.
inline void TapOften(const std::string& path, int times, double apart) {
  const Node& node = *Driver::Find(path);
  Vec2 place = Stage::ToScreen(node) * node.LocalRect().Center();
  for (int i = 0; i < times; ++i) {
    Input::PointerDown(place);
    App::Step(Driver::kFrame);
    Input::PointerUp(place);
    Driver::Wait(apart - Driver::kFrame);
  }
}

#pragma once

#include <memory>

#include "engine/canvas/Button.h"
#include "engine/canvas/Screen.h"
#include "engine/canvas/ScreenFile.h"
#include "engine/canvas/Text.h"
#include "tests/Play.h"

// Puts a screen written as text on a canvas that fills the window, and lets it start.
inline Node& ShowScreen(const std::string& text) {
  std::unique_ptr<Node> source(ScreenFile::Read("<Canvas screen=\"true\">" + text + "</Canvas>", "test"));
  Node* made = World::Instantiate(*source, &World::SceneRoot());
  App::Step(0.01);
  return *made;
}

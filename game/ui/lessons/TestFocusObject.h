#pragma once

#include "engine/object/Node.h"
#include "game/ui/lessons/FocusModel.h"

// For trying the tutorial overlay out: put it on a node, and the overlay opens a hole there.
class TestFocusObject : public Component {
 public:
  UIFocusType focusType = UIFocusType::Circle1;
  Vec2 size;
  UIFocusHandAnim handAnim = UIFocusHandAnim::NONE;

  void OnStart() override;

  FIELDS(TestFocusObject, focusType, size, handAnim)
};

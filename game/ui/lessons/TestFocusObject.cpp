/*
 * Builds a FocusModel from its own fields and the node's world position, and adds it to the
 * overlay at start.
 */
#include "game/ui/lessons/TestFocusObject.h"

#include "game/ui/lessons/UIFocusHelper.h"

COMPONENT(TestFocusObject);

void TestFocusObject::OnStart() {
  FocusModel hole;
  hole.type = focusType;
  hole.center = node().WorldPosition();
  hole.size = size;
  hole.handIndex = handAnim;
  hole.isShowImage = hole.playCircleAnim = true;
  UIFocusHelper::Instance().AddOneFocus(hole);
}

#pragma once

#include <string>

#include "engine/canvas/Text.h"
#include "engine/object/Component.h"

// The place of something that the kitchen will get later. What comes next shows itself with its level; the
// places of all others hold props until then. Those of one kitchen stand beside each other.
class ComingItem : public Component {
 public:
  std::string what;  // the upgrade
  Ref<Node> sign, prop;
  Ref<Text> txtLevel;

  void OnEnable() override;
  FIELDS(ComingItem, what, sign, prop, txtLevel)

 private:
  bool IsNext() const;
};

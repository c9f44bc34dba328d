#include "game/ui/widgets/Bounce.h"

Tween Bounce(Node* node, std::initializer_list<BounceStep> steps) {
  Sequence bounce(node);
  for (const BounceStep& step : steps) bounce.Append(Tween::Scale(node, step.scale, step.seconds));
  return bounce;
}

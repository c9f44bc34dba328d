#include "game/ui/widgets/ButtonAnim.h"

COMPONENT(ButtonAnim);
COMPONENT(ButtonAnimBig);

static Node* Scaled(const Ref<Node>& chosen, Component& button) {
  return chosen ? chosen.Get() : &button.node();
}

static void Spring(Tween& running, Node* node, float over, float under, Vec3 rest) {
  running.Kill();
  running = Sequence(node)
                .Append(Tween::Scale(node, over, 0.1f))
                .Append(Tween::Scale(node, under, 0.1f))
                .Append(Tween::Scale(node, {rest.x, rest.y, 1}, 0.1f));
}
static void Yield(Tween& running, Node* node, float scale) {
  running.Kill();
  running = Tween::Scale(node, scale, 0.15f);
}

void ButtonAnim::OnEnable() {
  if (getScale_) return;
  getScale_ = true;
  startScale_ = node().Scale();
}
void ButtonAnim::OnDestroy() {
  sequenceUp_.Kill();
  sequenceDown_.Kill();
}
void ButtonAnim::OnPointerDown(const PointerEvent&) {
  Yield(sequenceDown_, Scaled(objectScale, *this), 0.8f);
  actionClick();
}
void ButtonAnim::OnPointerUp(const PointerEvent&) {
  Spring(sequenceUp_, Scaled(objectScale, *this), 1.03f, 0.98f, {1, 1, 1});
}
void ButtonAnim::ZoomButton() { Spring(sequenceUp_, Scaled(objectScale, *this), 1.03f, 0.98f, startScale_); }

void ButtonAnimBig::OnDestroy() {
  sequenceUp_.Kill();
  sequenceDown_.Kill();
}
void ButtonAnimBig::OnPointerDown(const PointerEvent&) {
  Yield(sequenceDown_, Scaled(objectScale, *this), 0.9f);
}
void ButtonAnimBig::OnPointerUp(const PointerEvent&) {
  Spring(sequenceUp_, Scaled(objectScale, *this), 1.005f, 0.995f, {1, 1, 1});
}

/*
 * Shows a speaking character with a text bubble on the left or the right, and pulses a hint. A
 * request that comes while a bubble is up plays the hiding animation first and sets up the next
 * bubble when that ends. Setup switches the variants off, turns on those that the data asks for,
 * fits the panel to the text and starts the entrance. Both animations hold isTweenBubble true
 * until they complete.
 */
#include "game/ui/lessons/TutorialManager.h"

#include <algorithm>

#include "engine/canvas/Layout.h"
#include "engine/canvas/ScreenFile.h"
#include "game/ui/UIUtils.h"
#include "game/ui/widgets/Covered.h"
#include "game/ui/widgets/LevelScreenScaler.h"

COMPONENT(TutorialManager);
COMPONENT(FadeTextTut);

TutorialManager& TutorialManager::Instance() {
  if (!instance) ScreenFile::Create("Prefabs/UI/Tutorial/UITutorialBubble", &World::PersistentRoot());
  return SingletonPersistent::Instance();
}

void TutorialManager::ShowBubble(const BubbleTutData& bubbleData) {
  // Each time anew: a window may have changed its shape.
  if (LevelScreenScaler* scaler = LevelScreenScaler::Instance()) root->SetScale(scaler->GetCanvasScale());
  if (!bubble->activeSelf()) return SetUpBubble(bubbleData);
  // The data is captured by value, because the hiding animation outlasts this call and the
  // caller's object may be gone by then.
  HideBubble({this, [this, bubbleData] { SetUpBubble(bubbleData); }}, true);
}

void TutorialManager::SetUpTut() {
  for (const auto& label : {txtContentLeft, txtContentRight, txtContentLeft2, txtContentRight2})
    label->node().SetActive(false);
  for (const auto& part : {tapToSkipLeft, tapToSkipRight, bubbleLeft, bubbleRight, boyHappyLeft, boySadLeft,
                           boyHappyRight, boySadRight})
    part->SetActive(false);
}

void TutorialManager::SetUpBubble(const BubbleTutData& data) {
  SetUpTut();
  bool isLeft = data.faceDirection == FaceDirection::Left;
  Ref<Text> label;
  if (!data.keyContent.empty()) {
    label = isLeft ? (data.isShowTap ? txtContentLeft : txtContentLeft2)
                   : (data.isShowTap ? txtContentRight : txtContentRight2);
    I18nExtension::SetTextI18n(label.Get(), "Tutorial/" + data.keyContent, data.dicMulti, true);
    label->node().SetActive(true);
  }
  const Ref<Node>& panel = isLeft ? bubbleLeft : bubbleRight;
  panel->SetActive(true);
  (isLeft ? tapToSkipLeft : tapToSkipRight)->SetActive(data.isShowTap);
  bool isSad = data.faceType == FaceType::Sad;
  (isLeft ? (isSad ? boySadLeft : boyHappyLeft) : (isSad ? boySadRight : boyHappyRight))->SetActive(true);

  bubble->SetLocalPosition(data.bubbleLocalPos);
  bubble->SetScale(data.bubbleScale);
  bubble->SetActive(true);
  if (label) {
    // The label must be filled, active and laid out before its height is read. The panel adds 100
    // units with the tap hint and 50 without, and is at least 140 high: a label of 120 with the
    // hint gives 220, one of 60 without it gives 140.
    Layout::Rebuild(label->node());
    float height = label->node().Size().y + (data.isShowTap ? 100.f : 50.f);
    panel->SetSize({panel->Size().x, std::max(140.f, height)});
  }
  // Its place was chosen on a wide screen.
  Shift(*bubble, node(), WayInto(node().LocalRect(), Covered(*panel, node())));
  // Comes last, because it shrinks the bubble for the entrance; measured after that, the panel
  // would seem smaller than it is at rest.
  ShowAnimBubble();
}

void TutorialManager::FadeTo(float from, float to, float seconds) {
  fade_.Kill();
  fade_ =
      UIUtils::CountFloatValue(from, to, seconds, {this, [this](float alpha) { canvas->SetAlpha(alpha); }});
}

void TutorialManager::ShowAnimBubble() {
  isTweenBubble = true;
  Vec3 rest = bubble->Scale();
  bubble->SetScale({rest.x - 0.4f, rest.y - 0.4f, 1});
  move_.Kill();
  move_ = Sequence(this)
              .Append(Tween::Scale(bubble.Get(), {rest.x + 0.05f, rest.y + 0.05f, 1}, 0.15f))
              .Append(Tween::Scale(bubble.Get(), {rest.x, rest.y, 1}, 0.05f))
              .AsTween()
              .OnComplete({this, [this] { isTweenBubble = false; }});
  FadeTo(0, 1, 0.15f);
}

void TutorialManager::HideBubble(Action<> onFinish, bool hideWithAnim) {
  move_.Kill();
  // A bubble that is already hidden has nothing to animate, so onFinish runs at once, within this
  // call.
  if (!hideWithAnim || !bubble->activeSelf()) {
    isTweenBubble = false;
    bubble->SetActive(false);
    return onFinish();
  }
  isTweenBubble = true;
  Vec3 rest = bubble->Scale();
  move_ = Sequence(this)
              .Append(Tween::Scale(bubble.Get(), {rest.x + 0.1f, rest.y + 0.1f, 1}, 0.05f))
              .Call({this, [this] { FadeTo(1, 0, 0.2f); }})
              .Append(Tween::Scale(bubble.Get(), 0.3f, 0.2f))
              .AsTween()
              .OnComplete({this, [this, onFinish] {
                             isTweenBubble = false;
                             bubble->SetActive(false);
                             // Called last, since it may set up the next bubble, which switches
                             // the node and the flag on again.
                             onFinish();
                           }});
}

void FadeTextTut::OnEnable() {
  // Starts opaque each time, since a killed fade can leave the alpha anywhere on its way.
  canvasGroup->SetAlpha(1);
  mySequence_ = Tween::Fade(canvasGroup.Get(), 0, 1.5f).SetLoops(-1, true);
}

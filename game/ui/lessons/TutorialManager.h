#pragma once

#include <string>

#include "engine/canvas/CanvasGroup.h"
#include "engine/canvas/Text.h"
#include "engine/object/Singleton.h"
#include "engine/time/Tween.h"
#include "game/core/text/I18nExtension.h"

enum class FaceDirection { Left, Right };
enum class FaceType { Happy, Sad };

// What a tutorial's character says, and where it stands.
struct BubbleTutData {
  bool isShowTap = false;  // with the hint that a tap goes on
  Vec3 bubbleLocalPos;
  Vec3 bubbleScale{1, 1, 1};
  std::string keyContent;  // shows the term "Tutorial/" + keyContent
  I18nParams dicMulti;
  FaceDirection faceDirection = FaceDirection::Left;
  FaceType faceType = FaceType::Happy;
};

// The character that speaks to the player during tutorials, one bubble at a time.
class TutorialManager : public SingletonPersistent<TutorialManager> {
 public:
  // Made from its screen file when the scene does not hold it.
  static TutorialManager& Instance();

  Ref<Node> bubble, tapToSkipLeft, tapToSkipRight, root;
  Ref<Text> txtContentLeft, txtContentRight;    // beside the tap hint
  Ref<Text> txtContentLeft2, txtContentRight2;  // without it
  Ref<Node> bubbleLeft, bubbleRight;
  Ref<Node> boyHappyLeft, boySadLeft, boyHappyRight, boySadRight;
  Ref<CanvasGroup> canvas;
  bool isTweenBubble = false;  // taps on the tutorial overlay are ignored meanwhile

  void ShowBubble(const BubbleTutData& bubbleData);
  void HideBubble(Action<> onFinish, bool hideWithAnim);
  bool IsBubbleAnim() const { return isTweenBubble; }
  void SetUpTut();

  FIELDS(TutorialManager, bubble, tapToSkipLeft, tapToSkipRight, root, txtContentLeft, txtContentRight,
         txtContentLeft2, txtContentRight2, bubbleLeft, bubbleRight, boyHappyLeft, boySadLeft, boyHappyRight,
         boySadRight, canvas)

 private:
  void SetUpBubble(const BubbleTutData& data);
  void ShowAnimBubble();
  void FadeTo(float from, float to, float seconds);

  Tween move_, fade_;
};

// Makes a hint pulse.
class FadeTextTut : public Component {
 public:
  Ref<CanvasGroup> canvasGroup;
  void OnEnable() override;
  void OnDisable() override { mySequence_.Kill(); }
  FIELDS(FadeTextTut, canvasGroup)

 private:
  Tween mySequence_;
};

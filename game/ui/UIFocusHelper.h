#pragma once

#include <map>
#include <vector>

#include "engine/canvas/Button.h"
#include "engine/canvas/Canvas.h"
#include "engine/canvas/Image.h"
#include "engine/data/OrderedMap.h"
#include "engine/object/Singleton.h"
#include "engine/time/Tween.h"
#include "game/ui/FocusActionHandle.h"
#include "game/ui/FocusModel.h"

// The tutorial overlay: darkens the screen except for up to three circles and three rectangles, points at
// them with a hand, and tells the tutorial where the player tapped. No tap reaches what lies below; the
// tutorial acts in its place.
class UIFocusHelper : public SingletonPersistent<UIFocusHelper> {
 public:
  // Made from its screen file when the scene does not hold it.
  static UIFocusHelper& Instance();

  OrderedMap<std::string, FocusModel> currentFocusModels;
  int HAND_POS_DELTA_X = 70, HAND_POS_DELTA_Y = 80;
  std::vector<Ref<Image>> imgFocus;  // the highlight around each hole, by type
  std::vector<Ref<FocusActionHandle>> focusActionHandles;
  Ref<Node> handImg, skeletonHand;
  Ref<Node> rootNode;
  Ref<Button> btnBackground;

  void OnStart() override;

  // Replaces all holes by this one.
  void SetFocusOne(UIFocusType type, Vec3 center, Vec2 size, bool isShowImage = true,
                   UIFocusHandAnim handIndex = UIFocusHandAnim::NONE, Action<> OnClickBackgroundCallback = {},
                   Action<> OnClickFocusCallback = {}, Action<> OnDoubleClickFocusCallback = {},
                   Action<> OnclickSkipAllCallback = {},
                   UIFocusHandDirection handDirection = UIFocusHandDirection::BOTTOM_RIGHT,
                   float delayCircleTime = 0, bool playCircleAnim = false, bool isCheckDoubleTap = false,
                   bool isCheckHold = false, Action<> OnHoldFinishCallback = {});
  // Adds a hole, or replaces the one of its type.
  void AddOneFocus(UIFocusType type, Vec3 center, Vec2 size, bool isShowImage = true,
                   UIFocusHandAnim handIndex = UIFocusHandAnim::NONE, Action<> OnClickBackgroundCallback = {},
                   Action<> OnClickFocusCallback = {}, Action<> OnDoubleClickFocusCallback = {},
                   Action<> OnclickSkipAllCallback = {},
                   UIFocusHandDirection handDirection = UIFocusHandDirection::BOTTOM_RIGHT,
                   float delayCircleTime = 0, bool playCircleAnim = false, bool isCheckDoubleTap = false,
                   bool isCheckHold = false, Action<> OnHoldFinishCallback = {});
  void SetFocusOne(const FocusModel& model);
  void AddOneFocus(const FocusModel& model);
  // For a target that has moved; the callbacks stay.
  void ChangeOldFocusPositionSize(UIFocusType type, Vec3 center, Vec2 size, bool isShowImage = true,
                                  UIFocusHandAnim handIndex = UIFocusHandAnim::NONE,
                                  UIFocusHandDirection handDirection = UIFocusHandDirection::BOTTOM_RIGHT,
                                  bool playCircleAnim = false);

  void ShowBlur();
  void HideBlur();
  void HideForcus();
  bool IsActiveFocus() const { return rootNode && rootNode->activeSelf(); }
  static Vec2 ConvertSizeByScreenSize(Vec2 size);
  // From a place on the screen, in pixels, to the canvas's own units.
  static Vec2 WordToCanvasPos(const Canvas& canvas, Vec3 world);

  // What the tap areas report.
  void OnClickFocus(int type);
  void OnDoubleClickFocus(int type);
  void OnHoldFinishFocus(int type);

  FIELDS(UIFocusHelper, HAND_POS_DELTA_X, HAND_POS_DELTA_Y, imgFocus, focusActionHandles, handImg,
         skeletonHand, rootNode, btnBackground)
};

#pragma once

#include <map>
#include <string>
#include <vector>

#include "engine/canvas/Button.h"
#include "engine/canvas/Canvas.h"
#include "engine/canvas/Image.h"
#include "engine/data/OrderedMap.h"
#include "engine/effects/Cover.h"
#include "engine/effects/Puppet.h"
#include "engine/object/Singleton.h"
#include "engine/time/Tween.h"
#include "game/ui/lessons/FocusActionHandle.h"
#include "game/ui/lessons/FocusModel.h"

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
  Ref<Node> handImg;
  Ref<Puppet> skeletonHand;
  Ref<Node> rootNode;
  Ref<Cover> _coverImage;
  Ref<Button> btnBackground;

  void OnCreate() override;

  // Replaces all holes by this one.
  void SetFocusOne(const FocusModel& model);
  // Adds a hole, or replaces the one of its type.
  void AddOneFocus(const FocusModel& model);
  // For a target that has moved; the callbacks stay.
  void ChangeOldFocusPositionSize(UIFocusType type, Vec3 center, Vec2 size, bool isShowImage = true,
                                  UIFocusHandAnim handIndex = UIFocusHandAnim::NONE,
                                  UIFocusHandDirection handDirection = UIFocusHandDirection::BOTTOM_RIGHT,
                                  bool playCircleAnim = false);

  void ShowBlur();
  void HideBlur();
  // The holes are kept: AddOneFocus shows them again, SetFocusOne begins anew.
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
         skeletonHand, rootNode, _coverImage, btnBackground)

 private:
  // What is in force for one type of hole.
  struct Drawn {
    Action<> background, click, doubleClick, hold;
    Cover::Hole hole;
    bool isOpen = false;
    RoutineHandle delayed;
  };

  void ResetView();
  void DrawHole(FocusModel& model);
  void CutHole(const FocusModel& model);
  void ShowHighlight(const FocusModel& model, Vec2 center);
  void PointAt(const FocusModel& model, Vec2 center);
  void OnClickBackground();
  Vec2 ToCanvas(Vec3 world) const;

  std::map<UIFocusType, Drawn> drawn_;
  float defaultAlpha_ = -1;
  double hiddenAt_ = -1;
  Tween blurTween_;
};

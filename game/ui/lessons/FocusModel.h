#pragma once

#include "engine/object/Action.h"
#include "engine/object/Vec.h"

// The holes that the tutorial overlay can have at once.
enum class UIFocusType { Circle1, Circle2, Circle3, Rect1, Rect2, Rect3 };
inline constexpr const char* kFocusTypeNames[] = {"Circle1", "Circle2", "Circle3", "Rect1", "Rect2", "Rect3"};
constexpr auto& EnumNames(UIFocusType) { return kFocusTypeNames; }
enum class UIFocusHandDirection { BOTTOM_RIGHT, BOTTOM_LEFT, TOP_LEFT, TOP_RIGHT };
inline constexpr const char* kHandDirectionNames[] = {"BOTTOM_RIGHT", "BOTTOM_LEFT", "TOP_LEFT", "TOP_RIGHT"};
constexpr auto& EnumNames(UIFocusHandDirection) { return kHandDirectionNames; }
enum class UIFocusHandAnim { NONE, CLICK, DOUBLE_CLICK };
inline constexpr const char* kHandAnimNames[] = {"NONE", "CLICK", "DOUBLE_CLICK"};
constexpr auto& EnumNames(UIFocusHandAnim) { return kHandAnimNames; }

// One hole of the tutorial overlay: what it shows, and what a tap in it or beside it does.
struct FocusModel {
  UIFocusType type = UIFocusType::Circle1;
  Vec3 center;  // in the world
  Vec2 size;    // half its width and height, in canvas units
  bool isShowImage = false;
  UIFocusHandAnim handIndex = UIFocusHandAnim::NONE;
  Action<> OnClickBackgroundCallback, OnClickFocusCallback, OnDoubleClickFocusCallback,
      OnclickSkipAllCallback;
  UIFocusHandDirection handDirection = UIFocusHandDirection::BOTTOM_RIGHT;
  float delayCircleTime = 0;
  bool playCircleAnim = false;
  bool isCheckDoubleTap = false, isCheckHold = false;
  Action<> OnHoldFinishCallback;
  bool changedOldPosAndSize = false;  // moved while its drawing was pending

  const char* GetFocusId() const;
};

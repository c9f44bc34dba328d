#pragma once

#include <string>

#include "engine/canvas/Text.h"
#include "engine/object/Action.h"
#include "game/core/text/I18nExtension.h"

enum class TipDirection { Up, Down, Left, Right };

// A line that appears beside a control, drifts away from it and is gone. All of it stays on the screen.
class TipText : public Component {
 public:
  float deltaPos = 40;
  float timeTween = 1.5f;
  Ref<Node> plate;
  Ref<Text> txtMsg;

  // At a control, or in the middle of the popups' canvas if there is none. A text size of -1 keeps the usual
  // one.
  static void Create(Node* worldPoint, TipDirection direction, const std::string& msg, Action<> onInit = {},
                     Action<> onEnd = {}, const I18nParams& textParams = {}, float textWidth = -1,
                     float textHeight = -1, float marginPosX = 0, float marginPosY = 0,
                     bool disableBestFit = false);
  // At a place in the world, below a parent.
  static void Create2(Node* parent, Vec3 createPos, TipDirection direction, const std::string& msg,
                      Action<> onInit = {}, Action<> onEnd = {}, const I18nParams& textParams = {},
                      float textWidth = -1, float textHeight = -1, float marginPosX = 0, float marginPosY = 0,
                      bool disableBestFit = false);

  FIELDS(TipText, deltaPos, timeTween, plate, txtMsg)

 private:
  static TipText* Make(Node* parent);
  void Drift(TipDirection direction, const std::string& msg, Action<> onEnd, const I18nParams& textParams,
             Vec2 textSize, const Node* about = nullptr);
  Vec2 FindRoom(Vec2 way, const Node* about);
};

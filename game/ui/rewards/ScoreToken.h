#pragma once

#include "engine/canvas/Image.h"
#include "engine/canvas/Text.h"

// Points that were just won: they show themselves, then jump into a button, which bounces.
class ScoreToken : public Component {
 public:
  Ref<Image> icon;
  Ref<Text> txtNum;
  Ref<Node> flare;

  void Fly(const std::string& sprite, int number, float delay, Node* into, Action<> onFinish);

  FIELDS(ScoreToken, icon, txtNum, flare)

 private:
  void Land(const Ref<Node>& into, const Action<>& onFinish);
};

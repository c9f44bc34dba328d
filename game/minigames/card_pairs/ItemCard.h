#pragma once

#include "engine/canvas/CanvasGroup.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/TapArea.h"
#include "engine/time/Tween.h"

namespace CardGame {

// One card. It turns as soon as the finger touches it.
class ItemCard : public Component {
 public:
  Ref<TapArea> btn;
  Ref<Node> root, imgFront, imgBack, sparks;
  Ref<Image> picture;
  Ref<CanvasGroup> look;
  int cardId = -1;
  bool isShow = false;    // face up, or taken
  bool isActive = false;  // it is turning
  float mTime = 0.02f;    // seconds for each half of a turn

  void OnCreate() override;
  void SetCard(int id, float delay);
  void OnClickButton();
  void HideCardId();  // turns it face down
  void HideCard();    // takes it off the board

  FIELDS(ItemCard, btn, root, imgFront, imgBack, sparks, picture, look, mTime)

 private:
  void Turn(Node* from, Node* to);
};

}  // namespace CardGame

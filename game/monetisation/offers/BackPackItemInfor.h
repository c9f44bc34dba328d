#pragma once

#include "engine/canvas/Button.h"

// A small panel of the backpack that says what cards are good for. Its picture and words stand in the screen
// file; a tap anywhere puts it away.
class BackPackItemInfor : public Component {
 public:
  Ref<Button> btnInfo;  // which shows it
  Ref<Node> root;
  Ref<Button> button;

  void OnCreate() override;
  void Show();

  FIELDS(BackPackItemInfor, btnInfo, root, button)

 private:
  void Hide() { root->SetActive(false); }
};

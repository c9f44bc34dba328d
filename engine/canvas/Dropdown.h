#pragma once

#include <string>
#include <vector>

#include "engine/canvas/Input.h"
#include "engine/canvas/Text.h"
#include "engine/object/Listeners.h"

// One of several texts, chosen from a list that opens at a tap and closes with the next. The label "caption"
// shows the choice; the node "panel", hidden until then, holds one copy of the button "option" for each text.
class Dropdown : public Component, public PointerHandler {
 public:
  std::vector<std::string> options;
  int value = 0;
  bool interactable = true;
  Ref<Text> caption;
  Ref<Node> panel, option;

  void SetOptions(std::vector<std::string> texts);  // the choice goes back to the first
  void SetValue(int index);                         // raises onChange if that is new
  std::string Chosen() const;
  void Open();
  void Close();
  bool IsOpen() const { return panel && panel->activeSelf(); }
  Listeners<int> onChange;

  void OnEnable() override;
  void OnDisable() override;
  void OnPointerClick(const PointerEvent&) override;

  FIELDS(Dropdown, options, value, interactable, caption, panel, option)

 private:
  void CloseUnlessInside();
};

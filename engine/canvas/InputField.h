#pragma once

#include <string>

#include "engine/canvas/Input.h"
#include "engine/canvas/Text.h"
#include "engine/object/Listeners.h"

// One line of text that the player types. Shows it in the label "text" below it, or the label "placeholder"
// while there is none; a text longer than its label needs a RectMask around it.
class InputField : public Component, public PointerHandler, public TextTarget {
 public:
  std::string value;
  int limit = 0;         // in UTF-16 units, as the server counts them; 0: none
  bool numeric = false;  // takes digits, and a minus in front
  bool secret = false;   // shows a dot for each letter
  bool interactable = true;
  Ref<Text> text, placeholder;

  const std::string& GetText() const { return value; }
  // Raises onChange, as typing does, if the text differs. A listener may set the text again.
  void SetText(const std::string& newText);
  void Activate() { TextTarget::Focus(this); }
  void Deactivate();
  bool IsFocused() const { return TextTarget::Focused() == this; }

  Listeners<std::string> onChange, onEndEdit,
      onSubmit;  // the end of editing comes with every loss of the focus
  Listeners<bool> onFocus;

  static int LengthOf(const std::string& text);  // in UTF-16 units

  void OnEnable() override;
  void OnDisable() override;
  void OnPointerClick(const PointerEvent&) override;
  void OnText(const std::string& typed) override;
  void OnKey(Input::Key key) override;
  void OnFocus(bool focused) override;

  FIELDS(InputField, value, limit, numeric, secret, interactable, text, placeholder)

 private:
  std::string Accepted(const std::string& wanted) const;
  std::string Shown(const std::string& typed) const;
  void Show();
  Routine Blink();

  size_t caret_ = 0;  // in bytes
  Ref<Node> mark_;
  RoutineHandle blinking_;
};

#pragma once

#include "engine/canvas/InputField.h"

namespace Social {

// Beside the input field of a team's name or description: takes out what may not stand there while it is
// typed.
class TeamTextField : public Component {
 public:
  bool isName = true;
  Listeners<> onChecked;  // the text has changed and is clean

  void OnCreate() override;
  InputField& field() const;
  const std::string& text() const { return field().GetText(); }
  void SetText(const std::string& text) { field().SetText(text); }

  // For a name: whether a team may be called so.
  bool IsValidName() const;
  // Says what a name lacks, if anything.
  void TellWhatIsMissing(const char* emptyKey, const char* shortKey) const;

  FIELDS(TeamTextField, isName)

 private:
  void OnText(const std::string& value);
  void OnFocus(bool isFocused);
};

}  // namespace Social

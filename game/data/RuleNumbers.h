#pragma once

#include <string>

// Numbers of the rules that texts tell, by the names that stand in the texts: "{[MORE_SECONDS]} more
// seconds". They are filled in wherever the text is shown, from where the rule reads them.
class RuleNumbers {
 public:
  // Fills the places of a text that its caller has left.
  static void FillInto(std::string& text);
};

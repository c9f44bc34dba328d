#pragma once

#include <string>
#include <utility>
#include <vector>

class Text;

// What stands in a translation's places: {"NUM", "5"} goes into "{[NUM]}".
using I18nParams = std::vector<std::pair<std::string, std::string>>;

// Texts in the player's language. A term without a translation is shown as it is.
class I18nExtension {
 public:
  static std::string GetTextI18n(const std::string& term, const I18nParams& paramValues = {});
  // The label follows later changes of the language.
  static void SetTextI18n(Text* label, const std::string& key, const I18nParams& paramValues = {},
                          bool disableBestFit = false);
  static void SetTextNumber(Text* label, int number);
  static void SetTextString(Text* label, const std::string& value);
};

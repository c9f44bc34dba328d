#pragma once

#include <string>

#include "engine/object/Singleton.h"
#include "game/core/text/I18nExtension.h"

// The table of translations and the language in force, which is a saved setting. Until the player chooses one
// it is the device's.
class I18nManager : public SingletonPersistent<I18nManager> {
 public:
  // Fills the places of a text that its caller has left.
  static inline void (*fillRuleNumbers)(std::string& text) = [](std::string&) {};

  void OnCreate() override;

  std::string GetTextI18n(const std::string& term, const I18nParams& paramValues = {});
  // Unless told otherwise the label may shrink a little for a translation that is longer than its place.
  void SetLabelTerm(Text* label, const std::string& newTerm, const I18nParams& paramValues,
                    bool disableBestFit);
  bool CheckTermExist(const std::string& term);
  std::string GetCurrentLanguage();                     // "English" or "Vietnamese"
  void ChangeLanguage(const std::string& newLanguage);  // an unknown one changes nothing
};

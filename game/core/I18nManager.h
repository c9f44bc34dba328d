#pragma once

#include <map>
#include <string>

#include "engine/object/Singleton.h"
#include "game/core/I18nExtension.h"

// The table of translations and the language in force, which is a saved setting.
class I18nManager : public SingletonPersistent<I18nManager> {
 public:
  std::string GetTextI18n(const std::string& term, const I18nParams& paramValues = {});
  void SetLabelTerm(Text* label, const std::string& newTerm, const I18nParams& paramValues,
                    bool disableBestFit);
  bool CheckTermExist(const std::string& term);
  std::string GetCurrentLanguage();                     // "English", "Vietnamese"
  void ChangeLanguage(const std::string& newLanguage);  // an unknown one changes nothing
};

/*
 * Passes requests for translated text on to the one I18nManager. Numbers and ready strings go the
 * same way, as the value of a term, so that such labels are bound like the others.
 */
#include "game/core/text/I18nExtension.h"

#include "game/core/text/I18nManager.h"

std::string I18nExtension::GetTextI18n(const std::string& term, const I18nParams& paramValues) {
  return I18nManager::Instance().GetTextI18n(term, paramValues);
}

void I18nExtension::SetTextI18n(Text* label, const std::string& key, const I18nParams& paramValues,
                                bool disableBestFit) {
  I18nManager::Instance().SetLabelTerm(label, key, paramValues, disableBestFit);
}

void I18nExtension::SetTextNumber(Text* label, int number) { SetTextString(label, std::to_string(number)); }

void I18nExtension::SetTextString(Text* label, const std::string& value) {
  // SetLabelTerm shows a term that is not in the table as it is, so each language's files need
  // "empty_i2".
  SetTextI18n(label, "empty_i2", {{"VALUE", value}});
}

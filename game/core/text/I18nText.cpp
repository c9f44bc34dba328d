/*
 * Collects the listed keys and values at start and binds its node's label to the term.
 */
#include "game/core/text/I18nText.h"

#include "engine/canvas/Text.h"
#include "game/core/text/I18nExtension.h"

COMPONENT(I18nText);

void I18nText::OnStart() {
  I18nParams params;
  for (const KeyValueObj& param : i18n_params) params.emplace_back(param.key, param.value);
  I18nExtension::SetTextI18n(GetComponent<Text>(), key, params);
}

#pragma once

#include <string>
#include <vector>

#include "engine/object/ComponentType.h"

enum class KVValueType { INT, FLOAT, STRING };

struct KeyValueObj {
  std::string key, value;
  KVValueType type = KVValueType::STRING;
  FIELDS(KeyValueObj, key, value, type)
};

// Gives the label on its node a term with values for its places. A label with a plain term needs no such
// component.
class I18nText : public Component {
 public:
  std::string key;
  std::vector<KeyValueObj> i18n_params;

  void OnStart() override;
  FIELDS(I18nText, key, i18n_params)
};

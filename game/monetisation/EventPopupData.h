#pragma once

#include <string>

#include "engine/data/Fields.h"

// A popup that the server sends: where its files are, and under which name it opens.
struct EventPopupData {
  int id = 0;
  std::string asset_url;
  std::string bundle_name;
  FIELDS(EventPopupData, id, asset_url, bundle_name)
};

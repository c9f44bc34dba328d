#pragma once

#include "game/data/DataItemBase.h"

// Which tutorials and hints are done: 1 under the name of each.
class DataTutorial : public ObjectDictItem {
 public:
  using ObjectDictItem::ObjectDictItem;

 protected:
  bool IsWon(std::string_view) const override { return false; }
};

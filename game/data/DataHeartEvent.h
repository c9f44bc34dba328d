#pragma once

#include "game/data/DataItemBase.h"

// The world tour and the tulip event keep their progress under keys of their own. Both have hearts, which
// start full.
class DataWorldTour : public ObjectDictItem {
 public:
  using ObjectDictItem::ObjectDictItem;
  int Hearts();
  void SetHearts(int value);  // fires HeartChangeEvent
};

class DataTulip : public ObjectDictItem {
 public:
  using ObjectDictItem::ObjectDictItem;
  int Hearts();
  void SetHearts(int value);  // fires HeartChangeEvent
};

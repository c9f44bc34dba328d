#pragma once

#include "game/data/DataItemBase.h"
#include "game/data/GrowsBack.h"

struct TableGlobal;

// The world tour and the tulip event keep their progress under keys of their own. Both have hearts, which
// start full.
class DataHeartEvent : public ObjectDictItem {
 public:
  DataHeartEvent(std::string storageKey, int TableGlobal::*most)
      : ObjectDictItem(std::move(storageKey)), most_(most) {}

  int Hearts();
  void SetHearts(int value);  // fires HeartChangeEvent

 protected:
  bool IsWon(std::string_view key) const override { return key != "heart"; }

 private:
  int TableGlobal::*most_;
};
using DataWorldTour = DataHeartEvent;
using DataTulip = DataHeartEvent;

// How their hearts come back.
extern const GrowsBack kTourHearts, kTulipHearts;

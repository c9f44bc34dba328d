#pragma once

#include "game/data/DataItemBase.h"

// What the player did with the popups that the server sends: bought, ignored, not today.
class DataEventPopup : public DataItemBase {
 public:
  using DataItemBase::DataItemBase;

 protected:
  bool IsWon(std::string_view) const override { return false; }
};

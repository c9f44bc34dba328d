#pragma once

#include "game/data/DataItemBase.h"

// The version of each downloaded file under the file's key, 0 if it was never downloaded. Belongs to the
// device: it is not synced.
class DataDownLoad : public DataItemBase {
 public:
  using DataItemBase::DataItemBase;

 protected:
  bool IsWon(std::string_view) const override { return false; }
};

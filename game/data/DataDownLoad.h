#pragma once

#include "game/data/DataItemBase.h"

// The version of each downloaded file under the file's key, 0 if it was never downloaded. Belongs to the
// device: it is not synced.
class DataDownLoad : public DataItemBase {
 public:
  // Versions of the data that the game comes with; older downloads of it are not used.
  static constexpr int BuiltInVersion = 10303000;

  using DataItemBase::DataItemBase;

 protected:
  bool IsWon(std::string_view) const override { return false; }
};

#pragma once

#include <memory>

#include "engine/object/Action.h"

struct TableBackPack;

// The backpack, where booster cards turn into boosters. Nothing can be turned yet.
class BackPackManager {
 public:
  static void SetConvertDataConfigs(std::shared_ptr<const TableBackPack>) {}
  static bool HasEnoughCardsToConvert() { return false; }
  static Action<> CanAutoPopupBackpack() { return {}; }
};

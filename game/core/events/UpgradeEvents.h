#pragma once

#include <string>

// Upgrades and decorations of a restaurant.

enum class UpgradeType;

// An upgrade was bought, or its delivery claimed.
struct UpgradeItemEvent {
  int id = 0;
  std::string configName;
  int hotelId = 0;
  int level = 0;
};
struct UpgradeUpdateUiEvent {
  int id = 0;
  std::string configName;
  UpgradeType upgradeType;
};
struct UpdateUpgradeProgress {};

struct DecorateFocusLoadSceneItem {
  int id = 0;
};
struct DecorateSaveItemFirstTime {
  int id = 0;
};

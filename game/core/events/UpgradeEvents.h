#pragma once

#include <memory>
#include <string>

// Upgrades and decorations of a restaurant.

enum class UpgradeType;
namespace Decorate {
struct ItemInfor;
}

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

// For decorations whose things can be touched and exchanged; ours neither fire nor hear these.
struct DecorateChangeEvent {
  std::shared_ptr<Decorate::ItemInfor> itemInfor;
  int indexUse = 0;
};
struct DecorateCancelEvent {
  int id = 0;
};
struct DecorateDoItemEvent {
  int id = 0;
};
struct DecorateSaveItem {
  int id = 0;
};
struct DecoratePointerDownEvent {
  int id = 0;
};
struct DecoratePointerUpEvent {
  int id = 0;
};

#pragma once

#include "engine/canvas/Image.h"
#include "engine/canvas/Text.h"

struct UpgradeData;

enum class Upgrade_Property { Production_Time, Food_Price, Quantity };
inline constexpr const char* kUpgradePropertyNames[] = {"Production_Time", "Food_Price", "Quantity"};
constexpr auto& EnumNames(Upgrade_Property) { return kUpgradePropertyNames; }

// One value of an item: what it is now, and what it becomes.
class UpgradePropertyItem : public Component {
 public:
  Upgrade_Property property = Upgrade_Property::Production_Time;
  Ref<Image> imgIconBig, imgIconNormal, imgArrow;
  Ref<Text> txtTitle, txtCurrent, txtNext, txtFull;

  // Hides itself when an upgrade leaves the value as it is.
  void ShowChange(const UpgradeData& now, const UpgradeData& next);
  // Hides itself when the item has no such value.
  void ShowTop(const UpgradeData& row);

  FIELDS(UpgradePropertyItem, property, imgIconBig, imgIconNormal, imgArrow, txtTitle, txtCurrent, txtNext,
         txtFull)

 private:
  float ValueOf(const UpgradeData& row) const;
  std::string TextOf(const UpgradeData& row) const;
  void SetFullMode(bool isFull);
};

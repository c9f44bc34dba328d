/*
 * Shows one value of an upgrade row, chosen by the property field. ShowChange sets the current and
 * next values side by side, while ShowTop shows a single value; SetFullMode switches between the
 * two sets of parts. Both public methods also decide whether the whole line is visible.
 */
#include "game/progression/upgrades/UpgradePropertyItem.h"

#include <fmt/format.h>

#include "game/progression/upgrades/UpgradeConfig.h"

COMPONENT(UpgradePropertyItem);

float UpgradePropertyItem::ValueOf(const UpgradeData& row) const {
  switch (property) {
    case Upgrade_Property::Production_Time:
      return row.productionTime;
    case Upgrade_Property::Food_Price:
      return static_cast<float>(row.foodPrice);
    case Upgrade_Property::Quantity:
      return static_cast<float>(row.quantity);
  }
  // Reached only if property holds a number outside the enum.
  return 0;
}

std::string UpgradePropertyItem::TextOf(const UpgradeData& row) const {
  // The g format drops trailing zeros: 2.50 seconds becomes "2.5s" and a price of 12 stays "12".
  return fmt::format("{:g}{}", ValueOf(row), property == Upgrade_Property::Production_Time ? "s" : "");
}

void UpgradePropertyItem::SetFullMode(bool isFull) {
  txtFull->node().SetActive(isFull);
  imgIconNormal->node().SetActive(isFull);
  txtCurrent->node().SetActive(!isFull);
  txtNext->node().SetActive(!isFull);
  imgArrow->node().SetActive(!isFull);
  imgIconBig->node().SetActive(!isFull);
}

void UpgradePropertyItem::ShowChange(const UpgradeData& now, const UpgradeData& next) {
  bool isChanged = ValueOf(now) != ValueOf(next);
  node().SetActive(isChanged);
  if (!isChanged) return;
  SetFullMode(false);
  txtCurrent->SetText(TextOf(now));
  txtNext->SetText(TextOf(next));
}

void UpgradePropertyItem::ShowTop(const UpgradeData& row) {
  node().SetActive(ValueOf(row) > 0);
  SetFullMode(true);
  txtFull->SetText(TextOf(row));
}

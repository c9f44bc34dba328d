/*
 * Maps the type of a booster to the key of its translated name through a small fixed table.
 */
#include "game/goals/chapters/ChapterUtils.h"

std::string ChapterUtils::GetI18nBoostKey(std::string_view boostType) {
  constexpr std::pair<std::string_view, const char*> kNames[] = {
      {"Cupcake", "cupcake"},          {"NoBurnt", "noburnt"},          {"InstantServe", "instant_serve"},
      {"InstantCook", "instant_cook"}, {"FreezeCombo", "freeze_combo"}, {"DoubleCoin", "double_coin"},
      {"Pudding", "pudding"},          {"Groceries", "groceries"}};
  // A card shares the name of its booster: "CardPudding" becomes "Pudding" and gives
  // "Booster/pudding_name".
  std::string_view booster = boostType.starts_with("Card") ? boostType.substr(4) : boostType;
  for (const auto& [type, name] : kNames)
    if (type == booster) return std::string("Booster/") + name + "_name";
  return "Boost Type";
}

#pragma once

#include <string>

// The kinds of booster and booster card. Numbers and names are saved, sent and written in tables: neither may
// change.
enum class BoostType {
  NoBurnt,
  Pudding,
  Cupcake,
  InstantCook,
  DoubleCoin,
  InfiniteLives,
  CardNoBurnt,
  CardInstantCook,
  CardDoubleCoin,
  CardPudding,
  CardCupcake,
  NoBurntUnlimit,
  InstantCookUnlimit,
  DoubleCoinUnlimit,
  MiniGameReset,
  MiniGameUndo,
  MiniGameAddTube,
  MiniGameHint,
  FreezeCombo,
  InstantServe,
  Groceries,
  CardInstantServe,
  CardFreezeCombo,
  CardGroceries,
  FreezeComboUnlimit,
  InstantServeUnlimit,
  NMT,  // the offers to go on after a lost level: more time,
  NMC,  // more customers,
  NSC,  // a second chance
  None,
  CardNmt,
  CardNmc,
  CardNsc,
};

inline constexpr const char* kBoostTypeNames[] = {"NoBurnt",
                                                  "Pudding",
                                                  "Cupcake",
                                                  "InstantCook",
                                                  "DoubleCoin",
                                                  "InfiniteLives",
                                                  "CardNoBurnt",
                                                  "CardInstantCook",
                                                  "CardDoubleCoin",
                                                  "CardPudding",
                                                  "CardCupcake",
                                                  "NoBurntUnlimit",
                                                  "InstantCookUnlimit",
                                                  "DoubleCoinUnlimit",
                                                  "MiniGameReset",
                                                  "MiniGameUndo",
                                                  "MiniGameAddTube",
                                                  "MiniGameHint",
                                                  "FreezeCombo",
                                                  "InstantServe",
                                                  "Groceries",
                                                  "CardInstantServe",
                                                  "CardFreezeCombo",
                                                  "CardGroceries",
                                                  "FreezeComboUnlimit",
                                                  "InstantServeUnlimit",
                                                  "NMT",
                                                  "NMC",
                                                  "NSC",
                                                  "None",
                                                  "CardNmt",
                                                  "CardNmc",
                                                  "CardNsc"};
constexpr auto& EnumNames(BoostType) { return kBoostTypeNames; }

// The name of the kind, or its number if it has none.
std::string ToString(BoostType type);
// Cards are collected and turned into boosters; they are not used in a level.
bool IsBoosterCard(BoostType type);

/*
 * Describes the bakery's tuning as a single record rather than a list: cakes, cooldown and gem
 * price, plus two lists of bands. A band of capacityLevel ties a range of levels to a capacity and
 * an upgrade price, while a band of skipCd ties a range of time to a gem price.
 */
#pragma once

#include <vector>

#include "game/data/tables/TableBase.h"

// The bakery that bakes cupcake boosters while the player is away.
struct CapacityLevel {
  int levelFrom = 0;
  int levelTo = 0;
  int maxCapacity = 0;
  int gemToUpgrade = 0;
  FIELDS(CapacityLevel, levelFrom, levelTo, maxCapacity, gemToUpgrade)
};

struct SkipCooldown {
  int timeFrom = 0;
  int timeTo = 0;
  int gemSpdUp = 0;
  FIELDS(SkipCooldown, timeFrom, timeTo, gemSpdUp)
};

struct CupcakeBakeryData {
  int cakeToGet = 0;
  int cooldownTime = 0;
  int gemToSkipCd = 0;
  std::vector<CapacityLevel> capacityLevel;
  std::vector<SkipCooldown> skipCd;
  FIELDS(CupcakeBakeryData, cakeToGet, cooldownTime, gemToSkipCd, capacityLevel, skipCd)
};

struct TableCupcakeBakery : ConfigTable<TableCupcakeBakery> {
  static constexpr const char* FILE_NAME = "table_cupcake_bakery.json";
  CupcakeBakeryData configs;
  auto& Content() { return configs; }
};

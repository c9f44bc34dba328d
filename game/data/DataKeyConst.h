#pragma once

// Keys that several classes share. The first four are followed by the number of a restaurant or region.
struct DataKeyConst {
  static constexpr const char* KEY_UNLOCK = "u";
  static constexpr const char* KEY_COIN = "c";
  static constexpr const char* KEY_LEVEL = "lv";
  static constexpr const char* KEY_UPGRADE = "up";

  static constexpr const char* DATA_CURRENCY_INT = "cr_i";
  static constexpr const char* DATA_MINIGAME = "minigame";
  static constexpr const char* DATA_ACHIEVEMENT = "achi";
  static constexpr const char* DATA_COMMON = "common";
  static constexpr const char* DATA_DAILYQUEST = "daily_quest";
  static constexpr const char* DATA_TUTORIAL = "tutorial";
  static constexpr const char* DATA_STARTERPACK = "starter_pack";
  static constexpr const char* DATA_DOWNLOAD = "dl";
  static constexpr const char* DATA_TYPE_INT = "_i";
  static constexpr const char* DATA_TYPE_STRING = "_s";
  static constexpr const char* DATA_TYPE_FLOAT = "_f";
};

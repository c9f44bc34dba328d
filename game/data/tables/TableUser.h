#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "game/data/tables/TableBase.h"

// Pictures that a player can be shown with.
struct UserAvatarData {
  int id = 0;
  std::string img;
  FIELDS(UserAvatarData, id, img)
};

struct TableUserAvatar : ConfigTable<TableUserAvatar> {
  static constexpr const char* FILE_NAME = "table_user_avatar.json";
  std::vector<UserAvatarData> data;
  auto& Content() { return data; }
};

// Countries and how much their players tend to spend: tier 1 the most. Codes are in lower case.
struct CountryData {
  std::string code;
  std::string name;
  int tier = 5;
  FIELDS(CountryData, code, name, tier)
};

struct TableCountry : ConfigTable<TableCountry> {
  static constexpr const char* FILE_NAME = "table_country.json";
  std::vector<CountryData> countryDatas;
  auto& Content() { return countryDatas; }

  // By code or by name, exactly as written.
  const CountryData* getCountry(std::string_view country) const;
};

struct LanguageData {
  int id = 0;
  std::string name;
  std::string display;
  int hide = 0;
  FIELDS(LanguageData, id, name, display, hide)
};

struct TableLanguage : ConfigTable<TableLanguage> {
  static constexpr const char* FILE_NAME = "table_language.json";
  std::vector<LanguageData> configs;
  auto& Content() { return configs; }
};

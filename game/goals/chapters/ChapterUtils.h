#pragma once

#include <string>
#include <string_view>

// Texts that the quests of chapters and days share.
class ChapterUtils {
 public:
  // The term for the name of a booster, or of its card; "Boost Type" for what is none.
  static std::string GetI18nBoostKey(std::string_view boostType);
};

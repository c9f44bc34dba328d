/*
 * Checks that game texts take their numbers from the tables. One test alters a table value in
 * memory and expects to find it in the finished text; the other reads every English and Vietnamese
 * text file and rejects digits outside placeholders.
 */
#include <gtest/gtest.h>

#include <filesystem>
#include <regex>
#include <set>

#include "engine/data/Files.h"
#include "engine/data/Json.h"
#include "game/core/text/I18nExtension.h"
#include "game/data/tables/TableGlobal.h"
#include "game/data/tables/TableManager.h"
#include "tests/Play.h"

TEST(Texts, TellARulesNumbersFromWhereItReadsThem) {
  EngineTest engine;
  ASSERT_TRUE(TableManager::Instance().Init());
  TableManager::Instance().tableGlobal->timeAddNMT = 45;
  std::string told = I18nExtension::GetTextI18n("Booster/more_time_des");
  EXPECT_NE(told.find("45"), told.npos) << told;
}

// A number that is written by hand is wrong as soon as its table changes: it belongs into RuleNumbers.cpp or
// comes from who shows the text.
TEST(Texts, RepeatNoNumberByHand) {
  // Terms that may hold a digit. A listed term without one does not fail.
  const std::set<std::string> names{
      "Achievement/content_achi9", "Achievement/content_achi10", "Achievement/content_achi11",
      "ChefRace/rule_place",       "DailyBonus/double",          "Event/sale_title",
      "Login/too_short",           "PhotoPuzzle/double_clover",  "Shop/buy2get1"};
  // Placeholders are cut out before digits are looked for: "{0} of 3" fails because of the 3, not
  // the 0.
  const std::regex places(R"(\{[^}]*\})"), digit("[0-9]");
  for (const char* language : {"en", "vi"})
    for (const auto& file : std::filesystem::directory_iterator(ContentFolder() + "/texts/" + language)) {
      if (file.path().stem() == "samples") continue;
      Json texts = Json::Parse(Files::Read(file.path()).value_or(""));
      for (const auto& [term, text] : texts.Members())
        if (std::regex_search(std::regex_replace(text.AsText(), places, ""), digit)) {
          EXPECT_TRUE(names.contains(term)) << language << " " << term << ": " << text.AsText();
        }
    }
}

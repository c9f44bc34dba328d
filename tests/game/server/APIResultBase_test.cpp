/*
 * Checks that a reply's msg_params, given as an object or as a string holding JSON, become text
 * values, and that unreadable ones leave the rest of the reply intact.
 */
#include "game/server/requests/APIResultBase.h"

#include <gtest/gtest.h>

#include "tests/Play.h"

TEST(APIResultBase, TheValuesOfAMessageAreReadIfTheyCanBe) {
  using Values = std::map<std::string, std::string>;
  // The number 3 arrives as the text "3"; cut-off JSON gives an empty map.
  const std::pair<const char*, Values> cases[] = {
      {R"("{\"NAME\": \"Mai\", \"NUM\": 3}")", {{"NAME", "Mai"}, {"NUM", "3"}}},
      {R"({"NAME": "Mai"})", {{"NAME", "Mai"}}},
      {R"("Mai")", {}},
      {R"("{\"NAME\": ")", {}},
  };
  EngineTest engine;
  for (const auto& [given, values] : cases) {
    SCOPED_TRACE(given);
    APIResultBase reply;
    reply.Parse(R"({"success": 1, "msg": "hello", "msg_params": )" + std::string(given) + "}");
    EXPECT_EQ(reply.msg_params_dict, values);
    EXPECT_TRUE(reply.IsSucessRequest());
    EXPECT_EQ(reply.msg, "hello");
  }
}

/*
 * Checks how values travel between JSON text, MessagePack bytes and C++ records, and the MD5 and
 * Base64 helpers. The records declare their members with FIELDS, and their defaults differ from
 * zero where a test must see whether a missing key left a member alone.
 */
#include "engine/data/Json.h"

#include <gtest/gtest.h>

#include <climits>

#include "engine/data/Cipher.h"
#include "engine/data/Fields.h"
#include "engine/data/OrderedMap.h"

namespace {

enum class Kind : uint8_t { None, Small, Large };

struct Inner {
  int count = 3;
  std::string name = "inner";
  FIELDS(Inner, count, name)
};
struct Base {
  int id = 7;
  FIELDS(Base, id)
};
struct Everything : Base {
  bool flag = true;
  float share = 0.1f;
  int64_t large = 0;
  Kind kind = Kind::Small;
  std::vector<int> list{1, 2};
  std::map<int, std::string> texts{{1, "one"}};
  OrderedMap<int, int> order;
  Inner nested;
  std::optional<Inner> maybe;
  std::vector<std::vector<Inner>> rows;
  FIELDS(Everything, flag, share, large, kind, list, texts, order, nested, maybe, rows)
};

}  // namespace

TEST(Json, RecordsAreFilledInPlaceAndWrittenInOrder) {
  // Missing keys keep the default, unknown ones are skipped and numbers may come as text. Lists
  // are appended to, so [3] gives 1, 2, 3, while a map entry with the same key is replaced. The
  // large number is 2^53 + 1, which a double cannot hold, so it must be read as an integer.
  auto read = FromJson<Everything>(
      R"({"id": 8.0, "unknown": [{}], "share": "0.25", "large": 9007199254740993, "kind": 2, "list": [3],
      "texts": {"2": "two", "1": "uno"}, "order": {"9": 1, "-4": 2, "5": 3}, "nested": {"count": "12"}, "maybe": {}, "rows": [[{}, {"count": 1}], []]})");
  EXPECT_EQ(
      ToJson(read).Write(),
      R"({"id":8,"flag":true,"share":0.25,"large":9007199254740993,"kind":2,"list":[1,2,3],"texts":{"1":"uno","2":"two"},)"
      R"("order":{"9":1,"-4":2,"5":3},"nested":{"count":12,"name":"inner"},"maybe":{"count":3,"name":"inner"},)"
      R"("rows":[[{"count":3,"name":"inner"},{"count":1,"name":"inner"}],[]]})");
  // A copy by way of the text is the same again, except for what the constructor put into lists.
  Everything copy;
  // Reading appends, so without this the list would end up as 1, 2, 1, 2, 3.
  copy.list.clear();
  ReadInto(copy, Json::Parse(ToJson(read).Write()));
  EXPECT_EQ(ToJson(copy), ToJson(read));
  EXPECT_THROW(FromJson<Everything>(R"({"nested": {"count": "many"}})"), JsonError);
}

TEST(Json, NumbersRoundAndStayInRange) {
  struct Case {
    const char* text;
    int expected;
  };
  // Halves go to the even neighbour: 2.5 gives 2 and 3.5 gives 4. An integer too large for int is
  // held at the limit, whereas 1e300 below is refused.
  for (const Case& one : {Case{"2.5", 2}, Case{"3.5", 4}, Case{"-2.5", -2}, Case{R"("1.9")", 2},
                          Case{"true", 1}, Case{"5000000000", INT_MAX}})
    EXPECT_EQ(FromJson<int>(std::string_view(one.text)), one.expected) << one.text;
  EXPECT_THROW(FromJson<int>(std::string_view(R"("1,5")")), JsonError);
  EXPECT_THROW(FromJson<int>(std::string_view("1e300")), JsonError);
  EXPECT_EQ(Json(0.1f).Write(), "0.1");
  EXPECT_EQ(Json(1e20).Write(), "1e+20");
  EXPECT_EQ(Json(5.0).Write(), "5.0");
}

TEST(Json, ATextCutInsideACharacterStaysReadable) {
  // The last letter takes three bytes and two of them are left here. Each of the two comes back as
  // one replacement character, in keys as in values.
  std::string cut = std::string("Phở").substr(0, 4);
  EXPECT_EQ(Json::Parse(Json(Json::Map{{"name", cut}, {cut, "\x01\"\\"}}).Write()).Find("name")->Text(),
            "Ph\uFFFD\uFFFD");
  EXPECT_EQ(Json::Parse(Json("Phở 🍜").Write()).Text(), "Phở 🍜");
}

TEST(Json, BadTextsAreRefused) {
  // The long run of brackets must end in an error before nesting that deep can exhaust the stack.
  for (const std::string& text :
       {std::string(""), std::string("{"), std::string("{\"a\":1,}"), std::string("[1] 2"),
        std::string("nul"), std::string("\"\xff\""), std::string(100'000, '[')})
    EXPECT_THROW(Json::Parse(text), JsonError) << text.substr(0, 20);
}

// The byte literal below is split because a hex escape takes in every hex digit that follows:
// joined, \xa4 would swallow the "da" of data.
TEST(Json, MsgPackKeepsOrderAndKinds) {
  Json value = Json::Parse(
      R"({"z": 1, "a": [true, null, -5, 1.5, "phở", 9007199254740993], "m": {"2": {}, "1": []}})");
  std::string bytes = value.WriteMsgPack();
  EXPECT_EQ(Json::ParseMsgPack(bytes), value);
  // Written by another implementation: {"data": <3 bytes>, "n": 300}.
  EXPECT_EQ(Json::ParseMsgPack(std::string("\x82\xa4"
                                           "data\xc4\x03"
                                           "abc\xa1n\xcd\x01\x2c"))
                .Write(),
            R"({"data":"abc","n":300})");
  EXPECT_THROW(Json::ParseMsgPack(bytes.substr(0, bytes.size() - 2)), JsonError);
}

TEST(Cipher, KnownAnswers) {
  EXPECT_EQ(Cipher::Md5Hex("Phở"), "7930caee56529edc47bcba3d62f06b36");
  EXPECT_EQ(Cipher::ToBase64("any carnal pleas"), "YW55IGNhcm5hbCBwbGVhcw==");
  for (std::string text : {"", "a", "ab", "abc", "abcd"})
    EXPECT_EQ(Cipher::FromBase64(Cipher::ToBase64(text)), text);
  for (const char* text : {"YW5", "YW=5", "====", "Y\nW5"})
    EXPECT_THROW(Cipher::FromBase64(text), CipherError) << text;
}

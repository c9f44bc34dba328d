/*
 * Checks the dictionaries on which saved player data rests. An item keeps whole numbers, fractions
 * and texts under its key with the endings "_i", "_f" and "_s", whereas ObjectDictItem keeps all
 * kinds in one text under the bare key. The tests compare what a read returns, what stands in the
 * settings and what the sync journal holds for the server.
 */
#include "game/data/DataItemBase.h"

#include <gtest/gtest.h>

#include "engine/data/SettingsStore.h"
#include "game/data/DataCurrency.h"
#include "game/data/DataSyncUtils.h"
#include "tests/Play.h"

static std::string Saved(const std::string& key) { return SettingsStore::GetString(key); }
static std::string Journal() { return DataSyncUtils::SyncDatas().Write(); }

// A missing key reads as zero or empty text, and looking for it must leave no trace in the
// settings.
TEST(DataItemBase, ReadingWithoutADefaultSavesNothing) {
  EngineTest engine;
  DataItemBase item("x");
  ObjectDictItem objects("y");
  EXPECT_EQ(item.GetInt("a"), 0);
  EXPECT_EQ(item.GetFloat("a"), 0);
  EXPECT_EQ(item.GetString("a"), "");
  EXPECT_EQ(objects.GetInt("a"), 0);
  EXPECT_TRUE(SettingsStore::All().empty());
}

TEST(DataItemBase, ADefaultOnceReadIsTheValue) {
  EngineTest engine;
  DataItemBase item("x");
  EXPECT_EQ(item.GetInt("a", 3), 3);
  // The first read saved its default of 3, so the different default given here no longer counts.
  EXPECT_EQ(item.GetInt("a", 5), 3);
  EXPECT_EQ(Journal(), "{}") << "the server has the same defaults for whole numbers";
  EXPECT_EQ(item.GetString("t", "hi"), "hi");
  EXPECT_EQ(item.GetFloat("f", 1.5f), 1.5f);
  EXPECT_EQ(Journal(), R"({"x_s":{"ch":{"t":"hi"}},"x_f":{"ch":{"f":1.5}}})");
  ObjectDictItem objects("y");
  EXPECT_EQ(objects.GetInt("a", 3), 3);
  EXPECT_EQ(objects.GetInt("a", 7), 3);
  EXPECT_EQ(Saved("x_i") + Saved("x_f") + Saved("x_s") + Saved("y"), R"({"a":3}{"f":1.5}{"t":"hi"}{"a":3})");
}

TEST(DataItemBase, AWriteIsSavedAndReportedAtOnceForEveryReader) {
  EngineTest engine;
  DataItemBase item("x");
  item.GetInt("seen", 1);
  item.SetInt("a", 2);
  EXPECT_EQ(Saved("x_i"), R"({"a":2,"seen":1})");
  EXPECT_EQ(Journal(), R"({"x_i":{"ch":{"a":2}}})");
  EXPECT_EQ(DataItemBase("x").GetInt("a"), 2);
  item.SetInt("a", 4);
  // After a reset the value must come back from the settings, where the write has already put it.
  item.Reset();
  EXPECT_EQ(item.GetInt("a"), 4);
  { DataItemBase("x").SetInt("b", 5); }
  EXPECT_EQ(DataItemBase("x").GetInt("b"), 5) << "saved although the item has gone";
}

TEST(DataItemBase, UnreadableTextReadsAsEmptyAndIsKeptAside) {
  // Three ways to be unreadable: a list instead of a dictionary, a text cut short, and a map where
  // a number belongs.
  for (std::string text : {"[1,2]", "{\"a\":", "{\"a\":{}}"}) {
    Play().RunEngine([&] {
      SettingsStore::SetString("x_i", text);
      // Two fresh items read the same broken text, yet just one copy of it may be put aside.
      for (int time = 0; time < 2; ++time) EXPECT_EQ(DataItemBase("x").GetInt("a"), 0);
      DataItemBase("x").SetInt("b", 1);
      EXPECT_EQ(Saved("x_i"), R"({"b":1})");
      int copies = 0;
      for (const auto& [key, value] : SettingsStore::All())
        if (value == SettingsStore::Value(text) && key != "x_i") ++copies;
      EXPECT_EQ(copies, 1);
      EXPECT_EQ(Journal(), R"({"x_i":{"ch":{"b":1}}})");
    });
  }
}

TEST(DataItemBase, NumbersOfAnyKindAreReadFromTheObjectDictionary) {
  EngineTest engine;
  SettingsStore::SetString(
      "y", R"({"text":"12","half":2.5,"more":3.5,"word":"many","huge":99999999999,"map":{}})");
  ObjectDictItem item("y");
  struct {
    const char* key;
    int whole;
  } cases[] = {{"text", 12}, {"half", 2}, {"more", 4}, {"word", 0}, {"huge", 2147483647}, {"map", 0}};
  // Halves go to the even neighbour, so 2.5 gives 2 and 3.5 gives 4. A number too large stops at
  // the largest int, and a word or a map gives 0.
  for (auto [key, whole] : cases) EXPECT_EQ(item.GetInt(key), whole) << key;
  EXPECT_EQ(item.GetFloat("half"), 2.5f);
  EXPECT_EQ(item.GetString("text"), "12");
}

TEST(DataItemBase, ClearingEmptiesADictionaryAndSendsItWhole) {
  EngineTest engine;
  DataItemBase item("x");
  item.SetInt("a", 1);
  item.SetFloat("f", 1);
  item.ClearIntValues();
  item.ClearFloatValues();
  EXPECT_EQ(Saved("x_i"), "{}");
  // Cleared whole numbers stay behind as an empty dictionary, cleared fractions leave no text.
  EXPECT_EQ(Saved("x_f"), "");
  EXPECT_EQ(item.GetInt("a"), 0);
  EXPECT_EQ(DataSyncUtils::GetListCategoryForceSet(), (std::vector<std::string>{"x_i", "x_f"}));
  item.SetInt("b", 2);
  EXPECT_EQ(Saved("x_i"), R"({"b":2})");
}

TEST(DataItemBase, ACopyForComparingNeverTouchesWhatIsSaved) {
  EngineTest engine;
  DataItemBase("cr").SetInt("pg", 7);
  // The write above is itself reported, so the journal has to be emptied or the last check would
  // find something to sync.
  DataSyncUtils::ClearSyncDatas();
  auto before = SettingsStore::All();
  DataCurrency server;
  server.LoadAll(R"({"pg":100,"lv3":4})");
  EXPECT_EQ(server.Gems(), 100);
  EXPECT_EQ(server.GetLevelMap(3), 4);
  EXPECT_EQ(server.Clover(), 0);
  EXPECT_EQ(server.GetString("none", "default"), "default");
  // Neither writing nor clearing may reach the settings once the item was filled with a server's
  // text.
  server.SetInt("pg", 1);
  server.ClearIntValues();
  EXPECT_EQ(SettingsStore::All(), before);
  EXPECT_FALSE(DataSyncUtils::IsNeedSync());
}

TEST(DataItemBase, GivenTextsTakeThePlaceOfTheSavedOnesUntilTheNextWrite) {
  EngineTest engine;
  DataItemBase item("x");
  item.SetInt("a", 1);
  item.SetString("t", "kept");
  item.LoadAll(R"({"a":9})");
  EXPECT_EQ(item.GetInt("a"), 9);
  EXPECT_EQ(item.GetString("t"), "kept");
  EXPECT_EQ(Saved("x_i"), R"({"a":1})");
  // A write saves the whole dictionary, so the 9 that was only loaded now reaches the settings
  // together with the new value.
  item.SetInt("b", 2);
  EXPECT_EQ(Saved("x_i"), R"({"a":9,"b":2})");
}

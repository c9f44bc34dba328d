/*
 * Checks which set of tables the game reads: the built-in one under the content directory or a
 * downloaded one under the data directory. The download cases copy the built-in set, change
 * restaurant 1 from 40 to 77 levels, store a version and call Init, so that the level count tells
 * which set won. Broken or missing files are judged by the errors that the log listener collects.
 * The last two cases look at how a file merges with a record's defaults and at the choice of a
 * drink list.
 */
#include "game/data/tables/TableManager.h"

#include <gtest/gtest.h>

#include <filesystem>

#include "engine/data/Files.h"
#include "engine/data/Log.h"
#include "game/data/DataDownLoad.h"
#include "game/data/DataManager.h"
#include "game/data/EncryptUtils.h"
#include "game/data/tables/RestDataManager.h"
#include "game/data/tables/TableDailyHappiness.h"
#include "game/data/tables/TableGlobal.h"
#include "game/data/tables/TableMap.h"
#include "game/data/tables/TableUser.h"
#include "tests/Play.h"

namespace fs = std::filesystem;
using namespace std::string_view_literals;

namespace {

// Errors of the log, from here on.
std::vector<std::string> errors;
void ListenForErrors() {
  errors.clear();
  Log::listener = [](LogLevel level, const std::string& text) {
    if (level == LogLevel::Error) errors.push_back(text);
  };
}

std::string DownloadedPath(const std::string& file) { return TableBase::GetConfigRemoteFilePath(file); }
void WriteTable(const std::string& path, const std::string& json) {
  Files::Write(path, EncryptUtils::EncryptStringDefault(json));
}

// All tables as downloads, where restaurant 1 has 77 levels.
void DownloadTables(int version) {
  // This copy has no option to overwrite, so it throws where the files already exist. It needs a
  // fresh data directory and has to come before the changed map table is written.
  fs::copy(App::Settings().content + "/tables", App::Settings().data + "/game_config",
           fs::copy_options::recursive);
  WriteTable(DownloadedPath(TableMap::FILE_NAME), R"([{"rest_id":1,"region_id":1,"total_level":77}])");
  DataManager::Get().download.SetInt("game_config", version);
}

}  // namespace

TEST(TableManager, DownloadedTablesAreUsedOnlyWhenNewer) {
  struct Case {
    int version, levels;
  };
  EngineTest engine;
  DownloadTables(0);
  // The last two versions stand on either side of the limit: 10303000 still gives the built-in 40,
  // and one more gives the 77 of the download.
  for (auto [version, levels] : {Case{0, 40}, {10303000, 40}, {10303001, 77}}) {
    DataManager::Get().download.SetInt("game_config", version);
    ASSERT_TRUE(TableManager::Instance().Init());
    EXPECT_EQ(RestDataManager::GetTotalLevel(1), levels) << version;
  }
}

TEST(TableManager, ABrokenDownloadIsLeftForTheBuiltInTables) {
  struct Case {
    const char *file, *error;
  };
  // A missing file has a fixed message. For one that cannot be read, the comparison ends after the
  // file name, as starts_with leaves the rest open.
  for (auto [file, error] :
       {Case{"table_social.json", "table_social.json: file REMOTE config cannot be NULL"},
        {"table_global.json", "table_global.json: "}}) {
    EngineTest engine;
    DownloadTables(10303001);
    if (file == std::string("table_social.json"))
      Files::Remove(DownloadedPath(file));
    else
      Files::Write(DownloadedPath(file), "half a fi");
    ListenForErrors();
    EXPECT_TRUE(TableManager::Instance().Init());
    ASSERT_EQ(errors.size(), 1u);
    EXPECT_TRUE(errors[0].starts_with(std::string("msg : ") + error)) << errors[0];
    EXPECT_EQ(RestDataManager::GetTotalLevel(1), 40);
    // Init has returned true on the strength of the built-in tables, yet this flag reads false.
    EXPECT_FALSE(TableManager::Instance().IS_INIT);
    Log::listener = nullptr;
  }
}

TEST(TableManager, ADownloadNeedNotBringTheTablesOfEveryFeature) {
  EngineTest engine;
  DownloadTables(10303001);
  Files::Remove(DownloadedPath(TableCountry::FILE_NAME));
  ASSERT_TRUE(TableManager::Instance().Init());
  // 77 shows that the download is used as a whole although one of its tables is missing, and the
  // country is found all the same.
  EXPECT_EQ(RestDataManager::GetTotalLevel(1), 77);
  EXPECT_NE(TableManager::Instance().tableCountry->getCountry("vn"), nullptr);
}

TEST(TableManager, ABrokenBuiltInTableIsNamedAndEndsNothing) {
  Play play;
  // The case spoils a table, so it works on its own copy of the content.
  std::string content = play.settings.data + "-content";
  fs::create_directories(content);
  fs::copy(play.settings.content + "/tables", content + "/tables", fs::copy_options::recursive);
  WriteTable(content + "/tables/table_booster.json", R"([{"cost":"a lot"}])");
  play.settings.content = content;
  play.RunEngine([&] {
    ListenForErrors();
    EXPECT_FALSE(TableManager::Instance().Init());
    ASSERT_EQ(errors.size(), 1u);
    EXPECT_NE(errors[0].find("table_booster.json"), std::string::npos) << errors[0];
    WriteTable(content + "/tables/table_booster.json", "[]");
    EXPECT_TRUE(TableManager::Instance().Init());
  });
  fs::remove_all(content);
}

TEST(TableManager, AFileAddsToTheDefaultsOfItsRecord) {
  auto global =
      FromJson<TableGlobal>(R"({"comeBackPushInteval":[3600], "unlockTeam":{"level":8}, "more":1})"sv);
  // A list in the file is added behind the defaults: five of them, then 3600. A single value
  // replaces its default, and an unknown name such as "more" is passed over.
  EXPECT_EQ(global.comeBackPushInteval, (std::vector<int>{21600, 21600, 43200, 86400, 86400, 3600}));
  EXPECT_EQ(global.heartInterval, 1800);
  EXPECT_EQ(global.unlockTeam.restId, 1);
  EXPECT_EQ(global.unlockTeam.level, 8);
  EXPECT_EQ(global.unlockTeam.level_btn, -1);
  EXPECT_EQ(FromJson<TableDailyHappiness>(R"({"listQuoteIdI2Multi":[200]})"sv).listQuoteIdI2Multi.size(), 8u);
}

TEST(TableGlobal, DrinksOfARestaurantAreFoundBeforeThoseOfAllOthers) {
  EngineTest engine;
  auto& table = *TableManager::Instance().tableGlobal;
  EXPECT_TRUE(TableGlobal::GetListDrinkByRest(4).empty());
  // The entry under -1 serves restaurants without a list of their own: 4 finds juice, while 3 has
  // no entry and gets water.
  table.listDrinkByRest = {{-1, {"water"}}, {2, {"tea"}}, {4, {"juice"}}};
  EXPECT_EQ(TableGlobal::GetListDrinkByRest(4), std::vector<std::string>{"juice"});
  EXPECT_EQ(TableGlobal::GetListDrinkByRest(3), std::vector<std::string>{"water"});
}

/*
 * Checks how changes to the saved game are noted until they are sent. Single changes go into a
 * journal of changed and deleted keys by category, while categories that must go whole stand in a
 * list of their own. The journal ends with the engine; the list outlives it. Each RunEngine is one
 * life of the game on the same stored data, so the later blocks build on what the earlier ones
 * left.
 */
#include "game/data/DataSyncUtils.h"

#include <gtest/gtest.h>

#include "engine/data/SettingsStore.h"
#include "tests/Play.h"

TEST(DataSyncUtils, TheLastChangeOfAKeyIsNotedOnce) {
  EngineTest engine;
  DataSyncUtils::AddChangedKey("cr_i", "gem", 5);
  DataSyncUtils::AddChangedKey("cr_i", "gem", 7);
  DataSyncUtils::AddChangedKey("cr_i", "heart", 1);
  // A key stands either in "ch" or in "del", wherever its last note put it: heart is changed, then
  // deleted, and ends in "del" alone; old goes the other way and ends as 2.
  DataSyncUtils::AddDeletedKey("cr_i", "heart");
  DataSyncUtils::AddDeletedKey("cr_i", "old");
  DataSyncUtils::AddChangedKey("cr_i", "old", 2);
  // These belong to the device or the login.
  DataSyncUtils::AddChangedKey("dl_i", "map", 1);
  DataSyncUtils::AddChangedKey("common_s", "country", "VN");
  DataSyncUtils::AddDeletedKey("evt_popup_s", "1");
  EXPECT_EQ(DataSyncUtils::SyncDatas().Write(), R"({"cr_i":{"ch":{"gem":7,"old":2},"del":["heart"]}})");
}

TEST(DataSyncUtils, CategoriesToSendWholeSurviveARestart) {
  Play play;
  play.RunEngine([] {
    DataSyncUtils::AddChangedKey("achi", "3", 1);
    DataSyncUtils::AddCategoryForceSet("achi");
    DataSyncUtils::AddCategoryForceSet("achi");
    // What goes whole needs no single notes: the change of key 3 is gone from the journal once
    // achi is forced.
    EXPECT_EQ(DataSyncUtils::SyncDatas().Size(), 0);
  });
  play.RunEngine([] {
    EXPECT_EQ(DataSyncUtils::GetListCategoryForceSet(), std::vector<std::string>{"achi"});
    EXPECT_TRUE(DataSyncUtils::IsNeedSync());
    DataSyncUtils::ClearCategoryForceSet();
    DataSyncUtils::AddChangedKey("cr_i", "gem", 5);
  });
  // A change that was never sent goes whole after a restart, for what was noted of it is gone.
  play.RunEngine([] {
    EXPECT_EQ(DataSyncUtils::GetListCategoryForceSet(), std::vector<std::string>{"cr_i"});
    Json journal = DataSyncUtils::TakeSyncDatas();
    std::vector<std::string> forced = DataSyncUtils::TakeCategoryForceSet();
    // Forced after the list was taken, so it is no part of this push: settling cr_i must leave
    // achi standing.
    DataSyncUtils::AddCategoryForceSet("achi");
    DataSyncUtils::SettlePush(forced, true);
    EXPECT_EQ(DataSyncUtils::GetListCategoryForceSet(), std::vector<std::string>{"achi"});
    // The game ends while that is on its way, and something else has changed meanwhile.
    DataSyncUtils::TakeCategoryForceSet();
    DataSyncUtils::AddChangedKey("flp", "3", 1);
  });
  play.RunEngine([] {
    // achi was taken but never settled, so it comes back; flp had only its journal note, which
    // ended with the engine.
    EXPECT_EQ(DataSyncUtils::GetListCategoryForceSet(), (std::vector<std::string>{"achi", "flp"}));
  });
}

TEST(DataSyncUtils, LoggingOutForgetsThePlayerButNotTheDevice) {
  EngineTest engine;
  SettingsStore::SetInt("AvatarId", 4);
  SettingsStore::SetString("SyncToken", "abc");
  SettingsStore::SetString("language", "Vietnamese");
  SettingsStore::SetString("cr_i", "{}");
  SettingsStore::SetString("FORCE_CATE", "[]");
  DataSyncUtils::DeleteAllKeyWithIgnore();
  EXPECT_EQ(SettingsStore::GetInt("AvatarId"), 4);
  EXPECT_EQ(SettingsStore::GetString("SyncToken"), "abc");
  EXPECT_EQ(SettingsStore::GetString("language"), "Vietnamese");
  EXPECT_FALSE(SettingsStore::Has("cr_i"));
  EXPECT_FALSE(SettingsStore::Has("FORCE_CATE"));
}

/*
 * Checks that accounts survive what can happen to the files around them. One test runs
 * tools/setup.sh in a scratch folder and deletes the build between two runs; the other spoils the
 * database and starts a server on it.
 */
#include <gtest/gtest.h>
#include <unistd.h>

#include <cstdlib>
#include <filesystem>

#include "SourceFolder.h"
#include "engine/data/Files.h"
#include "tests/Play.h"
#include "tests/game/server/Account.h"
#include "tests/tools/GameServer.h"

namespace fs = std::filesystem;

// Whoever deletes what was built keeps all accounts, those from before, too.
TEST(Setup, AccountsOutlastTheBuild) {
  std::string root = fs::temp_directory_path().string() + "/setup-" + std::to_string(getpid());
  // Each call is a new bash that loads the script and joins the server again; the result is 0 only
  // if the whole chain succeeded.
  auto play = [&](const char* then) {
    std::string join = "cd " + root + " && mkdir -p build && . tools/setup.sh && join_server " +
                       ContentFolder() + " && " + then;
    return std::system(("bash -c '" + join + "'").c_str());
  };
  fs::create_directories(root + "/build/gameserver");
  fs::create_directory_symlink(SOURCE_FOLDER "/tools", root + "/tools");
  ASSERT_TRUE(Files::Write(root + "/build/gameserver/accounts.db", ""));
  ASSERT_EQ(play("curl -sf $server/ping"), 0);
  fs::remove_all(root + "/build");
  EXPECT_TRUE(fs::exists(root + "/save/accounts/accounts.db"));
  ASSERT_EQ(play("curl -sf $server/ping"), 0);
  fs::remove_all(root);
}

TEST(Setup, DamagedAccountsBeginAnew) {
  for (const char* damage : {"noise at its end", "a folder"}) {
    SCOPED_TRACE(damage);
    Play host;
    const std::string &folder = host.settings.data, file = folder + "/accounts.db";
    // This temporary server is gone at the end of the statement, leaving its database behind.
    GameServer{folder};
    // Moves what is still in the write-ahead log into the main file and empties the log, so that
    // the damage below hits the whole content.
    ChangeAccounts(folder, "PRAGMA wal_checkpoint(TRUNCATE)");
    std::string bytes = Files::Read(file).value();
    fs::remove(file);
    if (damage == std::string("a folder"))
      fs::create_directories(file);
    else
      Files::Write(file, bytes.substr(0, bytes.size() / 2) + std::string(bytes.size() / 2, 'x'));
    GameServer server(folder);
    EXPECT_NO_THROW(server.Post("/auth/user_login_by_device_id", R"({"device_id":"phone","user_id":0})"));
  }
}

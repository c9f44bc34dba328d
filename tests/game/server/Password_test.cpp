/*
 * Plays logins with a name and a password through the game's own login card, then checks what the
 * server, the log and the files give away. Phones run one after another against a GameServer whose
 * folder outlives it, so a test can stop the server, alter its accounts and start it again between
 * two runs. The helpers fill in the card, while PlayerBehind goes around the card and asks the
 * server directly with nothing but an account. Levels serve as fingerprints: each phone that
 * brings a game starts at a level by which that game is recognised on the other phone.
 */
#include <filesystem>
#include <optional>
#include <regex>

#include "engine/data/Files.h"
#include "engine/data/Log.h"
#include "engine/device/standins/DeviceMemory.h"
#include "game/server/account/SocialPlatformManager.h"
#include "tests/game/server/Account.h"
#include "tests/game/social/Team.h"
#include "tools/robot/hands/Lessons.h"

namespace fs = std::filesystem;

// The ở takes several bytes, so the password also has to survive typing, sending and comparing as
// UTF-8.
static const std::string kPassword = "phở-and-fries";

// Typing adds to what the field holds already, so what a call sends depends on whether the card
// has emptied the field since the last one. The tests below count on both.
static void Submit(const std::string& password, const std::string& button = "btnLogin") {
  Driver::Tap("Social/card/inputPassword");
  Driver::Type(password);
  Driver::Tap("Social/card/" + button);
  Driver::Wait(1);
}
static void OpenCard(const std::string& name) {
  APIServerManager::Instance().LoginFaceBook();
  Driver::Wait(0.5);
  Driver::Tap("Social/card/inputName");
  Driver::Type(name);
}

// Whose game a device gets that says it has this account; 0 for none.
static int PlayerBehind(const GameServer& server, const std::string& account, int player) {
  Json body = Json::Map{{"device_id", "eve"},
                        {"user_id", player},
                        {"username", account},
                        {"fullname", "Eve"},
                        {"avatar_url", ""}};
  // A refusal reaches the caller as an exception. Turning it into 0 lets a test compare the result
  // with a player's id without a case of its own for accounts that are turned down.
  try {
    return static_cast<int>(
        server.Post("/auth/user_login_by_cloud_username", body.Write()).Find("user_id")->AsInt());
  } catch (const std::runtime_error&) {
    return 0;
  }
}

static bool IsWrittenIn(const std::string& folder, const std::string& text) {
  // Database files are searched as raw bytes like the rest, so a secret is found there too if it
  // is stored as plain text. A file that cannot be read counts as empty.
  for (const auto& file : fs::recursive_directory_iterator(folder))
    if (file.is_regular_file() && Files::Read(file.path().string()).value_or("").find(text) != text.npos)
      return true;
  return false;
}

TEST(Password, LetsInWhoKnowsItAndIsKeptNowhere) {
  Play host;
  GameServer server(host.settings.data);
  Phone first(server, 9), second(server);
  first.Run([&] {
    std::string log;
    Log::listener = [&](LogLevel, const std::string& line) { log += line + "\n"; };
    Arrive();
    OpenCard("Ann");
    Submit("short");
    EXPECT_EQ(Driver::TextOf("Social/card/txtMistake"), "Type a password of at least 6 characters.");
    EXPECT_EQ(Driver::TextOf("Social/card/inputPassword"), "•••••");
    // The refused "short" is still in the field, so this makes "shortish", which is long enough.
    // The repetition "shortisk" differs in its last letter alone, and has as many letters.
    Submit("ish");
    Submit("shortisk", "btnCreate");
    EXPECT_EQ(Driver::TextOf("Social/card/txtMistake"), "The two passwords don't match. Try once more.");
    Submit(kPassword);
    EXPECT_FALSE(IsSocial()) << "not before it is typed again";
    Submit(kPassword, "btnCreate");
    ASSERT_TRUE(WaitFor(IsSocial));
    Driver::Wait(4);

    std::string account = DataLoginUtils::FaceBookId();
    // The account counts as a secret like the password, because the old way of logging in asks for
    // nothing else.
    for (const std::string& secret : {kPassword, account}) {
      EXPECT_EQ(log.find(secret), log.npos);
      EXPECT_FALSE(IsWrittenIn(host.settings.data, secret));
    }
    int player = DataLoginUtils::SyncUserId();
    // Another player asks about this one, and each word of the answer is then tried as an account.
    // The picture's address is the likeliest place for one to slip out, so the answer has to
    // contain it for the loop to mean anything.
    std::string seen =
        server
            .Post("/player/user_info_get_list", R"({"user_ids": [)" + std::to_string(player) + "]}",
                  OtherPlayer(server).token)
            .Write();
    EXPECT_NE(seen.find("/picture"), seen.npos);
    std::regex word(R"(\w+)");
    for (std::sregex_iterator one(seen.begin(), seen.end(), word), end; one != end; ++one)
      EXPECT_NE(PlayerBehind(server, one->str(), player), player) << one->str();
  });
  // On the phone just the password is searched for: the game there may keep the account to stay
  // logged in.
  EXPECT_FALSE(IsWrittenIn(first.settings.data, kPassword));
  second.Run([&] {
    Arrive();
    // The name was created as "Ann". That the complaint is about the password shows that capitals
    // make no difference in finding it.
    OpenCard("ann");
    Submit("open sesame");
    EXPECT_TRUE(Driver::TextOf("Social/card/txtMistake").starts_with("That's not the password"));
    server.Steer(R"({"faults": [{"path": "/social/login", "status": 503}]})");
    Submit(kPassword);
    EXPECT_TRUE(Driver::TextOf("Social/card/txtMistake").starts_with("No connection"));
    EXPECT_FALSE(IsSocial());
    // Nothing is typed again. After a lost connection the field still holds the password, while
    // after the wrong one it had been emptied, or this login would fail.
    Driver::Tap("Social/card/btnLogin");
    EXPECT_TRUE(WaitFor([] { return DataManager::Get().GetLevel(1) == 9; }));
  });
}

TEST(Password, WhoLoggedInBeforeThereWereAnyKeepsTheGame) {
  static const std::string kOldId = "112345678901234";
  Play host;
  // Optional, so that the server can be closed while its tables are changed and then opened again
  // on the same folder.
  std::optional<GameServer> server(host.settings.data);
  Phone phone(*server, 4), other(*server);
  phone.Run([] {
    Arrive();
    SignIn();
    Driver::Wait(4);
    ASSERT_EQ(DataLoginUtils::SyncUserId(), 1);
    Lessons::Skip();
    // Puts the phone into the state of an old login: an account that is a mere number, and a
    // device that says it is logged in.
    DataLoginUtils::SetFaceBookId(kOldId);
    DeviceMemory::Of("social") = Json::Map{{"isLoggedIn", true}, {"name", "Ann"}};
    DeviceMemory::Changed();
  });
  // The phones keep the address they were given, so the next server has to take the same port,
  // which is what follows the last colon of the url.
  std::string port = server->url().substr(server->url().rfind(':') + 1);
  server.reset();
  ChangeAccounts(host.settings.data, "UPDATE player SET social = " + kOldId +
                                         "; DROP TABLE social_account; DROP TABLE old_login");
  server.emplace(host.settings.data, port);

  // The old number alone opens nothing any more, though the player's row still has it.
  EXPECT_EQ(PlayerBehind(*server, kOldId, 1), 0);
  // An account that nobody has may be refused or get a new game, but not that of player 1.
  EXPECT_NE(PlayerBehind(*server, std::string(40, '7'), 1), 1);
  phone.Run([&] {
    Arrive();
    EXPECT_TRUE(IsSocial());
    EXPECT_EQ(DataLoginUtils::SyncUserId(), 1);
    Driver::Until("UIRecommendLogin/imgLock", 5);
    Driver::Wait(1);
    Driver::Tap("UIRecommendLogin/btnLogin");
    Driver::Wait(1);
    Submit(kPassword);
    Submit(kPassword, "btnCreate");
    Driver::Wait(4);
    EXPECT_FALSE(Driver::IsShown("UIRecommendLogin"));
    // Choosing a password replaces the old number by a new account and leaves the player's id, and
    // with it the game, as it was.
    EXPECT_NE(DataLoginUtils::FaceBookId(), kOldId);
    EXPECT_EQ(DataLoginUtils::SyncUserId(), 1);
  });
  other.Run([] {
    Arrive();
    OpenCard("Ann");
    Submit(kPassword);
    EXPECT_TRUE(WaitFor([] { return DataManager::Get().GetLevel(1) == 4; }));
  });
}

// Nothing tells the new accounts who knew which password.
TEST(Password, WhoWasLoggedInKeepsTheGameWhenTheAccountsAreDamaged) {
  Play host;
  std::optional<GameServer> server(host.settings.data);
  std::string address = server->url();
  Phone phone(*server, 4), other(*server);
  phone.Run(ArriveSignedIn);
  server.reset();
  // The write-ahead log is ruined as well, since SQLite could otherwise bring back pages from it.
  for (const char* file : {"/accounts.db", "/accounts.db-wal"})
    ASSERT_TRUE(Files::Write(host.settings.data + file, "oops"));
  server.emplace(host.settings.data);
  EXPECT_EQ(server->url(), address) << "a game that still runs looks for it there";
  phone.Run([&] {
    Arrive();
    Lessons::Skip();
    EXPECT_TRUE(IsSocial());
    int player = DataLoginUtils::SyncUserId();
    APIServerManager::Instance().DoLogOut();
    Driver::Until("UIRecommendLogin/imgLock", 5);
    Driver::Wait(1);
    Driver::Tap("UIRecommendLogin/btnLogin");
    Driver::Wait(1);
    // The name has to be typed here, unlike after an old login, as the player has logged out
    // before the card opens.
    Driver::Tap("Social/card/inputName");
    Driver::Type("Ann");
    Submit(kPassword);
    Submit(kPassword, "btnCreate");
    Driver::Wait(4);
    EXPECT_EQ(DataLoginUtils::SyncUserId(), player) << "his team is this one's";
    SignOut();
  });
  other.Run([] {
    Arrive();
    OpenCard("Ann");
    Submit(kPassword);
    EXPECT_TRUE(WaitFor([] { return DataManager::Get().GetLevel(1) == 4; }));
  });
}

TEST(Password, APictureLeadsNowhereElseOnTheServer) {
  EXPECT_TRUE(FacebookManager::IsAvatarUrl(FacebookManager::GetAvatarUrl("123")));
  // These try to climb out of the pictures' folder with plain dots, encoded dots and backslashes,
  // and one leaves out the player. The line before shows that an address the game makes itself
  // passes.
  for (const char* url : {"/social/../control", "/social/1/picture/../../../control",
                          "/social/%2e%2e/picture", "/social/1\\..\\..\\control?/picture", "/social/"})
    EXPECT_FALSE(FacebookManager::IsAvatarUrl(url)) << url;
}

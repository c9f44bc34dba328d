/*
 * Checks how a player's name and picture get to the server when it fails, stays silent or answers
 * late, and when the game asks for a rating. A name holds on the device at once and is kept in
 * ProfileChange until the server has it; SendKept, a login or a logout tells it later. The tests
 * therefore compare two places: DataLoginUtils for the device and NameAtTheServer for the other
 * side. Faults are steered in just before the step they are meant to hit.
 */
#include "game/data/DataCommon.h"
#include "game/data/DataUtils.h"
#include "game/data/GameUtils.h"
#include "game/data/tables/TableGlobal.h"
#include "game/data/tables/TableManager.h"
#include "game/server/settings/ProfileChange.h"
#include "game/server/settings/UISupport.h"
#include "game/server/settings/UIUserProfile.h"
#include "game/ui/popups/Popups.h"
#include "tests/game/Player.h"
#include "tests/game/server/Account.h"

// The default is worked out at each call, so it means whoever is logged in at that moment. With an
// id given, the current player's token is used to ask about somebody else, as after a logout.
static std::string NameAtTheServer(const GameServer& server, int player = DataLoginUtils::SyncUserId()) {
  std::string id = std::to_string(player);
  Json players =
      server.Post("/player/user_info_get_list", R"({"user_ids":[)" + id + "]}", DataLoginUtils::SyncToken());
  return players.Find(id)->Find("fullname")->Text();
}

// Named while the server cannot be reached, and told to it later, also after the game was started again.
TEST(Profile, ANameThatTheServerMissedIsTold) {
  GameServer server;
  Phone phone(server);
  phone.Run([&] {
    Arrive();
    WaitForQuietMap();
    EXPECT_TRUE(GameUtils::NeedChangeName());
    server.Steer(R"({"faults":[{"path":"/player/change_profile","status":500}]})");
    Popups::Open<UIUserProfile>([](auto& popup) { popup.ForceChangeName(); });
    Driver::Wait(1);
    // A forced change offers no way to close it, and the button for going on stays disabled until
    // something is typed.
    EXPECT_FALSE(Driver::IsShown("UIUserProfile/btnClose"));
    EXPECT_TRUE(Driver::IsShown("UIUserProfile/btnOkeDis"));
    Driver::Tap("UIUserProfile/inputName");
    Driver::Type("厨师");
    Driver::Tap("UIUserProfile/btnOke");
    Driver::Wait(1);
    EXPECT_EQ(Driver::TextOf("UITips"), "The game can't show these letters. Try others!");
    // The refused letters are still in the field, and typing would add to them.
    Driver::Find("UIUserProfile/inputName")->GetComponent<InputField>()->SetText("");
    Driver::Tap("UIUserProfile/inputName");
    Driver::Type("Ánh-<b>26 and far too long for a name");
    Driver::Wait(0.1);
    Driver::Tap("UIUserProfile/btnOke");
    Driver::Wait(2);
    // The hyphen and both angle brackets are dropped first, then the rest is cut to 12 characters:
    // "Ánhb26 and far too" becomes "Ánhb26 and f". Cut by bytes it would be shorter, because of
    // the Á.
    EXPECT_EQ(DataLoginUtils::SyncFullName(), "Ánhb26 and f");
    EXPECT_FALSE(GameUtils::NeedChangeName());
    EXPECT_NE(NameAtTheServer(server), "Ánhb26 and f");
  });
  phone.Run([&] {
    // The fault is set again before the start, so that the login succeeds but the kept name misses
    // the server once more.
    server.Steer(R"({"faults":[{"path":"/player/change_profile","status":500}]})");
    Arrive();
    EXPECT_EQ(DataLoginUtils::SyncFullName(), "Ánhb26 and f") << "the login has told the older one";
    EXPECT_NE(NameAtTheServer(server), "Ánhb26 and f");
  });
  phone.Run([&] {
    Arrive();
    EXPECT_EQ(NameAtTheServer(server), "Ánhb26 and f");
    EXPECT_EQ(DataLoginUtils::SyncFullName(), "Ánhb26 and f");
    // Another one is chosen while the first is on its way.
    ProfileChange::KeepForLater("Old", 1);
    // "Old" is under way when "New" takes its place. Its answer must neither bring "Old" back on
    // the device nor clear what is kept, since the next SendKept still has to find "New".
    ProfileChange::SendKept();
    ProfileChange::KeepForLater("New", 1);
    ProfileChange::Apply("New", 1);
    Driver::Wait(1);
    EXPECT_NE(DataLoginUtils::SyncFullName(), "Old");
    ProfileChange::SendKept();
    Driver::Wait(1);
    EXPECT_EQ(NameAtTheServer(server), "New");
    // Or at the last moment, before somebody else plays here.
    int player = DataLoginUtils::SyncUserId();
    SignIn();
    ProfileChange::KeepForLater("Mai", 2);
    // Logging out has to send the kept name while the token is still this player's. Afterwards a
    // different player is logged in, so the old id is given when asking for the name.
    APIServerManager::Instance().DoLogOut();
    ASSERT_TRUE(WaitFor([&] { return IsLoggedIn() && DataLoginUtils::SyncUserId() != player; }));
    EXPECT_TRUE(WaitFor([&] { return NameAtTheServer(server, player) == "Mai"; }));
  });
}

// The game asks for it by itself, and has no other way on.
TEST(Profile, ANameIsNotWaitedForLong) {
  GameServer server;
  Phone phone(server);
  phone.Run([&] {
    Arrive();
    WaitForQuietMap();
    server.Steer(R"({"faults":[{"path":"/player/change_profile","silent":true}]})");
    Popups::Open<UIUserProfile>([](auto& popup) { popup.ForceChangeName(); });
    Driver::Wait(1);
    Driver::Tap("UIUserProfile/inputName");
    Driver::Type("Mai");
    Driver::Tap("UIUserProfile/btnOke");
    // The request gets no answer at all. By now both the popup and the loading sign have to be
    // gone, with the name taken on the device and kept for later.
    Driver::Wait(7);
    EXPECT_FALSE(Driver::IsShown("UIUserProfile"));
    EXPECT_FALSE(Driver::IsShown("UILoadIndicator"));
    EXPECT_EQ(DataLoginUtils::SyncFullName(), "Mai");
    ProfileChange::SendKept();
    EXPECT_TRUE(WaitFor([&] { return NameAtTheServer(server) == "Mai"; }));
  });
}

// The rest of what follows a login would be missed with it.
TEST(Profile, WhoChoosesAnotherPictureKeepsHisWholeName) {
  GameServer server;
  Phone phone(server);
  phone.Run([&] {
    Arrive();
    // With 20 characters and a hyphen this name would come out shorter if it went through the
    // rules for typed names. Saving a picture must leave it alone.
    SignIn("Nguyễn Thị Minh-Khai");
    WaitForQuietMap();
    Popups::Open<UIUserProfile>();
    Driver::Wait(1);
    // The driver finds things by name, so this one button gets a name of its own.
    World::FindComponents<ProfileAvatarItem>()[3]->btnUse->node().name = "another";
    Driver::Tap("another");
    Driver::Tap("UIUserProfile/btnOke");
    Driver::Wait(2);
    EXPECT_FALSE(Driver::IsShown("UIUserProfile"));
    EXPECT_EQ(DataLoginUtils::SyncFullName(), "Nguyễn Thị Minh-Khai");
    EXPECT_EQ(NameAtTheServer(server), "Nguyễn Thị Minh-Khai");
    EXPECT_GT(DataLoginUtils::AvatarId(), 0);
  });
}

TEST(Profile, AKeptNameThatCannotBeReadIsDropped) {
  EngineTest engine;
  // Cut off in the middle, as JSON it cannot be parsed. It is emptied rather than left to fail
  // again at the next start.
  DataUtils::SetString("name_cache", "{\"name\":");
  EXPECT_NO_THROW(ProfileChange::SendKept());
  EXPECT_EQ(DataUtils::GetString("name_cache"), "");
}

TEST(Support, AsksAfterMoreAndMoreWins) {
  EngineTest engine;
  // A table with its default values, so the result doesn't hang on loaded game data.
  TableManager::Instance().tableGlobal = std::make_shared<TableGlobal>();
  std::vector<int> asked;
  for (int win = 1; win <= 500; ++win) {
    DataManager::Get().SetLevel(1, std::min(win, 40));
    UISupport::CountPlayRate();
    if (UISupport::CanAutoShowRateReward()) {  // its gift leads to the question
      asked.push_back(win);
      UISupport::SetKeyClaimRate();
    } else if (UISupport::CanShowRate()) {
      asked.push_back(win);
      UISupport::CountShowRate();
      UISupport::ResetCountPlayRate();
    }
  }
  // The gaps are 10, 20 and 70 wins, and the 400 wins after the last one bring no further
  // question. Once the player has rated, not even 2000 more do.
  EXPECT_EQ(asked, (std::vector{10, 30, 100}));
  UISupport::SetKeyRate();
  for (int win = 0; win < 2000; ++win) UISupport::CountPlayRate();
  EXPECT_FALSE(UISupport::CanShowRate());
}

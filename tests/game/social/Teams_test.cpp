/*
 * Takes teams through founding, joining, editing, handing over and leaving, with good and bad
 * connections. Most tests run the game on a Phone against a GameServer of their own, act through
 * taps or APITeamManager, and compare the screen, myTeamData and the gems with what should have
 * happened. Others send requests as OtherPlayer or Teammate to check the server's rules. Faults
 * are planted with Steer by request path, and an empty list lifts them. Founding costs 40 gems, so
 * the balance tells how often it was paid: 50 becomes 10.
 */
#include <algorithm>

#include "engine/canvas/InputField.h"
#include "game/core/EventManager.h"
#include "game/data/DataCommon.h"
#include "game/gameplay/GamePlayManager.h"
#include "game/server/settings/APIProfile.h"
#include "game/social/OthersText.h"
#include "game/social/SocialButton.h"
#include "game/social/TeamResourceManager.h"
#include "game/social/UISocial.h"
#include "game/social/UserResourceManager.h"
#include "game/social/chat/GameSocketManager.h"
#include "game/social/team/MyTeamModule.h"
#include "game/social/team/TeamScreens.h"
#include "game/social/team/UIRecommendJoinTeam.h"
#include "game/social/team/UITeamEdit.h"
#include "game/social/team/UITeamSearch.h"
#include "game/ui/popups/Popups.h"
#include "tests/game/Player.h"
#include "tests/game/social/Teammate.h"

using namespace Social;

static Node& FieldOf(const char* path) { return Present(Driver::Find(path)); }
// Sets the whole text on the field itself, replacing what was there, so the field needn't be
// tapped first.
static void Write(const char* path, const std::string& text) {
  Present(FieldOf(path).GetComponent<InputField>()).SetText(text);
}

static void OpenHub() {
  SocialButton::Instance()->OnClickBtnSocial();
  Driver::Wait(1.5);
}

TEST(Teams, AreFoundedForGemsAndLeftAgain) {
  GameServer server;
  Phone phone(server, 25);
  phone.Run([&] {
    DataManager::Get().SetGem(50);
    ArriveForTeams();
    OpenHub();
    EXPECT_TRUE(Driver::IsShown("JoinTeamModule/team_item"));
    UISocial::Instance()->menuBar->Open(MenuTab::CREATE_TEAM);
    Driver::Wait(1);
    Write("CreateTeamModule/inputTeamName", "ab ");
    EXPECT_FALSE(Driver::IsShown("CreateTeamModule/btnCreate")) << "two letters and a space";
    // Letters that may not stand there go, and so does all but one of several spaces.
    Write("CreateTeamModule/inputTeamName", "A#b(  c😀)");
    // The #, the brackets and the emoji are gone, and the two spaces have become one.
    EXPECT_EQ(FieldOf("CreateTeamModule/inputTeamName").GetComponent<InputField>()->GetText(), "Ab c");
    // A description may hold the brackets that a name loses.
    Write("CreateTeamModule/inputTeamDesc", "Come in (all of you)!");
    // Each field gets the foreign letters in turn while the other one is in order, so the refusal
    // must come from that field alone. The good text is put back before the next turn, or the
    // founding below would fail.
    for (const char* field : {"CreateTeamModule/inputTeamName", "CreateTeamModule/inputTeamDesc"}) {
      std::string before = FieldOf(field).GetComponent<InputField>()->GetText();
      Write(field, "Mai 厨师");
      Driver::Tap("CreateTeamModule/btnCreate");
      Driver::Wait(1);
      EXPECT_EQ(Driver::TextOf("UITips"), "The game can't show these letters. Try others!");
      Write(field, before);
      Driver::Wait(2);
    }
    Driver::Tap("CreateTeamModule/btnCreate");
    Driver::Wait(2);
    ASSERT_TRUE(SocialManager::IsJoinTeam());
    EXPECT_EQ(APITeamManager::myTeamData->team_info.name, "Ab c");
    EXPECT_EQ(APITeamManager::myTeamData->team_info.description, "Come in (all of you)!");
    // One price of 40 is gone, so the two refused taps have cost nothing.
    EXPECT_EQ(CurrencyManager::GetGem(), 10);
    EXPECT_EQ(UISocial::Instance()->menuBar->opened(), MenuTab::CHAT);

    UISocial::Instance()->menuBar->Open(MenuTab::MY_TEAM);
    Driver::Wait(1);
    EXPECT_TRUE(Driver::IsShown("MyTeamModule/member_item"));
    // Nobody founded team 3 in this test: the server brings teams of its own.
    TeamScreens::OpenTeam(3);
    Driver::Wait(1.5);
    // Joining elsewhere would mean leaving the own team, so a question comes first, and "no" must
    // leave everything as it was.
    Driver::Tap("UITeamAbout/btnJoin");
    Driver::Wait(1);
    EXPECT_EQ(Driver::TextOf("UIChangeTeam/txtContent"),
              "You're the last one here: without you, the team ends.");
    Driver::Tap("UIChangeTeam/btnNo");
    Driver::Wait(1);
    Driver::Tap("UITeamAbout/btnClose");
    Driver::Wait(1);
    Driver::Tap("MyTeamModule/btnInfo");
    Driver::Wait(1);
    Driver::Tap("UITeamMeAbout/btnLeave");
    Driver::Wait(1);
    Driver::Tap("UILeaveTeam/btnYes");
    Driver::Wait(2);
    EXPECT_FALSE(SocialManager::IsJoinTeam());
    EXPECT_EQ(UISocial::Instance()->menuBar->opened(), MenuTab::JOIN_TEAM);
    // The popups about the team must not outlast the player's membership.
    EXPECT_FALSE(Popups::IsOpen<UITeamEdit>() || Driver::IsShown("UITeamMeAbout"));
  });
}

TEST(Teams, AreSuggestedOnceThePlayerCanJoinOne) {
  // 18 wins are one too few for a suggestion, and 19 are just enough.
  for (int won : {18, 19}) {
    GameServer server;
    Play phone;
    phone.settings.server = server.url();
    // The wins are written before the game starts, so it comes up with them already in place.
    phone.RunEngine([=] { DataManager::Get().SetLevel(1, won); });
    phone.Run([&] {
      Arrive();
      WaitForQuietMap();
      // Makes the map believe that the player has just come back from a won level.
      GamePlay::GamePlayManager::previousState = GamePlay::GamePreviousState::Win;
      Action<> suggest = UIRecommendJoinTeamUnlock::CanAutoPopup();
      EXPECT_EQ(bool(suggest), won == 19);
      if (!suggest) return;
      suggest();
      Driver::Wait(1);
      Driver::Tap("UIRecommendJoinTeamUnlock/btnJoin");
      Driver::Wait(1);
      EXPECT_TRUE(Popups::IsOpen<UISocial>()) << "and not why there are none yet";
    });
  }
}

TEST(Teams, ThatAreSuggestedAreAskedForAgainByARefresh) {
  GameServer server;
  Phone phone(server, 25);
  phone.Run([&] {
    Arrive();
    WaitForQuietMap();
    OpenHub();
    // A reference to the manager's own list, so after the refresh it shows the new content without
    // being fetched again.
    const auto& teams = APITeamManager::listSuggestTeam;
    ASSERT_FALSE(teams.empty());
    // A copy, because the refresh changes the list and the old number of members is needed for
    // comparison.
    TeamData before = *std::ranges::find(teams, TeamType::Public, &TeamData::type);
    // The mate joins by a request of its own, so the open hub can't know of the additional member
    // until it asks again.
    Teammate mate(server, "mate", before.team_id);
    Driver::Tap("JoinTeamModule/btnRefresh");
    Driver::Wait(1);
    EXPECT_EQ(std::ranges::find(teams, before.team_id, &TeamData::team_id)->member, before.member + 1);
    EXPECT_TRUE(Driver::IsShown("JoinTeamModule/team_item"));
  });
}

TEST(Teams, AreFoundedLeftAndJoinedThoughTheAnswerIsLost) {
  for (bool isKilled : {false, true}) {
    SCOPED_TRACE(isKilled);
    GameServer server;
    Phone phone(server, 25);
    phone.Run([&] {
      DataManager::Get().SetGem(50);
      ArriveForTeams();
      // A cut answer is asked after at once, and the price paid; the kill is to come while it is owed.
      server.Steer(isKilled ? R"({"faults": [{"path": "/team/create", "late": 5}]})"
                            : R"({"faults": [{"path": "/team/create", "cut": 0}]})");
      CreateTeamData team;
      team.name = "Lost answer";
      team.avatar = {1, 2, ColorName(3), ColorName(4)};
      bool isFounded = false;
      APITeamManager::CreateTeam(team, [&] { isFounded = true; });
      Driver::Wait(0.1);
      if (isKilled) {
        // The 40 gems leave the balance when the request is sent, not when it is answered.
        EXPECT_EQ(CurrencyManager::GetGem(), 10) << "nobody can spend the price meanwhile";
        // The killed game gets no further than this; the second run below picks up what it left
        // behind.
        Play::Kill();
      }
      EXPECT_TRUE(WaitFor([&] { return isFounded; }));
      EXPECT_EQ(CurrencyManager::GetGem(), 10);
      // Leaving and joining each lose an answer, too. Both have happened on the server, so the
      // callbacks for success are due all the same.
      server.Steer(R"({"faults": [{"path": "/team/leave", "cut": 0}]})");
      bool isOut = false;
      APITeamManager::LeaveTeam(APITeamManager::myTeamData->team_info.team_id, [&] { isOut = true; });
      ASSERT_TRUE(WaitFor([&] { return isOut; }));
      server.Steer(R"({"faults": [{"path": "/team/join", "cut": 0}]})");
      bool isIn = false;
      APITeamManager::JoinTeam(3, TeamType::Public, [&] { isIn = true; });
      EXPECT_TRUE(WaitFor([&] { return isIn; }));
    });
    // After the kill, the new start has to find the team and settle the price: 10 gems mean that
    // it was neither taken twice nor given back.
    if (isKilled)
      phone.Run([] {
        ArriveForTeams();
        EXPECT_TRUE(WaitFor([] { return SocialManager::IsJoinTeam(); }));
        EXPECT_EQ(CurrencyManager::GetGem(), 10);
      });
  }
}

// The server could not even say which team the player is in.
TEST(Teams, WhoIsInOneUnheardGetsThereWithTheNextTap) {
  GameServer server;
  // The two founders need different devices, or the second would be the same player, who already
  // has a team.
  int old = OtherPlayer(server).Found("Old pots", 0), wanted = OtherPlayer(server, "2").Found("New pots", 0);
  for (bool hadTeam : {false, true}) {
    SCOPED_TRACE(hadTeam);
    Phone phone(server, 25);
    phone.Run([&] {
      ArriveForTeams();
      if (hadTeam) APITeamManager::JoinTeam(old, TeamType::Public, [] { APITeamManager::GetMyTeam(); });
      Driver::Wait(1);
      OpenHub();
      TeamScreens::OpenTeam(wanted);
      Driver::Wait(1.5);
      // The server lets the player in, but the answer is cut, and so are the next nine to the
      // question which team it is. The game can only report a failure.
      server.Steer(
          R"({"faults": [{"path": "/team/join", "cut": 0}, {"path": "/team/get_my_team", "cut": 0, "times": 9}]})");
      Driver::Tap("UITeamAbout/btnJoin");
      Driver::Wait(1);
      if (hadTeam) Driver::Tap("UIChangeTeam/btnYes");
      Driver::Wait(1);
      Driver::Tap("UIMsgBox/btnYes");
      server.Steer(R"({"faults": []})");
      Driver::Wait(1);
      // The popup from which the player tried is still open: the question about changing teams for
      // those who had one, the team's own popup for the others.
      Driver::Tap(hadTeam ? "UIChangeTeam/btnYes" : "UITeamAbout/btnJoin");
      Driver::Wait(3);
      // On the server the player is a member already, so the second tap must end in the team and
      // its chat, and not in another error.
      EXPECT_FALSE(Driver::IsShown("UIMsgBox") || Driver::IsShown("UITeamAbout"));
      EXPECT_EQ(UISocial::Instance()->menuBar->opened(), MenuTab::CHAT);
      ASSERT_TRUE(SocialManager::IsJoinTeam());
      EXPECT_EQ(APITeamManager::myTeamData->team_info.team_id, wanted);
    });
  }
}

// What the player is told after a tap while all that is asked about teams ends in the same way.
TEST(Teams, ATapThatFailsIsToldOnceAndTruly) {
  constexpr const char *kLost = "We can't reach the server. Try again!",
                       *kRefused = "That didn't work. Try again!";
  GameServer server;
  OtherPlayer other(server);
  int closed = other.Found("Closed door", 1);
  Phone phone(server, 25);
  phone.Run([&] {
    Arrive();
    WaitForQuietMap();
    // Taps a button while every request about teams fails, and returns the message shown, or "" if
    // there was none. It closes the message, lifts the fault and then looks again, so a second
    // message for the same tap is caught as well.
    auto tap = [&](const std::string& fault, const char* button) {
      // The 99 leaves no hope for repeated attempts: they fail like the first one.
      server.Steer(R"({"faults": [{"path": "/team/*", "times": 99, )" + fault + "}]}");
      Driver::Tap(button);
      Driver::Wait(2);
      std::string told = Driver::IsShown("UIMsgBox") ? Driver::TextOf("UIMsgBox/txtMessage") : "";
      if (!told.empty()) Driver::Tap("UIMsgBox/btnYes");
      server.Steer(R"({"faults": []})");
      Driver::Wait(1);
      EXPECT_FALSE(Driver::IsShown("UIMsgBox")) << button;
      return told;
    };
    // The first is a request without any answer, the second one that the server turns down. The
    // player must be told different things, as a lost request may have worked.
    const std::string lost = R"("cut": 0)", refused = R"("status": 500)";
    OpenHub();
    EXPECT_EQ(tap(refused, "JoinTeamModule/btnRefresh"), "") << "it stands in the list's place";
    EXPECT_TRUE(Driver::IsShown("JoinTeamModule/btnAgain"));
    // For a private team this only asks to be let in, which gives the button for cancelling
    // something to cancel.
    APITeamManager::JoinTeam(closed, TeamType::Private);
    Driver::Wait(1);
    TeamScreens::OpenTeam(closed);
    Driver::Wait(1.5);
    // The refused attempt leaves the request standing, so the same button can be tapped again for
    // the lost one.
    EXPECT_EQ(tap(refused, "UITeamAbout/btnCancel"), kRefused);
    EXPECT_EQ(tap(lost, "UITeamAbout/btnCancel"), kLost);
    PopupManager::Instance().CloseAllPopups();

    // Exactly the price of one team.
    DataManager::Get().SetGem(40);
    OpenHub();
    UISocial::Instance()->menuBar->Open(MenuTab::CREATE_TEAM);
    Driver::Wait(1);
    Write("CreateTeamModule/inputTeamName", "Perhaps");
    EXPECT_EQ(tap(lost, "CreateTeamModule/btnCreate"), kLost) << "nobody knows whether it was founded";
    // The founding did work on the server, so asking again without the fault finds the team. The
    // rest of the test relies on it.
    APITeamManager::GetMyTeam();
    ASSERT_TRUE(WaitFor(&SocialManager::IsJoinTeam));
    // The other player has to give up its own team before it can join this one.
    other.Ask("leave", Team(closed));
    other.Ask("join", Team(APITeamManager::myTeamData->team_info.team_id) + ",\"level\":30");
    PopupManager::Instance().CloseAllPopups();
    APITeamManager::GetMyTeam();
    Driver::Wait(1);
    OpenHub();
    UISocial::Instance()->menuBar->Open(MenuTab::MY_TEAM);
    Driver::Wait(1);
    // The order of the rows isn't taken for granted: the tap below goes to whichever of the first
    // two is not the player.
    auto isMe = [](int row) {
      return APITeamManager::myTeamData->member_info[static_cast<size_t>(row)].player_id ==
             DataLoginUtils::SyncUserId();
    };
    Driver::Tap(isMe(0) ? "member_item(1)/btnChangeRole" : "member_item(0)/btnChangeRole");
    Driver::Wait(0.5);
    EXPECT_EQ(tap(refused, "btnRemove"), kRefused);
    Driver::Tap("MyTeamModule/btnInfo");
    Driver::Wait(1);
    Driver::Tap("UITeamMeAbout/btnLeave");
    Driver::Wait(1);
    // The answer to leaving is lost like the others, but here the game hears of its success
    // another way, so an error message would be untrue.
    EXPECT_EQ(tap(lost, "UILeaveTeam/btnYes"), "") << "the chat's connection has told that it worked";
    EXPECT_FALSE(SocialManager::IsJoinTeam());
  });
}

TEST(Teams, NobodyPaysForASecondOneWhenTheServerDidNotTellOfTheFirst) {
  GameServer server;
  Phone phone(server, 25);
  CreateTeamData team;
  team.name = "The only one";
  team.avatar = {1, 2, ColorName(3), ColorName(4)};
  phone.Run([&] {
    DataManager::Get().SetGem(100);
    ArriveForTeams();
    APITeamManager::CreateTeam(team, [] { APITeamManager::GetMyTeam(); });
    ASSERT_TRUE(WaitFor(&SocialManager::IsJoinTeam));
    Driver::Wait(8);
  });
  // From now on the server won't say which team the player is in, so the restarted game believes
  // that there is none.
  server.Steer(R"({"faults": [{"path": "/team/get_my_team", "status": 500, "times": 99}]})");
  phone.Run([&] {
    Arrive();
    ASSERT_FALSE(SocialManager::IsJoinTeam());
    // A success adds 10 and a failure adds 1. The failed try makes 1 and the one after it 11, so a
    // callback that is missing, doubled or of the wrong kind shows in the sum.
    int ended = 0;
    for (bool isAnswered : {false, true}) {
      if (isAnswered) server.Steer(R"({"faults": []})");
      APITeamManager::CreateTeam(
          team, [&] { ended += 10; }, [&] { ++ended; });
      EXPECT_TRUE(WaitFor([&] { return ended == (isAnswered ? 11 : 1); }));
      // 100 less one price. The failed try must give its gems back, and the one that succeeds
      // finds the team that was paid for long ago.
      EXPECT_EQ(CurrencyManager::GetGem(), 60);
    }
    EXPECT_TRUE(SocialManager::IsJoinTeam());
  });
}

// While the price is set aside it is neither missing nor taken again.
TEST(Teams, ASecondTapFoundsNothingAndSellsNothing) {
  struct Case {
    const char *line, *faults;
    // Seconds between the two presses. The values 0 and 1 also tell the last two cases apart from
    // the first in the checks below.
    double pause;
  };
  for (const Case& one : {
           // The answer takes 14 seconds and the second press comes after 6, so the founding is
           // still under way.
           Case{"slow", R"({"path": "/team/create", "delay": 14})", 6},
           Case{"broken",
                R"({"path": "/team/create", "cut": 0}, {"path": "/team/get_my_team", "status": 503})", 1},
           Case{"good, after a team was left", "", 0},
       }) {
    SCOPED_TRACE(one.line);
    GameServer server;
    Phone phone(server, 25);
    phone.Run([&] {
      DataManager::Get().SetGem(50);
      ArriveForTeams();
      OpenHub();
      UISocial::Instance()->menuBar->Open(MenuTab::CREATE_TEAM);
      Driver::Wait(1);
      Write("CreateTeamModule/inputTeamName", "Second tap");
      server.Steer(std::string("{\"faults\": [") + one.faults + "]}");
      // Puts the game in the state that leaving a team leaves behind, just before the first press.
      if (one.pause == 0) APITeamManager::ResetMyTeamData();
      // Kept in a Ref, which lets the assertion before the second press tell whether the button
      // still exists.
      Ref<Button> create = Driver::Find("CreateTeamModule/btnCreate")->GetComponent<Button>();
      create->Press();
      Driver::Wait(one.pause);
      ASSERT_TRUE(create);
      create->Press();
      Driver::Wait(1);
      // With 40 of the 50 gems set aside, a second founding could not be paid from the other 10.
      // The game must not take that for a lack of gems and offer some for sale.
      EXPECT_FALSE(Driver::IsShown("UISmallIAP"));
      EXPECT_TRUE(WaitFor(&SocialManager::IsJoinTeam));
      Driver::Wait(1);
      // Only the broken line may lead to an error message, as there the game can't tell at first
      // how the founding ended.
      if (one.pause != 1) {
        EXPECT_FALSE(Driver::IsShown("UIMsgBox")) << "it did not fail";
      }
      EXPECT_EQ(CurrencyManager::GetGem(), 10);
    });
  }
}

TEST(Teams, AQuickSecondTapRemovesNobody) {
  GameServer server;
  Phone phone(server, 25);
  phone.Run([&] {
    ArriveForTeams();
    DataManager::Get().SetGem(50);
    CreateTeamData team;
    team.name = "Quick taps";
    team.avatar = {1, 2, ColorName(3), ColorName(4)};
    APITeamManager::CreateTeam(team, [] { APITeamManager::GetMyTeam(); });
    ASSERT_TRUE(WaitFor([] { return SocialManager::IsJoinTeam(); }));
    OtherPlayer other(server);
    other.Ask("join", Team(APITeamManager::myTeamData->team_info.team_id) + ",\"level\":30");
    // The other player joined without the game's knowledge, so the team is fetched again before
    // the list is opened.
    APITeamManager::GetMyTeam();
    Driver::Wait(1);
    OpenHub();
    UISocial::Instance()->menuBar->Open(MenuTab::MY_TEAM);
    Driver::Wait(1);
    auto* bubble = Present(Driver::Find("MyTeamModule")).GetComponent<MyTeamModule>()->teamRoleBubble.Get();
    auto members = [] { return APITeamManager::myTeamData->member_info.size(); };
    // Its buttons open under the finger.
    Node& row = Present(Driver::Find("MyTeamModule/btnInfo"));
    // The info button is made into a trap: instead of its own work it opens the bubble for the
    // other member, placed so that the button for removing lies right under the finger.
    row.GetComponent<Button>()->RemoveAllListeners();
    row.GetComponent<Button>()->AddListener([&] {
      const auto& all = APITeamManager::myTeamData->member_info;
      const TeamMemberData& me = *SocialManager::GetMeData(all);
      bubble->ShowFor(me, all[0].player_id == me.player_id ? all[1] : all[0], {}, "Other");
      Node& remove = bubble->btnRemove->node();
      // Moves the bubble by the distance from its remove button to the tapped one. If they stand
      // at 150 and 400, the bubble moves by 250, and the remove button with it to 400.
      bubble->node().SetWorldPosition(bubble->node().WorldPosition() + row.WorldPosition() -
                                      remove.WorldPosition());
    });
    // The second tap comes a quarter of a second after the first and hits the remove button, which
    // must not react yet.
    Driver::TapTwice("MyTeamModule/btnInfo", 0.25);
    Driver::Wait(1);
    // Fetched again, so that the count is the server's and not just what the game remembers.
    APITeamManager::GetMyTeam();
    Driver::Wait(1);
    EXPECT_EQ(members(), 2u);
    Driver::Tap("MyTeamModule/btnInfo");
    Driver::Wait(0.2);
    // The button is in view this early, so what holds back a quick tap is not that it is hidden.
    EXPECT_TRUE(Driver::IsShown("btnRemove"));
    // That of a row opens beside the finger, for whoever taps again a little later.
    bubble->Hide();
    // Presses at several places across the screen, each twice with half a second between. That is
    // late enough for the button to work, so only its distance from the finger protects the
    // member.
    for (float x : {-400.f, 0.f, 230.f, 600.f}) {
      Driver::Press({x, 20});
      Driver::Wait(0.5);
      EXPECT_TRUE(Driver::IsShown("btnRemove")) << x;
      Driver::Press({x, 20});
      Driver::Wait(1);
      bubble->Hide();
    }
    APITeamManager::GetMyTeam();
    Driver::Wait(1);
    EXPECT_EQ(members(), 2u);
    // After all the taps that must do nothing, a deliberate one still has to remove the member.
    Driver::Tap("member_item(0)/btnChangeRole");
    Driver::Wait(0.5);
    Driver::Tap("btnRemove");
    EXPECT_TRUE(WaitFor([&] { return members() == 1; }));
  });
}

TEST(Teams, ThatArePrivateLetInWhomTheirLeaderAccepts) {
  GameServer server;
  OtherPlayer leader(server);
  // Type 1 makes the team private, so a player can only ask to be let in.
  int team = leader.Found("Closed door", 1);
  Phone phone(server, 25);
  phone.Run([&] {
    ArriveForTeams();
    OpenHub();
    TeamScreens::OpenTeam(team);
    Driver::Wait(1.5);
    Driver::Tap("UITeamAbout/btnRequestToJoin");
    Driver::Wait(1.5);
    // Asking doesn't make a member: the hub stays with the teams to join.
    EXPECT_EQ(UISocial::Instance()->menuBar->opened(), MenuTab::JOIN_TEAM);
    TeamScreens::OpenTeam(team);
    Driver::Wait(1.5);
    EXPECT_TRUE(Driver::IsShown("UITeamAbout/btnCancel"));
    EXPECT_FALSE(Driver::IsShown("UITeamAbout/btnRequestToJoin") || Driver::IsShown("UITeamAbout/btnJoin"));

    // The refusal reaches the game over the socket, so a rejection sent before the connection
    // stands might go unnoticed.
    ASSERT_TRUE(WaitFor([] { return GameSocketManager::Instance().isConnectedSocket; }));
    leader.Ask("reject_request", Member(team, DataLoginUtils::SyncUserId()));
    EXPECT_TRUE(WaitFor([] { return Driver::IsShown("UITipPopup"); })) << "who is refused is told";
    // The rejection used up the first request, and the leader can only accept a new one.
    APITeamManager::JoinTeam(team, TeamType::Private);
    Driver::Wait(1);
    // The open hub follows by itself.
    leader.Ask("accept_request", Member(team, DataLoginUtils::SyncUserId()));
    EXPECT_TRUE(WaitFor([] { return UISocial::Instance()->menuBar->opened() == MenuTab::CHAT; }));
    EXPECT_EQ(APITeamManager::myTeamData->member_info.size(), 2u);

    // Removed while the form is open: nothing is saved, and nothing breaks.
    TeamScreens::EditMyTeam();
    Driver::Wait(1);
    // Stands in for a removal: the game has no team any more while the form for editing it is
    // still open.
    APITeamManager::ResetMyTeamData();
    // Throws away the requests made so far, so the loop below sees only those that follow the tap
    // on save.
    server.TakeRequests();
    Driver::Tap("UITeamEdit/btnSave");
    Driver::Wait(1);
    EXPECT_TRUE(Popups::IsOpen<UITeamEdit>());
    for (const std::string& request : server.TakeRequests()) EXPECT_NE(request, "POST /team/edit");
  });
}

TEST(Teams, ThatDoNotArriveAtOnceStillFillTheHub) {
  GameServer server;
  OtherPlayer leader(server);
  int team = leader.Found("Slow cookers", 0);
  Phone phone(server, 25);
  phone.Run([&] {
    ArriveForTeams();
    OpenHub();
    auto isOpen = [](MenuTab tab) { return UISocial::Instance()->menuBar->opened() == tab; };
    // The text breaks off before the number of failures. Each use adds it together with the
    // closing brackets, as in fault + "1}]}".
    std::string fault = R"({"faults": [{"path": "/team/get_my_team", "status": 500, "body": "no", "times": )";
    server.Steer(fault + "1}]}");
    APITeamManager::JoinTeam(team, TeamType::Public);
    // One failure is made good by the game itself, without a tap.
    EXPECT_TRUE(WaitFor([&] { return isOpen(MenuTab::CHAT) && SocialManager::IsJoinTeam(); }, 10));
    // The news that the player was removed may be lost with the connection.
    leader.Ask("kick_member", Member(team, DataLoginUtils::SyncUserId()));
    APITeamManager::GetMyTeam();
    EXPECT_TRUE(WaitFor([&] { return isOpen(MenuTab::JOIN_TEAM); }, 5));

    // Whose team cannot be fetched is no stranger, who would be invited to join one.
    server.Steer(fault + "9}]}");
    // Nine failures are more than the game makes up for by itself in that time, so it gives up and
    // offers a button for another try.
    APITeamManager::JoinTeam(team, TeamType::Public);
    EXPECT_TRUE(WaitFor([] { return Driver::IsShown("UISocial/fetchPanel/btnAgain"); }, 15));
    // The player is in a team that merely can't be shown, so the list of teams to join would be
    // wrong here.
    EXPECT_FALSE(Driver::IsShown("JoinTeamModule"));
    server.Steer(R"({"faults": []})");
    Driver::Wait(1);
    Driver::Tap("UISocial/fetchPanel/btnAgain");
    EXPECT_TRUE(WaitFor([&] { return isOpen(MenuTab::CHAT) && Driver::IsShown("ChatModule"); }, 5));
    EXPECT_FALSE(Driver::IsShown("UISocial/fetchPanel"));
  });
}

TEST(Teams, AreGuardedByTheServer) {
  GameServer server;
  OtherPlayer owner(server, "1"), editor(server, "2"), plain(server, "3"), stranger(server, "4");
  // The team asks for level 30, so 29 and 30 below stand on either side of the border.
  int team = owner.Found("Rules", 0, 30);
  std::string join = Team(team) + ",\"level\":";
  EXPECT_EQ(stranger.Try("join", join + "29"), "1005");
  EXPECT_EQ(editor.Try("join", join + "30"), "");
  EXPECT_EQ(plain.Try("join", join + "30"), "");
  EXPECT_EQ(stranger.Try("join", "\"team_id\":1,\"level\":500"), "1004");  // has all of its 30 members
  // Here 888 makes a member a deputy, and 999 hands the leadership over.
  auto role = [&](const OtherPlayer& member, int number) {
    return Member(team, member.id) + ",\"new_role\":" + std::to_string(number);
  };
  EXPECT_EQ(owner.Try("change_role", role(editor, 888)), "");
  // What members, deputies, the leader and strangers may not do. Each of these has to be refused
  // with error 0, and the roles must still be as before for the steps that follow.
  struct {
    const OtherPlayer& who;
    const char* action;
    std::string fields;
  } refused[] = {{plain, "kick_member", Member(team, owner.id)},
                 {editor, "kick_member", Member(team, owner.id)},
                 {editor, "change_role", role(plain, 888)},
                 {owner, "change_role", role(plain, 999)},  // only a deputy can lead
                 {stranger, "leave", Team(team)},
                 {stranger, "list_request", Team(team)},
                 {plain, "accept_request", Member(team, stranger.id)},
                 {editor, "accept_request", Member(team, stranger.id)}};  // who never asked
  for (const auto& each : refused) EXPECT_EQ(each.who.Try(each.action, each.fields), "0") << each.action;
  for (int number = 10; number < 13; ++number) {
    OtherPlayer more(server, std::to_string(number));
    more.Ask("join", join + "30");
    // The editor is a deputy already, and players 10 and 11 make three. The appointment of player
    // 12 is refused with 1003, so three is the limit.
    EXPECT_EQ(owner.Try("change_role", role(more, 888)), number < 12 ? "" : "1003");
  }
  // A team has one leader, and is never without.
  EXPECT_EQ(owner.Try("change_role", role(editor, 999)), "");
  // The former leader has lost the right to appoint anyone.
  EXPECT_EQ(owner.Try("change_role", role(plain, 888)), "0");
  // This works at once because the former leader has become a deputy, and a deputy is the only one
  // who can be given the lead.
  EXPECT_EQ(editor.Try("change_role", role(owner, 999)), "");
  // The leader goes without naming an heir, so the server has to choose one.
  owner.Ask("leave", Team(team));
  EXPECT_EQ(editor.Ask("get_my_team", "").Find("team_info")->Find("leader_id")->AsInt(), editor.id);
  Json chat = server.Post("/chat/chat_get_current_message",
                          R"({"type":"team","name":)" + std::to_string(team) + "}", editor.token);
  const Json& last = chat.Find("msg_list")->Items().back();
  EXPECT_EQ(last.Find("user_id")->AsInt(), editor.id) << "who inherits it is told";
  EXPECT_EQ(last.Find("dataExt")->Find("new_role")->AsInt(), 999);
}

TEST(Teams, AreListedAsTheyAreToday) {
  GameServer server;
  Teammate mate(server), other(server, "other", mate.team);
  // Peru is the country with which every OtherPlayer logs in, so the new team belongs to that
  // list.
  Json top = other.Ask("top_team", R"("top_type": "country", "country": "Peru")");
  ASSERT_EQ(top.Find("list_team")->Size(), 1u) << "from its founding";
  EXPECT_EQ(top.Find("list_team")->Items()[0].Find("team_id")->AsInt(), mate.team);

  // Reads a field of the other member as the mate gets to see it, asking the server anew each
  // time. The -1 means that the member is not in the list.
  auto ofOther = [&](const char* field) {
    Json team = mate.Ask("get_my_team", "");
    for (const Json& member : team.Find("member_info")->Items())
      if (member.Find("player_id")->AsInt() == other.id) return member.Find(field)->AsInt();
    return int64_t{-1};
  };
  EXPECT_EQ(ofOther("level"), 30) << "as told when joining";
  // The saved game now counts 90 wins, and the team's list has to follow although nobody joined
  // again.
  server.Post("/player/merge_client_data", R"({"common_i": {"ch": {"win_count": 90}}})", other.token);
  EXPECT_EQ(ofOther("level"), 90);

  // The mate asks for a heart and the other gives it, so the giver's numbers are the ones that
  // rise.
  mate.Chat("chat_send_request_heart");
  std::string request = std::to_string(mate.Messages().back().Find("request_id")->AsInt());
  other.Chat("chat_accept_request_heart", "\"request_id\": " + request);
  EXPECT_EQ(ofOther("heart_week"), 1);
  server.Steer(R"({"clock": 604800})");
  // A week later the weekly count starts again from 0, while the points keep the heart given
  // before.
  EXPECT_EQ(ofOther("heart_week"), 0);
  EXPECT_EQ(ofOther("heart_point"), 1);
}

TEST(Teams, ProfilesAreAskedForTogether) {
  GameServer server;
  Phone phone(server, 25);
  phone.Run([&] {
    Arrive();
    // Forgets what the game asked for on arrival, so only the fetches below are counted.
    server.TakeBodies("");
    UserResourceManager::FetchListMemberIds({700005, 700005, 700007});
    UserResourceManager::FetchListMemberIds({700001, 700002});
    UserResourceManager::FetchListMemberIds({700002, 700003, 700007});
    Driver::Wait(2);
    std::vector<std::string> asked;
    for (const Json& body : server.TakeBodies("/player/user_info_get_list"))
      asked.push_back(body.Find("user_ids")->Write());
    // The first call goes out at once with its duplicate removed. The other two wait and share one
    // request, in which 700002 stands once and 700007 is left out, as it was asked for before.
    EXPECT_EQ(asked, (std::vector<std::string>{"[700005,700007]", "[700001,700002,700003]"}));
    EXPECT_TRUE(UserResourceManager::Find(700003));
    UserResourceManager::FetchListMemberIds({700003});
    // A profile that is known already is not asked for again.
    EXPECT_TRUE(server.TakeBodies("/player/user_info_get_list").empty());

    // An address that another player has chosen: nothing but pictures from the web is kept.
    server.SetFile("no.png", "this is no picture");
    for (const std::string& url : {std::string("file:///etc/hostname"), server.url() + "/files/no.png"}) {
      SpritePtr shown;
      UserResourceManager::LoadFacebookAvatar(url, [&](SpritePtr sprite) { shown = sprite; });
      ASSERT_TRUE(WaitFor([&] { return shown != nullptr; }, 5));
      // Neither the path of a local file nor a download that isn't a picture may be shown; the
      // callback still comes, with the default avatar.
      EXPECT_EQ(shown, UserResourceManager::DefaultAvatar()) << url;
    }
  });
}

TEST(Teams, TextsOfOthersAreShownPlain) {
  EngineTest engine;
  // The mark that turns the direction of writing and the control character vanish, while the line
  // break becomes a space so that the words stay apart.
  EXPECT_EQ(OthersText("a\u202Eb\nc\u0007"), "ab c");
  // Taking out the inner tag joins the pieces around it to a new one, <color=blue>, so one pass
  // would not be enough.
  EXPECT_EQ(OthersText("<col<color=red>or=blue>Hi</color>"), "Hi");
  // Names are cut after 12 characters, and this one has 13.
  EXPECT_EQ(ShortName("Thirteen-long"), "Thirteen-lon");
  // The spaces have to go before the cut. The other way round, the first 12 characters would all
  // be spaces and nothing of the name would be left.
  EXPECT_EQ(ShortName("               Mai"), "Mai");
  // A wide space counts as blank like the usual one, and a name with nothing else in it is
  // replaced by "Chef".
  EXPECT_EQ(ShortName("\u3000 "), "Chef");
  EXPECT_FALSE(SocialManager::HasSpecialChars("Phở_9 Á: ,.;`~"));
  EXPECT_TRUE(SocialManager::HasSpecialChars("a)"));
}

static void OpenHub(MenuTab tab) {
  OpenHub();
  UISocial::Instance()->menuBar->Open(tab);
  Driver::Wait(1);
}
// Waits until the target is there and the loading indicator is gone before it taps, since the tap
// might otherwise hit the indicator. The second after it gives the popup time to open or close.
static void TapAndWait(const char* path) {
  Driver::Until(path, 30);
  WaitFor([] { return !Driver::IsShown("UILoadIndicator"); });
  Driver::Tap(path);
  Driver::Wait(1);
}

TEST(Teams, HaveAnEmblemLetPeopleInAndAreHandedOver) {
  GameServer server;
  Phone phone(server, 25);
  phone.Run([&] {
    DataManager::Get().SetGem(50);
    Arrive();
    WaitForQuietMap();
    OpenHub(MenuTab::CREATE_TEAM);
    Driver::Tap("CreateTeamModule/inputTeamName");
    Driver::Type("Night cooks");
    TapAndWait("teamTypeSelection/btnNext");  // on request only
    TapAndWait("CreateTeamModule/btnChangeEmblem");
    // Scrolls the list of frames so that its row 4 can be tapped; the drag further down brings the
    // first rows back.
    Driver::Drag({300, -200}, {300, 250});
    Driver::Wait(1);
    TapAndWait("emblem_frame_row(4)/EmblemItem");
    EXPECT_FALSE(Driver::IsShown("UITeamEmblem/btnApply")) << "that frame needs 30 levels";
    Driver::Drag({300, -200}, {300, -550});
    Driver::Wait(1);
    TapAndWait("emblem_frame_row(1)/EmblemItem");
    TapAndWait("UITeamEmblem/iconTab");
    TapAndWait("emblem_icon_row(2)/EmblemItem");
    TapAndWait("colorGrid/colorItem");
    TapAndWait("UITeamEmblem/btnApply");
    Driver::Tap("CreateTeamModule/btnCreate");
    ASSERT_TRUE(WaitFor(&SocialManager::IsJoinTeam));
    const TeamInfoData& team = *APITeamManager::myTeamData;
    // The rows hold three emblems each, counted from 1: the first in row 1 is frame 4, and the
    // first in row 2 is icon 7.
    EXPECT_EQ(team.team_info.avatar.frame, 4);
    EXPECT_EQ(team.team_info.avatar.icon, 7);
    EXPECT_EQ(team.team_info.avatar.icon_color, ColorName::RED_4);

    int number = team.team_info.team_id;
    OtherPlayer ann(server, "ann"), ben(server, "ben");
    // The team takes people on request only, so these two are not members yet but wait in the
    // list.
    for (const OtherPlayer* each : {&ann, &ben}) each->Ask("join", Team(number) + ",\"level\":30");
    UISocial::Instance()->menuBar->Open(MenuTab::MY_TEAM);
    TapAndWait("MyTeamModule/btnMemberRequest");
    TapAndWait("member_request(0)/btnAccept");
    // Again row 0: the accepted player has left the list, and the one still waiting has moved up.
    TapAndWait("member_request(0)/btnReject");
    EXPECT_TRUE(Driver::IsShown("UIMemberRequest/emptyPanel"));
    TapAndWait("UIMemberRequest/btnClose");
    EXPECT_TRUE(ann.Ask("get_my_team", "").Find("team_info"));
    EXPECT_FALSE(ben.Ask("get_my_team", "").Find("team_info"));

    // Only what is saved counts: the emblem was given up once, and then chosen again.
    for (bool isSaved : {false, true}) {
      TapAndWait("MyTeamModule/btnEditTeam");
      TapAndWait("UITeamEdit/btnChangeEmblem");
      TapAndWait("emblem_frame_row(0)/EmblemItem");
      TapAndWait("UITeamEmblem/btnApply");
      TapAndWait(isSaved ? "UITeamEdit/btnSave" : "UITeamEdit/btnClose");
      EXPECT_EQ(APITeamManager::myTeamData->team_info.avatar.frame, isSaved ? 1 : 4);
    }

    // Ann stands first, as she has won more.
    TapAndWait("member_item(0)/btnChangeRole");
    EXPECT_EQ(Driver::TextOf("teamRoleBubble/txtName"), Driver::TextOf("member_item(0)/txtName"));
    // She has to become a deputy before the leadership can be handed to her.
    TapAndWait("teamRoleBubble/btnPromote");
    ASSERT_TRUE(WaitFor([] { return Driver::IsShown("member_item(0)/imgDeputy"); }));
    TapAndWait("member_item(0)/btnChangeRole");
    TapAndWait("teamRoleBubble/btnTransfer");
    TapAndWait("UITransferLeadership/btnYes");
    EXPECT_TRUE(WaitFor([] { return Driver::IsShown("member_item(0)/imgLeader"); }));
    // The former leader stays in the team as a deputy.
    EXPECT_TRUE(Driver::IsShown("member_item(1)/imgDeputy"));
    // The server has to agree with the screen, as seen by Ann herself.
    EXPECT_EQ(ann.Ask("get_my_team", "").Find("team_info")->Find("leader_id")->AsInt(), ann.id);
  });
}

TEST(Teams, AreFoundByNameAndChanged) {
  GameServer server;
  Teammate mate(server);
  int other = OtherPlayer(server).Found("Cold Pots", 0);
  Phone phone(server, 25);
  phone.Run([&] {
    Arrive();
    WaitForQuietMap();
    APITeamManager::JoinTeam(mate.team, TeamType::Public, [] { APITeamManager::GetMyTeam(); });
    ASSERT_TRUE(WaitFor(&SocialManager::IsJoinTeam));
    OpenHub(MenuTab::RATINGS);
    TapAndWait("topTeamPanel/btnSearch");
    Driver::Tap("UITeamSearch/inputField");
    // In small letters and only a part of the name, this must still find "Cold Pots".
    Driver::Type("pots");
    TapAndWait("UITeamSearch/btnSearch");
    TapAndWait("UITeamSearch/team_item/btnJoin");
    TapAndWait("UITeamAbout/btnJoin");
    // Only one request fails, so the first "yes" is in vain and the second gets through.
    server.Steer(R"({"faults": [{"path": "/team/join", "status": 500}]})");
    TapAndWait("UIChangeTeam/btnYes");
    EXPECT_TRUE(SocialManager::IsJoinTeam()) << "who can't get in keeps the old one";
    TapAndWait("UIMsgBox/btnYes");
    // The question was left open beneath the error message, so it can be answered again without
    // another search.
    TapAndWait("UIChangeTeam/btnYes");
    EXPECT_TRUE(WaitFor([=] {
      const auto& mine = APITeamManager::myTeamData;
      return mine && mine->team_info.team_id == other && Driver::IsShown("ChatModule");
    }));
    // Success has to close the search and the team's popup that led here.
    EXPECT_FALSE(Popups::IsOpen<TeamSearch::UITeamSearch>() || Driver::IsShown("UITeamAbout"));
  });
  // The mate is alone again: the player who moved has left the old team on the server, too.
  EXPECT_EQ(mate.Ask("get_my_team", "").Find("member_info")->Size(), 1u);
}

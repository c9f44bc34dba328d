/*
 * Follows a team quest from the first points to the payout. The tests with a Phone play it in the
 * game: AddQuestScore collects progress, each full goal becomes points for the server, Claim takes
 * finished goals off the progress, and rewards are handed out once the event is over. They wait
 * for CanAddScore before they add scores for the team, as there is nothing to score for without
 * one. The other tests post as a Teammate and check the server's own bookkeeping. An event is
 * ended by steering the server's clock 604800 seconds, a week, ahead.
 */
#include "engine/time/Time.h"
#include "game/data/DataTeamQuest.h"
#include "game/social/APITeamManager.h"
#include "game/social/APITeamQuestManager.h"
#include "game/social/SocialManager.h"
#include "game/social/TeamQuestManager.h"
#include "game/social/quest/UITeamQuest.h"
#include "game/start/GameSceneManager.h"
#include "game/ui/popups/Popups.h"
#include "tests/game/Player.h"
#include "tests/game/social/Teammate.h"

using Social::APITeamQuestManager;
using Social::TeamQuestManager;

// By the calendar it rests on Wednesdays.
struct ServerWithQuest : GameServer {
  // Steering in the constructor has the event running before a phone or a teammate first talks to
  // the server.
  ServerWithQuest() { Steer(R"({"events": {"team_quest": {"hours": 24, "shown": 48}}})"); }
};

TEST(TeamQuest, EachCompletionCountsAtOnceAndItsClaimShowsIt) {
  ServerWithQuest server;
  Teammate mate(server);
  Phone phone(server, 30);
  phone.Run([&] {
    ASSERT_TRUE(WaitFor(IsLoggedIn));
    WaitForQuietMap();
    EXPECT_FALSE(TeamQuestManager::CanAddScore()) << "in no team";
    Social::APITeamManager::JoinTeam(mate.team, Social::TeamType::Public,
                                     [] { Social::APITeamManager::GetMyTeam(); });
    ASSERT_TRUE(WaitFor([] { return TeamQuestManager::CanAddScore(); }));
    const Social::QuestConfig quest = TeamQuestManager::quests.front();
    ASSERT_EQ(quest.goal, 10);
    ASSERT_EQ(quest.scoreEarned, 5);
    // Empties the record of requests, so that the list taken further down holds only the scores
    // added from here on.
    server.TakeBodies("");
    // Starting with no points waiting, the HasPoints further down can only be true because of the
    // progress added here.
    ASSERT_TRUE(WaitFor([] { return !TeamQuestManager::HasPoints(); }));
    // With a goal of 10 worth 5 points, 27 completes two goals: 10 points, and 7 left over.
    TeamQuestManager::AddQuestScore(quest.countType, 27);
    EXPECT_EQ(TeamQuestManager::Claim(quest), 10);  // while the answer is on its way
    // The first claim took both goals off, so the 7 left over are worth nothing yet.
    EXPECT_EQ(TeamQuestManager::Claim(quest), 0);
    // The 7 left over and these 14 make 21, which is two more goals. Nobody claims them, so all 21
    // must still stand in the saved progress.
    TeamQuestManager::AddQuestScore(quest.countType, 14);
    Driver::Wait(2);
    EXPECT_EQ(DataManager::Get().teamQuest.GetModelById(quest.id).sc, 21) << "not claimed";
    EXPECT_TRUE(TeamQuestManager::HasPoints());
    std::vector<int64_t> sent;
    for (const Json& body : server.TakeBodies("/team-quest/add_score"))
      sent.push_back(body.Find("score")->AsInt());
    // Two completions of 5 points go out together each time. The second 10 is sent although it was
    // not claimed: sending doesn't wait for the claim.
    EXPECT_EQ(sent, (std::vector<int64_t>{10, 10}));

    // The members' list has everybody, the best first.
    const auto* scores = APITeamQuestManager::GetDictMemberScores(TeamQuestManager::GetCurrentEventId());
    ASSERT_TRUE(scores);
    ASSERT_EQ(scores->size(), 2u);
    // Both amounts sent have arrived, 10 + 10, while the mate has scored nothing and comes last.
    EXPECT_EQ(scores->front().score, 20);
    EXPECT_EQ(scores->back().user_id, mate.id);
    EXPECT_EQ(scores->back().role, Social::TeamMemberRole::OWNER);

    // The league's board leads to teams that nobody had heard of before it came.
    Popups::Open<Social::UITeamQuest>(
        [](auto& popup) { popup.menuTab = Social::MenuTab::WORLD_LEADERBOARD; });
    ASSERT_TRUE(WaitFor([] { return Driver::IsShown("team_league_item(2)/btnInfo"); }));
    Driver::Wait(1);
    Driver::Tap("UITeamQuest/btnLeagues");
    Driver::Wait(1);
    // Back must close only the panel with the leagues. The popup beneath has to stay, as the next
    // tap goes to a row of its board.
    App::onBackButton();
    Driver::Wait(1);
    EXPECT_FALSE(Driver::IsShown("UITeamQuest/btnContinue")) << "of the panel with all leagues";
    Driver::Tap("team_league_item(2)/btnInfo");
    ASSERT_TRUE(WaitFor([] { return Driver::IsShown("UITeamAbout"); }));
    EXPECT_FALSE(Driver::IsShown("UITeamAbout/btnJoin"));
  });
}

TEST(TeamQuest, PointsWhoseAnswerWasLostCountOnce) {
  ServerWithQuest server;
  Teammate mate(server);
  Phone phone(server, 30);
  auto myScore = [] {
    // Stays -1 if the player is not in the list, which can't be mistaken for a score.
    int mine = -1;
    bool isThere = false;
    APITeamQuestManager::GetOurTeamScoreData(
        TeamQuestManager::GetCurrentEventId(), [&] { isThere = true; }, {}, true);
    EXPECT_TRUE(WaitFor([&] { return isThere; }));
    for (const auto& member :
         *APITeamQuestManager::GetDictMemberScores(TeamQuestManager::GetCurrentEventId()))
      if (member.user_id == DataLoginUtils::SyncUserId()) mine = member.score;
    return mine;
  };
  phone.Run([&] {
    ASSERT_TRUE(WaitFor(IsLoggedIn));
    WaitForQuietMap();
    Social::APITeamManager::JoinTeam(mate.team, Social::TeamType::Public,
                                     [] { Social::APITeamManager::GetMyTeam(); });
    ASSERT_TRUE(WaitFor([] { return TeamQuestManager::CanAddScore(); }));
    const Social::QuestConfig quest = TeamQuestManager::quests.front();
    // The server counts the points, but its answer is cut off, so the phone can't know that.
    // Sending them again must not make 20 of the 10.
    server.Steer(R"({"faults": [{"path": "/team-quest/add_score", "cut": 0}]})");
    TeamQuestManager::AddQuestScore(quest.countType, 27);
    Driver::Wait(3);
    EXPECT_EQ(myScore(), 10);
  });
  // The same phone starts again with its saved game, in which the 27 are still unclaimed.
  phone.Run([&] {
    ASSERT_TRUE(WaitFor([] { return TeamQuestManager::CanAddScore(); }));
    const Social::QuestConfig quest = TeamQuestManager::quests.front();
    // 27 + 4 = 31 is three goals with 1 left over. The claim pays 15 for all three, but only the
    // third is new to the server, whose total goes from 10 to 15 and not to 25.
    TeamQuestManager::AddQuestScore(quest.countType, 4);
    Driver::Wait(3);
    EXPECT_EQ(TeamQuestManager::Claim(quest), 15);
    EXPECT_EQ(DataManager::Get().teamQuest.GetModelById(quest.id).sc, 1);
    EXPECT_EQ(myScore(), 15);
  });
}

TEST(TeamQuest, AnEndedEventPaysOnceAlthoughAnAnswerIsLost) {
  // Whoever has left the team before the payout must be paid just like those who stayed.
  for (bool leavesTeam : {false, true}) {
    SCOPED_TRACE(leavesTeam);
    ServerWithQuest server;
    Teammate mate(server);
    Phone phone(server, 30);
    phone.Run([&] {
      ArriveForTeams();
      Social::APITeamManager::JoinTeam(mate.team, Social::TeamType::Public,
                                       [] { Social::APITeamManager::GetMyTeam(); });
      ASSERT_TRUE(WaitFor([] { return TeamQuestManager::CanAddScore(); }));
      TeamQuestManager::AddQuestScore(TeamQuestManager::quests.front().countType, 1000);  // and not claimed
      Driver::Wait(1);
      // The jump of a week ends the event, and the first answer to a claim will be lost.
      server.Steer(R"({"clock": 604800, "faults": [{"path": "/team-quest/claim", "cut": 0}]})");
      if (leavesTeam) Social::APITeamManager::LeaveTeam(mate.team);
      Driver::Wait(1);
      EXPECT_EQ(Social::SocialManager::IsJoinTeam(), !leavesTeam);
      int before = CurrencyManager::GetGem();
      // The answer is lost; what the team has won in its league; the player's own place in the team; no more.
      int paid[] = {0, 20, 20 + 30, 20 + 30};
      for (int visit = 0; visit < 4; ++visit) {
        APITeamQuestManager::GetListWaitingClaim();
        Driver::Wait(2);
        Action<> show = TeamQuestManager::CanAutoPopupLeagueEnd();
        // The first visit has something to show although its claim goes unanswered, and the next
        // two each bring a reward. At the fourth nothing is left, so the Action is empty.
        EXPECT_EQ(static_cast<bool>(show), visit < 3);
        show();
        Driver::Wait(3);
        EXPECT_EQ(CurrencyManager::GetGem() - before, paid[visit]);
        PopupManager::Instance().CloseAllPopups();
        Driver::Wait(1);
      }
    });
  }
}

TEST(TeamQuest, TheNextEventReachesWhoeverLeavesTheGameOpen) {
  // A plain GameServer, unlike in the tests around it: the next event has to come from the
  // server's own calendar.
  GameServer server;
  Phone phone(server, 30);
  phone.Run([&] {
    ASSERT_TRUE(WaitFor([] { return TeamQuestManager::GetCurrentEventId() > 0; }));
    WaitForQuietMap();
    int event = TeamQuestManager::GetCurrentEventId();
    DataManager::Get().teamQuest.AddScore(1, 7);
    server.Steer(R"({"clock": 604800})");
    constexpr int64_t kWeek = 604'800'000;
    // The server's clock is steered in seconds and the phone's is set in milliseconds, so 604800
    // becomes 604'800'000. Both have to move by the same week to agree on which event is running.
    Time::SetWallClocks(Time::TrustedMillis() + kWeek, Time::DeviceMillis() + kWeek);
    // Loading the map again, without a restart, must be enough for the game to find the new event.
    GameSceneManager::Instance().LoadScene(SCENE_NAME::MAP);
    EXPECT_TRUE(WaitFor([=] { return TeamQuestManager::GetCurrentEventId() == event + 1; }));
    EXPECT_EQ(DataManager::Get().teamQuest.GetModelById(1).sc, 0) << "progress of the last event";
  });
}

TEST(TeamQuest, TheServerEndsAnEventOnceAndForAll) {
  ServerWithQuest server;
  Teammate mate(server);
  auto ask = [&](const std::string& action, const std::string& fields = "") {
    return server.Post("/team-quest/" + action, "{" + fields + "}", mate.token);
  };
  // Read while the event is running, because the requests below go on naming it after it has
  // ended.
  std::string number = std::to_string(ask("get_current_event").Find("id")->AsInt());
  std::string event = "\"event_id\":" + number;
  ask("add_score", event + ",\"score\":500");
  // Points alone bring no reward: nothing waits until the event is over.
  EXPECT_EQ(ask("get_list_waiting_claim").Find("list_reward_events")->Size(), 0u);
  server.Steer(R"({"clock": 604800})");
  EXPECT_THROW(ask("add_score", event + ",\"score\":500"), std::runtime_error) << "it is over";
  EXPECT_EQ(ask("get_list_waiting_claim").Find("list_reward_events")->Size(), 1u);
  // Copied at once, as the answer that Find points into is gone after this statement.
  Json standing = *ask("get_rank", event).Find("team_score");
  EXPECT_EQ(standing.Find("score")->AsInt(), 500);
  EXPECT_EQ(standing.Find("result")->Text(), "UP");
  ask("claim", event);
  ask("claim", event);  // the first answer may have been lost
  // Marks this event's reward as paid in the player's saved game. Until then a claim can be
  // repeated, which helps a phone that lost the answer; from then on it is refused.
  server.Post("/player/merge_client_data", R"({"cr_i": {"ch": {"quest)" + number + "\": 1}}}", mate.token);
  EXPECT_THROW(ask("claim", event), std::runtime_error) << "the rewards are in the saved game";
  EXPECT_EQ(ask("get_list_waiting_claim").Find("list_reward_events")->Size(), 0u);
  auto results = mate.Messages();
  // Keeps only the messages of type 8, so the count below isn't disturbed by other chat.
  std::erase_if(results, [](const Json& message) { return message.Find("request_type")->AsInt() != 8; });
  EXPECT_EQ(results.size(), 1u) << "the team is told once";
}

TEST(TeamQuest, BeginsAndEndsWhenTheServerIsToldTo) {
  GameServer server;
  Teammate mate(server);
  auto ask = [&](const std::string& action, const std::string& fields = "") {
    return server.Post("/team-quest/" + action, "{" + fields + "}", mate.token);
  };
  // The event from the calendar, to prove below that steering puts another one in its place.
  int64_t planned = ask("get_current_event").Find("id")->AsInt();
  server.Steer(R"({"events": {"team_quest": {"hours": 2, "shown": 3}}})");
  int64_t number = ask("get_current_event").Find("id")->AsInt();
  EXPECT_NE(number, planned);
  std::string event = "\"event_id\":" + std::to_string(number);
  ask("add_score", event + ",\"score\":50");
  EXPECT_EQ(ask("get_list_waiting_claim").Find("list_reward_events")->Size(), 0u);
  server.Steer(R"({"events": {"team_quest": "end"}})");
  // An event told to end stays the current one under its number: it takes no more points, but its
  // standing can be read and its reward claimed. Only "gone" takes it away, and then the answer
  // has no id.
  EXPECT_EQ(ask("get_current_event").Find("id")->AsInt(), number);
  EXPECT_THROW(ask("add_score", event + ",\"score\":50"), std::runtime_error);
  EXPECT_EQ(ask("get_rank", event).Find("team_score")->Find("score")->AsInt(), 50);
  ask("claim", event);
  server.Steer(R"({"events": {"team_quest": "gone"}})");
  EXPECT_FALSE(ask("get_current_event").Find("id"));
}

TEST(TeamQuest, ARewardOutlivesTheTeamThatWonIt) {
  ServerWithQuest server;
  Teammate mate(server);
  auto ask = [&](const std::string& action, const std::string& fields = "") {
    return server.Post("/team-quest/" + action, "{" + fields + "}", mate.token);
  };
  std::string event = "\"event_id\":" + std::to_string(ask("get_current_event").Find("id")->AsInt());
  ask("add_score", event + ",\"score\":50");
  server.Steer(R"({"clock": 604800})");
  // The founder is the only member, so nobody is left in the team when the reward is asked for.
  mate.Ask("leave", Team(mate.team));
  EXPECT_EQ(ask("get_list_waiting_claim").Find("list_reward_events")->Size(), 1u);
  EXPECT_EQ(ask("get_rank", event).Find("team_score")->Find("score")->AsInt(), 50);
  ask("claim", event);
}

// The gifts for them are paid, too, wherever the player has gone.
TEST(TeamQuest, PointsStayWithTheTeamForWhichTheyWereWon) {
  ServerWithQuest server;
  // Three different device names make three players. The second joins the leader's team, and the
  // third founds one of its own.
  Teammate leader(server), player(server, "player", leader.team), next(server, "next");
  auto ask = [&](const Teammate& who, const std::string& action, const std::string& fields = "") {
    return server.Post("/team-quest/" + action, "{" + fields + "}", who.token);
  };
  auto standing = [&](const Teammate& who, const std::string& event) {
    Json found = *ask(who, "get_rank", event).Find("team_score");
    return std::pair(found.Find("team_id")->AsInt(), found.Find("score")->AsInt());
  };
  std::string event = "\"event_id\":" + std::to_string(ask(leader, "get_current_event").Find("id")->AsInt());
  ask(player, "add_score", event + ",\"score\":500");
  leader.Ask("kick_member", Member(leader.team, player.id));
  player.Ask("join", Team(next.team) + ",\"level\":30");
  // A score of 0 has to be accepted as well, since a refusal would throw here. In the new team the
  // player then has 0 + 5, not 505.
  for (const char* score : {"0", "5"}) ask(player, "add_score", event + ",\"score\":" + score);
  EXPECT_EQ(standing(player, event), std::pair(int64_t{next.team}, int64_t{5})) << "begins anew there";
  EXPECT_EQ(standing(leader, event), std::pair(int64_t{leader.team}, int64_t{500}));
  server.Steer(R"({"clock": 604800})");
  EXPECT_EQ(ask(player, "get_list_waiting_claim").Find("list_reward_events")->Size(), 1u);
  // Once the event is over, the player's standing is that of the former team with its 500 points,
  // no longer that of the new one with 5. Just one reward waits, not one for each team.
  EXPECT_EQ(standing(player, event), std::pair(int64_t{leader.team}, int64_t{500}));
  EXPECT_EQ(ask(player, "get_our", event).Find("team_member_score")->Items()[0].Find("user_id")->AsInt(),
            player.id);
}

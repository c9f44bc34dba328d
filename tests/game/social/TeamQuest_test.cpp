#include "game/data/DataTeamQuest.h"
#include "game/social/APITeamManager.h"
#include "game/social/APITeamQuestManager.h"
#include "game/social/TeamQuestManager.h"
#include "tests/game/goals/QuietMap.h"
#include "tests/game/social/Teammate.h"

using Social::APITeamQuestManager;
using Social::TeamQuestManager;

TEST(TeamQuest, AClaimSendsEachCompletionOnceAndKeepsTheRest) {
  GameServer server;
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
    TeamQuestManager::AddQuestScore(quest.countType, 27);
    server.TakeBodies("");
    int told = 0;
    TeamQuestManager::Claim(quest, [&](int points) { told += points; });
    TeamQuestManager::Claim(quest, [&](int points) { told += points; });
    TeamQuestManager::AddQuestScore(quest.countType, 1);  // while the answer is on its way
    ASSERT_TRUE(WaitFor([&] { return told > 0; }));
    Driver::Wait(2);
    EXPECT_EQ(told, 10);
    EXPECT_EQ(DataManager::Get().teamQuest.GetModelById(quest.id).sc, 8);
    auto sent = server.TakeBodies("/team-quest/add_score");
    ASSERT_EQ(sent.size(), 1u);
    EXPECT_EQ(sent[0].Find("score")->AsInt(), 10);

    // The members' list has everybody, the best first.
    const auto* scores = APITeamQuestManager::GetDictMemberScores(TeamQuestManager::GetCurrentEventId());
    ASSERT_TRUE(scores);
    ASSERT_EQ(scores->size(), 2u);
    EXPECT_EQ(scores->front().score, 10);
    EXPECT_EQ(scores->back().user_id, mate.id);
    EXPECT_EQ(scores->back().role, Social::TeamMemberRole::OWNER);
  });
}

TEST(TeamQuest, TheServerEndsAnEventOnceAndForAll) {
  GameServer server;
  Teammate mate(server);
  auto ask = [&](const std::string& action, const std::string& fields = "") {
    return server.Post("/team-quest/" + action, "{" + fields + "}", mate.token);
  };
  std::string event = "\"event_id\":" + std::to_string(ask("get_current_event").Find("id")->AsInt());
  ask("add_score", event + ",\"score\":500");
  EXPECT_EQ(ask("get_list_waiting_claim").Find("list_reward_events")->Size(), 0u);
  server.Steer(R"({"clock": 604800})");
  EXPECT_THROW(ask("add_score", event + ",\"score\":500"), std::runtime_error) << "it is over";
  EXPECT_EQ(ask("get_list_waiting_claim").Find("list_reward_events")->Size(), 1u);
  Json standing = *ask("get_rank", event).Find("team_score");
  EXPECT_EQ(standing.Find("score")->AsInt(), 500);
  EXPECT_EQ(standing.Find("result")->Text(), "UP");
  ask("claim", event);
  EXPECT_THROW(ask("claim", event), std::runtime_error);
  auto results = mate.Messages();
  std::erase_if(results, [](const Json& message) { return message.Find("request_type")->AsInt() != 8; });
  EXPECT_EQ(results.size(), 1u) << "the team is told once";
}

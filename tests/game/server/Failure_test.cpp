/*
 * Checks what a player is told when a request fails. The server is steered to stay silent, cut the
 * line or answer badly, the phone sends a request that shows the indicator, and the text of the
 * message box is compared. One failure may bring one box only, and the question whether to play
 * here must neither cover such a box nor be covered by it.
 */
#include "game/server/mail/APIMail.h"
#include "game/server/requests/APIHandler.h"
#include "game/social/APITeamManager.h"
#include "tests/game/server/Account.h"

TEST(Failure, WhoWaitsIsToldOnceWhatWentWrong) {
  constexpr const char* kNoAnswer = "We can't reach the server. Try again!";
  constexpr const char* kRefused = "That didn't work. Try again!";
  struct {
    // The first is spliced into the JSON that steers the server, so it must be a list of fields
    // without braces; the second is the text the box must then show.
    const char *fault, *told;
  } cases[] = {{R"("silent": true)", kNoAnswer},
               {R"("cut": 0)", kNoAnswer},
               {R"("status": 500, "body": "no")", kRefused},
               {R"("body": "{\"success\": 1, \"da")", kRefused},
               {R"("body": "{\"success\": 0}")", kRefused}};
  GameServer server;
  Phone phone(server);
  phone.Run([&] {
    Arrive();
    WaitForQuietMap();
    for (const auto& [fault, told] : cases) {
      // Two faults for the two requests sent below. Both fail, yet one tap must be enough: a
      // second after it no box may be left.
      server.Steer(R"({"faults": [{"path": "/mail/get_mail", "times": 2, )" + std::string(fault) + "}]}");
      for (int i = 0; i < 2; ++i)
        APIHandler::Instance().Send(APIGetListEmail(), [](const auto&) {}, {.showIndicator = true});
      ASSERT_TRUE(WaitFor([] { return Driver::IsShown("UIMsgBox/btnYes"); }, 25)) << fault;
      Driver::Wait(1);
      EXPECT_EQ(Driver::TextOf("UIMsgBox/txtMessage"), told) << fault;
      Driver::Tap("UIMsgBox/btnYes");
      Driver::Wait(1);
      EXPECT_FALSE(Driver::IsShown("UIMsgBox")) << fault;
    }
  });
}

// After a lost answer the server is asked what it has done. Nobody is held twice as long for that.
TEST(Failure, OneTapIsOneWait) {
  GameServer server;
  Phone phone(server, 25);
  phone.Run([&] {
    Arrive();
    WaitForQuietMap();
    // Nine faults are more than the one tap should need, so that the questions asked after the
    // lost answer stay unanswered too. The box must still come within 25, the limit that a single
    // request has in the test above.
    server.Steer(R"({"faults": [{"path": "/team/*", "silent": true, "times": 9}]})");
    Social::APITeamManager::JoinTeam(1, Social::TeamType::Public);
    EXPECT_TRUE(WaitFor([] { return Driver::IsShown("UIMsgBox/btnYes"); }, 25));
  });
}

// Who is asked whether to play on here, as another device plays, knows why nothing has succeeded.
TEST(Failure, NeverStandsBeforeOrBehindTheQuestionWhereToPlay) {
  const std::string question = "Your game is open on another device. Play here instead?";
  GameServer server;
  Phone phone(server);
  phone.Run([&] {
    ArriveSignedIn();
    WaitForQuietMap();
    auto ask = [] {
      APIHandler::Instance().Send(APIGetListEmail(), [](const auto&) {}, {.showIndicator = true});
      // A failed ASSERT leaves only this lambda; the test itself goes on after it.
      ASSERT_TRUE(WaitFor([] { return Driver::IsShown("UIMsgBox/btnYes"); }));
      Driver::Wait(1);
    };
    auto isAsked = [&] { return Driver::TextOf("UIMsgBox/txtMessage") == question; };
    // Both orders are tried: first the other device logs in before anything fails here, then a
    // failure box is already open when it does. Either way the question must be what is shown in
    // the end.
    for (bool hasFailedBefore : {false, true}) {
      SCOPED_TRACE(hasFailedBefore);
      if (hasFailedBefore) {
        server.Steer(R"({"faults": [{"path": "/mail/get_mail", "status": 500, "body": "no"}]})");
        ask();
        EXPECT_FALSE(isAsked());
      }
      LogInElsewhere(server);
      if (!hasFailedBefore) ask();
      DataManager::Get().SetGem(DataManager::Get().GetGem() + 1);  // is sent
      EXPECT_TRUE(WaitFor(isAsked));
      Driver::Wait(1);
      Driver::Tap("UIMsgBox/btnYes");
      EXPECT_TRUE(WaitFor(IsSocial));
      Driver::Wait(1);
      // Had the failure box only been hidden behind the question, it would show up now.
      EXPECT_FALSE(Driver::IsShown("UIMsgBox")) << Driver::TextOf("UIMsgBox");
      Driver::Wait(8);
    }
    // What fails once that is answered is told.
    LogInElsewhere(server);
    // This box is answered with yes at once, without a look at its text; the next one must tell of
    // a failure and not ask again.
    ask();
    Driver::Tap("UIMsgBox/btnYes");
    ask();
    EXPECT_FALSE(isAsked());
  });
}

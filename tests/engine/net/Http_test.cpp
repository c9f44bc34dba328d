/*
 * Sends requests to small local servers and checks how they end, what arrives and who is told.
 * GameServer serves files and can be steered to cut, delay or refuse, while Peer runs a given
 * function on a raw connection for timing that must be exact. Replies and progress arrive while
 * App::Step runs, so tests have to keep stepping, mostly through WaitFor.
 */
#include "engine/net/Http.h"

#include <gtest/gtest.h>

#include <filesystem>

#include "engine/data/Files.h"
#include "engine/device/Device.h"
#include "engine/object/World.h"
#include "tests/Play.h"
#include "tests/tools/GameServer.h"
#include "tests/tools/Peer.h"

namespace {

HttpReply WaitFor(const HttpHandle& request) {
  // At most 2000 steps of 0.01, 20 seconds of the engine's time, so that a request that hangs
  // fails its test and does not block it.
  for (int frame = 0; frame < 2000 && request.IsRunning(); ++frame) App::Step(0.01);
  return request.Reply() ? *request.Reply() : HttpReply{.error = "no answer"};
}

class Screen : public Component {
 public:
  void OnReply(const HttpReply&) { ++replies; }
  // Static, so that the count can still be read after the screen has been destroyed.
  static inline int replies = 0;
};

}  // namespace

TEST(Http, EndsOfADownload) {
  EngineTest engine;
  GameServer server;
  Http::SetServer(server.url());
  server.SetFile("good", std::string(300'000, 'x'));
  server.SetFile("empty", "");
  struct Case {
    const char *path, *faults;
    int64_t maxBytes;
    HttpEnd end;
    int status;
    bool isOk;
  };
  // How a request ended and whether it is ok are separate: a 404 has Finished and is not ok, and
  // neither is an empty file in spite of its 200. Exceeding maxBytes or being cut off gives Failed
  // although the status 200 had already arrived. Where no answer came, the status is 0.
  const Case cases[] = {
      {"files/good", "[]", 1 << 20, HttpEnd::Finished, 200, true},
      {"files/good", "[]", 100'000, HttpEnd::Failed, 200, false},
      {"files/good", R"([{"path":"/files/good","cut":1000}])", 1 << 20, HttpEnd::Failed, 200, false},
      {"files/good", R"([{"path":"/files/good","status":404,"body":"no such file"}])", 1 << 20,
       HttpEnd::Finished, 404, false},
      {"files/good", R"([{"path":"/files/good","delay":5}])", 1 << 20, HttpEnd::TimedOut, 0, false},
      {"files/empty", "[]", 1 << 20, HttpEnd::Finished, 200, false},
      {"http://127.0.0.1:9/x", "[]", 1 << 20, HttpEnd::Failed, 0, false},
      {"file:///etc/passwd", "[]", 1 << 20, HttpEnd::Failed, 0, false},
  };
  std::string target = App::Settings().data + "/down/file";
  for (const Case& one : cases) {
    SCOPED_TRACE(std::string(one.path) + " " + one.faults);
    server.Steer(std::string(R"({"faults":)") + one.faults + "}");
    // Written anew for each case, as a successful download replaces it. Its 5 bytes are the size
    // expected after a failure.
    ASSERT_TRUE(Files::Write(target, "older"));
    HttpReply reply =
        WaitFor(Http::Send({.url = one.path, .saveTo = target, .maxBytes = one.maxBytes, .timeout = 0.5}));
    EXPECT_EQ(reply.end, one.end) << reply.error;
    EXPECT_EQ(reply.status, one.status);
    EXPECT_EQ(reply.IsOk(), one.isOk) << reply.error;
    // Either the whole new file or the untouched old one, and nothing beside it.
    EXPECT_EQ(Files::Read(target).value_or("").size(), one.isOk ? 300'000u : 5u);
    EXPECT_FALSE(Files::Exists(target + ".part"));
  }
}

// However long it takes in all.
TEST(Http, WhatMovesGoesOnAndWhatStandsStillIsOver) {
  using Line = Peer::Line;
  static constexpr const char* kHead = "HTTP/1.1 200 OK\r\nConnection: close\r\nContent-Length: 6\r\n\r\n";
  static const auto rest = [] { usleep(300'000); };
  std::string part(1 << 19, 'x');
  // The header and the six parts each end in a blank line, which makes seven, the number of reads
  // in the last case.
  part += "\r\n\r\n";
  struct Case {
    const char* what;
    // A plain function pointer takes only lambdas without captures, which is why kHead and rest
    // are static.
    void (*answer)(const Line&);
    HttpEnd end;
    int parts = 0;  // of what is sent
  };
  const Case cases[] = {
      {"no answer", [](const Line& line) { line.Read(), sleep(9); }, HttpEnd::TimedOut},
      {"half an answer", [](const Line& line) { line.Read(), line.Say(kHead), line.Say("abc"), sleep(9); },
       HttpEnd::TimedOut},
      {"an answer by letters",
       [](const Line& line) {
         line.Read();
         // Seven rests of 0.3 seconds make 2.1, longer than the patience of 1.5, but no single
         // pause comes near it. The slow reader below takes the same time over the request's body.
         for (const char* piece : {kHead, "a", "b", "c", "d", "e", "f"}) rest(), line.Say(piece);
       },
       HttpEnd::Finished},
      {"a long letter that is read slowly",
       [](const Line& line) {
         for (int i = 0; i < 7; ++i) line.Read(), rest();
         line.Say(kHead), line.Say("abcdef");
       },
       HttpEnd::Finished, 6},
  };
  for (const Case& one : cases) {
    SCOPED_TRACE(one.what);
    Peer peer(one.answer);
    EngineTest engine;
    std::string body;
    for (int i = 0; i < one.parts; ++i) body += part;
    HttpReply reply =
        WaitFor(Http::Send({.url = peer.url(), .method = "POST", .body = std::move(body), .patience = 1.5}));
    EXPECT_EQ(reply.end, one.end) << reply.error;
  }
}

// The network was away for a while.
TEST(Http, AnOldConnectionThatFellSilentIsNotWaitedFor) {
  Peer peer([](const Peer::Line& line) {
    line.Read();
    // Nothing here announces a close, so the client may keep the connection for later, and the
    // peer then stays silent on it.
    line.Say("HTTP/1.1 200 OK\r\nContent-Length: 2\r\n\r\nok");
    sleep(60);
  });
  EngineTest engine;
  EXPECT_TRUE(WaitFor(Http::Get(peer.url())).IsOk());
  sleep(12);
  // The old connection would say nothing for the rest of its minute, so success within the
  // patience of 5 seconds takes a new one.
  EXPECT_TRUE(WaitFor(Http::Send({.url = peer.url(), .patience = 5})).IsOk());
}

TEST(Http, TwoDownloadsToOnePlaceDoNotMixTheirBytes) {
  EngineTest engine;
  GameServer server;
  Http::SetServer(server.url());
  server.SetFile("first", std::string(6 << 20, '1'));
  server.SetFile("second", std::string(3 << 20, '2'));
  std::string target = App::Settings().data + "/both";
  HttpHandle first = Http::Send({.url = "files/first", .saveTo = target});
  HttpHandle second = Http::Send({.url = "files/second", .saveTo = target});
  // Waiting for the second moves the first on as well, since App::Step serves both. Which of them
  // is written last is left open.
  EXPECT_TRUE(WaitFor(second).IsOk());
  EXPECT_TRUE(WaitFor(first).IsOk());
  std::string kept = Files::Read(target).value_or("");
  ASSERT_FALSE(kept.empty());
  // The first byte tells whose file it is, and length and content must then be wholly that one's.
  // Comparing inside EXPECT_TRUE keeps megabytes out of the failure message.
  EXPECT_TRUE(kept == std::string(kept[0] == '1' ? 6 << 20 : 3 << 20, kept[0]));
}

TEST(Http, ReportsProgressThenTheEnd) {
  EngineTest engine;
  GameServer server;
  server.SetFile("big", std::string(8 << 20, 'x'));
  std::vector<int64_t> steps;
  bool hasEnded = false;
  Http::Send(
      {.url = server.url() + "/files/big"},
      [&](const HttpReply& reply) {
        hasEnded = true;
        EXPECT_EQ(reply.body.size(), 8u << 20);
      },
      [&](int64_t received, int64_t total) {
        EXPECT_FALSE(hasEnded);
        EXPECT_EQ(total, 8 << 20);
        steps.push_back(received);
      });
  // Sending calls nobody back by itself; the end is reported during a later step.
  EXPECT_FALSE(hasEnded);
  for (int frame = 0; frame < 2000 && !hasEnded; ++frame) App::Step(0.01);
  ASSERT_TRUE(hasEnded);
  EXPECT_TRUE(std::is_sorted(steps.begin(), steps.end()));
  EXPECT_EQ(steps.back(), 8 << 20);
}

TEST(Http, NobodyHearsWhatTheyNoLongerWait) {
  EngineTest engine;
  GameServer server;
  Http::SetServer(server.url());
  auto* screen = Node::Create("screen", &World::SceneRoot())->AddComponent<Screen>();
  Http::Get("ping", {screen, &Screen::OnReply});
  // The reply is bound to the component, so destroying its node has to silence it.
  World::Destroy(&screen->node());
  HttpHandle cancelled = Http::Get("ping", [](const HttpReply&) { ADD_FAILURE() << "cancelled"; });
  cancelled.Cancel();
  // This later request and the 20 steps after it give the first two time to arrive, if they still
  // could.
  WaitFor(Http::Get("ping"));
  for (int frame = 0; frame < 20; ++frame) App::Step(0.01);
  EXPECT_EQ(Screen::replies, 0);
  EXPECT_EQ(Http::RunningCount(), 0);
}

TEST(Http, TheDeviceGoesOffline) {
  EngineTest engine;
  GameServer server;
  Http::SetServer(server.url());
  server.Steer(R"({"faults":[{"path":"/ping","delay":5}]})");
  HttpHandle running = Http::Get("ping");
  // One step gets the request under way before the network goes. A request already running is then
  // Aborted, while one begun offline has Failed.
  App::Step(0.01);
  Device::isOnline = false;
  HttpHandle begun = Http::Get("ping");
  EXPECT_EQ(WaitFor(running).end, HttpEnd::Aborted);
  EXPECT_EQ(WaitFor(begun).end, HttpEnd::Failed);
}

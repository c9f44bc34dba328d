/*
 * Runs a real socket against a local GameServer, or checks only the address a socket would use.
 * Account logs in for a token, Ear opens the socket with it and records the events, and WaitUntil
 * steps the app until they have arrived. Http::SetServer must come before Ear, which gives a path
 * without a host.
 */
#include "engine/net/SocketIo.h"

#include <gtest/gtest.h>
#include <unistd.h>

#include <algorithm>
#include <filesystem>
#include <memory>

#include "engine/net/Http.h"
#include "engine/object/World.h"
#include "tests/Play.h"
#include "tests/tools/GameServer.h"

namespace {

struct Account {
  explicit Account(const GameServer& server) {
    Json login = server.Post("/auth/user_login_by_device_id",
                             R"({"device_id": "d1", "user_id": 0, "username": "d1", "login_type": 0})");
    token = login.Find("token")->Text();
    id = login.Find("user_id")->AsInt();
  }
  std::string token;
  int64_t id = 0;
};

// Gives up after 2000 frames of 0.02, or 40 seconds on the app's clock. The condition is asked
// once more at the end, so it must not change anything.
void WaitUntil(const std::function<bool()>& condition) {
  for (int frame = 0; frame < 2000 && !condition(); ++frame) App::Step(0.02);
  EXPECT_TRUE(condition());
}

struct Ear {
  explicit Ear(const Account& account) : socket(*World::PersistentRoot().AddComponent<SocketIo>()) {
    // The handlers are set before Open, so that no early event is missed. They hold this, so an
    // Ear must stay where it was built.
    for (const char* event : {"connect", "disconnect", "reconnect", "error"})
      socket.On(event, [this, event](const Json& data) {
        heard.push_back(event);
        said = data;
      });
    socket.On("user_connect_socket_result", [this](const Json& data) {
      heard.push_back("welcome");
      said = data;
    });
    socket.Open({.url = "socket.io/", .query = {{"token", account.token}}});
  }
  bool Heard(const std::string& event) const { return std::ranges::count(heard, event) > 0; }

  SocketIo& socket;
  std::vector<std::string> heard;
  Json said;
};

}  // namespace

TEST(SocketIo, SpeaksWithAServerThatOthersWrote) {
  EngineTest engine;
  GameServer server;
  Http::SetServer(server.url());
  Account account(server);
  Ear ear(account);
  WaitUntil([&] { return ear.Heard("connect"); });
  ear.socket.Emit("user_connect_socket", Json(Json::Map{{"user_id", account.id}}));
  WaitUntil([&] { return ear.Heard("welcome"); });
  EXPECT_EQ(ear.said.Find("success")->AsInt(), 1);

  // The server asks every ten seconds whether anybody is there, and hangs up on those who do not answer.
  for (int i = 0; i < 50; ++i) App::Step(0.02);
  EXPECT_TRUE(ear.socket.IsConnected());

  ear.socket.Close();
  // Four seconds leave room for a late disconnect or a new attempt, which would then stand in the
  // list.
  for (int i = 0; i < 200; ++i) App::Step(0.02);
  EXPECT_EQ(ear.heard, (std::vector<std::string>{"connect", "welcome"})) << "closed for good, and silently";
}

TEST(SocketIo, ComesBackAfterABreakAndANewStartOfTheServer) {
  EngineTest engine;
  // Both servers get this folder, and Ear goes on with the token of the first, as nobody logs in
  // again.
  std::string folder = std::filesystem::temp_directory_path() / ("socket" + std::to_string(getpid()));
  std::filesystem::create_directories(folder);
  auto server = std::make_unique<GameServer>(folder);
  std::string port = server->url().substr(server->url().rfind(':') + 1);
  Http::SetServer(server->url());
  Ear ear{Account(*server)};
  WaitUntil([&] { return ear.Heard("connect"); });

  server->Steer(R"({"cut_sockets": true})");
  // The cut adds disconnect, reconnect and connect to the first connect, which makes four. The
  // server's end adds a fifth, its return two more.
  WaitUntil([&] { return ear.heard.size() == 4; });
  server.reset();
  WaitUntil([&] { return ear.heard.size() == 5; });
  server = std::make_unique<GameServer>(folder, port);
  WaitUntil([&] { return ear.heard.size() == 7; });
  EXPECT_EQ(ear.heard, (std::vector<std::string>{"connect", "disconnect", "reconnect", "connect",
                                                 "disconnect", "reconnect", "connect"}));
  std::filesystem::remove_all(folder);
}

TEST(SocketIo, TellsWhyItIsRefused) {
  EngineTest engine;
  GameServer server;
  Http::SetServer(server.url());
  Account account(server);
  // Changed after the login, so that only the socket is refused.
  account.token = "of somebody else";
  Ear ear(account);
  WaitUntil([&] { return ear.Heard("error"); });
  EXPECT_FALSE(ear.socket.IsConnected());
}

TEST(SocketIo, IsEncryptedWhereverItLeavesThisMachine) {
  SocketIo::Settings settings{.url = "http://127.0.0.1:80/socket.io/", .query = {{"token", "a b&c"}}};
  EXPECT_EQ(SocketIo::AddressOf(settings),
            "ws://127.0.0.1:80/socket.io/?EIO=4&transport=websocket&token=a%20b%26c");
  // The second host merely begins like the local address, so comparing the first characters would
  // not be enough.
  for (const char* url : {"http://game.test/socket.io/", "ws://127.0.0.1.game.test/", "wss://game.test/"}) {
    settings.url = url;
    EXPECT_TRUE(SocketIo::AddressOf(settings).starts_with("wss://")) << url;
  }
}

TEST(SocketIo, FollowsTheRequestsToAServerInTheSameNetwork) {
  EngineTest engine;
  Http::SetServer("http://192.168.0.7:8100");
  EXPECT_TRUE(
      SocketIo::AddressOf({.url = "ws://192.168.0.7:8100/socket.io/"}).starts_with("ws://192.168.0.7:8100/"));
  // Port 81001 begins with 8100 but is another port, so this is not the server that was set.
  EXPECT_TRUE(SocketIo::AddressOf({.url = "ws://192.168.0.7:81001/"}).starts_with("wss://"));
  Http::SetServer("https://192.168.0.7:8100");
  EXPECT_TRUE(SocketIo::AddressOf({.url = "ws://192.168.0.7:8100/"}).starts_with("wss://"));
}

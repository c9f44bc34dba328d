/*
 * Sends texts and bytes through an echoing GameServer and follows one WebSocket through opening,
 * closing and connecting again. Its callbacks write into local variables while WaitUntil steps the
 * app.
 */
#include "engine/net/WebSocket.h"

#include <gtest/gtest.h>

#include "engine/device/Device.h"
#include "engine/net/Http.h"
#include "tests/Play.h"
#include "tests/tools/GameServer.h"

namespace {

void WaitUntil(const std::function<bool()>& condition) {
  for (int frame = 0; frame < 1000 && !condition(); ++frame) App::Step(0.01);
  EXPECT_TRUE(condition());
}

}  // namespace

TEST(WebSocket, TextsAndBytesGoBothWays) {
  EngineTest engine;
  GameServer server;
  Http::SetServer(server.url());
  WebSocket socket;
  std::vector<std::string> heard;
  std::string end;
  socket.onOpen = [&] { heard.push_back("open"); };
  socket.onText = [&](const std::string& text) { heard.push_back("text " + text); };
  socket.onBinary = [&](const std::string& bytes) {
    heard.push_back("bytes " + std::to_string(bytes.size()));
  };
  socket.onClose = [&](const std::string& reason) { end += "closed:" + reason; };
  socket.Connect("echo");
  // Connect itself calls nothing back; the notices come with later frames.
  EXPECT_TRUE(heard.empty());
  WaitUntil([&] { return socket.state() == WebSocket::State::Open; });
  socket.Send("phở");
  // More than 65535 bytes need the longest form of a frame's length, and zeros would be lost if
  // the bytes were treated as a C string.
  socket.SendBinary(std::string(200'000, '\0'));
  socket.Send("last");
  WaitUntil([&] { return heard.size() == 4; });
  EXPECT_EQ(heard, (std::vector<std::string>{"open", "text phở", "bytes 200000", "text last"}));
  socket.Send("please close");
  WaitUntil([&] { return !end.empty(); });
  EXPECT_EQ(socket.state(), WebSocket::State::Closed);
  App::Step(0.1);
  // The search starts behind the first "closed:", so it finds only a second one.
  EXPECT_EQ(end.find("closed:", 1), end.npos) << "told twice";

  // The same object connects again, also from within its own notice.
  heard.clear();
  socket.onClose = [&](const std::string&) { socket.Connect("echo"); };
  socket.Connect("nowhere");
  WaitUntil([&] { return socket.state() == WebSocket::State::Open; });
  Device::isOnline = false;
  // Without this the notice of the lost network would call Connect again.
  socket.onClose = {};
  WaitUntil([&] { return socket.state() == WebSocket::State::Closed; });
}

#include <gtest/gtest.h>

#include <cstdlib>

#include "tests/tools/GameServer.h"

TEST(Network, OthersPlayButDoNotSteerAndOnlyWhileItIsOpen) {
  GameServer server;
  std::string ask = "/usr/bin/python3 " SOURCE_FOLDER "/tests/game/server/network.py " + server.url();
  EXPECT_EQ(std::system(ask.c_str()), 0);
}

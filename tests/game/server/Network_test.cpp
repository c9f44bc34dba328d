/*
 * Starts Python scripts that talk to a game server from outside, and passes when they end with
 * exit code 0. The first test hands over the address of a server it has started itself; the others
 * hand over the content folder and the name of one scenario.
 */
#include <gtest/gtest.h>

#include <cstdlib>

#include "SourceFolder.h"
#include "tests/Play.h"
#include "tests/tools/GameServer.h"

TEST(Network, OthersPlayButDoNotSteerAndOnlyWhileItIsOpen) {
  GameServer server;
  std::string ask = "/usr/bin/python3 " SOURCE_FOLDER "/tests/game/server/network.py " + server.url();
  // Also fails if Python can't be started, as the shell then returns another code than 0.
  EXPECT_EQ(std::system(ask.c_str()), 0);
}

// The scripts get the start time divided by 1000, as a whole number. The name given must be one
// that strangers.py knows.
static bool Withstands(const std::string& what) {
  std::string ask = "/usr/bin/python3 " SOURCE_FOLDER "/tests/game/server/strangers.py " + ContentFolder();
  return std::system((ask + " " + what + " " + std::to_string(StartTime() / 1000)).c_str()) == 0;
}

TEST(Strangers, DoNotSteerByAnyWay) { EXPECT_TRUE(Withstands("steering")); }
TEST(Strangers, HaveFewTriesAtAPasswordAndTakeNoneFromItsOwner) { EXPECT_TRUE(Withstands("guessing")); }
TEST(Strangers, CannotHideTheirNames) { EXPECT_TRUE(Withstands("hiding")); }
TEST(Strangers, WhoSayNothingShutNobodyOut) { EXPECT_TRUE(Withstands("silence")); }
TEST(Strangers, CannotHaveTheServerKeepTooMuch) { EXPECT_TRUE(Withstands("hoarding")); }
TEST(Strangers, AreRefusedWrongFields) { EXPECT_TRUE(Withstands("wrong_fields")); }
TEST(Strangers, DoNotFillTheServersMemory) { EXPECT_TRUE(Withstands("flooding")); }
TEST(Strangers, DoNotEndTheLivesOfMadePeople) { EXPECT_TRUE(Withstands("crowding")); }
TEST(MadePeople, NeedLivesAsOftenAsQuestsWantThemSent) { EXPECT_TRUE(Withstands("helping")); }
TEST(Strangers, DoNotBorrowAPhonesCookie) { EXPECT_TRUE(Withstands("borrowing")); }

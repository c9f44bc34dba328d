#include <gtest/gtest.h>
#include <sys/resource.h>

#include <csignal>

#include "game/data/CurrencyManager.h"
#include "game/data/DataManager.h"
#include "game/data/DataMap.h"
#include "tests/Play.h"

TEST(Saving, AFullDiskIsToldUntilThereIsRoom) {
  Play play;
  play.RunEngine([] { DataManager::Get().GetDataMap(1).SetLevel(3); });
  play.Run([] {
    Driver::Until("UIMap/btnPlay2", 30);
    // No file may grow any more, which is what a full disk comes to.
    std::signal(SIGXFSZ, SIG_IGN);
    rlimit before{};
    getrlimit(RLIMIT_FSIZE, &before);
    rlimit full{4096, before.rlim_max};
    setrlimit(RLIMIT_FSIZE, &full);
    CurrencyManager::AddGem(77);
    Driver::Until("UISaveFailing/band", 2);
    Driver::Wait(5);
    EXPECT_TRUE(Driver::IsShown("UISaveFailing/band"));
    setrlimit(RLIMIT_FSIZE, &before);
    Driver::Wait(1);
    EXPECT_FALSE(Driver::IsShown("UISaveFailing"));
    Play::Kill();
  });
  play.RunEngine([] { EXPECT_EQ(CurrencyManager::GetGem(), 77); });
}

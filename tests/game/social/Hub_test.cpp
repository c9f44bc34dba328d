/*
 * Opens the social hub at rising stages of readiness and checks that just one of its four panels
 * is up each time.
 */
#include <gtest/gtest.h>

#include "game/data/DataManager.h"
#include "game/data/DataMap.h"
#include "game/social/UISocial.h"
#include "game/ui/popups/Popups.h"
#include "tests/game/goals/QuietMap.h"

TEST(Hub, SaysWhyItHasNoTabsUntilTheFirstDataIsThere) {
  Play play;
  play.RunEngine([] { DataManager::Get().GetDataMap(1).SetLevel(3); });
  play.Run([] {
    WaitForQuietMap();
    Popups::Open<Social::UISocial>();
    Driver::Wait(1);
    // The names of the shown parts are joined, so a single equality check also proves that the
    // other three are hidden.
    auto shown = [] {
      Social::UISocial::Instance()->CheckShowElements();
      std::string all;
      for (std::string part : {"infoLock", "noInternet", "loadingData", "menuBar"})
        if (Driver::IsShown("UISocial/" + part)) all += part;
      return all;
    };
    Device::isOnline = false;
    Driver::Wait(1);
    // Level 3 and no connection: the lock goes before the missing internet.
    EXPECT_EQ(shown(), "infoLock");
    DataManager::Get().GetDataMap(1).SetLevel(35);
    EXPECT_EQ(shown(), "noInternet");
    Device::isOnline = true;
    EXPECT_EQ(shown(), "loadingData");
    Social::UISocial::Instance()->SetFirstTimeFetchData();
    EXPECT_EQ(shown(), "menuBar");
  });
}

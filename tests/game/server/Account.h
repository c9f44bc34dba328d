#pragma once

#include <gtest/gtest.h>

#include "engine/device/Device.h"
#include "game/core/GameUtils.h"
#include "game/data/DataCommon.h"
#include "game/data/DataManager.h"
#include "game/server/account/APIServerManager.h"
#include "game/server/account/DataLoginUtils.h"
#include "tests/Play.h"
#include "tests/game/SecondRestaurant.h"
#include "tests/tools/GameServer.h"

// A device on which somebody has won three levels, so that the game opens on the map.
struct Phone : Play {
  explicit Phone(const GameServer& server, int level = 3) {
    settings.server = server.url();
    RunEngine([&] {
      DataManager::Get().SetLevel(1, level);
      OpenSecondRestaurant();
    });
  }
};

template <class Condition>
bool WaitFor(const Condition& condition, double atMost = 30) {
  for (double waited = 0; waited < atMost; waited += Driver::kFrame) {
    if (condition()) return true;
    App::Step(Driver::kFrame);
  }
  return condition();
}

inline bool IsLoggedIn() { return APIServerManager::Instance().IsLoggedIn(); }
inline bool IsSocial() { return IsLoggedIn() && DataLoginUtils::SyncLoginType() == LOGIN_TYPE::FACEBOOK; }

// On the map, logged in, and with everything sent.
inline void Arrive() {
  ASSERT_TRUE(WaitFor([] { return IsLoggedIn() && GameUtils::InSceneMap(); }));
  Driver::Wait(8);
}

// With the social account of that name; the same on every device. Without the gift for the first time.
inline void SignIn(const std::string& name = "Ann") {
  DataManager::Get().common.SetInt("login_fb_reward", 1);
  Device::Steer("social", "ok");
  Device::Info().name = name;
  APIServerManager::Instance().LoginFaceBook();
  ASSERT_TRUE(WaitFor(IsSocial));
}

// Somebody else's device takes over the account that is played here. Gives the token of its login.
inline std::string LogInElsewhere(const GameServer& server) {
  Json login = server.Post("/auth/user_login_by_cloud_username",
                           Json(Json::Map{{"device_id", "other"},
                                          {"user_id", 0},
                                          {"username", DataLoginUtils::FaceBookId()},
                                          {"fullname", "Ann"},
                                          {"avatar_url", ""}})
                               .Write());
  return login.Find("token")->Text();
}

inline void TapWhenThere(const char* button) {
  ASSERT_TRUE(WaitFor([=] { return Driver::IsShown(button); })) << button;
  Driver::Wait(1);
  Driver::Tap(button);
}

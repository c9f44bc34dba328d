#pragma once

#include <fmt/format.h>
#include <gtest/gtest.h>

#include <cstdlib>

#include "game/data/DataCommon.h"
#include "game/data/DataCurrency.h"
#include "game/data/DataLoginUtils.h"
#include "game/data/DataManager.h"
#include "game/server/account/APIServerManager.h"
#include "tests/game/Player.h"

inline bool IsSocial() { return IsLoggedIn() && DataLoginUtils::SyncLoginType() == LOGIN_TYPE::FACEBOOK; }

inline void TapWhenThere(const char* button) {
  ASSERT_TRUE(WaitFor([=] { return Driver::IsShown(button); })) << button;
  Driver::Wait(1);
  Driver::Tap(button);
}

// With the social account of that name; the same on every device. Without the gift for the first time.
inline void SignIn(const std::string& name = "Ann") {
  DataManager::Get().common.SetInt("login_fb_reward", 1);
  Device::Steer("social", "ok");
  Device::Info().name = name;
  bool hasBought = !IsSocial() && DataManager::Get().currency.TotalBuyIAP() > 0;
  APIServerManager::Instance().LoginFaceBook();
  if (hasBought) TapWhenThere("UIMsgBox/btnYes");  // reads where that stays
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

inline int64_t SavedGems(const GameServer& server, int player) {
  Json save = server.SavedGame(player);
  const Json* balances = save.Find("cr_i");
  const Json* gems = balances ? balances->Find("pg") : nullptr;
  return gems ? gems->AsInt() : -1;
}

// With everything sent.
inline void ArriveSignedIn() {
  Arrive();
  SignIn();
  Driver::Wait(4);
}

// Until the next player is there.
inline void SignOut() {
  int player = DataLoginUtils::SyncUserId();
  APIServerManager::Instance().DoLogOut();
  ASSERT_TRUE(WaitFor([=] { return IsLoggedIn() && DataLoginUtils::SyncUserId() != player; }));
}

// In the accounts of a server that keeps them in this folder.
inline void ChangeAccounts(const std::string& folder, const std::string& sql) {
  std::string change = "/usr/bin/python3 -c \"import sqlite3; sqlite3.connect('" + folder +
                       "/accounts.db').executescript('" + sql + "')\"";
  ASSERT_EQ(std::system(change.c_str()), 0);
}

// Another device goes on with the account, and wins so many gems.
inline void PlayElsewhere(const GameServer& server, int gems) {
  server.Post("/player/merge_client_data",
              fmt::format(R"({{"cr_i":{{"ch":{{"pg":{0},"won1":{0}}}}}}})", gems), LogInElsewhere(server));
}

inline void ChooseLocal() { TapWhenThere("UIChooseData/localData/btnChoose"); }

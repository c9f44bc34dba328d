/*
 * Lets a test act as a second player through plain requests to the server, with no game running
 * for that player. Constructing an OtherPlayer logs it in by its device id and keeps the token and
 * the id for later requests, whose fields Team and Member help to write. ArriveForTeams, in
 * contrast, prepares the game under test.
 */
#pragma once

#include "game/data/CurrencyManager.h"
#include "game/map/MapController.h"
#include "game/social/APITeamManager.h"
#include "game/social/SocialManager.h"
#include "game/tester/CheatManager.h"
#include "game/ui/popups/PopupManager.h"
#include "tests/game/server/Account.h"

// Another player's game, as far as the server sees it.
struct OtherPlayer {
  // Held by reference, so the server must outlive the player.
  const GameServer& server;
  std::string token;
  int id = 0;

  explicit OtherPlayer(const GameServer& server, const std::string& device = "other") : server(server) {
    Json login =
        server.Post("/auth/user_login_by_device_id",
                    R"({"user_id":0,"client_info":{"country":"Peru"},"device_id":")" + device + "\"}");
    token = login.Find("token")->Text();
    id = static_cast<int>(login.Find("user_id")->AsInt());
  }
  // Takes the inside of a JSON object without its braces; "" sends an empty object.
  Json Ask(const std::string& action, const std::string& fields) const {
    return server.Post("/team/" + action, "{" + fields + "}", token);
  }
  // "" for a yes, else the error's number.
  std::string Try(const std::string& action, const std::string& fields) const {
    try {
      Ask(action, fields);
      return "";
    } catch (const std::runtime_error& refused) {
      std::string text = refused.what();
      // The key with its quotes and colon is 13 characters long, so at lands on the number, which
      // runs to the next comma.
      size_t at = text.find("\"error_code\":") + 13;
      return text.substr(at, text.find(',', at) - at);
    }
  }
  int Found(const std::string& name, int type, int level = 20) const {
    Json team =
        Ask("create",
            R"("description":"","avatar":{"frame":1,"icon":2,"frame_color":3,"icon_color":4},"name":")" +
                name + "\",\"type\":" + std::to_string(type) + ",\"require_level\":" + std::to_string(level));
    return static_cast<int>(team.Find("team_id")->AsInt());
  }
};

inline std::string Team(int team) { return "\"team_id\":" + std::to_string(team); }
inline std::string Member(int team, int player) {
  return Team(team) + ",\"member_id\":" + std::to_string(player);
}

// Somebody who may join teams, on the map, with nothing else open.
inline void ArriveForTeams() {
  Arrive();
  CheatManager::Instance().isHideAds = true;
  if (MapController::Instance()) MapController::Instance()->ClearAllAutoPopup();
  PopupManager::Instance().CloseAllPopups();
  Driver::Wait(1);
}

#pragma once

#include <string>
#include <vector>

#include "tests/game/social/Team.h"

// Another player who talks in the chat of a team.
struct Teammate : OtherPlayer {
  int team;

  // Founds the team, or joins one.
  explicit Teammate(const GameServer& server, const std::string& device = "mate", int team = 0)
      : OtherPlayer(server, device), team(team) {
    team ? Ask("join", Team(team) + ",\"level\":30") : Json(this->team = Found("Hot Pans", 0, 0));
  }

  // With what the request needs besides: "\"msg\": \"Hello\"".
  Json Chat(const std::string& action, const std::string& more = "") const {
    return server.Post(
        "/chat/" + action,
        R"({"type": "team", "name": )" + std::to_string(team) + (more.empty() ? "" : ", " + more) + "}",
        token);
  }
  void Say(const std::string& text) const {
    Chat("chat_message_to_topic", R"("request_type": -1, "msg": )" + Json(text).Write());
  }
  std::vector<Json> Messages() const { return Chat("chat_get_current_message").Find("msg_list")->Items(); }
  size_t Gifts() const { return server.Post("/player/get_gift", "{}", token).Find("list_gift")->Size(); }
};

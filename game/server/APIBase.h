#pragma once

#include <string>

#include "engine/data/Json.h"

// A request to the game server: a path and the fields of its body.
class APIBase {
 public:
  explicit APIBase(std::string protocol) : _protocol(std::move(protocol)) {}

  const std::string& protocol() const { return _protocol; }
  void AddField(const std::string& name, Json value) { dictParams[name] = std::move(value); }
  // Who asks: the device, the player and how they are logged in.
  void AddUserInfoParams();
  std::string GetPostRequestString() const { return dictParams.Write(); }

  Json dictParams = Json::MakeMap();

 private:
  std::string _protocol;
};

// Asks in which country the player is. Needs no login.
class APIGetCountry : public APIBase {
 public:
  APIGetCountry() : APIBase("player/country") {}
};

// Changes the player's name and picture.
class APIUserChangeProfile : public APIBase {
 public:
  APIUserChangeProfile(const std::string& user_name, int avatar_id, const std::string& avatar_url);
};

#pragma once

#include "game/server/requests/APIBase.h"

// Asks in which country the player is. Needs no login, and is answered without an envelope.
struct APIGetCountryResult : APIResultBase {
  std::string country, countryCode, city;
  bool IsSucessRequest() const override { return status == "success"; }
  void Parse(const std::string& json) override;
};
struct APIGetCountry : APIRequest<APIGetCountryResult> {
  APIGetCountry() : APIRequest("player/country", {}, Asker::Unnamed) {}
};

// Changes the player's name and picture.
struct APIUserChangeProfile : APIRequest<> {
  APIUserChangeProfile(const std::string& user_name, int avatar_id, const std::string& avatar_url);
};

#pragma once

#include <memory>
#include <string>

#include "engine/data/Json.h"
#include "game/server/RESPONSE_ERROR_CODE.h"

// A reply of the game server. Whoever asked reads the payload from `data`.
struct APIResultBase {
  virtual ~APIResultBase() = default;

  std::string status, msg;
  int success = 0;
  RESPONSE_ERROR_CODE error_code = RESPONSE_ERROR_CODE::NONE;
  Json data;

  virtual bool IsSucessRequest() const { return success == 1; }
  // What cannot be read is logged and keeps its default.
  virtual void Parse(const std::string& json);

  // The kind of reply that belongs to a request's path.
  static std::shared_ptr<APIResultBase> _Parse(const std::string& json, const std::string& protocol);
};

struct APIGetCountryResult : APIResultBase {
  std::string country, countryCode, city;
  bool IsSucessRequest() const override { return status == "success"; }
  void Parse(const std::string& json) override;
};

struct APIUserChangeProfileResult : APIResultBase {};

// The answer to a login. Its fields come with the login itself.
struct APILoginResult : APIResultBase {};

#pragma once

#include <vector>

#include "game/server/requests/APIBase.h"

// Requests about players that several features send. Changing one's own profile is in APIProfile.h.

// Whether this device belongs to a tester. Needs no login.
struct APITesterDeviceResult : APIResultBase {
  int t = 0;
  FIELDS(APITesterDeviceResult, t)
};
struct APITesterDevice : APIRequest<APITesterDeviceResult> {
  APITesterDevice();
};

// Notes something for the publisher, such as a purchase.
struct APILog : APIRequest<> {
  APILog(const std::string& action, Json::Map actionData);
};

// The profiles of other players, by their ids: the answer's data.
struct APIUserInfoGetList : APIRequest<> {
  explicit APIUserInfoGetList(const std::vector<int>& userIds);
};

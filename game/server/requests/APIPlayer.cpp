/*
 * Fills the bodies of the shared player requests. The values are gathered when a request is
 * constructed, not when it is sent.
 */
#include "game/server/requests/APIPlayer.h"

#include "engine/device/Device.h"
#include "game/data/DataLoginUtils.h"

// Unnamed, as there may be no login yet, so it adds the device's id itself.
APITesterDevice::APITesterDevice()
    : APIRequest("player/utc",
                 {{"device_id", DataLoginUtils::GetDeviceID()},
                  {"os_type", "Android"},
                  {"version", Device::Info().appVersion}},
                 Asker::Unnamed) {}

// The fields that say who asks stand before these, and the action's own data stays nested under
// one key.
APILog::APILog(const std::string& action, Json::Map actionData)
    : APIRequest("player/log", {{"os", "ANDROID"},
                                {"version", Device::Info().appVersion},
                                {"country", DataLoginUtils::PlayerCountry()},
                                {"action", action},
                                {"action_data", std::move(actionData)}}) {}

APIUserInfoGetList::APIUserInfoGetList(const std::vector<int>& userIds)
    : APIRequest("player/user_info_get_list", {{"user_ids", ToJson(userIds)}}) {}

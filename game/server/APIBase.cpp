#include "game/server/APIBase.h"

#include "game/server/DataLoginUtils.h"

void APIBase::AddUserInfoParams() {
  AddField("device_id", DataLoginUtils::GetDeviceID());
  AddField("user_id", DataLoginUtils::SyncUserId());
  AddField("username", DataLoginUtils::GetUserName());
  AddField("login_type", static_cast<int>(DataLoginUtils::SyncLoginType()));
}

APIUserChangeProfile::APIUserChangeProfile(const std::string& user_name, int avatar_id,
                                           const std::string& avatar_url)
    : APIBase("player/change_profile") {
  AddUserInfoParams();
  size_t from = user_name.find_first_not_of(" \t\r\n"), to = user_name.find_last_not_of(" \t\r\n");
  AddField("fullname", from == std::string::npos ? "" : user_name.substr(from, to - from + 1));
  AddField("avatar_id", avatar_id);
  AddField("avatar_url", avatar_url);
}

/*
 * Builds the two login requests from what DataLoginUtils has stored, and reads the server's reply
 * into APILoginResult. A request takes its values while it is constructed, so whatever should go
 * along must be stored before that. A key that the reply leaves out keeps the default from the
 * struct.
 */
#include "game/server/account/APILogin.h"

#include "game/data/DataLoginUtils.h"

void APILoginResult::ReadPayload() {
  auto read = [this](const char* key, auto& place) {
    if (const Json* value = data.Find(key)) ReadInto(place, *value);
  };
  read("token", token);
  read("user_id", userId);
  read("fullname", fullName);
  read("avatar_id", avatar_id);
  read("avatar_url", avatar_url);
  read("start_version", start_version);
  read("need_force_push", needForcePush);
  read("show_choice_popup", showChoicePopup);
  read("need_create_new_device", needCreateNewDeviceId);
  read("is_first_login_cloud", firstLoginCloud);
  read("needs_password", needsPassword);
  read("relogin_cloud_as_new", reloginAsNew);
  read("last_time_sync", last_time_sync);
  std::string time;
  read("server_time", time);
  // A missing or unreadable time leaves the UtcNow that was taken when this result was made.
  serverTime = DateTime::Parse(time).value_or(serverTime);
  // The copy comes either as JSON or as a text that holds JSON. An empty text gives a null, the
  // same as a missing key.
  if (const Json* save = data.Find("player_data"))
    player_data_dict = !save->IsText() ? *save : save->Text().empty() ? Json() : Json::Parse(save->Text());
}

APILoginByDevice::APILoginByDevice()
    : APIRequest("auth/user_login_by_device_id", {{"client_info", DataLoginUtils::ClientDataToJson()},
                                                  {"basic_info", DataLoginUtils::BasicDataToJson()}}) {}

APILoginByFaceBook::APILoginByFaceBook()
    : APIRequest("auth/user_login_by_cloud_username",
                 {{"client_info", DataLoginUtils::ClientDataToJson()},
                  {"basic_info", DataLoginUtils::BasicDataToJson()},
                  {"device_id", DataLoginUtils::GetDeviceID()},
                  {"login_type", static_cast<int>(LOGIN_TYPE::FACEBOOK)},
                  {"username", DataLoginUtils::FaceBookId()},
                  {"user_id", DataLoginUtils::SyncUserId()},
                  {"fullname", DataLoginUtils::FaceBookName()},
                  {"avatar_url", DataLoginUtils::FaceBookAvatarUrl()}},
                 Asker::Unnamed) {}

/*
 * Reads the country's answer and writes the profile change.
 */
#include "game/server/settings/APIProfile.h"

#include "engine/data/Log.h"

// The members stand at the top level, not under data. The base's Parse is not called, so success
// and isAnswer keep their defaults and the status alone decides.
void APIGetCountryResult::Parse(const std::string& json) {
  try {
    Json reply = Json::Parse(json);
    auto read = [&](const char* key, std::string& place) {
      if (const Json* value = reply.Find(key)) place = value->AsText();
    };
    read("status", status);
    read("country", country);
    read("countryCode", countryCode);
    read("city", city);
  } catch (const std::exception& error) {
    Log::Error(std::string("APIGetCountryResult ") + error.what());
  }
}

// " Ann Lee " becomes "Ann Lee": blanks inside stay, and a name of blanks alone becomes empty.
static std::string Trimmed(const std::string& name) {
  size_t from = name.find_first_not_of(" \t\r\n"), to = name.find_last_not_of(" \t\r\n");
  return from == name.npos ? "" : name.substr(from, to - from + 1);
}

// The body holds just these three fields; SendPost adds the token as a header.
APIUserChangeProfile::APIUserChangeProfile(const std::string& user_name, int avatar_id,
                                           const std::string& avatar_url)
    : APIRequest("player/change_profile",
                 {{"fullname", Trimmed(user_name)}, {"avatar_id", avatar_id}, {"avatar_url", avatar_url}},
                 Asker::Unnamed) {}

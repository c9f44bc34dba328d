/*
 * Turns the text of a server reply into a result object. _Parse picks the type by the request's
 * path and then calls the virtual Parse, which fills the fields.
 */
#include "game/server/APIResultBase.h"

#include "engine/data/Log.h"
#include "game/core/EventManager.h"
#include "game/core/events/ServerEvents.h"

// Fields are filled one by one, so an exception keeps those already read. If "data" holds broken
// JSON text, success, error_code and status are set, while data and msg keep their defaults.
void APIResultBase::Parse(const std::string& json) {
  try {
    Json reply = Json::Parse(json);
    if (const Json* value = reply.Find("success")) success = ClampToInt(value->AsInt());
    if (const Json* value = reply.Find("error_code")) {
      error_code = static_cast<RESPONSE_ERROR_CODE>(ClampToInt(value->AsInt()));
      // Fired whenever the key is present, whatever the code, and before status, data and msg are
      // read.
      EventManager::Fire(ServerResponseErrorCode{error_code});
    }
    if (const Json* value = reply.Find("status")) status = value->AsText();
    // The payload may come as JSON packed in a string, which is parsed a second time; a value of
    // another kind is taken as it is.
    if (const Json* value = reply.Find("data")) data = value->IsText() ? Json::Parse(value->Text()) : *value;
    if (const Json* value = reply.Find("msg")) msg = value->AsText();
  } catch (const std::exception& error) {
    Log::Error(std::string("APIResultBase Parse ") + error.what());
  }
}

// This reply is flat, with no "data" around the payload. `success` stays 0 here, which is why the
// type judges by `status`.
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

std::shared_ptr<APIResultBase> APIResultBase::_Parse(const std::string& json, const std::string& protocol) {
  std::shared_ptr<APIResultBase> result;
  if (protocol == "player/country")
    result = std::make_shared<APIGetCountryResult>();
  else if (protocol == "player/change_profile")
    result = std::make_shared<APIUserChangeProfileResult>();
  else
    result = std::make_shared<APIResultBase>();
  result->Parse(json);
  return result;
}

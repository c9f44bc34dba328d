/*
 * Reads the envelope of a reply member by member. A missing member keeps its default, and a
 * JsonError ends the reading but leaves what was set before it.
 */
#include "game/server/requests/APIResultBase.h"

#include "engine/data/Log.h"
#include "game/core/EventManager.h"
#include "game/core/events/ServerEvents.h"

void APIResultBase::Parse(const std::string& json) {
  try {
    Json reply = Json::Parse(json);
    if (const Json* value = reply.Find("success")) {
      success = ClampToInt(value->AsInt());
      isAnswer = true;
    }
    if (const Json* value = reply.Find("status")) status = value->AsText();
    if (const Json* value = reply.Find("error_code")) {
      error_code = static_cast<RESPONSE_ERROR_CODE>(ClampToInt(value->AsInt()));
      // The status has to be read before this, as the event carries it. Listeners are called while
      // data and msg are still unread, and also for a code of 0.
      EventManager::Fire(ServerResponseErrorCode{error_code, status});
    }
    // The payload may come as JSON inside a text, which is then parsed a second time.
    if (const Json* value = reply.Find("data")) data = value->IsText() ? Json::Parse(value->Text()) : *value;
    if (const Json* value = reply.Find("msg")) msg = value->AsText();
    if (const Json* value = reply.Find("msg_params"))
      msg_params = value->IsMap() ? value->Write() : value->AsText();
    if (msg_params.starts_with('{')) msg_params_dict = FromJson<decltype(msg_params_dict)>(msg_params);
  } catch (const JsonError&) {
    // Not what it says: it quotes the text, which may hold a token.
    Log::Error("APIResultBase Parse : an answer of " + std::to_string(json.size()) + " bytes cannot be read");
  }
}

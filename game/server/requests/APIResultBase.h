#pragma once

#include <map>
#include <string>

#include "engine/data/Fields.h"
#include "game/server/requests/RESPONSE_ERROR_CODE.h"

// A reply of the game server: the envelope that all have, and a payload. A reply's own FIELDS are filled from
// the payload; a payload that is a list fills the first of them.
struct APIResultBase {
  virtual ~APIResultBase() = default;

  std::string status, msg, msg_params;
  std::map<std::string, std::string> msg_params_dict;  // the same by name, to fill the places of a message
  int success = 0;
  RESPONSE_ERROR_CODE error_code = RESPONSE_ERROR_CODE::NONE;
  Json data;
  bool isAnswer = false;  // the server's, and not something that came in its place

  virtual bool IsSucessRequest() const { return success == 1; }
  // What cannot be read is logged and keeps its default; the rest holds.
  virtual void Parse(const std::string& json);

 protected:
  // For payloads that no list of fields describes.
  virtual void ReadPayload() {}
  friend class APIHandler;
};

#pragma once

#include <limits>

#include "game/server/requests/APIBase.h"

// The answer to every push.
struct APIPushResult : APIResultBase {
  std::string last_time_sync;  // of the server's copy from now on
  int all_data = 0;            // only noted
  int push = 0;                // of a refusal: the number of the newest push that has arrived
  // The number of the one that had arrived before this one.
  int push_before = std::numeric_limits<int>::max();
  FIELDS(APIPushResult, last_time_sync, all_data, push, push_before)
};

// The answer to "user_sync_data", by which older games pushed.
struct APIPushDataResult : APIPushResult {
  int show_choice_popup = 0, need_relogin = 0;
  FIELDS(APIPushDataResult, show_choice_popup, need_relogin)
};

// Each body is one JSON object with a member for each category of the saved game.

// Replaces the whole copy.
struct APISetClientDataForce : APIRequest<APIPushResult> {
  explicit APISetClientDataForce(Json::Map save)
      : APIRequest("player/set_client_data_force", std::move(save), Asker::Unnamed) {}
};
// Replaces these categories.
struct APISetClientData : APIRequest<APIPushResult> {
  explicit APISetClientData(Json::Map categories)
      : APIRequest("player/set_client_data", std::move(categories), Asker::Unnamed) {}
};
// {category: {"ch": {key: value}, "del": [key]}}
struct APIMergeClientData : APIRequest<APIPushResult> {
  explicit APIMergeClientData(Json::Map journal)
      : APIRequest("player/merge_client_data", std::move(journal), Asker::Unnamed) {}
};

// Asks for the whole copy, which is the answer's data.
struct APIGetClientData : APIRequest<> {
  APIGetClientData() : APIRequest("player/get_client_data", {{"keys", Json::MakeList()}}, Asker::Unnamed) {}
};

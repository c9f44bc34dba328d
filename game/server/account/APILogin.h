#pragma once

#include "engine/time/DateTime.h"
#include "game/server/requests/APIBase.h"

// What the server says to a login.
struct APILoginResult : APIResultBase {
  int userId = 0;
  std::string fullName, avatar_url, start_version;
  std::string token;  // never to be written to any log
  int avatar_id = 0;
  DateTime serverTime = DateTime::UtcNow();

  std::string last_time_sync;  // of the server's copy of the saved game; empty if there is none
  Json player_data_dict;       // its balances; a null if there is none
  int needForcePush = 0;       // the whole saved game is wanted
  int showChoicePopup = 0;
  // By another device, since this one last heard of the copy.
  bool WasPlayedElsewhere() const { return showChoicePopup == 1; }

  int needCreateNewDeviceId = 0;  // a refusal: log in again as a new device
  int reloginAsNew = 0;           // a refusal: log in again without the old user id
  int firstLoginCloud = 0;        // the social account is new here
  int needsPassword = 0;          // the network has lost that account, and the player makes it again

 protected:
  void ReadPayload() override;
};

// With the device's own account.
struct APILoginByDevice : APIRequest<APILoginResult> {
  APILoginByDevice();
};
// With the social account.
struct APILoginByFaceBook : APIRequest<APILoginResult> {
  APILoginByFaceBook();
};

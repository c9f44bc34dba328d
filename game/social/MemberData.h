#pragma once

#include <string>

#include "engine/data/Fields.h"

// What everybody may know of a player.
struct MemberData {
  int id = 0;
  int avatar_id = 0;       // -1: the picture of the social account
  std::string avatar_url;  // of that picture, if there is one
  std::string fullname;
  FIELDS(MemberData, id, avatar_id, avatar_url, fullname)
};

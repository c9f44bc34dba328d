#pragma once

// What the server says is wrong. It may send numbers that have no name here.
enum class RESPONSE_ERROR_CODE {
  NONE = 0,
  TOKEN_INVALID = 4,
  TEAM_EDITOR_LIMIT = 1003,
  TEAM_JOIN_EXCEED_LIMIT = 1004,
  TEAM_JOIN_LEVEL_REQUIRE = 1005,
};

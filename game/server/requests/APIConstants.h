#pragma once

#include <string>
#include <vector>

#include "engine/data/Fields.h"

// Settings of the server connection, as the remote configuration gives them.
struct APIServerCfg {
  std::string api_url, api_get_country, api_socket_url;
  int api_schedule_time = 3;
  int api_timeout_request = 5;
  std::vector<float> api_retry_time;
  std::string translate_url;
  FIELDS(APIServerCfg, api_url, api_get_country, api_socket_url, api_schedule_time, api_timeout_request,
         api_retry_time, translate_url)
};

// Where the game server is, and how patiently it is asked.
class APIConstants {
 public:
  static inline std::string API_URL;  // empty: the server that the game was started with
  static inline std::string API_SOCKET_URL;
  static inline std::string TRANSLATE_URL;  // of a public translator; empty: the game server translates
  static inline int DEFAULT_TIME_OUT = 3;
  static inline int DEFAULT_TIME_SCHEDULE = 3;
  static inline std::vector<float> DEFAULT_TIME_RETRY{5, 7, 10, 14};

  static void InitAPIServerCfg(const APIServerCfg* config);
};

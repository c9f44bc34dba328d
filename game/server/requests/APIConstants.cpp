/*
 * Takes over the remote configuration setting by setting: an empty text, an empty list or a number
 * of zero or less leaves the value that held before, and a null configuration changes nothing.
 */
#include "game/server/requests/APIConstants.h"

void APIConstants::InitAPIServerCfg(const APIServerCfg* config) {
  if (!config) return;
  if (!config->api_url.empty()) API_URL = config->api_url;
  if (!config->api_socket_url.empty()) API_SOCKET_URL = config->api_socket_url;
  if (!config->translate_url.empty()) TRANSLATE_URL = config->translate_url;
  if (config->api_timeout_request > 0) DEFAULT_TIME_OUT = config->api_timeout_request;
  if (config->api_schedule_time > 0) DEFAULT_TIME_SCHEDULE = config->api_schedule_time;
  if (!config->api_retry_time.empty()) DEFAULT_TIME_RETRY = config->api_retry_time;
}

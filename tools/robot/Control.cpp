/*
 * Talks to the game server over HTTP with libcurl, one blocking request at a time. Steer posts
 * JSON and LookUp gets, both through Ask, which throws when the transfer fails; KeepServerClock
 * uses Steer to pass on how far the game's clock is from the real one.
 */
#include "tools/robot/Control.h"

#include <curl/curl.h>
#include <fmt/format.h>

#include <chrono>
#include <stdexcept>

#include "engine/time/Time.h"

// A null body makes it a GET, and an empty one still a POST. libcurl keeps just the pointer to the
// body, so that must live until the transfer is done.
static std::string Ask(const std::string& url, const std::string* body, const std::string& token = "") {
  std::string answer;
  CURL* curl = curl_easy_init();
  curl_easy_setopt(curl, CURLOPT_URL, url.c_str());
  curl_easy_setopt(curl, CURLOPT_NOPROXY, "*");
  // Statuses from 400 on become errors, and so end in the exception below.
  curl_easy_setopt(curl, CURLOPT_FAILONERROR, 1L);
  if (body) curl_easy_setopt(curl, CURLOPT_POSTFIELDS, body->c_str());
  curl_slist* headers = curl_slist_append(nullptr, ("token: " + token).c_str());
  if (!token.empty()) curl_easy_setopt(curl, CURLOPT_HTTPHEADER, headers);
  curl_easy_setopt(curl, CURLOPT_WRITEDATA, &answer);
  curl_easy_setopt(
      curl, CURLOPT_WRITEFUNCTION, +[](char* data, size_t one, size_t count, void* to) {
        static_cast<std::string*>(to)->append(data, one * count);
        return one * count;
      });
  CURLcode code = curl_easy_perform(curl);
  // Both are released before the throw, so a failed request leaks nothing.
  curl_easy_cleanup(curl);
  curl_slist_free_all(headers);
  if (code != CURLE_OK)
    throw std::runtime_error(fmt::format("the game server, asked for {}: {}", url, curl_easy_strerror(code)));
  return answer;
}

std::string Steer(const std::string& server, const std::string& path, const std::string& json,
                  const std::string& token) {
  return Ask(server + path, &json, token);
}
std::string LookUp(const std::string& server, const std::string& path) { return Ask(server + path, nullptr); }

void KeepServerClock(const std::string& server, bool atOnce) {
  using namespace std::chrono;
  static int64_t told = 0;
  int64_t now = duration_cast<milliseconds>(system_clock::now().time_since_epoch()).count();
  // Calls within 300 milliseconds of the last telling are dropped unless atOnce is set.
  if (now - told < 300 && !atOnce) return;
  told = now;
  Steer(server, "/control",
        fmt::format(R"({{"clock": {}}})", static_cast<double>(Time::TrustedMillis() - now) / 1000));
}

#include <algorithm>
#include <cctype>

#include "engine/net/Http.h"

static std::string server;

std::string HttpReply::Header(std::string_view name) const {
  auto same = [](char a, char b) {
    return std::tolower(static_cast<unsigned char>(a)) == std::tolower(static_cast<unsigned char>(b));
  };
  for (const auto& [key, value] : headers)
    if (std::equal(key.begin(), key.end(), name.begin(), name.end(), same)) return value;
  return "";
}

void Http::SetServer(std::string url) {
  while (url.ends_with('/')) url.pop_back();
  server = std::move(url);
}
const std::string& Http::Server() { return server; }
std::string Http::Whole(std::string url) {
  if (url.find("://") != url.npos) return url;
  return server.empty() ? "" : server + (url.starts_with('/') ? "" : "/") + url;
}

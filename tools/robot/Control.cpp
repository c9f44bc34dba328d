#include "tools/robot/Control.h"

#include <arpa/inet.h>
#include <fmt/format.h>
#include <sys/socket.h>
#include <unistd.h>

#include <chrono>
#include <cstdlib>
#include <stdexcept>

#include "engine/time/Time.h"

static std::string Ask(const std::string& server, const std::string& what, const std::string& json) {
  sockaddr_in address{};
  address.sin_family = AF_INET;
  address.sin_port = htons(static_cast<uint16_t>(std::atoi(server.substr(server.rfind(':') + 1).c_str())));
  address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
  int line = socket(AF_INET, SOCK_STREAM | SOCK_CLOEXEC, 0);
  std::string request = fmt::format("{} HTTP/1.0\r\nContent-Length: {}\r\n\r\n{}", what, json.size(), json);
  std::string answer;
  if (connect(line, reinterpret_cast<sockaddr*>(&address), sizeof address) == 0 &&
      send(line, request.data(), request.size(), MSG_NOSIGNAL) == static_cast<ssize_t>(request.size())) {
    char part[4096];
    for (ssize_t got; (got = recv(line, part, sizeof part, 0)) > 0;)
      answer.append(part, static_cast<size_t>(got));
  }
  close(line);
  size_t body = answer.find("\r\n\r\n");
  if (answer.find(" 200 ") > 12 || body == std::string::npos)
    throw std::runtime_error("the game server does not take " + what + " " + json + ": " + answer);
  return answer.substr(body + 4);
}

std::string Steer(const std::string& server, const std::string& path, const std::string& json) {
  return Ask(server, "POST " + path, json);
}
std::string LookUp(const std::string& server, const std::string& path) {
  return Ask(server, "GET " + path, "");
}

void KeepServerClock(const std::string& server, bool atOnce) {
  using namespace std::chrono;
  static int64_t told = 0;
  int64_t now = duration_cast<milliseconds>(system_clock::now().time_since_epoch()).count();
  if (now - told < 300 && !atOnce) return;
  told = now;
  Steer(server, "/control",
        fmt::format(R"({{"clock": {}}})", static_cast<double>(Time::TrustedMillis() - now) / 1000));
}

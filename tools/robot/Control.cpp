#include "tools/robot/Control.h"

#include <arpa/inet.h>
#include <fmt/format.h>
#include <sys/socket.h>
#include <unistd.h>

#include <cstdlib>
#include <stdexcept>

std::string Steer(const std::string& server, const std::string& path, const std::string& json) {
  sockaddr_in address{};
  address.sin_family = AF_INET;
  address.sin_port = htons(static_cast<uint16_t>(std::atoi(server.substr(server.rfind(':') + 1).c_str())));
  address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
  int line = socket(AF_INET, SOCK_STREAM | SOCK_CLOEXEC, 0);
  std::string request =
      fmt::format("POST {} HTTP/1.0\r\nContent-Length: {}\r\n\r\n{}", path, json.size(), json);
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
    throw std::runtime_error("the game server does not take " + path + " " + json + ": " + answer);
  return answer.substr(body + 4);
}

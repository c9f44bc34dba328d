#pragma once

#include <functional>
#include <string>
#include <string_view>

// Somebody on the other end of a connection who does not keep to the rules: a process of its own, on a free
// port of this machine, that answers each connection as the test says.
class Peer {
 public:
  class Line {
   public:
    explicit Line(int socket) : socket_(socket) {}
    std::string Read() const;  // the head of a request
    void Say(std::string_view bytes) const;
    void AgreeToSocket() const;  // from then on frames go both ways

   private:
    int socket_;
  };

  explicit Peer(const std::function<void(const Line&)>& answer);
  ~Peer();
  Peer(const Peer&) = delete;
  Peer& operator=(const Peer&) = delete;

  std::string url(const std::string& scheme = "http") const;

 private:
  int port_ = 0, process_ = 0;
};

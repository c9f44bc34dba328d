#pragma once

#include <functional>
#include <memory>
#include <string>
#include <utility>
#include <vector>

// One connection of a WebSocket from its beginning to its end. The library behind it is all templates, which
// take long to compile: so it stands in a file of its own, and this header includes nothing that changes.
class WebSocketLink {
 public:
  enum class State { Closed, Connecting, Open, Closing };  // as WebSocket's
  struct Address {
    bool isSecure = false;
    std::string host, port, target;
  };
  struct Settings {
    std::vector<std::pair<std::string, std::string>> headers;
    double timeout = 20;  // seconds, for each step of connecting
    size_t maxMessage = 0;
  };

  static std::shared_ptr<WebSocketLink> Make();
  virtual ~WebSocketLink() = default;

  virtual void Begin(const Address& address, const Settings& settings) = 0;
  virtual void Send(std::string bytes, bool isBinary) = 0;  // ignored unless it is open
  virtual void Close() = 0;
  virtual void End(const std::string& reason) = 0;  // at once
  State state() const { return state_; }

  std::function<void()> onOpen;
  std::function<void(const std::string& message, bool isText)> onMessage;
  std::function<void(const std::string& reason)> onEnd;

  double busyUntil = 0;  // for the one who steps it: an answer is likely to be on its way

  // Handles what has come for all connections, for no longer than the given time; true if there was anything.
  static bool Work(double seconds);
  // The same, after waiting for something to come.
  static void WaitAndWork(double mayWait, double seconds);
  static void CallLater(std::function<void()> call);  // in the next of these steps

 protected:
  State state_ = State::Connecting;
};

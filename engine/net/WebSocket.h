#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "engine/object/Action.h"

class WebSocketLink;

// A lasting connection over which texts and bytes go both ways. Callbacks come from the frame loop. When the
// connection ends, for whatever reason, onClose is called once; trying again is up to the caller.
class WebSocket {
 public:
  enum class State { Closed, Connecting, Open, Closing };
  using Headers = std::vector<std::pair<std::string, std::string>>;

  WebSocket();
  ~WebSocket();  // ends the connection without callbacks
  WebSocket(const WebSocket&) = delete;
  WebSocket& operator=(const WebSocket&) = delete;

  // Begins anew; an earlier connection is dropped. ws and wss addresses; without a scheme a path on the game
  // server.
  void Connect(const std::string& url, const Headers& headers = {});
  void Send(std::string text);  // ignored unless the connection is open
  void SendBinary(std::string bytes);
  void Close();
  State state() const;

  Action<> onOpen;
  Action<const std::string&> onText;
  Action<const std::string&> onBinary;
  Action<const std::string&> onClose;  // why, in words

  static constexpr size_t kMaxMessage = 16 << 20;
  static constexpr double kConnectionTimeout = 20;

  // The frame loop's step for all of them; see Http::Step.
  static void Step(double mayWait = 0);

 private:
  void Drop();

  std::shared_ptr<WebSocketLink> link_;
};

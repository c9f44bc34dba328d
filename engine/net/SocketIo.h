#pragma once

#include <chrono>
#include <map>
#include <string>
#include <utility>
#include <vector>

#include "engine/data/Json.h"
#include "engine/net/WebSocket.h"
#include "engine/object/Component.h"

// Named events that go both ways between the game and a Socket.IO server, over one WebSocket and packed as
// MsgPack. A connection that breaks is made anew for as long as this is open; what was sent or received in
// between is lost, so ask for the present state at each "connect".
//
//   socket->On("chat_message", {this, &Chat::OnMessage});       // void OnMessage(const Json& data)
//   socket->Open({.url = "socket.io/", .query = {{"token", token}}});
//   socket->Emit("hello", Json(Json::Map{{"name", "Mai"}}));
//
// Besides the server's events there are "connect", "disconnect", "reconnecting", "reconnect" and "error",
// the last with the server's reason for refusing.
class SocketIo : public Component {
 public:
  struct Settings {
    std::string url;  // http(s) or ws(s); without a scheme a path on the game server
    std::vector<std::pair<std::string, std::string>> query;  // may hold secrets: never logged
    double reconnectDelay = 2;                               // grows to five times as much
  };

  void Open(Settings settings);  // ends an earlier connection
  void Close();
  bool IsOpen() const { return isOpen_; }
  bool IsConnected() const { return isConnected_; }
  // Does not wait for the next attempt. After a sleep, which no timer notices, a connection that the server
  // must have given up is made anew.
  void Hurry();

  void On(const std::string& event, Action<const Json&> call) { listeners_[event] = std::move(call); }
  void OffAll() { listeners_.clear(); }
  void Emit(const std::string& event, Json data = {});  // ignored unless connected

  void OnDestroy() override { Close(); }

  // What is asked for: a WebSocket, encrypted wherever it leaves this machine.
  static std::string AddressOf(const Settings& settings);

 private:
  void Connect();
  void NoteLife();
  void OnText(const std::string& text);
  void OnPacket(const std::string& bytes);
  void OnClosed(const std::string& reason);
  void Tell(const std::string& event, const Json& data = {});
  Routine WaitAndConnect(double seconds);
  Routine WatchSilence();

  Settings settings_;
  std::map<std::string, Action<const Json&>> listeners_;
  WebSocket socket_;
  bool isOpen_ = false, isConnected_ = false;
  int attempts_ = 0;
  std::chrono::steady_clock::time_point heardAt_;
  std::chrono::system_clock::time_point heardOn_;  // by the clock that goes on in a sleeping device
  std::chrono::milliseconds patience_{0};          // how long the server may be silent
  RoutineHandle waiting_, watching_;
};

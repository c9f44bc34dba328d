#include "engine/net/SocketIo.h"

#include <algorithm>

#include "engine/net/Http.h"
#include "engine/object/Node.h"

COMPONENT(SocketIo);

// Kinds of packets.
enum { kConnect, kDisconnect, kEvent, kAck, kRefusal };

static bool IsThisMachine(std::string_view rest) {
  std::string_view host = rest.substr(0, rest.find_first_of("/?"));
  if (host.starts_with("[::1]")) return true;
  host = host.substr(0, host.find(':'));
  return host == "localhost" || host == "127.0.0.1";
}

// The requests carry the same token, so nothing is gained by another way than theirs, which a phone in the
// same network may lack.
static bool IsAskedPlainly(const std::string& rest) {
  const std::string& server = Http::Server();
  return server.starts_with("http://") && (rest + "/").starts_with(server.substr(7) + "/");
}

std::string SocketIo::AddressOf(const Settings& settings) {
  std::string url = Http::Whole(settings.url);
  size_t scheme = url.find("://");
  if (scheme == url.npos) return "";
  std::string rest = url.substr(scheme + 3);
  bool isPlain = url.starts_with("http:") || url.starts_with("ws:");
  std::string address =
      (isPlain && (IsThisMachine(rest) || IsAskedPlainly(rest)) ? "ws://" : "wss://") + rest;
  address += address.find('?') == address.npos ? "?" : "&";
  address += "EIO=4&transport=websocket";
  for (const auto& [name, value] : settings.query) address += "&" + name + "=" + Http::Escape(value);
  return address;
}

void SocketIo::Open(Settings settings) {
  Close();
  settings_ = std::move(settings);
  isOpen_ = true;
  attempts_ = 0;
  Connect();
}

void SocketIo::Close() {
  isOpen_ = isConnected_ = false;
  waiting_.Stop();
  watching_.Stop();
  socket_.onText = socket_.onBinary = socket_.onClose = {};
  socket_.Close();
}

void SocketIo::Hurry() {
  if (isConnected_ && std::chrono::system_clock::now() - heardOn_ > patience_) OnClosed("it was asleep");
  if (isOpen_ && waiting_.IsRunning()) Connect();
}

void SocketIo::Connect() {
  waiting_.Stop();
  socket_.onText = {this, &SocketIo::OnText};
  socket_.onBinary = {this, &SocketIo::OnPacket};
  socket_.onClose = {this, &SocketIo::OnClosed};
  socket_.Connect(AddressOf(settings_));
}

void SocketIo::NoteLife() {
  heardAt_ = std::chrono::steady_clock::now();
  heardOn_ = std::chrono::system_clock::now();
}

void SocketIo::Emit(const std::string& event, Json data) {
  if (!isConnected_) return;
  Json::List arguments{Json(event)};
  if (!data.IsNull()) arguments.push_back(std::move(data));
  socket_.SendBinary(
      Json(Json::Map{{"type", kEvent}, {"data", Json(std::move(arguments))}, {"nsp", "/"}}).WriteMsgPack());
}

// The transport's own messages are texts that begin with a digit.
void SocketIo::OnText(const std::string& text) {
  NoteLife();
  if (text.starts_with('0')) {
    Json greeting = Json::Parse(std::string_view(text).substr(1));
    const Json *interval = greeting.Find("pingInterval"), *timeout = greeting.Find("pingTimeout");
    patience_ = std::chrono::milliseconds((interval ? interval->AsInt() : 25000) +
                                          (timeout ? timeout->AsInt() : 20000));
    watching_.Stop();
    watching_ = StartRoutine(WatchSilence());
    socket_.SendBinary(Json(Json::Map{{"type", kConnect}, {"nsp", "/"}}).WriteMsgPack());
  } else if (text.starts_with('2')) {
    socket_.Send("3" + text.substr(1));
  } else if (text.starts_with('1')) {
    socket_.Close();
  }
}

void SocketIo::OnPacket(const std::string& bytes) {
  NoteLife();
  Json packet = Json::ParseMsgPack(bytes);
  const Json *type = packet.Find("type"), *data = packet.Find("data");
  if (!type) return;
  switch (type->AsInt()) {
    case kConnect:
      isConnected_ = true;
      if (std::exchange(attempts_, 0) > 0) Tell("reconnect");
      return Tell("connect");
    case kDisconnect:
      return socket_.Close();
    case kRefusal:
      Tell("error", data ? *data : Json());
      return socket_.Close();
    case kEvent:
      if (data && data->IsList() && data->Size() > 0 && data->Items()[0].IsText())
        Tell(data->Items()[0].Text(), data->Size() > 1 ? data->Items()[1] : Json());
  }
}

void SocketIo::OnClosed(const std::string& reason) {
  watching_.Stop();
  if (std::exchange(isConnected_, false)) Tell("disconnect", reason);
  if (!isOpen_ || waiting_.IsRunning()) return;
  double delay = settings_.reconnectDelay * std::min(++attempts_, 5);
  waiting_ = StartRoutine(WaitAndConnect(delay));
}

Routine SocketIo::WaitAndConnect(double seconds) {
  co_await RealSeconds(seconds);
  waiting_ = {};  // it has waited: what follows must not stop it
  Tell("reconnecting");
  if (isOpen_) Connect();
}

// A connection may be dead without anybody having said so, such as after a change of networks. The server's
// patience is measured by its clock, which no faster or slower game changes.
Routine SocketIo::WatchSilence() {
  while (std::chrono::steady_clock::now() - heardAt_ < patience_) co_await RealSeconds(5);
  watching_ = {};
  OnClosed("no sign of life");
}

void SocketIo::Tell(const std::string& event, const Json& data) {
  auto found = listeners_.find(event);
  if (found == listeners_.end()) return;
  auto call = found->second;  // which may remove itself
  call(data);
}

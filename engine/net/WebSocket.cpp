#include "engine/net/WebSocket.h"

#include <algorithm>
#include <optional>

#include "engine/device/Device.h"
#include "engine/net/Http.h"
#include "engine/net/WebSocketLink.h"
#include "engine/object/Guarded.h"
#include "engine/time/Time.h"

static std::optional<WebSocketLink::Address> ReadAddress(std::string url) {
  url = Http::Whole(url);
  if (url.empty()) return std::nullopt;
  WebSocketLink::Address address;
  std::string scheme = url.substr(0, url.find("://"));
  if (scheme != "ws" && scheme != "wss" && scheme != "http" && scheme != "https") return std::nullopt;
  address.isSecure = scheme.ends_with('s') && scheme != "ws";
  std::string rest = url.substr(scheme.size() + 3);
  size_t end = std::min(rest.find_first_of("/?"), rest.size());
  address.target = rest.substr(end);
  if (!address.target.starts_with('/')) address.target = "/" + address.target;
  std::string place = rest.substr(0, end);
  size_t colon = place.rfind(':');
  bool hasPort = colon != place.npos && place.find(']', colon) == place.npos;
  address.host = place.substr(0, hasPort ? colon : place.size());
  address.port = hasPort ? place.substr(colon + 1) : address.isSecure ? "443" : "80";
  if (address.host.starts_with('[') && address.host.ends_with(']'))
    address.host = address.host.substr(1, address.host.size() - 2);
  if (address.host.empty() || address.port.empty()) return std::nullopt;
  return address;
}

static std::vector<std::weak_ptr<WebSocketLink>>& Links() {
  static std::vector<std::weak_ptr<WebSocketLink>> links;
  return links;
}

static void Touch(WebSocketLink& link) { link.busyUntil = Time::RealNow() + 0.25; }

WebSocket::WebSocket() = default;
WebSocket::~WebSocket() { Drop(); }

void WebSocket::Drop() {
  if (!link_) return;
  link_->onOpen = {};
  link_->onMessage = {};
  link_->onEnd = {};
  link_->End("");
  link_.reset();
}

void WebSocket::Connect(const std::string& url, const Headers& headers) {
  Drop();
  link_ = WebSocketLink::Make();
  link_->onOpen = [this] {
    Touch(*link_);  // many servers speak first
    Guarded("socket opened", [&] { onOpen(); });
  };
  link_->onMessage = [this](const std::string& message, bool isText) {
    Touch(*link_);
    Guarded("socket message", [&] { (isText ? onText : onBinary)(message); });
  };
  link_->onEnd = [this](const std::string& reason) { Guarded("socket closed", [&] { onClose(reason); }); };
  Links().push_back(link_);
  auto address = ReadAddress(url);
  // Also what fails at once is told from the frame loop.
  if (!address || !Device::isOnline)
    return WebSocketLink::CallLater([link = link_, isAddress = address.has_value()] {
      link->End(isAddress ? "the device is offline" : "not an address of a socket");
    });
  link_->Begin(*address, {headers, kConnectionTimeout, kMaxMessage});
}

void WebSocket::Send(std::string text) {
  if (!link_) return;
  link_->Send(std::move(text), false);
  Touch(*link_);
}
void WebSocket::SendBinary(std::string bytes) {
  if (!link_) return;
  link_->Send(std::move(bytes), true);
  Touch(*link_);
}
void WebSocket::Close() {
  if (!link_) return;
  link_->Close();
  Touch(*link_);
}
WebSocket::State WebSocket::state() const { return link_ ? State(link_->state()) : State::Closed; }

void WebSocket::Step(double mayWait) {
  // One who sends without end gets a part of each frame, and no more: the rest waits in the network.
  constexpr double kPatience = 0.004;
  if (Links().empty()) return;
  bool isBusy = false;
  for (const auto& weak : std::vector(Links())) {
    auto link = weak.lock();
    if (!link) continue;
    if (!Device::isOnline) link->End("the device went offline");
    isBusy |= link->state() == WebSocketLink::State::Connecting ||
              (link->state() != WebSocketLink::State::Closed && link->busyUntil > Time::RealNow());
  }
  std::erase_if(Links(), [](const auto& link) { return link.expired(); });
  if (!WebSocketLink::Work(kPatience) && isBusy && mayWait > 0)
    WebSocketLink::WaitAndWork(mayWait, kPatience);
}
